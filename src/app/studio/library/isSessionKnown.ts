import type { StudioState } from '../StudioState';

/** Whether the server has said who is signed in, or couldn't be asked. */
export function isSessionKnown({ refreshGeneration, completedGeneration }: StudioState): boolean {
  return refreshGeneration === completedGeneration;
}
