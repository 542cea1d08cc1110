import type { Editor } from '#design/editor';
import { labelAt, selectedAround, shapeAt } from '../hits/selectionHits';

/** The menu is for the layer under the pointer, or for all that are selected when it lies in one of them. */
export function selectForMenu(editor: Editor, canvas: HTMLElement, event: MouseEvent): void {
  const { clientX, clientY, button } = event;
  const { state } = editor;
  // The menu key opens it somewhere on the canvas.
  if (button < 0 && state.selectedIds.size) return;
  const { left, top } = canvas.getBoundingClientRect();
  const isFinger = 'pointerType' in event && event.pointerType === 'touch';
  const point = { ...editor.screenToCanvas(clientX - left, clientY - top), isFinger };
  const node = labelAt(editor, point) ?? shapeAt(editor, point);
  // A press would reach into a selected card or instance; the menu is for the whole of it.
  if (node && !state.selectedIds.has(node.id) && !selectedAround(editor, node)) editor.select([node.id]);
}
