import { fork } from 'node:child_process';
import { buildStudio } from './build.js';
import { findChromium } from './chromium.js';
import { installPackages, projectFolder } from './packages.js';

const isAttacker = process.send !== undefined;
if (!isAttacker) {
  installPackages();
  await buildStudio();
}
const { createServer } = await import('vite');
const server = { middlewareMode: true, hmr: false, ws: /** @type {const} */ (false) };
const vite = await createServer({ root: projectFolder, logLevel: 'error', server });
if (isAttacker) (await vite.ssrLoadModule('/bench/attacks/attackOnCall.ts')).attackOnCall();
else {
  const { runAttacks } = await vite.ssrLoadModule('/bench/attacks/runAttacks.ts');
  const [word = '', works = '5', first = '0'] = process.argv.slice(2);
  const attacker = fork(`${projectFolder}tools/attack.js`);
  await runAttacks(`${projectFolder}dist/server/main.js`, attacker, word);
  attacker.kill();
  process.env.CHROMIUM ??= findChromium();
  const { attackPages } = await vite.ssrLoadModule('/bench/attacks/pages/attackPages.ts');
  await attackPages(word, Number(works), Number(first));
  process.exit();
}
