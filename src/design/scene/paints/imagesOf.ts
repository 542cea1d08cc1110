import type { DesignNode } from '../nodes/DesignNode';

/** The hashes of all pictures with which a layer is painted: its areas, outlines and letters. */
export function imagesOf({ fills, strokes, fillGeometry, styleRuns }: DesignNode): string[] {
  const paints = [
    ...fills,
    ...strokes,
    ...fillGeometry.flatMap((path) => path.fills ?? []),
    ...styleRuns.flatMap(({ style }) => style.fills ?? []),
  ];
  return paints.flatMap(({ imageHash }) => imageHash ?? []);
}
