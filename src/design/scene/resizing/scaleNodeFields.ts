import { fieldRows } from '../fields/nodeFields';
import { times } from '../fields/scaling';
import { text, textCaches } from '../fields/text';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { SCALAR_BINDING_FIELDS } from '../variables/bindingFields';
import type { GeometrySnapshot } from './geometrySnapshot';

/** All lengths of a node times `factor`, in new values; its place in the parent only with `scalePosition`. */
export function scaleNodeFields(node: DesignNode, factor: number, scalePosition: boolean): NodeChanges {
  const scaled: Record<string, unknown> = {};
  for (const [field, { scale, layout }] of node.type === 'TEXT' ? scaledRows : scaledRowsOfOthers) {
    const value = node[field];
    if (layout !== 'place' || scalePosition) scaled[field] = value && scale ? scale(value, factor) : value;
  }
  return scaled;
}

/** The lengths of a text's letters and lines times `factor`. */
export function scaleLetters(text: GeometrySnapshot, factor: number): NodeChanges {
  const known = new Map(Object.entries(text));
  return Object.fromEntries(
    letterRows.map(([field, { scale }]) => {
      const value = known.get(field);
      return [field, value && scale ? scale(value, factor) : value];
    }),
  );
}

/** The fields that are one length each. */
export const LENGTH_FIELDS: ReadonlySet<string> = new Set(
  fieldRows.filter(([, { scale }]) => scale === times).map(([field]) => field),
);

const scaledRows = fieldRows.filter(([, { scale }]) => scale);
const letterRows = scaledRows.filter(
  ([field, { stretches }]) => stretches && (Object.hasOwn(text, field) || Object.hasOwn(textCaches, field)),
);
/** What has no letters keeps their usual size, and so it does in files. */
const scaledRowsOfOthers = scaledRows.filter(([field]) => !Object.hasOwn(text, field));

/** Bound numbers grow with their node; those bound later inside an instance do too. */
export function scaleBindingScales(
  node: DesignNode,
  factor: number,
): Pick<DesignNode, 'variableBindingScales' | 'variableAssignmentScales'> {
  const variableBindingScales = { ...node.variableBindingScales };
  const variableAssignmentScales = { ...node.variableAssignmentScales };
  for (const field of boundLengths) {
    if (node.boundVariables[field]) variableBindingScales[field] = (variableBindingScales[field] ?? 1) * factor;
    if (node.type === 'INSTANCE') variableAssignmentScales[field] = (variableAssignmentScales[field] ?? 1) * factor;
  }
  return { variableBindingScales, variableAssignmentScales };
}

const boundLengths = SCALAR_BINDING_FIELDS.filter((field) => LENGTH_FIELDS.has(field));
