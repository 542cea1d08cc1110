import type { RecordField } from '../../fields/FigFieldRow';
import { figFieldRows, type LayerRecordField } from '../../fields/figFields';

/** What of a record is no field of layers: kept for the way back, or said anew by what writes the record. */
// biome-ignore format: one name to a line would make this several times as long.
const otherFields: Readonly<Record<Exclude<RecordField, LayerRecordField>, 'kept' | 'anew'>> = {
  guid: 'anew', phase: 'anew', description: 'kept', key: 'kept', styleID: 'anew', version: 'kept',
  userFacingVersion: 'kept', sortPosition: 'kept', derivedSymbolData: 'anew', overriddenSymbolID: 'anew',
  guidPath: 'anew', isSlotContent: 'anew', sectionStatusInfo: 'kept', textBidiVersion: 'kept', emojiImageSet: 'kept',
  lockMode: 'kept', gridRows: 'kept', gridColumns: 'kept', gridRowGap: 'kept',
  gridColumnGap: 'kept', gridRowAnchor: 'kept', gridColumnAnchor: 'kept', gridColumnsSizing: 'kept',
  gridRowsSizing: 'kept', gridChildVerticalAlign: 'kept', gridChildHorizontalAlign: 'kept',
  prototypeStartNodeID: 'kept', transitionInfo: 'kept', prototypeInteractions: 'kept', annotationCategories: 'kept',
  slideThemeMap: 'kept', isPageDivider: 'kept', vectorOperationVersion: 'kept',
  derivedSymbolDataLayoutVersion: 'anew', variableData: 'anew', variableSetModes: 'anew', variableSetID: 'anew',
  variableResolvedType: 'anew', variableDataValues: 'anew', variableScopes: 'anew', codeSyntax: 'kept',
  pageType: 'kept', scatterStrokeSettings: 'kept', brushType: 'kept', handoffStatusMap: 'kept', isSoftDeleted: 'kept',
  editInfo: 'kept', detachedSymbolId: 'kept', documentColorProfile: 'kept',
};

const keptFields = new Set<string>([
  ...figFieldRows.flatMap(([, { stale, kept = stale }]) => kept),
  ...Object.entries(otherFields).flatMap(([name, way]) => (way === 'kept' ? [name] : [])),
]);

/** What a layer keeps of its record as it was, so that all that nobody edits goes back to the file unchanged. */
export const RAW_NODE_FIELD_NAMES: readonly string[] = [...keptFields];

/** The same for its auto layout. */
export const STACK_FIELD_NAMES: readonly string[] = figFieldRows.flatMap(([, { part, from }]) =>
  part === 'stack' ? from.filter((name) => !keptFields.has(name)) : [],
);

/** What a layer says itself, whatever its record said. All else is kept, with all that newer files have and the studio never heard of. */
export const FIELDS_SAID_ANEW: ReadonlySet<string> = new Set(
  [...figFieldRows.flatMap(([, { from }]) => from), ...Object.keys(otherFields)].filter(
    (name) => !keptFields.has(name),
  ),
);
