/*
 * Rewrites a component's behaviour so that it speaks of properties by name instead of by id. A
 * lookup from id to name is built from the node's properties, and booleans, texts, parts and
 * states all go through it. An id that the lookup doesn't know makes its entry disappear, and a
 * group left without entries is missing from the result altogether. Numbers refer to no property
 * here and are copied as they are.
 */
import { type ComponentBehaviour, type DesignNode, getVariantProperties, type SceneGraph } from '#design/scene';

/** A component's behaviour with the names of its properties in place of their ids. */
export interface BehaviourDescription extends Pick<ComponentBehaviour, 'kind'> {
  /**
   * A plain string is the property's name; the object form appears when the boolean carries more
   * than its id, such as the values for on and off.
   */
  readonly values?: Readonly<Record<string, string | BehaviourValue>>;
  readonly numbers?: ComponentBehaviour['numbers'];
  readonly parts?: Readonly<Record<string, string>>;
  readonly states?: { readonly property: string } & Omit<NonNullable<ComponentBehaviour['states']>, 'propertyId'>;
}

/** A variant property that stands for yes and no. */
export interface BehaviourValue {
  readonly property: string;
  readonly on?: string;
  readonly off?: string;
}

/** Leaves out what refers to a property that is gone. */
export function describeComponentBehaviour(
  graph: SceneGraph,
  node: DesignNode,
  { kind, booleans, texts, numbers, parts, states }: ComponentBehaviour,
): BehaviourDescription {
  const names = new Map(getVariantProperties(graph, node).map(({ id, name }) => [id, name]));
  // `flatMap` filters and maps in one pass: an unknown id yields an empty list, a known one a
  // single pair under the same key.
  const named = <Value, Result>(
    record: Readonly<Record<string, Value>>,
    idOf: (value: Value) => string,
    describe: (name: string, value: Value) => Result,
  ) =>
    Object.entries(record).flatMap(([key, value]): [string, Result][] => {
      const name = names.get(idOf(value));
      return name === undefined ? [] : [[key, describe(name, value)]];
    });

  // Texts come last, so where a boolean and a text share a key, the text's name is what
  // `Object.fromEntries` keeps.
  const values = [
    ...named(
      booleans,
      ({ propertyId }) => propertyId,
      (property, { propertyId: _, ...options }) => (Object.keys(options).length ? { property, ...options } : property),
    ),
    ...named(
      texts,
      ({ propertyId }) => propertyId,
      (name) => name,
    ),
  ];
  const slots = named(
    parts,
    (propertyId) => propertyId,
    (name) => name,
  );
  // Without states the id is undefined, and so is the name, which leaves `states` out below just
  // like a property that is gone.
  const { propertyId, ...stateValues } = states ?? {};
  const property = propertyId === undefined ? undefined : names.get(propertyId);
  // A length of 0 spreads to nothing, so empty groups add no key. The numbers are cloned so that a
  // caller who changes the description leaves the behaviour alone.
  return {
    kind,
    ...(values.length && { values: Object.fromEntries(values) }),
    ...(Object.keys(numbers).length && { numbers: structuredClone(numbers) }),
    ...(slots.length && { parts: Object.fromEntries(slots) }),
    ...(property !== undefined && { states: { property, ...stateValues } }),
  };
}
