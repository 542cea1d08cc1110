import type { Track } from '../keyframes/Keyframe';
import { mapLayerTracks } from '../keyframes/mapLayerTracks';
import type { AnimationProject, CompositionFrame, Layer } from '../project/AnimationProject';
import { compositionsInStep } from './compositionsInStep';
import { isClip } from './withoutUnusedClips';

type FrameTime = Pick<CompositionFrame, 'duration' | 'fps'>;

/** What becomes of keys when the time around them changes: they keep their place in proportion to it, or their own time. */
type KeysInTime = 'stretch' | 'stay';

/**
 * The view with another duration or frame rate. Layers that lasted to the end still do, also in the groups that run in step with the view: these would
 * be over before the end otherwise. Films go on at their own speed. `project` is the one that the view belongs to.
 */
export function withDuration(
  view: AnimationProject,
  time: FrameTime,
  project: AnimationProject,
  keys: KeysInTime = 'stretch',
): AnimationProject {
  if (time.duration === view.duration && time.fps === view.fps) return view;
  const { duration, fps } = time;
  return { ...withGroupsInStep(view, duration, project, keys), duration, fps, layers: layersInTime(view, time, keys) };
}

function layersInTime(frame: CompositionFrame, { duration, fps }: FrameTime, keys: KeysInTime): Layer[] {
  const stretch = (track: Track) => track.map((key) => ({ ...key, time: (key.time / frame.duration) * duration }));
  return frame.layers.map((layer) => ({
    ...(keys === 'stretch' ? mapLayerTracks(layer, stretch) : layer),
    inPoint: Math.min(layer.inPoint, Math.max(0, duration - 1 / fps)),
    outPoint: layer.outPoint === frame.duration ? duration : Math.min(layer.outPoint, duration),
  }));
}

function withGroupsInStep(
  view: AnimationProject,
  duration: number,
  project: AnimationProject,
  keys: KeysInTime,
): AnimationProject {
  if (duration === view.duration || !view.compositions) return view;
  const durationOf = (own: number) => {
    if (own === view.duration) return duration;
    return keys === 'stretch' ? (own / view.duration) * duration : own;
  };
  const inStep = compositionsInStep(view, project, (composition) => {
    const own = durationOf(composition.duration);
    return own >= 0.1 && own <= 60 && !isClip(composition);
  });
  const compositions = view.compositions.map((composition) => {
    if (!inStep.has(composition.id)) return composition;
    const time = { duration: durationOf(composition.duration), fps: composition.fps };
    return { ...composition, ...time, layers: layersInTime(composition, time, keys) };
  });
  return { ...view, compositions };
}
