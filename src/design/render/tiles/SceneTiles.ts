import type { Canvas, CanvasKit, Image, Surface } from 'canvaskit-wasm';
import { type Bounds, intersectBounds } from '#design/scene';
import { drawPart, makeSurfaceBeside, type SceneView } from '../core/drawPart';
import { FrameCache } from '../core/FrameCache';
import type { SceneFrame } from './SceneBacking';
import { TILE_SIZE, type TilePlace, tileBounds, tileKey, tileLevelForScale, tilesCovering } from './tileGrid';

/** What a frame did for the tiles. */
export interface TileWork {
  /** All tiles of the view are there. */
  readonly isCovered: boolean;
  readonly seen: number;
  readonly drawn: number;
  /** Left for the next frames. */
  readonly remaining: number;
  readonly longestMs: number;
  /** Beyond the time that a frame has for tiles. */
  readonly overrunMs: number;
}

/** Pieces of the page, drawn a few at a time and kept, so that a view that comes again shows at once. */
export class SceneTiles {
  readonly #drawing: CanvasKit;
  readonly #tiles = new FrameCache<string, Tile>({
    maxWeight: 128 * 1024 * 1024,
    weight: ({ image }) => 4 * image.width() * image.height(),
    release: ({ image }) => image.delete(),
  });
  /** Milliseconds that each tile took, by its key. */
  readonly #costs = new Map<string, number>();

  constructor(drawing: CanvasKit) {
    this.#drawing = drawing;
  }

  get size(): number {
    return this.#tiles.size;
  }

  get bytes(): number {
    return this.#tiles.weight;
  }

  forget(changed: readonly Bounds[]): void {
    this.#tiles.deleteWhere((_, { place }) => changed.some((bounds) => intersectBounds(bounds, tileBounds(place))));
  }

  clear(): void {
    this.#tiles.clear();
    this.#costs.clear();
  }

  endFrame(): void {
    this.#tiles.endFrame();
  }

  /** Draws missing tiles for about five milliseconds, but one at least: first those in view, then those around it. */
  work({ target, view, drawScene }: SceneFrame): TileWork {
    const seen = placesIn(view, target);
    const around = placesIn(view, target, 1);
    const missing = [...seen, ...around].filter((place) => !this.#tiles.find(tileKey(place)));
    const wanted = new Map(missing.map((place) => [tileKey(place), place]));
    const start = performance.now();
    let drawn = 0;
    let longestMs = 0;
    for (const [key, place] of wanted) {
      const begin = performance.now();
      const isLate = begin - start + (this.#costs.get(key) ?? 0) > budgetMs;
      if (drawn === mostAtOnce || (drawn && isLate)) break;
      const image = this.#drawTile(target, view, place, drawScene);
      if (!image) {
        // The picture below will do.
        wanted.clear();
        break;
      }
      this.#tiles.get(key, null, () => ({ place, image }));
      const duration = performance.now() - begin;
      this.#costs.set(key, 0.7 * (this.#costs.get(key) ?? duration) + 0.3 * duration);
      longestMs = Math.max(longestMs, duration);
      drawn++;
    }
    const isCovered = seen.every((place) => this.#tiles.find(tileKey(place)));
    const overrunMs = drawn ? Math.max(0, performance.now() - start - budgetMs) : 0;
    return { isCovered, seen: seen.length, drawn, remaining: Math.max(0, wanted.size - drawn), longestMs, overrunMs };
  }

  /** Over what is there; answers with how many there are. */
  drawOn(target: Surface, view: SceneView): number {
    const { FilterMode, MipmapMode } = this.#drawing;
    const canvas = target.getCanvas();
    const tiles = placesIn(view, target).flatMap((place) => this.#tiles.find(tileKey(place)) ?? []);
    for (const { place, image } of tiles) {
      const side = (TILE_SIZE * view.scale) / place.level;
      // Neighbours count their common edge in the same way, so that no line stays free between them.
      const [left, right] = [place.x, place.x + 1].map((x) => view.panX + x * side);
      const [top, bottom] = [place.y, place.y + 1].map((y) => view.panY + y * side);
      const filter = side === TILE_SIZE ? FilterMode.Nearest : FilterMode.Linear;
      canvas.drawImageRectOptions(image, whole, [left, top, right, bottom], filter, MipmapMode.None);
    }
    return tiles.length;
  }

  #drawTile(
    target: Surface,
    { background, look }: SceneView,
    { level, x, y }: TilePlace,
    drawScene: (canvas: Canvas) => void,
  ): Image | null {
    const surface = makeSurfaceBeside(this.#drawing, target, { width: TILE_SIZE, height: TILE_SIZE });
    if (!surface) return null;
    const view = { panX: -x * TILE_SIZE, panY: -y * TILE_SIZE, scale: level, background, look };
    try {
      drawPart(this.#drawing, surface, view, [0, 0, TILE_SIZE, TILE_SIZE], drawScene);
      surface.flush();
      return surface.makeImageSnapshot();
    } finally {
      surface.delete();
    }
  }
}

interface Tile {
  readonly place: TilePlace;
  readonly image: Image;
}

/** The tiles that the view shows, with so many more around them. */
function placesIn({ panX, panY, scale }: SceneView, target: Surface, margin = 0): TilePlace[] {
  const [minX, minY] = [-panX / scale, -panY / scale];
  const bounds = { minX, minY, maxX: minX + target.width() / scale, maxY: minY + target.height() / scale };
  return tilesCovering(bounds, tileLevelForScale(scale), margin);
}

const whole = [0, 0, TILE_SIZE, TILE_SIZE];
const budgetMs = 5;
const mostAtOnce = 32;
