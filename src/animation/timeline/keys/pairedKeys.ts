import type { AnimatableProperty, Keyframe, Layer } from '#animation/document';
import { shownProperties } from '../properties/shownProperties';
import { keyNear } from './keyNear';

/** The keys of one pair on one frame, such as those of X and Y of a position. */
export function pairedKeys(
  layer: Layer | undefined,
  property: AnimatableProperty,
  time: number,
  fps: number,
): { property: AnimatableProperty; key: Keyframe }[] {
  return shownProperties(property).flatMap((shown) => {
    const key = keyNear(layer?.tracks[shown], time, fps);
    return key ? [{ property: shown, key }] : [];
  });
}
