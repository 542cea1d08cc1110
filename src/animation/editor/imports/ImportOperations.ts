import type { Vector } from '#animation/document';

/** Files that come into the open project. All or nothing: one undo step, or a message. */
export interface ImportOperations {
  /** `point` is where they land, in composition units; the middle when absent. */
  importFiles(files: readonly File[], point?: Vector): Promise<void>;
  importImages(files: readonly File[]): Promise<void>;
  /** Gives an image layer another picture; size, effects and keys stay. */
  replaceLayerImage(layerId: string, file: File): Promise<void>;
  importSvgText(text: string): Promise<void>;
  /** Ends the import that is running; the project stays as it is. */
  cancelImport(): void;
}
