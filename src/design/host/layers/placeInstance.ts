import type { Editor } from '#design/editor';
import { isRowOrColumn } from '#design/scene';

/** Puts an instance into the frame that is chosen, below the chosen layer; without one, beside the component. Answers with its id. */
export function placeInstance(editor: Editor, componentId: string): string | null {
  const { graph, state } = editor;
  const beside = () => editor.createInstanceFromComponent(componentId);
  const holder = graph.getNode(editor.getInsertionParent());
  const component = graph.getNode(componentId);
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
