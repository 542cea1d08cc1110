import type { EditorContext } from '../core/EditorContext';
import { writeLayer } from '../update/writeLayer';
import type { Structure } from './createStructure';

/** Layers whose shape cuts out what lies over them beside them. */
export function createMasking(context: EditorContext, { wrapSelectionInContainer }: Structure) {
  const { selectedNodes, recordStep, requestRender } = context;

  function write(ids: Iterable<string>, isMask: boolean): void {
    for (const id of ids) writeLayer(context.graph, id, { isMask });
    requestRender();
  }

  return {
    /** One layer cuts out all over it. Of several the lowest one does, in a group that keeps it from other layers. */
    useAsMask(): void {
      recordStep('Use as mask', () => {
        const [first, ...others] = selectedNodes();
        if (!others.length) return write(first ? [first.id] : [], true);
        const groupId = wrapSelectionInContainer('GROUP', undefined, { name: 'Mask group' });
        const lowest = groupId && context.graph.getChildren(groupId)[0];
        if (lowest) write([lowest.id], true);
      });
    },
    /** From selected masks, and from the groups that they were put into. */
    removeMask(): void {
      const masks = masksIn(context);
      recordStep('Remove mask', () => write(masks, false));
    },
    hasMaskSelected: () => masksIn(context).length > 0,
  };
}

function masksIn({ graph, selectedNodes }: EditorContext): string[] {
  return selectedNodes().flatMap(({ id, isMask, type }) => {
    if (isMask) return id;
    return type === 'GROUP' ? graph.getChildren(id).flatMap((child) => (child.isMask ? child.id : [])) : [];
  });
}
