import { isDeepEqual } from '#basics';
import { bytesToHex } from '#design/scene';
import { openFigArchive } from '../fig/container/openFigArchive';
import { guidToString, NULL_FIG_GUID } from '../fig/identifiers/figGuid';
import { wrapFigBlobs } from '../fig/reading/source/wrapFigBlobs';
import { renameOldFields } from '../fig/records/renameOldFields';
import { visitRecord } from '../fig/records/visitRecord';
import type { NodeChange } from '../fig/schema/FigRecords';

/** What two .fig files say differently, record by record, as "FRAME 1:5 Card: effects". Below stands what may differ, and why. */
export function recordDifferences(before: Uint8Array, after: Uint8Array): readonly string[] {
  const [earlier, later] = [recordsOf(before), recordsOf(after)];
  const keys = [...earlier.values()].flatMap(({ overrideKey }) => (overrideKey ? [guidToString(overrideKey)] : []));
  const ids = new Set([...earlier.keys(), ...keys]);
  return [...earlier].flatMap(([id, record]) => {
    const title = `${record.type} ${id} ${record.name}`;
    const other = later.get(id);
    if (!other) return [`${title}: missing`];
    const free = freeFields(record, other);
    const [said, saidLater] = [record, other].map((each) => meaningOf(withoutVoidOverrides(each, ids)));
    const fields = new Set([...Object.keys(said), ...Object.keys(saidLater)]);
    return [...fields]
      .filter((field) => !free.has(field) && !isDeepEqual(comparable(said[field]), comparable(saidLater[field])))
      .map((field) => `${title}: ${field}`);
  });
}

/** What older files say otherwise has the names of today. */
function recordsOf(file: Uint8Array): ReadonlyMap<string, NodeChange> {
  const { nodeChanges, blobs } = openFigArchive(file);
  for (const record of nodeChanges) visitRecord(record, renameOldFields);
  return new Map(
    nodeChanges.flatMap((record) => (record.guid ? [[guidToString(record.guid), wrapFigBlobs(record, blobs)]] : [])),
  );
}

/** Instances can speak of layers that aren't there any more. */
function withoutVoidOverrides(record: NodeChange, ids: ReadonlySet<string>): NodeChange {
  const { symbolOverrides, ...symbolData } = record.symbolData ?? {};
  if (!symbolOverrides) return record;
  const isThere = ({ guidPath }: NodeChange) => guidPath?.guids?.every((guid) => ids.has(guidToString(guid)));
  return { ...record, symbolData: { ...symbolData, symbolOverrides: symbolOverrides.filter(isThere) } };
}

/** Worked out anew with every save, or only there for the order among others. */
const workedOut = ['derivedSymbolData', 'derivedSymbolDataLayoutVersion'];

/** A record says the same without these. */
const usual: Readonly<Record<string, unknown>> = {
  visible: true,
  opacity: 1,
  locked: false,
  mask: false,
  maskIsOutline: false,
  maskType: 'ALPHA',
  blendMode: 'PASS_THROUGH',
  strokeCap: 'NONE',
  strokeWeight: 1,
  strokeAlign: 'CENTER',
  strokeJoin: 'MITER',
  cornerRadius: 0,
  rectangleCornerRadiiIndependent: false,
  autoRename: true,
  frameMaskDisabled: true,
  resizeToFit: false,
  isPublishable: false,
  isSymbolPublishable: false,
  symbolDescription: '',
  textAlignHorizontal: 'LEFT',
  textAlignVertical: 'TOP',
  textCase: 'ORIGINAL',
  textDecoration: 'NONE',
  textDecorationSkipInk: true,
  textBidiVersion: 1,
  emojiImageSet: 'APPLE',
  fontVersion: '',
  paragraphIndent: 0,
  paragraphSpacing: 0,
  listSpacing: 0,
  fontVariantCommonLigatures: true,
  fontVariantContextualLigatures: true,
  fontVariantDiscretionaryLigatures: false,
  fontVariantHistoricalLigatures: false,
  fontVariantOrdinal: false,
  fontVariantSlashedZero: false,
  fontVariantNumericFigure: 'NORMAL',
  fontVariantNumericSpacing: 'NORMAL',
  fontVariantNumericFraction: 'NORMAL',
  fontVariantCaps: 'NORMAL',
  backgroundEnabled: true,
  backgroundOpacity: 1,
  documentColorProfile: 'SRGB',
};

function meaningOf(record: NodeChange): Readonly<Record<string, unknown>> {
  const { parentIndex, cornerRadius = 0 } = record;
  const entries = Object.entries({ ...record, parentIndex: parentIndex?.guid }).filter(
    ([field, value]) =>
      !workedOut.includes(field) &&
      value !== usual[field] &&
      !(Array.isArray(value) && !value.length) &&
      !isNothing(value) &&
      !(/^rectangle.*CornerRadius$/.test(field) && value === cornerRadius),
  );
  return Object.fromEntries(entries);
}

function isNothing(value: unknown): boolean {
  return isDeepEqual(value, NULL_FIG_GUID) || isDeepEqual(value, { guid: NULL_FIG_GUID });
}

/** Who follows a shared style says what that says now, whatever stood there before. */
const byStyle: Readonly<Record<string, readonly string[]>> = {
  styleIdForFill: ['fillPaints'],
  styleIdForStrokeFill: ['strokePaints'],
  styleIdForEffect: ['effects'],
  styleIdForGrid: ['layoutGrids'],
  styleIdForText: ['fontSize', 'fontName', 'lineHeight', 'letterSpacing', 'textDecoration', 'textCase'],
};

function freeFields(before: NodeChange, after: NodeChange): ReadonlySet<string> {
  return new Set([
    ...Object.entries(byStyle).flatMap(([style, fields]) => (style in after ? fields : [])),
    // Pages and the document itself have a colour below all layers, which old files don't say.
    ...('backgroundColor' in before ? [] : ['backgroundColor']),
    // Sets of old files leave it to the names of their variants what these stand for.
    ...(before.isStateGroup && !before.componentPropDefs ? ['componentPropDefs', 'pluginData'] : []),
    ...(before.variantPropSpecs ? [] : ['variantPropSpecs']),
    // Newer programs look here, too, for the properties that a layer shows.
    ...(before.componentPropRefs && !before.parameterConsumptionMap ? ['parameterConsumptionMap'] : []),
    ...(before.transform ? [] : ['transform']),
  ]);
}

/** Records in one order of their fields, and bytes as texts. */
function comparable(value: unknown, name?: string): unknown {
  // Other programs don't know it.
  if (value === 'SPACE_EVENLY') return 'SPACE_BETWEEN';
  // Pictures are called after their bytes, also those that weren't.
  if (name === 'hash') return typeof value;
  if (value instanceof Uint8Array) return bytesToHex(value);
  if (Array.isArray(value)) return value.map((each) => comparable(each));
  if (typeof value !== 'object' || value === null) return value;
  const followed = Object.keys(value).flatMap((field) => byStyle[field] ?? []);
  // A key names the same as an id.
  const isNamedTwice = 'assetRef' in value;
  const entries = Object.entries(value).filter(
    ([field, each]) =>
      each !== undefined &&
      !(Array.isArray(each) && !each.length) &&
      !followed.includes(field) &&
      !(isNamedTwice && field === 'guid'),
  );
  return Object.fromEntries(entries.map(([name, each]) => [name, comparable(each, name)]));
}
