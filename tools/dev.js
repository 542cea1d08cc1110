/*
 * Starts the studio's development server with its two plugins and prints where it listens.
 */
import { keepOpenWorkPlugin } from './dev/keepOpenWorkPlugin.js';
import { studioServerPlugin } from './dev/studioServerPlugin.js';
import { installPackages, projectFolder } from './packages.js';

installPackages();
/**
 * A static import would be resolved before installPackages has run.
 */
const { createServer } = await import('vite');
const { FRESTOVANE_HOST: host = '127.0.0.1', FRESTOVANE_PORT: port = 4600 } = process.env;
const vite = await createServer({
  root: projectFolder,
  server: { host, port: Number(port), strictPort: true },
  plugins: [studioServerPlugin(), keepOpenWorkPlugin()],
});
await vite.listen();
console.log(`The studio is open: ${vite.resolvedUrls?.local[0]}`);
