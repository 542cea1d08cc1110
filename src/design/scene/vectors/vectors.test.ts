/*
 * Checks that a vector network keeps its shape as packed bytes, as a drawn path and as SVG, and
 * that strokes, pencil lines, arcs and stroke outlines come out of plain points as expected. Many
 * cases write their vertices and segments as short strings, which the helpers at the end turn into
 * networks. The drawing library is loaded once, before the tests that draw with it.
 */
import type { Path } from 'canvaskit-wasm';
import { expect, test } from 'vitest';
import { loadDrawingLibrary } from '#platform/drawing';
import { GeometryBlobWriter } from '../geometry/GeometryBlobWriter';
import type { Point } from '../geometry/Point';
import type { VectorNetwork, VectorSegment } from '../geometry/VectorNetwork';
import { solid, triangle } from '../testing/createRichDocument';
import { packPath, readPath } from '../testing/packedPaths';
import { appendSegmentsToPath } from './appendSegments';
import { geometryBlobToPath, vectorNetworkToPaths, vectorStrokeCenterPath } from './drawingPaths';
import { fitCircleToPoints } from './fitCircleToPoints';
import { simplifyPencilPoints, smoothPencilStroke } from './pencilStrokes';
import { chainSegments, walkSegmentRuns } from './segmentChains';
import { strokeLines } from './strokeLines';
import { detectStrokeRibbon } from './strokeRibbon';
import { vectorNetworkToSVGPaths } from './svgPaths';
import { vectorNetworkBounds } from './vectorNetworkBounds';
import { vectorNetworkToGeometry } from './vectorNetworkToGeometry';

const library = await loadDrawingLibrary();

// A pair names the two vertices of a segment, and a chain reads as its first vertex followed by
// the segments walked. In the first case `3: 2 0 1` starts at vertex 3, takes segment 2 backwards
// to vertex 2, segment 0 on to vertex 1 and segment 1 backwards to vertex 0.
test.each([
  ['a line with segments in any order and direction', '2-1 0-1 2-3', '3: 2 0 1', '1 0 2'],
  ['a ring', '0-1 2-1 2-0', '0: 0 1 2 closed', '0 1 2'],
  ['a fork', '0-1 1-2 1-3', '0: 0, 1: 1, 1: 2', '0 1, 2'],
  ['a line and a ring beside it', '0-1 2-3 3-2', '0: 0, 2: 1 2 closed', '0'],
  ['a ring of one segment on a line', '0-1 1-1', '0: 0 1', '0 1'],
  ['a ring of one segment beside another', '0-1 1-0 2-2', '0: 0 1 closed, 2: 2 closed', '0 1'],
  ['nothing', '', '', ''],
])('%s is walked in as few pieces as it has', (_, pairs, chains, runs) => {
  // Only the characters at places 0 and 2 of a pair are read, so the vertices in these tables must
  // have single digits.
  const segments = pairs
    .split(' ')
    .filter(Boolean)
    .map((pair) => line(Number(pair[0]), Number(pair[2])));
  const found = chainSegments(segments).map(
    ({ start, segments: walked, closed }) => `${start}: ${walked.join(' ')}${closed ? ' closed' : ''}`,
  );
  expect(found.join(', ')).toBe(chains);
  expect(
    walkSegmentRuns(segments)
      .map((run) => run.join(' '))
      .join(', '),
  ).toBe(runs);
});

// At the crossing three segments meet in vertex 0. The way from (-9, 0) to (9, 1) is nearly
// straight and stays one line, while the segment from (0, -9) becomes its own. In the last case
// vertices 3 and 0 share a place, so segment 3 has no length and the line stays open.
test.each([
  ['a line in any order', '0 0, 9 0, 9 9', '2-1 0-1', '2: 0 1'],
  ['a ring', '0 0, 9 0, 9 9', '0-1 1-2 2-0', '0: 0 1 2 closed'],
  ['a ring with a line on a corner, which keeps it', '0 0, 9 0, 9 9, 5 3', '0-1 1-2 2-0 1-3', '1: 3, 0: 0 1 2 closed'],
  ['a crossing', '0 0, -9 0, 9 1, 0 -9', '1-0 0-2 3-0', '1: 0 1, 3: 2'],
  ['no segment without length', '0 0, 9 0, 0 9, 0 0', '0-1 1-2 2-3 3-0', '0: 0 1 2'],
])('strokes run along %s', (_, places, pairs, lines) => {
  const segments = pairs.split(' ').map((pair) => line(Number(pair[0]), Number(pair[2])));
  const found = strokeLines({ vertices: points(places), segments, regions: [] });
  expect(
    found.map(({ start, segments: all, closed }) => `${start}: ${all.join(' ')}${closed ? ' closed' : ''}`).join(', '),
  ).toBe(lines);
});

test('what no line reaches is drawn one by one', () => {
  const path = new GeometryBlobWriter();
  const vertices = [0, 1, 2, 3].map((x) => ({ x, y: 0 }));
  // The last two segments run over each other in opposite directions. The third still gets a move
  // of its own, though the second ends where it begins.
  appendSegmentsToPath(path, [line(1, 0), line(2, 3), line(3, 2)], vertices);
  expect(readPath(path.toBlob())).toEqual([
    [1, 1, 0],
    [2, 0, 0],
    [1, 2, 0],
    [2, 3, 0],
    [1, 3, 0],
    [2, 2, 0],
  ]);
});

test('a line begins at the same end when a corner of it is rounded', () => {
  const startOf = (cornerRadius: number) => {
    const path = new GeometryBlobWriter();
    // The rounded vertex lies in the middle of the line and both segments leave it, so the first
    // of them has to be walked backwards from (9, 0), whatever the radius.
    const vertices = [{ x: 0, y: 0, cornerRadius }, ...points('9 0, 0 9')];
    appendSegmentsToPath(path, [line(0, 1), line(0, 2)], vertices);
    return readPath(path.toBlob())[0];
  };
  expect([startOf(0), startOf(3)]).toEqual([
    [1, 9, 0],
    [1, 9, 0],
  ]);
});

test('a network has the same shape as bytes, as a drawing and as SVG', () => {
  // One region and one curve that belongs to none, from vertex 1 to the added vertex 3, so that
  // both kinds of output appear. The corner radii are taken off first.
  const network: VectorNetwork = {
    ...sharp(triangle),
    vertices: [...sharp(triangle).vertices, { x: 60, y: 0 }],
    segments: [...triangle.segments, { ...line(1, 3), tangentStart: { x: 0, y: -10 }, tangentEnd: { x: 0, y: -10 } }],
  };
  expect(vectorNetworkToSVGPaths(network)).toEqual(['M0 0L40 0C40 10 10 40 0 40L0 0Z', 'M40 0C40 -10 60 -10 60 0']);
  const drawn = vectorNetworkToPaths(library, network);
  expect(drawn.map((path) => path.toSVGString())).toEqual([
    'M0 0L40 0C40 10 10 40 0 40L0 0Z',
    'M40 0C40 -10 60 -10 60 0',
  ]);
  const [entry] = vectorNetworkToGeometry(network, [
    { windingRule: 'EVENODD', commandsBlob: packPath(), fills: [solid(1, 0, 0)] },
  ]);
  expect(entry).toMatchObject({ windingRule: 'NONZERO', fills: [solid(1, 0, 0)] });
  const replayed = geometryBlobToPath(library, entry.commandsBlob, 'EVENODD');
  // The commands are the same, but the fill rule passed in differs from that of the drawn path,
  // which is enough to make them unequal.
  expect(replayed.equals(drawn[0])).toBe(false);
  expect([replayed.toSVGString(), replayed.getFillType()]).toEqual([drawn[0].toSVGString(), library.FillType.EvenOdd]);
  // Both handles of the loose curve reach to -10, and a cubic gets three quarters of the way
  // there: -7.5. From there down to the triangle's lowest point at 40 makes a height of 47.5.
  expect(vectorNetworkBounds(network)).toEqual({ x: 0, y: -7.5, width: 60, height: 47.5 });
  // The rounded corner leaves the same mark in all of them.
  const corner = { x: 39.5, y: 0.5 };
  const shapes = [
    ...vectorNetworkToPaths(library, triangle),
    library.Path.MakeFromSVGString(vectorNetworkToSVGPaths(triangle)[0]),
    geometryBlobToPath(library, vectorNetworkToGeometry(triangle, [entry])[0].commandsBlob, 'NONZERO'),
  ];
  expect(shapes.map((path) => path?.contains(corner.x, corner.y))).toEqual([false, false, false]);
  // The same point lies inside the sharp triangle, so it is the rounding that leaves it out above.
  expect(drawn[0].contains(corner.x, corner.y)).toBe(true);
});

test('a ring that surrounds nothing begins in SVG where it does as a drawing, and so do its dashes', () => {
  const ring: VectorNetwork = {
    vertices: points('0 0, 9 0, 0 9'),
    segments: [line(0, 1), line(1, 2), line(2, 0)],
    regions: [],
  };
  const [drawn] = vectorNetworkToPaths(library, ring);
  // Dashes are counted from the first point, so both forms must start at (0, 0) and run the same
  // way. They differ only in the closing Z.
  expect([vectorNetworkToSVGPaths(ring), drawn.toSVGString()]).toEqual([['M0 0L9 0L0 9L0 0Z'], 'M0 0L9 0L0 9L0 0']);
});

test('the old outline lasts up to a byte that is no command', () => {
  const cut = new Uint8Array([...packPath([1, 0, 0], [3, 5, 5, 10, 0]), 9, 1]);
  const path = geometryBlobToPath(library, cut, 'EVENODD');
  // What was read before the unknown byte is kept. The path that breaks off has the winding rule,
  // although even-odd was asked for.
  expect([path.toSVGString(), path.getFillType()]).toEqual(['M0 0Q5 5 10 0', library.FillType.Winding]);
});

test.each([false, true])('a drawn line becomes the B-spline of its points (closed: %s)', (closed) => {
  const drawn = points('0 0, 30 10, 50 60, 20 90, -20 40, 0 0');
  const { vertices, segments } = smoothPencilStroke(drawn, closed);
  // The last drawn point repeats the first. A closed stroke merges the two and has five vertices,
  // an open one keeps all six; both have five segments.
  expect([vertices.length, segments.length]).toEqual(closed ? [5, 5] : [6, 5]);
  const ring = drawn.slice(0, -1);
  // An open line is compared only at its inner segments, since the first and the last lack a
  // neighbour on one side.
  for (const k of closed ? [0, 1, 2, 3, 4] : [1, 2, 3]) {
    // Adding 5 before the remainder keeps the index from going below zero: for segment 0 the point
    // before it is ring[4].
    const near = [-1, 0, 1, 2].map((step) => (closed ? ring[(k + step + 5) % 5] : drawn[k + step]));
    const { start, end, tangentStart, tangentEnd } = segments[k];
    const [from, to] = [vertices[start], vertices[end]];
    for (const axis of ['x', 'y'] as const) {
      // Both curves in their middle, each by its own weights.
      const spline = [1, 23, 23, 1].reduce((sum, weight, place) => sum + (weight * near[place][axis]) / 48, 0);
      // A cubic at its half weighs its points 1, 3, 3, 1 over 8. With handles relative to their
      // ends, this leaves half the sum of the ends and three eighths of the sum of the handles.
      const curve = (from[axis] + to[axis]) / 2 + (3 * (tangentStart[axis] + tangentEnd[axis])) / 8;
      expect(curve).toBeCloseTo(spline, 9);
    }
  }
});

test('a short drawn line stays as it is', () => {
  const [a, b, c] = [0, 10, 5].map((x, k) => ({ x, y: k }));
  expect(smoothPencilStroke([a])).toEqual({ vertices: [a], segments: [], regions: [] });
  expect(smoothPencilStroke([a, b]).segments).toEqual([line(0, 1)]);
  expect(smoothPencilStroke([a, b, c], true).segments).toHaveLength(2);
  const hill = points('0 0, 1 0, 1 0, 2 0.2, 5 4, 9 0.1, 10 0');
  // The repeated point at x = 1 is dropped. The peak lies 4 above the line between the ends, so it
  // survives a tolerance of 3.9 but not one of 4.
  expect(simplifyPencilPoints(hill, 0.5).map(({ x }) => x)).toEqual([0, 1, 2, 5, 9, 10]);
  expect(simplifyPencilPoints(hill, 3.9, true).map(({ x }) => x)).toEqual([0, 5, 10]);
  expect(simplifyPencilPoints(hill, 4)).toHaveLength(2);
});

test('an arc is told by its points', () => {
  const arc = (from: number, to: number) =>
    [0, 0.25, 0.5, 0.75, 1].map((t) => onCircle(10, ((from + (to - from) * t) * Math.PI) / 180));
  for (const [from, to] of [
    [30, 200],
    [200, 30],
    [-170, 100],
  ]) {
    // The start is brought between -180 and 180, so 200 becomes -160. The sweep keeps its sign and
    // may pass half a circle, as the 270 degrees from -170 to 100 do.
    expect(fitCircleToPoints(arc(from, to))).toEqual({
      cx: expect.closeTo(0),
      cy: expect.closeTo(0),
      r: expect.closeTo(10),
      startAngleDeg: expect.closeTo(((from + 180) % 360) - 180),
      sweepDeg: expect.closeTo(to - from),
    });
  }
  const [a, b, c, d, e] = arc(0, 100);
  // On a radius of 10, one point may be off by 0.4 but not by 0.8. Points on a straight line give
  // no circle either.
  expect(fitCircleToPoints([a, { x: b.x + 0.4, y: b.y }, c, d, e])).not.toBeNull();
  expect(fitCircleToPoints([a, { x: b.x + 0.8, y: b.y }, c, d, e])).toBeNull();
  expect(fitCircleToPoints([0, 5, 9].map((x) => ({ x, y: x })))).toBeNull();
});

test('dashes follow the middle of a network that is the outline of a stroke', () => {
  const angles = [0, 15, 30, 45, 60, 75, 90].map((degrees) => (degrees * Math.PI) / 180);
  const outer = angles.map((angle) => onCircle(55, angle));
  const inner = angles.map((angle) => onCircle(45, angle)).reverse();
  const bent = vectorStrokeCenterPath(library, ring([...outer, ...inner]));
  // Halfway between radii 55 and 45 lies a quarter circle of radius 50, whose length is 25π.
  expect(lengthOf(bent)).toBeCloseTo(25 * Math.PI, 0);
  expect([...bent.computeTightBounds()]).toEqual([0, 0, 50, 50].map((value) => expect.closeTo(value, 3)));

  const zigzag = points('0 0, 40 0, 80 20, 120 20, 120 30, 80 30, 40 10, 0 10');
  // The first cap is the edge at x = 120, and the side behind it leads, so the middle runs from
  // right to left. Its first point is halfway between (120, 30) and (120, 20).
  expect(vectorStrokeCenterPath(library, ring(zigzag)).toSVGString()).toBe('M120 25L80 25L40 5L0 5');
  const square = points('0 0, 10 0, 20 0, 20 20, 10 20, 0 20');
  // The square is as wide as its sides are long, where half of that is the limit. The other two
  // have seven and nine vertices, which can't be paired.
  expect(
    [square, zigzag.slice(1), [...zigzag, { x: -5, y: 5 }]].map((points) => detectStrokeRibbon(ring(points))),
  ).toEqual([null, null, null]);
  // Without a ribbon the network's own segments are followed, back to the start.
  expect(vectorStrokeCenterPath(library, ring(square)).toSVGString()).toBe('M0 0L10 0L20 0L20 20L10 20L0 20L0 0');
});

function line(start: number, end: number): VectorSegment {
  return { start, end, tangentStart: { x: 0, y: 0 }, tangentEnd: { x: 0, y: 0 } };
}

function points(text: string): Point[] {
  return text.split(', ').map((point) => {
    const [x, y] = point.split(' ').map(Number);
    return { x, y };
  });
}

function ring(vertices: readonly Point[]): VectorNetwork {
  return { vertices, segments: vertices.map((_, k) => line(k, (k + 1) % vertices.length)), regions: [] };
}

function sharp(network: VectorNetwork): VectorNetwork {
  return { ...network, vertices: network.vertices.map(({ x, y }) => ({ x, y })) };
}

function onCircle(radius: number, angle: number): Point {
  return { x: radius * Math.cos(angle), y: radius * Math.sin(angle) };
}

/**
 * Measures the first contour only; a path without one counts as 0.
 */
function lengthOf(path: Path): number {
  return new library.ContourMeasureIter(path, false, 1).next()?.length() ?? 0;
}
