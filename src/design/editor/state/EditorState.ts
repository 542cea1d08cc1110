import type { DrawnState, PenState } from '#design/render';
import type { UndoEntry } from '#design/scene';

export type EditorTool =
  | 'SELECT'
  | 'HAND'
  | 'FRAME'
  | 'SECTION'
  | 'RECTANGLE'
  | 'ELLIPSE'
  | 'LINE'
  | 'POLYGON'
  | 'STAR'
  | 'PEN'
  | 'PENCIL'
  | 'TEXT'
  | 'COMMENT';

/** Everything that the design editor shows besides the document. A new record takes its place with every change. */
export interface EditorState extends DrawnState {
  readonly theme: 'light' | 'dark';
  readonly activeTool: EditorTool;
  /** The pen's path before each of the vertices that undo took back, the last one last. */
  readonly undonePens: readonly UndonePen[];
  /** Presses on the canvas put layers to the selection and take them out of it, as with Shift. */
  readonly addsToSelection: boolean;
  readonly navigation: Navigation;
  /** Which sources drags snap to. */
  readonly snappingPreferences: { readonly geometry: boolean; readonly objects: boolean; readonly pixelGrid: boolean };
  readonly documentName: string;
}

/** With the steps that undo and redo would have taken next. */
export interface UndonePen {
  readonly pen: PenState;
  readonly done: UndoEntry | undefined;
  readonly undone: UndoEntry | undefined;
}

export type NavigationPhase = 'idle' | 'pan' | 'zoom' | 'momentum' | 'settling';

export interface Navigation {
  readonly phase: NavigationPhase;
  /** Counts the gestures that moved the view. */
  readonly generation: number;
  /** Milliseconds. */
  readonly lastInputAt: number;
}
