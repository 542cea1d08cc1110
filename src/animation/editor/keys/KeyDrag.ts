import type { AnimationProject } from '#animation/document';

/** A drag of keys. Each step is worked out from `view`, the edited composition as it was before the first one. */
export interface KeyDrag {
  view: AnimationProject;
  compositionId: string | null;
}
