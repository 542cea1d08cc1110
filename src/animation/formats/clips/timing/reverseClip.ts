import { type CompositionFrame, type Layer, lastFrameTime, plainSourceTime } from '#animation/document';

/** The instance played the other way round, from the frame that it ended with. A frozen one plays its whole source backwards. */
export function reverseClip(layer: Layer, source: CompositionFrame, fps: number): Layer {
  const { inPoint, outPoint, sourceTime = plainSourceTime } = layer;
  const { rate, offset } = sourceTime;
  const start = rate ? offset + lastFrameTime({ duration: outPoint - inPoint, fps }) * rate : lastFrameTime(source);
  return { ...layer, sourceTime: { ...sourceTime, rate: -(rate || 1), offset: start } };
}
