import type { Size } from '../geometry/Rect';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { isDrawnByOutline } from '../nodes/isDrawnByOutline';
import type { GeometrySnapshot } from './geometrySnapshot';
import { scaleNodeGeometry } from './scaleNodeGeometry';

/** The outlines that a layer draws, so that they fill the size that the changes give it. Changes may bring their own. */
export function outlineAtSize(node: DesignNode, changes: NodeChanges): NodeChanges {
  if (!isDrawnByOutline(node)) return {};
  if (changes.vectorNetwork || changes.fillGeometry) return {};
  const { width = node.width, height = node.height } = changes;
  // A flat one is stretched along its line alone.
  const [oldWidth, newWidth] = node.width ? [node.width, width] : [1, 1];
  const [oldHeight, newHeight] = node.height ? [node.height, height] : [1, 1];
  return scaleNodeGeometry(node, oldWidth, oldHeight, newWidth, newHeight);
}

/** All that a layer draws, stretched from how it was to another size. */
export function geometryAtSize(node: DesignNode, old: GeometrySnapshot, { width, height }: Size): NodeChanges {
  return old.width > 0 && old.height > 0
    ? scaleNodeGeometry({ ...old, type: node.type }, old.width, old.height, width, height)
    : outlineAtSize({ ...node, ...old }, { width, height });
}
