import { useEffect } from 'react';
import { isDeepEqual } from '#basics';
import type { Editor } from '#design/editor';
import { boundsInNodeSpace, type Rect } from '#design/scene';
import { listen } from '#platform';
import type { DesignShell } from './createDesignShell';
import { isPhoneLayout } from './phoneLayout';

/** Pixels around it. */
const room = 24;

/**
 * On a phone an open panel covers half of the canvas. What is selected moves to where it can be seen, also when it grows, and back at the end
 * unless somebody has moved the board meanwhile.
 */
export function useSheetOverBoard(shell: DesignShell, editor: Editor | null, isPanelOpen: boolean): void {
  useEffect(() => {
    const isCovered = isPanelOpen && isPhoneLayout();
    shell.coverBoard(isCovered);
    if (!editor || !isCovered) return;
    const before = editor.state;
    const boxBefore = selectedBox(editor);
    let settled = before;
    const isUntouched = () => viewFields.every((field) => editor.state[field] === settled[field]);
    const reveal = () => {
      // What is touched on the canvas stays under the finger.
      if (document.activeElement instanceof HTMLCanvasElement) return;
      const isOurs = isUntouched();
      editor.keepNodesInView([...editor.state.selectedIds], room);
      if (isOurs) settled = editor.state;
    };
    reveal();
    // A phone that is turned has the panel elsewhere, and a frame later the board its new size.
    const revealTurned = () => requestAnimationFrame(() => requestAnimationFrame(reveal));
    const endings = [
      listen(window, { resize: revealTurned }),
      editor.onEditorEvent('selection:changed', reveal),
      editor.onEditorEvent('history:changed', reveal),
    ];
    return () => {
      for (const end of endings) end();
      shell.coverBoard(false);
      if (!isUntouched()) return;
      editor.setZoomAroundPoint(before.zoom, 0, 0);
      editor.pan(before.panX - editor.state.panX, before.panY - editor.state.panY);
      // Whoever went on to another layer meanwhile, or made this one larger, stays with it.
      if (!isDeepEqual(selectedBox(editor), boxBefore)) editor.keepNodesInView([...editor.state.selectedIds], room);
    };
  }, [shell, editor, isPanelOpen]);
}

function selectedBox({ graph, state }: Editor): Rect {
  return boundsInNodeSpace(graph.getNodes(state.selectedIds), graph.rootId, graph);
}

const viewFields = ['panX', 'panY', 'zoom'] as const;
