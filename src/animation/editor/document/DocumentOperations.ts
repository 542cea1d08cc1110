import type { AnimationProject, Layer } from '#animation/document';

/** Changes of the project. A refusal shows its message, changes nothing and answers false, so that callers skip what would follow. */
export interface DocumentOperations {
  /** Takes a changed view of the edited composition, checks the project with it and makes it one undo step unless told otherwise. */
  commitEdit(view: AnimationProject, recordUndo?: boolean): boolean;
  /** `commitEdit` with one layer of the current view replaced. */
  updateLayerById(id: string, change: (layer: Layer) => Layer, recordUndo?: boolean): boolean;
  /** Makes a whole project the edited one, by way of the shared session unless it comes from there. Records no undo step. */
  commitDocument(next: AnimationProject, fromSession?: boolean): boolean;
  /** `commitDocument` with a changed view, without stamp or check. */
  commitView(view: AnimationProject): boolean;
  /** Records the project with this view as one undo step. */
  pushUndoSnapshot(view: AnimationProject): void;
  undoEdit(): void;
  redoEdit(): void;
  /** Edits another composition, with its top layer selected unless the selection shall stay empty. */
  openComposition(id: string | null, keepSelectionEmpty?: boolean): void;
  /** Cancels every open edit and, unless told otherwise, puts back what it changed. */
  endEditorGestures(restore?: boolean): void;
  /** Puts back what the open graph edit, fill preview and value pad changed, and leaves drags alone. */
  revertPanelEdits(): void;
  isGestureOpen(): boolean;
  /**
   * For every pointer that goes down on the editor, before any panel sees it: closes edits that belong to other panels.
   * The element in which an edit is made says so with `data-edits`: "canvas", "graph", "fill" or "pad".
   */
  handleEditorPointerDown(event: PointerEvent): void;
}
