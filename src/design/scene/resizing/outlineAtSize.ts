import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { scaleNodeGeometry } from './scaleNodeGeometry';

/** What a vector draws, so that it fills the size that the changes give it, with lines as thick as before. Changes may bring their own. */
export function outlineAtSize(node: DesignNode, changes: NodeChanges): NodeChanges {
  if (node.type !== 'VECTOR' && node.type !== 'BOOLEAN_OPERATION') return {};
  if (changes.vectorNetwork || changes.fillGeometry) return {};
  const { width = node.width, height = node.height } = changes;
  const { strokes: _strokes, ...outline } = scaleNodeGeometry(node, node.width, node.height, width, height);
  return outline;
}
