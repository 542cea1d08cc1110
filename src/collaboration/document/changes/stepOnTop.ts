import type { AnimationProject } from '#animation/document';
import { diffProjects } from './diffProjects';
import { reapplyChanges } from './reapplyChanges';

/**
 * The step that made `to` of `from`, done to `newer`, which others have made since. Nothing where they have changed the same, or where that makes no
 * valid project: a wrong step back is worse than none.
 */
export function stepOnTop(
  from: AnimationProject,
  to: AnimationProject,
  newer: AnimationProject,
): AnimationProject | undefined {
  try {
    return reapplyChanges(newer, diffProjects(from, to));
  } catch {
    return undefined;
  }
}
