import type { Canvas, CanvasKit, Image, Surface } from 'canvaskit-wasm';
import { type Bounds, intersectBounds, ResourceCache } from '#design/scene';
import { boundsOfView, drawPart, makeSurfaceBeside, type SceneView } from '../core/drawPart';
import type { SceneFrame } from './SceneBacking';
import { TILE_SIZE, type TilePlace, tileBounds, tileKey, tileLevelForScale, tilesCovering } from './tileGrid';

/** What a frame did for the tiles, as those who measure the editor read it. */
export interface TileWork {
  /** All tiles of the view are there. */
  readonly covered: boolean;
  readonly visibleTileCount: number;
  readonly interruptibleCompleted: number;
  /** Left for the next frames. */
  readonly remaining: number;
  /** Left since they would have taken too long. */
  readonly skippedWithFallback: number;
  /** Left by earlier frames, and not wanted any more. */
  readonly cancelledJobs: number;
  readonly overBudgetJobs: number;
  readonly maximumJobRenderMs: number;
  /** Beyond the time that a frame has for tiles. */
  readonly deadlineOverrunMs: number;
  readonly tileAllocationMs: number;
  readonly tileDrawMs: number;
  readonly tileFlushMs: number;
  readonly tileSnapshotMs: number;
  /** Recorded pictures: that of the page for each tile. */
  readonly tileChunks: number;
}

/** Pieces of the page, drawn a few at a time and kept, so that a view that comes again shows at once. */
export class SceneTiles {
  readonly #drawing: CanvasKit;
  readonly #tiles = new ResourceCache<string, Tile>({
    maxWeight: mostTiles * bytesPerTile,
    weight: () => bytesPerTile,
    dispose: ({ image }) => image.delete(),
  });
  /** Milliseconds that each tile took, by its key. */
  readonly #costs = new ResourceCache<string, number>({ maxEntries: 8 * mostTiles });
  /** The keys of those that the last frame left. */
  #left: readonly string[] = [];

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
    for (const [key, { place }] of [...this.#tiles]) {
      if (changed.some((bounds) => intersectBounds(bounds, tileBounds(place)))) this.#tiles.delete(key);
    }
  }

  clear(): void {
    this.#tiles.clear();
    this.#costs.clear();
  }

  /**
   * Draws missing tiles for about five milliseconds, but one at least: first those in view, then those around it. "later" leaves them all for the next
   * frames, and "never" is for a view that moves. Where a view shows more of them than can be kept, there are none.
   */
  work({ target, view, drawScene }: SceneFrame, when: 'now' | 'later' | 'never'): TileWork {
    const seen = placesIn(view, target);
    const isPossible = seen.length <= mostTiles;
    const wanted = new Map<string, TilePlace>();
    for (const place of isPossible && when !== 'never' ? [...seen, ...placesIn(view, target, 1)] : []) {
      if (wanted.size < mostTiles) wanted.set(tileKey(place), place);
    }
    // Whatever is wanted counts as used, so that a new tile never takes the place of one of these.
    const missing = [...wanted].filter(([key]) => !this.#tiles.get(key));
    const cancelledJobs = this.#left.filter((key) => !wanted.has(key)).length;
    const times = { tileAllocationMs: 0, tileDrawMs: 0, tileFlushMs: 0, tileSnapshotMs: 0 };
    const start = performance.now();
    let drawn = 0;
    let skippedWithFallback = 0;
    let overBudgetJobs = 0;
    let maximumJobRenderMs = 0;
    for (const [key, place] of when === 'now' ? missing : []) {
      const begin = performance.now();
      // A tile that was never drawn may take as long as the longest of this frame.
      const isLong = begin - start + (this.#costs.get(key) ?? maximumJobRenderMs) > budgetMs;
      if (drawn === mostAtOnce || (drawn && isLong)) {
        skippedWithFallback = Number(isLong);
        break;
      }
      const image = this.#drawTile(target, view, place, drawScene, times);
      if (!image) {
        // The picture below will do.
        missing.length = drawn;
        break;
      }
      this.#tiles.set(key, { place, image });
      const duration = performance.now() - begin;
      this.#costs.set(key, 0.7 * (this.#costs.get(key) ?? duration) + 0.3 * duration);
      maximumJobRenderMs = Math.max(maximumJobRenderMs, duration);
      overBudgetJobs += Number(duration > budgetMs);
      drawn++;
    }
    this.#left = missing.slice(drawn).map(([key]) => key);
    return {
      covered: isPossible && seen.every((place) => this.#tiles.has(tileKey(place))),
      visibleTileCount: seen.length,
      interruptibleCompleted: drawn,
      remaining: this.#left.length,
      skippedWithFallback,
      cancelledJobs,
      overBudgetJobs,
      maximumJobRenderMs,
      deadlineOverrunMs: drawn ? Math.max(0, performance.now() - start - budgetMs) : 0,
      ...times,
      tileChunks: drawn,
    };
  }

  /** Over what is there; answers with how many there are. */
  drawOn(target: Surface, view: SceneView): number {
    const { FilterMode, MipmapMode } = this.#drawing;
    const canvas = target.getCanvas();
    const tiles = placesIn(view, target).flatMap((place) => this.#tiles.peek(tileKey(place)) ?? []);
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
    seen: SceneView,
    { level, x, y }: TilePlace,
    drawScene: (canvas: Canvas) => void,
    times: Record<'tileAllocationMs' | 'tileDrawMs' | 'tileFlushMs' | 'tileSnapshotMs', number>,
  ): Image | null {
    const measure = <Result>(what: keyof typeof times, run: () => Result): Result => {
      const start = performance.now();
      const result = run();
      times[what] += performance.now() - start;
      return result;
    };
    const size = { width: TILE_SIZE, height: TILE_SIZE };
    const surface = measure('tileAllocationMs', () => makeSurfaceBeside(this.#drawing, target, size));
    if (!surface) return null;
    const view = { ...seen, panX: -x * TILE_SIZE, panY: -y * TILE_SIZE, scale: level };
    try {
      measure('tileDrawMs', () =>
        drawPart(this.#drawing, surface, view, [0, 0, TILE_SIZE, TILE_SIZE], drawScene, true),
      );
      measure('tileFlushMs', () => surface.flush());
      return measure('tileSnapshotMs', () => surface.makeImageSnapshot());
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
function placesIn(view: SceneView, target: Surface, margin = 0): TilePlace[] {
  return tilesCovering(boundsOfView(view, target.imageInfo()), tileLevelForScale(view.scale), margin);
}

const whole = [0, 0, TILE_SIZE, TILE_SIZE];
const bytesPerTile = 4 * TILE_SIZE ** 2;
/** They take 128 MB. */
const mostTiles = 512;
const budgetMs = 5;
const mostAtOnce = 32;
