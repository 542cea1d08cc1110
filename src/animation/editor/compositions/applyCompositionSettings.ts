import { type AnimationProject, type CompositionFrame, type TimesWithin, withDuration } from '#animation/document';
import { changeToLonger } from '../layers/createLayerTimes';
import { fitLayersToFrame } from './fitLayersToFrame';

export type CompositionSettings = Pick<
  AnimationProject & CompositionFrame,
  'title' | 'width' | 'height' | 'duration' | 'fps' | 'background'
>;

/**
 * The view with another frame. Keys keep their place in proportion to the duration, unless `times` shall stay. Layers stay where they are on the canvas,
 * unless they shall fit into its new size. `project` is the one that the view belongs to.
 */
export function applyCompositionSettings(
  view: AnimationProject,
  settings: CompositionSettings,
  fitsLayers = false,
  project = view,
  times: TimesWithin = 'stretch',
): AnimationProject {
  const isLonger = times === 'stay' && settings.duration > view.duration;
  const change = (each: AnimationProject, its: AnimationProject) => withDuration(each, settings, its, times);
  const timed = isLonger ? changeToLonger(view, project, change) : change(view, project);
  const layers = fitsLayers ? fitLayersToFrame(timed.layers, view, settings) : timed.layers;
  return { ...timed, ...settings, layers };
}
