import type { AnimationProject } from '#animation/document';
import type { Edit } from './Edit';

/** Changes of the project. A refusal shows its message, changes nothing and answers false, so that callers skip what would follow. */
export interface DocumentOperations {
  /** The one way in which users change a project. The project is checked with the change, and whoever may only look changes nothing. */
  edit(edit: Edit): boolean;
  /** Shows a view that a drag has changed, without stamp or check. The drag ends with an `edit`. */
  showView(view: AnimationProject): boolean;
  /** Shows the project as the others in a shared one have it. */
  takeShared(project: AnimationProject): void;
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
