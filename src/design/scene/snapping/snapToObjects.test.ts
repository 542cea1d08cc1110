/*
 * Each case moves a box near two fixed ones and compares the offset and the guide lines, written
 * as axis, position and extent.
 */
import { expect, test } from 'vitest';
import type { Rect } from '../geometry/Rect';
import { snapToObjects } from './snapToObjects';

const objects = [
  { id: 'left', ...rect(0, 0, 100, 100) },
  { id: 'below', ...rect(10, 300, 80, 40) },
  { id: 'moving', ...rect(203, 3, 50, 50) },
];
/**
 * Were it not left out, the box at x 200 to 230 below would move by -2, its right edge to this
 * one's middle at 228.
 */
const moving = new Set(['moving']);

// The left edge at 103 is 3 away from 100 and snaps; at 105 the distance equals the threshold of
// 5, which is not close enough.
test.each([
  ['its edge with two others', rect(103, 500, 50, 50), 5, [-3, 0], ['x 100 0-550']],
  ['its middle and both edges', rect(12, 150, 80, 50), 5, [-2, 0], ['x 10 150-340', 'x 50 0-340', 'x 90 150-340']],
  ['both axes at once', rect(200, 296, 30, 40), 5, [0, 4], ['y 300 10-230', 'y 320 10-230', 'y 340 10-230']],
  ['what lies there already', rect(100, 500, 33, 33), 5, [0, 0], ['x 100 0-533']],
  ['nothing at the threshold', rect(105, 500, 33, 33), 5, [0, 0], []],
])('a moved box aligns %s', (_, box, threshold, offset, lines) => {
  const { dx, dy, guides } = snapToObjects(moving, box, objects, threshold);
  expect([dx, dy]).toEqual(offset);
  expect(guides.map(({ axis, position, from, to }) => `${axis} ${position} ${from}-${to}`)).toEqual(lines);
});

function rect(x: number, y: number, width: number, height: number): Rect {
  return { x, y, width, height };
}
