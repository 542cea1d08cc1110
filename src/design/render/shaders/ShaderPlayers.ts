import type { CanvasView, Size } from '#design/scene';
import type { ShaderFill } from './collectPageShaderFills';
import { ShaderPlayer } from './ShaderPlayer';
import type { StartShader } from './startShader';

/** What a canvas shows of its page. */
export interface ShaderView extends CanvasView {
  /** CSS pixels. */
  readonly viewport: Size;
}

type Attempt = Pick<ShaderPlayer, 'preset' | 'size'>;

/** One player for each shader that was in view, as sharp as it shows. */
export class ShaderPlayers {
  readonly #players = new Map<string, ShaderPlayer>();
  /** Players that get ready in another size, and then take the place of those above. */
  readonly #upgrades = new Map<string, ShaderPlayer>();
  /** There is no use in trying the very same again. */
  readonly #failedStarts = new Map<string, Attempt>();
  readonly #failedUpgrades = new Map<string, Attempt>();
  readonly #start: StartShader;
  readonly #onStop: (hash: string, player: ShaderPlayer) => void;

  constructor(start: StartShader, onStop: (hash: string, player: ShaderPlayer) => void) {
    this.#start = start;
    this.#onStop = onStop;
  }

  get isEmpty(): boolean {
    return !this.#players.size;
  }

  /** The players that are ready and in view. */
  playing(): [hash: string, player: ShaderPlayer][] {
    return [...this.#players].filter(([, player]) => player.isPlaying);
  }

  /** Begins, ends and fits the players to what a page shows. */
  follow(fills: ReadonlyMap<string, ShaderFill>, view: ShaderView): void {
    const presets = new Map([...fills].map(([hash, { preset }]) => [hash, JSON.stringify(preset)]));
    for (const [hash, { preset }] of this.#players) if (presets.get(hash) !== preset) this.#stop(hash);
    for (const [hash, fill] of fills) this.#fit(hash, fill, presets.get(hash) ?? '', view);
  }

  /** After a frame that failed: the still picture shows again. */
  fail(hash: string, player: ShaderPlayer, failure: unknown): void {
    console.warn('Could not play a shader', failure);
    if (this.#players.get(hash) !== player) return;
    this.#stop(hash);
    this.#failedStarts.set(hash, attemptOf(player));
  }

  #fit(hash: string, fill: ShaderFill, preset: string, view: ShaderView): void {
    const isVisible = isInView(fill, view);
    const size = playedSize(fill.sizes, view.zoom * (devicePixelRatio || 1));
    if (this.#failedStarts.get(hash)?.preset !== preset) this.#failedStarts.delete(hash);
    const known = this.#players.get(hash);
    if (known && isVisible && !this.#upgrades.has(hash) && !isNear(size, known.size)) {
      const failed = this.#failedUpgrades.get(hash);
      if (failed?.preset !== preset || !isNear(size, failed.size)) {
        this.#failedUpgrades.delete(hash);
        this.#upgrade(hash, known, new ShaderPlayer(preset, size));
      }
    }
    if (!known && isVisible && !this.#failedStarts.has(hash)) this.#begin(hash, new ShaderPlayer(preset, size));
    const player = this.#players.get(hash);
    if (!player) return;
    player.nodeIds = fill.nodeIds;
    player.isVisible = isVisible;
  }

  async #begin(hash: string, player: ShaderPlayer): Promise<void> {
    this.#players.set(hash, player);
    try {
      await player.start(this.#start);
    } catch (failure) {
      this.fail(hash, player, failure);
    }
  }

  async #upgrade(hash: string, old: ShaderPlayer, player: ShaderPlayer): Promise<void> {
    this.#upgrades.set(hash, player);
    try {
      await player.start(this.#start);
    } catch (failure) {
      console.warn('Could not play a shader', failure);
      if (!player.isDisposed) this.#failedUpgrades.set(hash, attemptOf(player));
      player.dispose();
    }
    if (this.#upgrades.get(hash) === player) this.#upgrades.delete(hash);
    if (player.isDisposed) return;
    player.replace(old);
    this.#players.set(hash, player);
  }

  #stop(hash: string): void {
    const player = this.#players.get(hash);
    this.#failedUpgrades.delete(hash);
    this.#upgrades.get(hash)?.dispose();
    this.#upgrades.delete(hash);
    this.#players.delete(hash);
    player?.dispose();
    if (player) this.#onStop(hash, player);
  }
}

function attemptOf({ preset, size }: ShaderPlayer): Attempt {
  return { preset, size };
}

function isInView({ bounds }: ShaderFill, { panX, panY, zoom, viewport }: ShaderView): boolean {
  return bounds.some(({ x, y, width, height }) => {
    const [left, top] = [x * zoom + panX, y * zoom + panY];
    const isBeside = left >= viewport.width || left + width * zoom <= 0;
    return !isBeside && top < viewport.height && top + height * zoom > 0;
  });
}

/** In pixels of the device: as large as the largest layer shows, and at most 1,024 on the longer side. */
function playedSize(sizes: readonly Size[], scale: number): Size {
  const width = Math.max(...sizes.map((size) => size.width)) * scale;
  const height = Math.max(...sizes.map((size) => size.height)) * scale;
  const factor = Math.min(1, 1024 / Math.max(width, height, 1));
  return { width: Math.max(1, Math.round(width * factor)), height: Math.max(1, Math.round(height * factor)) };
}

/** Near enough to be shown in the other's place. */
function isNear(a: Size, b: Size): boolean {
  const ratio = a.width / b.width;
  return ratio <= 1.5 && ratio >= 1 / 1.5;
}
