import { clamp } from '#basics';
import { fileLayerRanges } from '../file/fileLayerRanges';
import type { Layer, LayerGradient } from '../project/AnimationProject';

type Resize = Record<'width' | 'height', (size: number) => number>;

/** The layer with a new size, also in its keys. Gradients and clips, which are stretched with the box, stay as they were drawn. */
export function resizeBox(layer: Layer, resize: Resize): Layer {
  const resized = { ...layer, tracks: { ...layer.tracks } };
  for (const side of ['width', 'height'] as const) {
    const sizeOf = (size: number) => clamp(resize[side](size), ...fileLayerRanges[side]);
    resized[side] = sizeOf(layer[side]);
    const track = layer.tracks[side];
    if (track) resized.tracks[side] = track.map((key) => ({ ...key, value: sizeOf(key.value) }));
  }
  const madeFor = <Made extends Pick<LayerGradient, 'width' | 'height'>>(made: Made): Made => ({
    ...made,
    width: clamp(resize.width(made.width), 0, greatestBox),
    height: clamp(resize.height(made.height), 0, greatestBox),
  });
  if (layer.fillGradient) resized.fillGradient = madeFor(layer.fillGradient);
  if (layer.strokeGradient) resized.strokeGradient = madeFor(layer.strokeGradient);
  if (layer.clips) resized.clips = layer.clips.map(madeFor);
  return resized;
}

const greatestBox = 32_768;
