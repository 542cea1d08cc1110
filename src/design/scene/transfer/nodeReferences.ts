import { forEachOverride } from '../components/overrides';
import type { DesignNode } from '../nodes/DesignNode';
import { collectTextRunReferences } from '../variables/textRunReferences';
import { overrideReference } from './remapNodeForTransfer';

/** Every id that the node refers to. */
export function nodeReferences(node: DesignNode): string[] {
  const characters = collectTextRunReferences(node.styleRuns);
  const overrides: string[] = [];
  forEachOverride(node.instanceOverrides, (nodeId, field, value) => {
    const reference = overrideReference(field, value);
    overrides.push(nodeId, ...(reference ? [reference.id] : []));
  });
  const { fillStyleId, strokeStyleId, textStyleId, effectStyleId, gridStyleId } = node;
  return [
    node.componentId,
    ...Object.values(node.boundVariables),
    ...characters.variables,
    ...characters.styles,
    fillStyleId,
    strokeStyleId,
    textStyleId,
    effectStyleId,
    gridStyleId,
    ...Object.entries(node.componentPropertyAssignments).flat(),
    ...node.componentPropertyReferences.map(({ propertyId }) => propertyId),
    ...node.componentPropertyDefinitions.flatMap(({ id, type, defaultValue }) =>
      type === 'INSTANCE_SWAP' ? [id, defaultValue] : [id],
    ),
    ...overrides,
  ].filter((id) => id !== null);
}
