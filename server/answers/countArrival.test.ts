/*
 * Checks how the memory for request bodies is counted while they arrive, and when a body is broken
 * off. One test goes through real connections to a test server; the others feed streams by hand.
 * Where time matters, only the interval and the performance clock are faked, so that streams still
 * move by the real setImmediate between steps.
 */
import { connect } from 'node:net';
import { PassThrough } from 'node:stream';
import { text } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { openTestServer } from '../testing/openTestServer';
import { countArrival, refuseCrumbs } from './countArrival';
import { createMemoryShares } from './createMemoryShares';

const megabyte = 1024 * 1024;

test('whoever announces much and sends little holds nobody up', async () => {
  const { server, signIn } = await openTestServer();
  const anna = await signIn('anna');
  const { port } = new URL(await server.listen({ port: 0 }));
  // Counted as announced, these would take 100 × 3 × 12,000,000 bytes, or 3.6 GB. Each sends ten
  // bytes of its body, far below the 64 KB from which countArrival asks for memory.
  for (let k = 0; k < 100; k++) {
    const line = connect(Number(port), '127.0.0.1').on('error', () => {});
    onTestFinished(() => void line.destroy());
    line.write('POST /api/ai/project/plan HTTP/1.1\r\nHost: studio\r\nContent-Type: application/json\r\n');
    line.write('Content-Length: 12000000\r\n\r\n{"prompt":');
  }
  await wait(100);
  const project = { ...createProject(), id: 'a', note: ' '.repeat(100_000) };
  expect((await anna.ask('PUT /api/projects/a', { project })).status).toBe(200);
});

test('a body counts as it comes, may take as long as it moves, and ends when it stands still', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'performance'] });
  onTestFinished(() => void vi.useRealTimers());
  const held: number[] = [];
  const share = createMemoryShares()({ party: 'home', account: '' });
  const hold = vi.spyOn(share, 'hold').mockImplementation((bytes) => void held.push(bytes / megabyte));
  const breakOff = vi.fn();
  const body = new PassThrough();
  const arrived = text(countArrival(body, 12 * megabyte, share, breakOff));
  const send = async (bytes: number) => {
    body.write(Buffer.alloc(bytes, ' '));
    await new Promise(setImmediate);
  };
  for (let second = 0; second < 600; second++) {
    await send(20_000);
    vi.advanceTimersByTime(1000);
  }
  expect(breakOff).not.toHaveBeenCalled();
  // After ten seconds 200,000 bytes have come and as many are expected in the next ten, which
  // makes 3 × 400,000 bytes, about 1.1 MB. The whole limit would be 36 MB.
  expect(held[10]).toBeLessThan(2);
  body.end();
  expect(await arrived).toHaveLength(12_000_000);
  expect(hold).toHaveBeenLastCalledWith(36_000_000, Number.POSITIVE_INFINITY);

  const still = new PassThrough();
  countArrival(still, 100, share, breakOff).resume();
  still.write('{');
  // One byte is less than leastMove, so the stall is measured from the beginning. The check runs
  // once a second and wants more than 60 seconds, so it first strikes at 61.
  vi.advanceTimersByTime(59_000);
  expect(breakOff).not.toHaveBeenCalled();
  vi.advanceTimersByTime(3000);
  expect(breakOff).toHaveBeenCalled();
});

test('who had to wait for the memory is taken for as fast as before, or all who waited would begin at once and have too much', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'performance'] });
  onTestFinished(() => void vi.useRealTimers());
  const openShare = createMemoryShares();
  const place = { party: 'home', account: '' };
  const earlier = openShare(place);
  earlier.hold(130 * megabyte);
  const next = openShare(place);
  const hold = vi.spyOn(next, 'hold');
  const body = new PassThrough();
  countArrival(body, 12 * megabyte, next, () => {}).resume();
  const send = async () => {
    body.write(Buffer.alloc(100_000, ' '));
    await new Promise(setImmediate);
  };
  await send();
  vi.advanceTimersByTime(20_000);
  expect(hold).not.toHaveBeenCalled();
  earlier.end();
  await vi.waitFor(() => expect(hold).toHaveBeenCalled());
  await send();
  // The 20 seconds of waiting are left out, so the pace looks high and the estimate stops at the
  // limit of 12 MB, times three. Counted in, they would give 3 × 200,000 × 1.5, only 900,000
  // bytes.
  expect(hold).toHaveBeenLastCalledWith(36 * megabyte, expect.any(Number));
  body.destroy();
});

test.each([
  ['thousands of single bytes', 1, true],
  ['the packets of a slow line', 500, false],
])('a body in %s', (_, size, isRefused) => {
  const breakOff = vi.fn();
  const body = new PassThrough();
  refuseCrumbs(body, breakOff);
  // The check begins with piece 2000: 2000 bytes are less than 2000 × 64, a million are not. One
  // more single byte would call breakOff again.
  for (let k = 0; k < 2000; k++) body.emit('data', Buffer.alloc(size));
  expect(breakOff).toHaveBeenCalledTimes(Number(isRefused));
});
