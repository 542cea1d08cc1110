import type { AnimationProject } from '#animation/document';
import type { PathItem } from './LottieDocument';
import type { PreparedVectorPaths } from './PreparedVectorPaths';

/** What the layers of a document are written from. */
export interface LottieSource {
  project: AnimationProject;
  prepared: PreparedVectorPaths;
  /** Counts the points of paths against what one document may hold. */
  countPoints(paths: PathItem[]): void;
}
