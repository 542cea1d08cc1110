import { type FilterLoad, filterLoads } from '../filters/filterLoads';
import type { Track } from '../keyframes/Keyframe';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { evaluateScene, type SceneNode } from './evaluateScene';
import { effectsToSvg } from './layerDrawing';

type Frame = Pick<AnimationProject, 'width' | 'height'>;

/** Whether some frame of a project has effects that would hold the pages of others. Looks at moments all through it. */
export function hasSlowEffects(project: AnimationProject): boolean {
  const scene = evaluateScene(project);
  const times = Array.from({ length: looks }, (_, k) => (k * project.duration) / looks);
  return times.some((time) => slowEffectLayers(scene.at(time), project).slow.length > 0);
}

const looks = 24;

/** Takes the effects off these layers, wherever they show. */
export function withoutEffects(nodes: readonly SceneNode[], layers: ReadonlySet<Layer>): SceneNode[] {
  return nodes.map((node) => {
    const { effects, ...pose } = node.pose;
    return {
      ...node,
      pose: layers.has(node.original) ? pose : node.pose,
      ...(node.children && { children: withoutEffects(node.children, layers) }),
    };
  });
}

/**
 * The layers whose effects a frame must do without, so that it is drawn in a few seconds even without a graphics card. Most frames have none.
 * `otherTime` is what the browser takes for all else, and `time` what it then takes for the frame.
 */
export function slowEffectLayers(
  nodes: readonly SceneNode[],
  frame: Frame,
  otherTime = 0,
): { slow: Layer[]; time: number } {
  const times = new Map<Layer, number>();
  const scale = screenSide / Math.sqrt(frame.width * frame.height);
  for (const node of nodes) addTimes(times, node, { scaleX: scale, scaleY: scale, reachX: 0, reachY: 0 });
  let time = [...times.values()].reduce((sum, own) => sum + own, otherTime);
  const slowestFirst = [...times].sort(([, a], [, b]) => b - a);
  const slow: Layer[] = [];
  for (const [layer, own] of slowestFirst) {
    if (time <= longestTime) break;
    slow.push(layer);
    time -= own;
  }
  return { slow, time };
}

/** Milliseconds for one frame. A sticker whose every layer has four of the usual effects stays below. */
const longestTime = 8000;

/** The frame is taken to fill a screen of so many pixels each way. */
const screenSide = 900;

/** A browser paints in tiles, and works out every filter for each of them, with all the pixels around that it looks at. */
const tileSide = 256;

/** What lies around a layer: how much it is enlarged, and how far the effects above look, in pixels of the screen. */
interface Surroundings {
  scaleX: number;
  scaleY: number;
  reachX: number;
  reachY: number;
}

/** Adds what the effects of the layer, and of all that it shows, take. */
function addTimes(times: Map<Layer, number>, node: SceneNode, around: Surroundings): void {
  const { pose, original, source, children = [] } = node;
  const scaleX = around.scaleX * Math.abs(pose.scaleX);
  const scaleY = around.scaleY * Math.abs(pose.scaleY);
  let { reachX, reachY } = around;
  let time = 0;
  for (const filter of pose.effects ? layerLoads(original) : []) {
    const [width, height] = [filter.width * scaleX, filter.height * scaleY];
    reachX += filter.reach * scaleX;
    reachY += filter.reach * scaleY;
    const shown = filter.time * painted(width, reachX) * painted(height, reachY);
    time += leastTime + (shown + filter.pictureTime * width * height) / 1e6;
  }
  if (time) times.set(original, (times.get(original) ?? 0) + time);
  if (!source) return;
  const inside = {
    scaleX: (scaleX * pose.width) / source.width,
    scaleY: (scaleY * pose.height) / source.height,
    reachX,
    reachY,
  };
  for (const child of children) addTimes(times, child, inside);
}

/** What each filter takes at least, however small. */
const leastTime = 0.1;

/** How many pixels of a length are worked out for all tiles together. */
function painted(length: number, reach: number): number {
  return Math.min(screenSide / tileSide, length / tileSide + 1) * Math.min(length, tileSide + 2 * reach);
}

/** What a layer's effects take at their strongest, the outermost first. */
function layerLoads(layer: Layer): FilterLoad[] {
  const known = knownLoads.get(layer);
  if (known) return known;
  const effects = layer.effects?.map((effect) => ({
    ...effect,
    params: { ...effect.params, ...largestValues(effect.tracks) },
    tracks: {},
  }));
  const pose: Layer = { ...layer, ...largestValues(layer.tracks), ...(effects && { effects }) };
  const loads = filterLoads(effectsToSvg({ original: layer, pose, time: 0 }, '').defs ?? '').reverse();
  knownLoads.set(layer, loads);
  return loads;
}

const knownLoads = new WeakMap<Layer, FilterLoad[]>();

/** The strongest value of each track. */
function largestValues(tracks: Partial<Record<string, Track>>): Record<string, number> {
  const values: Record<string, number> = {};
  for (const [name, keys = []] of Object.entries(tracks))
    for (const { value } of keys) if (Math.abs(value) >= Math.abs(values[name] ?? 0)) values[name] = value;
  return values;
}
