/*
 * Lists the ids in those fields of a node that refer to something, so that a caller can tell
 * whether a change of ids concerns it. The list is flat, may repeat ids, and leaves out some kinds
 * of reference on purpose.
 */
import { forEachOverride } from '../components/overrides';
import type { FieldWith } from '../fields/nodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import { collectTextRunReferences } from '../variables/textRunReferences';
import { overrideReference } from './remapNodeForTransfer';

/** Every id that the node refers to. */
export function nodeReferences(node: DesignNode): string[] {
  const characters = collectTextRunReferences(node.styleRuns);
  const overrides: string[] = [];
  // An override counts twice: for the layer that it applies to, and for the component or variable
  // that its value leads to, if any.
  forEachOverride(node.instanceOverrides, (nodeId, field, value) => {
    const reference = overrideReference(field, value);
    overrides.push(nodeId, ...(reference ? [reference.id] : []));
  });
  const { fillStyleId, strokeStyleId, textStyleId, effectStyleId, gridStyleId } = node;
  // The record type demands an entry for each field marked as referring. Assignments give keys and
  // values alike, as their types aren't known here: { p1: 'Save' } adds 'p1' and 'Save'.
  const references: Readonly<Record<FieldWith<'refers', true>, readonly (string | null)[]>> = {
    componentId: [node.componentId],
    boundVariables: Object.values(node.boundVariables),
    styleRuns: [...characters.variables, ...characters.styles],
    fillStyleId: [fillStyleId],
    strokeStyleId: [strokeStyleId],
    textStyleId: [textStyleId],
    effectStyleId: [effectStyleId],
    gridStyleId: [gridStyleId],
    componentPropertyAssignments: Object.entries(node.componentPropertyAssignments).flat(),
    componentPropertyReferences: node.componentPropertyReferences.map(({ propertyId }) => propertyId),
    componentPropertyDefinitions: node.componentPropertyDefinitions.flatMap(({ id, type, defaultValue }) =>
      type === 'INSTANCE_SWAP' ? [id, defaultValue] : [id],
    ),
    instanceOverrides: overrides,
    // Modes come with their collections, and the rest may stay behind.
    variableModes: [],
    fills: [],
    strokes: [],
    variantPropSpecs: [],
    pluginData: [],
  };
  return Object.values(references)
    .flat()
    .filter((id) => id !== null);
}
