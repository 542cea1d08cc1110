import type { SharedProjectInfo } from '#cloud';
import type { StudioState } from '../StudioState';

/** The shared project that was made from one of the user's own, which looks just like it and which nobody else sees. */
export function sharedFrom(
  { sharedProjects }: Pick<StudioState, 'sharedProjects'>,
  id: string,
): SharedProjectInfo | undefined {
  return sharedProjects.find(({ projectId }) => projectId === id);
}
