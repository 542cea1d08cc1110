import type { Path } from 'canvaskit-wasm';
import { type Bounds, type DesignNode, type SceneGraph, unionBoundsPair } from '#design/scene';
import type { DrawContext, TextScene } from '../core/DrawContext';
import { SceneChanges } from '../core/SceneChanges';
import { booleanOperationPath } from '../outlines/flattenPath';
import { withPaint } from '../paints/withPaint';
import { getFillGeometry } from '../shapes/geometryPaths';
import { forEachVisibleStroke } from '../strokes/drawNodeStrokes';
import { drawStrokeAlong } from '../strokes/drawStrokeAlong';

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
    forEachVisibleStroke(context, node, (stroke) => drawStrokeAlong(context, path, node, stroke));
  }
}

/** The box around that shape: parts of its children that are cut off don't count. null for one that shows nothing. */
export function combinedInk(scene: TextScene, node: DesignNode): Bounds | null {
  let ink: Bounds | null = null;
  for (const path of outlineOf(scene, node)) {
    if (path.isEmpty()) continue;
    const [minX, minY, maxX, maxY] = path.computeTightBounds();
    ink = unionBoundsPair(ink, { minX, minY, maxX, maxY });
  }
  return ink;
}

function outlineOf({ renderer, graph }: TextScene, node: DesignNode): readonly Path[] {
  if (hasStoredOutline(graph, node)) return getFillGeometry(renderer, node);
  return renderer.booleanPathCache.get(node.id, SceneChanges.of(graph).versionOf(node.id), () => {
    const path = booleanOperationPath(renderer, node, graph);
    return path ? [path] : [];
  });
}

/** Whether the outline in its file still holds: neither the shape nor anything in it has been edited. */
export function hasStoredOutline(graph: SceneGraph, node: DesignNode): boolean {
  return node.fillGeometry.length > 0 && isAsInFile(graph, node);
}

function isAsInFile(graph: SceneGraph, node: DesignNode): boolean {
  const { format, editedFields } = node.source;
  return (
    format === 'fig' && !editedFields.length && graph.getChildren(node.id).every((child) => isAsInFile(graph, child))
  );
}
