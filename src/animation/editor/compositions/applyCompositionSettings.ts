import {
  type AnimationProject,
  type CompositionFrame,
  type Layer,
  mapLayerTracks,
  type Track,
} from '#animation/document';
import { fitLayerToFrame } from './fitLayerToFrame';

export type CompositionSettings = Pick<
  AnimationProject & CompositionFrame,
  'title' | 'width' | 'height' | 'duration' | 'fps' | 'background'
>;

/**
 * The view with another frame. Keys keep their place in proportion to the duration; layers that lasted to the end still do.
 * They stay where they are on the canvas, unless they shall fit into its new size.
 */
export function applyCompositionSettings(
  view: AnimationProject,
  settings: CompositionSettings,
  fitsLayers = false,
): AnimationProject {
  const { duration, fps } = settings;
  const stretch = (track: Track) => track.map((key) => ({ ...key, time: (key.time / view.duration) * duration }));
  const adapt = (layer: Layer): Layer => ({
    ...mapLayerTracks(layer, stretch),
    inPoint: Math.min(layer.inPoint, Math.max(0, duration - 1 / fps)),
    outPoint: layer.outPoint === view.duration ? duration : Math.min(layer.outPoint, duration),
  });
  const isSameTime = duration === view.duration && fps === view.fps;
  const layers = isSameTime ? view.layers : view.layers.map(adapt);
  const placed = fitsLayers ? layers.map((layer) => fitLayerToFrame(layer, view, settings)) : layers;
  return { ...view, ...settings, layers: placed };
}
