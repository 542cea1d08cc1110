import {
  type AnimationProject,
  type Composition,
  compositionSeconds,
  createComposition,
  createCompositionInstanceLayer,
  createLayer,
  type EmbeddedImage,
  withLayerEnd,
} from '#animation/document';
import { isIntegerWithin } from '#basics';

/** Frames of one import, and the seconds that they may last. */
export const mostFrames = 120;
export const mostSeconds = compositionSeconds[1];

/** The view with a new composition that shows one picture after another, and with an instance of it on top that fills the canvas. */
export function buildFrameSequenceComposition(
  view: AnimationProject,
  name: string,
  frames: readonly EmbeddedImage[],
  fps: number,
  time: number,
): AnimationProject {
  const count = frames.length;
  if (!isIntegerWithin(fps, 1, 60) || !count || count > mostFrames || count / fps > mostSeconds)
    throw new Error('Проверьте количество кадров и частоту.');
  const [{ width, height }] = frames;
  if (Math.min(width, height) < 16 || frames.some((frame) => frame.width !== width || frame.height !== height))
    throw new Error('Все кадры должны быть одного размера, от 16 пикселей по стороне.');

  const empty = { ...createComposition(view, name), width, height, fps, duration: Math.max(0.1, count / fps) };
  const composition = { ...empty, layers: frames.map((image, frame) => frameLayer(empty, image, frame, count)) };
  const instance = createCompositionInstanceLayer(view, composition, time);
  const fit = Math.min(view.width / width, view.height / height);
  return {
    ...view,
    layers: [...view.layers, { ...instance, width: width * fit, height: height * fit }],
    compositions: [...(view.compositions ?? []), composition],
  };
}

/** Frames end where the next one begins; the last one stays to the composition's very end. */
function frameLayer(composition: Composition, image: EmbeddedImage, frame: number, count: number) {
  const { width, height, fps, duration } = composition;
  const layer = createLayer('rectangle', composition, {
    name: String(frame + 1),
    image,
    width,
    height,
    fill: 'none',
    stroke: 'none',
    cornerRadius: 0,
    inPoint: frame / fps,
  });
  return withLayerEnd(layer, frame < count - 1 ? (frame + 1) / fps : duration, composition);
}
