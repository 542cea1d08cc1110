/*
 * Checks the outlines of layers and the path text made from them. The table looks at the vertices
 * of single outlines, before any text is written; the later tests compare whole path texts, first
 * their form and numbers, then whether a remembered text is used again only where the shape is
 * equal.
 */
import { expect, test } from 'vitest';
import type { Vector } from '#basics';
import type { Track } from '../keyframes/Keyframe';
import type { Layer, LayerKind } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { contourToPathData, layerPathData } from './layerPathData';
import { roundedLayerContours, roundedLayerOutline } from './roundedLayerContours';

/**
 * Around the centre this box runs from -50 to 50 and from -30 to 30, which most expected positions
 * follow from.
 */
const size = { width: 100, height: 60, cornerRadius: 0 };

const make = (kind: LayerKind, fields: Partial<Layer> = {}) =>
  createLayer(kind, createProject(), { ...size, ...fields });

/**
 * One key is enough to force the vertices of round corners, even with the value 0.
 */
const track: Track = [{ id: 'k', time: 0, value: 0, easing: 'linear' }];

/**
 * Both points lie at y 5, so the path has a width of 50 and no height.
 */
const points = [
  { x: 0, y: 5, outX: 4 },
  { x: 50, y: 5 },
];

// Each row gives a layer, its number of vertices, the index of one of them and where that one
// lies. The radius of 80 is cut to 30, half the height, so the first vertex lies at -50 + 30 =
// -20. Corner 5 of the star's 10 points straight down, at 30 * 0.44 = 13.2.
test.each<[string, Layer, number, number, Vector]>([
  ['a rectangle has a vertex to a corner', make('rectangle'), 4, 0, [-50, -30]],
  ['round corners have two, and no more radius than fits', make('rectangle', { cornerRadius: 80 }), 8, 0, [-20, -30]],
  ['a keyed radius has them while it is 0', make('rectangle', { tracks: { cornerRadius: track } }), 8, 1, [50, -30]],
  ['an ellipse begins at its top', make('ellipse', { width: Number.NaN }), 4, 0, [0, -30]],
  ['a star has an inner corner between two points', make('star', { sides: 5 }), 10, 5, [0, 13.2]],
  ['a polygon without a number of sides has 6', make('polygon', { sides: 0 }), 6, 3, [0, 30]],
  ['a path is stretched to its width, a flat one not in height', make('path', { points }), 2, 1, [100, 5]],
  ['a path without points is a triangle', make('path'), 3, 0, [0, -30]],
  ['a triangle whose radius is keyed', make('triangle', { tracks: { cornerRadius: track } }), 6, 1, [0, -30]],
  [
    'a size with keys and a radius',
    make('polygon', { cornerRadius: 1e-10, tracks: { width: track } }),
    12,
    0,
    [0, -30],
  ],
  ['an instance is its box', make('star', { compositionId: 'a', cornerRadius: 9 }), 4, 2, [50, 30]],
  [
    'a picture is no star with round corners',
    make('star', { image: { source: '', ...size }, cornerRadius: 9 }),
    12,
    0,
    [0, -30],
  ],
])('%s', (_, layer, count, k, [x, y]) => {
  const { v } = roundedLayerOutline(layer);
  expect(v).toHaveLength(count);
  expect(v[k][0]).toBeCloseTo(x);
  expect(v[k][1]).toBeCloseTo(y);
});

test('a path is the text of all its contours, open ones without an end', () => {
  // Together the contours span 50 by 30, so the box of 25 by 15 halves everything: y 5 and 35
  // become 2.5 and 17.5, and outX 4 becomes 2. The closed contour gets a curve back to its start
  // before the Z.
  const subpaths = [{ points: points.map(({ x }) => ({ x, y: 35 })), closed: true }];
  const path = make('path', { points, closed: false, subpaths, height: 15, width: 25 });
  expect(layerPathData(path)).toBe('M0 2.5C2 2.5 25 2.5 25 2.5M0 17.5C0 17.5 25 17.5 25 17.5C25 17.5 0 17.5 0 17.5Z');
  // With a list of subpaths the triangle for a path without points is not used, and an empty
  // contour adds no text.
  expect(layerPathData(make('path', { points: [], subpaths: [{ points: [], closed: true }] }))).toBe('');
});

test('numbers are short, and what is none is 0', () => {
  // Five decimals turn the first number into 0, without a minus sign.
  const v: Vector[] = [
    [-0.000001, 1 / 3],
    [Number.NaN, 2e21],
  ];
  expect(
    contourToPathData({
      v,
      i: [
        [0, 0],
        [0, 0],
      ],
      o: [
        [0, 0],
        [0, 0],
      ],
      c: false,
    }),
  ).toBe('M0 0.33333C0 0.33333 0 2e+21 0 2e+21');
});

test('whatever shapes a layer changes its path, and nothing else does', () => {
  // The changed layers below share this one array of points, under which texts are remembered, so
  // only the compared shape keeps them apart.
  const path = make('path', { points: [...points, { x: 30, y: 60 }], cornerRadius: 5 });
  const changes: Partial<Layer>[] = [
    { width: 99 },
    { height: 99 },
    { cornerRadius: 4 },
    { closed: false },
    { subpaths: [{ points, closed: false }] },
    { kind: 'star' },
    { kind: 'star', sides: 7 },
    { kind: 'polygon', cornerRadius: 0 },
    { cornerRadius: 0, tracks: { cornerRadius: track } },
    { compositionId: 'a' },
    { image: { source: '', width: 1, height: 1 } },
    { svg: { root: { tag: 'svg', attrs: {}, children: [] }, width: 1, height: 1 } },
    { x: 5, rotation: 9, opacity: 1 },
  ];
  for (const change of changes) {
    const changed = { ...path, ...change };
    // Made without the memory, so a text kept for another shape would differ from it.
    const expected = roundedLayerContours(changed).map(contourToPathData).join('');
    expect(layerPathData(changed), JSON.stringify(change)).toBe(expected);
    // The second call finds the text that the first one left in the memory.
    expect(layerPathData(changed)).toBe(expected);
  }
});
