/*
 * Makes loose records a tree with one document at its root. Unsupported types go first, since the
 * ids that remain decide which parents and components count as present. New guids are then picked
 * apart from all ids in use or referred to, and layers without a present parent are moved to a new
 * page. Instances without their component become frames or end the whole call with an error.
 */
import { guidToString, parseGuid, referenceToString } from '../identifiers/figGuid';
import { isDrawnInParts } from '../reading/drawnParts';
import { parentIdOf } from '../records/SourceIndex';
import type { NodeChange } from '../schema/FigRecords';

export interface FragmentOptions {
  /** Lets an instance that is nothing but its missing component become an empty frame. */
  readonly missingComponent?: 'detach-empty';
}

/** What the studio has no place for in a copied piece of a design. */
const droppedTypes: ReadonlySet<string> = new Set([
  'STYLE',
  'STYLE_SET',
  'INTERNAL_ONLY_NODE',
  'WIDGET',
  'STAMP',
  'STICKY',
  'SHAPE_WITH_TEXT',
  'CONNECTOR',
  'CODE_BLOCK',
  'TABLE_NODE',
  'TABLE_CELL',
  'SECTION_OVERLAY',
  'SLIDE',
  'VARIABLE_COLLECTION',
]);

/** Makes copied records a document: what has lost its place comes to a page called "Clipboard". The given records stay as they are. */
export function prepareFragmentRecords(
  given: readonly NodeChange[],
  { missingComponent }: FragmentOptions = {},
): readonly NodeChange[] {
  // Children of a dropped record stay; their parent's id is then unknown, so they count as lying
  // at the top.
  const records = given.filter((record) => isDrawnInParts(record) || !droppedTypes.has(record.type ?? ''));
  const ids = new Set<string>();
  for (const { guid } of records) {
    if (!guid) throw new DamagedFragmentError('Clipboard fragment node has no GUID');
    const id = guidToString(guid);
    if (ids.has(id)) throw new DamagedFragmentError(`Duplicate fragment source ${id}`);
    ids.add(id);
  }
  const parentIds = new Set(records.map(parentIdOf));
  const componentIds = records.map(({ symbolData }) => referenceToString(symbolData?.symbolID));
  // Ids that are only referred to are taken too: otherwise a new page could get the id of an
  // absent parent or component and be mistaken for it.
  const taken = new Set<string | undefined>([...ids, ...parentIds, ...componentIds]);
  const documents = records.filter(({ type }) => type === 'DOCUMENT');
  if (documents.length > 1) throw new DamagedFragmentError('Multiple fragment documents');
  const documentGuid = documents[0]?.guid ?? freeGuid(taken);
  const documentId = guidToString(documentGuid);
  const isAtTop = (record: NodeChange) => {
    const parentId = parentIdOf(record);
    return parentId === undefined || parentId === documentId || !ids.has(parentId);
  };
  const layers = records.filter(({ type }) => type !== 'DOCUMENT');
  // Pages always go under the document, so only other layers at the top call for a new page. The
  // document's guid is chosen before: with 0:0 and 0:1 in use it gets 0:2, and this page 0:3.
  const pageGuid = layers.some((record) => record.type !== 'CANVAS' && isAtTop(record)) ? freeGuid(taken) : undefined;
  const placed = layers.map((record): NodeChange => {
    // No guid means that the parent is among the records, and the layer keeps its place there.
    const guid = record.type === 'CANVAS' ? documentGuid : isAtTop(record) ? pageGuid : undefined;
    // The old position is kept under the new parent, so layers that move together keep their
    // order.
    const position = record.parentIndex?.position ?? firstPosition;
    const detached = withComponent(record);
    return guid ? { ...detached, parentIndex: { guid, position } } : detached;
  });
  const page: NodeChange | undefined = pageGuid && {
    type: 'CANVAS',
    guid: pageGuid,
    name: 'Clipboard',
    parentIndex: { guid: documentGuid, position: firstPosition },
  };
  return [documents[0] ?? { type: 'DOCUMENT', guid: documentGuid }, ...placed, ...(page ? [page] : [])];

  function withComponent(record: NodeChange): NodeChange {
    const { symbolData, ...frame } = record;
    const componentId = referenceToString(symbolData?.symbolID);
    if (record.type !== 'INSTANCE' || !symbolData || ids.has(componentId ?? '')) return record;
    // symbolID alone makes one key; a second one, such as symbolOverrides, is content that an
    // empty frame would lose.
    const saysMore = Object.keys(symbolData).length > 1 || record.componentPropAssignments || record.derivedSymbolData;
    // Children under the instance count as content as well, and parentIds knows them by the parent
    // they name.
    const isEmpty = !saysMore && !parentIds.has(record.guid && guidToString(record.guid));
    if (missingComponent === 'detach-empty' && isEmpty) return { ...frame, type: 'FRAME' };
    throw new MissingComponentError(`Missing fragment component ${componentId}`);
  }
}

/** An instance says more than its component, and came without it. */
export class MissingComponentError extends Error {}

/** What another program has copied fits no design. */
export class DamagedFragmentError extends Error {}

const firstPosition = '!';

/**
 * Takes the lowest free number in session 0 and marks it as taken, so that the next call gets
 * another one.
 */
function freeGuid(taken: Set<string | undefined>) {
  let localID = 0;
  while (taken.has(`0:${localID}`)) localID++;
  taken.add(`0:${localID}`);
  return parseGuid(`0:${localID}`);
}
