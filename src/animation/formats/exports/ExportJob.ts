import type { AnimationProject } from '#animation/document';
import type { PreparedVectorPaths } from '../lottie/PreparedVectorPaths';
import type { FormatFact } from './checks/FormatCheck';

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
  /** `warning` says what will probably stand in the way in the end. */
  onProgress(share: number, warning?: FormatFact): void;
  signal: AbortSignal;
}
