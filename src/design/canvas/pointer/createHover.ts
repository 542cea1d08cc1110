import type { Editor } from '#design/editor';
import type { CanvasPointer } from '../drags/CanvasDrag';
import { guideCursors, rulerAt } from '../drags/startGuide';
import { isOnFirstVertex, vertexPlace } from '../drags/startPenDrag';
import { shapeHandleAt, showShapeHandles } from '../drags/startShapeHandle';
import { autoLayoutHitAt } from '../hits/autoLayoutHits';
import { labelAt, reachesDeep } from '../hits/selectionHits';
import { gripAt } from './gripAt';
import { toolsInHand } from './toolsInHand';

/** Shows what a press would do: by the cursor, by the outline of the layer there, and by handles, gaps and guides. */
export function createHover(canvas: HTMLElement, editor: Editor) {
  let last: CanvasPointer | null = null;

  function showCursor(cursor: string | null): void {
    canvas.style.cursor = cursor ?? toolsInHand[editor.state.activeTool].cursor;
  }

  function clear(): void {
    editor.setHoveredNode(null);
    editor.setHoveredGuide(null);
    editor.setShapeHandleHover(null);
    editor.setAutoLayoutHover(null);
    editor.setMeasurementMode('off');
  }

  /** Where the pen's path would lead with a press. */
  function showNextLine(pointer: CanvasPointer): void {
    const { x, y } = pointer.shift ? vertexPlace(editor, pointer) : pointer;
    editor.store.setState({ penCursorX: x, penCursorY: y });
    editor.penSetClosingToFirst(isOnFirstVertex(editor, pointer));
    editor.requestRepaint();
  }

  function follow(pointer: CanvasPointer): void {
    last = pointer;
    const { activeTool, selectedIds, editingTextId, penState, play } = editor.state;
    if (activeTool === 'PEN' && penState) showNextLine(pointer);
    const ruler = rulerAt(editor, pointer);
    if (ruler || activeTool !== 'SELECT' || editingTextId || penState || play) {
      clear();
      const isInText = editingTextId !== null && editor.graph.isPointInNode(editingTextId, pointer.x, pointer.y);
      showCursor(ruler ? guideCursors[ruler] : isInText ? 'text' : null);
      return;
    }
    const isDeep = reachesDeep(pointer);
    const measures = pointer.alt && selectedIds.size > 0;
    editor.setMeasurementMode(measures ? (isDeep ? 'deep' : 'shallow') : 'off');
    editor.setAutoLayoutHover(measures ? null : autoLayoutHitAt(editor, pointer));
    showShapeHandles(editor, shapeHandleAt(editor, pointer), pointer);
    const grip = gripAt(editor, pointer);
    editor.setHoveredGuide(grip?.guide ?? null);
    showCursor(grip?.cursor ?? null);
    const node = grip?.guide
      ? null
      : (labelAt(editor, pointer) ??
        editor.hitTestAtPoint(pointer.x, pointer.y, isDeep) ??
        (measures ? frameAt(editor, pointer) : null));
    editor.setHoveredNode(node && !selectedIds.has(node.id) ? node.id : null);
  }

  return {
    /** The tool's own cursor without one. */
    showCursor,
    follow,
    /** A finger has left the canvas: what it can drag next stays to be seen. */
    lift(pointer: CanvasPointer): void {
      const shape = editor.state.activeTool === 'SELECT' && !editor.state.editingTextId;
      showShapeHandles(editor, shape ? shapeHandleAt(editor, pointer) : null, pointer);
    },
    /** Other keys are held now, and the pointer is where it was. */
    holdKeys({ altKey: alt, ctrlKey: control, metaKey: meta, shiftKey: shift }: KeyboardEvent): void {
      if (last) follow({ ...last, alt, control, meta, shift });
    },
    /** The view has moved below the pointer. */
    moveView(): void {
      if (last) follow({ ...last, ...editor.screenToCanvas(last.screen.x, last.screen.y) });
    },
    leave(): void {
      last = null;
      clear();
    },
  };
}

/** The one whose bare ground lies there: distances are measured to its edges, too. */
function frameAt({ graph, state }: Editor, { x, y }: CanvasPointer) {
  return graph.hitTestOpenContainer(x, y, state.enteredContainerId ?? state.currentPageId);
}
