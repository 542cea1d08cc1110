import { type Composition, type CompositionFrame, createLayer, type Layer } from '#animation/document';

/** A layer that shows what the After Effects layer shows, not yet placed. */
export interface LayerContent {
  layer: Layer;
  /** The After Effects layer's own origin, seen from the centre of the new layer. */
  origin: readonly [x: number, y: number];
}

/** A plain rectangle whose origin is its upper left corner. */
export function boxContent(
  target: Composition,
  { width, height }: Pick<CompositionFrame, 'width' | 'height'>,
  overrides: Partial<Layer>,
): LayerContent {
  const layer = createLayer('rectangle', target, { width, height, cornerRadius: 0, stroke: 'none', ...overrides });
  return { layer, origin: [-width / 2, -height / 2] };
}
