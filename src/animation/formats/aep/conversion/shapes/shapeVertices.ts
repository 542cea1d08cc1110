/*
 * Produces one contour for a shape item, from its stored vertices or computed from the size,
 * position and roundness of an ellipse or a rectangle. Both ways give the same vertex form, with
 * tangents as offsets from their vertex, so one reversal step at the end serves both.
 */
import { projectLimits } from '#animation/document';
import { aepDetails } from '../../issues/afterEffectsReport';
import type { AepPath, AepShapeItem, AepVertex } from '../../project/AepProjectData';
import { aepPropertyNumber, aepPropertyValue } from '../aepProperties';
import { type LayerScope, noteIssue } from '../ConversionScope';

/** The contour of a path, a rectangle or an ellipse in its own group; nothing when there is none to draw. */
export function shapeVertices(item: AepShapeItem, scope: LayerScope): AepPath | undefined {
  // Whatever isn't a path or an ellipse is built as a rectangle.
  const path = item.type === 'path' ? storedPath(item, scope) : primitivePath(item, scope);
  if (!path || aepPropertyNumber(item.properties, 'ADBE Vector Shape Direction', 1) !== reversed) return path;
  // The map makes a new array, so reversing it in place leaves the stored path as it was.
  return { ...path, vertices: path.vertices.map(turnedRound).reverse() };
}

/** The direction matters where contours that are filled as one overlap. */
const reversed = 3;

/**
 * Walked backwards, a curve arrives where it used to leave. Without the swap, the reversed order
 * would bend the segments differently.
 */
function turnedRound({ x, y, inX, inY, outX, outY }: AepVertex): AepVertex {
  return { x, y, inX: outX, inY: outY, outX: inX, outY: inY };
}

function storedPath({ matchName, path }: AepShapeItem, scope: LayerScope): AepPath | undefined {
  if (!path?.vertices.length) {
    // These issues already explain why the layer lacks a contour, so no second one is added.
    const isTold = scope.layer.issues.some(({ code }) => code === 'animated-path' || code === 'path-normalization');
    if (!isTold) noteIssue(scope, 'empty-path', { property: matchName });
    return undefined;
  }
  if (path.vertices.length <= projectLimits.points) return path;
  noteIssue(scope, 'shape-budget', { property: matchName, message: aepDetails.pathPoints });
  return undefined;
}

function primitivePath({ type, matchName, properties }: AepShapeItem, scope: LayerScope): AepPath | undefined {
  const prefix = type === 'ellipse' ? 'ADBE Vector Ellipse' : 'ADBE Vector Rect';
  const size = aepPropertyValue(properties, `${prefix} Size`, [100, 100]);
  const position = aepPropertyValue(properties, `${prefix} Position`, [0, 0]);
  const isPair = (value: readonly number[]) => value.length === 2 && value.every(Number.isFinite);
  // A size of zero passes, a negative one doesn't.
  if (!isPair(size) || !isPair(position) || size.some((length) => length < 0)) {
    noteIssue(scope, 'primitive-geometry', { property: matchName });
    return undefined;
  }
  const [a, b] = size.map((length) => length / 2);
  // The roundness is read for rectangles only, so an ellipse can't raise its issue.
  const vertices = type === 'ellipse' ? ellipse(a, b) : rectangle(a, b, cornerRadius());
  const [left, top] = position;
  // The contour is built around the origin and moved here. Tangents are offsets and must not move
  // with it.
  return { closed: true, vertices: vertices.map((vertex) => ({ ...vertex, x: vertex.x + left, y: vertex.y + top })) };

  function cornerRadius(): number {
    const radius = aepPropertyNumber(properties, 'ADBE Vector Rect Roundness', 0);
    if (!(radius >= 0 && Number.isFinite(radius))) noteIssue(scope, 'primitive-roundness', { property: matchName });
    // A radius can't exceed half the shorter side: 40 on a 100 by 60 rectangle becomes 30. A
    // negative one becomes 0, and NaN comes through as NaN, which `rectangle` treats as no radius.
    return Math.min(Math.max(0, radius), a, b);
  }
}

/** How long the tangents of a quarter circle are, in radii. */
const roundness = 0.5522847498307936;

function vertex(x: number, y: number, tangents: Partial<AepVertex> = {}): AepVertex {
  return { x, y, inX: 0, inY: 0, outX: 0, outY: 0, ...tangents };
}

/**
 * Runs top, right, bottom, left, with y pointing down. A half width of 100 gives horizontal
 * tangents of about 55.2.
 */
function ellipse(a: number, b: number): AepVertex[] {
  const [tx, ty] = [roundness * a, roundness * b];
  return [
    vertex(0, -b, { inX: -tx, outX: tx }),
    vertex(a, 0, { inY: -ty, outY: ty }),
    vertex(0, b, { inX: tx, outX: -tx }),
    vertex(-a, 0, { inY: ty, outY: -ty }),
  ];
}

/** Half its width and height, and the radius of its corners. */
function rectangle(a: number, b: number, r: number): AepVertex[] {
  // Without a radius the two vertices of each corner would coincide, so four are enough.
  if (!r) return [vertex(-a, -b), vertex(a, -b), vertex(a, b), vertex(-a, b)];
  // Each corner is an arc between two vertices, with a tangent only on the side that faces it, so
  // the sides stay straight. The top left arc runs from the last vertex to the first and needs the
  // contour closed.
  const t = roundness * r;
  return [
    vertex(-a + r, -b, { inX: -t }),
    vertex(a - r, -b, { outX: t }),
    vertex(a, -b + r, { inY: -t }),
    vertex(a, b - r, { outY: t }),
    vertex(a - r, b, { inX: t }),
    vertex(-a + r, b, { outX: -t }),
    vertex(-a, b - r, { inY: t }),
    vertex(-a, -b + r, { outY: -t }),
  ];
}
