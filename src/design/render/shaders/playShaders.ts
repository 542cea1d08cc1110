/*
 * Keeps the shader players in step with the editor and passes their frames to the renderer as live
 * images. `watch` runs on store changes and on each tick and decides which shaders play; `tick`
 * repeats for as long as there are players and starts at most one `drawRound` at a time. When a
 * player stops, its live image is taken back.
 */
import type { SceneGraph, Size } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import type { DrawnState } from '../core/DrawnState';
import { collectPageShaderFills } from './collectPageShaderFills';
import { hasGpuInterface } from './hasGpuInterface';
import type { ShaderPlayer } from './ShaderPlayer';
import { ShaderPlayers } from './ShaderPlayers';
import { startShader } from './startShader';

/** The canvas on which shaders play. */
export interface ShaderStage {
  readonly editor: {
    readonly graph: SceneGraph;
    readonly store: { subscribe(listener: () => void): () => void };
  };
  readonly renderer: CanvasRenderer | null;
  readonly state: DrawnState;
  /** CSS pixels. */
  readonly viewport: Size;
  /** After new frames. */
  markDirty(): void;
}

/** Lets the shaders in view move while the design is played. The answer ends it. */
export function playShaders(stage: ShaderStage): () => void {
  const { editor } = stage;
  const players = new ShaderPlayers(startShader, (hash, { nodeIds }) => {
    stage.renderer?.setLiveImage(hash, null, nodeIds);
    stage.markDirty();
  });
  let shown: readonly unknown[] = [];
  let view: readonly unknown[] = [];
  let followedAt = 0;
  let pause: ReturnType<typeof setTimeout> | undefined;
  let request: number | null = null;
  let isDrawing = false;
  let drawnAt = 0;
  let next = 0;
  /** When the renderer can't take the shaders' canvases themselves. */
  let copies = false;

  /** At once after edits, and five times a second at most while the view moves. */
  const watch = () => {
    const { play, currentPageId, sceneVersion, panX, panY, zoom } = stage.state;
    // After play has ended this still goes on until the players are gone, since following an empty
    // map is what stops them.
    if (!play && players.isEmpty) return;
    const { width, height } = stage.viewport;
    const [nowShown, nowView] = [
      [editor.graph, play, currentPageId, sceneVersion],
      [panX, panY, zoom, width, height],
    ];
    const isSame = nowShown.every((value, k) => value === shown[k]);
    if (isSame && nowView.every((value, k) => value === view[k])) return;
    // Followed at 1,000 and moved at 1,050, it waits 150 ms.
    const wait = followedAt + 200 - performance.now();
    if (isSame && wait > 0) {
      // One timer serves all moves in between, and it reads the state when it fires, so the last
      // position isn't missed.
      pause ??= setTimeout(() => {
        pause = undefined;
        watch();
      }, wait);
      return;
    }
    [shown, view, followedAt] = [nowShown, nowView, performance.now()];
    const isPlaying = play && hasGpuInterface();
    const fills = isPlaying ? collectPageShaderFills(editor.graph, currentPageId) : new Map();
    players.follow(fills, { panX, panY, zoom, viewport: { width, height } });
    if (!players.isEmpty) request ??= requestAnimationFrame(tick);
  };

  const tick = (now: number) => {
    // Set before `watch`, which would otherwise request a second frame for the same loop.
    request = players.isEmpty ? null : requestAnimationFrame(tick);
    watch();
    // Copying costs more, so copied frames are held to 30 a second.
    if (isDrawing || (copies && now - drawnAt < 1000 / 30)) return;
    isDrawing = true;
    drawnAt = now;
    drawRound(now).finally(() => {
      isDrawing = false;
    });
  };

  /** As many frames as fit into 8 ms. The next round begins with those that are left. */
  async function drawRound(now: number): Promise<void> {
    const begin = performance.now();
    const playing = players.playing();
    const first = next;
    let hasChanged = false;
    for (const k of playing.keys()) {
      // With three players and `next` at 2 the order is 2, 0, 1.
      const at = (first + k) % playing.length;
      const [hash, player] = playing[at];
      try {
        await player.drawFrame(now);
        // The player may have been stopped or replaced during the await, and its frame must not
        // bring the image back.
        if (!player.isDisposed && (await show(hash, player))) hasChanged = true;
      } catch (failure) {
        players.fail(hash, player, failure);
      }
      if (performance.now() - begin > 8) {
        // May equal the number of players; the remainder above wraps it to 0.
        next = at + 1;
        break;
      }
    }
    if (hasChanged) stage.markDirty();
  }

  async function show(hash: string, player: ShaderPlayer): Promise<boolean> {
    const { canvas, nodeIds } = player;
    if (!stage.renderer) return false;
    if (!copies && stage.renderer.setLiveImage(hash, canvas, nodeIds)) return true;
    // Stays set for the rest of this playback, so the refused way isn't tried again each frame.
    copies = true;
    const copy = await createImageBitmap(canvas);
    // The renderer is looked up anew, as it may have gone while the copy was made.
    const isShown = !player.isDisposed && stage.renderer?.setLiveImage(hash, copy, nodeIds);
    copy.close();
    return isShown ?? false;
  }

  const unsubscribe = editor.store.subscribe(watch);
  watch();
  return () => {
    unsubscribe();
    clearTimeout(pause);
    if (request !== null) cancelAnimationFrame(request);
    // Following nothing stops each player, which also takes its live image off the renderer.
    players.follow(new Map(), { panX: 0, panY: 0, zoom: 1, viewport: { width: 0, height: 0 } });
  };
}
