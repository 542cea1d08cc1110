import type { Canvas } from 'canvaskit-wasm';
import type { SceneGraph } from '#design/scene';
import type { CanvasRenderer } from './CanvasRenderer';
import type { RenderOptions } from './RenderOptions';
import type { ScenePictures } from './ScenePictures';

/** What working out a text takes. */
export type TextScene = Pick<DrawContext, 'renderer' | 'graph'>;

/** What all drawing of the document needs: who draws, on what, from which document. */
export interface DrawContext {
  readonly renderer: CanvasRenderer;
  /** In the coordinates of what is drawn. */
  readonly canvas: Canvas;
  readonly graph: SceneGraph;
  readonly options: RenderOptions;
  /** Absent for drawing that shows another state than the editor's canvas does. */
  readonly pictures?: ScenePictures;
  /** Whether a layer can't show in this frame. Recordings outlast it, and hold all layers. */
  readonly isOutside?: ((id: string) => boolean) | undefined;
}
