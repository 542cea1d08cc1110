/*
 * Tells at which paths a layer's record is split into parts and how the items of its lists are
 * named. The tables for lists and for `entries` merge into one tree of `Parts`, which `partsAt`
 * walks for each answer of `recordShape`. A field that is null in the tree, or absent from it,
 * ends the walk, and its value counts as a whole.
 */
import { fieldOf, type RecordShape } from '#basics';
import type * as Fig from '../../schema/FigRecords';
import { parsedData } from './parsedPluginData';

/**
 * What people change by itself in a value: the fields of a record, or the items of a list, told apart by what `nameOf` gives. What isn't named here is
 * changed as a whole.
 */
interface Parts {
  /**
   * Takes `never` so that functions for different kinds of items fit one type; whoever calls it
   * has to cast the item.
   */
  readonly nameOf?: (item: never) => unknown;
  /** Of the record, or of each item. */
  readonly fields?: Readonly<Record<string, Parts | null>>;
}

/**
 * Without fields a record is still split, one level deep: `size` is split, but `size.x` is a
 * whole.
 */
const record = (fields: Parts['fields'] = {}): Parts => ({ fields });
const list = <Item>(nameOf: (item: Item) => unknown, fields: Parts['fields'] = {}): Parts => ({ nameOf, fields });
const byId = ({ id }: { readonly id?: unknown }) => id;

/**
 * Gives the names of the fields whose value fits `Value`. The tables below are keyed by it, so a
 * field of that kind in the schema without a row doesn't compile.
 */
type FieldsWith<Value> = {
  [Field in keyof Fig.NodeChange]-?: NonNullable<Fig.NodeChange[Field]> extends Value ? Field : never;
}[keyof Fig.NodeChange];

/** Every list of a record says what tells its items apart, or null where nothing does. */
const lists: { readonly [Field in FieldsWith<readonly object[]>]: Parts | null } = {
  backgroundPaints: null,
  componentPropAssignments: list(({ defID }: Fig.ComponentPropAssignment) => defID),
  componentPropDefs: list(byId),
  componentPropRefs: list((each: Fig.ComponentPropRef) => [each.defID, each.componentPropNodeField, each.nodeField]),
  derivedSymbolData: null,
  effects: null,
  exportSettings: null,
  fillGeometry: null,
  fillPaints: null,
  fontVariations: null,
  guides: list(({ guid }: Fig.Guide) => guid),
  layoutGrids: null,
  pluginData: list(({ pluginID, key }: Fig.PluginData) => [pluginID, key]),
  pluginRelaunchData: list(({ pluginID, command }: Fig.PluginRelaunchData) => [pluginID, command]),
  prototypeInteractions: list(byId),
  stateGroupPropertyValueOrders: list(({ property }: Fig.StateGroupPropertyValueOrder) => property),
  strokeGeometry: null,
  strokePaints: null,
  symbolLinks: null,
  textDecorationFillPaints: null,
  variableSetModes: list(byId),
  variantPropSpecs: list(({ propDefId }: Fig.VariantPropSpec) => propDefId),
};

type Entries = { readonly entries?: readonly object[] };

/** The same for what has a list of `entries`. */
const entryNames: { readonly [Field in FieldsWith<Entries>]: NonNullable<Parts['nameOf']> } = {
  codeSyntax: ({ platform }: Fig.CodeSyntaxMapEntry) => platform,
  gridColumns: byId,
  gridColumnsSizing: byId,
  gridRows: byId,
  gridRowsSizing: byId,
  handoffStatusMap: ({ guid }: Fig.HandoffStatusMapEntry) => guid,
  parameterConsumptionMap: fieldOfEntry,
  slideThemeMap: ({ themeId }: Fig.SlideThemeMapEntry) => themeId,
  variableConsumptionMap: fieldOfEntry,
  variableDataValues: ({ modeID }: Fig.VariableDataValuesEntry) => modeID,
  variableModeBySetMap: ({ variableSetID }: Fig.VariableModeBySetMapEntry) => variableSetID,
};

/**
 * Has to stay a function declaration: `entryNames` above reads it while the module loads, before a
 * `const` here would have a value.
 */
function fieldOfEntry({ variableField, nodeField }: Fig.VariableDataMapEntry): unknown {
  return [variableField, nodeField];
}

const layerFields: Parts['fields'] = {
  ...lists,
  ...Object.fromEntries(
    Object.entries(entryNames).map(([field, nameOf]) => [field, record({ entries: { nameOf, fields: {} } })]),
  ),
  parentIndex: record(),
  size: record(),
  annotationCategories: record({ items: list(byId) }),
  [parsedData]: record({
    comments: list(byId, { replies: list(byId) }),
    enabledLibraries: list(({ libraryId }: { readonly libraryId?: string }) => libraryId),
    token: record({ expressions: record() }),
    modeConditions: record(),
    boundVariables: record(),
  }),
};

/**
 * Overrides get `layerFields` rather than `layer`, so a `symbolData` within an override is changed
 * as a whole.
 */
const layer = record({
  ...layerFields,
  symbolData: record({
    symbolOverrides: list(({ guidPath }: Fig.NodeChange) => guidPath?.guids ?? [], layerFields),
  }),
});

export const recordShape: Required<RecordShape> = {
  isSplit: (path) => partsAt(path) !== undefined,
  isItem: (path) => !path.length || partsAt(path.slice(0, -1))?.nameOf !== undefined,
  // All items have names or none has: one item without an `id` makes the answer empty. Names are
  // JSON, so equal GUIDs in different objects give the same name.
  namesOf(path, items) {
    const { nameOf } = partsAt(path) ?? {};
    const names = items.map((item) => nameOf && JSON.stringify(nameOf(item as never))); // a list of the very kind that the table says
    return names.every((name) => name !== undefined) ? names : [];
  },
};

/**
 * In a list, a step is the name of an item and is passed over without a check. So `symbolData`,
 * `symbolOverrides`, a name, `size` leads to the parts of `size`, and a further `x` to undefined,
 * which stays so for all deeper steps.
 */
function partsAt(path: readonly string[]): Parts | undefined {
  return path.reduce<Parts | undefined>(
    (parts, step) =>
      parts?.nameOf ? record(parts.fields) : ((fieldOf(parts?.fields ?? {}, step) as Parts | null) ?? undefined),
    layer,
  );
}
