import type { AnimationProject } from '#animation/document';
import { normaliseCollaborationProject } from '#collaboration/document';
import { Refusal } from '../../answers/Refusal';

/** The project as a shared one has it. The refusal tells why it can't be shared. */
export function checkedProject(project: unknown): AnimationProject {
  try {
    return normaliseCollaborationProject(project);
  } catch (failure) {
    throw new Refusal(400, (failure as Error).message);
  }
}
