import type { Path } from 'canvaskit-wasm';
import { isDeepEqual } from '#basics';
import {
  boundPaintColors,
  type DesignNode,
  type DesignNodeType,
  getLocalMatrix,
  hasInside,
  hasNoArea,
  hasOutlineOfFile,
  type Rect,
  type SceneGraph,
  withEvenBorder,
} from '#design/scene';
import { drawPath, releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { type Combination, combinePaths } from '../shapes/combinePaths';
import { getFillGeometry, getStrokeLines } from '../shapes/geometryPaths';
import { joinPaths } from '../shapes/joinPaths';
import { hasWholeTextOutline } from '../text/textOutline';
import { nodeOutlinePath } from './nodeOutlinePath';
import { hasVisibleStroke, strokeOutlinePath } from './strokeOutlinePath';

/** Everything that a node and what it holds cover, as one path in its own coordinates; null when some of it has none. Of texts only what has an outline is there. The caller frees it. */
export function flattenPath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  return coveredPath(renderer, node, graph, true);
}

/** The same without the strokes. */
export function areaPath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  return coveredPath(renderer, node, graph, false);
}

function coveredPath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph, withStrokes: boolean): Path | null {
  const isBoolean = node.type === 'BOOLEAN_OPERATION';
  if (!isBoolean && !isFlattenable(node)) return null;
  return releasing((own) => {
    const outline = isBoolean ? booleanOperationPath(renderer, node, graph) : nodeOutlinePath(renderer, node, graph);
    if (!outline) return null;
    own(outline);
    const parts = coversItsArea(node) ? [outline] : [];
    if (withStrokes && hasVisibleStroke(node)) {
      const course = isBoolean ? booleanStrokePath(renderer, node, graph) : null;
      parts.push(own(strokeOutlinePath(renderer, node, course ? own(course) : outline)));
    }
    const children = containers.has(node.type) ? shownChildren(graph, node) : [];
    for (const child of isPainted(node)
      ? children.filter((each) => isSeen(graph, each))
      : seenLayers(graph, children)) {
      const path = placed(renderer, child, coveredPath(renderer, child, graph, withStrokes));
      if (!path) return null;
      parts.push(own(path));
    }
    return parts.length ? joinPaths(renderer.drawing, parts) : null;
  });
}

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

function paintedLayers(graph: SceneGraph, node: DesignNode): DesignNode[] {
  const children = containers.has(node.type) ? shownChildren(graph, node) : [];
  const inside = children.flatMap((child) => paintedLayers(graph, child));
  return isPainted(node) ? [node, ...inside] : inside;
}

/** Those of the layers that one can see, or all where there are none. Many icons have a box around them that shows nothing. */
export function seenLayers(graph: SceneGraph, layers: readonly DesignNode[]): readonly DesignNode[] {
  const seen = layers.filter((layer) => isSeen(graph, layer));
  return seen.length ? seen : layers;
}

function isSeen(graph: SceneGraph, node: DesignNode): boolean {
  return paintedLayers(graph, node).length > 0;
}

function isPainted(node: DesignNode): boolean {
  return hasVisibleFill(node) || hasVisibleStroke(node);
}

/**
 * With what a layer counts in a boolean shape: its area, or that of its strokes where it has these and no fill. Of groups and frames only what can be
 * seen counts, if anything can. null for nothing. The caller frees it.
 */
function partPath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  return releasing((own) => {
    const parts: Path[] = [];
    const isBoolean = node.type === 'BOOLEAN_OPERATION';
    const outline = isBoolean ? booleanOperationPath(renderer, node, graph) : nodeOutlinePath(renderer, node, graph);
    if (outline) {
      own(outline);
      if (coversItsArea(node)) parts.push(outline);
      else if (hasVisibleStroke(node)) parts.push(own(strokeOutlinePath(renderer, node, outline)));
    }
    for (const child of containers.has(node.type) ? seenLayers(graph, shownChildren(graph, node)) : []) {
      const path = placed(renderer, child, partPath(renderer, child, graph));
      if (path) parts.push(own(path));
    }
    return parts.length ? joinPaths(renderer.drawing, parts) : null;
  });
}

function hasVisibleFill({ fills }: DesignNode): boolean {
  return fills.some(({ visible }) => visible);
}

/** Whether a layer counts with its area: where that shows, and as a shape without any look. An open line has none. */
function coversItsArea(node: DesignNode): boolean {
  const isFilled = hasVisibleFill(node) || !(containers.has(node.type) || hasVisibleStroke(node));
  return isFilled && node.type !== 'LINE' && !hasNoArea(node);
}

/** What all strokes of a node and of what it holds cover; null for none. The caller frees it. */
export function outlineStrokePath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  if (!isFlattenable(node)) return null;
  return releasing((own) => {
    const parts: Path[] = [];
    if (hasVisibleStroke(node)) {
      const isBoolean = node.type === 'BOOLEAN_OPERATION';
      const outline = isBoolean ? booleanStrokePath(renderer, node, graph) : nodeOutlinePath(renderer, node, graph);
      if (outline) parts.push(own(strokeOutlinePath(renderer, node, own(outline))));
    }
    for (const child of containers.has(node.type) ? shownChildren(graph, node) : []) {
      const path = placed(renderer, child, outlineStrokePath(renderer, child, graph));
      if (path) parts.push(own(path));
    }
    return parts.length ? joinPaths(renderer.drawing, parts) : null;
  });
}

/**
 * Along what the strokes of a boolean shape run: its edges, and parts that are open lines. Parts that exclude one another have all their edges in it,
 * also where they only touch. The caller frees it.
 */
export function booleanStrokePath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  const isOpen = (child: DesignNode) => child.type === 'VECTOR' && hasVisibleFill(child) && !hasInside(child);
  const isApart = (child: DesignNode) => node.booleanOperation === 'EXCLUDE' || isOpen(child);
  const apart = shownChildren(graph, node).filter(isApart);
  const isAsInFile = hasOutlineOfFile(node) && node.fillGeometry.length > 0;
  if (isAsInFile || !apart.length) return booleanOperationPath(renderer, node, graph);
  return releasing((own) => {
    const combined = combinedPath(renderer, node, graph, apart);
    const parts = apart.flatMap((child) => {
      const path = isOpen(child) ? getStrokeLines(renderer, child)[0]?.copy() : partPath(renderer, child, graph);
      return placed(renderer, child, path ?? null) ?? [];
    });
    return drawPath(renderer.drawing, (all) => {
      for (const path of combined ? [combined, ...parts] : parts) all.addPath(own(path));
      all.setFillType(renderer.drawing.FillType.EvenOdd);
    });
  });
}

/**
 * The outline that its file has of a boolean shape, or else its children, each combined with those below it. Where that fails, the old outline once
 * more. The caller frees it.
 */
export function booleanOperationPath(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Path | null {
  const stored = getFillGeometry(renderer, node);
  const combined = stored.length && hasOutlineOfFile(node) ? null : combinedPath(renderer, node, graph);
  return combined ?? (stored.length ? joinPaths(renderer.drawing, stored) : null);
}

function combinedPath(
  renderer: CanvasRenderer,
  node: DesignNode,
  graph: SceneGraph,
  without: readonly DesignNode[] = [],
): Path | null {
  const { drawing } = renderer;
  const operation = operations[node.booleanOperation ?? 'UNION'];
  let combined: Path | null = null;
  for (const child of shownChildren(graph, node)) {
    if (without.includes(child)) continue;
    const next = placed(renderer, child, partPath(renderer, child, graph));
    if (!next || !combined) {
      combined ??= next;
      continue;
    }
    const both: Path | null = combinePaths(drawing, combined, next, operation);
    combined.delete();
    next.delete();
    combined = both;
    if (!both) break;
  }
  return combined;
}

const operations: Record<NonNullable<DesignNode['booleanOperation']>, Combination> = {
  UNION: 'Union',
  SUBTRACT: 'Difference',
  INTERSECT: 'Intersect',
  EXCLUDE: 'XOR',
};

/** Whether `flattenPath` can take a node with all that it shows. Images and emoji have no outline, and sections and component sets stay containers. */
export function canFlattenTree(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): boolean {
  if (!isFlattenable(node)) return false;
  if (node.type === 'TEXT') return hasWholeTextOutline({ renderer, graph }, node);
  return (
    !containers.has(node.type) || shownChildren(graph, node).every((child) => canFlattenTree(renderer, child, graph))
  );
}

export function hasStrokeInTree(node: DesignNode, graph: SceneGraph): boolean {
  const isContainer = containers.has(node.type);
  return (
    hasVisibleStroke(node) || (isContainer && shownChildren(graph, node).some((child) => hasStrokeInTree(child, graph)))
  );
}

/** The box of a boolean shape in its parent's coordinates; null for one that shows nothing. */
export function booleanBounds(renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph): Rect | null {
  const path = booleanOperationPath(renderer, node, graph);
  if (!path) return null;
  const [left, top, right, bottom] = path.computeTightBounds();
  path.delete();
  if (right <= left && bottom <= top) return null;
  return { x: node.x + left, y: node.y + top, width: right - left, height: bottom - top };
}

function isFlattenable({ type, fills }: DesignNode): boolean {
  const hasImage = fills.some((fill) => fill.visible && fill.type === 'IMAGE');
  return !hasImage && type !== 'SECTION' && type !== 'COMPONENT_SET';
}

const containers: ReadonlySet<DesignNodeType> = new Set(['GROUP', 'FRAME', 'COMPONENT', 'INSTANCE']);

function shownChildren(graph: SceneGraph, { id }: DesignNode): DesignNode[] {
  return graph.getChildren(id).filter(({ visible }) => visible);
}

/** In the parent's coordinates. Takes the path over. */
function placed({ drawing }: CanvasRenderer, node: DesignNode, path: Path | null): Path | null {
  if (!path) return null;
  const moved = drawPath(drawing, (builder) => {
    builder.addPath(path, ...getLocalMatrix(node));
    builder.setFillType(path.getFillType());
  });
  path.delete();
  return moved;
}
