import { findChromium } from './chromium.js';
import { installPackages, runToEnd } from './packages.js';

const [seed = String(Math.floor(Math.random() * 1e6)), steps = '5000'] = process.argv.slice(2);

installPackages();
console.log(`To walk the same way again: npm run walk -- ${seed} ${steps}`);
Object.assign(process.env, { CHROMIUM: findChromium(), WALK_SEED: seed, WALK_STEPS: steps });
// What was lost once isn't made good by a second walk that loses nothing.
const { status } = runToEnd('vitest', [
  'run',
  '--retry=0',
  // Tells why a test failed as soon as it did, not when the last one has ended.
  '--reporter=verbose',
  'everyEdit',
  'walkDesign',
  'walkCanvas',
  'randomWalk',
  'sharedWalk',
  'partingWalk',
  'studioWalk',
  'draggedKeys',
]);
process.exit(status ?? 1);
