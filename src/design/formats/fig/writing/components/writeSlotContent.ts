import { type DesignNode, getSlotPropertyId, isSlotAssigned, type SceneGraph } from '#design/scene';
import { type FigGuid, NULL_FIG_GUID } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { slotContentData } from './writtenPropertyValues';

/** Writes a node with all that it holds. */
export type WriteTree = (
  context: FigWriteContext,
  node: DesignNode,
  parent: FigGuid,
  index: number,
) => readonly Fig.NodeChange[];

/** What an instance has put into a slot is a frame of its own in files, which the instance names. */
export function writeSlotContent(
  context: FigWriteContext,
  instance: DesignNode,
  propertyId: string,
  defID: FigGuid,
  writeTree: WriteTree,
): Fig.ComponentPropAssignment[] {
  const frame = findSlotFrame(context.graph, instance, propertyId);
  if (!context.slotContentRecords || !frame) return [];
  const [content, ...below] = writeTree(context, frame, NULL_FIG_GUID, 0);
  if (!content.guid) return [];
  const { componentPropRefs: _references, parameterConsumptionMap, ...fields } = content;
  const entries = (parameterConsumptionMap?.entries ?? []).filter(
    ({ variableField }) => variableField !== 'SLOT_CONTENT_ID',
  );
  context.slotContentRecords.push(
    { ...fields, ...(entries.length > 0 && { parameterConsumptionMap: { entries } }), isSlotContent: true },
    ...below,
  );
  return [{ defID, varValue: slotContentData(content.guid) }];
}

function findSlotFrame(graph: SceneGraph, parent: DesignNode, propertyId: string): DesignNode | undefined {
  for (const child of graph.getChildren(parent.id)) {
    const isAssigned = isSlotAssigned(graph, child);
    if (isAssigned && getSlotPropertyId(child) === propertyId) return child;
    // What another slot holds is written with that one.
    const inside = isAssigned || child.type === 'INSTANCE' ? undefined : findSlotFrame(graph, child, propertyId);
    if (inside) return inside;
  }
  return undefined;
}

/** Slot contents lie beside styles and variables, from place `start` on; what is in them stays where it is. */
export function assignSlotContentPositions(
  records: readonly Fig.NodeChange[],
  parent: FigGuid,
  start: number,
  keyOf: (index: number) => string,
): Fig.NodeChange[] {
  let next = start;
  return records.map((record) =>
    record.isSlotContent ? { ...record, parentIndex: { guid: parent, position: keyOf(next++) } } : record,
  );
}
