import { useEffect, useReducer } from 'react';
import type { Editor } from '#design/editor';

/** Draws a component anew after something has changed in the design, at most twelve times a second. */
export function useEditorRefresh(editor: Editor | null): void {
  const [, refresh] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!editor) return;
    let pause: ReturnType<typeof setTimeout> | undefined;
    const soon = () => {
      pause ??= setTimeout(() => {
        pause = undefined;
        refresh();
      }, 80);
    };
    const endings = (['render:requested', 'repaint:requested', 'selection:changed'] as const).map((event) =>
      editor.onEditorEvent(event, soon),
    );
    return () => {
      clearTimeout(pause);
      for (const end of endings) end();
    };
  }, [editor]);
}
