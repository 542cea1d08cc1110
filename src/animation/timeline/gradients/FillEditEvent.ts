import type { Layer, LayerGradient } from '#animation/document';

/** One step of a fill edit. `id` is the same for all steps of one edit. */
export type FillEditEvent =
  { id: string; phase: 'start' | 'commit' | 'cancel' } | { id: string; phase: 'update'; patch: LayerFill };

export type FillType = LayerGradient['type'] | 'solid' | 'none';

/** What a layer is filled with: a colour, or a gradient that shows in its place. */
export type LayerFill = Pick<Layer, 'fill' | 'fillGradient'>;
