/*
 * Checks how a drag in pixels becomes property values, from the start values, the travel, the
 * pad's size and the composition's size.
 */
import { expect, test } from 'vitest';
import type { AnimatableProperty } from '#animation/document';
import { draggedPadValues } from './padValues';

const composition = { width: 512, height: 256 };

// Every property starts at 10. Half of a 300 pixel pad is half of 512, so x gets 256; 100 of 200
// pixels upwards take 128 from y. On the narrow pad 60 pixels also give 256, as if it were 120
// wide.
test.each<[string, AnimatableProperty[], [dx: number, dy: number], number, object]>([
  ['moves by the composition’s width across the pad', ['x', 'y'], [150, -100], 300, { x: 266, y: -118 }],
  ['moves no faster on a narrow pad', ['x', 'y'], [60, 0], 100, { x: 266, y: 10 }],
  ['scales by the whole in 150 pixels', ['scaleX', 'scaleY'], [150, 75], 300, { scaleX: 11, scaleY: 10.5 }],
  ['stops at the least opacity', ['opacity'], [-40, 0], 300, { opacity: 0 }],
  ['stops at the greatest opacity', ['opacity'], [400, 0], 300, { opacity: 100 }],
  ['turns by a degree for each pixel, sideways only', ['rotation'], [-30, 99], 300, { rotation: -20 }],
])('a drag %s', (_, properties, [dx, dy], width, values) => {
  const start = Object.fromEntries(properties.map((property) => [property, 10]));
  const travel = { dx, dy, isFine: false };
  expect(draggedPadValues(start, properties, travel, { width, height: 200 }, composition)).toEqual(values);
});

test('with Shift everything moves by a tenth', () => {
  const travel = { dx: 150, dy: 0, isFine: true };
  // 150 / 300 * 512 is 256, and a tenth of it 25.6.
  expect(draggedPadValues({ x: 0 }, ['x'], travel, { width: 300, height: 100 }, composition)).toEqual({ x: 25.6 });
});
