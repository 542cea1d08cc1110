import { Matrix2D } from '#basics';
import type { NodeGraph } from '../document/NodeGraph';
import { getLocalMatrix, isTurned } from '../geometry/localMatrix';
import type { Point } from '../geometry/Point';
import { getWorldMatrix } from '../geometry/worldMatrix';
import type { DesignNode } from '../nodes/DesignNode';

/**
 * A point in the node's own box, from its place in the node's parent. Searches carry the point down the tree this way, which takes no
 * matrix of the whole way and for most nodes none at all.
 */
export function fromParent(node: DesignNode, point: Point): Point {
  if (!isTurned(node)) return { x: point.x - node.x, y: point.y - node.y };
  const inverse = Matrix2D.invert(getLocalMatrix(node));
  return inverse ? Matrix2D.mapPoint(inverse, point) : nowhere;
}

export function fromCanvas(graph: NodeGraph, node: DesignNode, point: Point): Point {
  const inverse = Matrix2D.invert(getWorldMatrix(node, graph));
  return inverse ? Matrix2D.mapPoint(inverse, point) : nowhere;
}

/** Whether the box, widened by `tolerance` on every side, holds a point of its own. */
export function holds({ width, height }: DesignNode, { x, y }: Point, tolerance = 0): boolean {
  return x >= -tolerance && x <= width + tolerance && y >= -tolerance && y <= height + tolerance;
}

const nowhere: Point = { x: Number.NaN, y: Number.NaN };
