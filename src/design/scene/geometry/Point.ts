/**
 * Serves as a place or a vector; the space is the caller's.
 */
export interface Point {
  readonly x: number;
  readonly y: number;
}
