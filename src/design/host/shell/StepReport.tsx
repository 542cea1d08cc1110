import { useEffect, useState } from 'react';
import type { Editor } from '#design/editor';
import { translate } from '#platform';

/** Tells those who hear the page what came of a step: the others see it on the canvas. */
export function StepReport({ editor }: { readonly editor: Editor }) {
  const [{ count, text }, setReport] = useState({ count: 0, text: '' });
  useEffect(() => followSteps(editor, (text) => setReport(({ count }) => ({ count: count + 1, text }))), [editor]);
  return (
    <div aria-live="polite" className="unseen">
      {/* The same words are only said again when they are new on the page. */}
      <span key={count}>{text}</span>
    </div>
  );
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
