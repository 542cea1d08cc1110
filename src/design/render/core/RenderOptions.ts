import type { RotationPreview } from '#design/scene';

/** What the editor's state says about how the document itself is drawn in a frame. */
export interface RenderOptions {
  /** While the design is played. */
  readonly playing?: boolean;
  readonly rotationPreview?: RotationPreview | null;
  /** The vector whose points are edited: it is drawn with the overlays. */
  readonly nodeEditState?: { readonly nodeId: string } | null;
  readonly showsLayoutGrids?: boolean;
}
