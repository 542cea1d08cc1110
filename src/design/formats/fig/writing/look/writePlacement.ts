/*
 * Decides whether a node's record can keep the size and matrix that it was read with. Either one
 * is reused while it still describes the node closely enough, and is otherwise taken from the
 * node's present box and local matrix.
 */
import { type AffineTransform, type DesignNode, getLocalMatrix, type Point } from '#design/scene';
import { figTransformToPlacement } from '../../reading/figTransformToPlacement';
import type * as Fig from '../../schema/FigRecords';

/** A node's box, as its record had it where nothing has moved it since. */
export function writePlacement(node: DesignNode): Required<Pick<Fig.NodeChange, 'size' | 'transform'>> {
  const { rawSize, rawTransform } = node.source.fig;
  const size = rawSize && !isResized(node, rawSize) ? rawSize : { x: node.width, y: node.height };
  // Where a turned layer's corner lies follows from its size.
  const read = rawTransform && figTransformToPlacement({ size, transform: rawTransform }, node.type);
  // With no rawTransform there is nothing to compare, so the matrix is computed.
  const isThere =
    read &&
    (['x', 'y', 'rotation'] as const).every((field) => isNear(read[field], node[field])) &&
    read.flipX === node.flipX &&
    read.flipY === node.flipY;
  return { size, transform: isThere ? rawTransform : computeExportTransform(node) };
}

function isResized({ width, height }: DesignNode, size: Point): boolean {
  return !isNear(size.x, width) || !isNear(size.y, height);
}

/**
 * A width of 100.0004 still counts as 100 and keeps the file's number; 100.002 doesn't.
 */
const isNear = (a: number, b: number) => Math.abs(a - b) < 0.001;

function computeExportTransform(node: DesignNode): AffineTransform {
  const [m00, m01, m02, m10, m11, m12] = getLocalMatrix(node);
  return { m00, m01, m02, m10, m11, m12 };
}
