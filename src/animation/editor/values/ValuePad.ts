import type { Layer } from '#animation/document';

/** An open edit of the value pad. Its steps are worked out from the layer as it was, so they never add up. */
export interface ValuePad {
  layer: Layer;
  /** Seconds, on the frame grid. */
  at: number;
  autoKey: boolean;
  compositionId: string | null;
}
