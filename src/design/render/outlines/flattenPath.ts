import type { Path } from 'canvaskit-wasm';
import {
  type DesignNode,
  getLocalMatrix,
  hasInside,
  hasOutlineOfFile,
  maskGroups,
  maskingLayer,
  type Rect,
  type SceneGraph,
} from '#design/scene';
import { drawPath, releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { combineAll } from '../shapes/combineAll';
import { type Combination, combinePaths } from '../shapes/combinePaths';
import { cutPath } from '../shapes/cutPath';
import { getFillGeometry, getStrokeLines } from '../shapes/geometryPaths';
import { joinPaths } from '../shapes/joinPaths';
import { hasWholeTextOutline } from '../text/textOutline';
import { nodeOutlinePath } from './nodeOutlinePath';
import {
  contentOf,
  coversItsArea,
  hasEdge,
  hasVisibleFill,
  isDark,
  isPainted,
  isSeen,
  layersIn,
  seenLayers,
  shownChildren,
} from './seenLayers';
import { hasVisibleStroke, strokeOutlinePath } from './strokeOutlinePath';

type OutlineOf = (renderer: CanvasRenderer, node: DesignNode, graph: SceneGraph) => Path | null;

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
    const content = contentOf(graph, node);
    const counted = isPainted(node) ? content.filter((child) => isSeen(graph, child)) : seenLayers(graph, content);
    if (counted.length) {
      const inside = contentPath(renderer, node, graph, counted, withStrokes ? flattenPath : areaPath);
      if (!inside) return null;
      parts.push(own(inside));
    }
    return parts.length ? joinPaths(renderer.drawing, parts) : null;
  });
}

/** What some layers of a container cover, as far as its masks and a frame's edge let them show. null when one of them has no outline. */
function contentPath(
  renderer: CanvasRenderer,
  node: DesignNode,
  graph: SceneGraph,
  counted: readonly DesignNode[],
  outlineOf: OutlineOf,
): Path | null {
  const inside = layersPath(renderer, graph, graph.getChildren(node.id), counted, outlineOf);
  const edge = inside && hasEdge(node) ? nodeOutlinePath(renderer, node, graph) : null;
  return inside && edge ? releasing((own) => cutPath(renderer.drawing, own(inside), own(edge))) : inside;
}

/**
 * What the `counted` ones of all layers beside each other cover in their parent, each as far as the masks below it let it show. Masks that cut
 * nothing are shapes like others. null when one of them has no outline. The caller frees it.
 */
export function layersPath(
  renderer: CanvasRenderer,
  graph: SceneGraph,
  layers: readonly DesignNode[],
  counted: readonly DesignNode[],
  outlineOf: OutlineOf,
): Path | null {
  const { drawing } = renderer;
  return releasing((own) => {
    const parts: Path[] = [];
    for (const { masks, content } of maskGroups(layers)) {
      const covered: Path[] = [];
      for (const layer of content.length ? content : masks) {
        const path = counted.includes(layer) && placed(renderer, layer, outlineOf(renderer, layer, graph));
        if (path === null) return null;
        if (path && !own(path).isEmpty()) covered.push(path);
      }
      if (!covered.length) continue;
      if (content.length && masks.length)
        parts.push(own(cutPath(drawing, own(joinPaths(drawing, covered)), own(maskPath(renderer, graph, masks)))));
      else parts.push(...covered);
    }
    return joinPaths(drawing, parts);
  });
}

/** Where masks let something show. The caller frees it. */
export function maskPath(renderer: CanvasRenderer, graph: SceneGraph, masks: readonly DesignNode[]): Path {
  const shown = masks.map(maskingLayer).filter((mask) => isSeen(graph, mask));
  return layersPath(renderer, graph, shown, shown, orNothing(openPath)) ?? nothing(renderer);
}

/** What a mask lets show. Where it goes by light, dark layers close what lighter ones below them had opened. */
function openPath(renderer: CanvasRenderer, mask: DesignNode, graph: SceneGraph): Path | null {
  const { drawing } = renderer;
  if (mask.maskType !== 'LUMINANCE') return flattenPath(renderer, mask, graph);
  if (!contentOf(graph, mask).length) return isDark(graph, mask) ? null : flattenPath(renderer, mask, graph);
  return releasing((own) => {
    let open = own(nothing(renderer));
    for (const layer of contentOf(graph, mask)) {
      const path = placed(renderer, layer, flattenPath(renderer, layer, graph));
      const changed = path && combinePaths(drawing, open, own(path), isDark(graph, layer) ? 'Difference' : 'Union');
      if (changed) open = own(changed);
    }
    return open.copy();
  });
}

/** For layers that may cover nothing. */
export function orNothing(outlineOf: OutlineOf): OutlineOf {
  return (renderer, node, graph) => outlineOf(renderer, node, graph) ?? nothing(renderer);
}

function nothing({ drawing }: CanvasRenderer): Path {
  return drawPath(drawing, () => {});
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
    const counted = seenLayers(graph, contentOf(graph, node));
    const inside = counted.length ? contentPath(renderer, node, graph, counted, orNothing(partPath)) : null;
    if (inside && !own(inside).isEmpty()) parts.push(inside);
    return parts.length ? joinPaths(renderer.drawing, parts) : null;
  });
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
    const counted = contentOf(graph, node);
    const inside = counted.length ? contentPath(renderer, node, graph, counted, orNothing(outlineStrokePath)) : null;
    if (inside && !own(inside).isEmpty()) parts.push(inside);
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
  return releasing((own) => {
    const paths = shownChildren(graph, node)
      .filter((child) => !without.includes(child))
      .flatMap((child) => placed(renderer, child, partPath(renderer, child, graph)) ?? [])
      .map(own);
    return combineAll(renderer.drawing, paths, operations[node.booleanOperation ?? 'UNION']);
  });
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
  return layersIn(graph, node).every((child) =>
    canFlattenTree(renderer, child.isMask ? maskingLayer(child) : child, graph),
  );
}

export function hasStrokeInTree(node: DesignNode, graph: SceneGraph): boolean {
  return hasVisibleStroke(node) || contentOf(graph, node).some((child) => hasStrokeInTree(child, graph));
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
