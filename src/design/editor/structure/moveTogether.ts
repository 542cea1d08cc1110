import type { DesignNode } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { groupBroughtMasks } from './groupMasks';
import { moveInto } from './moveInto';

/**
 * Puts layers into another one. Masks that come along with what they cut stay around that, and cut nothing else there. Answers with what lies beside
 * each other then.
 */
export function moveTogether(context: EditorContext, nodes: readonly DesignNode[], parentId: string): DesignNode[] {
  const homes = nodes.map((node) => node.parentId);
  moveInto(context.graph, nodes, parentId);
  const [parent] = context.graph.getNodes([parentId]);
  return groupBroughtMasks(context, nodes, homes, parent);
}
