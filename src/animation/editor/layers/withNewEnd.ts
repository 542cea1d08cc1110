import { type AnimationProject, type Layer, withMovedEnd } from '#animation/document';
import { changeWhole } from './pushedOut';

/** The layer with an end that the user has given, to which its ready exit goes along, also where it was pushed beyond the end of the view. */
export function withNewEnd(layer: Layer, end: number, view: AnimationProject): Layer {
  return changeWhole(layer, view, (whole) => withMovedEnd(whole, end, view));
}
