import { z } from 'zod';
import type { ServerProject } from '#platform';
import { goneFromServerRecord } from './goneFromServerRecord';
import type { LocalProjectRecord } from './LocalProjectRecord';
import { listLocalProjects, updateLocalProject } from './localProjects';
import { mergeRemoteRecord } from './projectRecordRules';

/**
 * Brings a scope's records in step with the list that `fetchList` gets from the server, and gives them all.
 * Edits, uploads and deletions on this device go on meanwhile and win over the list. Ends with nothing once `isCurrent` no longer holds.
 */
export async function mergeRemoteProjects(
  scope: string,
  fetchList: () => Promise<unknown>,
  isCurrent: () => boolean,
): Promise<LocalProjectRecord[] | undefined> {
  const missing = new Map((await listLocalProjects(scope)).map((record) => [record.project.id, record.baseVersion]));
  if (!isCurrent()) return;
  const answer = await fetchList();
  if (!isCurrent()) return;

  const changes = new Map<string, Parameters<typeof updateLocalProject>[2]>();
  for (const entry of serverProjects(answer)) {
    const wasHere = missing.has(entry.id);
    const baseVersion = missing.get(entry.id) ?? 0;
    missing.delete(entry.id);
    if (baseVersion < entry.version)
      changes.set(entry.id, (stored) => (stored || !wasHere ? mergeRemoteRecord(entry, scope, stored) : undefined));
  }
  for (const [id, baseVersion] of missing)
    if (baseVersion !== undefined)
      changes.set(id, (stored) => (stored?.baseVersion === baseVersion ? goneFromServerRecord(stored) : undefined));

  for (const [id, change] of changes) {
    if (!isCurrent()) return;
    await updateLocalProject(scope, id, (stored) => (isCurrent() ? change(stored) : undefined));
  }
  return isCurrent() ? listLocalProjects(scope) : undefined;
}

/** The projects of the server's answer, which is refused as a whole when one of them is broken. */
function serverProjects(answer: unknown): ServerProject[] {
  if (!isServerList(answer)) throw new Error('Некорректный список проектов.');
  return answer.projects;
}

/** Checks as much as a list of projects needs; what opens a project checks the rest of it. */
function isServerList(answer: unknown): answer is { projects: ServerProject[] } {
  return serverList.safeParse(answer).success;
}

const serverProject = z
  .object({
    id: z.string().min(1),
    version: z.int().min(1),
    project: z.object({ id: z.string(), title: z.string(), updatedAt: z.string(), layers: z.array(z.unknown()) }),
  })
  .refine(({ id, project }) => project.id === id);

const serverList = z.object({
  projects: z.array(serverProject).refine((projects) => new Set(projects.map(({ id }) => id)).size === projects.length),
});
