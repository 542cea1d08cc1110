import { type Matrix, Matrix2D } from '#basics';
import type { DesignNode } from '../nodes/DesignNode';
import { getLocalMatrix, isFlatLine, type TRANSFORM_FIELDS } from './localMatrix';

/**
 * The placement that gives the node the wanted world matrix under its parent; null when the parent's matrix leads nowhere back. The node
 * keeps its horizontal flip, so that any other mirroring becomes a vertical one, which a line without height has no need of. Scale and shear are
 * dropped.
 */
export function decomposeMatrix(
  node: DesignNode,
  worldMatrix: Matrix,
  parentWorldMatrix: Matrix,
): Pick<DesignNode, (typeof TRANSFORM_FIELDS)[number]> | null {
  const toParent = Matrix2D.invert(parentWorldMatrix);
  if (!toParent) return null;
  const [a, b, x, d, e, y] = Matrix2D.multiply(toParent, worldMatrix);
  const across = node.flipX ? -1 : 1;
  const down = isFlatLine(node) ? 1 : a * e - b * d < 0 ? -across : across;
  const angle = (Math.atan2(down * d, across * a) * 180) / Math.PI;
  const turn = { rotation: Math.abs(angle) < 1e-9 ? 0 : angle, flipX: across < 0, flipY: down < 0 };
  const { type, width, height } = node;
  const [, , turnedX, , , turnedY] = getLocalMatrix({ type, width, height, x: 0, y: 0, ...turn });
  return { x: x - turnedX, y: y - turnedY, ...turn };
}
