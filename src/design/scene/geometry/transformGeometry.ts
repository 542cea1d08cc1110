/*
 * Applies an affine map to packed paths and hands back new ones, leaving those passed in as they
 * were. Lists go path by path through transformGeometryBlob, which rewrites the coordinates in
 * place inside a fresh copy of the bytes.
 */
import { cloneGeometry, clonePaints } from '../nodes/cloneRecords';
import type { GeometryBlob, GeometryPath } from './GeometryPath';
import { visitGeometryPoints } from './geometryCommands';

/** A copy of the path with every point at (a·x + b·y + tx, c·x + d·y + ty). */
export function transformGeometryBlob(
  blob: GeometryBlob,
  a: number,
  b: number,
  c: number,
  d: number,
  tx = 0,
  ty = 0,
): GeometryBlob {
  // The copy has a buffer of its own, so offsets into it count from byte 0 even where `blob` is a
  // view into a larger buffer.
  const copy = new Uint8Array(blob);
  const view = new DataView(copy.buffer);
  visitGeometryPoints(copy, (offset) => {
    // Both old coordinates are read before either is written, because the new y also depends on
    // the old x.
    const x = view.getFloat32(offset, true);
    const y = view.getFloat32(offset + 4, true);
    view.setFloat32(offset, a * x + b * y + tx, true);
    view.setFloat32(offset + 4, c * x + d * y + ty, true);
  });
  return copy;
}

/** The same for all paths of a node. */
export function scaleGeometry(
  paths: readonly GeometryPath[],
  a: number,
  b: number,
  c: number,
  d: number,
  tx = 0,
  ty = 0,
): GeometryPath[] {
  return paths.map(({ windingRule, commandsBlob, fills }) => ({
    windingRule,
    commandsBlob: transformGeometryBlob(commandsBlob, a, b, c, d, tx, ty),
    ...(fills && { fills: clonePaints(fills) }),
  }));
}

export function stretchGeometry(paths: readonly GeometryPath[], scaleX: number, scaleY: number): GeometryPath[] {
  // Without any stretching the numbers needn't be recomputed, but the caller still gets a copy.
  return scaleX === 1 && scaleY === 1 ? cloneGeometry(paths) : scaleGeometry(paths, scaleX, 0, 0, scaleY);
}
