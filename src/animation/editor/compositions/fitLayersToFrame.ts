import type { AnimatableProperty, Layer, Track } from '#animation/document';
import { propertyRanges } from '#animation/timeline';
import { clamp, isDeepEqual } from '#basics';

interface Size {
  width: number;
  height: number;
}

/**
 * The layers as a frame of another size shows them in the former one's stead: with all of their keys, as large as fits, and in the middle.
 * Back in a size that they had before, they are as they were there, unless something else has changed them since.
 */
export function fitLayersToFrame(layers: readonly Layer[], from: Size, to: Size): readonly Layer[] {
  const before = last && isDeepEqual(last.fitted, layers) ? last : undefined;
  for (let fitting = before; fitting; fitting = fitting.before) {
    const { width, height } = fitting.from;
    if (width !== to.width || height !== to.height) continue;
    last = fitting.before;
    return fitting.layers;
  }
  const fitted = layers.map((layer) => fitLayerToFrame(layer, from, to));
  last = { layers, from: { width: from.width, height: from.height }, fitted, ...(before && { before }) };
  return fitted;
}

interface Fitting {
  layers: readonly Layer[];
  from: Size;
  fitted: readonly Layer[];
  before?: Fitting;
}

/** The last fitting, with those that led to it. Layers of shared projects come as new objects, so it isn't found by them. */
let last: Fitting | undefined;

function fitLayerToFrame(layer: Layer, from: Size, to: Size): Layer {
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
