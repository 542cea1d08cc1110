import { guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';

/** Gives the record of a GUID's text. */
export type RecordSource = (guid: string) => Fig.NodeChange | undefined;

/** GUIDs as texts by the key of an asset, and by key, "@" and version. */
export type AssetKeyIndex = ReadonlyMap<string, string>;

/** What a shared text style says of a text. */
const SHARED_TEXT_STYLE_FIELDS = [
  'fontSize',
  'fontName',
  'lineHeight',
  'letterSpacing',
  'textDecoration',
  'textCase',
] as const;

function findStyleRecord(
  records: RecordSource,
  id: Fig.StyleId | undefined,
  assetKeys: AssetKeyIndex,
): Fig.NodeChange | undefined {
  if (id?.guid) return records(guidToString(id.guid));
  const { key, version } = id?.assetRef ?? {};
  if (key === undefined) return undefined;
  const guid = (version !== undefined && assetKeys.get(`${key}@${version}`)) || assetKeys.get(key);
  return guid === undefined ? undefined : records(guid);
}

/** Takes over what the record's shared styles say; its own copy can be out of date. The record changes in place. */
export function resolveSharedStyles(records: RecordSource, record: Fig.NodeChange, assetKeys: AssetKeyIndex): void {
  const styleOf = (id: Fig.StyleId | undefined) => findStyleRecord(records, id, assetKeys);
  const fill = styleOf(record.styleIdForFill);
  if (fill?.styleType === 'FILL' && fill.fillPaints) record.fillPaints = fill.fillPaints;
  const stroke = styleOf(record.styleIdForStrokeFill);
  if (stroke?.styleType === 'FILL' && stroke.fillPaints) record.strokePaints = stroke.fillPaints;
  const effect = styleOf(record.styleIdForEffect);
  if (effect?.styleType === 'EFFECT' && effect.effects) record.effects = effect.effects;
  const grid = styleOf(record.styleIdForGrid);
  if (grid?.styleType === 'GRID' && grid.layoutGrids) record.layoutGrids = grid.layoutGrids;
  const text = styleOf(record.styleIdForText);
  if (text?.type === 'TEXT' && text.styleType === 'TEXT') takeTextStyle(record, text);
}

function takeTextStyle(record: Fig.NodeChange, style: Fig.NodeChange): void {
  const said = SHARED_TEXT_STYLE_FIELDS.filter((field) => style[field] !== undefined);
  Object.assign(record, Object.fromEntries(said.map((field) => [field, style[field]])));
  // A style without a decoration says that there is none.
  if (style.textDecoration === undefined) delete record.textDecoration;
}
