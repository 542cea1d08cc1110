import type { NodeGraph } from '../document/NodeGraph';
import type { Rect, Size } from '../geometry/Rect';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { imagesOf } from '../paints/imagesOf';
import type { GeometrySnapshot } from './geometrySnapshot';
import { getConstraints } from './getConstraints';
import { scaleLetters } from './scaleNodeFields';
import { hugsLetters, textInRoom } from './textInRoom';

/** Whether a frame holds one drawing, as a placed SVG does: all its layers grow with it, and would come apart if each were rounded for itself. */
export function isDrawing(graph: NodeGraph, frame: DesignNode): boolean {
  const layers = graph.getChildren(frame.id);
  // What an instance shows follows its component.
  if (frame.layoutMode !== 'NONE' || graph.closest(frame.id, ({ type }) => type === 'INSTANCE')) return false;
  return holdsDrawing(graph, layers) && layers.every((layer) => isScaled(graph, layer));
}

function isScaled(graph: NodeGraph, layer: DesignNode): boolean {
  const { horizontalConstraint, verticalConstraint } = getConstraints(graph, layer);
  return horizontalConstraint === 'SCALE' && verticalConstraint === 'SCALE';
}

/** Many drawings have a group around everything, and many icons are one path, whose margins would get uneven. */
function holdsDrawing(graph: NodeGraph, [first, ...others]: readonly DesignNode[]): boolean {
  if (others.length || first?.type === 'VECTOR') return true;
  return first?.type === 'GROUP' && holdsDrawing(graph, graph.getChildren(first.id));
}

/** How large each drawing was before it was resized for the first time. */
const firstSizes = new WeakMap<DesignNode, Size>();

/**
 * How much the letters in a drawing grow: as it does on its smaller side, so that words stay in their boxes, and are as before on the way back. On
 * buttons and cards, which have boxes or pictures, they stay as large as they are.
 */
export function growthOfLetters(graph: NodeGraph, drawing: DesignNode, from: Size, to: Size): number | undefined {
  if (!graph.flattenTree(drawing.id).every(({ node }) => isPartOfLogo(node))) return undefined;
  const first = firstSizes.get(drawing) ?? { width: from.width, height: from.height };
  firstSizes.set(drawing, first);
  const growth = ({ width, height }: Size) => Math.min(width / first.width, height / first.height);
  return growth(from) > 0 ? growth(to) / growth(from) : 1;
}

function isPartOfLogo(layer: DesignNode): boolean {
  return partsOfLogos.has(layer.type) || (roundShapes.has(layer.type) && !imagesOf(layer).length);
}

const partsOfLogos: ReadonlySet<DesignNodeType> = new Set(['TEXT', 'VECTOR', 'GROUP', 'BOOLEAN_OPERATION']);
const roundShapes: ReadonlySet<DesignNodeType> = new Set(['ELLIPSE', 'STAR', 'POLYGON']);

/** What a text in a drawing becomes that has this room now: its letters grow, and its box goes around them. */
export function textInDrawing(
  text: DesignNode,
  old: GeometrySnapshot,
  oldParent: Size,
  room: Rect,
  growth: number,
): NodeChanges {
  return hugsLetters(text) ? { ...scaleLetters(old, growth), ...textInRoom(text, old, oldParent, room, growth) } : {};
}
