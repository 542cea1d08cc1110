import type { DesignNode } from '#design/scene';
import { type InspectedLayers, inspectLayers } from './InspectedLayers';

/**
 * The layers whose fills or strokes show in the panel. A group stands for what can be selected in it, unless it has some of its own out of a file, which
 * lie behind it as a box. null when there are none.
 */
export function paintedLayers(layers: InspectedLayers, list: 'fills' | 'strokes'): InspectedLayers | null {
  const { act, edits, editor, nodes } = layers;
  const painted = (node: DesignNode): readonly DesignNode[] =>
    node.type !== 'GROUP' || hasOwn(node, list)
      ? [node]
      : editor.graph
          .getChildren(node.id)
          .filter(({ visible, locked }) => visible && !locked)
          .flatMap(painted);
  return inspectLayers(editor, act, edits, nodes.flatMap(painted));
}

/** Many files have groups with hidden ones, which nobody means. What was hidden here can be shown again. */
function hasOwn(group: DesignNode, list: 'fills' | 'strokes'): boolean {
  if (group[list].some(({ visible }) => visible)) seen[list].add(group);
  return group[list].length > 0 && seen[list].has(group);
}

const seen = { fills: new WeakSet<DesignNode>(), strokes: new WeakSet<DesignNode>() };
