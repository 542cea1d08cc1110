import type { Editor } from '#design/editor';
import { letterAt } from '#design/render';
import { getNodeSpace, type Point } from '#design/scene';
import type { CanvasDrag, CanvasPointer } from './CanvasDrag';

/** Puts the caret into the edited text, and selects letters on the way. The second press takes a word and the third all. */
export function startTextSelection(editor: Editor, start: CanvasPointer, clicks: number): CanvasDrag | null {
  const { textEditor } = editor.textEditing;
  const place = placeInText(editor, start);
  if (!place) return null;
  if (clicks > 2) textEditor.selectAll();
  else if (clicks === 2) textEditor.selectWordAt(place.x, place.y);
  else textEditor.setCursorAt(place.x, place.y, start.shift);
  editor.textSelectionChanged();
  return {
    move(pointer) {
      const { x, y } = placeInText(editor, pointer, true) ?? place;
      textEditor.setCursorAt(x, y, true);
      editor.textSelectionChanged();
    },
    commit() {},
    cancel() {},
  };
}

/** In the edited text's own space; null beside its box. */
function placeInText(editor: Editor, point: Point, isAnywhere = false): Point | null {
  const node = editor.getNode(editor.state.editingTextId ?? '');
  const own = node && getNodeSpace(editor.graph).toLocal(node, point);
  const isInside = own && own.x >= 0 && own.x <= node.width && own.y >= 0 && own.y <= node.height;
  return own && (isInside || isAnywhere) ? own : null;
}

/** Begins to type in a text, with the word selected that was seen under the pointer: from now on its letters may lie elsewhere. */
export function editTextAt(editor: Editor, id: string, point: Point): void {
  editor.select([id]);
  editor.textEditing.startTextEditing(id);
  const node = editor.getNode(id);
  const place = placeInText(editor, point, true);
  if (editor.state.editingTextId !== id || !node || !place) return;
  const { textEditor } = editor.textEditing;
  const letter = letterAt(node, place);
  if (letter === undefined) textEditor.selectWordAt(place.x, place.y);
  else textEditor.selectWord(letter);
  editor.textSelectionChanged();
}
