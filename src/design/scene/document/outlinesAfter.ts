import { isDeepEqual } from '#basics';
import type { OutlineInfluence } from '../fields/FieldRow';
import { fieldsWith } from '../fields/nodeFields';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import type { Stroke } from '../paints/Stroke';
import { lineStrokeOutline, sideOfStroke } from '../strokes/lineStrokes';
import { movesLetters } from './textCacheResets';

/**
 * The outlines that a file has of a layer, once the changes make others of them: anew for strokes beside their line, and none for what shows
 * itself what it covers. What a row of `nodeFields` doesn't say an outline follows from leaves it as it is, such as places, names and colours.
 */
export function outlinesAfter(node: DesignNode, changes: NodeChanges): NodeChanges {
  const { type, arcData, fillGeometry, strokeGeometry } = node;
  if (!fillGeometry.length && !strokeGeometry.length) return {};
  // All else is stretched with its box.
  const hasNewSize = (type === 'LINE' || type === 'BOOLEAN_OPERATION') && differs(node, changes, sizes);
  const isDrawnAnew = type === 'BOOLEAN_OPERATION' || (type === 'ELLIPSE' && arcData !== null);
  const hasNewShape = hasNewSize || (isDrawnAnew && differs(node, changes, figures));
  return {
    ...(isDrawnAnew && hasNewShape && !changes.fillGeometry && { fillGeometry: [] }),
    ...((hasNewShape || movesLetters(node, changes) || differs(node, changes, strokeFields)) &&
      strokeOutlineAfter(node, changes)),
  };
}

function strokeOutlineAfter(node: DesignNode, changes: NodeChanges): NodeChanges {
  if (!node.strokeGeometry.length || 'strokeGeometry' in changes) return {};
  const after = Object.assign({ ...node }, changes);
  const [stroke] = after.strokes;
  if (node.type === 'LINE' && sideOfStroke(node))
    return stroke ? { strokeGeometry: [lineStrokeOutline(after, stroke)] } : {};
  const hasOnlyOutline = node.type === 'VECTOR' && !node.vectorNetwork;
  return hasOnlyOutline ? {} : { strokeGeometry: [] };
}

/** Whether a boolean shape around the layer is another one after the changes. */
export function reshapesCombined(node: DesignNode, changes: NodeChanges): boolean {
  const isStroked = ({ strokes = node.strokes }: NodeChanges) => strokes.some(({ visible }) => visible);
  return (
    movesLetters(node, changes) || differs(node, changes, combinedFields) || isStroked(changes) !== isStroked(node)
  );
}

const fieldsOf = (...influences: readonly OutlineInfluence[]) => fieldsWith('outline', ...influences);

const sizes: readonly NodeField[] = ['width', 'height'];
const figures = fieldsOf('shape').filter((field) => !sizes.includes(field) && !field.endsWith('Geometry'));
const strokeFields = fieldsOf('strokes');
const combinedFields = fieldsOf('shape', 'strokes', 'combined');

function differs(node: DesignNode, changes: NodeChanges, fields: readonly NodeField[]): boolean {
  return fields.some((field) => {
    if (!(field in changes) || changes[field] === node[field]) return false;
    return !isDeepEqual(shapeIn(changes, field), shapeIn(node, field));
  });
}

/** Of paints, their colours don't count. */
function shapeIn(fields: NodeChanges, field: NodeField): unknown {
  if (field === 'fills') return fields.fills?.some(({ visible }) => visible);
  return field === 'strokes' ? fields.strokes?.map(shapeOf) : fields[field];
}

function shapeOf({ weight, align, cap, join, dashPattern = [] }: Stroke) {
  return { weight, align, cap, join, dashPattern };
}
