/*
 * Plays a pinch to `startPinchAsWheel` as mouse events with a `scale` added, and zooms by the
 * wheels that come out.
 */
import { expect, test } from 'vitest';
import { startPinchAsWheel } from './pinchAsWheel';

function pinch(type: string, scale: number): Event {
  return Object.assign(new MouseEvent(type, { bubbles: true, cancelable: true, clientX: 30 }), { scale });
}

test('a pinch in Safari zooms what other browsers zoom by a wheel with Ctrl, and elsewhere the page', () => {
  startPinchAsWheel();
  const [plot, text] = [document.createElement('div'), document.createElement('p')];
  document.body.append(plot, text);
  let zoom = 1;
  plot.addEventListener('wheel', (event) => {
    event.preventDefault();
    if (event.ctrlKey && event.clientX === 30) zoom *= Math.exp(-event.deltaY / 100);
  });
  for (const [type, scale] of [
    ['gesturestart', 1],
    ['gesturechange', 1.5],
    ['gesturechange', 3],
    ['gesturestart', 1],
    ['gesturechange', 0.5],
  ] as const)
    expect(plot.dispatchEvent(pinch(type, scale))).toBe(false);
  // The steps multiply: 1.5, then 3 / 1.5 = 2, which makes 3. The second start only resets the
  // scale, and 0.5 halves 3 to 1.5.
  expect(zoom).toBeCloseTo(1.5);
  expect(text.dispatchEvent(pinch('gesturestart', 1))).toBe(true);
});
