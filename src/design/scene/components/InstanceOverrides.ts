/**
 * What an instance changed: fields of its own, and fields of the layers inside it by their ids. `true` says that the field keeps
 * the node's own value; a few fields store a value instead.
 */
export interface InstanceOverrides {
  readonly self: FieldOverrides;
  readonly descendants: ReadonlyMap<string, FieldOverrides>;
}

export type FieldOverrides = ReadonlyMap<string, unknown>;

/** Overrides that are being written; a node's own never change in place. */
export interface InstanceOverridesDraft {
  readonly self: Map<string, unknown>;
  readonly descendants: Map<string, Map<string, unknown>>;
}

export function createInstanceOverrides(): InstanceOverridesDraft {
  return { self: new Map(), descendants: new Map() };
}

export function cloneInstanceOverrides({ self, descendants }: InstanceOverrides): InstanceOverridesDraft {
  return {
    self: cloneFields(self),
    descendants: new Map([...descendants].map(([nodeId, fields]) => [nodeId, cloneFields(fields)])),
  };
}

function cloneFields(fields: FieldOverrides): Map<string, unknown> {
  return new Map([...fields].map(([field, value]) => [field, structuredClone(value)]));
}
