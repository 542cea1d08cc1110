/*
 * Fills memory shares up to the limits, here 128 megabytes for a party and 384 for all, and notes
 * who enters and who is ended. `hold` counts at once, while `enter` waits for room, so the tests
 * build up a load with one and watch the queue with the other.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { createMemoryShares } from './createMemoryShares';

const megabytes = (count: number) => count * 1024 ** 2;
const at = (party: string) => ({ party, account: '' });

test('an address that has much in memory waits before it begins more, and holds nobody else up', async () => {
  const openShare = createMemoryShares();
  const entered: string[] = [];
  const enter = async (address: string) => {
    const share = openShare(at(address));
    await share.enter(megabytes(60));
    entered.push(address);
    return share;
  };
  // Three enter, at 0, 60 and 120 megabytes held; at 180 the fourth waits.
  const crowd = Array.from({ length: 5 }, () => enter('crowd'));
  await enter('anna');
  expect(entered).toEqual(['crowd', 'crowd', 'crowd', 'anna']);
  const first = await crowd[0];
  first.end();
  await crowd[3];
  // If this counted, the crowd would still have 180 after the next `end`, and the last would never
  // enter.
  first.hold(megabytes(60)); // an answer that comes after its asker has gone
  (await crowd[1]).end();
  await crowd[4];
});

test('while others wait, whoever does nothing gives way within seconds, unless it is the server that has to do something', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'performance'] });
  onTestFinished(() => void vi.useRealTimers());
  const openShare = createMemoryShares();
  const ended: string[] = [];
  const open = (name: string) => openShare(at('school'), () => void ended.push(name));
  const [waiting, idle] = [open('waiting'), open('idle')];
  // The larger share would go first, but a `movedAt` of infinity is never before the deadline.
  waiting.hold(megabytes(70), Number.POSITIVE_INFINITY);
  idle.hold(megabytes(60));
  let hasEntered = false;
  const entered = open('next')
    .enter(megabytes(10))
    .then(() => {
      hasEntered = true;
    });
  const pass = async (ms: number) => {
    vi.advanceTimersByTime(ms);
    // `setImmediate` stays real: this one is queued behind those in which the interval runs
    // `endIdle`.
    await new Promise(setImmediate);
  };
  await pass(4500);
  expect({ ended, hasEntered }).toEqual({ ended: [], hasEntered: false });
  await pass(1000);
  await entered;
  expect(ended).toEqual(['idle']);
});

test('who takes nothing is ended before the memory is full, first where most of it is', async () => {
  const openShare = createMemoryShares();
  const ended: string[] = [];
  const open = (name: string, address: string, size: number) => {
    const share = openShare(at(address), () => ended.push(name));
    share.hold(megabytes(size));
    return share;
  };
  open('idle', 'crowd', 100);
  const taking = open('taking', 'crowd', 100);
  await new Promise((resolve) => setTimeout(resolve, 2));
  taking.hold(megabytes(90));
  // 100 + 90 + 80 = 270 is above twice 128, and `idle` moved longest ago.
  open('newest', 'crowd', 80);
  expect(ended).toEqual(['idle']);

  // The seventh brings the total to 170 + 630 = 800, above twice 384, and the crowd is still the
  // fullest.
  for (let k = 0; k < 7; k++) open(`other ${k}`, `address ${k}`, 90);
  expect(ended).toEqual(['idle', 'taking']);
});
