import type { GeometryPath } from '../geometry/GeometryPath';

/** The filled outline of a vector whose file says that it has none: open lines stay lines, whatever their fill. */
export const noArea: readonly GeometryPath[] = [{ windingRule: 'NONZERO', commandsBlob: new Uint8Array() }];

export function hasNoArea({ fillGeometry }: { readonly fillGeometry: readonly GeometryPath[] }): boolean {
  return fillGeometry.length === 1 && !fillGeometry[0].commandsBlob.length;
}
