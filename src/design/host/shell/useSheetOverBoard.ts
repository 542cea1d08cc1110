import { useEffect } from 'react';
import type { Editor } from '#design/editor';
import type { DesignShell } from './createDesignShell';

/** Pixels around it. */
const room = 24;

/** On a phone an open panel covers the lower half of the canvas; what is selected moves to where it can be seen, and back at the end. */
export function useSheetOverBoard(shell: DesignShell, editor: Editor | null, isPanelOpen: boolean): void {
  useEffect(() => {
    const isCovered = isPanelOpen && matchMedia('(width < 900px)').matches;
    shell.coverBoard(isCovered);
    if (!editor || !isCovered) return;
    const before = editor.state;
    const reveal = () => {
      // What is touched on the canvas stays under the finger.
      if (!(document.activeElement instanceof HTMLCanvasElement))
        editor.keepNodesInView([...editor.state.selectedIds], room);
    };
    reveal();
    const opened = editor.state;
    const stop = editor.onEditorEvent('selection:changed', reveal);
    return () => {
      stop();
      const { panX, panY, zoom } = editor.state;
      const isUntouched = panX === opened.panX && panY === opened.panY && zoom === before.zoom;
      if (isUntouched) editor.pan(before.panX - panX, before.panY - panY);
    };
  }, [shell, editor, isPanelOpen]);
}
