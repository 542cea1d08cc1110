import { isDeepEqual } from '#basics';
import { strokeShapes } from '../fields/strokes';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import type { Stroke } from '../paints/Stroke';
import { lineStrokeOutline, sideOfStroke } from '../strokes/lineStrokes';
import { losesLetters } from './textCacheResets';

/**
 * The outline that a file has of a stroke, once the changes make another of it: anew for strokes beside their line, and none for what shows itself
 * where its strokes run.
 */
export function strokeOutlineAfter(node: DesignNode, changes: NodeChanges): NodeChanges {
  if (!node.strokeGeometry.length || 'strokeGeometry' in changes) return {};
  const isLine = node.type === 'LINE';
  const after = Object.assign({ ...node }, changes);
  const reshaping: readonly NodeField[] = isLine ? [...shapingFields, 'width', 'height'] : shapingFields;
  const isReshaped =
    losesLetters(node, changes) ||
    reshaping.some((field) => field in changes && !isDeepEqual(changes[field], node[field])) ||
    !isDeepEqual(after.strokes.map(shapeOf), node.strokes.map(shapeOf));
  if (!isReshaped) return {};
  const [stroke] = after.strokes;
  if (isLine && sideOfStroke(node)) return stroke ? { strokeGeometry: [lineStrokeOutline(after, stroke)] } : {};
  const hasOnlyOutline = node.type === 'VECTOR' && !node.vectorNetwork;
  return hasOnlyOutline ? {} : { strokeGeometry: [] };
}

const shapingFields = Object.keys(strokeShapes) as (keyof typeof strokeShapes)[];

function shapeOf({ weight, align, cap, join, dashPattern = [] }: Stroke) {
  return { weight, align, cap, join, dashPattern };
}
