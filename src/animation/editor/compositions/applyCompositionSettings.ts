import {
  type AnimationProject,
  type CompositionFrame,
  isClip,
  type Layer,
  mapLayerTracks,
  type Track,
} from '#animation/document';
import { compositionsInStep } from './compositionsInStep';
import { fitLayerToFrame } from './fitLayerToFrame';

export type CompositionSettings = Pick<
  AnimationProject & CompositionFrame,
  'title' | 'width' | 'height' | 'duration' | 'fps' | 'background'
>;

/**
 * The view with another frame. Keys keep their place in proportion to the duration, those in groups too; layers that lasted to the end still do.
 * They stay where they are on the canvas, unless they shall fit into its new size. `project` is the one that the view belongs to.
 */
export function applyCompositionSettings(
  view: AnimationProject,
  settings: CompositionSettings,
  fitsLayers = false,
  project = view,
): AnimationProject {
  const isSameTime = settings.duration === view.duration && settings.fps === view.fps;
  const layers = isSameTime ? view.layers : layersInTime(view, settings);
  const placed = fitsLayers ? layers.map((layer) => fitLayerToFrame(layer, view, settings)) : layers;
  return { ...stretchGroups(view, settings.duration, project), ...settings, layers: placed };
}

function layersInTime(frame: CompositionFrame, { duration, fps }: Pick<CompositionFrame, 'duration' | 'fps'>): Layer[] {
  const stretch = (track: Track) => track.map((key) => ({ ...key, time: (key.time / frame.duration) * duration }));
  return frame.layers.map((layer) => ({
    ...mapLayerTracks(layer, stretch),
    inPoint: Math.min(layer.inPoint, Math.max(0, duration - 1 / fps)),
    outPoint: layer.outPoint === frame.duration ? duration : Math.min(layer.outPoint, duration),
  }));
}

/** Groups keep their place in proportion, too: they would be over before the end otherwise, or never get there. Films go on at their own speed. */
function stretchGroups(view: AnimationProject, duration: number, project: AnimationProject): AnimationProject {
  if (duration === view.duration || !view.compositions) return view;
  const stretched = (own: number) => (own === view.duration ? duration : (own / view.duration) * duration);
  const inStep = compositionsInStep(view, project, (composition) => {
    const own = stretched(composition.duration);
    return own >= 0.1 && own <= 60 && !isClip(composition);
  });
  const compositions = view.compositions.map((composition) => {
    if (!inStep.has(composition.id)) return composition;
    const time = { duration: stretched(composition.duration), fps: composition.fps };
    return { ...composition, ...time, layers: layersInTime(composition, time) };
  });
  return { ...view, compositions };
}
