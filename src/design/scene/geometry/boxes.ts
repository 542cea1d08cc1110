import type { DesignNode } from '../nodes/DesignNode';
import type { Point } from './Point';
import type { Bounds, Rect } from './Rect';

/** The corners clockwise from the top left. */
export function rectCorners({ x, y, width, height }: Rect): [Point, Point, Point, Point] {
  return [
    { x, y },
    { x: x + width, y },
    { x: x + width, y: y + height },
    { x, y: y + height },
  ];
}

export function rectCenter({ x, y, width, height }: Rect): Point {
  return { x: x + width / 2, y: y + height / 2 };
}

/** null when there is no point. */
export function boundsOfPoints(points: Iterable<Point>): Bounds | null {
  let minX = Infinity;
  let minY = Infinity;
  let maxX = -Infinity;
  let maxY = -Infinity;
  for (const { x, y } of points) {
    minX = Math.min(minX, x);
    minY = Math.min(minY, y);
    maxX = Math.max(maxX, x);
    maxY = Math.max(maxY, y);
  }
  return minX === Infinity ? null : { minX, minY, maxX, maxY };
}

export function boundsToRect({ minX, minY, maxX, maxY }: Bounds): Rect {
  return { x: minX, y: minY, width: maxX - minX, height: maxY - minY };
}

export function rectToBounds({ x, y, width, height }: Rect): Bounds {
  return { minX: x, minY: y, maxX: x + width, maxY: y + height };
}

export function unionBoundsPair(a: Bounds | null | undefined, b: Bounds | null | undefined): Bounds | null {
  if (!a || !b) return a ?? b ?? null;
  return {
    minX: Math.min(a.minX, b.minX),
    minY: Math.min(a.minY, b.minY),
    maxX: Math.max(a.maxX, b.maxX),
    maxY: Math.max(a.maxY, b.maxY),
  };
}

/** Further by as much on every side. */
export function growBounds({ minX, minY, maxX, maxY }: Bounds, reach: number): Bounds {
  return { minX: minX - reach, minY: minY - reach, maxX: maxX + reach, maxY: maxY + reach };
}

/** null when they only touch, too. */
export function intersectBounds(a: Bounds, b: Bounds): Bounds | null {
  const minX = Math.max(a.minX, b.minX);
  const minY = Math.max(a.minY, b.minY);
  const maxX = Math.min(a.maxX, b.maxX);
  const maxY = Math.min(a.maxY, b.maxY);
  return maxX > minX && maxY > minY ? { minX, minY, maxX, maxY } : null;
}

/** Edges that touch don't count. */
export function rectsOverlap(a: Rect, b: Rect): boolean {
  return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

export function rectHolds(outer: Rect, inner: Rect): boolean {
  return (
    inner.x >= outer.x &&
    inner.y >= outer.y &&
    inner.x + inner.width <= outer.x + outer.width &&
    inner.y + inner.height <= outer.y + outer.height
  );
}

/** The box around all of them; null for none. */
export function mergeBounds(rects: Iterable<Rect>): Rect | null {
  let bounds: Bounds | null = null;
  for (const rect of rects) bounds = unionBoundsPair(bounds, rectToBounds(rect));
  return bounds && boundsToRect(bounds);
}

/** Tells where a node's own (0, 0) lies on the canvas; the document's `getAbsolutePosition` does. */
export type PositionOf = (nodeId: string) => Point;

/** The box around the nodes as if none were turned; null for none. */
export function unionNodeRects(nodes: Iterable<DesignNode>, positionOf: PositionOf): Rect | null {
  const rects: Rect[] = [];
  for (const { id, width, height } of nodes) rects.push({ ...positionOf(id), width, height });
  return mergeBounds(rects);
}
