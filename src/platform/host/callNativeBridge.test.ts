/*
 * Checks how a call to the host shell ends: by its answer, a failure, silence, a new bridge or the
 * caller giving up. A test sets what the shell replies, starts a call and compares the promise's
 * outcome. The clock is faked, so a minute of silence takes no time.
 */
import { getEventListeners } from 'node:events';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { callNativeBridge, callNativeBridgeWithId, type NativeCallOptions } from './callNativeBridge';
import { finishNativeVideo } from './finishNativeVideo';
import { hostBridge, type NativeResult } from './HostShell';
import { createTestHostShell, silence, type TestHostReply, type TestHostShell } from './testing/createTestHostShell';

let shell: TestHostShell;

beforeEach(() => {
  vi.useFakeTimers();
  shell = createTestHostShell();
});

// However a call has ended, it must leave no listener and no timer behind. The timers are counted
// before the real clock returns, since only the fake one can count them.
afterEach(() => {
  expect(getEventListeners(window, 'brindlarc-native-result')).toEqual([]);
  expect(vi.getTimerCount()).toBe(0);
  shell.remove();
  vi.useRealTimers();
});

/**
 * The bridge is looked up inside the callback, so a call meets the one that stands at that moment.
 */
function save(options?: NativeCallOptions): Promise<NativeResult> {
  return callNativeBridge('saveFile', () => hostBridge()?.saveFile?.('a.svg', 'image/svg+xml', ''), options);
}

test('an answer counts whether it comes late or before the method has returned', async () => {
  // An async reply comes after the method has returned its id, a plain one before the caller knows
  // that id.
  shell.replies.saveFile = async () => ({ data: 'late' });
  await expect(save()).resolves.toMatchObject({ data: 'late' });
  shell.replies.saveFile = () => ({ data: 'at once' });
  await expect(save()).resolves.toMatchObject({ data: 'at once' });
});

test('a shell that comes back with a new bridge ends the waits for the old one', async () => {
  shell.replies.saveFile = silence;
  const saving = save();
  shell.send('brindlarc-native-ready');
  // The copy has the same methods, so only its identity tells that it is new. The clock isn't
  // moved here, so the wait can't have ended by running out of time.
  globalThis.BrindlarcNative = { ...globalThis.BrindlarcNative };
  shell.send('brindlarc-native-ready');
  await expect(saving).rejects.toThrow('Устройство не ответило. Повторите действие.');
});

test('only the answer to this very operation counts', async () => {
  shell.replies.saveFile = silence;
  const saving = save();
  // The id can be read at once because the call reaches the shell before `save` returns its
  // promise.
  const id = shell.calls[0].id;
  // The first four events lack details, lack the id, or name another id or operation. The last one
  // comes after the call is settled and can't turn success into failure.
  shell.send('brindlarc-native-result');
  shell.send('brindlarc-native-result', { operation: 'saveFile', ok: true });
  shell.send('brindlarc-native-result', { id: 'another', operation: 'saveFile', ok: true });
  shell.send('brindlarc-native-result', { id, operation: 'finishVideo', ok: false });
  shell.send('brindlarc-native-result', { id, operation: 'saveFile', ok: true, data: 'first' });
  shell.send('brindlarc-native-result', { id, operation: 'saveFile', ok: false });
  await expect(saving).resolves.toMatchObject({ data: 'first' });
});

test.each<[string, TestHostReply, object]>([
  ['with the shell’s words', () => ({ ok: false, error: 'Нет места' }), { message: 'Нет места' }],
  ['with words of the studio', () => ({ ok: false }), { message: 'Не удалось выполнить действие на устройстве.' }],
  ['with a status', () => ({ ok: false, error: 'Занято', status: 409 }), { message: 'Занято', status: 409 }],
  [
    'as given up',
    async () => ({ ok: false, cancelled: true, error: 'Отмена' }),
    { name: 'AbortError', message: 'Сохранение отменено. Файл не сохранён.' },
  ],
])('a failure is told %s', async (_, reply, failure) => {
  shell.replies.saveFile = reply;
  // A cancelled reply also has `ok: false` and an error text, but becomes an `AbortError` with the
  // studio's own words.
  await expect(save()).rejects.toMatchObject(failure);
});

test('a request that never reached the server is a network error', async () => {
  shell.replies.apiRequest = () => ({ ok: false, transportError: true, error: 'Нет сети' });
  const request = callNativeBridge('apiRequest', () => hostBridge()?.apiRequest?.('a', '/api/sync', 'GET', ''));
  // The reply has no status; the error still carries 0.
  await expect(request).rejects.toMatchObject({ name: 'NetworkError', status: 0, message: 'Нет сети' });
});

test('a shell that stays silent is given up after a minute', async () => {
  shell.replies.saveFile = silence;
  // The expectation is attached before the clock moves; otherwise the promise would be rejected
  // with nobody listening, which counts as an unhandled error.
  const saving = expect(save()).rejects.toThrow('Устройство не ответило. Повторите действие.');
  await vi.advanceTimersByTimeAsync(59_999);
  // At 59,999 ms the call's timer still waits; one more millisecond makes the full minute.
  expect(vi.getTimerCount()).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  await saving;
});

test('the caller can give up, before the call as well', async () => {
  shell.replies.saveFile = silence;
  const giveUp = new AbortController();
  const saving = save({ signal: giveUp.signal });
  giveUp.abort();
  await expect(saving).rejects.toMatchObject({ name: 'AbortError', message: 'Действие отменено' });
  // This signal is already aborted, so the call is refused before it reaches the shell, which
  // still counts one. A signal may outlive many calls, so none may leave a listener on it.
  await expect(save({ signal: giveUp.signal })).rejects.toMatchObject({ name: 'AbortError' });
  expect(shell.calls).toHaveLength(1);
  expect(getEventListeners(giveUp.signal, 'abort')).toEqual([]);
});

test.each([
  ['gives no id', () => '', 'Мост приложения не вернул идентификатор операции.'],
  ['is missing', () => undefined, 'Мост приложения не вернул идентификатор операции.'],
  ['fails', () => JSON.parse('{'), 'JSON'],
])('a method that %s ends the call', async (_, start, message) => {
  // An empty id is treated like none. An exception from the method has to arrive as a rejected
  // promise too, not be thrown at the caller.
  await expect(callNativeBridge('saveFile', start)).rejects.toThrow(message);
});

test('a finished video is answered as a saved file, and its failure under either name', async () => {
  await finishNativeVideo('video', 'a.mp4');
  // The operation's id is the video's own, chosen by the page.
  expect(shell.calls).toMatchObject([{ operation: 'finishVideo', args: ['video', 'a.mp4'], id: 'video' }]);
  for (const operation of ['finishVideo', 'saveFile']) {
    shell.replies.finishVideo = () => ({ operation, ok: false, error: 'Кодек занят' });
    await expect(finishNativeVideo('video', 'a.mp4')).rejects.toThrow('Кодек занят');
  }
  // The page names the id beforehand here, so what the method returns needn't be one.
  const steps = callNativeBridgeWithId('video', 'addVideoFrame', () => hostBridge()?.addVideoFrame?.('video', 0, ''));
  await expect(steps).resolves.toMatchObject({ id: 'video' });
});
