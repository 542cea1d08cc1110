import type { DesignNode } from '../nodes/DesignNode';
import type { Stroke } from '../paints/Stroke';
import { edgeSegments } from '../vectors/looseSegments';
import { looseEnds } from '../vectors/segmentEnds';
import { hasNoArea } from '../vectors/withoutArea';

/** Whether strokes can lie inside or outside the node's outline. An open line has no sides. */
export function hasInside(node: Pick<DesignNode, 'type' | 'vectorNetwork' | 'fillGeometry'>): boolean {
  const { type, vectorNetwork } = node;
  if (type !== 'VECTOR') return type !== 'LINE';
  if (hasNoArea(node)) return false;
  const edges = vectorNetwork && edgeSegments(vectorNetwork);
  return !edges || (edges.length > 0 && !looseEnds({ ...vectorNetwork, segments: edges }).size);
}

/** Whether the stroke lies inside or outside the node's outline: half of one that is twice as wide. */
export function isBesideOutline(node: Parameters<typeof hasInside>[0], { align }: Pick<Stroke, 'align'>): boolean {
  return align !== 'CENTER' && hasInside(node);
}

/** The strokes as they lie on the canvas: along the middle of open vectors, unless their file has outlines of them. */
export function drawnStrokes(node: DesignNode): readonly Stroke[] {
  const { type, strokes, strokeGeometry } = node;
  if (type !== 'VECTOR' || strokeGeometry.length || hasInside(node)) return strokes;
  return strokes.map((stroke) => ({ ...stroke, align: 'CENTER' }));
}
