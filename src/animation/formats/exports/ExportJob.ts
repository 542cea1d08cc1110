import type { AnimationProject } from '#animation/document';
import type { PreparedVectorPaths } from '../lottie/PreparedVectorPaths';

/** What is exported. */
export interface ExportSource {
  /** The edited composition as a project. */
  project: AnimationProject;
  /** The whole project, which only a project file holds. */
  sourceProject: AnimationProject;
  /** The frame that a picture shows, in seconds. */
  time: number;
}

export interface ExportJob extends ExportSource {
  fileName: string;
  optimize: boolean;
  prepared?: PreparedVectorPaths;
  onProgress(share: number): void;
  signal: AbortSignal;
}
