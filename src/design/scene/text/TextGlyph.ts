import type { GeometryBlob } from '../geometry/GeometryPath';

/** The outline of one placed letter, in units of the font size with y upwards. */
export interface TextGlyph {
  readonly commandsBlob: GeometryBlob;
  /** The origin on the baseline, in the node's coordinates. */
  readonly x: number;
  readonly y: number;
  readonly fontSize?: number;
  readonly scaleX?: number;
  readonly scaleY?: number;
  /** Radians. */
  readonly rotation?: number;
  readonly firstCharacter?: number;
  readonly advance?: number;
  /** The fonts with which its whole text was set, as the file names them. They go wherever the letters go: into instances, copies and other variants. */
  readonly fonts?: readonly unknown[];
}
