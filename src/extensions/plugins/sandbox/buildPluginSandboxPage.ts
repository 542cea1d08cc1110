import type { PluginManifest } from '../PluginManifest';
import frameScript from './frame/pluginFrame.js?raw';
import workerScript from './frame/pluginWorker.js?raw';

/** Nothing can be loaded, asked for or embedded; scripts run only from this page's own text. */
const policy =
  "default-src 'none'; script-src 'unsafe-inline' blob:; worker-src blob:; connect-src 'none'; frame-src 'none'; object-src 'none'; base-uri 'none'; form-action 'none'";

/** The one script of each such page. It is always the same, so that the studio's server can let the page run this and no other text as a script. */
export const pluginFrameScript = `{${frameScript}\nstartPlugin(JSON.parse(document.querySelector('script').textContent));}`;

/** The page in which one command of a plugin runs. `token` tells its messages from all others. */
export function buildPluginSandboxPage({ code }: PluginManifest, commandId: string, token: string): string {
  // Older browsers have it: plugins are written in newer ones.
  const addMissing = Reflect.get(globalThis, 'addMissingFunctions');
  const prepared = addMissing ? `(${addMissing})();\n${workerScript}` : workerScript;
  const run = JSON.stringify({ token, code, commandId, workerScript: prepared });
  const data = run.replaceAll('<', '\\u003c'); // nothing within may end its element
  return `<!doctype html><meta http-equiv="Content-Security-Policy" content="${policy}"><script type="application/json">${data}</script><script>${pluginFrameScript}</script>`;
}
