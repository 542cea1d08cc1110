import { newestFirst } from '#platform';
import { guestScope } from './LocalProjectRecord';
import { updateLocalProject } from './localProjects';
import { listAllKeys } from './projectDatabase';
import { type LocalProjectSummary, listProjectSummaries } from './projectSummaries';

/**
 * Which projects of a scope, given with the checksums of their versions, the cloud has or had: it may have lost some with its data, and then this device
 * alone has them.
 */
export type HeldInCloud = (scope: string, checksums: Record<string, string>) => Promise<readonly string[]>;

/**
 * Makes room for the work of a scope: of the other accounts here, the one that was edited longest ago loses its projects, as far as the cloud has all of
 * them. They come back from there with its user. False when there are none.
 */
export async function letOthersGiveWay(scope: string, heldInCloud: HeldInCloud): Promise<boolean> {
  const scopes = new Set((await listAllKeys()).map((key) => key.slice(0, key.lastIndexOf(':'))));
  const others = [];
  for (const other of scopes) {
    if (other === scope || other === guestScope) continue;
    const projects = (await listProjectSummaries(other)).filter(versionInStep).slice(-mostAtOnce);
    if (projects.length) others.push({ other, projects });
  }
  others.sort((a, b) => newestFirst(a.projects[0], b.projects[0]));
  for (const { other, projects } of others.reverse()) {
    const checksums = Object.fromEntries(projects.map((project) => [project.id, versionInStep(project) ?? '']));
    let hasRoom = false;
    for (const id of await heldInCloud(other, checksums))
      await updateLocalProject(other, id, (stored) => {
        if (!stored || versionInStep(stored) !== checksums[id]) return stored;
        hasRoom = true;
        return null;
      });
    if (hasRoom) return true;
  }
  return false;
}

/** As many as one question to the server has room for; the oldest go first. */
const mostAtOnce = 500;

type Copy = Pick<LocalProjectSummary, 'baseChecksum'> & { dirty: boolean; conflict?: boolean };

/** The checksum of the server's version that a copy equals, if it does. */
function versionInStep({ dirty, baseChecksum, conflict = false }: Copy): string | undefined {
  return dirty === false && !conflict ? baseChecksum : undefined;
}
