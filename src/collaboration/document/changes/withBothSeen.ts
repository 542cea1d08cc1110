import type { AnimationProject } from '#animation/document';
import { checkPaints } from './checkPaints';
import { withKeysAlong } from './withKeysAlong';
import { withMotionsInTime } from './withMotionsInTime';

/**
 * What two versions of a project have become together, with all to be seen that was done to one layer on both sides: values of their own can still hide each
 * other. Throws a `CollaborationConflict` where only one of them can show.
 */
export function withBothSeen(
  joined: AnimationProject,
  ...versions: readonly [from: AnimationProject, own: AnimationProject, other: AnimationProject]
): AnimationProject {
  checkPaints(...versions);
  return withMotionsInTime(withKeysAlong(joined, ...versions), ...versions);
}
