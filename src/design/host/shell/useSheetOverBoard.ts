import { useEffect } from 'react';
import type { Editor } from '#design/editor';
import type { DesignShell } from './createDesignShell';

/** Pixels around it, in which the tools lie above. */
const room = 80;

/** On a phone an open panel covers the lower half of the canvas; what is selected moves to where it can be seen. */
export function useSheetOverBoard(shell: DesignShell, editor: Editor | null, isPanelOpen: boolean): void {
  useEffect(() => {
    const isCovered = isPanelOpen && matchMedia('(width < 900px)').matches;
    shell.coverBoard(isCovered);
    if (!editor || !isCovered) return;
    const reveal = () => {
      // What is touched on the canvas stays under the finger.
      if (!(document.activeElement instanceof HTMLCanvasElement))
        editor.keepNodesInView([...editor.state.selectedIds], room);
    };
    reveal();
    return editor.onEditorEvent('selection:changed', reveal);
  }, [shell, editor, isPanelOpen]);
}
