import type { Paint } from './Paint';

/** One paint along a node's outline; the settings beyond the paint are the node's where absent. */
export interface Stroke extends Paint {
  readonly weight: number;
  readonly align: StrokeAlign;
  readonly cap?: StrokeCap;
  readonly join?: StrokeJoin;
  readonly dashPattern?: readonly number[];
}

export type StrokeAlign = 'INSIDE' | 'CENTER' | 'OUTSIDE';

export type StrokeJoin = 'MITER' | 'BEVEL' | 'ROUND';

export type StrokeCap =
  | 'NONE'
  | 'ROUND'
  | 'SQUARE'
  | 'ARROW_LINES'
  | 'ARROW_EQUILATERAL'
  | 'DIAMOND_FILLED'
  | 'TRIANGLE_FILLED'
  | 'HIGHLIGHT'
  | 'WASHI_TAPE_1'
  | 'WASHI_TAPE_2'
  | 'WASHI_TAPE_3'
  | 'WASHI_TAPE_4'
  | 'WASHI_TAPE_5'
  | 'WASHI_TAPE_6'
  | 'CIRCLE_FILLED'
  | 'ERD_ZERO_OR_ONE'
  | 'ERD_EXACTLY_ONE'
  | 'ERD_ZERO_OR_MORE'
  | 'ERD_ONE_OR_MORE'
  | 'ERD_ONE'
  | 'ERD_MANY';
