import type { AnimationProject } from '#animation/document';
import { withKeysAlong } from './withKeysAlong';
import { withMotionsInTime } from './withMotionsInTime';

/**
 * What two versions of a project have become together, with all to be seen that was done to one layer on both sides: of values that were changed apart, one
 * can still hide the other.
 */
export function withBothSeen(
  joined: AnimationProject,
  ...versions: readonly [from: AnimationProject, own: AnimationProject, other: AnimationProject]
): AnimationProject {
  return withMotionsInTime(withKeysAlong(joined, ...versions), ...versions);
}
