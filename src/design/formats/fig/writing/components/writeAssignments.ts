import { type DesignNode, findInstancesBelow } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { isCopyOfOrphaned } from '../identity/instanceAddresses';
import { propertyGuidForWrite } from '../identity/nodeGuids';
import { componentPropValue, componentPropVariableData } from './propertyValues';
import { type WriteTree, writeSlotContent } from './slotContent';

/** What an instance has chosen for the properties of its component. */
export function writeAssignments(
  context: FigWriteContext,
  node: DesignNode,
  writeTree: WriteTree,
): Fig.ComponentPropAssignment[] {
  const own = Object.entries(node.componentPropertyAssignments).flatMap(([propertyId, text]) => {
    const type = context.componentPropertyDefinitionsById.get(propertyId)?.type;
    const defID = propertyGuidForWrite(context, propertyId);
    // A slot outlives the component that defined it where others show it.
    if (!type || type === 'SLOT') return writeSlotContent(context, node, propertyId, defID, writeTree);
    const value = componentPropValue(context, type, text);
    return [{ defID, value, varValue: componentPropVariableData(value) }];
  });
  return node.type === 'INSTANCE' ? [...own, ...slotsOfFrames(context, node, writeTree)] : own;
}

/** What lies in the slots of instances within this one that are frames in the file: there it has chosen that itself. */
function slotsOfFrames(
  context: FigWriteContext,
  instance: DesignNode,
  writeTree: WriteTree,
): readonly Fig.ComponentPropAssignment[] {
  const { graph } = context;
  return findInstancesBelow(graph, instance.id)
    .filter((inner) => isCopyOfOrphaned(graph, inner))
    .flatMap((inner) => [
      ...Object.keys(inner.componentPropertyAssignments).flatMap((propertyId) =>
        writeSlotContent(context, inner, propertyId, propertyGuidForWrite(context, propertyId), writeTree),
      ),
      ...slotsOfFrames(context, inner, writeTree),
    ]);
}
