import { useEffect, useReducer } from 'react';
import type { Editor } from '#design/editor';

/** Draws a component anew when something changes in the design: at once, and then at most twelve times a second. */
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
      pause = setTimeout(() => {
        pause = undefined;
        if (hasMore) soon();
      }, 80);
    };
    const endings = (['render:requested', 'repaint:requested', 'selection:changed', 'tool:changed'] as const).map(
      (event) => editor.onEditorEvent(event, soon),
    );
    return () => {
      clearTimeout(pause);
      for (const end of endings) end();
    };
  }, [editor]);
}
