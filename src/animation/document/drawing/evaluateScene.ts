import type { Draft, Vector } from '#basics';
import { projectLimits } from '../checks/projectLimits';
import { validateDrawnPoints } from '../checks/validateDrawnPoints';
import { validateProjectGraph } from '../checks/validateProjectGraph';
import { isLayerActiveAt, mapCompositionTime } from '../compositions/compositionTime';
import { dependsOnPixel } from '../filters/layerEffectsToSvgFilter';
import type { Track } from '../keyframes/Keyframe';
import { sortTrackForEvaluation } from '../keyframes/keyframeValueAt';
import { layerPoseAt } from '../keyframes/layerPoseAt';
import { mapTracks } from '../keyframes/mapTracks';
import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { type Axes, compositionAxes, frameAxes, layerAxes, shownPixel } from './Axes';

/** A project prepared for drawing. */
export interface Scene {
  project: AnimationProject;
  /** The layers that show at `time`, bottom first. `scale` says how large the frame is shown, where that isn't its own size. */
  at(time: number, scale?: number): SceneNode[];
}

/** One visible layer at one time. */
export interface SceneNode {
  /** The stored layer itself; callers find a layer's node by it. */
  original: Layer;
  /** The layer with its values at `time`. */
  pose: Layer;
  /** Seconds of the composition that holds the layer. */
  time: number;
  /** How wide and high one of the layer's own pixels is shown; absent when none of its effects depends on it. */
  pixel?: Vector;
  /** The composition that an instance shows. */
  source?: Composition;
  /** What the composition shows; absent when the instance's time lies outside it. */
  children?: SceneNode[];
}

/**
 * Prepares a project for drawing any of its frames, and refuses one that could not be drawn to the end.
 * Make one scene for a project and keep it as long as the project.
 */
export function evaluateScene(project: AnimationProject): Scene {
  validateProjectGraph(project);
  validateDrawnPoints(project, projectLimits.shownPoints);
  const compositions = new Map(project.compositions?.map((composition) => [composition.id, composition]));
  const prepared = new Map<Layer, Layer>();
  for (const { layers } of [project, ...compositions.values()])
    for (const layer of layers) if (!prepared.has(layer)) prepared.set(layer, prepareLayerTracks(layer));

  function nodesAt(layers: readonly Layer[], time: number, frame: Axes): SceneNode[] {
    const nodes: SceneNode[] = [];
    for (const original of layers) {
      const layer = prepared.get(original) ?? original;
      if (layer.visible && isLayerActiveAt(layer, time)) nodes.push(nodeAt(original, layer, time, frame));
    }
    return nodes;
  }

  function nodeAt(original: Layer, layer: Layer, time: number, frame: Axes): SceneNode {
    const pose = layerPoseAt(layer, time);
    const node: SceneNode = { original, pose, time };
    const source = layer.compositionId ? compositions.get(layer.compositionId) : undefined;
    const needsPixel = pose.effects?.some(dependsOnPixel);
    if (!source && !needsPixel) return node;
    const axes = layerAxes(pose, frame);
    if (needsPixel) node.pixel = shownPixel(axes);
    if (!source) return node;
    node.source = source;
    const sourceTime = mapCompositionTime(layer, source, time);
    if (isLayerActiveAt({ inPoint: 0, outPoint: source.duration }, sourceTime))
      node.children = nodesAt(source.layers, sourceTime, compositionAxes(axes, contentBox(node), source));
    return node;
  }

  return {
    project,
    at(time, scale = 1) {
      if (!Number.isFinite(time)) throw new Error('Некорректное время кадра.');
      return nodesAt(project.layers, time, frameAxes(scale));
    },
  };
}

/**
 * What the layer shows fills this box. A layer that is cut to its own box keeps it at its resting size while the cut moves; a picture or artwork covers
 * both in its own proportions, since that cut stands in the place of stretching.
 */
export function contentBox({ original, pose }: SceneNode): Pick<Layer, 'width' | 'height'> {
  if (!pose.clipToRoundedBounds) return pose;
  const picture = pose.image ?? pose.svg;
  if (!picture) return original;
  const [width, height] = [Math.max(original.width, pose.width), Math.max(original.height, pose.height)];
  const proportion = picture.width / picture.height;
  return { width: Math.max(width, height * proportion), height: Math.max(height, width / proportion) };
}

/** The layer with all its tracks, its effects' too, sorted once for every frame to come. */
export function prepareLayerTracks(layer: Layer): Layer {
  const prepared: Draft<Layer> = { ...layer, tracks: mapTracks(layer.tracks, sortedOnce) };
  if (layer.effects)
    prepared.effects = layer.effects.map((effect) => ({
      ...effect,
      params: { ...effect.params },
      tracks: mapTracks(effect.tracks, sortedOnce),
    }));
  return prepared;
}

/** An edit leaves most tracks as they were, so that the next scene finds them sorted. */
function sortedOnce(track: Track): Track {
  const known = sortedTracks.get(track);
  if (known) return known;
  const sorted = sortTrackForEvaluation(track);
  sortedTracks.set(track, sorted);
  return sorted;
}

const sortedTracks = new WeakMap<Track, Track>();
