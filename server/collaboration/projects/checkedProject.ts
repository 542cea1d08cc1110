import type { AnimationProject } from '#animation/document';
import { checkPictureCount, normaliseCollaborationProject } from '#collaboration/document';
import { readOrRefuse } from '../../answers/readOrRefuse';

/** The project as a shared one has it, `before` being what it was there. The refusal tells why it can't be shared. */
export function checkedProject(project: unknown, before?: AnimationProject): AnimationProject {
  return readOrRefuse(() => {
    const shared = normaliseCollaborationProject(project);
    checkPictureCount(shared, before);
    return shared;
  });
}
