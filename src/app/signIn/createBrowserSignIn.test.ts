/*
 * Runs whole browser sign-ins on a fake clock against a scripted server. `openWindow` wires the
 * real sign-in to services that write what they are asked into one log, from which the tests read
 * the order of requests, waits and the token. A test that gets as far as the sign-in page awaits
 * `opened` before it moves the clock; moving it earlier would run ahead of the hashing. A sign-in
 * has to be finished or cleared before its test ends, because a timer left over fails the test.
 */
import { getEventListeners } from 'node:events';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createTestStorage } from '#platform/testing';
import { abortableWait } from './abortableWait';
import type { BrowserSignInServices } from './BrowserSignInServices';
import { base64Url } from './base64Url';
import { createBrowserSignIn } from './createBrowserSignIn';

/**
 * 32 bytes in base64url without padding take 43 characters: 256 bits / 6, rounded up.
 */
const id = 'i'.repeat(43);
const token = 't'.repeat(43);
const storageKey = 'vux-browser-sign-in:v1';
const pending = { complete: false };
const done = { complete: true, csrfToken: token };

beforeEach(() => void vi.useFakeTimers());

afterEach(() => {
  // The count is read while the clock is still the fake one and judged after the real one is back,
  // so that a failure here doesn't leave fake timers to the next test.
  const timersLeft = vi.getTimerCount();
  vi.useRealTimers();
  expect(timersLeft).toBe(0);
});

/** A window with a server whose answers to "poll" come in this order; a number is a refusal with that status. */
function openWindow(polls: unknown[] = [], changes: { page?: object; stored?: object } = {}) {
  const storage = createTestStorage(changes.stored ? { [storageKey]: JSON.stringify(changes.stored) } : {});
  const state = { origin: 'https://studio.test', log: [] as string[], bodies: [] as Record<string, string>[] };
  const answers: Record<string, () => unknown> = {
    start: () => ({
      id,
      url: `https://studio.test/auth/google?handoff=${id}&platform=browser`,
      expiresAt: 1_600_000,
      serverTime: 1_000_000,
      ...changes.page,
    }),
    // When the answers run out this gives undefined, which the poll takes for an invalid response,
    // so a test with too few answers fails instead of waiting on.
    poll: () => polls.shift(),
    // The confirmation is refused in all these tests, and a sign-in has to complete all the same.
    ack: () => 500,
  };
  // Hashing the secret takes real time, which the tests' clock knows nothing of.
  let tellOpened = () => {};
  const opened = new Promise<void>((resolve) => {
    tellOpened = resolve;
  });
  const services: BrowserSignInServices = {
    origin: () => state.origin,
    storage,
    async request(path, body, signal) {
      const step = path.replace('/api/auth/browser/', '');
      state.log.push(step);
      state.bodies.push({ ...body });
      const answer = answers[step]();
      // Hangs until the signal ends it. The error is a plain one, so an `AbortError` that a test
      // sees comes from the reason of the sign-in's own signal.
      if (answer === 'silence')
        return new Promise((_, reject) => signal.addEventListener('abort', () => reject(new Error('Aborted'))));
      if (typeof answer === 'number') throw Object.assign(new Error(`Отказ ${answer}`), { status: answer });
      if (answer instanceof Error) throw answer;
      return answer;
    },
    open(address) {
      state.log.push(`open ${address}`);
      tellOpened();
    },
    authenticated: (csrfToken) => void state.log.push(`token ${csrfToken}`),
    refreshSession: async () => void state.log.push('session'),
    complete: () => void state.log.push('complete'),
    now: Date.now,
    wait(milliseconds, signal) {
      state.log.push(`${milliseconds / 1000} s`);
      return abortableWait(milliseconds, signal);
    },
  };
  // Spreading works because the operations are closures that need no `this`.
  return { ...createBrowserSignIn(services), state, storage, opened };
}

test('the user signs in in the browser, and only the studio knows the secret', async () => {
  const { start, state, storage, hasPending, opened } = openWindow([pending, done]);
  const signingIn = start('google');
  await opened;
  // The first answer is "pending" without failures, so the next poll is due after 2000 * 2 ** 0 =
  // 2000 ms: not yet at 1999, but with the one that follows.
  await vi.advanceTimersByTimeAsync(1999);
  expect(hasPending()).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  await signingIn;
  const page = `open https://studio.test/auth/google?handoff=${id}&platform=browser`;
  expect(state.log).toEqual(['start', page, 'poll', '2 s', 'poll', `token ${token}`, 'ack', 'complete']);
  // The first body belongs to "start" and carries only the hash; the verifier itself goes out with
  // the poll.
  const [{ challenge }, { verifier }] = state.bodies;
  const hash = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(verifier));
  expect(challenge).toBe(base64Url(new Uint8Array(hash)));
  expect([hasPending(), storage.stored.size]).toEqual([false, 0]);
});

// Each row spoils one part of an otherwise good answer. The lifetime may be 600,000 ms at most, so
// 1,600,001 - 1,000,000 is 1 ms too long, while the unchanged answer just fits.
test.each<[string, object]>([
  ['another key', { url: `https://studio.test/auth/google?handoff=${id}&platform=browser&next=a` }],
  ['a key twice', { url: `https://studio.test/auth/google?handoff=${id}&handoff=${id}` }],
  ['a fragment', { url: `https://studio.test/auth/google?handoff=${id}&platform=browser#a` }],
  ['another provider', { url: `https://studio.test/auth/apple?handoff=${id}&platform=browser` }],
  ['another server', { url: `https://other.test/auth/google?handoff=${id}&platform=browser` }],
  ['a script', { url: 'javascript:alert(1)' }],
  ['a short id', { id: 'i' }],
  ['more than ten minutes', { expiresAt: 1_600_001 }],
  ['no time left', { expiresAt: 1_000_000 }],
])('a sign-in page with %s is not opened', async (_, page) => {
  const { start, state, storage } = openWindow([], { page });
  await expect(start('google')).rejects.toThrow('Invalid sign-in address');
  // The log ends with "start": no page was opened, nothing was polled, and no record stays behind.
  expect([state.log, storage.stored.size]).toEqual([['start'], 0]);
});

test('a lifetime counts by this device’s clock, however wrong it is', async () => {
  const { start, clear, storage, opened } = openWindow(['silence']);
  // The expectation is attached before the sign-in is given up, so that the rejection has a
  // handler by the time it comes.
  const signingIn = expect(start('google')).rejects.toMatchObject({ name: 'AbortError' });
  await opened;
  // The server's clock reads 1,000,000, far from the device's. Only the difference of 600,000 ms
  // is taken over, and the fake clock hasn't moved since the request, so the sum is exact.
  expect(JSON.parse(storage.stored.get(storageKey) ?? '')).toMatchObject({ expiresAt: Date.now() + 600_000 });
  clear();
  await signingIn;
});

// The wait doubles with each failure in a row up to 8 s, and an answer sets it back: three times
// 503 gives 4, 8 and 8 s, then "pending" gives 2 s. The first 403 renews the session and polls
// again without a wait.
test.each<[string, unknown[], string[]]>([
  ['the server has trouble', [503, 503, 503, pending, done], ['4 s', '8 s', '8 s', '2 s']],
  ['the network is down', [new TypeError('Failed to fetch'), done], ['4 s']],
  ['the session is old', [403, pending, done], ['session', '2 s']],
])('waiting goes on while %s', async (_, polls, steps) => {
  const { start, state, opened } = openWindow(polls);
  const signingIn = start('google');
  await opened;
  await vi.runAllTimersAsync();
  await signingIn;
  expect(state.log.filter((entry) => / s$|session/.test(entry))).toEqual(steps);
});

// A poll every 2 s fits 300 times into the ten minutes, so 400 answers make sure that the clock
// ends the last case and not the list. A second 403 is passed on as it came, since the session is
// renewed only once.
test.each<[string, unknown[], string]>([
  ['cancelled there', [{ error: 'cancelled' }], 'Sign-in cancelled. Try again.'],
  ['refused there', [{ error: 'state' }], 'Sign-in verification failed. Try again.'],
  ['answered with a strange token', [{ complete: true, csrfToken: '' }], 'Invalid sign-in response'],
  ['answered with nonsense', ['ok'], 'Invalid sign-in response'],
  ['refused twice', [403, 403], 'Отказ 403'],
  ['never finished', Array(400).fill(pending), 'Sign-in expired. Try again.'],
])('a sign-in that was %s fails and is forgotten', async (_, polls, message) => {
  const { start, state, storage, opened } = openWindow(polls);
  const signingIn = expect(start('google')).rejects.toThrow(message);
  await opened;
  await vi.runAllTimersAsync();
  await signingIn;
  expect(storage.stored.size).toBe(0);
  expect(state.log).not.toContain('complete');
});

test('a silent server is asked again after 15 seconds', async () => {
  const { start, state, opened } = openWindow(['silence', done]);
  const signingIn = start('google');
  await opened;
  await vi.advanceTimersByTimeAsync(15_000);
  // The abandoned request counts as a failure, so the next one follows after 4 s, 19 s after the
  // first.
  expect(state.log.at(-1)).toBe('4 s');
  await vi.advanceTimersByTimeAsync(4000);
  await signingIn;
});

test('after a reload the window goes on with the sign-in', async () => {
  const before = openWindow(['silence']);
  const signingIn = expect(before.start('google')).rejects.toMatchObject({ name: 'AbortError' });
  await before.opened;
  const stored = JSON.parse(before.storage.stored.get(storageKey) ?? '');

  // The stored record is all that the two windows share.
  const after = openWindow([done], { stored });
  expect(after.hasPending()).toBe(true);
  await after.resume();
  // The first request is already a poll with the old verifier; a new "start" would have sent a
  // challenge.
  expect(after.state.bodies[0]).toEqual({ id, verifier: stored.verifier });
  expect(after.state.log.at(-1)).toBe('complete');
  before.clear();
  await signingIn;
});

// These times are taken when the file loads, before the test's own clock starts. The 700,000 ms
// leave 100 s of margin, so the record is still too long-lived when its test runs.
test.each<[string, object]>([
  ['for another server', { origin: 'https://other.test' }],
  ['in another form', { version: 2 }],
  ['that expired', { expiresAt: 0 }],
  ['that lives too long', { expiresAt: Date.now() + 700_000 }],
])('a stored sign-in %s is dropped', async (_, change) => {
  const record = { version: 1, provider: 'google', origin: 'https://studio.test', id, verifier: token };
  const good = { ...record, expiresAt: Date.now() + 300_000 };
  // The unchanged record is found, so a row's single change is what gets it dropped.
  expect(openWindow([], { stored: good }).hasPending()).toBe(true);
  const { hasPending, resume, storage, state } = openWindow([], { stored: { ...good, ...change } });
  // `hasPending` has to be asked first, because looking for the record is what removes it from the
  // storage.
  expect([hasPending(), storage.stored.size]).toEqual([false, 0]);
  await resume();
  expect(state.log).toEqual([]);
});

test('a second start joins the first, and a new one can follow at once when the user gave up', async () => {
  const { start, storage, opened } = openWindow([pending, done]);
  const giveUp = new AbortController();
  const first = start('google', giveUp.signal);
  // The running sign-in is joined even for another provider, and its own provider stays.
  expect(start('apple')).toBe(first);
  await opened;
  await vi.advanceTimersByTimeAsync(1999);
  giveUp.abort();
  // The first sign-in hasn't settled yet. When it does, it must not forget the record that now
  // belongs to the second.
  const second = start('google');
  expect(second).not.toBe(first);
  await expect(first).rejects.toMatchObject({ name: 'AbortError' });
  await second;
  expect(storage.stored.size).toBe(0);
  // The signal is the caller's and may outlive the sign-in, so no listener may stay on it.
  expect(getEventListeners(giveUp.signal, 'abort')).toEqual([]);
});

test('another server ends the sign-in without a token', async () => {
  const { start, state, opened } = openWindow([pending, done]);
  const signingIn = expect(start('google')).rejects.toThrow('Account server changed during sign-in');
  await opened;
  state.origin = 'https://other.test';
  await vi.runAllTimersAsync();
  await signingIn;
  // The entries are joined because a token is logged with its value, and a search of the list
  // would match whole entries only.
  expect(state.log.join()).not.toContain('token');
});
