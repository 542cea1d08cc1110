import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, test, vi } from 'vitest';
import { checkEditor, createTestEditor, keyedProject, takeStep, type Walker } from '#animation/editor/testing';
import type { CollaborationCacheEntry } from '#collaboration/session/testing';
import { createChance } from '#platform/testing';
import { answerTo, openSession } from '../../server/collaboration/testing/openSession';
import { signIn } from '../../server/testing/killableServer';
import { startServer } from './startServer';
import { walkFailure } from './walkFailure';

const seed = Number(process.env.WALK_SEED ?? 1);
const steps = Number(process.env.WALK_STEPS ?? 150);
const timeout = 120_000 + steps * 1000;

/** Why edits of two people may not fit together. Anything else is a fault. */
const reasons = [
  'Элемент изменён другим участником.',
  'Родительский элемент удалён или изменён.',
  'Изменилась частота кадров или некорректное время ключа.',
  'На этом кадре уже существует другой ключ.',
];

test('two people who work on one project see the same in the end, whatever happens around them', {
  timeout,
}, async () => {
  const chance = createChance(seed);
  const server = await startServer();
  onTestFinished(server.end);
  const { address } = server;
  const [anna, boris] = [await signIn(address, 'Анна'), await signIn(address, 'Борис')];
  const post = (body: object) => ({ method: 'POST', body: JSON.stringify(body) });
  const { room } = await answerTo(anna, '/api/collaboration/projects', post({ project: keyedProject() }));
  const path = `/api/collaboration/projects/${room.id}`;
  const { token } = await answerTo(anna, `${path}/invites`, post({ role: 'editor' }));
  await answerTo(boris, '/api/collaboration/join', post({ token }));
  const people = [await openPage(anna), await openPage(boris)];
  const log: string[] = [];
  let conflicts = 0;

  /** The project in an editor, on a device that keeps what the page leaves behind. */
  async function openPage(ask: typeof anna, device = new Map<string, CollaborationCacheEntry>()) {
    const work = await openSession(address, ask, room.id, device);
    const page = createTestEditor(work.project(), { session: work.session });
    const walker: Walker = { editor: page.editor, chance, clipboard: '', letGo: null };
    return { ...page, ...work, ask, walker };
  }
  type Page = Awaited<ReturnType<typeof openPage>>;

  async function closePage({ session, stop }: Page): Promise<void> {
    stop();
    await session.close();
  }

  /** The user lets go of whatever he held. */
  function release({ walker, events, clock }: Page): void {
    walker.letGo?.();
    walker.letGo = null;
    events.dispatchEvent(new Event('pointerup'));
    clock.pass(0);
  }

  const happenings: Record<string, (k: number) => unknown> = {
    'lose the network': (k) => people[k].cutOff(),
    'find the network': (k) => people[k].connect(),
    async 'open the project again'(k) {
      if (!server.isRunning) return;
      await closePage(people[k]);
      people[k] = await openPage(people[k].ask, people[k].device);
    },
    'kill the server': server.kill,
    restart: server.restart,
  };

  async function step(): Promise<void> {
    const k = chance.whole(0, people.length - 1);
    const name = chance.is(0.93) ? takeStep(people[k].walker) : chance.pick(Object.keys(happenings));
    log.push(`${k ? 'Борис' : 'Анна'}: ${name}`);
    await happenings[name]?.(k);
    const page = people[k];
    if (!page.walker.letGo || chance.is(0.3)) release(page);
    page.clock.pass(chance.pick([0, 50, 700]));
    await wait(chance.pick([0, 0, 1, 5]));
    checkEditor(page.editor);
  }

  /** Everybody comes back to the server. What no longer fits is given up, as its author decides. */
  async function meet(): Promise<void> {
    await server.restart();
    for (const page of people) {
      release(page);
      page.editor.document.endEditorGestures();
      release(page);
      page.connect();
    }
    await vi.waitFor(
      async () => {
        for (const { session, status } of people) {
          if (status() !== 'conflict') continue;
          expect(reasons).toContain(session.getSnapshot().error);
          conflicts++;
          await session.acceptServer();
        }
        expect(people.map(({ status }) => status())).toEqual(['synced', 'synced']);
        expect(people[0].project()).toEqual(people[1].project());
        // What was on its way when its author gave up what no longer fits may still come.
        const { revision } = (await answerTo(anna, path)).room;
        expect(people.map(({ session }) => session.getSnapshot().room.revision)).toEqual([revision, revision]);
      },
      { timeout: 60_000, interval: 50 },
    );
    for (const { project, editor } of people) {
      // When it was changed last is no part of what is shared.
      const { updatedAt } = project();
      expect({ ...editor.state.project, updatedAt }).toEqual(project());
    }
  }

  try {
    for (let k = 1; k <= steps; k++) {
      await step();
      if (k % 50 === 0 || k === steps) await meet();
    }
  } catch (failure) {
    throw walkFailure(seed, log, failure);
  }
  const { revision } = (await answerTo(anna, path)).room;
  console.log(`WALK_SEED=${seed}: ${steps} steps, ${revision} revisions, ${conflicts} conflicts`);
  expect(revision).toBeGreaterThan(steps / 10);
  await Promise.all(people.map(closePage));
});
