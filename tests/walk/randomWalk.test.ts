import 'fake-indexeddb/auto';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { Editor } from '#animation/editor';
import { checkEditor, takeStep, type Walker } from '#animation/editor/testing';
import { checkCommunity } from './checkCommunity';
import { compareCopies, findCopies } from './compareCopies';
import { recordJoined } from './History';
import type { StudioWindow } from './openWindow';
import { openWorlds, type World } from './openWorlds';
import { walkFailure } from './walkFailure';
import { windowActs } from './windowActs';

// The device puts edits on top of another device's version by itself.
vi.mock('#collaboration/document', async (importOriginal) => {
  const room = await importOriginal<typeof import('#collaboration/document')>();
  const editsOnTop: typeof room.editsOnTop = (base, edited, newer) => {
    const project = room.editsOnTop(base, edited, newer);
    recordJoined(project, [edited, newer]);
    return project;
  };
  return { ...room, editsOnTop };
});

const seed = Number(process.env.WALK_SEED ?? 1);
const steps = Number(process.env.WALK_STEPS ?? 150);
const timeout = 60_000 + steps * 1000;

test('whatever happens around them, projects that were saved are never lost', { timeout }, async () => {
  const worlds = await openWorlds(seed);
  const [{ chance, server }] = worlds;
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => {
    vi.useRealTimers();
    return server.end();
  });
  const inFront = new Map<StudioWindow['browser'], StudioWindow>();
  const walkers = new WeakMap<Editor, Walker>();
  const log: string[] = [];
  let changes = 0;
  let conflicts = 0;
  let works = 0;

  /** Each device has a clock of its own, and time stands still while it does something. */
  function setClock({ clockAheadMs }: StudioWindow['browser']): void {
    vi.setSystemTime(performance.timeOrigin + performance.now() + clockAheadMs);
  }

  /** What is new elsewhere waits until nothing is in the hand. */
  function letGo({ page }: StudioWindow): void {
    const editor = page.editor();
    const walker = editor && walkers.get(editor);
    walker?.letGo?.();
    if (walker) walker.letGo = null;
  }

  async function turnTo(window: StudioWindow): Promise<void> {
    setClock(window.browser);
    const last = inFront.get(window.browser);
    if (last === window) return;
    if (last) letGo(last);
    last?.leave();
    window.comeBack();
    inFront.set(window.browser, window);
    // Mostly the one window has saved and the other has heard of it before the hand can do anything there.
    if (chance.is(0.2)) return;
    await last?.rest();
    await window.rest();
  }

  function edit(editor: Editor): string {
    const before = editor.state.project;
    const walker = walkers.get(editor) ?? { editor, chance, clipboard: '', letGo: null };
    walkers.set(editor, walker);
    const name = takeStep(walker);
    if (editor.state.project !== before) changes++;
    return name;
  }

  async function step(): Promise<void> {
    const world = chance.pick(worlds);
    const window = chance.pick(world.windows);
    await turnTo(window);
    const editor = window.page.editor();
    if (editor && chance.is(0.8)) log.push(`${window.name}: ${edit(editor)}`);
    else {
      const name = !editor && chance.is(0.5) ? 'open a project' : chance.pick(Object.keys(windowActs));
      log.push(`${window.name}: ${name}`);
      await windowActs[name](window, world);
      if (server.isRunning) await findCopies(world);
    }
    window.page.clock.pass(chance.pick([0, 50, 700, 2000]));
    await wait(chance.pick([0, 0, 1, 5]));
    const open = window.page.editor();
    if (open) checkEditor(open);
  }

  async function meet(): Promise<void> {
    await server.restart();
    for (const world of worlds) conflicts += await meetIn(world);
    works += await checkCommunity(worlds);
  }

  async function meetIn(world: World): Promise<number> {
    const { windows } = world;
    for (const window of [...windows, ...windows, ...windows]) {
      await turnTo(window);
      letGo(window);
      await window.sync();
    }
    return compareCopies(world);
  }

  try {
    for (let k = 1; k <= steps; k++) {
      await step();
      if (k % 75 === 0 || k === steps) await meet();
    }
  } catch (failure) {
    throw walkFailure(seed, log, failure);
  }
  console.log(
    `WALK_SEED=${seed}: ${steps} steps, ${changes} changed a project, ${conflicts} conflicts, ${works} works`,
  );
  expect(changes).toBeGreaterThan(steps / 8);
});
