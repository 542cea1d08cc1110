import type { DesignNode } from '../nodes/DesignNode';
import type { Stroke } from '../paints/Stroke';
import { looseEnds } from '../vectors/segmentEnds';
import { hasNoArea } from '../vectors/withoutArea';

/** Whether strokes can lie inside or outside the node's outline. An open line has no sides. */
export function hasInside(node: Pick<DesignNode, 'type' | 'vectorNetwork' | 'fillGeometry'>): boolean {
  const { type, vectorNetwork } = node;
  if (type !== 'VECTOR') return type !== 'LINE';
  return !hasNoArea(node) && (!vectorNetwork || (vectorNetwork.segments.length > 0 && !looseEnds(vectorNetwork).size));
}

/** The strokes as they lie on the canvas: along the middle of open vectors, unless their file has outlines of them. */
export function drawnStrokes(node: DesignNode): readonly Stroke[] {
  const { type, strokes, strokeGeometry } = node;
  if (type !== 'VECTOR' || strokeGeometry.length || hasInside(node)) return strokes;
  return strokes.map((stroke) => ({ ...stroke, align: 'CENTER' }));
}
