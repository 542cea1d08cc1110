import type { AnimationProject } from '#animation/document';
import { addressOf, askServer, isUnknownRequest, sendWithReferences, sha256HexBeside, withTexts } from '#platform';

/**
 * All projects that the account has in the cloud. A device that tells which versions it has, by their ids, gets none of their content, which
 * `getCloudProject` brings; older servers send what it lacks at once. `unsent` has the checksums of what seems to be on this device alone.
 * Servers that can only send all projects whole do so, unless it `mustBeShort`: then the request fails.
 */
export async function listCloudProjects(
  userId: string,
  known?: Record<string, number>,
  unsent: Record<string, string> = {},
  mustBeShort = false,
): Promise<unknown> {
  if (known) {
    const hasUnsent = Object.keys(unsent).length > 0;
    const copies = { versions: known, ...(hasUnsent && { unsent }), withoutContent: true };
    try {
      return await askServer('POST /api/projects/list', { query: { userId }, body: copies });
    } catch (failure) {
      if (mustBeShort || !isUnknownRequest(failure)) throw failure;
    }
  }
  return askServer('GET /api/projects', { query: { userId }, cache: 'no-store' });
}

/** What the cloud says to projects of a device that its list lacks, by their ids. */
export interface MissingProjects {
  /** They were never there: the cloud didn't delete them, its data came back from a backup. */
  unknown: readonly string[];
  /** They are there now. Somebody sent them after the list was made. */
  present: readonly string[];
}

/**
 * What became of the device's projects that the list lacks, given with the versions that it has from the cloud. Nothing where the server is an older
 * one, which tells as much as it knows with the list.
 */
export async function findMissingProjects(
  states: Record<string, { version: number; checksum: string }>,
  userId: string,
): Promise<MissingProjects | undefined> {
  try {
    const { unknown, present = [] } = await askServer('POST /api/projects/unknown', {
      query: { userId },
      body: { states },
    });
    return { unknown, present };
  } catch (failure) {
    if (!isUnknownRequest(failure)) throw failure;
  }
}

/**
 * The ids of those projects or designs of an account that came to the cloud in the state that this device has, whoever asks. `states` has the checksums
 * of projects, or the dates of designs. Older servers can't tell, and the request fails.
 */
export async function findHeldInCloud(ownerId: string, states: Record<string, string>): Promise<readonly string[]> {
  const { held } = await askServer('POST /api/sync/held', { body: { ownerId, states } });
  return held;
}

/** One of them with its content, for a device that has the version `known` of it, and what has the checksum `held`. */
export function getCloudProject(id: string, userId: string, known?: number, held?: string): Promise<unknown> {
  return askServer('GET /api/projects/:id', { id, query: { userId, known, unsent: held }, cache: 'no-store' });
}

/**
 * Sends a project that was changed on top of `baseVersion`, with that one's checksum, or that the cloud doesn't know yet. The server confirms the next version.
 * `lostVersions` are the checksums of those since then that a restored backup lacked.
 */
export function uploadCloudProject(
  project: AnimationProject,
  baseVersion: number | undefined,
  userId: string,
  checksum?: string,
  lostVersions: readonly string[] = [],
): Promise<unknown> {
  const send = (work: { project: AnimationProject } | { projectWithReferences: AnimationProject }) =>
    askServer('PUT /api/projects/:id', {
      id: project.id,
      query: { userId },
      body: {
        ...work,
        version: baseVersion,
        checksum,
        ...(lostVersions.length > 0 && { lostVersions: [...lostVersions] }),
      },
    });
  return sendWithReferences(
    baseVersion,
    () => send({ project }),
    async (lacking) => {
      // A newer server may not have this page's files any more, and takes the work all the same.
      const projectWithReferences = await withReferences(project, lacking).catch(() => undefined);
      return send(projectWithReferences ? { projectWithReferences } : { project });
    },
  );
}

/** The project with references in place of its pictures, but those that are `lacking`. They name the pictures' texts, which come back letter for letter. */
async function withReferences(project: AnimationProject, lacking: readonly string[]): Promise<AnimationProject> {
  const { mediaHashOf, mediaReference, rewriteMediaReferences } = await withTexts(import('#collaboration/document'));
  return rewriteMediaReferences(project, async (picture) => {
    if (mediaHashOf(picture)) return picture;
    const hash = await sha256HexBeside(new TextEncoder().encode(picture));
    return lacking.includes(hash) ? picture : mediaReference(hash);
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
