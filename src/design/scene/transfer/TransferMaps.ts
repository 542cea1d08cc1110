import { type ComponentPropertyType, typeOfPropertyField } from '../components/ComponentProperty';
import type { PlannedNode, TransferPlan } from './TransferPlan';

type IdMap = ReadonlyMap<string, string>;

/** What each id becomes in the other document. */
export interface TransferMaps {
  readonly node: IdMap;
  readonly variable: IdMap;
  readonly collection: IdMap;
  readonly mode: IdMap;
  readonly property: IdMap;
  readonly style: IdMap;
  /** By the old id. */
  readonly propertyTypes: ReadonlyMap<string, ComponentPropertyType>;
}

type ReferenceKind = Exclude<keyof TransferMaps, 'propertyTypes'>;

/** The new id. What leads nowhere is refused, called by its `name`. */
export function mapReference(maps: TransferMaps, kind: ReferenceKind, id: string, name: string = kind): string {
  const mapped = maps[kind].get(id);
  if (mapped === undefined) throw new Error(`Missing ${name} transfer mapping: ${id}`);
  return mapped;
}

/** Maps that leave everything as it is, and know nothing but the plan itself. */
export function mapsWithin({ nodes, variables, collections }: TransferPlan): TransferMaps {
  const styles = nodes.map(sharedStyleId).filter((id) => id !== null);
  const propertyTypes = propertyTypesOf(nodes, (id) => `Conflicting transfer property ${id}`);
  return {
    node: toThemselves(nodes.map(({ id }) => id)),
    variable: toThemselves(variables.map(({ id }) => id)),
    collection: toThemselves(collections.map(({ id }) => id)),
    mode: toThemselves(collections.flatMap(({ modes }) => modes.map(({ modeId }) => modeId))),
    property: toThemselves([...propertyTypes.keys()]),
    style: toThemselves(styles),
    propertyTypes,
  };
}

/** Names the style that a node defines, as others refer to it. */
export function sharedStyleId({ props: { sharedStyleType, source } }: Pick<PlannedNode, 'props'>): string | null {
  return sharedStyleType ? source.id : null;
}

/**
 * The component properties that the nodes define, and those that they only use: components that leave their set leave its definitions behind.
 * Each can have only one type.
 */
export function propertyTypesOf(
  nodes: readonly Pick<PlannedNode, 'props'>[],
  conflict = (id: string) => `Conflicting property type ${id}`,
): Map<string, ComponentPropertyType> {
  const types = new Map<string, ComponentPropertyType>();
  for (const { id, type } of nodes.flatMap(({ props }) => props.componentPropertyDefinitions)) {
    if ((types.get(id) ?? type) !== type) throw new Error(conflict(id));
    types.set(id, type);
  }
  for (const { propertyId, field } of nodes.flatMap(({ props }) => props.componentPropertyReferences))
    if (!types.has(propertyId)) types.set(propertyId, typeOfPropertyField[field]);
  return types;
}

function toThemselves(ids: readonly string[]): IdMap {
  return new Map(ids.map((id) => [id, id]));
}
