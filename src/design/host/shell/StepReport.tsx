import { useCallback } from 'react';
import type { Editor } from '#design/editor';
import { translate } from '#platform';
import { SpokenReport } from '#platform/ui';

/** Tells those who hear the page what came of a step: the others see it on the canvas. */
export function StepReport({ editor }: { readonly editor: Editor }) {
  const follow = useCallback((tell: (text: string) => void) => followSteps(editor, tell), [editor]);
  return <SpokenReport follow={follow} />;
}

function followSteps(editor: Editor, tell: (text: string) => void): () => void {
  const { undo } = editor;
  const created = new Set<string>();
  let hasDeleted = false;
  let undone = [...undo.redoStack];

  function tellOfStep(): void {
    const { undoStack, redoStack } = undo;
    const [first] = editor.graph.getNodes(created);
    if (redoStack.length > undone.length) tell(translate('Отменено'));
    else if (undone.length && undone.at(-1) === undoStack.at(-1)) tell(translate('Возвращено'));
    else if (first) tell(translate('Добавлено: {name}', { name: first.name }));
    else if (hasDeleted) tell(translate('Удалено'));
    created.clear();
    hasDeleted = false;
    undone = [...redoStack];
  }

  const endings = [
    editor.onEditorEvent('node:created', ({ id }) => {
      // Pages of files get their layers when somebody opens them.
      if (!editor.graph.isApplyingImportedState) created.add(id);
    }),
    // What was drawn and let go of is no loss.
    editor.onEditorEvent('node:deleted', (id) => {
      if (!created.delete(id)) hasDeleted = true;
    }),
    editor.onEditorEvent('history:changed', tellOfStep),
  ];
  return () => {
    for (const end of endings) end();
  };
}
