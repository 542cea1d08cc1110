/*
 * Checks gradients from the numbers of their transform up to the overlay that is dragged and
 * clicked. Most tests begin with the identity transform on a box of 200 by 100, change it by a
 * handle or by typed numbers, and read the result back through another function, so that the two
 * directions have to agree. The later tests cover the places of markers and handles, when there is
 * an overlay at all, and the inverse of a transform that has none.
 */
import { expect, test } from 'vitest';
import { invertAffine } from '../geometry/affineTransforms';
import type { Point } from '../geometry/Point';
import type { AffineTransform, Paint } from '../paints/Paint';
import { createRichDocument, solid } from '../testing/createRichDocument';
import { gradientOverlayForEdit } from './gradientEdit';
import {
  dragGradientHandle,
  type GradientHandle,
  gradientHandlePoints,
  gradientPositionAt,
  gradientStopPoint,
} from './gradientHandles';
import { gradientOverlay, hitGradientOverlay } from './gradientOverlay';
import { type GradientType, getGradientParameters, setGradientParameters } from './gradientTransforms';

/**
 * With this transform a linear gradient runs from (0, 50) to (200, 50) in the box below. Around a
 * centre, that centre is (100, 50) and the radii end at (200, 50) and (100, 100).
 */
const identity: AffineTransform = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };
/**
 * The sides differ so that a right angle or a length worked out in box units, not on the real box,
 * gives wrong points.
 */
const [width, height] = [200, 100];
const types: GradientType[] = ['GRADIENT_LINEAR', 'GRADIENT_RADIAL', 'GRADIENT_ANGULAR', 'GRADIENT_DIAMOND'];

// Handles that a row leaves out aren't compared. Moving the centre by (-50, -30) moves both radius
// ends as much, while turning the x radius to point down turns the other by a quarter and keeps
// its length of 50. In steps, 30.5 degrees becomes 30 at the same distance of 80. A start dropped
// on the end, or a y radius laid along the x radius, would leave no area, so the old handles stay.
test.each<[GradientType, GradientHandle, Point, boolean, object]>([
  ['GRADIENT_LINEAR', 'end', { x: 100, y: 100 }, false, { start: { x: 0, y: 50 }, end: { x: 100, y: 100 } }],
  ['GRADIENT_LINEAR', 'start', { x: 100, y: 10 }, false, { start: { x: 100, y: 10 }, end: { x: 200, y: 50 } }],
  ['GRADIENT_LINEAR', 'end', polar({ x: 0, y: 50 }, 30.5, 80), true, { end: polar({ x: 0, y: 50 }, 30, 80) }],
  ['GRADIENT_LINEAR', 'start', { x: 200, y: 50 }, false, { start: { x: 0, y: 50 } }],
  [
    'GRADIENT_RADIAL',
    'center',
    { x: 50, y: 20 },
    false,
    { center: { x: 50, y: 20 }, end: { x: 150, y: 20 }, radiusY: { x: 50, y: 70 } },
  ],
  [
    'GRADIENT_RADIAL',
    'radius-x',
    { x: 100, y: 130 },
    false,
    { center: { x: 100, y: 50 }, end: { x: 100, y: 130 }, radiusY: { x: 50, y: 50 } },
  ],
  ['GRADIENT_ANGULAR', 'radius-y', { x: 90, y: 80 }, false, { end: { x: 200, y: 50 }, radiusY: { x: 90, y: 80 } }],
  ['GRADIENT_DIAMOND', 'radius-y', { x: 150, y: 50 }, false, { end: { x: 200, y: 50 }, radiusY: { x: 100, y: 100 } }],
])('%s: the %s dragged to %j (in steps: %s) takes the gradient along', (type, handle, point, snap, handles) => {
  const dragged = dragGradientHandle(type, identity, width, height, handle, point, snap);
  expect(close(gradientHandlePoints(type, dragged, width, height))).toMatchObject(close(handles));
});

test('colour stops lie where their positions say, and beyond the ends at the ends', () => {
  // Turned, shortened and off centre, so that a mistake which the identity would hide shows up on
  // the way to a point and back.
  const turned = setGradientParameters(
    { ...solid(0, 0, 0), gradientTransform: identity },
    { angle: 20, scale: 0.7, centerX: 0.4 },
  );
  for (const type of types) {
    for (const position of [0.1, 0.5, 0.75]) {
      const point = gradientStopPoint(type, turned, width, height, position);
      expect(gradientPositionAt(type, turned, width, height, point)).toBeCloseTo(position, 9);
    }
  }
  // Three quarters of the turn end at the top, 50 above the centre.
  expect(close(gradientStopPoint('GRADIENT_ANGULAR', identity, 100, 100, 0.75))).toEqual(close({ x: 50, y: 0 }));
  // Unlimited, these would be -0.1 and 1.1. The points lie 50 above the line, which makes no
  // difference to the position.
  expect([-20, 220].map((x) => gradientPositionAt('GRADIENT_LINEAR', identity, width, height, { x, y: 0 }))).toEqual([
    0, 1,
  ]);
});

test('angle, size and centre are read back as they were typed', () => {
  let paint: Paint = solid(0, 0, 0);
  // The defaults for a missing transform have to be what the identity gives: angle 0, scale 1 and
  // the centre at 0.5 each way.
  expect(getGradientParameters(paint)).toEqual(getGradientParameters({ ...paint, gradientTransform: identity }));
  // Each change builds on the paint that the last one left, so this also shows that the numbers
  // not named stay as they were.
  for (const changes of [{ angle: 30 }, { scale: 2 }, { centerX: 0.25, centerY: -1 }, { angle: -45 }, { scale: 0.5 }]) {
    const expected = { ...getGradientParameters(paint), ...changes };
    paint = { ...paint, gradientTransform: setGradientParameters(paint, changes) };
    expect(close(getGradientParameters(paint))).toEqual(close(expected));
  }
  // The scale is 0.5 by now. A typed 0 counts as 0.01, which makes the factor 0.5 / 0.01 = 50
  // instead of a division by zero.
  expect(
    getGradientParameters({ ...paint, gradientTransform: setGradientParameters(paint, { scale: 0 }) }).scale,
  ).toBeCloseTo(0.01);
});

test('markers lie beside the line, and the later one is caught first', () => {
  const stops = [0, 0.5, 0.5].map((position) => ({ position, color: solid(0, 0, 0).color }));
  const overlay = gradientOverlay('GRADIENT_LINEAR', identity, stops, width, height, ({ x, y }) => ({
    x: x * 2,
    y: y * 2,
  }));
  expect(overlay.line).toEqual({ from: { x: 0, y: 100 }, to: { x: 400, y: 100 } });
  expect(overlay.stops[1]).toMatchObject({
    anchor: { x: 200, y: 100 },
    center: { x: 200, y: 82.5 },
    pointing: { y: 1 },
  });
  const hit = (x: number, y: number) => hitGradientOverlay(overlay, { x, y });
  // The middle stops share one place, so the later, index 2, answers. At the start of the line the
  // stop wins over the handle, and the bare line between markers catches nothing.
  expect([hit(205, 75), hit(406, 100), hit(0, 108), hit(300, 100)]).toEqual([
    { kind: 'stop', index: 2 },
    { kind: 'handle', handle: 'end' },
    { kind: 'stop', index: 0 },
    null,
  ]);
});

test('the overlay belongs to a gradient that is still there', () => {
  const { graph, ids } = createRichDocument();
  const gradient: Paint = { ...solid(1, 0, 0), type: 'GRADIENT_ANGULAR', gradientTransform: identity };
  // Puts the paint in as the star's only stroke, so each call replaces what the edit at index 0
  // refers to.
  const show = (paint: Paint) => {
    graph.updateNode(ids.star, { strokes: [{ ...paint, weight: 1, align: 'CENTER' }] });
    return gradientOverlayForEdit(
      graph,
      { nodeId: ids.star, paint: 'strokes', index: 0 },
      { panX: 0, panY: 0, zoom: 1 },
    );
  };
  const overlay = show(gradient);
  expect(overlay?.dots.map(({ handle }) => handle)).toEqual(['center', 'radius-x', 'radius-y']);
  expect(overlay?.ellipse?.center).toEqual(overlay?.dots[0].point);
  expect([show(solid(1, 0, 0)), gradientOverlayForEdit(graph, null, { panX: 0, panY: 0, zoom: 1 })]).toEqual([
    null,
    null,
  ]);
});

/**
 * Must stay a function declaration: the table of the first test calls it while the module loads,
 * before this line is reached.
 */
function polar({ x, y }: Point, degrees: number, distance: number): Point {
  const angle = (degrees * Math.PI) / 180;
  return { x: x + distance * Math.cos(angle), y: y + distance * Math.sin(angle) };
}

/** The same record with every number to be compared up to rounding. */
function close(value: object): object {
  // Rounding -1e-9 gives -0, which `toEqual` tells from 0; adding 0 makes them the same.
  return JSON.parse(JSON.stringify(value), (_, each) =>
    typeof each === 'number' ? Math.round(each * 1e6) / 1e6 + 0 : each,
  );
}

// Neither 0 nor NaN leaves a determinant to divide by, so the inverse falls back to the identity.
test.each([0, Number.NaN])('a gradient whose place can’t be worked out (%s) lies over its whole layer', (m00) => {
  expect(invertAffine({ ...identity, m00 })).toEqual(identity);
});
