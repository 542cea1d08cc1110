import { createServer } from 'vite';

// Runs the server in a process of its own, straight from its sources: a test may kill it.
const vite = await createServer({
  appType: 'custom',
  logLevel: 'error',
  optimizeDeps: { noDiscovery: true },
  server: { middlewareMode: true, ws: false, watch: null },
});
await vite.ssrLoadModule('/server/main.ts');
