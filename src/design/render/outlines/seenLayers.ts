import { isDeepEqual } from '#basics';
import {
  boundPaintColors,
  CLIPPING_NODE_TYPES,
  type DesignNode,
  type DesignNodeType,
  hasInside,
  hasNoArea,
  type SceneGraph,
  withEvenBorder,
} from '#design/scene';
import { hasVisibleStroke } from './strokeOutlinePath';

/**
 * The layer whose strokes one shape made of the nodes goes on having: the first, where all that they show are areas with the same strokes around
 * them. null where something else shows, which only an outline of everything can have.
 */
export function layerOfSharedStrokes(graph: SceneGraph, nodes: readonly DesignNode[]): DesignNode | null {
  const shapes = nodes.flatMap((node) => paintedLayers(graph, node)).map(withEvenBorder);
  const [first] = shapes;
  const isAlike = (node: DesignNode) =>
    coversItsArea(node) &&
    hasInside(node) &&
    !node.independentStrokeWeights &&
    isDeepEqual(boundPaintColors(graph, node).strokes ?? node.strokes, first.strokes);
  return first && hasVisibleStroke(first) && shapes.every(isAlike) ? first : null;
}

/** All that shows of the node and in it. What masks is only a hole through which others show. */
function paintedLayers(graph: SceneGraph, node: DesignNode): DesignNode[] {
  const inside = contentOf(graph, node).flatMap((child) => paintedLayers(graph, child));
  return isPainted(node) ? [node, ...inside] : inside;
}

/** Those of the layers that one can see, or all where there are none. Many icons have a box around them that shows nothing. */
export function seenLayers(graph: SceneGraph, layers: readonly DesignNode[]): readonly DesignNode[] {
  const seen = layers.filter((layer) => !layer.isMask && isSeen(graph, layer));
  return seen.length ? seen : layers;
}

export function isSeen(graph: SceneGraph, node: DesignNode): boolean {
  return node.visible && paintedLayers(graph, node).length > 0;
}

/** Whether nothing of a layer is nearer to white than to black. */
export function isDark(graph: SceneGraph, node: DesignNode): boolean {
  const paints = paintedLayers(graph, node).flatMap(({ fills, strokes }) => [...fills, ...strokes]);
  return paints.every(
    ({ type, color, visible }) =>
      !visible || (type === 'SOLID' && 0.21 * color.r + 0.72 * color.g + 0.07 * color.b < 0.5),
  );
}

export function isPainted(node: DesignNode): boolean {
  return hasVisibleFill(node) || hasVisibleStroke(node);
}

export function hasVisibleFill({ fills }: DesignNode): boolean {
  return fills.some(({ visible }) => visible);
}

/** Whether a layer counts with its area: where that shows, and as a shape without any look. An open line has none. */
export function coversItsArea(node: DesignNode): boolean {
  const isFilled = hasVisibleFill(node) || !(containers.has(node.type) || hasVisibleStroke(node));
  return isFilled && node.type !== 'LINE' && !hasNoArea(node);
}

/** The visible layers in a container; none for shapes, also where they are made of others. */
export function layersIn(graph: SceneGraph, node: DesignNode): DesignNode[] {
  return containers.has(node.type) ? shownChildren(graph, node) : [];
}

/** Those that don't mask the others. */
export function contentOf(graph: SceneGraph, node: DesignNode): DesignNode[] {
  return layersIn(graph, node).filter(({ isMask }) => !isMask);
}

/** Whether a container shows only what lies on it. */
export function hasEdge({ type, clipsContent }: DesignNode): boolean {
  return clipsContent && CLIPPING_NODE_TYPES.has(type);
}

export function shownChildren(graph: SceneGraph, { id }: DesignNode): DesignNode[] {
  return graph.getChildren(id).filter(({ visible }) => visible);
}

const containers: ReadonlySet<DesignNodeType> = new Set(['GROUP', 'FRAME', 'COMPONENT', 'INSTANCE']);
