import type { Point } from '../geometry/Point';
import type { VectorNetwork } from '../geometry/VectorNetwork';

/** The curve that a text runs along. It was made for a box of `normalizedSize` and is stretched onto the node's `textPathBox`. */
export interface TextPath {
  readonly network: VectorNetwork;
  readonly normalizedSize: Point;
  /** Where the text starts along the curve, 0 to 1. */
  readonly tValue?: number;
  /** Whether the text runs in the curve's direction; true when absent. */
  readonly forward?: boolean;
}
