import { guidToString } from '../identifiers/figGuid';
import type { ExpansionOptions } from '../instances/ExpansionOptions';
import { expandSource } from '../instances/expandSource';
import type { Occurrence } from '../instances/Occurrence';
import { type ComponentPlanEntry, planComponents } from '../instances/planComponents';
import type { NodeChange } from '../schema/FigRecords';
import { type FigRecordIndex, isResource, type RecordDecoder } from './buildRecordIndex';
import { collectPageDependencies } from './collectPageDependencies';
import { DecodingMapView } from './DecodingMapView';
import { byPosition, type SourceIndex } from './SourceIndex';

export interface FigPage {
  readonly id: string;
  readonly name: string;
  readonly internalOnly: boolean;
}

/** Reads some pages of a file, with all that they need of the others. */
export interface FigReader {
  /** Every page of the file, in order. */
  readonly pages: readonly FigPage[];
  readonly documentRecord: NodeChange | undefined;
  /** The variables and their collections. */
  readonly resources: readonly NodeChange[];
  /** Everything that the file has directly in a page or a layer, selected or not, in order. */
  childIdsOf(sourceId: string): readonly string[];
  selectPages(pageIds: Iterable<string>): FigReader;
  readPage(pageId: string, options: ExpansionOptions): Occurrence;
  /** The components that these pages show and that aren't `isDone` yet, each after those that it uses. */
  planComponents(
    pages: readonly Occurrence[],
    options: ExpansionOptions,
    isDone: (componentId: string) => boolean,
  ): readonly ComponentPlanEntry[];
  readComponent(componentId: string, options: ExpansionOptions): Occurrence;
}

export function indexFigRecords(
  records: FigRecordIndex,
  pageIds?: Iterable<string>,
  components = componentIndex(records),
): FigReader {
  const pageRecords = records.records.filter(({ type }) => type === 'CANVAS').sort(byPosition);
  const pages = pageRecords.map(({ guid, name = '', internalOnly }): FigPage => {
    if (!guid) throw new Error('Page has no GUID');
    return { id: guidToString(guid), name, internalOnly: internalOnly === true };
  });
  const selected = [...(pageIds ?? pages.filter(({ internalOnly }) => !internalOnly).map(({ id }) => id))];
  for (const id of selected) checkPage(id);
  const decode = records.scope();
  const needed = collectPageDependencies(records, selected, decode);
  const selection = decodingIndex(records, decode, (header) => needed.has(header) && !isResource(header));
  const readComponent = (id: string, options: ExpansionOptions) => expandSource(components, id, 'SYMBOL', options);
  const documentRecord = records.records.find(({ type }) => type === 'DOCUMENT');
  return {
    pages,
    documentRecord: documentRecord && decode(documentRecord),
    resources: records.records.filter(isResource).map(decode),
    childIdsOf: (id) =>
      (records.index.children.get(id) ?? []).flatMap(({ guid }) => (guid ? [guidToString(guid)] : [])),
    selectPages: (ids) => indexFigRecords(records, ids, components),
    readPage(id, options) {
      checkPage(id);
      const page = expandSource(selection, id, 'CANVAS', options);
      // What instances have put into slots lies beside the layers, but shows only there.
      return { ...page, children: page.children.filter(({ properties }) => !properties.isSlotContent) };
    },
    planComponents: (occurrences, options, isDone) =>
      planComponents(occurrences, (id) => readComponent(id, options), records.index.sources, isDone),
    readComponent,
  };

  function checkPage(id: string): void {
    if (!pages.some((page) => page.id === id)) throw new Error(`Unknown page ${id}`);
  }
}

/** All layers of the file, kept for every selection. */
function componentIndex(records: FigRecordIndex): SourceIndex {
  return decodingIndex(records, records.shared, () => true);
}

/** The layers of the file, read whole when somebody asks for them. Parents show only some of theirs. */
function decodingIndex(
  { index }: FigRecordIndex,
  decode: RecordDecoder,
  isShown: (header: NodeChange) => boolean,
): SourceIndex {
  const lists = new Map<readonly NodeChange[], readonly NodeChange[]>();
  const decodeList = (headers: readonly NodeChange[]) => {
    const decoded = lists.get(headers) ?? headers.filter(isShown).map(decode);
    lists.set(headers, decoded);
    return decoded;
  };
  return {
    sources: new DecodingMapView(index.sources, decode),
    children: new DecodingMapView(index.children, decodeList),
  };
}
