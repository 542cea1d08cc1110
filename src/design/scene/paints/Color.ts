/** Channels from 0 to 1 in the document's colour space; a colour of the other space may reach beyond. */
export interface Color {
  readonly r: number;
  readonly g: number;
  readonly b: number;
  readonly a: number;
}

export type ColorSpace = 'srgb' | 'display-p3';
