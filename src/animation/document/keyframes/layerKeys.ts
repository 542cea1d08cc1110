import type { Layer } from '../project/AnimationProject';
import type { Keyframe } from './Keyframe';

/** All keys of a layer and of its effects. */
export function layerKeys(layer: Layer): readonly Keyframe[] {
  return [layer, ...(layer.effects ?? [])].flatMap(({ tracks }) => Object.values(tracks)).flat();
}
