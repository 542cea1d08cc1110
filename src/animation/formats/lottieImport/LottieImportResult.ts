import type { AnimationProject } from '#animation/document';

export interface LottieImportResult {
  /** Null when the file was refused. */
  project: AnimationProject | null;
  warnings: string[];
  /** Why the file was refused. */
  errors: string[];
}
