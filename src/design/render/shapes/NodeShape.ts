/*
 * Finds the area of a node as a rectangle, oval, rounded rectangle or list of paths, and draws it,
 * clips to it or turns it into one path. The three exported functions go through `withShape`,
 * which has `shapeOf` choose the form, lends it to a callback and then frees the paths made for
 * that call. Stored paths belong to the renderer and are marked as shared, so they outlive it. A
 * shape must therefore not be kept beyond its callback.
 */
import type { Canvas, Paint, Path } from 'canvaskit-wasm';
import { type DesignNode, hasCornerRadius, smoothBoxPath, usesSmoothCorners } from '#design/scene';
import { drawPath } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { arcPath } from './arcPath';
import { drawCommands } from './drawCommands';
import { getFillGeometry, getVectorPaths } from './geometryPaths';
import { joinPaths } from './joinPaths';
import { makePolygonPath } from './makePolygonPath';
import { offsetPath } from './offsetPath';
import { boxOf, makeRRect } from './roundedRects';

/** The area of a node in its own coordinates, in the simplest form that the drawing library has for it. */
type NodeShape =
  | { readonly kind: 'rect'; readonly box: number[] }
  | { readonly kind: 'oval'; readonly box: number[] }
  | { readonly kind: 'rounded'; readonly box: number[] }
  | { readonly kind: 'paths'; readonly paths: readonly Path[]; readonly isShared?: boolean };

/** Fills or strokes the node's shape with the paint as it is. */
export function drawNodeShape(
  renderer: CanvasRenderer,
  canvas: Canvas,
  node: DesignNode,
  paint: Paint,
  spread = 0,
): void {
  withShape(renderer, node, spread, (shape) => {
    if (shape.kind === 'rect') canvas.drawRect(shape.box, paint);
    else if (shape.kind === 'oval') canvas.drawOval(shape.box, paint);
    else if (shape.kind === 'rounded') canvas.drawRRect(shape.box, paint);
    else for (const path of shape.paths) canvas.drawPath(path, paint);
  });
}

/** Lets only what lies in the node's shape through, or only what lies outside. */
export function clipNodeShape(renderer: CanvasRenderer, canvas: Canvas, node: DesignNode, isOutside = false): void {
  const { ClipOp } = renderer.drawing;
  const operation = isOutside ? ClipOp.Difference : ClipOp.Intersect;
  // Several paths have to become one first: clipped one after the other with Intersect, they would
  // leave only what they have in common. Ovals take the same way, as the canvas has no clip for
  // them. An empty list becomes an empty path, which lets nothing through, or everything if
  // `isOutside`.
  withShape(renderer, node, 0, (shape) => {
    if (shape.kind === 'rect') canvas.clipRect(shape.box, operation, true);
    else if (shape.kind === 'rounded') canvas.clipRRect(shape.box, operation, true);
    else if (shape.kind === 'paths' && shape.paths.length === 1) canvas.clipPath(shape.paths[0], operation, true);
    else {
      const path = joinShape(renderer, shape);
      canvas.clipPath(path, operation, true);
      path.delete();
    }
  });
}

/** The node's shape as one path. The caller frees it. */
export function makeNodeShapePath(renderer: CanvasRenderer, node: DesignNode): Path {
  // `joinShape` makes a new path even of a single stored one, so the result survives the cleanup
  // and freeing it doesn't touch the renderer's cache.
  return withShape(renderer, node, 0, (shape) => joinShape(renderer, shape));
}

function joinShape({ drawing }: CanvasRenderer, shape: NodeShape): Path {
  if (shape.kind === 'paths') return joinPaths(drawing, shape.paths);
  return drawPath(drawing, (path) => {
    if (shape.kind === 'rect') path.addRect(shape.box);
    else if (shape.kind === 'oval') path.addOval(shape.box);
    else path.addRRect(shape.box);
  });
}

/**
 * `use` must be done with the shape when it returns. A callback that went on after an await would
 * find its paths freed. They are freed also when it throws.
 */
function withShape<Result>(
  renderer: CanvasRenderer,
  node: DesignNode,
  spread: number,
  use: (shape: NodeShape) => Result,
): Result {
  const shape = shapeOf(renderer, node, spread);
  try {
    return use(shape);
  } finally {
    if (shape.kind === 'paths' && !shape.isShared) for (const path of shape.paths) path.delete();
  }
}

/**
 * The order matters: a stored outline goes before what the type and size would give, and smooth
 * corners before plain ones, as a node with both would otherwise get a simple rounded rectangle.
 * What no case catches is its box.
 */
function shapeOf(renderer: CanvasRenderer, node: DesignNode, spread: number): NodeShape {
  const { drawing } = renderer;
  const stored = storedPaths(renderer, node);
  // Without a spread these are the cached paths themselves. With one they are new, so the shape
  // isn't marked as shared and `withShape` frees them.
  if (stored.length) return spread ? grown(renderer, stored, spread) : { kind: 'paths', paths: stored, isShared: true };
  // A vector without an outline covers nothing; falling through would give it its whole box.
  if (node.type === 'VECTOR') return { kind: 'paths', paths: [] };
  if (node.type === 'ELLIPSE') {
    const arc = arcPath(drawing, node);
    return arc ? grownOwn(renderer, arc, spread) : { kind: 'oval', box: boxOf(node, spread) };
  }
  if (node.type === 'POLYGON' || node.type === 'STAR')
    return grownOwn(renderer, makePolygonPath(drawing, node), spread);
  if (usesSmoothCorners(node)) {
    return { kind: 'paths', paths: [drawPath(drawing, (path) => drawCommands(path, smoothBoxPath(node, spread)))] };
  }
  if (hasCornerRadius(node)) return { kind: 'rounded', box: makeRRect(node, spread) };
  return { kind: 'rect', box: boxOf(node, spread) };
}

/** Vectors are what their stored outline says; of an ellipse only an arc needs it, whose corners may be rounded. */
function storedPaths(renderer: CanvasRenderer, node: DesignNode): readonly Path[] {
  if (node.type === 'ELLIPSE' && node.arcData) return getFillGeometry(renderer, node);
  if (node.type !== 'VECTOR') return [];
  const filled = getFillGeometry(renderer, node);
  if (filled.length) return filled;
  // The path for loose lines comes after those of the regions, so two regions and a loose line
  // give three paths, of which two stay. Without regions, `0 || undefined` keeps the list whole.
  const regions = node.vectorNetwork?.regions ?? [];
  // Lines beside its areas cover nothing.
  return getVectorPaths(renderer, node).slice(0, regions.length || undefined);
}

/**
 * Takes over the path: it either goes into the shape, to be freed by `withShape`, or is freed here
 * once its grown copy exists.
 */
function grownOwn(renderer: CanvasRenderer, path: Path, spread: number): NodeShape {
  if (!spread) return { kind: 'paths', paths: [path] };
  const shape = grown(renderer, [path], spread);
  path.delete();
  return shape;
}

/**
 * Leaves the given paths to their owner. Each is grown by itself, so neighbours may overlap
 * afterwards, and one whose offset fails drops out.
 */
function grown({ drawing }: CanvasRenderer, paths: readonly Path[], spread: number): NodeShape {
  return { kind: 'paths', paths: paths.flatMap((path) => offsetPath(drawing, path, spread) ?? []) };
}
