import react from '@vitejs/plugin-react';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { playFile } from './src/animation/formats/testing/playFile.ts';
import { joinedWorkers } from './tests/joinedWorkers.ts';
import { installedChromium } from './tools/chromium.js';
import { fontsPlugin } from './tools/page/fontsPlugin.js';
import { textsPlugin } from './tools/page/textsPlugin.js';

const executablePath = installedChromium();
const chromium = executablePath ? { executablePath } : {};
// Some tests open a browser themselves.
if (executablePath) process.env.CHROMIUM = executablePath;
else console.warn('Only tests in Node can run: install Chromium, Chrome or Edge, or set CHROMIUM to its program file.');

/** Draws with WebGPU also where there is no graphics card, for which all else in the page would be slower. */
const webGpu = [
  '--enable-unsafe-webgpu',
  '--use-webgpu-adapter=swiftshader',
  '--enable-features=Vulkan',
  '--use-vulkan=swiftshader',
  '--use-angle=swiftshader',
];
const webGpuTests = 'src/design/render/shaders/*.test.tsx';
/** Breaks the drawing library, with which the editors that other files have left in a page would go on. */
const breakingTests = 'src/design/render/surfaces/mountDesignCanvas.test.tsx';
const plugins = [textsPlugin()];

/** Enough for a machine with several times as much to do as it has cores. What hangs is told a little later. */
const testTimeout = 120_000;

/** On a machine with much else to do a browser or a server can miss a moment. What fails twice is a fault. */
const retry = 1;
const expectations = { poll: { timeout: 50_000 } };

/** Logic and the studio behind the pages (`*.test.ts`) are tested in Node, what needs a page (`*.test.tsx`) in Chromium, whole roads in tests/ against the running studio. */
export default defineConfig({
  test: {
    // What loading takes is nine tenths of these tests' time.
    experimental: { fsModuleCache: true },
    projects: [
      // The tests of one worker share its modules here, so whoever changes the language or another setting puts it back.
      {
        plugins,
        test: {
          name: 'logic',
          include: ['src/{animation,basics,collaboration,design,extensions,svg}/**/*.test.ts'],
          isolate: false,
          testTimeout,
          expect: expectations,
          setupFiles: ['tests/patience.ts'],
        },
      },
      {
        plugins,
        test: {
          name: 'studio',
          include: ['{src/{app,cloud,platform},server,tools}/**/*.test.ts'],
          testTimeout,
          retry,
          expect: expectations,
          setupFiles: ['tests/patience.ts'],
        },
      },
      {
        plugins: [react(), fontsPlugin(), joinedWorkers(), ...plugins],
        // Found only while tests run, it would make Vite begin them anew.
        optimizeDeps: {
          // Two hundred entrances, and modules already.
          exclude: ['shaders'],
          include: [
            '@noble/hashes/legacy.js',
            '@phosphor-icons/react/dist/lib/context',
            'react-dom/client',
            'canvaskit-wasm/full',
            'culori/css',
            'culori/fn',
            'fflate',
            'fontkit',
            'pako',
            'svgpath',
            'taffy-layout/wasm',
            'zustand/react/shallow',
            'zustand/shallow',
          ],
        },
        test: {
          name: 'page',
          // Pages can't ask for it themselves.
          env: { WALK_SEED: process.env.WALK_SEED ?? '1', WALK_STEPS: process.env.WALK_STEPS ?? '60' },
          isolate: false,
          testTimeout,
          retry,
          expect: expectations,
          include: ['src/**/*.test.tsx'],
          setupFiles: ['tests/freshPage.ts', 'tests/patience.ts'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: chromium }),
            instances: [
              { browser: 'chromium', exclude: [webGpuTests, breakingTests] },
              { browser: 'chromium', name: 'page (breaking)', include: [breakingTests] },
              {
                browser: 'chromium',
                name: 'page (WebGPU)',
                include: [webGpuTests],
                provider: playwright({ launchOptions: { ...chromium, args: webGpu } }),
              },
            ],
            commands: { playFile },
          },
        },
      },
      {
        plugins,
        test: {
          name: 'journeys',
          include: ['tests/**/*.test.ts'],
          globalSetup: 'tests/buildStudio.ts',
          // After all others: fingers and mice notice when the machine is busy.
          sequence: { groupOrder: 1 },
          // Each has a server and a browser, or several: more at once end no sooner, and are slow enough to miss a moment.
          maxWorkers: '50%',
          retry,
          testTimeout,
          hookTimeout: testTimeout,
        },
      },
    ],
  },
});
