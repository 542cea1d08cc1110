import type { RotationPreview } from '#design/scene';

/** How the document is drawn, beyond what it says itself. */
export interface RenderOptions {
  /** While the design is played. */
  readonly playing?: boolean;
  readonly showsLayoutGrids?: boolean;
  readonly rotationPreview?: RotationPreview | null;
  /** The vector whose points are edited: it is drawn with the overlays. */
  readonly editedNodeId?: string | undefined;
  /** The nodes named above with all around them, of which no recorded picture holds. */
  readonly changingIds?: ReadonlySet<string>;
}
