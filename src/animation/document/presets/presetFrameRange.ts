import { isLayerActiveAt } from '../compositions/compositionTime';
import { frameIndexAt } from '../keyframes/frameGrid';
import type { Layer } from '../project/AnimationProject';

/** Frames by their number. Without a frame to show `first` lies after `last`. */
export interface FrameRange {
  first: number;
  middle: number;
  last: number;
  fps: number;
}

/** The frames on which the layer shows; a plain record with in and out point stands for a whole composition. */
export function presetFrameRange(layer: Pick<Layer, 'inPoint' | 'outPoint' | 'exclusiveEnd'>, fps: number): FrameRange {
  let first = frameIndexAt(layer.inPoint, fps);
  if (first / fps < layer.inPoint) first++;
  let last = frameIndexAt(layer.outPoint, fps);
  if (last / fps > layer.outPoint || !isLayerActiveAt(layer, last / fps)) last--;
  return { first, middle: first > last ? first : Math.round((first + last) / 2), last, fps };
}
