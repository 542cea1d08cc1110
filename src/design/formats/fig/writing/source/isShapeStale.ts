import { type DesignNode, geometryBounds, keepsOutlines, type Point } from '#design/scene';
import { drawnShape } from '../../fields/FigFieldRow';
import { isResized } from '../look/writePlacement';
import { staleFigFields } from './keptRawFields';

/** Whether a box, star or the like has another shape than its file had worked out. Auto layout resizes them, too, which is no edit of theirs. */
export function isShapeStale(node: DesignNode): boolean {
  if (keepsOutlines(node)) return false;
  const stale = staleFigFields(node.source.editedFields);
  return drawnShape.some((field) => stale.has(field)) || isResized(node, sizeInFile(node));
}

/** Layers in instances have no record of their own that says it, but boxes are as large as their outline. */
function sizeInFile({ type, width, height, source, fillGeometry }: DesignNode): Point {
  if (source.fig.rawSize) return source.fig.rawSize;
  const bounds = type === 'STAR' || type === 'POLYGON' ? null : geometryBounds(fillGeometry);
  return bounds ? { x: bounds.width, y: bounds.height } : { x: width, y: height };
}
