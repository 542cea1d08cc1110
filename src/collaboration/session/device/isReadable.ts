import { normaliseCollaborationProject, validateChanges, validateOperation } from '#collaboration/document';
import type { CollaborationCacheEntry } from '../SessionState';

/** Whether this page understands what the device keeps of a shared project. A newer page may have written it. */
export function isReadable({ room, project, pending, draft, conflict }: CollaborationCacheEntry): boolean {
  try {
    normaliseCollaborationProject(room.project);
    // With a conflict it may have more than can be shared.
    if (conflict === undefined) normaliseCollaborationProject(project);
    for (const { operation } of pending) validateOperation(operation);
    validateChanges(draft);
    return true;
  } catch {
    return false;
  }
}
