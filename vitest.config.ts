import react from '@vitejs/plugin-react';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { playFile } from './src/animation/formats/testing/playFile.ts';

const { CHROMIUM } = process.env;

/** Enough for a machine that is busy with other work. */
const testTimeout = 30_000;

/** Logic (`*.test.ts`) is tested in Node, what needs a page (`*.test.tsx`) in Chromium, whole roads in tests/ against the running studio. */
export default defineConfig({
  test: {
    projects: [
      { test: { name: 'logic', include: ['{src,server}/**/*.test.ts'], testTimeout } },
      {
        plugins: [react()],
        // Found only while tests run, it would make Vite begin them anew.
        optimizeDeps: { include: ['react-dom/client', 'canvaskit-wasm', 'fflate', 'svgpath'] },
        test: {
          name: 'page',
          testTimeout,
          include: ['src/**/*.test.tsx'],
          setupFiles: ['tests/pageStyles.ts'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: CHROMIUM ? { executablePath: CHROMIUM } : {} }),
            instances: [{ browser: 'chromium' }],
            commands: { playFile },
          },
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['tests/**/*.test.ts'],
          // After all others: fingers and mice notice when the machine is busy.
          sequence: { groupOrder: 1 },
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
    ],
  },
});
