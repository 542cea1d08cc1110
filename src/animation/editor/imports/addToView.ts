import {
  type AnimationProject,
  mergeClipboardProject,
  withDuration,
  withStillLayersLasting,
} from '#animation/document';
import type { Editor } from '../Editor';
import { changeWholeView, shownLayer } from '../layers/pushedOut';

/** The view with another film on top, or with layers that somebody has picked there. Of these, as much shows as there is room for. */
export function addToView(
  { state }: Editor,
  view: AnimationProject,
  added: AnimationProject,
  arePicked = false,
): AnimationProject {
  const lasting = withStillLayersLasting(added, view, arePicked);
  const settings = { fps: view.fps, duration: Math.max(view.duration, lasting.duration) };
  const longer = changeWholeView(view, state.project, (whole, project) =>
    withDuration(whole, settings, project, 'stay'),
  );
  const merged = mergeClipboardProject(longer, lasting, state).view;
  const layers = merged.layers.map((layer, place) =>
    place < view.layers.length ? layer : shownLayer(layer, settings.duration),
  );
  return { ...merged, layers };
}
