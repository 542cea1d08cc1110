import type { Color } from '../paints/Color';

/** Squares, columns or rows drawn over a frame. Design files bring further fields and name some of these differently. */
export interface LayoutGrid {
  /** Shown unless false. */
  readonly visible?: boolean;
  /** Anything but "GRID" and "ROWS" means columns, or rows when `axis` is "Y". */
  readonly pattern?: 'GRID' | 'COLUMNS' | 'ROWS' | 'STRIPES';
  readonly axis?: 'X' | 'Y';
  readonly color?: Color;
  readonly offset?: number;
  readonly sectionSize?: number;
  readonly gutterSize?: number;
  /** Wins over `numSections`; null means as many as fit. */
  readonly count?: number | null;
  readonly numSections?: number | null;
  /** Wins over `type`. */
  readonly alignment?: LayoutGridAlignment;
  readonly type?: LayoutGridAlignment;
}

export type LayoutGridAlignment = 'MIN' | 'CENTER' | 'MAX' | 'STRETCH';
