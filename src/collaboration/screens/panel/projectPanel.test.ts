/*
 * Drives the panel against a test session whose requests land as text lines in `asked` and are
 * answered from a table, `known`, that a test may change midway. Most tests let the first load
 * finish, empty `asked`, cause one event and then compare the lines that follow. Time runs in two
 * ways: `clock.pass` moves the panel's own delays, while short real waits let promises settle. The
 * cases cover when lists are refreshed, which answers are merged or dropped, and in what order
 * leaving, archiving and restoring do their steps.
 */
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { anna, openTestPanel } from '../testing/openTestPanel';
import type { CollaborationHistoryRecord } from './CollaborationRecords';

const project = createProject('Кот');
/**
 * Its revision 3 differs from the session's numbers below, so a restore that sent the checkpoint's
 * own revision would be noticed.
 */
const checkpoint = { id: 'c', name: 'До правок', author: anna, createdAt: '', revision: 3, project };

/**
 * Compares beginnings, so a query or body after the path doesn't matter. It looks at everything
 * asked so far: a line from an earlier round satisfies it at once, which is why `asked` is emptied
 * before waiting for the same request again.
 */
const settled = (asked: readonly string[], last: string) =>
  vi.waitFor(() => expect(asked.some((line) => line.startsWith(last))).toBe(true));

test('a closed panel loads only comments and members, an open tab its own lists too', async () => {
  const { panel, asked } = openTestPanel(project);
  await settled(asked, 'GET /members');
  expect(asked).toEqual(['GET /comments', 'GET /members']);
  // Emptied in place, because the test session goes on writing to this same array.
  asked.length = 0;
  panel.open('history');
  await settled(asked, 'GET /checkpoints');
  expect(asked).toEqual(['GET /comments', 'GET /members', 'GET /history', 'GET /checkpoints']);
});

test.each([
  ['comes also in a conflict', { status: 'conflict' }, true],
  ['isn’t asked for without access', { status: 'conflict', isLockedOut: true }, false],
  ['isn’t called empty without a connection', { status: 'offline' }, false],
] as const)('the history %s', async (_, changes, isAsked) => {
  const { panel, change, asked } = openTestPanel(project);
  await settled(asked, 'GET /members');
  change(changes);
  panel.open('history');
  // A request that must not come can't be waited for, so the test gives it 20 ms of real time to
  // appear.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(asked.includes('GET /history')).toBe(isAsked);
  // Without an answer the history stays unknown, which keeps an empty list from passing for a
  // project without history.
  expect(panel.store.getState().isHistoryKnown).toBe(isAsked);
});

test('a list that fails says so in the open panel alone', async () => {
  const { panel } = openTestPanel(project, {
    'GET /members': () => Promise.reject(new Error('Нет связи с сервером.')),
  });
  const warning = async () => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    return panel.store.getState().warning;
  };
  // The members have already failed here, but with no tab open the failure is kept quiet.
  expect(await warning()).toBe('');
  panel.open();
  expect(await warning()).toBe('Нет связи с сервером.');
  panel.close();
  expect(await warning()).toBe('');
});

test('whatever happens during a refresh is asked for once more, after it', async () => {
  // Replaced on each request for members, so it holds the resolver of the one still on its way and
  // the test decides when that refresh ends.
  let answer = (_: unknown) => {};
  const { session, clock, asked, known } = openTestPanel(project, {
    'GET /members': () => new Promise((resolve) => (answer = resolve)),
  });
  await settled(asked, 'GET /members');
  // Three changes, each with time enough to start a refresh of its own, while the first is still
  // held up by the members.
  for (let k = 0; k < 3; k++) {
    session.onMetadata();
    clock.pass(450);
  }
  // From now on members are answered at once; otherwise the follow-up refresh would hang like the
  // first.
  known['GET /members'] = { members: [] };
  answer({ members: [] });
  // Two lines from the first refresh and two from a single one after it, however many changes came
  // meanwhile.
  await vi.waitFor(() => expect(asked).toHaveLength(4));
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(asked).toHaveLength(4);
});

test('what is new shows within seconds, also while somebody does something all the time', async () => {
  const { session, clock, asked } = openTestPanel(project);
  await settled(asked, 'GET /members');
  asked.length = 0;
  // Ninety changes with only 100 ms between them: a delay that began anew with each change would
  // never run out.
  for (let ms = 0; ms < 9000; ms += 100) {
    session.onMetadata();
    clock.pass(100);
    await new Promise((resolve) => setImmediate(resolve));
  }
  const times = asked.filter((line) => line === 'GET /comments').length;
  // Three or four refreshes in nine seconds, so roughly one every two to three seconds instead of
  // one per change.
  expect([3, 4]).toContain(times);
});

test('a hidden page asks for nothing while others work, and once when it is seen again', async () => {
  const { session, clock, asked, surroundings, events } = openTestPanel(project);
  await settled(asked, 'GET /members');
  asked.length = 0;
  // Goes in steps of a second with a turn of the event loop after each, so that a request started
  // by one step can finish before the next.
  const passSeconds = async () => {
    for (let second = 0; second < 9; second++) {
      clock.pass(1000);
      await new Promise((resolve) => setImmediate(resolve));
    }
  };
  surroundings.isVisible = false;
  session.onMetadata();
  await passSeconds();
  session.onMetadata();
  await passSeconds();
  expect(asked).toEqual([]);
  surroundings.isVisible = true;
  events.dispatchEvent(new Event('visibilitychange'));
  await passSeconds();
  // Both changes made while hidden end in one refresh.
  expect(asked).toEqual(['GET /comments', 'GET /members']);
});

test('what the user has said shows at once, also while others work', async () => {
  const { panel, session, clock, asked } = openTestPanel(project);
  await settled(asked, 'GET /members');
  session.onMetadata();
  clock.pass(450);
  await new Promise((resolve) => setImmediate(resolve));
  // This change comes right after a refresh, so by itself it would have to wait its turn. The
  // user's own action below must not wait with it: 450 ms later the comments are asked for.
  session.onMetadata();
  asked.length = 0;
  await panel.run({ type: 'comment.resolve', id: 'a', resolved: true });
  clock.pass(450);
  await settled(asked, 'GET /comments');
});

test('a checkpoint is restored over the state beside which it was looked at, and whoever can’t undo that hears so', async () => {
  const { panel, change, asked, known, notices } = openTestPanel(project, { 'GET /checkpoints/c': checkpoint });
  const restore = () => panel.run({ type: 'checkpoint.restore', id: 'c' });
  await expect(restore()).rejects.toThrow('Сначала откройте предпросмотр версии.');
  await panel.run({ type: 'checkpoint.preview', id: 'c' });
  expect(panel.store.getState().preview).toEqual({ name: 'До правок', project });
  // The project moves on after the preview, and an edit is still unconfirmed, which alone is
  // enough to refuse the restore.
  change({ revision: 13, pending: 1 });
  await expect(restore()).rejects.toThrow('Дождитесь подтверждения локальных изменений.');
  change({ pending: 0 });
  await restore();
  // 12 belongs to the moment of the preview; the session has reached 13 since then.
  expect(asked).toContain('POST /checkpoints/c/restore {"expectedRevision":12}');
  expect(notices).toEqual([]);
  // Only an explicit `isStep: false` brings the notice; the answer before it had none and stayed
  // silent.
  known['POST /checkpoints/c/restore'] = { isStep: false };
  await restore();
  expect(notices).toEqual(['Отменить это нельзя. Прежний проект — в контрольных версиях.']);
});

test.each(['project.leave', 'project.archive'] as const)('%s doesn’t overtake the last edit', async (type) => {
  const { panel, change, asked, closed } = openTestPanel(project);
  change({ pending: 1 });
  await expect(panel.run({ type })).rejects.toThrow('Дождитесь подтверждения локальных изменений.');
  // The refusal comes before the request, so the server hasn't ended the access that the pending
  // edit needs.
  expect(asked.filter((line) => line.startsWith('POST'))).toEqual([]);
  change({ pending: 0 });
  await panel.run({ type });
  // Only the first entry is compared, because leaving also forgets the project afterwards and
  // archiving doesn't.
  expect(closed[0]).toBe('closed');
});

test('whoever isn’t let in any more leaves without the server, and the device forgets the project', async () => {
  const { panel, change, closed } = openTestPanel(project, {
    'POST /leave': () => Promise.reject(Object.assign(new Error('Недоступен'), { status: 403 })),
  });
  // A 403 alone isn't enough: until the session knows it is locked out, the failure is passed on
  // and nothing is closed or forgotten.
  await expect(panel.run({ type: 'project.leave' })).rejects.toThrow('Недоступен');
  expect(closed).toEqual([]);
  change({ isLockedOut: true });
  await panel.run({ type: 'project.leave' });
  expect(closed).toEqual(['closed', 'forgotten']);
});

test('an invitation keeps the link that only this panel knows, and shows also by a clock that is ahead of the server’s', async () => {
  const token = 'a'.repeat(43);
  // Expired by any clock, yet it has to stay in the list: only `revoked` takes an invitation out.
  const invite = { id: 'i', role: 'editor', expiresAt: new Date(0).toISOString(), revoked: false };
  const { panel, clock, known, asked } = openTestPanel(project, { 'POST /invites': { ...invite, token } });
  panel.open('people');
  await settled(asked, 'GET /invites');
  await panel.run({ type: 'invite.create', role: 'editor' });
  // The server's list carries no token. The first entry must keep the link from its creation,
  // `other` was not made here and has none, and `over` is revoked, which leaves two of three.
  known['GET /invites'] = { invites: [invite, { ...invite, id: 'other' }, { ...invite, id: 'over', revoked: true }] };
  asked.length = 0;
  clock.pass(450);
  await settled(asked, 'GET /invites');
  await vi.waitFor(() => expect(panel.store.getState().invites).toHaveLength(2));
  expect(panel.store.getState().invites.map(({ url }) => url)).toEqual([
    `https://studio.test/#vux-collab=${token}`,
    undefined,
  ]);
});

test('an invitation made while the list was on its way keeps its link', async () => {
  const invite = { id: 'i', role: 'editor', expiresAt: new Date(0).toISOString(), revoked: false };
  let answer = (_: unknown) => {};
  const { panel, asked } = openTestPanel(project, {
    'POST /invites': { ...invite, token: 'a'.repeat(43) },
    'GET /invites': () => new Promise((resolve) => (answer = resolve)),
  });
  panel.open('people');
  await vi.waitFor(() => expect(asked).toContain('GET /invites'));
  await panel.run({ type: 'invite.create', role: 'editor' });
  // This list was asked for before the invitation existed, so its lack of it must not remove the
  // new one.
  answer({ invites: [] });
  await new Promise((resolve) => setTimeout(resolve));
  expect(panel.store.getState().invites).toMatchObject([{ id: 'i', url: expect.stringContaining('#vux-collab=') }]);
});

test('the history has each step once and no gap', async () => {
  // Newest first with both ends included: `steps(60, 11)` gives 50 records.
  const steps = (from: number, to: number): CollaborationHistoryRecord[] =>
    Array.from({ length: from - to + 1 }, (_, k) => ({
      id: `${from - k}`,
      author: anna,
      createdAt: '',
      revision: from - k,
      label: '',
    }));
  // The second page overlaps the first by revisions 12 and 11, so 50 and 12 records must become
  // 60, not 62.
  const { panel, clock, session, known, asked } = openTestPanel(project, {
    'GET /history': { history: steps(60, 11), hasMore: true },
    'GET /history?before=11': { history: steps(12, 1), hasMore: false },
  });
  const shown = () => panel.store.getState().history.map(({ revision }) => revision);
  const refresh = async (from: number) => {
    known['GET /history'] = { history: steps(from, from - 49), hasMore: true };
    asked.length = 0;
    session.onMetadata();
    clock.pass(3000);
    await vi.waitFor(() => expect(shown()[0]).toBe(from));
  };
  panel.open('history');
  await vi.waitFor(() => expect(shown()).toHaveLength(50));
  await panel.run({ type: 'history.load', before: 11 });
  expect(shown()).toEqual(steps(60, 1).map(({ revision }) => revision));
  // The new page, 61 to 12, touches what is loaded, so only 61 is added. Everything down to 1 is
  // there already, and the page's own `hasMore` must not bring the button for more back.
  await refresh(61);
  expect(shown()).toHaveLength(61);
  expect(panel.store.getState().historyHasMore).toBe(false);
  // The page 300 to 251 doesn't reach 61. Keeping the old steps would hide the gap from 250 to 62,
  // so they are dropped and can be loaded again from 251 on.
  await refresh(300);
  expect(shown().at(-1)).toBe(251);
  expect(panel.store.getState().historyHasMore).toBe(true);
});

test('requests for another server are refused before they go out', async () => {
  const { panel, asked, surroundings } = openTestPanel(project);
  await settled(asked, 'GET /members');
  surroundings.origin = 'https://other.test';
  await expect(panel.run({ type: 'comment.resolve', id: 'x', resolved: true })).rejects.toThrow(
    'Аккаунт или сервер изменился. Откройте проект заново.',
  );
  // Still the two lines of the first load.
  expect(asked).toHaveLength(2);
});

test('a comment leads to its moment, unless the composition is gone', async () => {
  // An anchor without a composition leads to `null` in the jump, while the next one names a
  // composition that the project doesn't have.
  const comment = { id: 'k', anchor: { timeTick: 5, layerId: 'l' } };
  const lost = { id: 'm', anchor: { compositionId: 'gone', timeTick: 5 } };
  const { panel, jumps } = openTestPanel(project, { 'GET /comments': { comments: [comment, lost] } });
  await vi.waitFor(() => expect(panel.store.getState().comments).toHaveLength(2));
  await panel.run({ type: 'comment.jump', id: 'k' });
  expect(jumps).toEqual([{ compositionId: null, timeTick: 5, selectedLayerId: 'l' }]);
  await expect(panel.run({ type: 'comment.jump', id: 'm' })).rejects.toThrow('Исходная композиция удалена.');
});

test('comments that haven’t changed stay without coming again', async () => {
  // The `state` of the first answer goes back as `known`; an answer with the same state and no
  // comments means that the list is kept.
  const { panel, session, clock, asked } = openTestPanel(project, {
    'GET /comments': { comments: [{ id: 'k', anchor: {} }], state: 'a' },
    'GET /comments?known=a': { state: 'a' },
  });
  await settled(asked, 'GET /members');
  session.onMetadata();
  clock.pass(450);
  await vi.waitFor(() =>
    expect(asked).toEqual(['GET /comments', 'GET /members', 'GET /comments?known=a', 'GET /members']),
  );
  expect(panel.store.getState().comments).toMatchObject([{ id: 'k' }]);
});
