import type { AnimationProject } from '#animation/document';

/** The project that a step back or forward shows. Once others have changed the project, it is only what the step itself changes. */
export type UndoStep = AnimationProject | StepEdit;

export class StepEdit {
  readonly from: AnimationProject;
  readonly to: AnimationProject;

  constructor(from: AnimationProject, to: AnimationProject) {
    this.from = from;
    this.to = to;
  }
}

/** What each step of a stack changes. The last one leads away from `shown`. */
export function asStepEdits(steps: readonly UndoStep[], shown: AnimationProject): readonly StepEdit[] {
  const edits: StepEdit[] = [];
  for (const step of steps.toReversed())
    edits.unshift(step instanceof StepEdit ? step : new StepEdit(edits[0]?.to ?? shown, step));
  return edits;
}
