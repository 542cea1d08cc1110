import { clamp } from '#basics';
import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import type { CanvasField } from './CanvasField';

/** Renames a layer where its name stands. A name of nothing but spaces changes nothing. */
export function nameField(editor: Editor, { id, name }: DesignNode): CanvasField {
  return {
    kind: 'name',
    text: name,
    place() {
      const { zoom, panX, panY } = editor.state;
      const { x, y } = editor.graph.getAbsolutePosition(id);
      const width = (editor.getNode(id)?.width ?? 0) * zoom;
      return {
        x: Math.max(8, x * zoom + panX),
        y: Math.max(8, y * zoom + panY - 26),
        width: clamp(width, 88, 260),
      };
    },
    change() {},
    commit(text) {
      const next = text.trim();
      const current = editor.getNode(id)?.name;
      if (current !== undefined && next && next !== current)
        editor.updateNodeWithUndo(id, { name: next }, 'Rename layer');
    },
    cancel() {},
  };
}
