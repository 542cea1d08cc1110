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
  const place = openText(editor, id, point);
  if (!place) return;
  const { textEditor } = editor.textEditing;
  const { firstCharacter } = place.letter ?? {};
  if (firstCharacter === undefined) textEditor.selectWordAt(place.x, place.y);
  else textEditor.selectWord(firstCharacter);
  editor.textSelectionChanged();
}

/** The same with the caret there, before or behind the letter that was seen, whichever is nearer. */
export function typeInTextAt(editor: Editor, id: string, point: Point): void {
  const place = openText(editor, id, point);
  if (!place) return;
  const { textEditor } = editor.textEditing;
  const { x = 0, y = 0, fontSize = 0, advance = fontSize / 2, scaleX = 1, firstCharacter } = place.letter ?? {};
  // Empty lines have no letters.
  const isBeside = Math.abs(place.y - (y - fontSize / 3)) > fontSize;
  if (firstCharacter === undefined || isBeside) textEditor.setCursorAt(place.x, place.y);
  else {
    textEditor.select(firstCharacter);
    if (place.x > x + (advance * scaleX) / 2) textEditor.select(textEditor.nextPlace(1));
  }
  editor.textSelectionChanged();
}

/** The point in the text's own space, and the letter of its file there; null if it can't be typed in. */
function openText(editor: Editor, id: string, point: Point) {
  editor.select([id]);
  editor.textEditing.startTextEditing(id);
  const node = editor.getNode(id);
  const place = placeInText(editor, point, true);
  return editor.state.editingTextId === id && node && place ? { ...place, letter: letterAt(node, place) } : null;
}
