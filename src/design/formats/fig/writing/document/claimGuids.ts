import type { SceneGraph } from '#design/scene';
import { type FigGuid, guidToString } from '../../identifiers/figGuid';
import type { FigWriteContext } from '../FigWriteContext';
import { freshGuid, parseFigGuidId, parseOwnGuid } from '../identity/nodeGuids';

/** An id as a record's identifier, where that is free. */
export function claimFreeGuid(
  { assignedGuidValues }: Pick<FigWriteContext, 'assignedGuidValues'>,
  id: string,
  reservedIds: ReadonlySet<string>,
): FigGuid | undefined {
  const guid = parseFigGuidId(id);
  if (!guid) return undefined;
  const text = guidToString(guid);
  return reservedIds.has(text) || assignedGuidValues.has(text) ? undefined : guid;
}

/** The same, or else a new one. Taken in either case. */
function reuseOrAllocateGuid(context: FigWriteContext, id: string, reservedIds: ReadonlySet<string>): FigGuid {
  const guid = claimFreeGuid(context, id, reservedIds) ?? freshGuid(context, 0);
  context.assignedGuidValues.add(guidToString(guid));
  return guid;
}

export function assignVariableGuids(context: FigWriteContext, reservedIds: ReadonlySet<string>): void {
  const { graph, varIdToGuid, modeIdToGuid } = context;
  for (const { id, modes, variableIds } of graph.variableCollections.values()) {
    varIdToGuid.set(id, reuseOrAllocateGuid(context, id, reservedIds));
    for (const { modeId } of modes) modeIdToGuid.set(modeId, ownGuid(context, modeId));
    for (const variableId of variableIds)
      varIdToGuid.set(variableId, reuseOrAllocateGuid(context, variableId, reservedIds));
  }
}

export function assignPropertyGuids(context: FigWriteContext, propertyIds: ReadonlySet<string>): void {
  for (const id of propertyIds) context.propertyIdToGuid.set(id, ownGuid(context, id));
}

/** Properties and modes are no records and can be called like one, as they are in real files: what was kept of these goes on naming them so. */
function ownGuid(context: FigWriteContext, id: string): FigGuid {
  return parseOwnGuid(id) ?? freshGuid(context, 0);
}

/** Every property that a component defines, a layer shows or an instance chooses. */
export function collectPropertyIds(graph: SceneGraph): ReadonlySet<string> {
  const ids = new Set<string>();
  for (const node of graph.getAllNodes()) {
    for (const { id } of node.componentPropertyDefinitions) ids.add(id);
    for (const { propertyId } of node.componentPropertyReferences) ids.add(propertyId);
    for (const id of Object.keys(node.componentPropertyAssignments)) ids.add(id);
    for (const { propDefId } of node.variantPropSpecs) ids.add(propDefId);
  }
  return ids;
}

/** Nodes that were made here keep their ids as identifiers. Those of a file take theirs when they are written. */
export function assignOwnIdGuids(context: FigWriteContext, reservedIds: ReadonlySet<string>): void {
  const { graph, nodeIdToGuid, assignedGuidValues } = context;
  for (const { id, source } of graph.getAllNodes()) {
    if (id === graph.rootId || nodeIdToGuid.has(id) || parseFigGuidId(source.id)) continue;
    const guid = claimFreeGuid(context, id, reservedIds);
    if (!guid) continue;
    nodeIdToGuid.set(id, guid);
    assignedGuidValues.add(guidToString(guid));
  }
}

/** Above all numbers that the design uses, so that a new identifier never meets one of them. */
export function nextImportedLocalId(graph: SceneGraph, ids: Iterable<string>): number {
  const used = [
    ...ids,
    ...Array.from(graph.getAllNodes(), ({ id, source }) => source.id ?? id),
    ...Array.from(graph.variableCollections.values()).flatMap(({ id, modes }) => [
      id,
      ...modes.map(({ modeId }) => modeId),
    ]),
    ...graph.variables.keys(),
  ];
  return used.reduce((next, id) => {
    const { sessionID = 2, localID = 0 } = parseFigGuidId(id) ?? {};
    return sessionID <= 1 ? Math.max(next, localID + 1) : next;
  }, 1);
}
