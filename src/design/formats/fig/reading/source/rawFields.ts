import type { RecordField } from '../../fields/FigFieldRow';
import { figFieldRows, type LayerRecordField } from '../../fields/figFields';

/** What of a record is no field of layers: kept for the way back, or said anew in every file. */
// biome-ignore format: one name to a line would make this several times as long.
const otherFields: Readonly<Record<Exclude<RecordField, LayerRecordField>, 'kept' | 'anew'>> = {
  guid: 'anew', phase: 'anew', description: 'kept', key: 'kept', styleID: 'anew', version: 'kept',
  userFacingVersion: 'kept', sortPosition: 'kept', derivedSymbolData: 'anew', overriddenSymbolID: 'kept',
  guidPath: 'anew', isSlotContent: 'anew', sectionStatusInfo: 'kept', textBidiVersion: 'kept', emojiImageSet: 'kept',
  lockMode: 'kept', gridRows: 'kept', gridColumns: 'kept', gridRowGap: 'kept',
  gridColumnGap: 'kept', gridRowAnchor: 'kept', gridColumnAnchor: 'kept', gridColumnsSizing: 'kept',
  gridRowsSizing: 'kept', gridChildVerticalAlign: 'kept', gridChildHorizontalAlign: 'kept',
  prototypeStartNodeID: 'kept', transitionInfo: 'kept', prototypeInteractions: 'kept', annotationCategories: 'kept',
  slideThemeMap: 'kept', isPageDivider: 'kept', vectorOperationVersion: 'kept',
  derivedSymbolDataLayoutVersion: 'anew', variableData: 'anew', variableSetModes: 'anew', variableSetID: 'anew',
  variableResolvedType: 'anew', variableDataValues: 'anew', variableScopes: 'anew', codeSyntax: 'kept',
  pageType: 'kept', fontVersion: 'kept', semanticWeight: 'kept', semanticItalic: 'kept', textTracking: 'kept',
  textUserLayoutVersion: 'kept', textExplicitLayoutVersion: 'kept', scatterStrokeSettings: 'kept', brushType: 'kept', handoffStatusMap: 'kept', isSoftDeleted: 'kept',
  editInfo: 'kept', detachedSymbolId: 'kept', documentColorProfile: 'kept',
};

/** How a layer lays out what it holds, and stands in the layout around it. Layers in instances keep this alone. */
export const STACK_FIELD_NAMES: readonly string[] = figFieldRows.flatMap(([, { part, from }]) =>
  part === 'stack' ? from : [],
);

/** A source has a field of its own for these. */
const keptApart: readonly RecordField[] = ['parentIndex', 'size', 'transform', 'symbolData'];

/** All else of its record stays with a layer, also what newer files have and the studio never heard of. */
export const FIELDS_KEPT_OTHERWISE: ReadonlySet<string> = new Set([
  ...Object.entries(otherFields).flatMap(([name, way]) => (way === 'anew' ? [name] : [])),
  ...STACK_FIELD_NAMES,
  ...keptApart,
]);
