/*
 * Writes single nodes as records and reduces those that the file already has to the fields that
 * differ. For that, the same writer runs twice: on the design as it is now and on a copy put back
 * to its state at import. Comparing the two outputs, and not the output with the file, keeps
 * habits of the writer from looking like edits. Both runs need the same archive options, or ids
 * and blob numbers wouldn't agree. A record without a counterpart from the import goes into the
 * patch whole.
 */
import { cloneSceneGraph, copyNode, type DesignNode, type SceneGraph } from '#design/scene';
import type { FigFieldPatch } from '../archive/FigPatch';
import { getImportBaseline } from '../archive/importBindings';
import { guidToString, parseGuid } from '../identifiers/figGuid';
import { fractionalPosition } from '../order/orderKeys';
import type { ArchiveRecordInfo } from '../records/archiveRecordInfo';
import type * as Fig from '../schema/FigRecords';
import { type FigWriteOptions, type FigWriteState, prepareFigWrite } from '../writing/document/writeFigRecords';
import { sceneNodeToNodeChanges } from '../writing/sceneNodeToNodeChanges';
import { writeVariableRecords } from '../writing/variables/writeVariableRecords';
import { diffNodeChange } from './diffNodeChange';

/** Which record of the file each node came from, both ways. */
export interface ArchiveRecordMap {
  /**
   * From a record's guid, as text, to the id of its node.
   */
  readonly byGuid: ReadonlyMap<string, string>;
  readonly byNode: ReadonlyMap<string, string>;
}

/** The nodes' own records, parents first; nothing where one can't be written by itself. */
export function writePatchRecords(
  state: FigWriteState,
  nodeIds: Iterable<string>,
  orderKeys: ReadonlyMap<string, string>,
): readonly Fig.NodeChange[] | undefined {
  const slotContentRecords: Fig.NodeChange[] = [];
  // Children are written only if their ids are in `nodeIds` themselves. The spread leaves the
  // state's context as it was but shares its lists, so blobs added here are seen by the caller
  // afterwards.
  const context = { ...state.context, orderKeys, slotContentRecords, writeChildren: false };
  const { graph, nodeIdToGuid } = context;
  const nodes = graph.getNodes(nodeIds);
  // The sort is stable: nodes of equal depth keep the order in which they came.
  const byDepth = nodes.map((node) => ({ node, depth: depthOf(graph, node) })).sort((a, b) => a.depth - b.depth);
  const internal = state.canvases.find(({ record }) => record.internalOnly);
  const records: Fig.NodeChange[] = [];
  for (const { node } of byDepth) {
    // Pages have their records ready in the state, so these are taken over as they are.
    const canvas = state.canvases.find(({ page }) => page === node);
    if (canvas) {
      records.push(canvas.record);
      continue;
    }
    // Shared styles go under the internal canvas, wherever their node lies. If the design has no
    // page for that canvas, its record is put in once, ahead of the first style.
    if (node.sharedStyleType) {
      if (!internal) return undefined;
      if (!internal.page && !records.includes(internal.record)) records.push(internal.record);
      records.push(...sceneNodeToNodeChanges(context, node, internal.guid, 0));
      continue;
    }
    const parent = graph.parentOf(node);
    // The root has no parent and is passed over; its record comes from `documentRecordForPatch`.
    if (!parent) continue;
    const guid = nodeIdToGuid.get(parent.id);
    // A child can't be written without its parent's guid, and one such node gives up the entire
    // result.
    if (!guid) return undefined;
    records.push(...sceneNodeToNodeChanges(context, node, guid, parent.childIds.indexOf(node.id)));
  }
  // Slot content produces records beyond those of the nodes asked for, so even a single one makes
  // the result undefined.
  return slotContentRecords.length ? undefined : records;
}

function depthOf(graph: SceneGraph, node: DesignNode): number {
  const parent = graph.parentOf(node);
  return parent ? depthOf(graph, parent) + 1 : 0;
}

export function variableRecordsForPatch(
  { context, canvases }: FigWriteState,
  hasInternalCanvas: boolean,
): readonly Fig.NodeChange[] {
  const internal = canvases.find(({ record }) => record.internalOnly);
  if (!internal) return [];
  // Counts up with each call, which gives the variables the positions 0, 1, 2 and so on in the
  // order of writing.
  let position = 0;
  const variables = writeVariableRecords(context, internal.guid, () => fractionalPosition(position++));
  return hasInternalCanvas ? variables : [internal.record, ...variables];
}

/** The document's own record, under the name that it has in the file. */
export function documentRecordForPatch({ documentRecord }: FigWriteState, { documentId }: ArchiveRecordInfo) {
  // Without an id from the file the record keeps the guid that the writer gave it.
  return documentId === null ? documentRecord : { ...documentRecord, guid: parseGuid(documentId) };
}

export function hasInternalPage(graph: SceneGraph): boolean {
  return graph.getPages(true).some(({ internalOnly }) => internalOnly);
}

/** Takes apart what is new from what has only changed. */
export function splitIntoFieldPatches(
  graph: SceneGraph,
  records: readonly Fig.NodeChange[],
  info: ArchiveRecordInfo,
  owners: ArchiveRecordMap,
  options: FigWriteOptions,
): { readonly records: readonly Fig.NodeChange[]; readonly fields: readonly FigFieldPatch[] } {
  const known = new Set(info.recordIds);
  const guids = records.flatMap(({ guid }) => (guid && known.has(guidToString(guid)) ? [guidToString(guid)] : []));
  // The baseline takes a copy of the whole design, so it is written only if some record is known
  // to the file.
  const baselines = guids.length ? writeBaselineRecords(graph, guids, info, owners, options) : new Map<string, never>();
  const whole: Fig.NodeChange[] = [];
  const fields: FigFieldPatch[] = [];
  for (const record of records) {
    const baseline = record.guid && baselines.get(guidToString(record.guid));
    if (!record.guid || !baseline) {
      whole.push(record);
      continue;
    }
    const changes = diffNodeChange(baseline, record);
    // Variables are named in the patch even when nothing about them changed, with an empty set of
    // changes. Other unchanged records leave no trace.
    const isVariable = record.type === 'VARIABLE' || record.type === 'VARIABLE_SET';
    if (changes) fields.push(changes);
    else if (isVariable) fields.push({ guid: record.guid, set: {}, unset: [] });
  }
  return { records: whole, fields };
}

/** What the writer would have made of the design right after it was opened. */
function writeBaselineRecords(
  graph: SceneGraph,
  guids: readonly string[],
  info: ArchiveRecordInfo,
  { byGuid }: ArchiveRecordMap,
  options: FigWriteOptions,
): ReadonlyMap<string, Fig.NodeChange> {
  // Without a baseline the map stays empty, and `splitIntoFieldPatches` then sends every record
  // whole.
  const baseline = getImportBaseline(graph);
  const before = baseline && restoreImportBaseline(graph);
  if (!before) return new Map();
  const state = prepareFigWrite(before, options, archiveOptionsOf(info, byGuid));
  // Nodes that weren't there at import are left out, and so are those in `loadedAfterEdits`. Their
  // records find no counterpart and go whole.
  const nodeIds = guids.flatMap((guid) => {
    const id = byGuid.get(guid);
    return id !== undefined && before.getNode(id) && !baseline.loadedAfterEdits.has(id) ? [id] : [];
  });
  // The keys are the stored ones, not newly assigned ones, so that a layer that got another key
  // differs from its baseline.
  const keys = nodeIds.flatMap((id) => {
    const key = before.getNode(id)?.source.orderKey;
    return key ? [[id, key] as const] : [];
  });
  const records = writePatchRecords(state, nodeIds, new Map(keys));
  if (!records) return new Map();
  // The document and the variables are added whether or not their guids were asked for; the caller
  // looks up only what it needs.
  const all = [
    documentRecordForPatch(state, info),
    ...records,
    ...variableRecordsForPatch(state, hasInternalPage(before)),
  ];
  return new Map(all.flatMap((record) => (record.guid ? [[guidToString(record.guid), record] as const] : [])));
}

/** New blobs are counted after the file's own. */
export function archiveOptionsOf(
  { nextLocalId, blobCount, recordIds }: ArchiveRecordInfo,
  byGuid: ArchiveRecordMap['byGuid'],
) {
  // Only the number of these empty arrays counts. With a `blobCount` of 3 they take the places 0
  // to 2, and the first new blob gets 3.
  const blobs = Array.from({ length: blobCount }, () => new Uint8Array());
  return { nextLocalId, blobs, recordOwners: byGuid, archiveRecordIds: recordIds };
}

/** A copy of the design as it was when its file was opened. */
function restoreImportBaseline(graph: SceneGraph): SceneGraph | undefined {
  const baseline = getImportBaseline(graph);
  if (!baseline) return undefined;
  const copy = cloneSceneGraph(graph);
  // Created nodes go first, then the snapshot is laid over the rest, which also brings back nodes
  // deleted since. Nodes in neither set stay as the clone has them.
  for (const id of baseline.created) copy.nodes.delete(id);
  // Copied again, so that nothing done to the restored design reaches the baseline, which later
  // saves still need.
  for (const [id, node] of baseline.before) copy.nodes.set(id, copyNode(structuredClone(node)));
  const instances = [...copy.nodes.values()].filter(({ type, componentId }) => type === 'INSTANCE' && componentId);
  // The nodes were exchanged directly in the map, so the index has to be built again from them. An
  // instance that belonged to one component at import and to another now must be listed under the
  // first.
  copy.instanceIndex.clear();
  for (const { id, componentId } of instances)
    copy.instanceIndex.set(componentId ?? '', new Set([...(copy.instanceIndex.get(componentId ?? '') ?? []), id]));
  const { variables, collections } = baseline;
  return Object.assign(copy, {
    variables: new Map(variables),
    variableCollections: new Map(collections.collections),
    activeMode: new Map(collections.activeMode),
  });
}
