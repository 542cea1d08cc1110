import type { AnimatableProperty, Layer, Track } from '#animation/document';
import { propertyRanges } from '#animation/timeline';
import { clamp } from '#basics';

interface Size {
  width: number;
  height: number;
}

/** The layer as a frame of another size shows it in the former one's stead: with all of its keys, as large as fits, and in the middle. */
export function fitLayerToFrame(layer: Layer, from: Size, to: Size): Layer {
  const scale = Math.min(to.width / from.width, to.height / from.height);
  const placed = {
    x: (x: number) => to.width / 2 + (x - from.width / 2) * scale,
    y: (y: number) => to.height / 2 + (y - from.height / 2) * scale,
    scaleX: (scaleX: number) => scaleX * scale,
    scaleY: (scaleY: number) => scaleY * scale,
  };
  const values: Partial<Record<AnimatableProperty, number>> = {};
  const tracks: Partial<Record<AnimatableProperty, Track>> = { ...layer.tracks };
  for (const property of ['x', 'y', 'scaleX', 'scaleY'] as const) {
    const place = (value: number) => clamp(placed[property](value), ...propertyRanges[property]);
    values[property] = place(layer[property]);
    const track = tracks[property];
    if (track) tracks[property] = track.map((key) => ({ ...key, value: place(key.value) }));
  }
  return { ...layer, ...values, tracks };
}
