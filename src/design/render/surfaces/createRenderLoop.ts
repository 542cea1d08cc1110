import type { SceneGraph } from '#design/scene';
import type { TextEditor } from '#design/text';
import type { CanvasLayer, CanvasRenderer } from '../core/CanvasRenderer';
import type { DrawnState } from '../core/DrawnState';
import type { ShaderRasterizer } from '../shaders/ShaderRasterizer';
import { getFrameScheduler } from './getFrameScheduler';

/** What a canvas needs of the editor whose document it shows. */
export interface DrawnEditor {
  readonly graph: SceneGraph;
  readonly state: DrawnState;
  readonly store: { subscribe(listener: () => void): () => void };
  readonly textEditing?: { readonly textEditor: TextEditor };
  onEditorEvent(name: DrawnEvent, handler: () => void): () => void;
  attachCanvasRenderer(renderer: CanvasRenderer): void;
  removeCanvasRenderer(renderer: CanvasRenderer): void;
  hasShaderRasterizer(): boolean;
  setShaderRasterizer(rasterizer: ShaderRasterizer | null): void;
}

type DrawnEvent =
  | 'render:requested'
  | 'repaint:requested'
  | 'viewport:changed'
  | 'navigation:changed'
  | 'selection:changed'
  | 'graph:replaced'
  | 'document:color-space-changed';

/** How one of several canvases of an editor follows it. */
export interface RenderLoopOptions {
  /** "scene" canvases show nothing of what is selected. */
  readonly layer?: CanvasLayer;
  /** What the canvas shows in place of the editor's own state. */
  getRenderState?(): DrawnState;
  /** Frames wait for as long as it answers true. */
  shouldSuspendRender?(): boolean;
}

/** Draws at most once in each refresh of the display, and only when something shows differently. */
export function createRenderLoop(
  editor: DrawnEditor,
  draw: () => void,
  { layer, getRenderState = () => editor.state, shouldSuspendRender }: RenderLoopOptions = {},
) {
  const scheduler = getFrameScheduler(editor);
  let isForced = true;
  let drawn: DrawnState | undefined;

  const check = () => {
    if (shouldSuspendRender?.()) {
      markDirty();
      return;
    }
    const { renderVersion, canvasVersion, selectedIds } = getRenderState();
    const isSame =
      drawn?.renderVersion === renderVersion &&
      drawn?.canvasVersion === canvasVersion &&
      drawn?.selectedIds === selectedIds;
    if (isForced || !isSame) draw();
  };
  const schedule = () => scheduler.schedule(check);
  const markDirty = () => {
    isForced = true;
    schedule();
  };
  const subscriptions = [
    editor.onEditorEvent('render:requested', markDirty),
    editor.onEditorEvent('repaint:requested', markDirty),
    editor.onEditorEvent('viewport:changed', markDirty),
    // What is sharp only at rest waits for the end of a move.
    editor.onEditorEvent('navigation:changed', () => {
      if (getRenderState().navigation.phase === 'idle') markDirty();
    }),
    ...(layer === 'scene' ? [] : [editor.onEditorEvent('selection:changed', schedule)]),
  ];
  return {
    markDirty,
    /** After each frame, also one that the loop didn't ask for. */
    markRendered(): void {
      isForced = false;
      drawn = getRenderState();
    },
    pause(): void {
      for (const end of subscriptions) end();
      scheduler.cancel(check);
    },
  };
}
