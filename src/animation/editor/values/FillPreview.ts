import type { LayerFill } from '#animation/timeline';

/** A fill that is being tried out on a layer. */
export interface FillPreview {
  /** The panel's name for this one edit. */
  id: string;
  layerId: string;
  compositionId: string | null;
  before: LayerFill;
  /** What the layer shows now, as long as nothing else changes it. */
  preview: LayerFill;
}
