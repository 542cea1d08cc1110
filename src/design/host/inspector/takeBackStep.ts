import type { Editor } from '#design/editor';

/** Takes the last step back if it came under this key: it is still that of the control which has made it. */
export function takeBackStep({ undo, undoAction }: Editor, key: string): void {
  if (undo.peekUndo()?.coalesceKey === key) undoAction();
}
