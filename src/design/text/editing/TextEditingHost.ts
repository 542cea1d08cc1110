import type { DesignNode, SceneGraph, UndoManager } from '#design/scene';
import type { TextPreparation } from '../prepared/TextPreparation';

/** What typing on the canvas needs of the design editor. */
export interface TextEditingHost {
  readonly graph: SceneGraph;
  readonly undo: UndoManager;
  readonly state: { readonly editingTextId: string | null };
  setEditingTextId(id: string | null): void;
  /** The texts of the canvas; nothing has a place while there is none. */
  readonly texts: TextPreparation | null;
  runLayoutForNode(id: string): void;
  requestRender(): void;
  requestRepaint(): void;
  /** The caret moved or other letters are selected. */
  textSelectionChanged(): void;
  /** A text was typed to its end; whatever else follows it belongs to the same step. */
  textCommitted?(node: DesignNode): void;
}
