import type { Vector } from '#animation/document';

/** Files that come into the open project. All or nothing: one undo step, or a message. */
export interface DropOperations {
  /** `point` is where they land, in composition units; the middle when absent. */
  importDroppedFiles(files: readonly File[], point?: Vector): Promise<void>;
  importImagesToComposition(files: readonly File[]): Promise<void>;
  /** Gives an image layer another picture; size, effects and keys stay. */
  replaceLayerImage(layerId: string, file: File): Promise<void>;
  importSvgText(text: string): Promise<void>;
  /** Drops a row of the layers panel above or below another. */
  moveLayerRelative(draggedId: string, targetId: string, before: boolean): void;
}
