import type { SceneGraph } from '../document/SceneGraph';
import type { Size } from '../geometry/Rect';
import { getSizingMode } from '../resizing/sizingModes';
import { outermostInstance } from './links';
import { markInstanceOverrides } from './markInstanceOverrides';

/**
 * After a layer was resized with all that it holds: instances keep their new sizes when their components change, and their layers lie where
 * they will then, too. `before` has the old sizes, the layer's own first. Answers whether there were any.
 */
export function keepInstanceSizes(graph: SceneGraph, before: ReadonlyMap<string, Size>): boolean {
  const [rootId] = before.keys();
  const changed = new Set<string>();
  for (const [id, old] of before) {
    const node = graph.getNode(id);
    if (!node || (id !== rootId && node.type !== 'INSTANCE')) continue;
    const outermost = outermostInstance(graph, node);
    // What lies in an instance follows from its size.
    if (!outermost || (id !== rootId && node !== outermost)) continue;
    const resized = (['width', 'height'] as const).filter((side) => node[side] !== old[side]);
    if (!resized.length) continue;
    const isGiven = (side: keyof Size) =>
      getSizingMode(graph, node, side === 'width' ? 'HORIZONTAL' : 'VERTICAL') === 'FIXED';
    markInstanceOverrides(graph, id, resized.filter(isGiven));
    changed.add(outermost.id);
  }
  for (const id of changed) graph.syncInstance(id);
  return changed.size > 0;
}
