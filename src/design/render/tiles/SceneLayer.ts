import type { CanvasKit } from 'canvaskit-wasm';
import { type Bounds, type CanvasView, traceMark } from '#design/scene';
import type { DrawnState } from '../core/DrawnState';
import { drawPart, type SceneView } from '../core/drawPart';
import type { RetainedScene } from '../core/RetainedScene';
import { PreviewWindow } from './PreviewWindow';
import { SceneBacking, type SceneFrame } from './SceneBacking';
import { SceneTiles, type TileWork } from './SceneTiles';
import { tileLevelForScale } from './tileGrid';

/** A frame of a canvas that shows the document alone. */
export interface LayerFrame extends SceneFrame {
  readonly state: Pick<DrawnState, keyof CanvasView | 'sceneVersion' | 'navigation'>;
  readonly isTiled: boolean;
  readonly layerCount: number;
}

/** How the scene came onto a canvas of its own. */
export type LayerSource = 'tiled' | 'tiled-fallback' | 'backing' | 'document';

/** Keeps what a canvas shows that has only the document on it: a large picture for while the view moves, and tiles if it is to have them. */
export class SceneLayer {
  readonly #drawing: CanvasKit;
  readonly #backing: SceneBacking;
  readonly #tiles: SceneTiles;
  readonly #preview = new PreviewWindow();
  #look: readonly unknown[] = [];
  #lastView: CanvasView | null = null;
  #lastCovered = '';
  /** When to draw again though nothing has changed, on the page's clock; null for never. */
  nextFrameAt: number | null = null;
  /** The canvas shows the document as sharply as it can. */
  isSharp = true;

  constructor(drawing: CanvasKit) {
    this.#drawing = drawing;
    this.#backing = new SceneBacking(drawing);
    this.#tiles = new SceneTiles(drawing);
  }

  /** What looks different now on the canvas. It must hear of each change, whoever draws the frame. */
  forget(changed: readonly Bounds[] | 'all'): void {
    if (changed === 'all') this.clear();
    else {
      this.#backing.forget(changed);
      this.#tiles.forget(changed);
    }
  }

  draw(scene: RetainedScene, frame: LayerFrame): LayerSource {
    const { target, view, state, isTiled } = frame;
    this.#followLook(view);
    this.#followView(state);
    const isMoving = state.navigation.phase !== 'idle';
    const isPreview = isMoving || performance.now() < this.#preview.until;
    // Between two levels, tiles are softer than a picture that was made for this very view.
    const isSharper = tileLevelForScale(view.scale) !== view.scale && this.#backing.isSharpIn(view);
    const work = isTiled && !isMoving && !isSharper ? this.#tiles.work(frame) : null;
    let hasBacking = true;
    let presented = 0;
    scene.compose(target, (surface) => {
      const composed = { ...frame, target: surface };
      if (!work?.isCovered) hasBacking = this.#backing.draw(composed);
      if (!hasBacking) {
        const all = [0, 0, surface.width(), surface.height()] as const;
        drawPart(this.#drawing, surface, view, all, frame.drawScene);
      }
      if (work) presented = this.#tiles.drawOn(surface, view);
    });
    this.isSharp = !hasBacking || this.#backing.isSharpIn(view);
    if (isPreview) this.#backing.stopWork();
    else if (!work?.drawn) this.#sharpen(frame);
    const isBackingDue = this.#backing.canExist && (this.#backing.isPending || !this.isSharp);
    if (work?.remaining || (isBackingDue && !isPreview)) this.nextFrameAt = 0;
    else this.nextFrameAt = isPreview && !isMoving ? this.#preview.until : null;
    if (!work) return hasBacking ? 'backing' : 'document';
    this.#tellTiles(frame, work, presented);
    return work.isCovered ? 'tiled' : 'tiled-fallback';
  }

  /** Somebody else draws the frame, and all of it. */
  rest(): void {
    this.nextFrameAt = null;
    this.isSharp = true;
  }

  clear(): void {
    this.#backing.clear();
    this.#tiles.clear();
  }

  endFrame(): void {
    this.#tiles.endFrame();
  }

  #followLook({ look, background }: SceneView): void {
    const next = [look, ...background];
    if (next.some((value, k) => value !== this.#look[k])) this.clear();
    this.#look = next;
  }

  #followView({ panX, panY, zoom }: CanvasView): void {
    const last = this.#lastView;
    if (last?.panX === panX && last.panY === panY && last.zoom === zoom) return;
    this.#lastView = { panX, panY, zoom };
    this.#preview.noteMove(performance.now());
    const hasBacking = this.#backing.exists;
    traceMark('backing:preview', { previewUntil: this.#preview.until, hasBacking, panX, panY, zoom });
  }

  #tellTiles({ state, view }: LayerFrame, work: TileWork, presentedTileCount: number): void {
    const { navigation, sceneVersion } = state;
    const { isCovered: covered, drawn, remaining, longestMs, overrunMs, seen } = work;
    const [tileCacheBytes, tileCacheEntries] = [this.#tiles.bytes, this.#tiles.size];
    traceMark('render:end', {
      layer: 'tiled-scheduler',
      sceneVersion,
      interruptibleCompleted: drawn,
      remaining,
      deadlineOverrunMs: overrunMs,
      maximumJobRenderMs: longestMs,
      tileCacheBytes,
      tileCacheEntries,
      visibleTileCount: seen,
      presentedTileCount,
      covered,
    });
    const { generation: navigationGeneration } = navigation;
    const moment = `${navigationGeneration}:${sceneVersion}`;
    if (!covered || moment === this.#lastCovered) return;
    this.#lastCovered = moment;
    const level = tileLevelForScale(view.scale);
    const detail = { level, sceneVersion, navigationGeneration, tileCacheEntries, tileCacheBytes };
    traceMark('tiles:coverage-complete', detail);
  }

  #sharpen(frame: LayerFrame): void {
    const { state, layerCount: childCount } = frame;
    const { panX, panY, zoom } = state;
    this.#backing.work(frame, {
      begun: () => traceMark('backing:build', { phase: 'start', childCount, panX, panY, zoom }),
      sharp: (buildMs) => {
        this.#preview.noteBuild(buildMs);
        traceMark('backing:crisp', { buildMs, childCount, zoom });
      },
    });
  }
}
