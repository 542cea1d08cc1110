import type { Paint } from '../paints/Paint';
import type { WindingRule } from './VectorNetwork';

/**
 * A packed path: a command byte (0 close, 1 move, 2 line, 3 quadratic, 4 cubic), then that command's points, each two little-endian
 * 32-bit floats, in the coordinates of the node's own box. The bytes of a node never change in place.
 */
export type GeometryBlob = Uint8Array;

/** An outline as it is drawn, worked out from a node's shape and kept with it. */
export interface GeometryPath {
  readonly windingRule: WindingRule;
  readonly commandsBlob: GeometryBlob;
  /** In place of the node's own, also when there are none. */
  readonly fills?: readonly Paint[];
}
