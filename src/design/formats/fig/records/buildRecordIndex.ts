import { designLimits } from '#design/scene';
import { guidToString } from '../identifiers/figGuid';
import { resolveSharedStyles } from '../reading/resolveSharedStyles';
import type { NodeChange } from '../schema/FigRecords';
import { createResourceResolver, type ResourceResolver } from './createResourceResolver';
import { DecodingMapView } from './DecodingMapView';
import { readRecordWhole } from './readRecordWhole';
import { renameOldFields } from './renameOldFields';
import { type BindingDiagnostic, resolveAssetReferences } from './resolveAssetReferences';
import { resolveParentPropertyDefs } from './resolveParentPropertyDefs';
import { buildSourceIndex, parentIdOf, type SourceIndex } from './SourceIndex';
import { visitRecord } from './visitRecord';

/** Gives the whole record of one of which only its head was read. */
export type RecordDecoder = (header: NodeChange) => NodeChange;

/** All records of a file. They are kept as heads; whole ones are made when somebody needs them. */
export interface FigRecordIndex {
  readonly records: readonly NodeChange[];
  readonly index: SourceIndex;
  readonly resolve: ResourceResolver;
  /** Keeps what it has read for as long as the index: for components and styles, which many pages use. */
  readonly shared: RecordDecoder;
  /** Gives a decoder with a memory of its own, for what one page needs. */
  readonly scope: () => RecordDecoder;
}

export interface RecordIndexOptions {
  /** Hears of what whole records name and the file doesn't have. Without it, that is an error. */
  readonly onUnresolvedBinding?: ((diagnostic: BindingDiagnostic) => void) | undefined;
  /** Hears that a layer has more fills, strokes or effects than a design holds, and loses the lowest. */
  readonly onSurplusLooks?: (() => void) | undefined;
  /** Sees every record that is read whole. */
  readonly onRecord?: (record: NodeChange) => void;
  readonly readWhole?: RecordDecoder;
}

export function buildRecordIndex(headers: readonly NodeChange[], options: RecordIndexOptions = {}): FigRecordIndex {
  const present = headers.filter(({ phase }) => phase !== 'REMOVED');
  present.forEach(shortenName);
  const whole = buildSourceIndex(present);
  const records = attachedRecords(present, whole);
  const index = records.length === present.length ? whole : buildSourceIndex(records);
  const resolve = createResourceResolver(records);
  const preparation = { ...options, index, resolve, assetKeys: assetKeysOf(records) };
  const known = new Map<NodeChange, NodeChange>();
  const shared = rememberingDecoder(known, (header) => prepareRecord(header, preparation, shared, shared));
  const scope = () => {
    const own = rememberingDecoder(new Map(), (header) => prepareRecord(header, preparation, own, shared));
    return (header: NodeChange) => known.get(header) ?? own(header);
  };
  return { records, index, resolve, shared, scope };
}

/** Variables and their collections belong to the document, not to a page. */
export function isResource({ type }: NodeChange): boolean {
  return type === 'VARIABLE' || type === 'VARIABLE_SET';
}

/** Files keep records whose parents were deleted, and nobody can get to these. */
function attachedRecords(records: readonly NodeChange[], { children }: SourceIndex): readonly NodeChange[] {
  const attached = new Set(records.filter((record) => rootTypes.includes(record.type ?? '') || isResource(record)));
  for (const record of attached) for (const child of children.get(idOf(record)) ?? []) attached.add(child);
  return records.filter((record) => attached.has(record));
}

const rootTypes: readonly string[] = ['DOCUMENT', 'CANVAS'];

function idOf({ guid }: NodeChange): string {
  return guid ? guidToString(guid) : '';
}

function assetKeysOf(records: readonly NodeChange[]): ReadonlyMap<string, string> {
  const keyed = records.filter(({ guid, key }) => guid && key);
  return new Map(
    keyed.flatMap((record): [string, string][] => {
      const { key = '', version } = record;
      return [[key, idOf(record)], ...(version ? [[`${key}@${version}`, idOf(record)] as [string, string]] : [])];
    }),
  );
}

function rememberingDecoder(known: Map<NodeChange, NodeChange>, decode: RecordDecoder): RecordDecoder {
  return (header) => {
    let record = known.get(header);
    if (!record) {
      record = decode(header);
      known.set(header, record);
    }
    return record;
  };
}

interface Preparation extends RecordIndexOptions {
  readonly index: SourceIndex;
  readonly resolve: ResourceResolver;
  readonly assetKeys: ReadonlyMap<string, string>;
}

/** A whole record with what it leaves to other records: the definitions of its set and the content of shared styles. */
function prepareRecord(
  header: NodeChange,
  {
    index,
    resolve,
    assetKeys,
    onUnresolvedBinding = refuse,
    onSurplusLooks,
    onRecord,
    readWhole = readRecordWhole,
  }: Preparation,
  decode: RecordDecoder,
  shared: RecordDecoder,
): NodeChange {
  const record = readWhole(header);
  onRecord?.(record);
  resolveAssetReferences(record, idOf(header), resolve, onUnresolvedBinding);
  resolveParentPropertyDefs(record, ancestorsOf(header, index, decode));
  const styles = new DecodingMapView(index.sources, (each) =>
    each.styleType && each !== header ? shared(each) : each,
  );
  visitRecord(record, (each) => {
    shortenName(each);
    renameOldFields(each);
    removeUnknownPlace(each);
    resolveSharedStyles((id) => styles.get(id), each, assetKeys);
    if (removeSurplusLooks(each)) onSurplusLooks?.();
  });
  return record;
}

/** Millions of letters, of which nobody sees more than a few, would hold up every list that shows them. */
function shortenName(record: NodeChange): void {
  const { name = '' } = record;
  if (name.length > designLimits.nameLength) record.name = name.slice(0, designLimits.nameLength);
}

/** What the file's own program couldn't work out, such as the size of a group whose content is hidden, stands there as numbers that are none. */
function removeUnknownPlace(record: NodeChange): void {
  const { size, transform } = record;
  if (size && !Object.values(size).every(Number.isFinite)) delete record.size;
  if (transform && !Object.values(transform).every(Number.isFinite)) delete record.transform;
}

/** Thousands of shadows would hold up every edit around them. */
function removeSurplusLooks(record: NodeChange): boolean {
  const { looks } = designLimits;
  let isChanged = false;
  for (const field of ['fillPaints', 'backgroundPaints', 'strokePaints', 'effects'] as const) {
    const list = record[field];
    if (!list || list.length <= looks) continue;
    Object.assign(record, { [field]: list.slice(-looks) });
    isChanged = true;
  }
  return isChanged;
}

function refuse({ sourceId, field }: BindingDiagnostic): void {
  throw new Error(`Unresolved binding ${sourceId}: ${field}`);
}

function* ancestorsOf(record: NodeChange, { sources }: SourceIndex, decode: RecordDecoder): Generator<NodeChange> {
  for (let parent = sources.get(parentIdOf(record) ?? ''); parent; parent = sources.get(parentIdOf(parent) ?? ''))
    yield decode(parent);
}
