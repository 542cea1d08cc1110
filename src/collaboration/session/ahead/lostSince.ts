import { sameJson } from '#basics';
import { type CollaborationOperation, describeChanges, diffProjects, validateOperation } from '#collaboration/document';
import type { CollaborationRoom } from '../CollaborationRoom';

/** What names a state of a shared project, and how it came about. */
export type ProjectState = Pick<CollaborationRoom, 'revision' | 'operationId' | 'earlierOperationIds'>;

/** The last operations that made the project what it is, the oldest first. */
export function operationIdsOf({ operationId, earlierOperationIds = [] }: ProjectState): readonly string[] {
  return operationId ? [...earlierOperationIds, operationId] : [];
}

/** Whether a project was in an earlier state on its way to the later one; nothing where that no longer remembers. */
export function hasComeBy(later: ProjectState, earlier: ProjectState): boolean | undefined {
  const since = later.revision - earlier.revision;
  if (since < 0) return false;
  // Nothing was done yet, or the state comes from a page that didn't remember what made it.
  if (!earlier.operationId) return true;
  const [passed, ids] = [operationIdsOf(later), operationIdsOf(earlier)];
  // After a backup the same operation can come to the same place once more, with others before it.
  const known = Math.min(passed.length - since, ids.length);
  return known > 0 ? sameJson(passed.slice(-since - known, passed.length - since), ids.slice(-known)) : undefined;
}

/**
 * What a server that came back from a backup has lost of the project that is known here, as one operation in the place of the last one,
 * with the ids of those before it. Nothing where others have gone on from the backup, or where it is too much.
 */
export function lostSince(
  server: CollaborationRoom,
  known: CollaborationRoom,
): { operation: CollaborationOperation; ids: readonly string[] } | undefined {
  const ids = operationIdsOf(known);
  const firstLost = ids.length - (known.revision - server.revision);
  const isEarlier = server.revision < known.revision && firstLost >= 0 && hasComeBy(known, server);
  if (!isEarlier || server.role === 'viewer' || server.archived) return undefined;
  try {
    const changes = diffProjects(server.project, known.project);
    const label = describeChanges(changes);
    const operation = validateOperation({ id: known.operationId, baseRevision: server.revision, changes, label });
    return { operation, ids: ids.slice(firstLost, -1) };
  } catch {
    return undefined;
  }
}
