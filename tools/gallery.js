/*
 * Prepares packages, a Chromium and a build of the studio, then loads `makeGallery` through a Vite
 * server without a port of its own and passes it the command line's arguments.
 */
import { buildStudio } from './build.js';
import { findChromium } from './chromium.js';
import { installPackages, projectFolder } from './packages.js';

installPackages();
process.env.CHROMIUM = findChromium();
process.env.FRESTOVANE_TEST_SWITCHES = '1';
await buildStudio();

const { createServer } = await import('vite');
const vite = await createServer({
  root: projectFolder,
  logLevel: 'error',
  server: { middlewareMode: true, ws: false },
});
const { makeGallery } = await vite.ssrLoadModule('/tools/gallery/makeGallery.ts');
await makeGallery(process.argv.slice(2));
await vite.close();
