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

const project = createProject();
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
  const subpaths = [{ points: [{ x: 5, y: 20 }], closed: false }];
  const path = createLayer('path', project, { points, subpaths, width: 30, height: 40, tracks: { width: track(30) } });
  const moved = withPoints(path, [points[0], { x: 25, y: -5 }, points[2]]);
  const [before, after] = [path, moved].map((layer: Layer): Vector[] => layerOutline(layer).v);
  expect([after[0], after[2]]).toEqual([before[0], before[2]]);
  expect(after[1]).toEqual([75, -10]);
  expect(moved).toMatchObject({ width: 75, height: 50, tracks: { width: [{ value: 75 }] } });
});
