import type { Editor } from '#design/editor';
import type { DesignNode, Point } from '#design/scene';
import { boxTypes, labelAt, selectedAround, shapeAt } from '../hits/selectionHits';

/**
 * The menu is for the layer under the pointer, or for all that are selected when it lies in one of them. On the ground of a frame it is for that, unless
 * something in it is selected. A key opens it somewhere on the canvas, for what is selected.
 */
export function selectForMenu(editor: Editor, canvas: HTMLElement, event: MouseEvent, isByKey: boolean): void {
  const { clientX, clientY } = event;
  const { graph, state } = editor;
  if (isByKey && state.selectedIds.size) return;
  const { left, top } = canvas.getBoundingClientRect();
  const isFinger = 'pointerType' in event && event.pointerType === 'touch';
  const point = { ...editor.screenToCanvas(clientX - left, clientY - top), isFinger };
  const node = labelAt(editor, point) ?? shapeAt(editor, point);
  // A press would reach into a selected card or instance; the menu is for the whole of it.
  if (node) {
    if (!state.selectedIds.has(node.id) && !selectedAround(editor, node)) editor.select([node.id]);
    return;
  }
  const ground = besideEntered(editor, point) ?? groundAt(editor, point);
  const isAround = (id: string) => id === ground?.id || graph.isDescendant(id, ground?.id ?? '');
  if (ground && ![...state.selectedIds].some(isAround)) editor.select([ground.id]);
}

/** Whoever has entered a container also points at what lies outside. */
function besideEntered({ graph, state }: Editor, { x, y }: Point): DesignNode | null {
  const { enteredContainerId, currentPageId, selectedIds } = state;
  return enteredContainerId ? graph.hitTestSelectable(x, y, currentPageId, selectedIds) : null;
}

/** The innermost frame or section whose box lies there, though it may show nothing of its own. What clicks don't go through counts as a whole. */
function groundAt({ graph, state }: Editor, { x, y }: Point): DesignNode | undefined {
  let ground: DesignNode | undefined;
  const isThere = (node: DesignNode) =>
    boxTypes.has(node.type) && node.visible && !node.internalOnly && graph.isPointInNode(node.id, x, y);
  do {
    const inner = graph.getChildren(ground?.id ?? state.currentPageId).findLast(isThere);
    if (!inner) break;
    ground = inner;
  } while (graph.isOpenContainer(ground.id));
  return ground;
}
