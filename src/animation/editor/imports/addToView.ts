import { type AnimationProject, mergeClipboardProject, withStillLayersLasting } from '#animation/document';
import type { Editor } from '../Editor';

/** The view with another film on top, or with layers that somebody has picked there. */
export function addToView(
  { state }: Editor,
  view: AnimationProject,
  added: AnimationProject,
  arePicked = false,
): AnimationProject {
  return mergeClipboardProject(view, withStillLayersLasting(added, view, arePicked), state).view;
}
