import type { Editor, EditorTool } from '#design/editor';
import { editsSingleCorner, shapeHandleValueText } from '#design/render';
import type { CanvasPointer } from '../drags/CanvasDrag';
import { shapeHandleAt } from '../drags/startShapeHandle';
import { handleAt, labelAt, reachesDeep } from '../hits/selectionHits';
import { resizeCursor, rotateCursor } from './cursors';

/** Shows what a press would do: by the cursor, by the outline of the layer there, and by the handles of shapes. */
export function createHover(canvas: HTMLElement, editor: Editor) {
  function showCursor(cursor: string | null): void {
    canvas.style.cursor = cursor ?? toolCursors[editor.state.activeTool] ?? 'crosshair';
  }

  return {
    /** The tool's own cursor without one. */
    showCursor,
    follow(pointer: CanvasPointer): void {
      const { activeTool, selectedIds, editingTextId } = editor.state;
      if (activeTool !== 'SELECT' || editingTextId) return;
      const shape = shapeHandleAt(editor, pointer);
      editor.setShapeHandleHover(
        shape && {
          nodeId: shape.node.id,
          single: editsSingleCorner(shape.node, pointer.alt),
          handle: shape.handle,
          label: shapeHandleValueText(shape.node, shape.handle),
          pointer: pointer.screen,
        },
      );
      const hit = shape ? null : handleAt(editor, pointer);
      const turn = hit?.handle.kind === 'rotate' ? rotateCursor : resizeCursor;
      showCursor(hit && turn(hit.angle));
      const isDeep = reachesDeep(pointer);
      const node = labelAt(editor, pointer) ?? editor.hitTestAtPoint(pointer.x, pointer.y, isDeep);
      editor.setHoveredNode(node && !selectedIds.has(node.id) ? node.id : null);
      const measures = pointer.alt && selectedIds.size > 0;
      editor.setMeasurementMode(measures ? (isDeep ? 'deep' : 'shallow') : 'off');
    },
    leave(): void {
      editor.setHoveredNode(null);
      editor.setShapeHandleHover(null);
      editor.setMeasurementMode('off');
    },
  };
}

const toolCursors: Partial<Record<EditorTool, string>> = { SELECT: 'default', HAND: 'grab', TEXT: 'text' };
