/** A layer's stack holds no more effects than this, and no more are drawn. */
export const maxEffectsPerLayer = 12;
