import type { StoreApi } from 'zustand/vanilla';
import type { CanvasRenderer } from '#design/render';
import type { DesignNode, SceneGraph, TinyEmitter, UndoManager } from '#design/scene';
import type { ImageResolver } from '../clipboard/fetchMissingImages';
import type { ComponentSync } from '../components/createComponentSync';
import type { StepRecorder } from '../history/createStepRecorder';
import type { EditorState, EditorTool, NavigationPhase } from '../state/EditorState';
import type { ViewportSize } from '../view/ViewportSize';
import type { EditorEvents } from './EditorEvents';

/** What every group of commands works with. */
export interface EditorContext extends StepRecorder {
  /** Another document may take its place. */
  graph: SceneGraph;
  readonly undo: UndoManager;
  readonly store: StoreApi<EditorState>;
  /** As it is now. */
  readonly state: EditorState;
  readonly events: TinyEmitter<EditorEvents>;
  /** In the order in which they were attached. */
  readonly renderers: Set<CanvasRenderer>;
  /** The last attached. */
  readonly renderer: CanvasRenderer | undefined;
  getViewportSize(): ViewportSize;
  readonly resolveFigmaClipboardImages: ImageResolver | undefined;

  readonly componentSync: ComponentSync;

  /** The document changed: pictures of it are made anew. */
  requestRender(): void;
  /** The document changed, but somebody else asks for the drawing. */
  requestRefresh(): void;
  /** Only the view changed, or what lies over the document. */
  requestRepaint(): void;
  selectedNodes(): DesignNode[];
  setSelectedIds(ids: ReadonlySet<string>): void;
  setActiveTool(tool: EditorTool): void;
  /** `inputAt`, in milliseconds, is that of the last input; 0 keeps it. */
  setNavigationPhase(phase: NavigationPhase, inputAt?: number): void;
}
