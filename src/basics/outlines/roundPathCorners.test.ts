/*
 * Rounds the corners of small contours whose cuts can be worked out by hand, and compares the
 * vertices that come back. Vertex k of the input becomes the vertices 2k and 2k + 1, where its
 * rounding begins and ends, and the tests pick their places by that rule. The last ones check
 * contours that stay as they are, and that a huge tangle comes to an end.
 */
import { expect, test } from 'vitest';
import type { BezierContour, Vector } from './BezierContour';
import { polygonContour } from './plainContours';
import { roundPathCorners } from './roundPathCorners';

const square = polygonContour([
  [-50, -50],
  [50, -50],
  [50, 50],
  [-50, 50],
]);

const triangle = polygonContour([
  [0, 0],
  [80, 0],
  [0, 60],
]);

/**
 * The middle vertex goes straight on and the outer two turn straight back, so none counts as a
 * corner.
 */
const thereAndBack = polygonContour([
  [0, 0],
  [40, 0],
  [90, 0],
]);

const open = (contour: BezierContour): BezierContour => ({ ...contour, c: false });

/** A block with a spike cut into it that ends at (10, 10), right before the corner at (0, 0). */
const notched = polygonContour([
  [0, 0],
  [100, 0],
  [100, 100],
  [50, 100],
  [10, 10],
  [45, 100],
  [0, 100],
]);

function expectVertices(contour: BezierContour, vertices: Vector[]): void {
  expect(contour.v).toHaveLength(vertices.length);
  contour.v.forEach(([x, y], k) => {
    expect(x).toBeCloseTo(vertices[k][0], 5);
    expect(y).toBeCloseTo(vertices[k][1], 5);
  });
}

test('a right corner becomes a quarter circle', () => {
  const { v, i, o, c } = roundPathCorners(square, 10);
  expect([v.length, c]).toEqual([8, true]);
  [v[0], o[0], v[1], i[1]].flat().forEach((value, k) => {
    expect(value).toBeCloseTo([-50, -40, 0, -5.52285, -40, -50, -5.52285, 0][k], 5);
  });
});

// The triangle's sides are 80, 100 and 60 long. Half of the shorter side at each corner allows
// cuts of 30, 40 and 30, far less than a radius of 1000 asks for.
test.each<[string, BezierContour, number | number[], Vector[]]>([
  [
    'take no more than half of an edge',
    triangle,
    1000,
    [
      [0, 30],
      [30, 0],
      [40, 0],
      [48, 24],
      [24, 42],
      [0, 30],
    ],
  ],
  [
    'leave the ends of an open line alone',
    open(triangle),
    1000,
    [
      [0, 0],
      [0, 0],
      [40, 0],
      [48, 24],
      [0, 60],
      [0, 60],
    ],
  ],
  [
    'have a radius each, and none without a number',
    triangle,
    [10, Number.NaN],
    [
      [0, 10],
      [10, 0],
      [80, 0],
      [80, 0],
      [0, 60],
      [0, 60],
    ],
  ],
])('corners %s', (_, contour, radius, vertices) => expectVertices(roundPathCorners(contour, radius), vertices));

test('a corner stays clear of other edges', () => {
  const [[, y], [x]] = roundPathCorners(notched, [50]).v;
  // At a cut of 20 the straight line between both cuts runs through the spike's tip at (10, 10).
  // Halving 16 times from 50 leaves an error below 0.001, hence the rounding to hundredths.
  expect([x, y].map((cut) => Math.round(cut * 100) / 100)).toEqual([20, 20]);
});

test('a corner may take all of the lines to vertices that are none', () => {
  const square = polygonContour([
    [0, 0],
    [60, 0],
    [60, 60],
    [0, 60],
  ]);
  const cutOf = (radii: readonly (number | null)[]) => Math.round(roundPathCorners(square, radii).v[0][1]);
  // A radius of 0 still claims half of the edge, 60 / 2 = 30, and only null gives it up. One
  // neighbour with a radius is enough to hold the cut at 30.
  expect([cutOf([50, null, null, null]), cutOf([50, 0, 0, 0]), cutOf([50, null, null, 50])]).toEqual([50, 30, 30]);
});

test('a cut into a curve is measured along the curve', () => {
  const quarter: BezierContour = {
    v: [
      [0, 0],
      [100, 0],
      [0, 100],
    ],
    i: [
      [0, 0],
      [0, 0],
      [55.2285, 0],
    ],
    o: [
      [0, 0],
      [0, 55.2285],
      [0, 0],
    ],
    c: true,
  };
  // At this right angle the cut equals the radius. A length of 20 along a circle with a radius of
  // 100 is an angle of 0.2.
  const [x, y] = roundPathCorners(quarter, [0, 20]).v[3];
  expect(x).toBeCloseTo(100 * Math.cos(0.2), 1);
  expect(y).toBeCloseTo(100 * Math.sin(0.2), 1);
});

test.each<[string, BezierContour, number]>([
  ['no radius', square, 0],
  ['a radius below 0', square, -5],
  ['an endless radius', square, Number.POSITIVE_INFINITY],
  ['no corner but straight ways on and back', thereAndBack, 10],
])('a contour with %s stays as it is, or doubles its vertices when forced', (_, contour, radius) => {
  expect(roundPathCorners(contour, radius)).toBe(contour);
  const forced = roundPathCorners(contour, radius, true);
  expect(forced.v).toEqual(contour.v.flatMap((vertex) => [vertex, vertex]));
  expect([...forced.i, ...forced.o].flat().some(Boolean)).toBe(false);
});

test('thousands of lines across each other come to an end', () => {
  const vertices = Array.from({ length: 8000 }, (_, k): Vector => [(k * 7919) % 500, (k * k * 31) % 499]);
  // With any corner cut there are 16,000 vertices, and 8,000 if the contour comes back as it was.
  expect(roundPathCorners(polygonContour(vertices), 10).v.length).toBeGreaterThanOrEqual(8000);
}, 60_000);
