/*
 * Runs a Vite server with the plugin over three small modules and reports changes of two of them
 * in turn. Panel imports context, which imports Button; context alone doesn't accept its own
 * changes.
 */
import { mkdtemp, realpath, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createServer } from 'vite';
import { expect, onTestFinished, test, vi } from 'vitest';
import { keepOpenWorkPlugin } from './keepOpenWorkPlugin';

const selfAccepting = 'import.meta.hot.accept();';

test('after a component has changed, the next one that changes still finds the modules that are in the page', async () => {
  // Where the folder for temporary files is a link, Vite knows the modules by its real path.
  const root = await realpath(await mkdtemp(join(tmpdir(), 'frestovane-dev-')));
  onTestFinished(() => rm(root, { recursive: true }));
  const sources = {
    'Button.js': selfAccepting,
    'context.js': "import './Button.js'; export const context = {};",
    'Panel.js': `import { context } from './context.js'; console.log(context); ${selfAccepting}`,
  };
  for (const [name, source] of Object.entries(sources)) await writeFile(join(root, name), source);
  const vite = await createServer({
    root,
    configFile: false,
    logLevel: 'silent',
    plugins: [keepOpenWorkPlugin()],
    server: { middlewareMode: true, ws: false },
    optimizeDeps: { noDiscovery: true },
  });
  onTestFinished(() => vite.close());
  const { client } = vite.environments;
  // Puts the modules and their imports into the module graph, where a change has to find them.
  for (const name of Object.keys(sources)) await client.transformRequest(`/${name}`);
  const send = vi.spyOn(client.hot, 'send');

  for (const name of ['Button.js', 'Panel.js']) {
    // Reported by hand; the files stay as they are.
    vite.watcher.emit('change', join(root, name));
    // Waits for this update before the next change is reported, as the order matters here.
    await expect.poll(() => send.mock.lastCall).toMatchObject([{ type: 'update', updates: [{ path: `/${name}` }] }]);
  }
  // An address with a new time would load context a second time. Only Button, which did change,
  // may carry one.
  expect((await client.transformRequest('/Panel.js'))?.code).toContain('"/context.js"');
  expect((await client.transformRequest('/context.js'))?.code).toMatch(/"\/Button\.js\?t=\d+"/);
});
