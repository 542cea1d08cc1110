import type { Layer } from '#animation/document';
import type { Subpath } from '#basics';

/** Contours that are painted as one, in the coordinates of their layer. */
export interface AepDrawing {
  outlines: readonly AepOutline[];
  paint: AepPaint;
}

export interface AepOutline extends Subpath {
  /** Empty unless somebody has named the item. */
  name: string;
}

export type AepPaint = Pick<Layer, 'fill' | 'stroke' | 'strokeWidth'> &
  Required<Pick<Layer, 'fillRule' | 'strokeLinecap' | 'strokeLinejoin' | 'strokeMiterlimit'>>;
