/*
 * Selects layers by a rectangle pulled from the press. The press fixes the container and which
 * selected layers are kept; each move then builds the whole selection anew. Only selection and
 * marquee change, so cancel just puts the earlier selection back.
 */
import type { Editor } from '#design/editor';
import { type DesignNode, getAxisAlignedWorldBounds, type Rect, rectHolds, rectsOverlap } from '#design/scene';
import { addsToSelection } from '../hits/selectionHits';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** Selects what a rectangle touches, among the layers of one container; with Shift besides what is selected already. */
export function startMarquee(editor: Editor, start: CanvasPointer): CanvasDrag {
  const { graph } = editor;
  const { selectedIds, currentPageId } = editor.state;
  const container = graph.hitTestOpenContainer(start.x, start.y, currentPageId);
  let area: Rect = { x: start.x, y: start.y, width: 0, height: 0 };
  // The first move ends this for good, even if the pointer comes back to its start.
  let isClick = true;
  const isAdding = addsToSelection(editor, start);
  const kept = isAdding ? [...selectedIds] : [];
  if (!isAdding) editor.clearSelection();

  const isTaken = (node: DesignNode) => {
    const box = getAxisAlignedWorldBounds(node, graph);
    // A frame full of layers would be taken whenever one means something in it.
    return !container && graph.isOpenContainer(node.id) ? rectHolds(area, box) : rectsOverlap(area, box);
  };

  return {
    scrolls: true,
    move({ x, y }) {
      isClick = false;
      // Pulled from 50, 50 to 20, 80, the area starts at 20, 50 with sides of 30.
      area = {
        x: Math.min(x, start.x),
        y: Math.min(y, start.y),
        width: Math.abs(x - start.x),
        height: Math.abs(y - start.y),
      };
      const layers = graph.getChildren(container?.id ?? editor.state.enteredContainerId ?? currentPageId);
      const taken = layers.filter((node) => node.visible && !node.locked && isTaken(node)).map(({ id }) => id);
      // Layers that the area has left drop out again unless they were kept; the set removes those
      // that are both kept and taken.
      editor.select([...new Set([...kept, ...taken])]);
      editor.setMarquee(area);
    },
    commit() {
      // A press inside a section selects the section itself if nothing was pulled.
      if (isClick && container?.type === 'SECTION') editor.select([container.id], isAdding);
      editor.setMarquee(null);
    },
    cancel() {
      editor.setMarquee(null);
      editor.select([...selectedIds]);
    },
  };
}
