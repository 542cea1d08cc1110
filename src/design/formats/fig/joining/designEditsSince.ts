import { isDeepEqual } from '#basics';
import type { DesignNode, SceneGraph } from '#design/scene';
import { compressFigDataSync, type FigPackage } from '../container/compressFigDataSync';
import { readZipEntries } from '../container/readZipEntries';
import { assignOrderKeys } from '../order/assignOrderKeys';
import { recordsOfEdited, UnpatchableChangeError } from '../patch/planFigPatch';
import { writePatchRecords } from '../patch/writePatchRecords';
import { initFigCodec } from '../schema/figCodec';
import { WriteSchema } from '../schema/WriteSchema';
import { inDefaultModes } from '../writing/document/inDefaultModes';
import { PackageWriter } from '../writing/document/PackageWriter';
import { type FigWriteOptions, prepareFigWrite } from '../writing/document/writeFigRecords';
import { type DesignOfFile, designOfFile } from './designsOfFiles';

/** What was done to a design, as two little files of all records that are otherwise by now. */
export interface DesignEdits {
  readonly before: Uint8Array;
  /** With the pictures that are new. */
  readonly after: Uint8Array;
}

/**
 * What was done to the open design since this file of it was read or written, for a page that ends: it takes a moment where the whole file takes seconds.
 * Nothing where that can't be told by single records.
 */
export function designEditsSince(
  file: Uint8Array,
  open: SceneGraph,
  options: FigWriteOptions,
): DesignEdits | undefined {
  const known = designOfFile(file);
  const changed = known?.changed(open);
  if (!known || !changed) return undefined;
  initFigCodec();
  const [before, after] = [known.graph, open].map(inDefaultModes);
  // Whoever follows them is written otherwise, too.
  if (!isDeepEqual(sharedBy(before), sharedBy(after))) return undefined;
  try {
    const edited = recordsOfEdited(after, changedLayers(before, after, after === open ? changed : after.nodes.keys()));
    const { places } = known;
    const newPlaces = new Map(Array.from(edited).flatMap((id) => placesWithin(after, id, places)));
    for (const id of newPlaces.keys()) edited.add(id);
    for (const graph of [before, after]) for (const { id } of graph.getPages(true)) edited.add(id);
    // Whoever deletes what holds them elsewhere gets that back.
    for (const id of [...edited])
      for (let each = after.getNode(id); each; each = after.parentOf(each)) edited.add(each.id);
    const removed = [...known.places.keys()].filter((id) => before.getNode(id) && !after.getNode(id));
    const write = { known, options, schema: new WriteSchema(open.figSchemaDeflated) };
    const parts = [
      writeLayers(before, [...edited, ...removed], places, write),
      writeLayers(after, [...edited], new Map([...places, ...newPlaces]), write),
    ];
    if (!parts[0] || !parts[1]) return undefined;
    const knownImages = new Set(Array.from(readZipEntries(file), ({ name }) => name));
    const images = parts[1].images?.filter(({ name }) => !knownImages.has(name)) ?? [];
    return {
      before: compressFigDataSync({ ...parts[0], images: [] }),
      after: compressFigDataSync({ ...parts[1], images }),
    };
  } catch (failure) {
    if (failure instanceof UnpatchableChangeError) return undefined;
    throw failure;
  }
}

const sharedBy = ({ variables, variableCollections, nodes }: SceneGraph) => [
  variables,
  variableCollections,
  // Layers read from a file are plain records, and others aren't, which says nothing about what they hold.
  Array.from(nodes.values()).flatMap((node) => (node.sharedStyleType ? [{ ...node }] : [])),
];

/** Those of `ids` that are otherwise by now. */
function changedLayers(before: SceneGraph, after: SceneGraph, ids: Iterable<string>): readonly string[] {
  return after.getNodes(ids).flatMap((node) => (hasSameFields(node, before.getNode(node.id)) ? [] : [node.id]));
}

/** Most fields of most layers hold the very same values, which is seen at once. */
function hasSameFields(node: DesignNode, other: DesignNode | undefined): boolean {
  if (!other) return false;
  for (const field in node) {
    const [value, known] = [node[field as keyof DesignNode], other[field as keyof DesignNode]];
    if (value !== known && !isDeepEqual(value, known)) return false;
  }
  for (const field in other) if (!(field in node)) return false;
  return true;
}

/** The layers in an edited one that get another place among each other. As many as possible keep theirs. */
function placesWithin(graph: SceneGraph, id: string, places: ReadonlyMap<string, string>): [string, string][] {
  // What an instance shows has no records.
  if (graph.getNode(id)?.type === 'INSTANCE') return [];
  const layers = graph.getChildren(id).filter(({ sharedStyleType }) => !sharedStyleType);
  const assigned = assignOrderKeys(layers.map((layer) => places.get(layer.id)));
  return layers.flatMap((layer, k): [string, string][] =>
    assigned[k] === places.get(layer.id) ? [] : [[layer.id, assigned[k]]],
  );
}

function writeLayers(
  graph: SceneGraph,
  ids: readonly string[],
  positions: ReadonlyMap<string, string>,
  { known, options, schema }: { known: DesignOfFile; options: FigWriteOptions; schema: WriteSchema },
): FigPackage | undefined {
  const { recordOwners, nextLocalId } = known;
  const state = prepareFigWrite(graph, options, { recordOwners, nextLocalId });
  // Components that come back for their instances lie in no record yet.
  const written = state.context.graph === graph && writePatchRecords(state, ids, positions);
  if (!written) return undefined;
  const writer = new PackageWriter(state, schema);
  for (const record of [state.documentRecord, ...written]) writer.add(record);
  return writer.finish();
}
