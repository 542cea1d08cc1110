import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { drawingLibraryPlugin } from './tools/page/drawingLibraryPlugin.js';
import { fontsPlugin } from './tools/page/fontsPlugin.js';
import { iconsPlugin } from './tools/page/iconsPlugin.js';
import { offlinePlugin } from './tools/page/offlinePlugin.js';
import { textsPlugin } from './tools/page/textsPlugin.js';

/** The page goes to dist/page. tools/build.js builds the server with the same settings, as a program for Node. */
export default defineConfig({
  plugins: [react(), textsPlugin(), iconsPlugin(), fontsPlugin(), drawingLibraryPlugin(), offlinePlugin()],
  worker: { plugins: () => [drawingLibraryPlugin()] },
  // The largest piece draws shader fills, and is loaded for them alone.
  build: { outDir: 'dist/page', target: 'es2022', chunkSizeWarningLimit: 2500 },
});
