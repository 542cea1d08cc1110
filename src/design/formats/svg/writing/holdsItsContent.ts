import { boundsOfSubtrees, cornerRadii, type DesignNode, getWorldMatrix, type SceneGraph } from '#design/scene';

/** Whether the layers within stay in the layer's own shape, so that clipping cuts nothing off. Turned ones may say no too often. */
export function holdsItsContent(graph: SceneGraph, node: DesignNode): boolean {
  const [a, b, left, c, d, top] = getWorldMatrix(node, graph);
  if (a !== 1 || b !== 0 || c !== 0 || d !== 1) return false;
  const content = boundsOfSubtrees(
    node.childIds.filter((id) => graph.getNode(id)?.visible),
    (id) => graph.getNode(id),
    (id) => graph.getAbsolutePosition(id),
  );
  if (!content) return true;
  const edge = Math.max(...cornerRadii(node)) * roundedAway - unseen;
  const isInside = content.minX >= left + edge && content.minY >= top + edge;
  return isInside && content.maxX <= left + node.width - edge && content.maxY <= top + node.height - edge;
}

/** So little of a pixel may stick out. */
const unseen = 0.05;

/** How far a corner stands from the sides where it is round, as a share of its radius. */
const roundedAway = 1 - Math.SQRT1_2;
