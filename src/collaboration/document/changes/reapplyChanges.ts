import type { AnimationProject } from '#animation/document';
import { CollaborationConflict } from '../checks/refusals';
import { applyChanges } from './applyChanges';
import type { CollaborationChange } from './CollaborationChange';

/**
 * Puts changes on top of what others have made of the project since. Each side was valid by itself, so whatever they aren't together,
 * such as a new layer that outlasts a composition made shorter, is a conflict.
 */
export function reapplyChanges(project: AnimationProject, changes: readonly CollaborationChange[]): AnimationProject {
  try {
    return applyChanges(project, changes);
  } catch (failure) {
    if (failure instanceof CollaborationConflict) throw failure;
    throw Object.assign(new CollaborationConflict(), { cause: failure });
  }
}
