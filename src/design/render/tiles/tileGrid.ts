import type { Bounds } from '#design/scene';

/** Pixels on each side. */
export const TILE_SIZE = 256;

/** One tile of a page as it looks at a level, which is how many pixels a unit of the canvas has there. */
export interface TilePlace {
  readonly level: number;
  readonly x: number;
  readonly y: number;
}

/** A few levels serve all scales. From a quarter on they are at least as fine as the screen. */
export function tileLevelForScale(scale: number): number {
  if (!(scale > 0 && scale < Infinity)) return 1;
  if (scale >= step) return Math.ceil(scale / step) * step;
  return Math.max(step / 16, step / 2 ** Math.ceil(Math.log2(step / scale)));
}

const step = 0.25;

export function tileKey({ level, x, y }: TilePlace): string {
  return `${level}:${x}:${y}`;
}

/** The part of the canvas that the tile shows. */
export function tileBounds({ level, x, y }: TilePlace): Bounds {
  const side = TILE_SIZE / level;
  return { minX: x * side, minY: y * side, maxX: (x + 1) * side, maxY: (y + 1) * side };
}

/** Row by row, with `margin` more tiles on each side. */
export function tilesCovering({ minX, minY, maxX, maxY }: Bounds, level: number, margin = 0): TilePlace[] {
  const side = TILE_SIZE / level;
  const places: TilePlace[] = [];
  for (let y = Math.floor(minY / side) - margin; y < Math.ceil(maxY / side) + margin; y++) {
    for (let x = Math.floor(minX / side) - margin; x < Math.ceil(maxX / side) + margin; x++)
      places.push({ level, x, y });
  }
  return places;
}
