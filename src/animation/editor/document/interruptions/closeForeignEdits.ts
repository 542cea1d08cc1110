import { beginSessionAction } from '../../collaboration/beginSessionAction';
import type { Editor } from '../../Editor';
import type { OpenEdits } from '../../OpenEdits';
import { leaveField } from './leaveField';

/** Closes the open edits of all panels but the one in which the pointer goes down. What never edits the project has `data-edits="nothing"`. */
export function closeForeignEdits(editor: Editor, { target }: PointerEvent): void {
  const { openEdits, document } = editor;
  const isIn = (place: string) => (target as Element | null)?.closest(`[data-edits="${place}"]`);
  leaveField(target as Element | null);
  if (openEdits.keys) document.endEditorGestures();
  if (!isIn('nothing')) beginSessionAction(editor);
  for (const [kind, close] of endings) if (openEdits[kind] && !isIn(kind)) close(editor);
}

const endings: readonly (readonly [keyof OpenEdits, (editor: Editor) => void])[] = [
  ['canvas', ({ canvas }) => canvas.cancelCanvasGesture()],
  ['graph', ({ graph }) => graph.cancelGraphEdit()],
  ['fill', ({ values }) => values.revertFillPreview()],
  ['pad', ({ values }) => values.revertValuePad()],
];
