/*
 * Draws the combined shape of a boolean operation and measures it. Drawing and measuring take the
 * outline from one cache entry, so the box fits what is painted. Fills come first and strokes over
 * them; a stroke uses the outline stored with the node where there is one, and otherwise follows a
 * computed course that is cached as well.
 */
import type { Path } from 'canvaskit-wasm';
import { type Bounds, type DesignNode, hasOutlineOfFile, type Stroke, unionBoundsPair } from '#design/scene';
import type { DrawContext, TextScene } from '../core/DrawContext';
import { SceneChanges } from '../core/SceneChanges';
import { booleanOperationPath, booleanStrokePath } from '../outlines/flattenPath';
import { withPaint } from '../paints/withPaint';
import { getFillGeometry, getStrokeGeometry, type StoredPaths } from '../shapes/geometryPaths';
import { joinPaths } from '../shapes/joinPaths';
import { forEachVisibleStroke } from '../strokes/drawNodeStrokes';
import { clipToSide, drawStrokeAlong } from '../strokes/drawStrokeAlong';

/** The one shape that its children come to. Its fills lie on one another without blending. */
export function drawBooleanOperation(context: DrawContext, node: DesignNode): void {
  const { renderer, canvas } = context;
  const { drawing, paints } = renderer;
  const { BlendMode } = drawing;
  for (const path of outlineOf(context, node)) {
    for (const [index, fill] of node.fills.entries()) {
      if (!fill.visible) continue;
      withPaint(context, fill, { node, list: 'fills', index }, [paints.fillPaint], () => {
        paints.fillPaint.setBlendMode(BlendMode.SrcOver);
        canvas.drawPath(path, paints.fillPaint);
      });
    }
  }
  forEachVisibleStroke(context, node, (stroke) => drawStroke(context, node, stroke));
}

function drawStroke(context: DrawContext, node: DesignNode, stroke: Stroke): void {
  const { renderer, canvas, graph } = context;
  // An empty list, whether the node has no outline of its own or none could be got, leads to the
  // computed course.
  const stored = hasOutlineOfFile(node) ? getStrokeGeometry(renderer, node) : [];
  if (!stored.length) {
    // The suffix keeps this entry apart from the outline of the fills, which is cached under the
    // bare id.
    const course = combinedPaths(context, node, `${node.id} stroke`, () => booleanStrokePath(renderer, node, graph));
    for (const path of course) drawStrokeAlong(context, path, node, stroke);
    return;
  }
  canvas.save();
  const filled = getFillGeometry(renderer, node);
  // A centred stroke lies on both sides of the edge and needs no clip. Without a filled shape
  // there is no edge to clip to.
  if (stroke.align !== 'CENTER' && filled.length) {
    const edge = joinPaths(renderer.drawing, filled);
    clipToSide(context, edge, stroke);
    edge.delete();
  }
  // Stored strokes are already areas, so they are filled and not stroked.
  for (const path of stored) canvas.drawPath(path, renderer.paints.fillPaint);
  canvas.restore();
}

/** The box around that shape: parts of its children that are cut off don't count. null for one that shows nothing. */
export function combinedInk(scene: TextScene, node: DesignNode): Bounds | null {
  let ink: Bounds | null = null;
  for (const path of outlineOf(scene, node)) {
    // An empty path has a box of zeros, which would stretch a box from 40 to 60 into one from 0 to
    // 60.
    if (path.isEmpty()) continue;
    const [minX, minY, maxX, maxY] = path.computeTightBounds();
    ink = unionBoundsPair(ink, { minX, minY, maxX, maxY });
  }
  return ink;
}

function outlineOf(scene: TextScene, node: DesignNode): StoredPaths {
  const { renderer, graph } = scene;
  return combinedPaths(scene, node, node.id, () => booleanOperationPath(renderer, node, graph));
}

/**
 * Combines anew only when the node's version has changed. A null result is kept as an empty list,
 * so it isn't tried again for the same version and callers just loop over nothing. The cache owns
 * the paths: callers must not delete them.
 */
function combinedPaths(
  { renderer, graph }: TextScene,
  { id }: DesignNode,
  key: string,
  combine: () => Path | null,
): StoredPaths {
  return renderer.booleanPathCache.get(key, SceneChanges.of(graph).versionOf(id), () => {
    const path = combine();
    return path ? [path] : [];
  });
}
