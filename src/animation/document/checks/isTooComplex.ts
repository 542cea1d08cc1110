import type { AnimationProject, Layer } from '../project/AnimationProject';
import { countLayerPoints, listAllLayers } from '../project/projectLayers';
import { projectLimits } from './projectLimits';

/** Whether all layers together have more keys, effects or vertices than a project may hold. */
export function isTooComplex(project: AnimationProject): boolean {
  return tooMuchOf(project) !== undefined;
}

/** What all layers together have too much of, and how much it is. */
export function tooMuchOf(project: AnimationProject): string | undefined {
  const { points, keys, effects } = projectWeight(project);
  if (keys > projectLimits.keys) return `ключей: ${keys}`;
  if (effects > projectLimits.effects) return `эффектов: ${effects}`;
  return points > mostPointsOf(project) ? `точек: ${points}` : undefined;
}

/** How many vertices this project may hold: more as soon as it has a composition. */
export function mostPointsOf({ compositions }: Pick<AnimationProject, 'compositions'>): number {
  return compositions?.length ? projectLimits.pointsWithCompositions : projectLimits.points;
}

/** What all layers of the project hold together, its compositions included. */
export function projectWeight(project: AnimationProject): LayerWeight {
  const total: LayerWeight = { points: 0, keys: 0, effects: 0 };
  for (const layer of listAllLayers(project)) {
    const { points, keys, effects } = layerWeight(layer);
    total.points += points;
    total.keys += keys;
    total.effects += effects;
  }
  return total;
}

interface LayerWeight {
  points: number;
  /** The effects' keys too. */
  keys: number;
  effects: number;
}

/** What one layer holds by itself, counted once for each. */
export function layerWeight(layer: Layer): LayerWeight {
  const known = layerWeights.get(layer);
  if (known) return known;
  const effects = layer.effects ?? [];
  const tracks = [layer, ...effects].flatMap((keyed) => Object.values(keyed.tracks));
  const keys = tracks.reduce((count, track) => count + (track?.length ?? 0), 0);
  const weight = { points: countLayerPoints(layer), keys, effects: effects.length };
  layerWeights.set(layer, weight);
  return weight;
}

const layerWeights = new WeakMap<Layer, LayerWeight>();
