/*
 * Draws shapes, many of them with a shaking hand, and checks that curveAlong keeps round lines
 * round, corners sharp and small writing readable, with few points. The shapes are lists of places
 * or functions of `t` from 0 to 1 that are sampled evenly. Results are judged by their vertices
 * and handles, or by many places sampled on their cubics. The shaking is computed from the index,
 * so every run sees the same points.
 */
import { expect, test } from 'vitest';
import type { BezierContour, Vector } from '../BezierContour';
import { contourCubics, cubicPointAt } from '../Cubic';
import { cross, distance, dot, times } from '../vectors';
import { curveAlong, trembling } from './curveAlong';

/** What a trembling hand makes of the way past the corners, seen every `step` pixels. */
function drawnBy(corners: readonly Vector[], step: number, shake = 1): Vector[] {
  // The remainder keeps the sign of the sine, so the jumps lie between -1 and 1, and the slow wave
  // adds up to 0.4: a place strays less than 1.4 times `shake` in x, and as much in y.
  const tremble = (k: number) => shake * (((Math.sin(k * 12.9898) * 43758.5453) % 1) + 0.4 * Math.sin(k / 2));
  const way = corners.slice(1).flatMap((to, k) => {
    const from = corners[k];
    // A `step` far longer than a stretch leaves one point for it, its end. Tests pass 1000 for
    // that when their places already lie close together.
    const count = Math.max(1, Math.round(distance(from, to) / step));
    return Array.from({ length: count }, (_, part): Vector => {
      const t = (part + 1) / count;
      return [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t];
    });
  });
  return [corners[0], ...way].map(([x, y], k) => [x + tremble(k), y + tremble(k + 0.5)]);
}

/**
 * The last place repeats the first. With a `count` of 5 and 2 turns, each place lies 144 degrees
 * after the one before, which draws a star.
 */
const around = (count: number, radius: number, turns = 1) =>
  Array.from({ length: count + 1 }, (_, k): Vector => {
    const angle = (k / count) * 2 * Math.PI * turns - Math.PI / 2;
    return [radius * Math.cos(angle), radius * Math.sin(angle)];
  });

const placesOn = (contour: BezierContour) =>
  contourCubics(contour).flatMap((cubic) => Array.from({ length: 60 }, (_, k) => cubicPointAt(cubic, k / 59)));

/** By how many degrees the contour turns at a vertex. */
const turnAt = ({ i, o }: BezierContour, k: number) =>
  (Math.abs(Math.atan2(cross(times(i[k], -1), o[k]), dot(times(i[k], -1), o[k]))) * 180) / Math.PI;

test.each([
  [15, 2],
  [40, 4],
  [100, 3],
  [100, 12],
  [100, 50],
  [300, 8],
])(
  'a circle with a radius of %i is round all the way, also where it closes, and seen every %i pixels',
  (radius, step) => {
    const count = Math.round((2 * Math.PI * radius) / step);
    // The hand comes back a little beside where it began.
    const drawn = drawnBy(around(count, radius), 1000).map(([x, y], k): Vector => [x + (3 * k) / count, y]);
    const circle = curveAlong(drawn, 2);
    expect(circle.c).toBe(true);
    expect(circle.v.length).toBeLessThan(12);
    // No eye sees less.
    for (const k of circle.v.keys()) expect(turnAt(circle, k)).toBeLessThan(8);
    // The drift grows from 0 to 3, and closing the gap moves the beginning by 1.5 and the end by
    // -1.5, so the circle's middle comes to lie at 1.5.
    for (const place of placesOn(circle)) expect(Math.abs(distance(place, [1.5, 0]) - radius)).toBeLessThan(4);
  },
);

const shapes: [string, Vector[]][] = [
  ['a star', around(5, 80, 2)],
  [
    'a written M',
    [
      [0, 60],
      [8, 0],
      [30, 45],
      [52, 0],
      [60, 60],
    ],
  ],
  [
    'a box',
    [
      [0, 0],
      [120, 0],
      [120, 90],
      [0, 90],
      [0, 0],
    ],
  ],
];

test.each(shapes.flatMap(([name, corners]) => [2, 5, 9].map((step) => [name, step, corners] as const)))(
  '%s keeps its corners, seen every %i pixels, and has few other points',
  (_, step, corners) => {
    const drawn = drawnBy(corners, step);
    const shape = curveAlong(drawn, 2);
    for (const corner of corners) expect(Math.min(...shape.v.map((v) => distance(v, corner)))).toBeLessThan(3);
    expect(shape.v.length).toBeLessThan(2.5 * corners.length);
    const places = placesOn(shape);
    for (const point of drawn) expect(Math.min(...places.map((place) => distance(place, point)))).toBeLessThan(4);
  },
);

const small: [string, (t: number) => Vector][] = [
  ['a written m', (t) => [24 * t, -10 * Math.abs(Math.sin(3 * Math.PI * t)) ** 0.5]],
  ['a heart', (t) => [16 * Math.sin(2 * Math.PI * t) ** 3, heartHeight(2 * Math.PI * t)]],
];
/**
 * The table above may name this before it is set, because its functions run only within the tests.
 */
const heartHeight = (t: number) => -13 * Math.cos(t) + 5 * Math.cos(2 * t) + 2 * Math.cos(3 * t) + Math.cos(4 * t);

test.each(small)('%s of a few pixels can still be read', (_, placeAt) => {
  // A mouse knows whole pixels only.
  const drawn = Array.from({ length: 121 }, (_, k) => placeAt(k / 120).map(Math.round) as Vector);
  const places = placesOn(curveAlong(drawn, trembling));
  for (const point of drawn) expect(Math.min(...places.map((place) => distance(place, point)))).toBeLessThan(1.7);
});

// With a tolerance of 1, a gap closes up to 8 pixels, but no farther than a sixth of the reach.
// The circle's gap of about 6.7 is within both; that of the small C, about 5.2, is more than 18 /
// 6 = 3.
test.each<[string, boolean, (t: number) => Vector]>([
  ['a circle that misses its beginning', true, (t) => [80 * Math.cos(6.2 * t), 80 * Math.sin(6.2 * t)]],
  ['a small C', false, (t) => [9 * Math.cos(0.3 + 5.7 * t), 9 * Math.sin(0.3 + 5.7 * t)]],
  ['a small spiral', false, (t) => [7 * t * Math.cos(25 * t), 7 * t * Math.sin(25 * t)]],
])('%s is closed: %s', (_, isClosed, placeAt) => {
  const drawn = Array.from({ length: 201 }, (_, k) => placeAt(k / 200));
  expect(curveAlong(drawn, trembling).c).toBe(isClosed);
});

test('waves are round, and tell their size by their points', () => {
  const drawn = drawnBy(
    Array.from({ length: 200 }, (_, k): Vector => [2 * k, 40 * Math.sin(k / 16)]),
    1000,
    0.5,
  );
  const waves = curveAlong(drawn, 2);
  for (const k of [...waves.v.keys()].slice(1, -1)) expect(turnAt(waves, k)).toBeLessThan(1e-3);
  const heights = waves.v.map(([, y]) => y);
  // A precision of -0.7 allows a difference of 10 ** 0.7 / 2, about 2.5 pixels.
  expect(Math.max(...heights) - Math.min(...heights)).toBeCloseTo(80, -0.7);
});

test.each<[string, Vector[], number]>([
  ['nothing', [], 0],
  [
    'a tap',
    [
      [5, 5],
      [5, 5],
    ],
    1,
  ],
  [
    'two places',
    [
      [0, 0],
      [50, 9],
    ],
    2,
  ],
  [
    'a straight line',
    drawnBy(
      [
        [0, 0],
        [200, 70],
      ],
      3,
      0.3,
    ),
    2,
  ],
])('%s has no more points than it needs', (_, drawn, count) => {
  const line = curveAlong(drawn, 2);
  expect(line.v).toHaveLength(count);
  expect([...line.i, ...line.o].every(([x, y]) => !x && !y)).toBe(true);
});
