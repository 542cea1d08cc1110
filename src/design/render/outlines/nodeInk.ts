import type { Bounds, DesignNode } from '#design/scene';
import type { TextScene } from '../core/DrawContext';
import { combinedInk } from '../nodes/drawBooleanOperation';
import { textInk } from '../text/textInk';

/** The box around what a text or a combined shape draws; null for all other nodes, which draw what they and their children say. */
export function nodeInk(scene: TextScene, node: DesignNode): Bounds | null {
  return node.type === 'BOOLEAN_OPERATION' ? combinedInk(scene, node) : textInk(scene, node);
}
