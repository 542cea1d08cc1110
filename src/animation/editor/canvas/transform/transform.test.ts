/*
 * Checks the arithmetic of the transform handles on plain layers and points, without real pointer
 * events. A drag is given as a target point; the fields that come back are laid over the pose, and
 * mapping corners through the new pose shows whether the pulled one arrived and the opposite one
 * stayed. Other cases expect exact scales at limits, find handles around a selected layer, and
 * change sizes by number.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, type Layer, layerBounds, layerPointToParent } from '#animation/document';
import { boxAround, resizeKeepingAspect, type Vector } from '#basics';
import type { AnimationEditorState } from '../../AnimationEditorState';
import { initialState } from '../../initialState';
import { ownBounds } from '../../layers/shownBounds';
import { boxCorner, boxSide } from './boxHandles';
import { growByCorner, growBySideHandle } from './growByHandle';
import { nearestTransformHandle } from './nearestTransformHandle';
import { resizeBySideHandle } from './resizeBySideHandle';
import { scaleLayerByCorner } from './scaleLayerByCorner';
import { scaleSelectionByCorner } from './scaleSelectionByCorner';
import { selectionFrameOf } from './selectionFrame';

/**
 * Unless fields say otherwise, the layer spans 150 to 250 across and 120 to 180 down: x and y are
 * its middle.
 */
const make = (fields: Partial<Layer>) =>
  createLayer('rectangle', createProject(), { width: 100, height: 60, cornerRadius: 0, x: 200, y: 150, ...fields });

const poses: [string, Layer][] = [
  ['plain', make({})],
  ['turned', make({ rotation: 37 })],
  ['mirrored, turned and off its anchor', make({ rotation: -120, scaleX: -2, scaleY: 0.5, anchorX: 30, anchorY: -12 })],
  ['a stroked star', { ...make({ rotation: 75, strokeWidth: 8, scaleY: 1.5 }), kind: 'star' }],
];

const boxOf = (pose: Layer) => ownBounds(pose, 0, createProject());
const around = (poses: Layer[]) => boxAround(poses.map(layerBounds));
const place = (pose: Layer, point: Vector) => layerPointToParent(pose, point);

function expectNear(actual: Vector, expected: Vector) {
  expect(actual[0]).toBeCloseTo(expected[0], 6);
  expect(actual[1]).toBeCloseTo(expected[1], 6);
}

test.each(poses)(
  'a dragged corner or side of a layer follows the pointer, and the opposite one stays: %s',
  (_, pose) => {
    const box = boxOf(pose);
    for (const k of [0, 1, 2, 3]) {
      const [from, center] = [place(pose, boxCorner(box, k)), place(pose, boxCorner(box, 3 - k))];
      // A fifth further out than the corner lay, then off the diagonal by 3 and -2, so that both
      // axes have to grow by different factors.
      const target: Vector = [from[0] + 0.2 * (from[0] - center[0]) + 3, from[1] + 0.2 * (from[1] - center[1]) - 2];
      const scaled = { ...pose, ...scaleLayerByCorner(pose, boxOf(pose), target, k, false) };
      expectNear(place(scaled, boxCorner(box, k)), target);
      expectNear(place(scaled, boxCorner(box, 3 - k)), center);

      const stretched = { ...pose, ...resizeBySideHandle(pose, boxOf(pose), target, k) };
      const opposite = boxSide(box, (k + 2) % 4);
      expectNear(place(stretched, opposite), place(pose, opposite));
      // Sides are numbered around the box: the odd ones, above and below, change scaleY alone, the
      // even ones scaleX alone.
      expect(k % 2 ? stretched.scaleX : stretched.scaleY).toBe(k % 2 ? pose.scaleX : pose.scaleY);

      // A frame that crops goes as far, and its layer keeps its scale.
      if (pose.kind !== 'rectangle') continue;
      // Growing alters the layer's own bounds, so they are measured again for each lookup; scaling
      // leaves them, and `box` serves before and after.
      const grown = { ...pose, ...growBySideHandle(pose, box, target, k) };
      expectNear(place(grown, boxSide(boxOf(grown), (k + 2) % 4)), place(pose, opposite));
      const wide = { ...pose, ...growByCorner(pose, box, target, k) };
      expectNear(place(wide, boxCorner(boxOf(wide), k)), target);
      expectNear(place(wide, boxCorner(boxOf(wide), 3 - k)), center);
    }
  },
);

test('with its aspect kept a layer follows the axis that changes more, as far as both scales can go', () => {
  const pose = make({ scaleX: 4, scaleY: 2 });
  const [x, y] = place(pose, [50, 30]);
  // The frame is 400 by 120 here: 200 / 400 is 0.5 and 12 / 120 only 0.1, so both scales grow by
  // 1.5.
  expect(scaleLayerByCorner(pose, boxOf(pose), [x + 200, y + 12], 3, true)).toMatchObject({ scaleX: 6, scaleY: 3 });
  expect(scaleLayerByCorner(pose, boxOf(pose), [x + 90000, y], 3, true)).toMatchObject({ scaleX: 100, scaleY: 50 });
  const small = make({ width: 20, height: 10, scaleX: 24, scaleY: 24 });
  const [right, bottom] = place(small, [10, 5]);
  const shrunk = scaleLayerByCorner(small, boxOf(small), [right - 48, bottom - 24], 3, true);
  expect(shrunk.scaleX).toBeCloseTo(21.6, 6);
});

test('a pull across a line makes no bar of it, and one along it makes it as long as it was pulled', () => {
  const line = make({ width: 4, height: 100 });
  const corner = place(line, [2, 50]);
  for (const [pull, growth] of [
    [[12, 0], 1.12],
    [[-12, 0], 0.88],
    [[12, 50], 1.5],
    [[-40, 50], 1.5],
  ] as const) {
    // The line is 4 wide, less than the room of 48, so its width counts as 100: a pull of 12 gives
    // 1 + 12 / 100, where 12 / 4 would make it 4 times as large.
    const target: Vector = [corner[0] + pull[0], corner[1] + pull[1]];
    expect(scaleLayerByCorner(line, boxOf(line), target, 3, true, 48).scaleY).toBeCloseTo(growth, 6);
    expect(scaleSelectionByCorner([line], around([line]), target, 3, 48)[0].scaleY).toBeCloseTo(growth, 6);
  }
});

test('a drag past the fixed corner or side never mirrors a layer', () => {
  const pose = make({ scaleX: -2 });
  const [x, y] = place(pose, [-50, -30]);
  // The fixed corner is at (300, 120) and the pulled one at (100, 180). The target lies 100 to the
  // left and 30 above, half of each length; that it is above changes no sign.
  expect(scaleLayerByCorner(pose, boxOf(pose), [x - 100, y - 30], 3, false)).toMatchObject({ scaleX: -1, scaleY: 0.5 });
  // The right side of this mirrored layer is pulled beyond its left one, so it stops at the least
  // scale and keeps its minus.
  expect(resizeBySideHandle(pose, boxOf(pose), [x + 100, y], 2).scaleX).toBe(-0.01);
});

test('layers that are scaled together keep their arrangement, and the one nearest its limit stops them all', () => {
  const poses = [make({ x: 50, y: 30 }), make({ x: 250, y: 130, rotation: 90, scaleX: 2 })];
  // The turned layer is 60 wide and 200 high on the canvas, so the box runs from (0, 0) to (280,
  // 230), and this target doubles it.
  const doubled = scaleSelectionByCorner(poses, around(poses), [560, 460], 3);
  expect(doubled[0]).toEqual({ x: 100, y: 60, scaleX: 2, scaleY: 2 });
  expect(doubled[1]).toEqual({ x: 500, y: 260, scaleX: 4, scaleY: 2 });
  const wide = [poses[0], { ...poses[1], scaleX: 100 }];
  const stuck = scaleSelectionByCorner(wide, around(wide), [90000, 90000], 3);
  expect(stuck.map(({ scaleX }) => scaleX)).toEqual([1, 100]);
});

test('the nearest handle of a turned layer is found where it is drawn, and its middle stays free', () => {
  const layer = make({ rotation: 90 });
  const project = { ...createProject(), layers: [layer] };
  const state: AnimationEditorState = { ...initialState(project), selectedLayerId: layer.id, stageSize: project };
  const handleAt = (...pointer: Vector) => {
    const frame = selectionFrameOf(state);
    return frame && nearestTransformHandle(frame, pointer, 22);
  };
  expect(handleAt(232, 102)).toEqual({ mode: 'scale', index: 0 });
  expect(handleAt(200, 205)).toEqual({ mode: 'side', index: 2 });
  expect(handleAt(200, 74)).toEqual({ mode: 'rotate', index: 0 });
  // Side 1 is drawn at (230, 150), only 16 pixels away and within the reach of 22, yet the inside
  // of the frame wins.
  expect(handleAt(214, 150)).toBeNull();
  expect(handleAt(260, 150)).toBeNull();
});

test('a layer at the upper edge is moved by its middle, though the handle that turns it lies close by', () => {
  const layer = make({ y: 30 });
  const project = { ...createProject(), layers: [layer] };
  const frame = selectionFrameOf({ ...initialState(project), selectedLayerId: layer.id, stageSize: project });
  // The handle would stand 26 above the layer's edge at 0, but is held at 13. That is 17 pixels
  // from this point, which still belongs to the layer.
  expect(frame && nearestTransformHandle(frame, [200, 30], 22)).toBeNull();
  expect(frame && nearestTransformHandle(frame, [200, 13], 22)).toEqual({ mode: 'rotate', index: 0 });
});

// With the aspect kept, the side that meets its limit first stops both: a height of 16,000 would
// need a width of 32,000, so the width ends at 16,384 and the height at half of that.
test.each([
  ['one side alone', [100, 50], 'width', 200, false, { width: 200 }],
  ['both sides', [100, 50], 'width', 200, true, { width: 200, height: 100 }],
  ['a side that has no length yet', [100, 0], 'height', 20, true, { height: 20 }],
  ['the smaller side as far as it can shrink', [100, 50], 'width', 0, true, { width: 0.02, height: 0.01 }],
  ['the greater side as far as it can grow', [100, 50], 'height', 16_000, true, { width: 16_384, height: 8192 }],
] as const)('a new size changes %s', (_, [width, height], side, value, keep, expected) => {
  expect(resizeKeepingAspect({ width, height }, side, value, keep)).toEqual(expected);
});
