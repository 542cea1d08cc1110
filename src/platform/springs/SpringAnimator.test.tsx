/*
 * Runs animators on a clock and a frame queue of the tests' own, so nothing waits for real time.
 * `now` and `frames` start afresh before each test, and `showFrame` moves the one on and runs the
 * other. An animator is mounted before it is sent anywhere, since an unmounted one takes targets
 * without asking for frames, and unmounted at the end to leave the loop.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SpringAnimator } from './SpringAnimator';

let frames: FrameRequestCallback[] = [];
let now = 0;

beforeEach(() => {
  frames = [];
  now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  vi.spyOn(window, 'requestAnimationFrame').mockImplementation((frame) => frames.push(frame));
  vi.spyOn(window, 'cancelAnimationFrame').mockImplementation(() => {
    frames = [];
  });
});
afterEach(() => vi.restoreAllMocks());

function showFrame(ms: number): void {
  now += ms;
  // Empties the queue before running it, so a frame requested meanwhile waits for the next call.
  for (const frame of frames.splice(0)) frame(now);
}

test('a move overshoots a little, settles exactly on its target and asks for no more frames', () => {
  const painted: number[] = [];
  const animator = new SpringAnimator({ x: 0 }, ({ x }) => painted.push(x));
  animator.mount();
  // `broken` is no finite number and is dropped before a channel is made for it.
  animator.to({ x: 1, broken: Number.NaN });
  for (let k = 0; k < 120; k++) showFrame(1000 / 60);
  expect(Math.max(...painted)).toBeGreaterThan(1.02);
  expect(Math.max(...painted)).toBeLessThan(1.05);
  expect(painted.at(-1)).toBe(1);
  expect(frames).toHaveLength(0);
  expect(animator.springs.broken).toBeUndefined();
  animator.unmount();
});

test('a late frame counts for a thirtieth of a second', () => {
  // 1000 / 30 ms is just the longest step allowed, so 200 ms must bring the spring equally far.
  const [late, early] = [200, 1000 / 30].map((ms) => {
    const animator = new SpringAnimator({ x: 0 }, () => {});
    animator.mount();
    animator.to({ x: 1 });
    showFrame(ms);
    const place = animator.get('x');
    animator.unmount();
    return place;
  });
  expect(late).toBeCloseTo(early, 10);
  expect(frames).toHaveLength(0);
});

test('a page that is hidden in mid-motion finds everything at its target', () => {
  const animator = new SpringAnimator({ x: 0 }, () => {});
  animator.mount();
  animator.to({ x: 1 });
  showFrame(16);
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  expect(animator.values.x).toBe(1);
  hidden.mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  expect(frames).toHaveLength(0);
  animator.unmount();
});

test('who asks for less motion sees the end at once', () => {
  vi.spyOn(window, 'matchMedia').mockReturnValue(Object.assign(new EventTarget(), { matches: true }) as MediaQueryList);
  const paint = vi.fn();
  const animator = new SpringAnimator({ x: 0 }, paint);
  animator.mount();
  animator.to({ x: 1 });
  animator.kick({ x: 500 });
  expect(animator.values.x).toBe(1);
  // One paint comes from `mount` and one from `to`, which finishes at once; `kick` returns before
  // it touches a spring.
  expect(paint).toHaveBeenCalledTimes(2);
  expect(frames).toHaveLength(0);
  animator.unmount();
});
