import {
  type DesignNode,
  NodeMetadataKeys,
  restoreLostComponents,
  type SceneGraph,
  writeEngineMetadata,
} from '#design/scene';
import { type FigGuid, guidToString, parseGuid } from '../../identifiers/figGuid';
import { fractionalPosition } from '../../order/orderKeys';
import type * as Fig from '../../schema/FigRecords';
import { assignSlotContentPositions } from '../components/writeSlotContent';
import { createFigWriteContext, type FigWriteContext } from '../FigWriteContext';
import { nodeRecords } from '../sceneNodeToNodeChanges';
import { pluginDataToFig } from '../source/pluginDataToFig';
import { type FigWriteRuntime, NO_TEXT_SHAPING } from '../text/FigWriteRuntime';
import { computeFontDigests } from '../text/fontDigests';
import { writeVariableRecords } from '../variables/writeVariableRecords';
import { behaviourPluginDataOverrides } from './behaviourPluginData';
import { buildCanvasEntries, type CanvasEntry, claimPageGuids } from './buildCanvasEntries';
import {
  assignOwnIdGuids,
  assignPropertyGuids,
  assignVariableGuids,
  collectPropertyIds,
  nextImportedLocalId,
} from './claimGuids';
import { createDocumentRecord } from './fixedRecords';

export interface FigWriteState {
  readonly context: FigWriteContext;
  readonly documentRecord: Fig.NodeChange;
  readonly canvases: readonly CanvasEntry[];
}

const documentGuid: FigGuid = { sessionID: 0, localID: 0 };

/** What a file that is changed in place says about itself. */
export interface ArchiveOptions {
  readonly nextLocalId?: number;
  /** As many as the file has, so that new ones get new numbers. */
  readonly blobs?: Uint8Array[];
  readonly recordOwners?: ReadonlyMap<string, string>;
  /** Identifiers of records that no other node may get. */
  readonly archiveRecordIds?: readonly string[];
  /** The record ids that variables, collections and modes keep. */
  readonly archiveResourceIds?: ReadonlySet<string>;
}

/** Settles what all records of a save need: the pages, and who gets which identifier. */
export function prepareFigWrite(
  design: SceneGraph,
  { runtime = NO_TEXT_SHAPING, isLean = false, onLost }: FigWriteOptions = {},
  { nextLocalId = 2, blobs = [], recordOwners, archiveRecordIds = [], archiveResourceIds }: ArchiveOptions = {},
): FigWriteState {
  const graph = restoreLostComponents(design);
  const sourceIds = Array.from(graph.getAllNodes()).flatMap(({ source }) => source.id ?? []);
  const reservedIds = new Set([...sourceIds, ...archiveRecordIds]);
  const propertyIds = collectPropertyIds(graph);
  const firstId = Math.max(2, nextLocalId, nextImportedLocalId(graph, propertyIds));
  const prepared = createFigWriteContext(graph, {
    runtime,
    ...(!isLean && { fontDigestMap: computeFontDigests(graph) }),
    isLean,
    ...(onLost && { onLost }),
    slotContentRecords: [],
    blobs,
    ...(recordOwners && { recordOwners }),
    assignedGuidValues: new Set([guidToString(documentGuid)]),
    localIdCounter: { value: firstId },
  });
  // What layers keep of their records goes on naming variables as their file did, so no new page may take such a name.
  const pageGuids = claimPageGuids(prepared, new Set([...reservedIds, ...graph.variables.keys()]));
  for (const [guid, nodeId] of recordOwners ?? []) claimRecord(prepared, guid, nodeId);
  assignVariableGuids(prepared, new Set([...reservedIds].filter((id) => !archiveResourceIds?.has(id))));
  assignPropertyGuids(prepared, propertyIds);
  assignOwnIdGuids(prepared, reservedIds);
  const context = { ...prepared, pluginDataOverrides: behaviourPluginDataOverrides(prepared) };
  // Pages choose modes, so their records come after the names of those.
  const canvases = buildCanvasEntries(context, documentGuid, pageGuids);
  return { context, documentRecord: writeDocumentRecord(graph), canvases };
}

export interface FigWriteOptions {
  readonly runtime?: FigWriteRuntime;
  /** Without the places of letters, for a design that would be too large with them. */
  readonly isLean?: boolean;
  /** Hears of each field that the file can't hold of layers in instances, as "instance/layer: field". */
  readonly onLost?: (field: string) => void;
}

function claimRecord({ graph, nodeIdToGuid, assignedGuidValues }: FigWriteContext, guid: string, nodeId: string): void {
  if (!graph.getNode(nodeId) || nodeIdToGuid.has(nodeId)) return;
  nodeIdToGuid.set(nodeId, parseGuid(guid));
  assignedGuidValues.add(guid);
}

function writeDocumentRecord(graph: SceneGraph): Fig.NodeChange {
  const { pluginData = [], source } = graph.getNode(graph.rootId) ?? {};
  const libraries = [...graph.enabledLibraries.values()];
  const entries = writeEngineMetadata(
    pluginData,
    NodeMetadataKeys.enabledLibraries,
    libraries.length ? libraries : null,
  );
  return {
    ...createDocumentRecord(documentGuid, graph.documentColorSpace),
    ...source?.fig.rawNodeFields,
    pluginData: pluginDataToFig(entries),
  };
}

/** All records of a design one by one, parents before what is in them. */
export function* writeFigRecords({ context, documentRecord, canvases }: FigWriteState): Generator<Fig.NodeChange> {
  const { graph, slotContentRecords = [] } = context;
  const internal = canvases.find(({ record }) => record.internalOnly);
  yield documentRecord;
  for (const { record } of canvases) yield record;
  let places = 0;
  for (const record of internal ? sharedRecords(context, internal) : []) {
    if (record.parentIndex?.guid === internal?.guid) places += 1;
    yield record;
  }
  for (const canvas of canvases) {
    if (canvas === internal || !canvas.page) continue;
    const own = graph.getChildren(canvas.page.id).filter(isOwnLayer);
    for (const [k, child] of own.entries()) yield* nodeRecords(context, child, canvas.guid, k);
  }
  if (internal) yield* assignSlotContentPositions(slotContentRecords, internal.guid, places, fractionalPosition);
}

function isOwnLayer({ internalOnly, sharedStyleType }: DesignNode): boolean {
  return !internalOnly && !sharedStyleType;
}

/** What the whole design shares lies on a hidden page, with the components of libraries: its styles, then its variables. */
function* sharedRecords(context: FigWriteContext, { guid, page }: CanvasEntry): Generator<Fig.NodeChange> {
  const { graph } = context;
  const there = page ? graph.getChildren(page.id).filter((node) => node.sharedStyleType || isOwnLayer(node)) : [];
  const elsewhere = [...graph.getAllNodes()].filter((node) => node.sharedStyleType && !there.includes(node));
  const nodes = [...there, ...elsewhere];
  let position = nodes.length;
  for (const [k, node] of nodes.entries()) yield* nodeRecords(context, node, guid, k);
  yield* writeVariableRecords(context, guid, () => fractionalPosition(position++));
}
