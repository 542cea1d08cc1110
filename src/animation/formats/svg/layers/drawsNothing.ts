/** Elements that only others refer to, or that only describe. */
export const drawsNothing: ReadonlySet<string> = new Set([
  'defs',
  'title',
  'desc',
  'clipPath',
  'linearGradient',
  'radialGradient',
  'stop',
]);
