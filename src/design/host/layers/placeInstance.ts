import type { Editor } from '#design/editor';
import { type DesignNode, isRowOrColumn, type SceneGraph } from '#design/scene';

/** Puts an instance into the frame that is chosen, below the chosen layer; without one, beside the component. Answers with its id. */
export function placeInstance(editor: Editor, componentId: string): string | null {
  const { graph, state } = editor;
  const component = graph.getNode(componentId);
  const frame = component && frameBeside(graph, component);
  const beside = () => editor.createInstanceFromComponent(componentId, undefined, undefined, frame?.id);
  const holder = graph.getNode(editor.getInsertionParent());
  const isInComponent = holder && graph.closest(holder.id, ({ type }) => type.startsWith('COMPONENT'));
  if (!component || !holder || holder.type === 'CANVAS' || isInComponent) return beside();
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
