import type { CanvasKit } from 'canvaskit-wasm';
import { type Bounds, type CanvasView, traceMark } from '#design/scene';
import type { DrawnState } from '../core/DrawnState';
import { drawPart, type SceneView } from '../core/drawPart';
import type { RetainedScene } from '../core/RetainedScene';
import { PreviewWindow } from './PreviewWindow';
import { type BuildListener, SceneBacking, type SceneFrame } from './SceneBacking';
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
  #hasChanged = false;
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
    this.#hasChanged = changed.length > 0;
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
    const shown = isTiled && !isMoving && !isSharper ? this.#tiles.work(frame, 'now') : null;
    const told = this.#tellBuilds(frame);
    let hasBacking = true;
    let presentedTileCount = 0;
    scene.compose(target, (surface) => {
      if (!shown?.covered) hasBacking = this.#backing.draw(surface, frame, told);
      if (!hasBacking) {
        const all = [0, 0, surface.width(), surface.height()] as const;
        drawPart(this.#drawing, surface, view, all, frame.drawScene);
      }
      if (shown) presentedTileCount = this.#tiles.drawOn(surface, view);
    });
    // Those that don't show yet may do so in the next view. A change that shows goes first.
    const work =
      shown ?? (isTiled ? this.#tiles.work(frame, isMoving ? 'never' : this.#hasChanged ? 'later' : 'now') : null);
    this.isSharp = !this.#backing.canExistBeside(target) || this.#backing.isSharpIn(view);
    if (isPreview) this.#backing.stopWork();
    else if (!work?.interruptibleCompleted) this.#backing.work(frame, told);
    const isBackingDue = this.#backing.isPending || !this.isSharp;
    if (work?.remaining || (isBackingDue && !isPreview)) this.nextFrameAt = 0;
    else this.nextFrameAt = isPreview && !isMoving ? this.#preview.until : null;
    if (work) this.#tellTiles(frame, work, presentedTileCount);
    if (shown) return shown.covered ? 'tiled' : 'tiled-fallback';
    return hasBacking ? 'backing' : 'document';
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

  #followLook({ look, reach, background }: SceneView): void {
    const next = [look, reach, ...background];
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
    const cached = { tileCacheBytes: this.#tiles.bytes, tileCacheEntries: this.#tiles.size };
    // Something always lies below the tiles, so that none must be there at once; and none is left for a later scene.
    const never = { mandatoryCompleted: 0, staleJobsDiscarded: 0 };
    traceMark('render:end', {
      layer: 'tiled-scheduler',
      sceneVersion,
      ...never,
      ...work,
      ...cached,
      presentedTileCount,
    });
    const { generation: navigationGeneration } = navigation;
    const moment = `${navigationGeneration}:${sceneVersion}`;
    if (!work.covered || navigation.phase !== 'idle' || moment === this.#lastCovered) return;
    this.#lastCovered = moment;
    const level = tileLevelForScale(view.scale);
    traceMark('tiles:coverage-complete', { level, sceneVersion, navigationGeneration, ...cached });
  }

  #tellBuilds({ state, layerCount: childCount }: LayerFrame): BuildListener {
    const { panX, panY, zoom } = state;
    return {
      begun: () => traceMark('backing:build', { phase: 'start', childCount, panX, panY, zoom }),
      sharp: (buildMs) => {
        this.#preview.noteBuild(buildMs);
        traceMark('backing:crisp', { buildMs, childCount, zoom });
      },
    };
  }
}
