/*
 * Checks how path data becomes shared vertices, segments and loops of segment indices, and that
 * long paths stay quick to read.
 */
import { expect, test } from 'vitest';
import { pathDataToVectorNetwork } from './pathDataToVectorNetwork';

// A last point within 0.001 of the first becomes the first, so 1e-15 adds no fourth vertex. The
// two triangles share the vertex at 0 0, hence 5 points for 6 segments.
test.each([
  ['M0 0L10 0L10 10Z', 3, 3, [[0, 1, 2]]],
  ['M0 0L10 0L10 10L0 0Z', 3, 3, [[0, 1, 2]]],
  ['M0 0L10 0L10 10L1e-15 0Z', 3, 3, [[0, 1, 2]]],
  ['M0 0L10 10', 2, 1, undefined],
  [
    'M0 0h4v4zM0 0h-4v-4z',
    5,
    6,
    [
      [0, 1, 2],
      [3, 4, 5],
    ],
  ],
  ['M0 0L', 0, 0, undefined],
])('%s has %d points and %d segments', (data, vertices, segments, loops) => {
  const network = pathDataToVectorNetwork(data);
  expect([network.vertices.length, network.segments.length]).toEqual([vertices, segments]);
  expect(network.regions[0]?.loops).toEqual(loops);
});

// Handles are relative to their ends and reach two thirds of the way to the control point: 5 10
// gives 10/3 and 20/3.
test('quadratic curves become cubic ones, and open lines surround something only when told so', () => {
  const network = pathDataToVectorNetwork('M0 0Q5 10 10 0', 'EVENODD', { includeOpenRegions: true });
  const [{ tangentStart, tangentEnd }] = network.segments;
  expect([tangentStart.x, tangentStart.y, tangentEnd.x, tangentEnd.y].map((value) => value * 3)).toEqual([
    10, 20, -10, 20,
  ]);
  expect(network.regions).toEqual([{ windingRule: 'EVENODD', loops: [[0]] }]);
});

// Places repeat after 97 × 89 = 8633 points, so finding known vertices must stay quick too.
test('a long list of points is read in little time', () => {
  const corners = Array.from({ length: 100_000 }, (_, k) => `${k % 97} ${k % 89}`);
  const start = performance.now();
  expect(pathDataToVectorNetwork(`M${corners.join(' ')}`).segments).toHaveLength(99_999);
  expect(performance.now() - start).toBeLessThan(10_000);
});
