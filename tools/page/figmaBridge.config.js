import { defineConfig } from 'vite';

const folder = 'src/design/host/figma/bridge';

/** The plugin for Figma, whose code is one script without modules. */
export default defineConfig({
  publicDir: false,
  build: {
    outDir: 'dist/figma',
    target: 'es2019',
    lib: { entry: `${folder}/main.ts`, formats: ['iife'], name: 'bridge', fileName: () => 'code.js' },
  },
});
