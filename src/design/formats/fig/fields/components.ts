import type { FigFieldRows, RecordField } from './FigFieldRow';

const own = { part: 'components', changed: null, variable: null } as const;
const kept = <Name extends RecordField>(name: Name) => ({ ...own, from: [name] as const, stale: [name] as const });
const anew = <Name extends RecordField>(name: Name) => ({ ...own, from: [name] as const, stale: [] as const });
const inInstances = { part: null, from: ['symbolData'], stale: [], changed: null, variable: null } as const;

export const components = {
  componentId: anew('symbolData'),
  instanceOverrides: inInstances,
  componentScale: inInstances,
  componentPropertyDefinitions: {
    ...kept('componentPropDefs'),
    from: ['componentPropDefs', 'isStateGroup', 'stateGroupPropertyValueOrders'],
    stale: ['componentPropDefs', 'stateGroupPropertyValueOrders'],
    kept: ['componentPropDefs', 'isStateGroup', 'stateGroupPropertyValueOrders'],
  },
  componentPropertyReferences: kept('componentPropRefs'),
  componentPropertyAssignments: kept('componentPropAssignments'),
  /** What a variant stands for stands in its name, too. */
  componentPropertyValues: {
    part: 'variant',
    from: ['name', 'variantPropSpecs', 'componentPropDefs'],
    stale: ['variantPropSpecs'],
    changed: null,
    variable: null,
  },
  variantPropSpecs: kept('variantPropSpecs'),
  isExposedInstance: anew('propsAreBubbled'),
  symbolDescription: anew('symbolDescription'),
  symbolLinks: anew('symbolLinks'),
  componentKey: anew('componentKey'),
  sourceLibraryKey: anew('sourceLibraryKey'),
  publishId: anew('publishID'),
  overrideKey: anew('overrideKey'),
  sharedSymbolVersion: anew('sharedSymbolVersion'),
  publishedVersion: anew('publishedVersion'),
  librarySource: { part: 'plugins', from: ['pluginData'], stale: [], changed: null, variable: null },
  isPublishable: anew('isPublishable'),
  isSymbolPublishable: anew('isSymbolPublishable'),
} satisfies Partial<FigFieldRows>;

const binding = {
  part: 'bindings',
  from: ['variableConsumptionMap', 'parameterConsumptionMap', 'pluginData', 'fillPaints', 'strokePaints'],
  stale: [],
  kept: ['variableConsumptionMap', 'parameterConsumptionMap'],
  changed: null,
  variable: null,
} as const;

export const variables = {
  boundVariables: binding,
  variableBindingScales: binding,
  variableAssignmentScales: inInstances,
  variableModes: {
    part: 'modes',
    from: ['variableModeBySetMap'],
    stale: ['variableModeBySetMap'],
    changed: { variableModeBySetMap: { kind: 'node', absent: { entries: [] } } },
    variable: null,
  },
} satisfies Partial<FigFieldRows>;
