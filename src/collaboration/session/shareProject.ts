import { type AnimationProject, inStrictForm } from '#animation/document';
import { checkPictureCount, normaliseCollaborationProject } from '#collaboration/document';
import { type ApiRequest, askThrough, fetchApi } from '#platform';
import type { CollaborationRoom } from './CollaborationRoom';

/**
 * Makes a shared project of the project, whose own copy stays as it is.
 * What a file has brought along and projects don't know stays there. One that can't be shared is refused with its reason before anything is sent.
 */
export async function shareProject(
  project: AnimationProject,
  request: (path: string, options: ApiRequest) => Promise<unknown> = fetchApi,
): Promise<CollaborationRoom> {
  const shared = normaliseCollaborationProject(inStrictForm(project));
  checkPictureCount(shared);
  return (await askThrough(request)('POST /api/collaboration/projects', { body: { project: shared } })).room;
}
