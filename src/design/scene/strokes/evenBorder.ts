import type { DesignNode } from '../nodes/DesignNode';

/** The weight of all sides of a box that could have weights of their own; undefined where they differ, or where there are none. */
export function evenBorderWeight(node: DesignNode): number | undefined {
  const { independentStrokeWeights, borderTopWeight, borderRightWeight, borderBottomWeight, borderLeftWeight } = node;
  const isEven = [borderRightWeight, borderBottomWeight, borderLeftWeight].every((side) => side === borderTopWeight);
  return independentStrokeWeights && isEven && borderTopWeight > 0 ? borderTopWeight : undefined;
}

/** Such a border goes around the corners, as any other stroke does. */
export function withEvenBorder(node: DesignNode): DesignNode {
  const weight = evenBorderWeight(node);
  if (!weight) return node;
  return { ...node, independentStrokeWeights: false, strokes: node.strokes.map((stroke) => ({ ...stroke, weight })) };
}
