import type { AnimationProject } from '#animation/document';
import type { ServerProject } from '#cloud';
import { withTexts } from '#platform';
import type { LocalProjectRecord } from './LocalProjectRecord';
import { lastInStep, updateLocalProject } from './localProjects';
import { localSaveRecord, mergeRemoteRecord, stateOf } from './projectRecordRules';
import { stateName } from './stateName';

/** By name, the states that this page has from the cloud, with what the user had just done on top where that was so. */
const cloudStates = new Set<string>();

/** Whether a state of a project came from another device, and not from another window of this one. */
export const isFromCloud = (state: string): boolean => cloudStates.has(state);

/**
 * Makes `change`, which keeps a version of the cloud, unless that would be a conflict with edits that the user has begun only since it was there: they
 * came back and went on before this device had it, and it is taken under them.
 */
export async function takeUnderEdits(
  scope: string,
  entry: ServerProject,
  change: Parameters<typeof updateLocalProject>[2],
  askAge: Parameters<typeof lastInStep.find>[2],
): Promise<void> {
  cloudStates.add(stateName(entry.project));
  /** What would be in conflict, and with the edits on top, if they fit there. */
  let parted: LocalProjectRecord | undefined;
  let joined: AnimationProject | undefined;
  for (;;) {
    const tried = parted;
    parted = undefined;
    await updateLocalProject(scope, entry.id, (stored) => {
      const changed = change(stored);
      if (!stored || !changed?.conflict) return changed;
      if (!tried || stateOf(tried) !== stateOf(stored)) {
        parted = stored;
        return;
      }
      if (!joined) return changed;
      const taken = mergeRemoteRecord(entry, scope, { ...stored, dirty: false });
      lastInStep.noteEdit(stored.key, taken);
      return localSaveRecord(joined, scope, taken);
    });
    if (!parted) return;
    joined = await joinEdits(parted, entry.project, askAge);
  }
}

async function joinEdits(
  edited: LocalProjectRecord,
  newer: AnimationProject,
  askAge: Parameters<typeof lastInStep.find>[2],
): Promise<AnimationProject | undefined> {
  const before = await lastInStep.find(edited.key, edited, askAge);
  return before && withEditsOnTop(before.project, edited.project, newer);
}

/** `newer` with what was done to `base` since. Nothing where that makes no valid project. */
export async function withEditsOnTop(
  base: AnimationProject,
  edited: AnimationProject,
  newer: AnimationProject,
): Promise<AnimationProject | undefined> {
  try {
    const { editsOnTop } = await withTexts(import('#collaboration/document'));
    const joined = editsOnTop(base, edited, newer);
    cloudStates.add(stateName(joined));
    return joined;
  } catch (failure) {
    console.warn('The edits stay a version of their own:', failure);
  }
}
