import { findChromium } from './chromium.js';
import { installPackages, runToEnd } from './packages.js';

const [seed = String(Math.floor(Math.random() * 1e6)), steps = '5000'] = process.argv.slice(2);

// `joinedProjects`, `everyEdit`, `randomWalk` and `draggedKeys` work in projects, the first at two devices at once, the last with a real mouse;
// `joinedDesigns`, `walkDesign` and `walkCanvas` in designs, the first at two devices as well. `walkText` presses the same keys in a text of a design and in
// an ordinary text field, and styles words and lists there, which letters and lines have to keep. In `sharedWalk` two people walk through one shared project,
// and in `partingWalk` four lose access, accounts, windows and the server's last hours, and must find all that was kept. `lostStates` loses windows and the
// server's last hours, too, but on slow devices within one process, and thus hundreds of times in a minute. `studioWalk` does all of it by hand in real
// browsers, where each device has a network that can fail; `Deeds.ts` knows what must be there once the studio has called it saved. One of them alone, once
// the studio is built: WALK_STEPS=20000 npx vitest run studioWalk
installPackages();
console.log(`To walk the same way again: npm run walk -- ${seed} ${steps}`);
Object.assign(process.env, { CHROMIUM: findChromium(), WALK_SEED: seed, WALK_STEPS: steps });
// What was lost once isn't made good by a second walk that loses nothing.
const { status } = await runToEnd('vitest/vitest.mjs', [
  'run',
  '--retry=0',
  // Tells why a test failed as soon as it did, not when the last one has ended.
  '--reporter=verbose',
  'joinedProjects',
  'everyEdit',
  'joinedDesigns',
  'walkDesign',
  'walkCanvas',
  'walkText',
  'randomWalk',
  'sharedWalk',
  'partingWalk',
  'lostStates',
  'studioWalk',
  'draggedKeys',
]);
process.exit(status ?? 1);
