import type { AnimationProject } from '#animation/document';
import { addressOf, askServer, isUnknownRequest } from '#platform';

/**
 * All projects that the account has in the cloud. Those of which `known` has the current version, by their ids, come without their content.
 * `unsent` has the checksums of what seems to be on this device alone.
 */
export async function listCloudProjects(
  userId: string,
  known: Record<string, number> = {},
  unsent: Record<string, string> = {},
): Promise<unknown> {
  const hasUnsent = Object.keys(unsent).length > 0;
  if (hasUnsent || Object.keys(known).length) {
    const copies = { versions: known, ...(hasUnsent && { unsent }) };
    try {
      return await askServer('POST /api/projects/list', { query: { userId }, body: copies });
    } catch (failure) {
      if (!isUnknownRequest(failure)) throw failure;
    }
  }
  return askServer('GET /api/projects', { query: { userId }, cache: 'no-store' });
}

/** Sends a project that was changed on top of `baseVersion`, with that one's checksum, or that the cloud doesn't know yet. The server confirms the next version. */
export function uploadCloudProject(
  project: AnimationProject,
  baseVersion: number | undefined,
  userId: string,
  checksum?: string,
): Promise<unknown> {
  return askServer('PUT /api/projects/:id', {
    id: project.id,
    query: { userId },
    body: { project, version: baseVersion, checksum },
  });
}

/** Deletes a project in the cloud, if `version` is still its last, and the one with this checksum. */
export function deleteCloudProject(id: string, version: number, userId: string, checksum?: string): Promise<unknown> {
  return askServer('DELETE /api/projects/:id', {
    id,
    query: { userId, version, checksum: checksum || undefined },
  });
}

/** The path with the account that it is meant for, so that a server whose session has changed refuses. */
export function projectQuery(path: string, userId?: string, version?: number): string {
  return addressOf(path, { userId: userId || undefined, version });
}
