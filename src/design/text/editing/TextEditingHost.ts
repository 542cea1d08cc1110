import type { CanvasView, DesignNode, SceneGraph, UndoManager } from '#design/scene';
import type { TextPreparation } from '../prepared/TextPreparation';

/** What typing on the canvas needs of the design editor. */
export interface TextEditingHost {
  readonly graph: SceneGraph;
  readonly undo: Pick<UndoManager, 'onBeforeHistory' | 'peekUndo'>;
  readonly state: CanvasView & { readonly editingTextId: string | null };
  setEditingTextId(id: string | null): void;
  /** The texts of the canvas; nothing has a place while there is none. */
  readonly texts: TextPreparation | null;
  /** Begins a step of the history. It starts by settling what others have begun. */
  beginStep(): { commit(label: string, coalesceKey?: string): void; cancel(): void };
  undoAction(): unknown;
  redoAction(): unknown;
  recordStep<Result>(label: string, work: () => Result): Result;
  /** A text goes as part of the last step, and comes back with it. */
  dropText(id: string): void;
  requestRender(): void;
  requestRepaint(): void;
  /** The caret moved or other letters are selected. */
  textSelectionChanged(): void;
  /** The design has no room for what was typed. */
  typingRefused(failure: unknown): void;
  /** A text was typed. Whatever else follows from it belongs to the same step. */
  textTyped?(node: DesignNode, textBefore: string): void;
}
