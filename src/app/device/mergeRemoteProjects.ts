import { z } from 'zod';
import type { AnimationProject } from '#animation/document';
import type { MissingProjects, ServerProject } from '#cloud';
import { goneFromServerRecord, isDeviceFull, isGone } from '#platform';
import type { LocalProjectRecord } from './LocalProjectRecord';
import { listLocalProjects, readLocalProject, updateLocalProject } from './localProjects';
import { projectChecksum } from './projectChecksum';
import { mergeRemoteRecord, stateOf, wentBackRecord } from './projectRecordRules';
import { damagedProjects, listProjectSummaries } from './projectSummaries';
import { takeUnderEdits } from './takeUnderEdits';

/** Where a scope's projects lie in the cloud. */
export interface CloudShelf {
  /** The server's list. It may leave out the content of projects, and recognise by its checksum what this device takes for unsent. */
  list(known: Record<string, number>, unsent: Record<string, string>): Promise<unknown>;
  /** What became of those that the list lacks, as far as the server can tell. The list alone tells it by their versions' numbers. */
  findMissing?(states: Record<string, { version: number; checksum: string }>): Promise<MissingProjects | undefined>;
  /** One project with its content; without it the list must have the content of all that the device lacks. */
  get?(id: string, known?: number, unsent?: string): Promise<unknown>;
  /** For how many seconds the cloud has had its version of a project, if it also had the one with the checksum `from`. */
  age?(id: string, from: string): Promise<number | undefined>;
  /** Fails where only a newer page understands the project. That one takes it, with the edits that are here on top. */
  checkReadable?(project: AnimationProject): Promise<void>;
}

/** A version of a project that the cloud has and this device lacks. */
export interface LackingProject {
  id: string;
  version: number;
  /** The one that the device had. The cloud may have gone back to an older one, or to another of the same number. */
  known?: number | undefined;
  checksum?: string | undefined;
  /** As the server keeps it. */
  byteLength: number;
}

/** Brings a scope's records in step with the list that `fetchList` gets from the server, contents included, and gives them all. */
export async function mergeRemoteProjects(
  scope: string,
  fetchList: CloudShelf['list'],
  isCurrent: () => boolean,
): Promise<LocalProjectRecord[] | undefined> {
  const merged = await compareProjects(scope, { list: fetchList }, isCurrent);
  return merged && isCurrent() ? listLocalProjects(scope) : undefined;
}

/**
 * Brings a scope's records in step with the cloud, or only the one of the project `onlyId`. What the device merely lacks isn't waited for:
 * it is named, the one that was changed last first, and `takeProject` gets it.
 * Edits, uploads and deletions on this device go on meanwhile and win over the list. Ends with nothing once `isCurrent` no longer holds.
 */
export async function compareProjects(
  scope: string,
  cloud: CloudShelf,
  isCurrent: () => boolean,
  onlyId?: string,
): Promise<LackingProject[] | undefined> {
  const copies = new Map<string, KnownCopy>();
  const unsent: Record<string, string> = {};
  for (const { id, dirty, baseVersion, baseChecksum, conflict } of await listProjectSummaries(scope)) {
    const record = dirty && (!onlyId || id === onlyId) ? await readLocalProject(id, scope) : undefined;
    const copy = record ? await copyOf(record) : { baseVersion, baseChecksum, conflict };
    copies.set(id, copy);
    if (copy.held) unsent[id] = copy.held.checksum;
  }
  const untouchable = new Set(damagedProjects(scope).flatMap(({ id, isLost }) => (isLost ? [] : [id])));
  if (!isCurrent()) return;
  const known = Object.fromEntries(
    [...copies].flatMap(([id, { baseVersion }]) => (baseVersion ? [[id, baseVersion]] : [])),
  );
  const answer = await cloud.list(known, unsent);
  if (!isCurrent()) return;

  const { projects, unknown = [] } = checkedList(answer, known, cloud.get !== undefined);
  const changes = new Map<string, Change | undefined>();
  const lacking: LackingProject[] = [];
  for (const listed of projects) {
    const { id, version, checksum, byteLength = 0 } = listed;
    const copy = copies.get(id);
    copies.delete(id);
    if ((onlyId && id !== onlyId) || untouchable.has(id)) continue;
    const isThere = !isOther(listed, copy) && version === copy?.baseVersion;
    if (listed.project || isThere || !cloud.get) changes.set(id, changeBy(listed, copy, scope));
    else lacking.push({ id, version, known: copy?.baseVersion, checksum, byteLength });
  }
  const missing = [...copies].filter(
    ([id, { baseVersion }]) => baseVersion !== undefined && (!onlyId || id === onlyId),
  );
  const { isUnknown, isPresent } = await findMissing(cloud, missing, unknown);
  if (!isCurrent()) return;
  for (const [id, copy] of missing)
    changes.set(id, (stored) => {
      if (!stored || !hasSameBase(stored, copy) || isPresent(id)) return;
      return isUnknown(id) ? wentBackRecord(stored) : goneFromServerRecord(stored);
    });

  // Whether edits from here still go with what the cloud has should be known before they are sent.
  const isUrgent = ({ id, version, known = 0 }: LackingProject) =>
    id === onlyId || Object.hasOwn(unsent, id) || known >= version;
  const waiting = lacking.filter((project) => !isUrgent(project));
  const takeUrgent = (project: LackingProject) =>
    takeProject(scope, project, cloud, isCurrent).catch((failure) => {
      if (onlyId) throw failure;
      // The server then refuses them, and all other projects go on.
      waiting.push(project);
    });
  const steps = [
    ...[...changes].map(
      ([id, change]) =>
        () =>
          keepChange(scope, id, change, isCurrent),
    ),
    ...lacking.filter(isUrgent).map((project) => () => takeUrgent(project)),
  ];
  let fullDevice: unknown;
  for (const step of steps) {
    if (!isCurrent()) return;
    // What doesn't fit keeps nothing else from coming.
    await step().catch((failure) => {
      if (!isDeviceFull(failure)) throw failure;
      fullDevice = failure;
    });
  }
  if (fullDevice) throw fullDevice;
  return isCurrent() ? waiting.reverse() : undefined;
}

/**
 * Tells whether a project that the list lacks was never in the cloud, where `listed` has those that the list itself tells of,
 * and whether it came there since: another window or device may have brought back what a restored backup lacked.
 */
async function findMissing(
  cloud: CloudShelf,
  missing: readonly [id: string, copy: KnownCopy][],
  listed: readonly string[],
): Promise<Record<'isUnknown' | 'isPresent', (id: string) => boolean>> {
  const states = Object.fromEntries(
    missing.flatMap(([id, { baseVersion: version, baseChecksum: checksum }]) =>
      version && checksum ? [[id, { version, checksum }]] : [],
    ),
  );
  const found = Object.keys(states).length > 0 ? await cloud.findMissing?.(states) : undefined;
  return {
    isUnknown: (id) => (found && Object.hasOwn(states, id) ? found.unknown : listed).includes(id),
    isPresent: (id) => found?.present.includes(id) ?? false,
  };
}

/** Gets a project that the device lacks, and keeps it unless the device has changes of its own. One that the cloud no longer has is left to the next comparison. */
export async function takeProject(
  scope: string,
  { id, version, known = 0 }: LackingProject,
  cloud: CloudShelf,
  isCurrent: () => boolean,
): Promise<void> {
  const record = await readLocalProject(id, scope);
  const baseVersion = record?.baseVersion ?? 0;
  if (baseVersion >= version && baseVersion !== known) return;
  const copy = record && (await copyOf(record));
  let answer: unknown;
  try {
    answer = await cloud.get?.(id, copy?.baseVersion, copy?.held?.checksum);
  } catch (failure) {
    if (isGone(failure)) return;
    throw failure;
  }
  if (!isCurrent()) return;
  const entry = Object(answer).project;
  if (!isListedProject(entry) || !hasContent(entry) || entry.id !== id) throw brokenList();
  await cloud.checkReadable?.(entry.project);
  const change = changeBy(entry, copy, scope);
  if (!change) return;
  const keep: Change = (stored) => (isCurrent() ? change(stored) : undefined);
  await takeUnderEdits(scope, entry, keep, async ({ baseChecksum }) => baseChecksum && cloud.age?.(id, baseChecksum));
}

const hasContent = (entry: ListedProject): entry is ListedProject & ServerProject => entry.project !== undefined;

/** What the device had when it asked. */
interface KnownCopy {
  baseVersion?: number | undefined;
  baseChecksum?: string | undefined;
  conflict?: boolean | undefined;
  /** The server may have got it all the same, and even have lost it since. */
  held?: { state: string; checksum: string };
}

async function copyOf(record: LocalProjectRecord): Promise<KnownCopy> {
  const { project, dirty, baseVersion, baseChecksum, conflict } = record;
  const checksum = dirty || !baseChecksum ? await projectChecksum(project) : baseChecksum;
  return { baseVersion, baseChecksum, conflict, held: { state: stateOf(record), checksum } };
}

/** Whether the record still comes from the version that the device had when it asked. After a backup came back, another one may have its number. */
function hasSameBase(stored: LocalProjectRecord, { baseVersion, baseChecksum }: KnownCopy): boolean {
  return stored.baseVersion === baseVersion && stored.baseChecksum === baseChecksum;
}

/** Whether the server has another version under the number that the device knows, or none: its data came back from a backup, or the project was made anew. */
function isOther({ version, checksum, knownChecksum }: Omit<ListedProject, 'project'>, copy?: KnownCopy): boolean {
  const { baseVersion = 0, baseChecksum } = copy ?? {};
  const present = baseVersion === version ? checksum : knownChecksum;
  return baseVersion > version || Boolean(baseChecksum && present && baseChecksum !== present);
}

type Change = Parameters<typeof updateLocalProject>[2];

async function keepChange(
  scope: string,
  id: string,
  change: Change | undefined,
  isCurrent: () => boolean,
): Promise<void> {
  if (change) await updateLocalProject(scope, id, (stored) => (isCurrent() ? change(stored) : undefined));
}

/** What an entry of the server changes here; nothing where both agree, so that no record is read for it. */
function changeBy(
  { project, hadUnsent, ...entry }: ListedProject,
  copy: KnownCopy | undefined,
  scope: string,
): Change | undefined {
  const { version, checksum } = entry;
  const wentBack = isOther(entry, copy);
  if (!wentBack && copy?.baseVersion === version) {
    const { baseChecksum, conflict } = copy;
    if (!checksum || (baseChecksum && !conflict)) return;
    // Records from before there were checksums learn theirs. What had parted from this copy is gone when a backup came back.
    return (stored) =>
      stored && hasSameBase(stored, copy)
        ? { ...stored, baseChecksum: checksum, conflict: !baseChecksum && stored.conflict === true }
        : undefined;
  }
  return (stored) => {
    if ((!stored && copy) || (wentBack && stored && copy && !hasSameBase(stored, copy))) return;
    const known = stored && wentBack ? wentBackRecord(stored) : stored;
    // Without its content nobody can tell whether this copy comes from it.
    if (!project) return known && wentBack ? { ...known, conflict: true, isGone: false } : undefined;
    // The answer to an upload got lost, or all of it, and others went on from what it brought.
    const hasArrived = hadUnsent && stored && stateOf(stored) === copy?.held?.state;
    return mergeRemoteRecord({ ...entry, project }, scope, known && hasArrived ? { ...known, dirty: false } : known);
  };
}

/** The server's answer, which is refused as a whole when one of its projects is broken, or lacks content for which nobody can ask. */
function checkedList(answer: unknown, known: Record<string, number>, mayLackContent: boolean): ServerList {
  const isWhole = ({ id, version, project }: ListedProject) => project || mayLackContent || known[id] === version;
  if (!isServerList(answer) || !answer.projects.every(isWhole)) throw brokenList();
  return answer;
}

const brokenList = () => new Error('Некорректный список проектов.');

interface ServerList {
  projects: ListedProject[];
  /** The projects that the device knows from the server, and the server not: it didn't delete them, its data came back from a backup. */
  unknown?: string[] | undefined;
}

type ListedProject = Omit<ServerProject, 'project'> &
  Partial<Pick<ServerProject, 'project'> & Pick<LackingProject, 'byteLength'>>;

/** Checks as much as a list of projects needs; what opens a project checks the rest of it. */
function isServerList(answer: unknown): answer is ServerList {
  return serverList.safeParse(answer).success;
}

function isListedProject(entry: unknown): entry is ListedProject {
  return serverProject.safeParse(entry).success;
}

const serverProject = z
  .object({
    id: z.string().min(1),
    version: z.int().min(1),
    byteLength: z.number().optional(),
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
