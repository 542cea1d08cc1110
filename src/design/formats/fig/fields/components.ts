/*
 * Maps the fields of components, variants and variable bindings to the fields of a file's record
 * that say them, and to the part that reads them. Most rows are built from a few shared pieces.
 * `satisfies` checks each row against its field and still keeps the literal types, so other code
 * can tell from the type what a row holds.
 */
import type { FigFieldRows, RecordField } from './FigFieldRow';

const own = { part: 'components', changed: null, variable: null } as const;
/**
 * The type parameter and `as const` keep the exact name in the type of `from`; a plain array would
 * widen it.
 */
const said = <Name extends RecordField>(name: Name) => ({ ...own, from: [name] as const });
/**
 * For what a record says within `symbolData`. No part reads it, as it is handled when the record
 * gets its place in the design.
 */
const inInstances = { part: null, from: ['symbolData'], changed: null, variable: null } as const;

export const components = {
  componentId: said('symbolData'),
  instanceOverrides: inInstances,
  componentScale: inInstances,
  componentPropertyDefinitions: {
    ...own,
    from: ['componentPropDefs', 'isStateGroup', 'stateGroupPropertyValueOrders'],
  },
  /** Newer files say it in the way of variables. */
  componentPropertyReferences: { ...own, from: ['componentPropRefs', 'parameterConsumptionMap'] },
  componentPropertyAssignments: said('componentPropAssignments'),
  /** What a variant stands for stands in its name, too. */
  componentPropertyValues: {
    part: 'variant',
    from: ['name', 'variantPropSpecs', 'componentPropDefs'],
    changed: null,
    variable: null,
  },
  variantPropSpecs: said('variantPropSpecs'),
  isExposedInstance: said('propsAreBubbled'),
  symbolDescription: said('symbolDescription'),
  symbolLinks: said('symbolLinks'),
  componentKey: said('componentKey'),
  sourceLibraryKey: said('sourceLibraryKey'),
  publishId: said('publishID'),
  overrideKey: said('overrideKey'),
  sharedSymbolVersion: said('sharedSymbolVersion'),
  publishedVersion: said('publishedVersion'),
  librarySource: { part: 'plugins', from: ['pluginData'], changed: null, variable: null },
  isPublishable: said('isPublishable'),
  isSymbolPublishable: said('isSymbolPublishable'),
} satisfies Partial<FigFieldRows>;

/**
 * Shared by the bindings and their scales. Paints are listed too, so a binding isn't looked for in
 * the maps alone.
 */
const binding = {
  part: 'bindings',
  from: ['variableConsumptionMap', 'parameterConsumptionMap', 'pluginData', 'fillPaints', 'strokePaints'],
  changed: null,
  variable: null,
} as const;

/**
 * Of these rows, only `variableModes` can be changed by an instance. Its "none" is a map with an
 * empty list of entries, not a missing value.
 */
export const variables = {
  boundVariables: binding,
  variableBindingScales: binding,
  variableAssignmentScales: inInstances,
  variableModes: {
    part: 'modes',
    from: ['variableModeBySetMap'],
    changed: { variableModeBySetMap: { kind: 'node', absent: { entries: [] } } },
    variable: null,
  },
} satisfies Partial<FigFieldRows>;
