/*
 * Supplies the field that renames a layer. Typing alone leaves the layer as it is; only commit
 * writes.
 */
import { clamp } from '#basics';
import type { Editor } from '#design/editor';
import { labelFrame } from '#design/render';
import { type DesignNode, getNodeSpace } from '#design/scene';
import type { CanvasField } from './CanvasField';

/** Renames a layer where its name stands. A name of nothing but spaces changes nothing. */
export function nameField(editor: Editor, node: DesignNode): CanvasField {
  const { id, name } = node;
  return {
    kind: 'name',
    text: name,
    place() {
      const { zoom, panX, panY } = editor.state;
      // The layer is looked up on each call, so the field follows its present label; the given
      // node serves if none is found.
      const { x, y, width } = labelFrame(editor.getNode(id) ?? node, getNodeSpace(editor.graph));
      return {
        x: Math.max(8, x * zoom + panX),
        y: Math.max(8, y * zoom + panY - 26),
        width: clamp(width * zoom, 88, 260),
      };
    },
    change() {},
    commit(text) {
      // Trimming only decides here: renameNode gets the text with its outer spaces.
      if (text.trim()) editor.recordStep('Rename layer', () => editor.renameNode(id, text));
    },
    cancel() {},
  };
}
