/*
 * Saves a design by patching the archive that it came from. The differences from the import
 * baseline decide which components' pages must be loaded, which records are planned and which are
 * then written and cut down to changed fields. Pages are loaded before anything is planned, for
 * instances on them may need new records. Where a step finds that a patch won't do, the result is
 * undefined and nothing has been sent to the archive.
 */
import type { SceneGraph } from '#design/scene';
import type { FigPatch } from '../archive/FigPatch';
import {
  diffImportBaseline,
  type FigArchiveSource,
  getFigArchiveSource,
  type ImportDifferences,
} from '../archive/importBindings';
import { buildFigArchiveExtras } from '../container/archiveExtras';
import { imageFolder } from '../container/openFigArchive';
import { usedImages } from '../images/usedImages';
import { getReaderCheckpoint, isFigPagePending, populateFigPage } from '../pages/FigPages';
import type { ArchiveRecordInfo } from '../records/archiveRecordInfo';
import { inDefaultModes } from '../writing/document/inDefaultModes';
import type { FigExportOptions } from '../writing/document/rebuildFigFile';
import { rehashImageRefs } from '../writing/document/rehashImageRefs';
import { prepareFigWrite } from '../writing/document/writeFigRecords';
import { mapImportedSources } from './mapImportedSources';
import { findEnclosingComponent, planFigPatch, UnpatchableChangeError } from './planFigPatch';
import {
  type ArchiveRecordMap,
  archiveOptionsOf,
  documentRecordForPatch,
  hasInternalPage,
  splitIntoFieldPatches,
  variableRecordsForPatch,
  writePatchRecords,
} from './writePatchRecords';

/** Writes only what has changed into the file that a design came from. Nothing when that file isn't at hand, or a change needs all of it. */
export async function patchFigArchive(
  graph: SceneGraph,
  options: FigExportOptions = {},
): Promise<Uint8Array | undefined> {
  const source = getFigArchiveSource(graph);
  const differences = diffImportBaseline(graph);
  // These checks come first so that no page is loaded for a design that can't be patched anyway.
  if (!source || !differences || !archiveRecordsOf(graph)) return undefined;
  await loadEditedComponentPages(graph, source, differences);
  // Mapped anew, because the pages loaded just now change what the checkpoint reports.
  const owners = archiveRecordsOf(graph);
  const info = await source.info();
  const patch = owners && buildPatch(graph, differences, owners, info, options);
  if (!patch) return undefined;
  // Has to run before the extras are built, which take the resulting hashes.
  const imageHashes = rehashImageRefs(patch.records, graph.images);
  const extras = buildFigArchiveExtras(usedImages(graph), imageHashes, options.thumbnailPNG);
  // Archive entries are named by folder and hash, so the hashes get the folder in front before
  // names are compared. Images that the file has already aren't sent again.
  const known = new Set(info.imageHashes.map((hash) => imageFolder + hash));
  return source.patch(patch, { ...extras, images: extras.images?.filter(({ name }) => !known.has(name)) ?? [] });
}

function buildPatch(...args: Parameters<typeof buildFigPatch>): FigPatch | undefined {
  try {
    return buildFigPatch(...args);
  } catch (failure) {
    // Planning throws this from deep inside its walk, for instance at content assigned to a slot.
    // Other errors are passed on and not mistaken for a change that needs the whole file.
    if (failure instanceof UnpatchableChangeError) return undefined;
    throw failure;
  }
}

function archiveRecordsOf(graph: SceneGraph): ArchiveRecordMap | undefined {
  const checkpoint = getReaderCheckpoint(graph);
  if (!checkpoint) return undefined;
  const byGuid = mapImportedSources(checkpoint);
  // The reverse of the first map; should several records lead to one node, the last of them wins.
  return { byGuid, byNode: new Map(Array.from(byGuid, ([guid, nodeId]) => [nodeId, guid])) };
}

/** An edited component shows on pages that may not have been looked at yet. */
async function loadEditedComponentPages(
  graph: SceneGraph,
  source: FigArchiveSource,
  { touched }: ImportDifferences,
): Promise<void> {
  const { byGuid, byNode } = archiveRecordsOf(graph) ?? { byGuid: new Map(), byNode: new Map() };
  // Touched nodes outside a component add nothing, and neither does a component that has no record
  // in the file, for no unloaded page can hold its instances.
  const components = [...touched].flatMap((id) => byNode.get(findEnclosingComponent(graph, id)?.id ?? '') ?? []);
  if (!components.length) return;
  for (const guid of await source.componentPages([...new Set(components)])) {
    const pageId = byGuid.get(guid);
    if (pageId !== undefined && isFigPagePending(graph, pageId)) populateFigPage(graph, pageId);
  }
}

function buildFigPatch(
  graph: SceneGraph,
  differences: ImportDifferences,
  owners: ArchiveRecordMap,
  info: ArchiveRecordInfo,
  options: FigExportOptions,
): FigPatch | undefined {
  // Plan and records both come from this view in default modes. A dot shown at 100 under a gap of
  // 90 is written at 14 if the default gap is 4.
  const shown = inDefaultModes(graph);
  const plan = planFigPatch(shown, differences, owners.byGuid);
  const { resourceIds: archiveResourceIds, documentChanged, touched } = differences;
  const state = prepareFigWrite(shown, options, { ...archiveOptionsOf(info, owners.byGuid), archiveResourceIds });
  // Components that come back for their instances lie in no record yet.
  if (state.context.graph !== shown) return undefined;
  const written = writePatchRecords(state, plan.records, plan.orderKeys);
  if (!written) return undefined;
  const internal = state.canvases.find(({ record }) => record.internalOnly);
  // Tells whether the internal page is in the design or among the records just written. If it is
  // in neither, the variable records bring its record along, so it is never added twice.
  const hasInternalCanvas = hasInternalPage(graph) || written.some((record) => record === internal?.record);
  const all = [
    ...(documentChanged || touched.has(graph.rootId) ? [documentRecordForPatch(state, info)] : []),
    ...written,
    ...(plan.replaceVariables ? variableRecordsForPatch(state, hasInternalCanvas) : []),
  ];
  // The writer's blob list begins with placeholders for the file's own blobs, and the slice keeps
  // only those added behind them.
  return {
    ...splitIntoFieldPatches(graph, all, info, owners, options),
    blobs: state.context.blobs.slice(info.blobCount),
    removed: plan.removed,
    replaceVariables: plan.replaceVariables,
  };
}
