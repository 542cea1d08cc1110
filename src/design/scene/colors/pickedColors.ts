import { isDeepEqual } from '#basics';
import { readEngineMetadataEntries, writeEngineMetadataEntries } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import type { Paint } from '../paints/Paint';

/**
 * What becomes of the colours that a layer remembers as they were picked, when its paints change: each stays with its paint, and goes once that gets
 * another colour, or it would still show.
 */
export function pickedColorChanges(node: DesignNode, changes: NodeChanges): Pick<NodeChanges, 'pluginData'> {
  const { fills = node.fills, strokes = node.strokes } = changes;
  if ((fills === node.fills && strokes === node.strokes) || 'pluginData' in changes) return {};
  const entries = readEngineMetadataEntries(node.pluginData, NodeMetadataKeys.okhcl);
  if (!entries.length) return {};
  const kept = entries.flatMap((entry) => {
    const [before, after] = entry.kind === 'fill' ? [node.fills, fills] : [node.strokes, strokes];
    const index = placeOfPaint(before, after, entry.index);
    return index < 0 ? [] : [{ ...entry, index }];
  });
  if (isDeepEqual(kept, entries)) return {};
  return { pluginData: writeEngineMetadataEntries(node.pluginData, NodeMetadataKeys.okhcl, kept) };
}

/** Where a paint with this colour is now; -1 when there is none. */
function placeOfPaint(before: readonly Paint[], after: readonly Paint[], index: number): number {
  const paint = before[index];
  const stays = before.length === after.length && isDeepEqual(paint?.color, after[index]?.color);
  return stays ? index : after.findIndex((each) => isDeepEqual(each, paint));
}
