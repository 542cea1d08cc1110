import { mapLayerTracks } from '../keyframes/mapLayerTracks';
import type { CompositionFrame, Layer } from '../project/AnimationProject';

/** The composition with another duration, in which everything keeps its place in proportion. Those in `inStep` get theirs in the same proportion. */
export function stretchedFrame<Frame extends CompositionFrame>(
  frame: Frame,
  duration: number,
  inStep: ReadonlySet<string>,
): Frame {
  const stretch = (time: number) => (time / frame.duration) * duration;
  const layers = frame.layers.map((layer) => ({
    ...stretchedLayer(layer, stretch, inStep),
    ...(layer.outPoint === frame.duration && { outPoint: duration }),
  }));
  return { ...frame, duration, layers };
}

function stretchedLayer(layer: Layer, stretch: (time: number) => number, inStep: ReadonlySet<string>): Layer {
  const { inPoint, outPoint, sourceTime, compositionId = '' } = layer;
  return {
    ...mapLayerTracks(layer, (track) => track.map((key) => ({ ...key, time: stretch(key.time) }))),
    inPoint: stretch(inPoint),
    outPoint: stretch(outPoint),
    // A group whose start was cut off goes on in step.
    ...(sourceTime &&
      inStep.has(compositionId) && { sourceTime: { ...sourceTime, offset: stretch(sourceTime.offset) } }),
  };
}
