import {
  type AnimatableProperty,
  isShownBackground,
  type Layer,
  placingProperties,
  type Track,
} from '#animation/document';
import { propertyRanges } from '#animation/timeline';
import { clamp, isDeepEqual } from '#basics';

interface Size {
  width: number;
  height: number;
}

/**
 * The layers as a frame of another size shows them in the former one's stead: with all of their keys, as large as fits, and in the middle.
 * A ground goes on to the edges of the new frame.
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
  const fitted = { ...layer, ...values, tracks };
  return isGround(layer, from) ? behindBars(fitted, from, to) : fitted;
}

/** Whether a rectangle of a colour or a gradient rests behind all of the frame. That of a design may end within the last pixel. */
function isGround(layer: Layer, frame: Size): boolean {
  const { kind, compositionId, svg, image, clips, rotation, fill, fillGradient, tracks } = layer;
  if (kind !== 'rectangle' || compositionId || svg || image || clips?.length || rotation) return false;
  const isPainted = fillGradient !== undefined || isShownBackground(fill);
  const isMoved = [...placingProperties, 'width' as const, 'height' as const].some((property) => tracks[property]);
  return isPainted && !isMoved && axes.every((axis) => gapsBeside(layer, axis, frame).every((gap) => gap < 1));
}

/** The ground, fitted like all else, also behind the bars beside the former frame. Round corners that lay outside stay there. */
function behindBars(ground: Layer, from: Size, to: Size): Layer {
  const scale = Math.min(to.width / from.width, to.height / from.height);
  const [across, down] = axes.map((axis) => {
    const { position, side, factor, anchor } = axis;
    const bar = (to[side] - from[side] * scale) / 2;
    const stretch = Math.abs(ground[factor]);
    const corner = ground.cornerRadius * stretch;
    const [before, after] = gapsBeside(ground, axis, to).map((gap) => Math.max(0, Math.min(bar, gap + corner)));
    const size = ground[side] + (before + after) / stretch;
    // After many formats the size may be more than a layer can have.
    const kept = Math.min(size, propertyRanges[side][1]);
    const rest = ground[factor] * (size / kept);
    const middle = (after - before) / 2 + ground[anchor] * (rest - ground[factor]);
    return { [position]: ground[position] + middle, [side]: kept, [factor]: rest };
  });
  return { ...ground, ...across, ...down };
}

/** How much of the frame an upright layer leaves bare before and after it; less than nothing where it reaches beyond. */
function gapsBeside(layer: Layer, { position, side, factor, anchor }: (typeof axes)[number], frame: Size): number[] {
  const middle = layer[position] - layer[anchor] * layer[factor];
  const half = (layer[side] * Math.abs(layer[factor])) / 2;
  return [middle - half, frame[side] - middle - half];
}

const axes = [
  { position: 'x', side: 'width', factor: 'scaleX', anchor: 'anchorX' },
  { position: 'y', side: 'height', factor: 'scaleY', anchor: 'anchorY' },
] as const;
