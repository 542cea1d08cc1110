import { cloneInPieces, type SceneGraph } from '#design/scene';
import { guidToString, parseGuid } from '../identifiers/figGuid';
import type { FigWriteContext } from '../writing/FigWriteContext';

/** A design as one of its files says it. */
export interface DesignOfFile {
  readonly graph: SceneGraph;
  /** The layers that have records of their own, by what the file calls these. */
  readonly recordOwners: ReadonlyMap<string, string>;
  /** What sorts these layers among those beside them. */
  readonly places: ReadonlyMap<string, string>;
  /** Above the numbers of all records. */
  readonly nextLocalId: number;
  /** The layers of the open design that were changed since. Nothing for any other design than the one that was read or written. */
  changed(open: SceneGraph): readonly string[] | undefined;
}

const designs = new WeakMap<Uint8Array, DesignOfFile>();

export function designOfFile(file: Uint8Array): DesignOfFile | undefined {
  return designs.get(file);
}

/** Hears of a file that was just opened, before anybody has its design. */
export async function noteOpenedFile(file: Uint8Array, opened: SceneGraph): Promise<void> {
  const changed = watchChanges(opened);
  const graph = await cloneInPieces(opened);
  const records = Array.from(graph.getAllNodes()).flatMap(({ id, source }): FiledRecord[] =>
    source.id === null ? [] : [{ id, guid: source.id, place: source.orderKey ?? '' }],
  );
  note(file, graph, changed, records);
}

/** Hears of bytes that are the same as those of an opened file. */
export function noteCopyOfFile(copy: Uint8Array, file: Uint8Array): void {
  const known = designs.get(file);
  if (known) designs.set(copy, known);
}

/** Hears of a file that was just written, where each of its records stands, and what was changed since this had begun. */
export function noteWrittenFile(
  file: Uint8Array,
  { graph, nodeIdToGuid }: Pick<FigWriteContext, 'graph' | 'nodeIdToGuid'>,
  places: ReadonlyMap<string, string>,
  changed: DesignOfFile['changed'],
): void {
  const records = Array.from(nodeIdToGuid).flatMap(([id, name]): FiledRecord[] => {
    const guid = guidToString(name);
    const place = places.get(guid);
    return place === undefined ? [] : [{ id, guid, place }];
  });
  note(file, graph, changed, records);
}

interface FiledRecord {
  readonly id: string;
  readonly guid: string;
  readonly place: string;
}

function note(
  file: Uint8Array,
  graph: SceneGraph,
  changed: DesignOfFile['changed'],
  records: readonly FiledRecord[],
): void {
  const numbers = records.map(({ guid }) => parseGuid(guid)).filter(({ sessionID }) => sessionID <= 1);
  designs.set(file, {
    graph,
    changed,
    recordOwners: new Map(records.map(({ id, guid }) => [guid, id])),
    places: new Map(records.map(({ id, place }) => [id, place])),
    nextLocalId: 1 + Math.max(0, ...numbers.map(({ localID }) => localID)),
  });
}

/** Tells by and by which layers are changed from now on, with what holds new, moved and deleted ones. */
export function watchChanges(graph: SceneGraph): DesignOfFile['changed'] {
  const log = logOf(graph);
  const start = ++log.now;
  return (open) =>
    logs.get(open) === log ? [...log.changes].flatMap(([id, time]) => (time >= start ? [id] : [])) : undefined;
}

interface ChangeLog {
  /** Counts the files. */
  now: number;
  /** When each layer was last changed. */
  readonly changes: Map<string, number>;
}

const logs = new WeakMap<SceneGraph, ChangeLog>();

function logOf(graph: SceneGraph): ChangeLog {
  const known = logs.get(graph);
  if (known) return known;
  const log: ChangeLog = { now: 0, changes: new Map() };
  logs.set(graph, log);
  const note = (...ids: (string | null)[]) => {
    for (const id of ids) if (id !== null) log.changes.set(id, log.now);
  };
  graph.onNodeEvents({
    created: ({ id, parentId }) => note(id, parentId),
    updated: (id) => note(id),
    previewUpdated: (id) => note(id),
    deleted: (_id, parentId) => note(parentId),
    reparented: note,
    reordered: (id, parentId, _index, oldParentId) => note(id, parentId, oldParentId),
  });
  return log;
}
