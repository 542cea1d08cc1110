import type { DesignNode } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { propertyGuidForWrite } from '../identity/nodeGuids';
import { type WriteTree, writeSlotContent } from './writeSlotContent';
import { componentPropValue, componentPropVariableData } from './writtenPropertyValues';

/** What an instance has chosen for the properties of its component. */
export function writeAssignments(
  context: FigWriteContext,
  node: DesignNode,
  writeTree: WriteTree,
): Fig.ComponentPropAssignment[] {
  return Object.entries(node.componentPropertyAssignments).flatMap(([propertyId, text]) => {
    const type = context.componentPropertyDefinitionsById.get(propertyId)?.type;
    const defID = propertyGuidForWrite(context, propertyId);
    // A slot outlives the component that defined it where others show it.
    if (!type || type === 'SLOT') return writeSlotContent(context, node, propertyId, defID, writeTree);
    const value = componentPropValue(context, type, text);
    return [{ defID, value, varValue: componentPropVariableData(value) }];
  });
}
