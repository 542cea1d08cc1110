import { useEffect, useReducer } from 'react';
import type { Editor } from '#design/editor';
import { listen } from '#platform';

/**
 * Draws a component anew when something changes in the design: at once, and then at most twelve times a second. Whatever is pressed or entered
 * meanwhile is drawn before that, or it would still be meant for the layers that were selected earlier.
 */
export function useEditorRefresh(editor: Editor | null): void {
  const [, refresh] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!editor) return;
    let pause: ReturnType<typeof setTimeout> | undefined;
    let hasMore = false;
    const soon = () => {
      hasMore = pause !== undefined;
      if (hasMore) return;
      refresh();
      pause = setTimeout(endPause, 80);
    };
    const endPause = () => {
      clearTimeout(pause);
      pause = undefined;
      if (hasMore) soon();
    };
    const endings = [
      ...(['render:requested', 'repaint:requested', 'selection:changed', 'tool:changed'] as const).map((event) =>
        editor.onEditorEvent(event, soon),
      ),
      listen(window, { pointerdown: endPause, focusin: endPause }, true),
    ];
    return () => {
      clearTimeout(pause);
      for (const end of endings) end();
    };
  }, [editor]);
}
