/** The editor's quick colours, which new shapes take in turn. */
export const swatchColors = [
  '#008bff',
  '#7256f2',
  '#ff6b92',
  '#ffb547',
  '#34c759',
  '#1b2335',
  '#ffffff',
  '#a8d9ff',
] as const;
