/*
 * Checks corner rounding on two kinds of shapes: vectors, whose radii sit on the vertices of a
 * network, and polygons and stars, whose outline is computed from the node. Expected values come
 * from circle geometry or from a plain square of 100 by 100. Vector outlines are compared as
 * unpacked commands, where the first number is the kind: 1 moves, 2 draws a line, 4 a curve and 0
 * closes. The helpers at the end build the shapes and measure the resulting curves.
 */
import { expect, test } from 'vitest';
import type { GeometryPath } from '../geometry/GeometryPath';
import type { Point } from '../geometry/Point';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import { defaultIdGenerator } from '../identifiers/defaultIdGenerator';
import { createDesignNode } from '../nodes/createDesignNode';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { solid } from '../testing/createRichDocument';
import { packPath, readPath } from '../testing/packedPaths';
import { getUniformCornerRadius, setUniformCornerRadius } from './cornerRadius';
import { analyzeCornerVertices } from './cornerVertices';
import { applyVectorCornerRounding, roundedVectorFillGeometry, vectorNetworkToPathData } from './roundedVectors';
import { type PathCommand, smoothCornerPath } from './smoothCornerPath';

test('every node that has corners takes one radius for all of them', () => {
  const change = (type: DesignNodeType, radius: number) => setUniformCornerRadius(node(type), radius);
  // Files call most rectangles so.
  expect(change('ROUNDED_RECTANGLE', 8)).toMatchObject({ cornerRadius: 8 });
  expect(change('STAR', 250_000)).toEqual({ cornerRadius: 100_000, independentCorners: false });
  expect(change('FRAME', Number.NaN)).toEqual({ cornerRadius: 0, independentCorners: false });
  // Text and ellipses have no corners to round, and this vector has no segments, so there is
  // nothing to change.
  expect([change('TEXT', 3), change('ELLIPSE', 3), change('VECTOR', 3)]).toEqual([{}, {}, {}]);

  const vector = node('VECTOR', { vectorNetwork: square([4, 0, 4, 4]), strokeGeometry: [square100] });
  expect(getUniformCornerRadius(vector)).toBeNull();
  const changes = setUniformCornerRadius(vector, 10);
  expect(changes).toMatchObject({ cornerRadius: 0, strokeGeometry: [] });
  // The changes have to be merged into the node first, as setting a radius doesn't touch the
  // vector passed in.
  expect(getUniformCornerRadius({ ...vector, ...changes } as DesignNode)).toBe(10);
  // One move, then a line and a curve for each of the four corners, then the close.
  expect(readPath(changes.fillGeometry?.[0].commandsBlob ?? new Uint8Array())).toHaveLength(1 + 8 + 1);
});

test('a vector is drawn with the corners of its vertices, and keeps what its paths say besides', () => {
  const network = square([0, 10, 0, 0]);
  // How far a handle of a quarter circle stays from the corner: with a radius of 10 it reaches
  // about 5.52 from the end of the arc, which leaves 4.48. Rounded to one decimal, this gives the
  // 95.5 and 4.5 in the path data below.
  const quarter = 10 * (1 - (4 / 3) * Math.tan(Math.PI / 8));
  const corner = [4, 100 - quarter, 0, 100, quarter, 100, 10].map((value) => expect.closeTo(value, 4));
  const [path] = roundedVectorFillGeometry(network, [{ ...square100, fills: [solid(1, 0, 0)] }]);
  expect(path).toMatchObject({ windingRule: 'EVENODD', fills: [solid(1, 0, 0)] });
  expect(readPath(path.commandsBlob)).toContainEqual(corner);
  expect(vectorNetworkToPathData([0, 1, 2, 3], network.segments, network.vertices, 1)).toContain(
    ' 90 0C95.5 0 100 4.5 100 10',
  );

  const sharp = square([0, 0, 0, 0]);
  // Without a radius the old geometry comes back as it was, and the node below is even the same
  // object. Only `force` writes the outline anew.
  expect(roundedVectorFillGeometry(sharp, [square100])).toEqual([square100]);
  expect(vectorNetworkToPathData([0, 1, 2, 3], sharp.segments, sharp.vertices)).toBeNull();
  const vector = node('VECTOR', { vectorNetwork: sharp });
  expect(applyVectorCornerRounding(vector)).toBe(vector);
  expect(readPath(roundedVectorFillGeometry(sharp, [], true)[0].commandsBlob)).toEqual(
    readPath(square100.commandsBlob),
  );
});

test('an open line is a path of its own, and covers nothing beside a region', () => {
  const { vertices, segments } = square([0, 0, 5, 0]);
  // Two of the four sides make a chain from (0, 0) over (100, 0) to (100, 100). The vertex with
  // radius 5 is its end, where no second side follows, so the last command is a plain line to that
  // point.
  const open = { vertices, segments: segments.slice(0, 2), regions: [] };
  const [path] = roundedVectorFillGeometry(open, []);
  const commands = readPath(path.commandsBlob);
  expect([path.windingRule, commands[0], commands.at(-1)]).toEqual(['NONZERO', [1, 0, 0], [2, 100, 100]]);
  // As soon as there is a region, paths are made per region, so the segments that no loop uses add
  // none.
  const mixed = { vertices, segments, regions: [{ windingRule: 'EVENODD' as const, loops: [] }] };
  expect(roundedVectorFillGeometry(mixed, []).map(({ windingRule }) => windingRule)).toEqual(['EVENODD']);
});

test('a polygon without radius is the plain one, and neighbouring roundings meet at most', () => {
  const plain = smoothCornerPath(polygon(0, 1));
  expect(plain.map(({ type }) => type).join('')).toBe('MLLLZ');
  // A square on its corner with sides of 50√2: the widest circle touches them in their middles.
  for (const { radius, extent } of analyzeCornerVertices(polygon(1000, 0))) {
    // At a right angle the extent equals the radius, as tan(45°) is 1. Two corners share a side of
    // 50√2, so each gets 25√2 of it, however large the wanted radius is.
    expect([radius, extent]).toEqual([expect.closeTo(25 * Math.SQRT2), expect.closeTo(25 * Math.SQRT2)]);
  }
  const star = node('STAR', { width: 104, height: 171, pointCount: 4, cornerRadius: 1000 });
  for (const full of [polygon(1000, 0), star]) {
    // Roundings that fill a side leave no room for easing, so the most smoothing and a negative
    // one both end up as 0.
    expect(smoothCornerPath({ ...full, cornerSmoothing: 1 })).toEqual(
      smoothCornerPath({ ...full, cornerSmoothing: -1 }),
    );
  }
  // No line stands between the curves, because each arc starts where the last one ended.
  expect(
    smoothCornerPath(polygon(1000, 0))
      .map(({ type }) => type)
      .join(''),
  ).toBe('MCCCCZ');
});

test.each([
  [10, 0],
  [10, 0.6],
  [10, 7],
  [20, 1],
])('with a radius of %d and a smoothing of %d, every corner bends evenly into its arc', (radius, smoothing) => {
  const star = node('STAR', { width: 200, height: 200, cornerRadius: radius, cornerSmoothing: smoothing });
  for (const shape of [star, polygon(radius, smoothing)]) {
    const curves = cubics(smoothCornerPath(shape));
    for (const [k, curve] of curves.entries()) {
      // The last curve is followed by the first, so the place where the outline closes is checked
      // too.
      const next = curves[(k + 1) % curves.length];
      // No kink where one curve ends and the next one begins, with or without a line between them.
      expect(Math.cos(direction(curve[2], curve[3]) - direction(next[0], next[1]))).toBeCloseTo(1, 6);
    }
    const corners = analyzeCornerVertices(shape);
    // One curve is the bare arc, three are an arc between two easing curves, and two remain when
    // full smoothing leaves no arc.
    const perCorner = curves.length / corners.length;
    for (const [k, { vertex, incoming, outgoing, turn, radius: used }] of corners.entries()) {
      const inwards = Math.atan2(outgoing.y - incoming.y, outgoing.x - incoming.x);
      // The center lies on the bisector of the corner, at radius / cos(turn / 2) from the vertex:
      // about 14.14 for a radius of 10 at a right angle.
      const away = used / Math.cos(turn / 2);
      const center = { x: vertex.x + away * Math.cos(inwards), y: vertex.y + away * Math.sin(inwards) };
      // The middle of the corner is halfway through the middle curve when their number is odd, and
      // the start of the second half when it is even.
      const middle = pointAt(curves[k * perCorner + Math.floor(perCorner / 2)], perCorner % 2 ? 0.5 : 0);
      // Divided by the radius, so that the tolerance is relative to it.
      expect(Math.hypot(middle.x - center.x, middle.y - center.y) / used).toBeCloseTo(1, 2);
    }
  }
});

function node(type: DesignNodeType, fields: Partial<DesignNode> = {}): DesignNode {
  return createDesignNode(defaultIdGenerator, type, fields);
}

function polygon(cornerRadius: number, cornerSmoothing: number): DesignNode {
  return node('POLYGON', { pointCount: 4, cornerRadius, cornerSmoothing });
}

/**
 * `radii` go clockwise from the top left on screen, in the order of the vertices. Zero tangents
 * make the sides straight.
 */
function square(radii: readonly number[]): VectorNetwork {
  const places = [
    [0, 0],
    [100, 0],
    [100, 100],
    [0, 100],
  ];
  return {
    vertices: places.map(([x, y], k) => ({ x, y, cornerRadius: radii[k] })),
    segments: places.map((_, k) => ({
      start: k,
      end: (k + 1) % 4,
      tangentStart: { x: 0, y: 0 },
      tangentEnd: { x: 0, y: 0 },
    })),
    regions: [{ windingRule: 'EVENODD', loops: [[0, 1, 2, 3]] }],
  };
}

/**
 * The line back to the start is written out before the close, just as a closed contour is written.
 */
const square100: GeometryPath = {
  windingRule: 'EVENODD',
  commandsBlob: packPath([1, 0, 0], [2, 100, 0], [2, 100, 100], [2, 0, 100], [2, 0, 0], [0]),
};

/**
 * Lines and moves yield no curve but still advance `from`, since a curve starts where the command
 * before it ended.
 */
function cubics(commands: readonly PathCommand[]): Point[][] {
  let from = { x: 0, y: 0 };
  return commands.flatMap((command) => {
    if (command.type === 'Z') return [];
    const start = from;
    from = command;
    if (command.type !== 'C') return [];
    const { x1, y1, x2, y2, x, y } = command;
    return [[start, { x: x1, y: y1 }, { x: x2, y: y2 }, { x, y }]];
  });
}

function direction(from: Point, to: Point): number {
  return Math.atan2(to.y - from.y, to.x - from.x);
}

/**
 * Weighs the four points of a cubic curve: at 0.5 they count 1/8, 3/8, 3/8 and 1/8, and at 0 only
 * the first one does.
 */
function pointAt(curve: readonly Point[], t: number): Point {
  const weights = [(1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t ** 3];
  const sum = (axis: 'x' | 'y') => curve.reduce((total, point, k) => total + weights[k] * point[axis], 0);
  return { x: sum('x'), y: sum('y') };
}
