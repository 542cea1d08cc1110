import type { PathPoint } from '#basics';

/** A point of a path that is being drawn. */
export interface PenPoint extends PathPoint {
  /** How many steps were done before it was set, so that undo takes back what came last. Strokes of the hand have none. */
  readonly afterStep?: number;
}
