import { z } from 'zod';
import type { ServerProject } from '#cloud';
import { goneFromServerRecord } from '#platform';
import type { LocalProjectRecord } from './LocalProjectRecord';
import { listLocalProjects, updateLocalProject } from './localProjects';
import { projectChecksum } from './projectChecksum';
import { mergeRemoteRecord, stateOf, wentBackRecord } from './projectRecordRules';

/**
 * Brings a scope's records in step with the list that `fetchList` gets from the server, or only the one of the project `onlyId`, and gives them all.
 * The list may leave out the content of the versions that it is told are known, and recognise by its checksum what this device takes for unsent.
 * Edits, uploads and deletions on this device go on meanwhile and win over the list. Ends with nothing once `isCurrent` no longer holds.
 */
export async function mergeRemoteProjects(
  scope: string,
  fetchList: (known: Record<string, number>, unsent: Record<string, string>) => Promise<unknown>,
  isCurrent: () => boolean,
  onlyId?: string,
): Promise<LocalProjectRecord[] | undefined> {
  const missing = new Map<string, KnownCopy>();
  const unsent: Record<string, string> = {};
  for (const record of await listLocalProjects(scope)) {
    const { project, dirty, baseVersion, baseChecksum } = record;
    missing.set(project.id, { baseVersion, baseChecksum, unsentState: dirty ? stateOf(record) : undefined });
    if (dirty && (!onlyId || project.id === onlyId)) unsent[project.id] = await projectChecksum(project);
  }
  if (!isCurrent()) return;
  const known = Object.fromEntries(
    [...missing].flatMap(([id, { baseVersion }]) => (baseVersion ? [[id, baseVersion]] : [])),
  );
  const answer = await fetchList(known, unsent);
  if (!isCurrent()) return;

  const changes = new Map<string, Parameters<typeof updateLocalProject>[2]>();
  const { projects, unknown = [] } = checkedList(answer, known);
  for (const { project, hadUnsent, ...listed } of projects) {
    const { id, version, checksum, knownChecksum } = listed;
    const here = missing.get(id);
    const baseVersion = here?.baseVersion ?? 0;
    missing.delete(id);
    if (project && baseVersion < version)
      changes.set(id, (stored) => {
        if (!stored && here) return;
        // The answer to an upload got lost, and others went on from what it brought.
        const hasArrived = hadUnsent && stored && stateOf(stored) === here?.unsentState;
        return mergeRemoteRecord({ ...listed, project }, scope, hasArrived ? { ...stored, dirty: false } : stored);
      });
    // Records from before there were checksums learn theirs.
    if (baseVersion === version && !here?.baseChecksum)
      changes.set(id, (stored) =>
        checksum && stored?.baseVersion === version ? { ...stored, baseChecksum: checksum } : undefined,
      );
    const present = baseVersion === version ? checksum : knownChecksum;
    const isOther = here?.baseChecksum && present && here.baseChecksum !== present;
    if (baseVersion > version || isOther)
      changes.set(id, (stored) => (stored?.baseVersion === baseVersion ? wentBackRecord(stored) : undefined));
  }
  for (const [id, { baseVersion }] of missing)
    if (baseVersion !== undefined)
      changes.set(id, (stored) => {
        if (stored?.baseVersion !== baseVersion) return;
        return unknown.includes(id) ? wentBackRecord(stored) : goneFromServerRecord(stored);
      });

  for (const [id, change] of changes) {
    if (!isCurrent()) return;
    if (onlyId && id !== onlyId) continue;
    await updateLocalProject(scope, id, (stored) => (isCurrent() ? change(stored) : undefined));
  }
  return isCurrent() ? listLocalProjects(scope) : undefined;
}

/** What the device had when it asked for the list. */
interface KnownCopy {
  baseVersion: number | undefined;
  baseChecksum: string | undefined;
  unsentState: string | undefined;
}

/** The server's answer, which is refused as a whole when one of its projects is broken. */
function checkedList(answer: unknown, known: Record<string, number>): ServerList {
  if (!isServerList(answer) || !answer.projects.every(({ id, version, project }) => project || known[id] === version))
    throw new Error('Некорректный список проектов.');
  return answer;
}

interface ServerList {
  projects: ListedProject[];
  /** The projects that the device knows from the server, and the server not: it didn't delete them, its data came back from a backup. */
  unknown?: string[] | undefined;
}

type ListedProject = Omit<ServerProject, 'project'> & Partial<Pick<ServerProject, 'project'>>;

/** Checks as much as a list of projects needs; what opens a project checks the rest of it. */
function isServerList(answer: unknown): answer is ServerList {
  return serverList.safeParse(answer).success;
}

const serverProject = z
  .object({
    id: z.string().min(1),
    version: z.int().min(1),
    checksum: z.string().optional(),
    knownChecksum: z.string().optional(),
    hadUnsent: z.boolean().optional(),
    wasShared: z.boolean().optional(),
    project: z
      .object({ id: z.string(), title: z.string(), updatedAt: z.string(), layers: z.array(z.unknown()) })
      .optional(),
  })
  .refine(({ id, project }) => !project || project.id === id);

const serverList = z.object({
  unknown: z.array(z.string()).optional(),
  projects: z.array(serverProject).refine((projects) => new Set(projects.map(({ id }) => id)).size === projects.length),
});
