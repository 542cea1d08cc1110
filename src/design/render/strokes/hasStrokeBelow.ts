import { type DesignNode, hasInside, isOpaque, type Paint } from '#design/scene';

/** Whether a layer's one stroke lies around an opaque fill: below that it can be whole, and no seam shows between the two. */
export function hasStrokeBelow(node: DesignNode): boolean {
  const { type, fills, fillGeometry, styleRuns } = node;
  const [stroke, ...others] = node.strokes.filter(({ visible }) => visible);
  if (stroke?.align !== 'OUTSIDE' || others.length || node.independentStrokeWeights) return false;
  if (type === 'COMPONENT_SET' || node.arcData || !hasInside(node)) return false;
  const isPlain = ({ blendMode = 'NORMAL' }: Paint) => blendMode === 'NORMAL';
  const hasOwnFills = styleRuns.some(({ style }) => style.fills) || fillGeometry.some((area) => area.fills);
  return fills.some(isOpaque) && fills.every(isPlain) && !hasOwnFills;
}
