import type { Editor } from '#design/editor';
import { labelAt } from '../hits/selectionHits';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** The handle that turns stands beside its layer, often over another one. A click there means that one, and turns nothing. */
export function turnOrSelect(editor: Editor, start: CanvasPointer, turning: CanvasDrag): CanvasDrag {
  let hasMoved = false;
  return {
    ...turning,
    move(pointer) {
      hasMoved ||= Math.hypot(pointer.screen.x - start.screen.x, pointer.screen.y - start.screen.y) >= 3;
      if (hasMoved) turning.move(pointer);
    },
    commit() {
      turning.commit();
      if (hasMoved) return;
      const below = labelAt(editor, start) ?? editor.hitTestAtPoint(start.x, start.y);
      const isAround = [...editor.state.selectedIds].some((id) => below && editor.graph.isDescendant(id, below.id));
      if (below && !isAround) editor.select([below.id]);
    },
  };
}
