import { type AnimationProject, compositionAsProject, projectToSvg } from '#animation/document';
import { isDeepEqual, withinTime } from '#basics';
import type { AnimationEditorState } from '../../AnimationEditorState';
import type { StepEdit } from './UndoStep';

type Place = Pick<AnimationEditorState, 'compositionId' | 'time' | 'openSheet'>;

/**
 * The composition in which the user sees what a step back or forward has changed; nothing where that shows already. `isMoved` says that the step has
 * taken away the composition in which the user was.
 */
export function changedElsewhere(
  { from, to }: StepEdit,
  { compositionId, time, openSheet }: Place,
  isMoved: boolean,
): string | null | undefined {
  const [before, after] = [framesById(from), framesById(to)];
  const different = [...after.keys()].filter((id) => !isDeepEqual(after.get(id), before.get(id)));
  if (different.includes(compositionId)) return undefined;
  const changed = different.findLast((id) => before.has(id));
  if (changed === undefined) return openSheet === 'compositionLibrary' ? undefined : different.at(-1);
  // A group looks as its layers did, but is written otherwise.
  if (isMoved || before.size !== after.size) return changed;
  const picture = (project: AnimationProject) => pictureAt(compositionAsProject(project, compositionId), time);
  return picture(from) === picture(to) ? changed : undefined;
}

/** Each composition without the others, the main one under null. */
function framesById({
  compositions = [],
  updatedAt: _,
  ...main
}: AnimationProject): ReadonlyMap<string | null, object> {
  return new Map<string | null, object>([[null, main], ...compositions.map((each) => [each.id, each] as const)]);
}

/** What can't be drawn in time shows no change either. */
function pictureAt(view: AnimationProject, time: number): string {
  try {
    return withinTime(longestDrawing, () => projectToSvg(view, time));
  } catch {
    return '';
  }
}

/** Milliseconds. */
const longestDrawing = 300;
