import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import { addsToSelection, labelAt, shapeAt } from '../hits/selectionHits';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** The handles of a layer reach out of it, often over another one. A click there means that one, and neither turns nor resizes anything. */
export function dragOrSelect(editor: Editor, start: CanvasPointer, drag: CanvasDrag): CanvasDrag {
  const beside = layerBesideSelection(editor, start);
  let hasMoved = false;
  return {
    ...drag,
    move(pointer) {
      hasMoved = true;
      drag.move(pointer);
    },
    commit() {
      drag.commit();
      if (!hasMoved && beside) editor.select([beside.id], addsToSelection(editor, start));
    },
  };
}

/** What a click selects there if another layer lies below it than a selected one or what that lies in. */
function layerBesideSelection(editor: Editor, point: CanvasPointer): DesignNode | null {
  const { graph, state } = editor;
  const { x, y } = point;
  const label = labelAt(editor, point);
  const below = label ?? shapeAt(editor, point, true);
  const isOwn = (id: string) =>
    id === below?.id || (below && graph.isDescendant(id, below.id)) || graph.isPointInNode(id, x, y);
  if (!below || [...state.selectedIds].some(isOwn)) return null;
  return label ?? shapeAt(editor, point) ?? below;
}
