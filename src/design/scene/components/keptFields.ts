import type { DesignNode } from '../nodes/DesignNode';
import { bindingName, namesBindings } from './bindingNames';

/** What a node inside an instance keeps when its component changes. */
export interface KeptFields {
  readonly isEmpty: boolean;
  /** As the instances around it name it. */
  names(name: string): boolean;
  /** Also true for a field whose own binding stays. */
  has(field: string): boolean;
}

/** `around`: the instances that hold the node. */
export function keptFields(node: DesignNode, around: readonly DesignNode[]): KeptFields {
  const names = new Set<string>();
  const add = (fields: ReadonlyMap<string, unknown> | undefined) => {
    if (!fields?.size) return;
    const keys = [...fields.keys()];
    const areNamed = namesBindings(keys);
    for (const key of keys) if (key !== 'boundVariables' || !areNamed) names.add(key);
  };
  for (const { instanceOverrides } of around) add(instanceOverrides.descendants.get(node.id));
  if (node.type === 'INSTANCE') add(node.instanceOverrides.self);
  if (!names.size) return nothingKept;
  return {
    isEmpty: false,
    names: (name) => names.has(name),
    has: (field) =>
      names.has(field) ||
      (Object.hasOwn(node.boundVariables, field) && (names.has('boundVariables') || names.has(bindingName(field)))),
  };
}

const nothingKept: KeptFields = { isEmpty: true, names: () => false, has: () => false };
