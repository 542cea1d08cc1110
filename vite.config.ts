import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { drawingLibraryPlugin } from './tools/page/drawingLibraryPlugin.js';
import { firstFramePlugin } from './tools/page/firstFramePlugin.js';
import { fontsPlugin } from './tools/page/fontsPlugin.js';
import { iconsPlugin } from './tools/page/iconsPlugin.js';
import { licensesPlugin } from './tools/page/licensesPlugin.js';
import { offlinePlugin } from './tools/page/offlinePlugin.js';
import { olderBrowsersPlugin } from './tools/page/olderBrowsersPlugin.js';
import { textsPlugin } from './tools/page/textsPlugin.js';

/** The page goes to dist/page. tools/build.js builds the server with the same settings, as a program for Node. */
export default defineConfig(({ isSsrBuild }) => ({
  plugins: [
    react(),
    textsPlugin(),
    iconsPlugin(),
    fontsPlugin(),
    drawingLibraryPlugin(),
    firstFramePlugin(),
    licensesPlugin(),
    olderBrowsersPlugin(),
    offlinePlugin(),
  ],
  worker: { plugins: () => [drawingLibraryPlugin()], rolldownOptions: { checks } },
  build: {
    outDir: 'dist/page',
    target: 'es2022',
    // The largest piece draws shader fills, and is loaded for them alone.
    chunkSizeWarningLimit: 2500,
    rolldownOptions: {
      checks,
      ...(!isSsrBuild && { output: { codeSplitting: { groups: fewFiles } } }),
    },
  },
}));

/** Whoever starts the studio for the first time would read how long its parts took, as a warning. */
const checks = { bundlerTimings: false };

/** Each file costs a way to the server and back. The first page has one, and what several rooms need comes together. */
const fewFiles = [
  { name: 'start', test: mayJoin, tags: ['$initial' as const], priority: 1 },
  { name: 'icons', test: /@phosphor-icons/ },
  { name: 'document', test: /src\/(?:animation\/document|basics|svg)\// },
  { name: 'room', test: mayJoin, entriesAware: true },
];

/** What starts the page stays a file of its own, and what is rarely needed, or by the speakers of one language, apart from the rest. */
function mayJoin(id: string): boolean {
  return !/index\.html|\/src\/main\.tsx|^\0texts|\/locales\/tables\/|\/node_modules\/shaders\//.test(id);
}
