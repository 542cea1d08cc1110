/*
 * Makes packages and a Chromium ready, then starts a Vite server on a free port, which loads the
 * comparison for Node and gives browsers the modules they run.
 */
import { findChromium } from './chromium.js';
import { installPackages, projectFolder } from './packages.js';

installPackages();
process.env.CHROMIUM = findChromium();

/**
 * Imported only here, since a static import would be resolved before `installPackages` had run.
 */
const { createServer } = await import('vite');
const vite = await createServer({
  root: projectFolder,
  logLevel: 'error',
  server: { port: 0, hmr: false },
  // A package found later would load the page anew.
  optimizeDeps: { entries: ['tools/effects/exportEffects.ts', 'tools/effects/compareColumns.ts'] },
});
await vite.listen();
const { compareEffects } = await vite.ssrLoadModule('/tools/effects/compareEffects.ts');
await compareEffects(`${vite.resolvedUrls?.local[0]}`);
await vite.close();
