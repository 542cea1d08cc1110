/*
 * Checks how far strokes and shadows reach, where arrows and caps sit on open paths, and the shape
 * of arrow heads. Most cases use `corner`, an open path of two segments of length 1 from (1, 0)
 * over the origin, so that joins and loose ends come from one network. `triangle` stands in the
 * same tests for a path without loose ends.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '../document/SceneGraph';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import { nodeVisualBounds } from '../geometry/visualBounds';
import { createDesignNode } from '../nodes/createDesignNode';
import type { Effect } from '../paints/Effect';
import { effectOutsets } from '../paints/effectOutsets';
import type { Stroke, StrokeCap } from '../paints/Stroke';
import { stroke, triangle } from '../testing/createRichDocument';
import { arrowHeadLines, arrowHeadTriangle, lineArrowCaps, openPathEndpoints } from './arrowCaps';
import { endCap } from './endCap';
import { lineStrokeOutline } from './lineStrokes';
import { miterFactor, strokeOutset } from './strokeOutset';

/** Two straight segments that meet at an angle in degrees. */
function corner(degrees: number): VectorNetwork {
  const none = { x: 0, y: 0 };
  const angle = (degrees * Math.PI) / 180;
  return {
    vertices: [
      { x: 1, y: 0 },
      { x: 0, y: 0 },
      { x: Math.cos(angle), y: Math.sin(angle) },
    ],
    segments: [
      { start: 0, end: 1, tangentStart: none, tangentEnd: none },
      { start: 1, end: 2, tangentStart: none, tangentEnd: none },
    ],
    regions: [],
  };
}

// The last case is inside and would reach 0, but its arrow heads reach 4.5 weights, which makes 9.
// Hidden strokes count for nothing, arrows included.
test.each([
  ['centred', [stroke(4)], 2],
  ['outside', [stroke(4, 'OUTSIDE')], 4],
  ['inside', [stroke(4, 'INSIDE')], 0],
  ['hidden, with arrows', [{ ...stroke(4), visible: false, cap: 'ARROW_LINES' }], 0],
  ['with arrows', [{ ...stroke(2, 'INSIDE'), cap: 'ARROW_LINES' }], 9],
] satisfies [string, Stroke[], number][])('a stroke %s reaches as far as it shows', (_, strokes, reach) => {
  expect(
    strokeOutset(
      strokes,
      'NONE',
      null,
      createDesignNode(() => '', 'VECTOR'),
    ),
  ).toBe(reach);
});

test('pointed joins reach further, up to the limit at which they are cut', () => {
  expect(miterFactor(corner(90))).toBeCloseTo(Math.SQRT2);
  // 1 / sin 5° is 11.47, above the default limit of 4, so the point is cut and adds nothing. A
  // limit of 12 lets it stand.
  expect(miterFactor(corner(10))).toBe(1);
  expect(miterFactor(corner(10), 'MITER', 12)).toBeCloseTo(11.47, 2);
  expect(miterFactor(corner(90), 'ROUND')).toBe(1);
  const vector = createDesignNode(() => '', 'VECTOR');
  expect(strokeOutset([stroke(4)], 'NONE', corner(90), vector)).toBeCloseTo(2 * Math.SQRT2);
});

test('an open line has its stroke on both sides, and square ends reach over their corners', () => {
  // Round joins keep the miter of the 90° corner out, so that only the caps can make a difference.
  const vector = createDesignNode(() => '', 'VECTOR', { strokeJoin: 'ROUND' });
  const reach = (cap: 'ROUND' | 'SQUARE') =>
    strokeOutset([{ ...stroke(4, 'INSIDE'), cap }], 'NONE', corner(90), vector);
  // The inside stroke counts as a centred one here, hence 2 rather than 0.
  expect([reach('ROUND'), reach('SQUARE')]).toEqual([2, 2 * Math.SQRT2]);
  // Without loose ends the stroke stays inside, and the square cap has nowhere to apply.
  expect(strokeOutset([stroke(4, 'INSIDE')], 'SQUARE', triangle, vector)).toBe(0);
});

test('shadows reach to where they fall, and inner ones nowhere', () => {
  const shadow: Effect = {
    type: 'DROP_SHADOW',
    color: { r: 0, g: 0, b: 0, a: 1 },
    offset: { x: 10, y: -3 },
    radius: 4,
    spread: 2,
    visible: true,
  };
  // Radius and spread make 6 on every side. The offset adds 10 on the right and 3 at the top, and
  // takes nothing from the sides opposite.
  expect(effectOutsets([shadow])).toEqual({ left: 6, right: 16, top: 9, bottom: 6 });
  expect(effectOutsets([{ ...shadow, type: 'INNER_SHADOW' }])).toEqual({ left: 0, right: 0, top: 0, bottom: 0 });
});

test('arrows sit on open ends and point outwards', () => {
  const open = corner(90);
  expect(openPathEndpoints(open, 'ARROW_LINES')).toEqual([
    { x: 1, y: 0, angle: 0, cap: 'ARROW_LINES' },
    { x: expect.closeTo(0), y: 1, angle: expect.closeTo(Math.PI / 2), cap: 'ARROW_LINES' },
  ]);
  // The handle leads from (1, 0) towards larger y, so the arrow points the other way, although the
  // segment's other end lies to the left.
  const bent = { ...open, segments: open.segments.with(0, { ...open.segments[0], tangentStart: { x: 0, y: 5 } }) };
  expect(openPathEndpoints(bent, 'ARROW_LINES')[0].angle).toBeCloseTo(-Math.PI / 2);
  // A segment without length on the last vertex must neither hide that end nor add an arrow of its
  // own.
  const still = { start: 2, end: 2, tangentStart: { x: 0, y: 0 }, tangentEnd: { x: 0, y: 0 } };
  const stopped = { ...open, segments: [...open.segments, still] };
  expect(openPathEndpoints(stopped, 'ARROW_LINES')).toEqual(openPathEndpoints(open, 'ARROW_LINES'));
  expect(openPathEndpoints(open, 'ROUND')).toEqual([]);
  expect(openPathEndpoints(triangle, 'ARROW_LINES')).toEqual([]);
  // Cosines are compared because the angle at the start is -π, not π: negating a height of 0 gives
  // -0, which `atan2` tells apart.
  expect(lineArrowCaps(100, 0, 'ARROW_LINES').map(({ x, angle }) => [x, Math.cos(angle)])).toEqual([
    [0, -1],
    [100, 1],
  ]);
  // Without a length there is no direction for an arrow to point in.
  expect(lineArrowCaps(0, 0, 'ARROW_LINES')).toEqual([]);
});

// A point without a cap takes the node's SQUARE, so one round point beside it makes the ends
// differ, which gives null. An arrow counts as NONE, and therefore agrees with a point that says
// NONE.
test.each([
  ['that say nothing', undefined, undefined, 'SQUARE'],
  ['that are both round', 'ROUND', 'ROUND', 'ROUND'],
  ['of which one is round', 'ROUND', undefined, null],
  ['of which one has an arrow, below which it is flat', 'ARROW_LINES', 'NONE', 'NONE'],
] as const)('a line between points %s ends as they do', (_, first, last, cap) => {
  const { vertices, ...network } = corner(90);
  const at = (k: number, strokeCap?: StrokeCap) => ({ ...vertices[k], ...(strokeCap && { strokeCap }) });
  const vectorNetwork = { ...network, vertices: [at(0, first), vertices[1], at(2, last)] };
  const vector = createDesignNode(() => '', 'VECTOR', { vectorNetwork, strokeCap: 'SQUARE' });
  expect(endCap(vector, stroke(2))).toBe(cap);
});

test('a line that its file has along its middle reaches no farther than its stroke once that is thinner', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const { id } = graph.createNode('LINE', page.id, { width: 40, height: 0, strokes: [stroke(20)] });
  graph.updateNode(id, { strokeGeometry: [lineStrokeOutline(graph.getNode(id) ?? page, stroke(20))] });
  // The outline kept from weight 20 spans y from -10 to 10, evenly about the line. It may only
  // tell on which side the stroke lies; the bounds have to follow the new weight.
  graph.updateNode(id, { strokes: [stroke(2)] });
  expect(nodeVisualBounds(graph.getNode(id) ?? page, () => ({ x: 0, y: 0 }))).toMatchObject({ minY: -1, maxY: 1 });
});

// With weight 2 the base is 8 wide and lies 4√3 behind the tip, which makes the three sides equal.
test('filled arrow heads are four weights wide, and open ones reach back as far as those of files', () => {
  const [tip, left, right] = arrowHeadTriangle(10, 0, 0, 2);
  expect([tip, left, right]).toEqual([
    { x: 10, y: 0 },
    { x: expect.closeTo(10 - 4 * Math.sqrt(3)), y: -4 },
    { x: expect.closeTo(10 - 4 * Math.sqrt(3)), y: 4 },
  ]);
  // Each stroke is 4.5 × 2 = 9 long and stands 45° off the path, so it ends 9 × √½ to the side.
  for (const { from, to } of arrowHeadLines(10, 0, 0, 2)) {
    expect([from.x, Math.hypot(to.x - from.x, to.y - from.y), Math.abs(to.y)]).toEqual([
      10,
      expect.closeTo(9),
      expect.closeTo(9 * Math.SQRT1_2),
    ]);
  }
});
