import { projectLimits, withoutLeftGroups } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';

/** Whether the project takes no more compositions. Groups that nothing shows make room for one. */
export function isLibraryFull({
  project,
  compositionId,
}: Pick<AnimationEditorState, 'project' | 'compositionId'>): boolean {
  return (withoutLeftGroups(project, compositionId).compositions ?? []).length >= projectLimits.compositions;
}
