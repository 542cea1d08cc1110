import { type Matrix, Matrix2D } from '#basics';
import type { DesignNode } from '../nodes/DesignNode';
import { CLIPPING_NODE_TYPES } from '../nodes/DesignNodeType';
import { keepsOutlines } from '../nodes/isDrawnByOutline';
import { castsWhatItHolds } from '../paints/castsWhatItHolds';
import { effectOutsets } from '../paints/effectOutsets';
import { maskGroups } from '../paints/maskGroups';
import { arrowCapStrokeExtent } from '../strokes/arrowCaps';
import { drawnStrokes } from '../strokes/drawnStrokes';
import { lineStrokeOutline, sideOfStroke } from '../strokes/lineStrokes';
import { strokeOutset } from '../strokes/strokeOutset';
import {
  boundsOfPoints,
  boundsToRect,
  growBounds,
  intersectBounds,
  type PositionOf,
  rectCorners,
  rectToBounds,
  unionBoundsPair,
} from './boxes';
import type { GeometryPath } from './GeometryPath';
import { geometryBounds } from './geometryBounds';
import { getLocalMatrix, isTurned } from './localMatrix';
import { polygonPoints } from './polygonPoints';
import type { Bounds, Rect } from './Rect';
import type { VectorNetwork } from './VectorNetwork';

/** Finds the nodes around one, whose turns move it too. Without it, only the node's own turn counts. */
export type GetNode = (nodeId: string) => DesignNode | undefined;

/** The box around a text's letters with their lines, which may stick out of the node's, or around a combined shape; in its own coordinates. */
export type InkOf = (node: DesignNode) => Bounds | null;

/** The box around the nodes with their strokes and effects; null for none. */
export function unionBoundsOfNodes(
  nodes: Iterable<DesignNode>,
  positionOf: PositionOf,
  getNode?: GetNode,
): Rect | null {
  let bounds: Bounds | null = null;
  for (const node of nodes) bounds = unionBoundsPair(bounds, paintedBounds(node, positionOf, getNode));
  return bounds && boundsToRect(bounds);
}

/** Everything that the node itself draws. */
export function nodeVisualBounds(node: DesignNode, positionOf: PositionOf, getNode?: GetNode, inkOf?: InkOf): Bounds {
  const ink = inkOf?.(node) ?? null;
  const bounds = paintedBounds(node, positionOf, getNode, ink);
  const drawn = geometryBounds(shownOutlines(node));
  const all = drawn ? (unionBoundsPair(bounds, boundsOnCanvas(node, drawn, positionOf, getNode)) ?? bounds) : bounds;
  const reach = ink ? 0 : decorationReach(node);
  if (!reach || !turnOnCanvas(node, getNode)) return { ...all, maxY: all.maxY + reach };
  return growBounds(all, reach);
}

function shownOutlines(node: DesignNode): readonly GeometryPath[] {
  const { strokes, fillGeometry, strokeGeometry } = node;
  if (!keepsOutlines(node)) return [];
  const hasOuterStroke = strokes.some(({ visible, align }) => visible && align !== 'INSIDE');
  return hasOuterStroke ? [...fillGeometry, ...strokeGeometry] : fillGeometry;
}

/** Everything that the node and what it holds draw, as far as frames around them let it show; null when nothing does. */
export function subtreeVisualBounds(
  nodeId: string,
  getNode: GetNode,
  positionOf: PositionOf,
  clip: Bounds | null = null,
  inkOf?: InkOf,
): Bounds | null {
  const node = getNode(nodeId);
  if (!node?.visible) return null;
  const own = nodeVisualBounds(node, positionOf, getNode, inkOf);
  const bounds = clip ? intersectBounds(own, clip) : own;
  // Of its parts, a combined shape shows no more than that.
  if (node.type === 'BOOLEAN_OPERATION' && inkOf?.(node)) return bounds;
  let inner: Bounds | null = null;
  let innerClip = clip;
  if (node.clipsContent && CLIPPING_NODE_TYPES.has(node.type)) {
    const { width, height } = node;
    const box = boundsOnCanvas(node, { x: 0, y: 0, width, height }, positionOf, getNode);
    innerClip = clip ? intersectBounds(clip, box) : box;
    if (!innerClip) return bounds;
  }
  const boundsWithin = (layers: readonly DesignNode[], area: Bounds | null) =>
    layers.reduce<Bounds | null>(
      (all, { id }) => unionBoundsPair(all, subtreeVisualBounds(id, getNode, positionOf, area, inkOf)),
      null,
    );
  const children = node.childIds.flatMap((id) => getNode(id) ?? []);
  // The parts of a boolean shape are combined, whatever else they are.
  const groups = node.type === 'BOOLEAN_OPERATION' ? [{ masks: [], content: children }] : maskGroups(children);
  for (const { masks, content } of groups) {
    const open = masks.length ? boundsWithin(masks, innerClip) : innerClip;
    if (open || !masks.length) inner = unionBoundsPair(inner, boundsWithin(content, open));
  }
  if (!inner) return bounds;
  const cast = withEffects(node, inner, getNode);
  return unionBoundsPair(bounds, clip ? intersectBounds(cast, clip) : cast);
}

/** What a node holds, with the node's own blurs and the shadows that it has from there. */
function withEffects(node: DesignNode, bounds: Bounds, getNode: GetNode): Bounds {
  const effects = castsWhatItHolds(node) ? node.effects : node.effects.filter(({ type }) => type.endsWith('_BLUR'));
  if (!effects.length) return bounds;
  const outsets = effectOutsets(effects);
  const isAsDrawn = !turnOnCanvas(node, getNode);
  const all = Math.max(...Object.values(outsets));
  const { left, right, top, bottom } = isAsDrawn ? outsets : { left: all, right: all, top: all, bottom: all };
  const { minX, minY, maxX, maxY } = bounds;
  return { minX: minX - left, minY: minY - top, maxX: maxX + right, maxY: maxY + bottom };
}

export function boundsOfSubtrees(
  nodeIds: Iterable<string>,
  getNode: GetNode,
  positionOf: PositionOf,
  inkOf?: InkOf,
): Bounds | null {
  let bounds: Bounds | null = null;
  for (const nodeId of nodeIds)
    bounds = unionBoundsPair(bounds, subtreeVisualBounds(nodeId, getNode, positionOf, null, inkOf));
  return bounds;
}

function paintedBounds(
  node: DesignNode,
  positionOf: PositionOf,
  getNode: GetNode | undefined,
  ink: Bounds | null = null,
): Bounds {
  const strokes = strokesBeside(node);
  const stroke = strokes ? 0 : strokeReach(node);
  const { left, right, top, bottom } = effectOutsets(node.effects);
  const box = rectToBounds(strokes ?? { x: 0, y: 0, width: node.width, height: node.height });
  const { minX, minY, maxX, maxY } = unionBoundsPair(box, ink) ?? box;
  const painted = boundsToRect({
    minX: minX - stroke - left,
    minY: minY - stroke - top,
    maxX: maxX + stroke + right,
    maxY: maxY + stroke + bottom,
  });
  return boundsOnCanvas(node, painted, positionOf, getNode);
}

/** The box of strokes that lie beside their line, on one side of it only; null for any others, and for arrows, which are wider than their stroke. */
function strokesBeside(node: DesignNode): Rect | null {
  const { type, strokes, strokeCap, vectorNetwork } = node;
  if (type !== 'LINE' || !sideOfStroke(node) || arrowCapStrokeExtent(strokes, strokeCap, vectorNetwork)) return null;
  return geometryBounds(strokes.filter(({ visible }) => visible).map((stroke) => lineStrokeOutline(node, stroke)));
}

function strokeReach(node: DesignNode): number {
  const { type, strokes, strokeCap, cornerRadius } = node;
  if (!strokes.length) return 0;
  // A line has no inside: its stroke lies along it, or beside it.
  if (type === 'LINE') {
    const align = sideOfStroke(node) ? 'OUTSIDE' : 'CENTER';
    const placed = strokes.map((stroke) => ({ ...stroke, align }) as const);
    return strokeOutset(placed, strokeCap, null, node);
  }
  const isPointed = (type === 'POLYGON' || type === 'STAR') && !cornerRadius;
  const sides = [node.borderTopWeight, node.borderRightWeight, node.borderBottomWeight, node.borderLeftWeight];
  const shown = node.independentStrokeWeights
    ? strokes.map((stroke) => ({ ...stroke, weight: Math.max(...sides) || stroke.weight }))
    : drawnStrokes(node);
  return strokeOutset(shown, strokeCap, isPointed ? polygonNetwork(node) : node.vectorNetwork, node);
}

function polygonNetwork(node: DesignNode): VectorNetwork {
  const vertices = polygonPoints(node);
  const none = { x: 0, y: 0 };
  const segments = vertices.map((_, start) => {
    return { start, end: (start + 1) % vertices.length, tangentStart: none, tangentEnd: none };
  });
  return { vertices, segments, regions: [] };
}

/** The box on the canvas around a box in the node's own coordinates. */
function boundsOnCanvas(node: DesignNode, rect: Rect, positionOf: PositionOf, getNode: GetNode | undefined): Bounds {
  const { x, y } = positionOf(node.id);
  const turn = turnOnCanvas(node, getNode);
  if (!turn) return rectToBounds({ ...rect, x: x + rect.x, y: y + rect.y });
  const [a, b, , c, d] = turn;
  const corners = rectCorners(rect).map((corner) => ({
    x: x + a * corner.x + b * corner.y,
    y: y + c * corner.x + d * corner.y,
  }));
  return boundsOfPoints(corners) ?? rectToBounds({ ...rect, x, y });
}

/** How the node and those around it turn and mirror its box; null when they don't. */
function turnOnCanvas(node: DesignNode, getNode: GetNode | undefined): Matrix | null {
  let turn: Matrix | null = null;
  for (
    let each: DesignNode | undefined = node;
    each;
    each = each.parentId === null ? undefined : getNode?.(each.parentId)
  ) {
    if (!isTurned(each)) continue;
    const own = getLocalMatrix(each);
    turn = turn ? Matrix2D.multiply(own, turn) : own;
  }
  return turn;
}

/** How far an underline reaches below a text. */
function decorationReach(node: DesignNode): number {
  if (node.type !== 'TEXT' || !node.textDecoration || node.textDecoration === 'NONE') return 0;
  const fontSize = node.fontSize ?? 14;
  const offset = node.textUnderlineOffset ?? 0.18 * fontSize;
  const thickness = node.textDecorationThickness ?? Math.max(1, fontSize / 16);
  return offset + thickness + 0.35 * fontSize;
}
