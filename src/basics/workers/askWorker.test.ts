/*
 * Checks how a question to a worker ends: with its own answer, a failure or an abort. The worker
 * is a bare event target that a test lets speak or fail, and timers are fake, so no test really
 * waits.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { askWorker } from './askWorker';

/** A worker that does only what a test lets it do. */
class SilentWorker extends EventTarget {
  readonly postMessage = vi.fn();
  say = (data: unknown) => this.dispatchEvent(new MessageEvent('message', { data }));
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const start = () => {
  const silent = new SilentWorker();
  return { silent, worker: silent as unknown as Worker }; // as much of it as a question uses
};

test('each of two who ask one worker gets their own answer', async () => {
  const { silent, worker } = start();
  // Both questions hear both messages, and `isAnswer` lets each pass over the one that isn't its
  // own.
  const ask = (id: number) => askWorker<{ id: number }>(worker, { id }, { isAnswer: (reply) => reply.id === id });
  const answers = [ask(1), ask(2)];
  silent.say({ id: 2, text: 'b' });
  silent.say({ id: 1, text: 'a' });
  expect(await Promise.all(answers)).toEqual([
    { id: 1, text: 'a' },
    { id: 2, text: 'b' },
  ]);
  // A timer left here would mean that a question still counts its time after the answer.
  expect(vi.getTimerCount()).toBe(0);
});

test.each<[string, (silent: SilentWorker, abort: () => void) => unknown, object]>([
  ['hangs', () => vi.advanceTimersByTime(1000), { fault: 'late' }],
  ['breaks down', (silent) => silent.dispatchEvent(new Event('error')), { fault: 'broken' }],
  ['can’t be understood', (silent) => silent.dispatchEvent(new Event('messageerror')), { fault: 'unreadable' }],
  ['is no longer needed', (_, abort) => abort(), { name: 'AbortError' }],
])('nobody waits for a worker that %s', async (_, end, failure) => {
  const { silent, worker } = start();
  const given = new AbortController();
  const answer = askWorker(worker, 'Well?', { limitMs: 1000, signal: given.signal });
  // The listeners are there already, as `askWorker` runs up to its first wait when called.
  end(silent, () => given.abort());
  await expect(answer).rejects.toMatchObject(failure);
  expect(vi.getTimerCount()).toBe(0);
});

test('a worker has time to answer after the device slept, however long', async () => {
  const { silent, worker } = start();
  const answer = askWorker<string>(worker, 'Well?', { limitMs: 1000 });
  // What should have run meanwhile does so at once.
  vi.runOnlyPendingTimers();
  // The limit is counted in quarters of 250 ms. The sleep has used up one and these 500 ms two
  // more, so the answer comes within the last.
  vi.advanceTimersByTime(500);
  silent.say('Here.');
  expect(await answer).toBe('Here.');
});
