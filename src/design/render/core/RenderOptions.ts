import type { RotationPreview } from '#design/scene';

/** How the document is drawn, beyond what it says itself. */
export interface RenderOptions {
  /** While the design is played. */
  readonly playing?: boolean;
  readonly showsLayoutGrids?: boolean;
  /** Large images are drawn from smaller copies where they show small. */
  readonly usesImagePreviews?: boolean;
  readonly rotationPreview?: RotationPreview | null;
  /** The text that somebody types. It is drawn as it is set here, where the caret stands, and not as its file had it. */
  readonly typedId?: string | null;
  /** Left out with all that they hold, such as a vector whose points are edited: it is drawn with the overlays. */
  readonly hiddenIds?: ReadonlySet<string>;
  /** The nodes named above with all around them, of which no recorded picture holds. */
  readonly changingIds?: ReadonlySet<string>;
  /** While layers are drawn for the shadow of what holds them. */
  readonly isCasting?: boolean;
}
