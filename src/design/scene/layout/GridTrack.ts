/** A column or row of a grid layout: a share of the free space ("FR"), a length, or as large as its content. */
export interface GridTrack {
  readonly sizing: 'FR' | 'FIXED' | 'AUTO';
  readonly value: number;
}

/** The cells that a child of a grid layout takes; the first column and row are 1. */
export interface GridPosition {
  readonly column: number;
  readonly row: number;
  readonly columnSpan: number;
  readonly rowSpan: number;
}
