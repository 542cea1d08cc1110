import { isDeepEqual } from '#basics';
import type { NodeTree } from '../document/NodeTree';
import { textCaches } from '../fields/text';

/** What somebody else has edited in an open design: the fields that are otherwise, by the ids of layers, variables and collections. null stands for what came or went. */
export type EditsElsewhere = ReadonlyMap<string, readonly string[] | null>;

/** Both are readings of the design's files, in which the same layers have the same ids. */
export function editsBetween(before: NodeTree, now: NodeTree): EditsElsewhere {
  const edits = new Map<string, readonly string[] | null>();
  const compare = (known: ReadonlyMap<string, object>, others: ReadonlyMap<string, object>) => {
    for (const id of new Set([...known.keys(), ...others.keys()])) {
      const [one, other] = [known.get(id), others.get(id)];
      const fields = one && other ? otherFields(one, other) : null;
      if (!fields || fields.length) edits.set(id, fields);
    }
  };
  compare(before.nodes, now.nodes);
  compare(before.variables, now.variables);
  compare(before.variableCollections, now.variableCollections);
  // Layers name the style that they follow as the file does.
  for (const { id, source } of before.nodes.values())
    if (source.id && edits.get(id) === null && !now.nodes.has(id)) edits.set(source.id, null);
  return edits;
}

function otherFields(one: object, other: object): string[] {
  const fields = new Set([...Object.keys(one), ...Object.keys(other)]);
  return [...fields].filter((field) => {
    const [value, now]: unknown[] = [one, other].map((each) => Reflect.get(each, field));
    return value !== now && !workedOut.has(field) && !isDeepEqual(value, now);
  });
}

/** Says nothing of its own, or follows from the rest. */
export const workedOut: ReadonlySet<string> = new Set(['source', 'derivedLayout', ...Object.keys(textCaches)]);
