/*
 * Checks that an import job ends cleanly however its worker behaves: with a message its user can
 * read, the worker terminated and no timer left. A fake worker takes the place of the real one and
 * stays silent until a test dispatches an event on it. Timers are fake as well, so the time limit
 * passes at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { runFigImportJob } from './runFigImportJob';

/** A worker that does only what a test lets it do. */
class SilentWorker extends EventTarget {
  readonly terminate = vi.fn();
  readonly postMessage = vi.fn();
  say = (data: unknown) => this.dispatchEvent(new MessageEvent('message', { data }));
}

beforeEach(() => {
  vi.useFakeTimers();
  // The job refuses to run where there is no global Worker, even if it is given its own way to
  // start one.
  vi.stubGlobal('Worker', SilentWorker);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// Each row has a title, a way to end the job and a part of the expected message. Only errors with
// Cyrillic letters reach the user as they are, so "unexpected EOF" becomes a general sentence.
test.each<[string, (worker: SilentWorker, abort: () => void) => unknown, string]>([
  ['takes too long', () => vi.advanceTimersByTime(45_000), 'слишком много времени'],
  ['is given up', (_, abort) => abort(), 'Импорт отменён.'],
  ['breaks down', (worker) => worker.dispatchEvent(new Event('error')), 'Обновите приложение.'],
  ['answers with a reason', (worker) => worker.say({ error: 'Сломан.' }), 'Сломан.'],
  ['answers in a library’s words', (worker) => worker.say({ error: 'unexpected EOF' }), 'Не удалось открыть .fig.'],
  ['answers without a reason', (worker) => worker.say({ error: '' }), 'Не удалось открыть .fig.'],
  [
    'sends what can’t be read',
    (worker) => worker.dispatchEvent(new Event('messageerror')),
    'Не удалось получить документ',
  ],
])('a worker that %s is gone afterwards', async (_, end, message) => {
  const worker = new SilentWorker();
  const given = new AbortController();
  const startWorker = () => worker as unknown as Worker; // as much of it as the job uses
  const bytes = Uint8Array.of(1);
  const job = runFigImportJob(bytes, { validateOnly: true, signal: given.signal, startWorker });
  // The call above has already run up to its first await, so the worker has been asked. An event
  // dispatched before anyone listens would be lost.
  end(worker, () => given.abort());
  await expect(job).rejects.toThrow(message);
  expect(worker.terminate).toHaveBeenCalledOnce();
  expect([vi.getTimerCount(), bytes.length]).toEqual([0, 1]);
});

test('no worker starts for an import that is over already, or for an empty file', async () => {
  const startWorker = vi.fn();
  const reason = new Error('gone');
  const signal = AbortSignal.abort(reason);
  // The very same error comes back, because the signal is checked before the try block that
  // rewords failures.
  await expect(runFigImportJob(Uint8Array.of(1), { validateOnly: true, signal, startWorker })).rejects.toBe(reason);
  await expect(runFigImportJob(new Uint8Array(), { validateOnly: true, startWorker })).rejects.toThrow('до 16 МБ');
  // With no worker to terminate, the job must still turn this failure into its own message.
  startWorker.mockImplementation(() => {
    throw new Error('refused');
  });
  await expect(runFigImportJob(Uint8Array.of(1), { validateOnly: true, startWorker })).rejects.toThrow('Обновите');
});
