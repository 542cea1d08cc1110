/*
 * Checks that paths keep their look: when a shape is converted, when a vertex moves, and when a
 * drawn line becomes a layer, along with the tangents of smooth points. Most cases compare
 * outlines or path data, which hold what is drawn, rather than the stored points, whose units
 * depend on the layer's frame.
 */
import { expect, test } from 'vitest';
import {
  createLayer,
  createProject,
  type Layer,
  layerOutline,
  layerPathData,
  type Track,
  withPoints,
} from '#animation/document';
import type { Vector } from '#basics';
import { convertShapeToPath } from './convertShapeToPath';
import { pathLayerAround } from './pathLayerAround';
import { smoothPoint } from './smoothPoint';

const project = createProject();
/**
 * One key for each value, at times 0, 1, 2 and so on.
 */
const track = (...values: number[]): Track =>
  values.map((value, time) => ({ id: `${time}`, time, value, easing: 'linear' }));

test.each([
  ['rectangle', { cornerRadius: 12 }],
  ['ellipse', {}],
  ['triangle', { cornerRadius: 6 }],
  ['star', { sides: 7, cornerRadius: 4 }],
  ['polygon', { sides: 5 }],
] as const)('a %s looks the same as a path', (kind, fields) => {
  const shape = createLayer(kind, project, { width: 100, height: 60, ...fields });
  const path = convertShapeToPath(shape);
  expect(path).toMatchObject({ kind: 'path', closed: true });
  expect(layerPathData(path)).toBe(layerPathData(shape));
});

test('a shape that becomes a path takes its keyed size and its gradient along', () => {
  const gradient = { type: 'linear', coordinates: [0, 0, 1, 1], matrix: [], spread: 'pad', stops: [] } as const;
  const made = { ...gradient, coordinates: [0, 0, 1, 1], matrix: [], stops: [], width: 100, height: 100 };
  const triangle = createLayer('triangle', project, {
    width: 100,
    height: 100,
    tracks: { height: track(100, 200) },
    fillGradient: made,
  });
  const path = convertShapeToPath(triangle);
  // The triangle fills only 75 of its 100 units of height. The path's frame shrinks to that, and
  // the keys 100 and 200 shrink by the same factor to 75 and 150.
  expect(path.height).toBeCloseTo(75);
  expect(path.tracks.height?.map(({ value }) => Math.round(value))).toEqual([75, 150]);
  expect(path.fillGradient?.height).toBeCloseTo(75);
});

test('a vertex that moves outwards leaves all others where they are drawn', () => {
  const points = [
    { x: 0, y: 0 },
    { x: 10, y: 0 },
    { x: 10, y: 10 },
  ];
  // The subpath counts towards the span, which is therefore 10 by 20. In a frame of 30 by 40 a
  // stored unit is drawn 3 wide and 2 high.
  const subpaths = [{ points: [{ x: 5, y: 20 }], closed: false }];
  const path = createLayer('path', project, { points, subpaths, width: 30, height: 40, tracks: { width: track(30) } });
  const moved = withPoints(path, [points[0], { x: 25, y: -5 }, points[2]]);
  const [before, after] = [path, moved].map((layer: Layer): Vector[] => layerOutline(layer).v);
  expect([after[0], after[2]]).toEqual([before[0], before[2]]);
  // The stored (25, -5) times 3 and 2. The span grows to 25 by 25, so the frame must become 75 by
  // 50 to keep those factors, and the width key follows it.
  expect(after[1]).toEqual([75, -10]);
  expect(moved).toMatchObject({ width: 75, height: 50, tracks: { width: [{ value: 75 }] } });
});

// Nearly level and upright lines are the hard cases: a frame widened to a least size could stretch
// the tangents along with the points.
test('a drawn curve is as large as the pen drew it, whatever little its points differ in height or width', () => {
  for (const [dx, dy] of [
    [100, 0],
    [100, 0.3],
    [100, 0.001],
    [0, 100],
    [0.3, 100],
  ]) {
    // At right angles to the line and half as long: for (100, 0.3) it is (0.15, 50), far larger
    // than the span in height.
    const bend = { outX: dy / 2, outY: dx / 2 };
    const drawn = pathLayerAround(
      [
        { x: 50, y: 50, ...bend },
        { x: 50 + dx, y: 50 + dy },
      ],
      project,
      1,
      {},
    );
    expect(layerOutline(drawn).o[0]).toEqual([expect.closeTo(bend.outX), expect.closeTo(bend.outY)]);
  }
});

// The tangents run along the line from the neighbour before to the one after, each a third as long
// as the way to its own neighbour. In the first case that direction is (30, 60) and the ways are
// 30 and 60, so the lengths are 10 and 20. An open end has no neighbour on one side, and that
// tangent is 0.
test.each([
  ['between others', [0, 0, 30, 0, 30, 60], 1, false, [-4.47, -8.94, 8.94, 17.89]],
  ['where the path closes', [0, 0, 30, 0, 30, 60], 0, true, [0, 22.36, 0, -10]],
  ['at the end of a line', [0, 0, 30, 0], 1, false, [-10, 0, 0, 0]],
])('a smooth point %s follows its neighbours', (_, places, index, closed, tangents) => {
  // The places are a flat list of x and y in turn; odd positions are skipped, as each was already
  // taken as the y before it.
  const points = places.flatMap((x, k) => (k % 2 ? [] : [{ x, y: places[k + 1] }]));
  const { inX, inY, outX, outY } = smoothPoint(points, index, closed);
  expect([inX, inY, outX, outY]).toEqual(tangents.map((value) => expect.closeTo(value)));
});
