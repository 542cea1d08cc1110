/*
 * Pins down which handle a point meets at a given zoom. Points and boxes are in the node's units,
 * while the limits are in screen pixels, so the zoom decides whether handles exist at all.
 */
import { expect, test } from 'vitest';
import { hitTestSelectionHandle, hitTestTinyNode } from './selectionHandles';

/**
 * Just the second box has a side under 24 pixels at zoom 1, where the inside no longer takes hold.
 */
const large = { x: 0, y: 0, width: 100, height: 50 };
const small = { x: 0, y: 0, width: 20, height: 100 };

test.each([
  ['on a corner', large, 1, [103, -3], 'ne'],
  ['far along an edge', large, 1, [50, 56], 's'],
  ['just inside an edge', large, 1, [93, 25], 'e'],
  ['inside', large, 1, [80, 25], null],
  ['off a corner', large, 1, [-10, -10], 'turn nw'],
  ['too far off', large, 1, [-12, -12], null],
  ['on the far edge of a small box', small, 1, [20, 50], 'e'],
  ['on its near edge', small, 1, [0, 50], null],
  ['on a corner of a small box', small, 1, [20, 100], 'se'],
  ['on its first corner', small, 1, [0, 0], 'nw'],
  ['on a corner of a small box, from inside', small, 1, [19, 99], null],
  ['at a box that is too small on the screen', large, 0.09, [100, 50], null],
] as const)('the pointer %s', (_, box, zoom, [x, y], expected) => {
  const hit = hitTestSelectionHandle({ x, y }, box, zoom);
  expect(hit && (hit.kind === 'resize' ? hit.handle : `turn ${hit.corner}`)).toBe(expected);
});

// At this zoom the box is 5 by 2.5 pixels. The point at 180 lies 6.5 pixels from the middle,
// within the 8 that an arm reaches; the last point is beside both arms.
test('a node too small for handles is hit by a cross over it', () => {
  const hits = [
    [50, 25],
    [180, 25],
    [50, 130],
    [180, 130],
  ].map(([x, y]) => hitTestTinyNode({ x, y }, large, 0.05));
  expect(hits).toEqual([true, true, true, false]);
  expect(hitTestTinyNode({ x: 50, y: 25 }, large, 1)).toBe(false);
});
