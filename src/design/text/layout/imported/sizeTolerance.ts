/** Sizes that differ by less are the same, in pixels: files have shorter numbers. */
export const sizeTolerance = 0.001;
