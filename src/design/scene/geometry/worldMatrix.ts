import { type Matrix, Matrix2D } from '#basics';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignTree } from '../nodes/DesignTree';
import { boundsOfPoints, boundsToRect, rectCorners } from './boxes';
import { getLocalMatrix } from './localMatrix';
import type { Point } from './Point';
import type { Rect } from './Rect';

/** From the node's own box to the canvas. */
export function getWorldMatrix(node: DesignNode, graph: DesignTree): Matrix {
  let matrix = getLocalMatrix(node);
  for (let parent = parentOf(node, graph); parent; parent = parentOf(parent, graph)) {
    matrix = Matrix2D.multiply(getLocalMatrix(parent), matrix);
  }
  return matrix;
}

/** From the space in which a node's children lie to the canvas. */
export function containerWorldMatrix(node: DesignNode | null | undefined, graph: DesignTree): Matrix {
  return node && node.id !== graph.rootId ? getWorldMatrix(node, graph) : Matrix2D.identity();
}

/** A way on the canvas as one in the space in which a node's children lie; null where nothing leads there. */
export function towardsContainer(
  node: DesignNode | null | undefined,
  graph: DesignTree,
  { x, y }: Point,
): Point | null {
  const inverse = Matrix2D.invert(containerWorldMatrix(node, graph));
  if (!inverse) return null;
  const [a, b, , c, d] = inverse;
  return { x: a * x + b * y, y: c * x + d * y };
}

/** The box around the node's turned corners. */
export function getAxisAlignedWorldBounds(node: DesignNode, graph: DesignTree): Rect {
  return boxOf(cornersThrough(getWorldMatrix(node, graph), node));
}

/** The box around all nodes in the space of the target's children; empty for none. */
export function boundsInNodeSpace(nodes: Iterable<DesignNode>, targetId: string, graph: DesignTree): Rect {
  const toSpace = Matrix2D.invert(containerWorldMatrix(graph.nodes.get(targetId), graph)) ?? Matrix2D.identity();
  const corners: Point[] = [];
  for (const node of nodes) {
    const isChild = node.parentId === targetId;
    const matrix = isChild ? getLocalMatrix(node) : Matrix2D.multiply(toSpace, getWorldMatrix(node, graph));
    corners.push(...cornersThrough(matrix, node));
  }
  return boxOf(corners);
}

export interface WorldGeometry {
  /** Where the box's own (0, 0) lies. */
  readonly x: number;
  readonly y: number;
  /** The box around the turned corners. */
  readonly boundX: number;
  readonly boundY: number;
  readonly width: number;
  readonly height: number;
  /** Degrees, with the sign changed for what is mirrored. */
  readonly rotation: number;
  readonly centerX: number;
  readonly centerY: number;
}

export function getWorldGeometry(node: DesignNode, graph: DesignTree): WorldGeometry {
  const matrix = getWorldMatrix(node, graph);
  const origin = Matrix2D.mapPoint(matrix, { x: 0, y: 0 });
  const center = Matrix2D.mapPoint(matrix, { x: node.width / 2, y: node.height / 2 });
  const { x: boundX, y: boundY, width, height } = boxOf(cornersThrough(matrix, node));
  const [a, b, , d, e] = matrix;
  const angle = (Math.atan2(d, a) * 180) / Math.PI;
  const rotation = a * e - b * d < 0 ? -angle : angle;
  return { ...origin, boundX, boundY, width, height, rotation, centerX: center.x, centerY: center.y };
}

export type ResizeHandle = 'nw' | 'n' | 'ne' | 'e' | 'se' | 's' | 'sw' | 'w';

/** The corners and the middles of the sides of a box in the node, on the canvas. */
export function getResizeHandles(
  node: DesignNode,
  graph: DesignTree,
  box: Partial<Rect> = {},
): Record<ResizeHandle, Point> {
  const { x = 0, y = 0, width = node.width, height = node.height } = box;
  const matrix = getWorldMatrix(node, graph);
  const at = (across: number, down: number) =>
    Matrix2D.mapPoint(matrix, { x: x + width * across, y: y + height * down });
  return {
    nw: at(0, 0),
    n: at(0.5, 0),
    ne: at(1, 0),
    e: at(1, 0.5),
    se: at(1, 1),
    s: at(0.5, 1),
    sw: at(0, 1),
    w: at(0, 0.5),
  };
}

function parentOf({ parentId }: DesignNode, graph: DesignTree): DesignNode | undefined {
  return parentId === null ? undefined : graph.nodes.get(parentId);
}

function cornersThrough(matrix: Matrix, { width, height }: DesignNode): Point[] {
  return rectCorners({ x: 0, y: 0, width, height }).map((corner) => Matrix2D.mapPoint(matrix, corner));
}

function boxOf(points: readonly Point[]): Rect {
  const bounds = boundsOfPoints(points);
  return bounds ? boundsToRect(bounds) : { x: 0, y: 0, width: 0, height: 0 };
}
