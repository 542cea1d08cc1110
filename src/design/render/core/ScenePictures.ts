import type { Canvas, CanvasKit, SkPicture } from 'canvaskit-wasm';
import { SceneGraph } from '#design/scene';
import { FrameCache } from './FrameCache';
import { recordPicture } from './recordPicture';
import { SceneChanges } from './SceneChanges';

/**
 * Recorded pictures of nodes with all that they hold. They lie in one another as their nodes do, so that after a change only what holds the
 * changed node is recorded again.
 */
export class ScenePictures {
  readonly #drawing: CanvasKit;
  readonly #pictures = new FrameCache<string, SkPicture>({
    maxWeight: 50_000,
    release: (picture) => picture.delete(),
  });
  #shared: readonly unknown[] = [];
  /** Another object after everything was forgotten. */
  look = {};

  constructor(drawing: CanvasKit) {
    this.#drawing = drawing;
  }

  /** Before each frame: forgets everything when it may look different everywhere, as in another document or when the design is played. */
  beginFrame(graph: SceneGraph, ...look: readonly unknown[]): void {
    const shared = [graph, SceneChanges.of(graph).sharedVersion(), ...look];
    if (shared.some((value, k) => value !== this.#shared[k])) this.clear();
    this.#shared = shared;
  }

  /** Records the nodes anew, for what has changed outside the document. */
  forget(nodeIds: readonly string[]): void {
    const [graph] = this.#shared;
    if (graph instanceof SceneGraph) SceneChanges.of(graph).touch(nodeIds);
  }

  /** Draws what was recorded under the key for the very same version, or records it now. */
  draw(canvas: Canvas, key: string, version: unknown, record: (canvas: Canvas) => void): void {
    canvas.drawPicture(this.get(key, version, record));
  }

  get(key: string, version: unknown, record: (canvas: Canvas) => void): SkPicture {
    return this.#pictures.get(key, version, () => recordPicture(this.#drawing, record));
  }

  endFrame(): void {
    const [graph] = this.#shared;
    // Each node has two at most: its own, and one that begins with it.
    if (graph instanceof SceneGraph && this.#pictures.size > 2 * graph.nodes.size + 100) {
      this.#pictures.deleteWhere((key) => !graph.getNode(key.replace('/', '')));
    }
    this.#pictures.endFrame();
  }

  clear(): void {
    this.look = {};
    this.#pictures.clear();
  }
}
