import { type AnimationProject, mergeClipboardProject, withStillLayersLasting } from '#animation/document';
import type { Editor } from '../Editor';
import { changeWholeView } from '../layers/pushedOut';

/** The view with another film on top, or with layers that somebody has picked there. */
export function addToView(
  { state }: Editor,
  view: AnimationProject,
  added: AnimationProject,
  arePicked = false,
): AnimationProject {
  const lasting = withStillLayersLasting(added, view, arePicked);
  return changeWholeView(
    view,
    state.project,
    (view, project) => mergeClipboardProject(view, lasting, { ...state, project }).view,
  );
}
