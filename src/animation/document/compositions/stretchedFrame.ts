import { isDeepEqual } from '#basics';
import { mapLayerTracks } from '../keyframes/mapLayerTracks';
import type { Composition, CompositionFrame, Layer } from '../project/AnimationProject';
import { plainSourceTime } from './compositionTime';
import { isClip } from './withoutUnusedClips';
import { withSpeed } from './withSpeed';

/**
 * The composition with another duration, in which everything keeps its place in proportion. Those in `inStep` get theirs in the same proportion. The others
 * of the `library` keep their time and play faster or slower instead; only imported films stay at their speed.
 */
export function stretchedFrame<Frame extends CompositionFrame>(
  frame: Frame,
  duration: number,
  inStep: ReadonlySet<string>,
  library: readonly Composition[] = [],
): Frame {
  const stretch = (time: number) => (time / frame.duration) * duration;
  const layers = frame.layers.map((layer) => {
    const { compositionId = '', inPoint, outPoint } = layer;
    const shown = inStep.has(compositionId) ? undefined : library.find(({ id }) => id === compositionId);
    const played = shown && !isClip(shown) ? playedWithin(layer, frame, duration) : layer;
    return {
      ...mapLayerTracks(played, (track) => track.map((key) => ({ ...key, time: stretch(key.time) }))),
      inPoint: stretch(inPoint),
      outPoint: outPoint === frame.duration ? duration : stretch(outPoint),
      // A group whose start was cut off goes on in step.
      ...(layer.sourceTime &&
        inStep.has(compositionId) && {
          sourceTime: { ...layer.sourceTime, offset: stretch(layer.sourceTime.offset) },
        }),
    };
  });
  return { ...frame, duration, layers };
}

/** An instance that shows as much of its composition in the other duration as it did in that of `frame`. */
function playedWithin(layer: Layer, frame: CompositionFrame, duration: number): Layer {
  const { sourceTime: before = plainSourceTime, ...rest } = layer;
  const sourceTime = withSpeed(before, (before.rate * frame.duration) / duration, frame.fps);
  return isDeepEqual(sourceTime, plainSourceTime) ? rest : { ...rest, sourceTime };
}
