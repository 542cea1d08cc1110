import type { Editor } from '#design/editor';
import { labelAt } from '../hits/selectionHits';

/** The menu is for the layer under the pointer, or for all that are selected when it is one of them. */
export function selectForMenu(editor: Editor, canvas: HTMLElement, { clientX, clientY, button }: MouseEvent): void {
  // The menu key opens it somewhere on the canvas.
  if (button < 0 && editor.state.selectedIds.size) return;
  const { left, top } = canvas.getBoundingClientRect();
  const { x, y } = editor.screenToCanvas(clientX - left, clientY - top);
  const node = labelAt(editor, { x, y }) ?? editor.hitTestAtPoint(x, y);
  if (node && !editor.state.selectedIds.has(node.id)) editor.select([node.id]);
}
