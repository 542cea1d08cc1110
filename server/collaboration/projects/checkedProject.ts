import type { AnimationProject } from '#animation/document';
import { checkPictureCount, normaliseCollaborationProject } from '#collaboration/document';
import { Refusal } from '../../answers/Refusal';

/** The project as a shared one has it, `before` being what it was there. The refusal tells why it can't be shared. */
export function checkedProject(project: unknown, before?: AnimationProject): AnimationProject {
  try {
    const shared = normaliseCollaborationProject(project);
    checkPictureCount(shared, before);
    return shared;
  } catch (failure) {
    throw new Refusal(400, (failure as Error).message);
  }
}
