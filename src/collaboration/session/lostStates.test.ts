/*
 * Plays random walks in which windows of three people open, draw, hang, close and are killed while
 * a test server loses answers, drops out and goes back to a backup. `walk` runs one of them:
 * `step` makes a single move, and `meet` lets everything work again and checks that each layer in
 * `kept` is in the project or in `copied`. `createWalk` supplies the room, the devices and one
 * seeded source of chance, which `Math.random` draws from too. A failed check names its seed, and
 * `WALK_SEED` starts with that walk.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { type AnimationProject, createLayer } from '#animation/document';
import { sharedStar } from '#collaboration/document/testing';
import { createChance } from '#platform/testing';
import { hasWork } from './device/collaborationCache';
import type { CollaborationCacheEntry } from './SessionState';
import { claimTestRecord } from './testing/claimTestRecord';
import { createTestRoom } from './testing/createTestRoom';
import { dropTestEdits } from './testing/dropTestEdits';

const firstSeed = Number(process.env.WALK_SEED ?? 1);
/**
 * Ten of `WALK_STEPS` make one walk, rounded up: the default of 200 gives 20 walks, and 5 still
 * gives one.
 */
const walks = Math.ceil(Number(process.env.WALK_STEPS ?? 200) / 10);
const steps = 60;

type Window = ReturnType<typeof createWalk>['people'][number]['windows'][number];

const namesIn = ({ layers }: Pick<AnimationProject, 'layers'>) => layers.map(({ name }) => name);

/** Three people with up to three windows each, on devices that take their time. */
function createWalk(seed: number) {
  const chance = createChance(seed);
  // It decides how long windows wait before they connect again.
  vi.spyOn(Math, 'random').mockImplementation(() => chance.number(0, 1));
  const room = createTestRoom(sharedStar());
  const device = { slowness: 0 };
  const takeTime = async () => {
    // A draw of zero or less doesn't wait. The rest wait by promises rather than timers, so no
    // clock has to move for the device to answer.
    for (let k = chance.whole(-device.slowness, device.slowness); k > 0; k--) await Promise.resolve();
  };

  function openWindow(userId: string, records: Map<string, CollaborationCacheEntry>) {
    let isKilled = false;
    let release = () => {};
    const window = room.join(userId, {
      device: records,
      currentOrigin: () => (isKilled ? '' : 'https://studio.test'),
      async claimRecord(key) {
        const claimed = await claimTestRecord(records, key);
        release = claimed.release;
        // If the window was killed while its claim was under way, `kill` had only the empty
        // `release` to call, so the claim is given back here.
        if (isKilled) release();
        return claimed;
      },
      async readCache(key) {
        await takeTime();
        return structuredClone(records.get(key));
      },
      async writeCache(key, entry) {
        // Copied before the wait, so the record gets the entry as it was at the call. Whether the
        // window still lives is asked after the wait: a write under way when it is killed never
        // lands.
        const copy = structuredClone(entry);
        await takeTime();
        if (!isKilled) records.set(key, copy);
      },
      async dropEdits(key) {
        await takeTime();
        if (!isKilled) dropTestEdits(records, key);
      },
    });
    return {
      ...window,
      kill() {
        // Set first, so whatever `hang` sets off finds the window dead already.
        isKilled = true;
        window.hang();
        release();
      },
    };
  }

  const people = ['anna', 'boris', 'vera'].map((name) => {
    // One map for all windows of a person, so a new window finds what an earlier one left.
    const records = new Map<string, CollaborationCacheEntry>();
    const open = () => openWindow(name, records);
    return {
      name,
      open,
      records,
      windows: [] as ReturnType<typeof open>[],
      /** Names of layers that the device has taken. */
      kept: new Set<string>(),
      /** Names of layers in copies that this person saved. */
      copied: new Set<string>(),
    };
  });
  return { chance, room, device, people };
}

test('whatever a server loses with its last hours comes back from some window, or into a copy', async () => {
  onTestFinished(() => void vi.restoreAllMocks());
  for (let seed = firstSeed; seed < firstSeed + walks; seed++) await walk(seed);
}, 3_000_000);

async function walk(seed: number): Promise<void> {
  const { chance, room, device, people } = createWalk(seed);
  const { server } = room;
  // Whoever was away for long is beyond what the server remembers.
  if (chance.is(0.5)) server.remembers = 3;
  // The number of receipts at the last backup, or 0 for the very start. Going back is skipped
  // while there are fewer receipts than that.
  let backup = 0;
  type Person = (typeof people)[number];

  async function settle(): Promise<void> {
    for (let k = 0; k < 6; k++) await room.settle();
  }

  /** What is due happens before more time passes. */
  async function pass({ clock }: Window, milliseconds: number): Promise<void> {
    await room.settle();
    // 2000 ms pass as 700, 700 and 600, so a timer set during one part can still fall due in a
    // later one. With 0 the room only settles.
    for (let passed = 0; passed < milliseconds; passed += 700) {
      clock.pass(Math.min(700, milliseconds - passed));
      await room.settle();
    }
  }

  /** The user saves a copy of what can't go on. */
  async function endConflict({ copied }: Person, { status, session }: Window): Promise<void> {
    if (status() !== 'conflict') return;
    const { recovery, project } = session.getSnapshot();
    // Names are noted before `acceptServer`, after which the snapshot may be another.
    for (const name of namesIn(recovery ?? project)) copied.add(name);
    await session.acceptServer();
  }

  async function draw(person: Person, window: Window, name: string): Promise<void> {
    await endConflict(person, window);
    window.edit((project) => ({ ...project, layers: [...project.layers, createLayer('star', project, { name })] }));
    // `settle` gives undefined, so a layer counts as kept only if `flush` ends within twelve
    // rounds. If `flush` fails, `step` catches that and the name isn't noted either.
    const isKept = await Promise.race([window.session.flush().then(() => true), settle().then(settle)]);
    if (isKept && window.status() !== 'conflict') person.kept.add(name);
  }

  const happenings: ((person: Person, window: Window) => unknown)[] = [
    (_, { hang }) => hang(),
    (_, { events }) => events.dispatchEvent(new Event('focus')),
    () => {
      // Drawn anew each time, so this may end the trouble as well as begin it.
      server.losesAnswers = chance.is(0.2);
    },
    () => {
      server.isReachable = chance.is(0.6);
    },
    () => {
      device.slowness = chance.pick([0, 50, 300, 1000]);
    },
    () => {
      backup = room.receipts.length;
    },
    () => backup <= room.receipts.length && room.goBackTo(backup),
    (person, window) => {
      // Only the list forgets the window. Its record stays in `records` for a later window.
      window.kill();
      person.windows = person.windows.filter((each) => each !== window);
    },
    (person, window) => {
      person.windows = person.windows.filter((each) => each !== window);
      // In a conflict it fails, which stays on the device.
      return Promise.race([window.session.close().catch(() => {}), settle()]);
    },
    (_, { edit }) =>
      edit((project) => ({
        ...project,
        layers: project.layers.map((layer) => (layer.id === 'star' ? { ...layer, x: layer.x + 1 } : layer)),
      })),
  ];

  async function step(number: number): Promise<void> {
    const person = chance.pick(people);
    const { windows } = person;
    // Somebody without a window gets one at once; a second or third comes in one of ten steps.
    if (!windows.length || (windows.length < 3 && chance.is(0.1))) {
      const window = person.open();
      windows.push(window);
      const started = window.session.start();
      // Otherwise the window is used while it is still starting.
      if (chance.is(0.7)) await Promise.race([started, settle()]);
    }
    const window = chance.pick(windows);
    try {
      if (chance.is(0.5)) await chance.pick(happenings)(person, window);
      else await draw(person, window, `${person.name} ${number}`);
    } catch {
      // The user is told, and nothing was promised.
    }
    if (chance.is(0.7)) await pass(window, chance.pick([0, 100, 1000, 20_000]));
  }

  /** Everything works again, and each person opens the project until their device has nothing more to tell. */
  async function meet(): Promise<void> {
    Object.assign(server, { isReachable: true, losesAnswers: false });
    device.slowness = 0;
    for (const person of people) {
      await getInStep(person, person.windows);
      // `splice(0)` empties the list too, so the steps after a meeting begin with no open window.
      for (const { session } of person.windows.splice(0)) await session.close();
      const hasMore = () => person.records.size > 1 || [...person.records.values()].some(hasWork);
      // Opens the project at least once, and up to five times while records are left over or have
      // work.
      for (let tries = 0; !tries || (tries < 5 && hasMore()); tries++) {
        const window = person.open();
        await window.session.start();
        await getInStep(person, [window]);
        await window.session.close();
      }
      expect(hasMore(), `WALK_SEED=${seed}: ${person.name} has more to tell`).toBe(false);
    }
    const there = namesIn(room.project());
    for (const { name, kept, copied } of people) {
      // Neither set is emptied between meetings, so a layer once kept must be found at every later
      // one.
      const lost = [...kept].filter((each) => !there.includes(each) && !copied.has(each));
      expect(lost, `WALK_SEED=${seed}: what ${name} can’t find`).toEqual([]);
    }
  }

  async function getInStep(person: Person, windows: readonly Window[]): Promise<void> {
    // Ten rounds in any case, then up to 60 until all windows are synced: each gets between 30 and
    // 180 seconds of its clock.
    const isInStep = () => windows.every(({ status }) => status() === 'synced');
    // What others have left is looked through after that, and may need a connection of its own.
    for (let k = 0; k < 10 || (k < 60 && !isInStep()); k++)
      for (const window of windows) {
        await pass(window, 3000);
        await endConflict(person, window);
      }
    expect(isInStep(), `WALK_SEED=${seed}: ${person.name} is in step`).toBe(true);
  }

  for (let number = 0; number < steps; number++) {
    await step(number);
    if (chance.is(0.05)) await meet();
  }
  // Ends every walk with the check, also where chance brought no meeting before.
  await meet();
}
