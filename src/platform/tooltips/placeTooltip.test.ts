/*
 * Checks the bubble's place with plain numbers, for controls of 40 by 40 pixels.
 */
import { expect, test } from 'vitest';
import { placeTooltip } from './placeTooltip';

function control(left: number, top: number): DOMRect {
  return { left, top, width: 40, height: 40, bottom: top + 40 } as DOMRect;
}

// At the right edge the centre is 980, but `left` stops at 1000 − 100 − 8 = 892 while `arrow`
// stays. A top of 53 is just under 54, so the bubble goes below.
test.each([
  ['in the middle', control(480, 300), { left: 450, right: 550, arrow: 500, top: 254, isBelow: false }],
  ['near the top', control(480, 53), { left: 450, right: 550, arrow: 500, top: 105, isBelow: true }],
  ['at the right edge', control(960, 300), { left: 892, right: 992, arrow: 980, top: 254, isBelow: false }],
])('the bubble over a control %s', (_, rect, place) => expect(placeTooltip(rect, 100, 1000)).toEqual(place));

// The width is capped at 390 − 16 = 374.
test('a long text gets no wider than the window', () => {
  expect(placeTooltip(control(20, 300), 900, 390)).toMatchObject({ left: 8, right: 382 });
});
