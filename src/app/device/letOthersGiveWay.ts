import { newestFirst } from '#platform';
import { guestScope } from './LocalProjectRecord';
import { updateLocalProject } from './localProjects';
import { listAllKeys } from './projectDatabase';
import { listProjectSummaries } from './projectSummaries';

/**
 * Makes room for the work of a scope: of the other accounts here that the cloud still has, the one that was edited longest ago loses its projects, as far as
 * the cloud has all of them. They come back from there with its user. False when there are none.
 */
export async function letOthersGiveWay(
  scope: string,
  isInCloud: (scope: string) => Promise<boolean>,
): Promise<boolean> {
  const scopes = new Set((await listAllKeys()).map((key) => key.slice(0, key.lastIndexOf(':'))));
  const others = [];
  for (const other of scopes) {
    if (other === scope || other === guestScope) continue;
    const projects = (await listProjectSummaries(other)).filter(isWholeInCloud);
    if (projects.length) others.push({ other, projects });
  }
  others.sort((a, b) => newestFirst(a.projects[0], b.projects[0]));
  for (const { other, projects } of others.reverse()) {
    if (!(await isInCloud(other))) continue;
    let hasRoom = false;
    for (const { id } of projects)
      await updateLocalProject(other, id, (stored) => {
        if (!stored || !isWholeInCloud(stored)) return stored;
        hasRoom = true;
        return null;
      });
    if (hasRoom) return true;
  }
  return false;
}

interface Copy {
  dirty: boolean;
  baseVersion?: number;
  conflict?: boolean;
}

function isWholeInCloud({ dirty, baseVersion = 0, conflict = false }: Copy): boolean {
  return dirty === false && baseVersion > 0 && !conflict;
}
