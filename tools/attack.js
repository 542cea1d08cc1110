import { fork } from 'node:child_process';
import { buildStudio } from './build.js';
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
  const attacker = fork(`${projectFolder}tools/attack.js`);
  await runAttacks(`${projectFolder}dist/server/main.js`, attacker, process.argv[2] ?? '');
  attacker.kill();
  process.exit();
}
