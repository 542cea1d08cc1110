import type { AnimationProject, CompositionFrame } from '#animation/document';
import type { PathItem } from './LottieDocument';
import type { PreparedVectorPaths } from './PreparedVectorPaths';

/** What the layers of a document are written from. */
export interface LottieSource {
  project: AnimationProject;
  prepared: PreparedVectorPaths;
  /** Into how many parts a frame is divided for the starts of compositions. Absent when players begin with them at any time. */
  startsPerFrame?: number;
  /** Counts the points of paths against what one document may hold. */
  countPoints(paths: PathItem[]): void;
}

/** A composition as it is written, at the document's frame rate. */
export interface WrittenFrame extends CompositionFrame {
  /** The part of a frame by which all in it comes later than players begin with it. */
  lateness?: number;
}
