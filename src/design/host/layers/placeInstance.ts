import { Matrix2D } from '#basics';
import { creationParentAt } from '#design/canvas';
import type { Editor } from '#design/editor';
import { containerWorldMatrix, type DesignNode, isRowOrColumn, type SceneGraph } from '#design/scene';

/**
 * Puts an instance into the frame that is chosen, below the chosen layer; without one, beside the component,
 * or in the middle of the view if that is on another page. Answers with its id.
 */
export function placeInstance(editor: Editor, componentId: string): string | null {
  const { graph, state } = editor;
  const component = graph.getNode(componentId);
  if (!component) return null;
  const beside = () =>
    graph.pageOf(componentId) === state.currentPageId
      ? editor.createInstanceFromComponent(componentId, undefined, undefined, frameBeside(graph, component)?.id)
      : placeInView(editor, component);
  const holder = graph.getNode(editor.getInsertionParent());
  if (!holder || holder.type === 'CANVAS' || isInComponent(graph, holder)) return beside();
  const { width, height } = component;
  const [above] = graph.getNodes(state.selectedIds).filter(({ parentId }) => parentId === holder.id);
  const place =
    !above || isRowOrColumn(holder)
      ? { x: (holder.width - width) / 2, y: (holder.height - height) / 2 }
      : above.y + above.height + gap + height <= holder.height
        ? { x: above.x, y: above.y + above.height + gap }
        : { x: above.x + gap, y: above.y + gap };
  return (
    editor.createInstanceFromComponent(componentId, Math.round(place.x), Math.round(place.y), holder.id) ?? beside()
  );
}

const gap = 16;

/** Belongs to the frame that shows there. */
function placeInView(editor: Editor, { id, width, height }: DesignNode): string | null {
  const { graph, state } = editor;
  const middle = editor.viewCenter();
  const shown = graph.getNode(creationParentAt(editor, middle, 'INSTANCE'));
  const holder = shown && !isInComponent(graph, shown) ? shown : graph.getNode(state.currentPageId);
  const toHolder = Matrix2D.invert(containerWorldMatrix(holder, graph)) ?? Matrix2D.identity();
  const { x, y } = Matrix2D.mapPoint(toHolder, middle);
  return editor.createInstanceFromComponent(id, Math.round(x - width / 2), Math.round(y - height / 2), holder?.id);
}

function isInComponent(graph: SceneGraph, { id }: DesignNode): boolean {
  return graph.closest(id, ({ type }) => type.startsWith('COMPONENT')) !== undefined;
}

/** The frame on which the component lies, if it has room for an instance there: on the page, that would only seem to be in it. */
function frameBeside(graph: SceneGraph, component: DesignNode): DesignNode | undefined {
  const set = graph.parentOf(component);
  const frame = set?.type === 'COMPONENT_SET' ? graph.parentOf(set) : set;
  if (frame?.type !== 'FRAME' || isRowOrColumn(frame)) return undefined;
  const left = graph.getAbsolutePosition(component.id).x - graph.getAbsolutePosition(frame.id).x;
  return left + 2 * component.width + distance <= frame.width ? frame : undefined;
}

/** Between a component and an instance beside it. */
const distance = 40;
