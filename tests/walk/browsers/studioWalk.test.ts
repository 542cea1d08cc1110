/*
 * Walks three devices of two users at random through a shared project and their own libraries,
 * while the network and the server fail around them. Each step picks one seat, which either meets
 * a disturbance or acts where it stands. At intervals everything is mended and all devices must
 * agree with the server, in the project and at times also at home. One seeded chance makes the
 * picks, and the log keeps what was done for the report of a failure.
 */
import { writeFile } from 'node:fs/promises';
import { chromium } from 'playwright';
import { onTestFinished, test } from 'vitest';
import { createChance } from '#platform/testing';
import { startServer } from '../startServer';
import { walkFailure } from '../walkFailure';
import { checkNotices } from './checkNotices';
import { installCopyPlugin } from './copyPlugin';
import { createWords } from './createWords';
import { happenings } from './happenings';
import { type LibraryHand, libraryActs } from './libraryActs';
import { meetInLibrary } from './meetInLibrary';
import { meetInProject } from './meetInProject';
import { openDevice } from './openDevice';
import { actInProject, chooseAct, createSharedHand, noteSaved, type SharedHand, settle } from './SharedHand';
import { enterProject, leaveProject, shareProject } from './sharedProject';

const seed = Number(process.env.WALK_SEED ?? 1);
/**
 * A fifth of WALK_STEPS, rounded up: 150 gives 30 steps, and 7 gives 2. With 30, the only meeting
 * comes after the last step.
 */
const steps = Math.ceil(Number(process.env.WALK_STEPS ?? 150) / 5);
const stepsBetweenMeetings = 40;

/** One device and whoever sits at it. */
interface Seat {
  /**
   * Both hands hold the same device, and isInProject tells which of them acts. While it is true,
   * the library hand stands at 'home'.
   */
  shared: SharedHand;
  library: LibraryHand;
  isInProject: boolean;
}

// The time allowed grows with the walk: 30 steps get 180 + 300 = 480 seconds.
test('whatever happens around people in their browsers, nothing is lost that the studio called saved', {
  timeout: 180_000 + steps * 10_000,
  retry: 0,
}, async () => {
  const chance = createChance(seed);
  const server = await startServer();
  const { CHROMIUM } = process.env;
  const browser = await chromium.launch(CHROMIUM ? { executablePath: CHROMIUM } : {});
  onTestFinished(async () => {
    await browser.close();
    await server.end();
  });
  const open = (name: string, user: string) => openDevice(browser, server.address, name, user);
  const devices = [await open('laptop', 'Анна'), await open('tablet', 'Анна'), await open('desktop', 'Борис')];
  const [annas, boris] = [createWords('А'), createWords('Б')];
  const seats = devices.map((device, k): Seat => {
    // The first two devices share Anna's words, so what either of them saved is looked for when
    // both meet.
    const library = { device, chance, words: k < 2 ? annas : boris, place: 'home' as const, written: [] };
    return { shared: createSharedHand(device, chance, 'abc'[k]), library, isInProject: true };
  });
  const log: string[] = [];
  const note = (text: string) => log.push(text);

  // Relies on the order laptop, tablet, desktop, and leaves all three in the project, as
  // isInProject says from the start.
  await shareProject(devices);
  for (const device of devices) await installCopyPlugin(device);

  async function step(): Promise<void> {
    const seat = chance.pick(seats);
    const { device } = seat.shared;
    const isReachable = server.isRunning && device.network.isOpen;
    // Remembers the line of this step, so that say adds to it even when other notes have been
    // logged in the meantime.
    const place = log.length;
    note(`${device.name}: `);
    const say = (text: string) => {
      log[place] += text;
    };
    if (chance.is(0.15)) {
      const name = chance.pick(Object.keys(happenings));
      say(name);
      await happenings[name](device, server, chance);
    } else if (seat.isInProject) {
      await settle(seat.shared, note);
      if (chance.is(0.08) && isReachable) {
        say(await leaveProject(seat.shared));
        seat.isInProject = false;
        return;
      }
      const name = chooseAct(seat.shared);
      say(name);
      say(` ${await actInProject(seat.shared, name)}`);
      await noteSaved(seat.shared);
    } else if (seat.library.place === 'home' && isReachable && chance.is(0.2)) {
      say('back to the shared project');
      await enterProject(seat.shared, note);
      seat.isInProject = true;
    } else {
      const acts = libraryActs[seat.library.place];
      // Without a server or network a reload would find no page to load, so that act is left out
      // then.
      const name = chance.pick(Object.keys(acts).filter((name) => name !== 'reload' || isReachable));
      say(name);
      say(` ${await acts[name](seat.library)}`);
    }
    await device.page.waitForTimeout(chance.pick([0, 0, 100, 500]));
  }

  /** Everything around the devices works again. They come to the shared project, and every other time home from it. */
  async function meet(isAtHome: boolean): Promise<void> {
    note('meet');
    await server.restart();
    for (const { network } of devices) network.recover();
    for (const { shared, library, isInProject } of seats) {
      if (isInProject) continue;
      // The button for shared projects is pressed from home, so an open work is closed first,
      // which also saves its words.
      if (library.place !== 'home') await libraryActs[library.place].close(library);
      await enterProject(shared, note);
    }
    for (const seat of seats) seat.isInProject = true;
    const hands = seats.map(({ shared }) => shared);
    for (const hand of hands) await settle(hand, note);
    // A new profile holds nothing from before, so what the guest shows must come from the server.
    const guest = await open('guest', chance.pick(['Анна', 'Борис']));
    await meetInProject(hands, guest, note);
    await guest.close();
    if (!isAtHome) return;
    note('meet at home');
    for (const seat of seats) {
      await leaveProject(seat.shared);
      seat.isInProject = false;
    }
    // The first two seats are Anna's and the last is Boris's, and each user's library is compared
    // on its own.
    for (const own of [seats.slice(0, 2), seats.slice(2)])
      await meetInLibrary(
        own.map(({ library }) => library),
        note,
      );
  }

  try {
    for (let k = 1; k <= steps; k++) {
      await step();
      devices.forEach(checkNotices);
      // With 100 steps they meet after 40, 80 and 100. The meeting at 40 ends in the project,
      // while those at 80 and 100 go home as well.
      if (k % stepsBetweenMeetings === 0 || k === steps)
        await meet(k === steps || k % (2 * stepsBetweenMeetings) === 0);
    }
  } catch (failure) {
    for (const { name, page, told } of devices) {
      console.log(name, told.slice(-5));
      // A page that can't be pictured must not keep the log from being written or replace the
      // failure that is reported.
      await page.screenshot({ path: `dist/walk-${seed}-${name}.png` }).catch(() => {});
    }
    await writeFile(`dist/walk-${seed}.log`, log.join('\n'));
    throw walkFailure(seed, log, failure);
  }
  const conflicts = log.filter((text) => text.includes('conflict')).length;
  const words = annas.saved().size + boris.saved().size;
  console.log(`WALK_SEED=${seed}: ${steps} steps, ${conflicts} conflicts, ${words} words`);
});
