import { type AnimationProject, duplicateProject, isKnownThroughout } from '#animation/document';
import { generateId } from '#basics';
import { untilLetGo } from '#platform';
import { copyProject } from '../../device/copyProject';
import type { LocalProjectRecord } from '../../device/LocalProjectRecord';
import { stateOf } from '../../device/projectRecordRules';
import { DamagedRecord } from '../../device/readProjects';
import { stateName } from '../../device/stateName';
import { withEditsOnTop } from '../../device/withEditsOnTop';
import { listProject } from '../library/listProject';
import { leaveIfOutdated } from '../pages/followUpdates';
import type { Studio } from '../Studio';
import type { OpenWork } from '../StudioState';

export type DeviceCopy = ReturnType<typeof createDeviceCopy>;

/** What a device copy needs of the editor that shows its project. */
export interface ShownProject {
  /** Whether the user has something of it in the hand, and nothing waits for it to be saved. */
  isHeld(): boolean;
  /**
   * Ends what is in the user's hand and gives the project as it then is; nothing once something else is shown. Fields go on with what is
   * typed there, unless they are to be left, too.
   */
  settle(leavesFields?: boolean): AnimationProject | null;
  /** Shows another project, or another state of it, in its place. */
  replace(project: AnimationProject): void;
}

/**
 * The open project on this device, where other windows may change it as well. An edit is saved only over the state that it was made from.
 * Reading and writing wait for one another, so that each step knows what the one before has left there.
 */
export function createDeviceCopy(studio: Studio, { project: opened, context }: OpenWork, shown: ShownProject) {
  const { device } = studio.services;
  const { scope } = context;
  /** What the edits of this window build on, and the name of that state. */
  let base = opened;
  let held: string | undefined;
  let writing: AnimationProject | undefined;
  /** The newest edit went on elsewhere, and with it all that still wait for their turn. */
  let isOver = false;
  let lastTurn: Promise<unknown> = Promise.resolve();

  function heldState(): string {
    held ??= stateName(base);
    return held;
  }

  function build(project: AnimationProject): void {
    base = project;
    held = undefined;
  }

  function inTurn<Result>(step: () => Promise<Result>): Promise<Result> {
    const turn = lastTurn.then(step);
    lastTurn = turn.catch(() => {}); // whoever waits for it hears of its failure
    return turn;
  }

  /** What other windows have left there by the time the user lets go. */
  async function readAtRest(): Promise<LocalProjectRecord | undefined> {
    for (;;) {
      await untilLetGo(shown.isHeld);
      const stored = await device.readLocalProject(opened.id, scope);
      if (!shown.isHeld()) return stored;
    }
  }

  /**
   * Another window or device was here. Without edits of its own this window goes on with what that left. Otherwise they go on top of it: they were
   * made a moment ago, before this window had heard of it. Where they don't fit there, they go into a copy.
   */
  async function part(edited?: AnimationProject): Promise<void> {
    for (;;) {
      const stored = await readAtRest();
      // It came anew after the device had lost the project, and nobody knows whether it has what this window has.
      if (stored && !stored.earlierStates) return moveToCopy(stored, edited);
      const current = shown.settle();
      if (stored && current && stateName(current) === heldState()) {
        isOver = true;
        shown.replace(stored.project);
        return listProject(studio, stored.project);
      }
      const latest = current ?? edited;
      // What only a newer page understands came from one, and the next page puts these edits on top of it.
      if (stored && !isKnownThroughout(stored.project) && (await leaveIfOutdated(studio.services))) return;
      const joined = stored && latest && (await withEditsOnTop(base, latest, stored.project));
      if (!joined) return moveToCopy(stored, edited);
      if (!(await device.saveEditedProject(joined, scope, stateOf(stored)))) continue;
      build(latest);
      if (!current) return;
    }
  }

  /** Keeps the edits as a project of their own, and shows that as soon as the device has it. */
  async function moveToCopy(
    stored: LocalProjectRecord | undefined,
    edited?: AnimationProject,
    reason = stored ? changedElsewhere : deletedElsewhere,
  ): Promise<void> {
    const id = generateId();
    let latest = shown.settle(true) ?? edited;
    while (latest) {
      // Under its old id the server would count a deleted project's versions anew, and other devices would take them for those that they know.
      const copy = { ...(stored ? copyProject(latest) : duplicateProject(latest, latest.title)), id };
      await device.saveLocalProject(copy, scope);
      await untilLetGo(shown.isHeld);
      const current = shown.settle(true);
      if (current && current !== latest) {
        latest = current;
        continue;
      }
      isOver = true;
      if (current) shown.replace(copy);
      if (!studio.account.isAccountCurrent(context)) return;
      if (stored) listProject(studio, stored.project);
      listProject(studio, copy);
      return studio.pages.notify(reason);
    }
  }

  /** What this window has may be all that is left of a project that the device can't read. */
  async function leaveDamaged(failure: unknown, edited?: AnimationProject): Promise<void> {
    if (!(failure instanceof DamagedRecord)) throw failure;
    await moveToCopy(undefined, edited, damagedHere);
  }

  return {
    /** Saves an edit. False when the project had changed elsewhere, and the edit went on top of that or into a copy. */
    save: (project: AnimationProject): Promise<boolean> =>
      inTurn(async () => {
        const state = stateName(project);
        if (isOver) return false;
        if (state === heldState()) return true;
        writing = project;
        try {
          const isSaved = await device.saveEditedProject(project, scope, heldState()).finally(() => {
            writing = undefined;
          });
          if (isSaved) build(project);
          else await part(project);
          return isSaved;
        } catch (failure) {
          await leaveDamaged(failure, project);
          return false;
        }
      }),

    /** Takes over what another window has saved. */
    follow: (): Promise<void> =>
      inTurn(async () => {
        if (isOver) return;
        try {
          const stored = await device.readLocalProject(opened.id, scope);
          if (!stored || stateOf(stored) !== heldState()) await part();
        } catch (failure) {
          await leaveDamaged(failure);
        }
      }),

    /** What the device may hold as long as no other window changes the project, the oldest first. */
    ownStates: (): AnimationProject[] => [base, ...(writing ? [writing] : [])],
  };
}

const changedElsewhere = 'Проект изменён и в другом месте. Ваши правки открыты здесь как копия.';
const damagedHere = 'Прежняя копия проекта не читается на этом устройстве. Здесь открыта новая.';
const deletedElsewhere = 'Проект удалён в другом окне. Здесь открыта его копия.';
