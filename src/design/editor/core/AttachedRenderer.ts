/** Whoever draws the editor's document. It sees by itself what changes there. */
export interface AttachedRenderer {
  readonly isDestroyed: boolean;
  /** When images or fonts have arrived that its pictures lack. */
  invalidateAllPictures?(): void;
}
