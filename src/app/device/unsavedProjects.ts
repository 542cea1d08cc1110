import type { AnimationProject } from '#animation/document';
import { generateId } from '#basics';
import {
  announceChange,
  createUnsavedStore,
  isNotedDamaged,
  jsonWithNames,
  saveLeftWork,
  withNamedTexts,
  withRecord,
} from '#platform';
import { type ProjectDatabase, projectStores, savingFailures } from './connectProjectDatabase';
import { copyProject } from './copyProject';
import { guestScope, type LocalProjectRecord, projectKey } from './LocalProjectRecord';
import { lastInStep } from './lastInStep';
import { localSaveRecord, stateOf } from './projectRecordRules';
import { readProject, recordIn } from './readProjects';
import { stateName } from './stateName';
import { withEditsOnTop } from './withEditsOnTop';

interface UnsavedProject {
  key: string;
  scope: string;
  project: AnimationProject;
  bases: readonly Base[];
  /** Earlier pages don't say when. */
  leftAt?: number;
}

interface Base {
  /** The name of the state. */
  from: string;
  base?: LeanBase;
}

/** A state without the layers and compositions that are the same in the edited project, of which only the ids are left. */
type LeanBase = Omit<AnimationProject, 'layers' | 'compositions'> & {
  layers: readonly (Layer | string)[];
  compositions?: readonly (Composition | string)[];
};

type Layer = AnimationProject['layers'][number];
type Composition = NonNullable<AnimationProject['compositions']>[number];

/** What pages of an earlier studio leave: the names of the states alone. */
type FormerProject = Omit<UnsavedProject, 'bases'> & { earlierStates?: readonly string[] };

/** Keeps a project while its page ends. `madeFrom` is what the device may hold by then without any edit from elsewhere, the oldest first. */
export async function keepUnsavedProject(
  project: AnimationProject,
  scope = guestScope,
  madeFrom: readonly AnimationProject[] = [],
): Promise<void> {
  const bases = madeFrom.map((base) => ({ from: stateName(base), base: leanBase(base, project) }));
  // Several windows may end with the same project, each with edits of its own.
  const left = { key: generateId(), scope, project, bases, leftAt: Date.now() };
  await unsaved.leave(left, () => jsonWithNames(left, madeFrom[0]));
}

/** Saves what earlier pages had no time for. Browsers may close the database meanwhile, so it is asked for each time. */
export function saveUnsavedProjects(openProjects: () => Promise<ProjectDatabase>): Promise<void> {
  /** Writes a record if what is there by now may give way to it. */
  async function write(
    record: LocalProjectRecord,
    mayReplace: (stored: LocalProjectRecord | undefined) => boolean,
  ): Promise<boolean> {
    const place = ['projects', record.key] as const;
    const isWritten = await withRecord(
      openProjects,
      projectStores,
      'readwrite',
      savingFailures,
      place,
      async ({ store }, found) => {
        const mayWrite = mayReplace(recordIn(record.key, found));
        if (mayWrite) await store.put(record);
        return mayWrite;
      },
    );
    if (isWritten) announceChange({ key: record.key, state: record.state });
    return isWritten;
  }

  return unsaved.saveAll(async (left) => {
    const ownKey = projectKey(left.scope, left.project.id);
    const read = () => readProject(openProjects, ownKey);
    const found = await read();
    if (!found && !isNotedDamaged(ownKey)) return;
    const { key, scope, project, ...known } = withNamedTexts(left, found?.project);
    // Of a project that the device has lost, this is all that is left.
    if (!found) return void (await write(localSaveRecord(project, scope, undefined), (stored) => !stored));
    await saveLeftWork({
      state: stateName(project),
      bases: 'bases' in known ? known.bases : (known.earlierStates ?? []).map((from): Base => ({ from })),
      read,
      stateOf,
      async edit(stored, from, isHeld) {
        if (isHeld) return localSaveRecord(project, scope, stored);
        const joined = from?.base && (await withEditsOnTop(wholeBase(from.base, project), project, stored.project));
        return joined && localSaveRecord(joined, scope, stored);
      },
      save: (edited, replaced) =>
        write(edited, (stored) => {
          if (!stored || stateOf(stored) !== replaced) return false;
          if (left.leftAt) lastInStep.noteEdit(stored.key, stored, left.leftAt);
          return true;
        }),
      async keepBeside() {
        await write(localSaveRecord({ ...copyProject(project), id: key }, scope, undefined), (stored) => !stored);
      },
    });
  });
}

function leanBase({ layers, compositions, ...rest }: AnimationProject, project: AnimationProject): LeanBase {
  const same = new Set<Layer | Composition>([...project.layers, ...(project.compositions ?? [])]);
  const leaned = <Part extends Layer | Composition>(parts: readonly Part[]) =>
    parts.map((part) => (same.has(part) ? part.id : part));
  return { ...rest, layers: leaned(layers), ...(compositions && { compositions: leaned(compositions) }) };
}

function wholeBase({ layers, compositions, ...rest }: LeanBase, project: AnimationProject): AnimationProject {
  const whole = <Part extends Layer | Composition>(parts: readonly (Part | string)[], others: readonly Part[] = []) =>
    parts.flatMap((part) => (typeof part === 'string' ? others.filter(({ id }) => id === part) : [part]));
  return {
    ...rest,
    layers: whole(layers, project.layers),
    ...(compositions && { compositions: whole(compositions, project.compositions) }),
  };
}

const unsaved = createUnsavedStore<UnsavedProject, FormerProject>(
  ['frestovane-left-projects', 'projects'],
  [['frestovane-unsaved', 'projects']],
  ({ project }) => project.title,
);
