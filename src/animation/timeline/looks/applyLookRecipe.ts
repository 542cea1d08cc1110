import { type AnimationProject, type Layer, sameKeyTime, snapToFrame } from '#animation/document';
import { isNumberWithin } from '#basics';
import type { LookRecipe } from './LookRecipe';
import { lookRecipes } from './lookRecipes';
import { recipeAppliesToLayer } from './recipeAppliesToLayer';
import { withRecipeKeys } from './withRecipeKeys';

/** Where a recipe's transition lies, in seconds. */
export interface RecipeTiming {
  start: number;
  duration: number;
  /** 0 to 2; 1 when absent. */
  strength?: number;
  /** How much later each further layer begins; 0 when absent. */
  stagger?: number;
}

/**
 * The composition with the recipe's keys on these layers, one after the other in the given order. Locked layers are left out.
 * Whether the whole project can take as many keys and effects is checked where it is committed.
 */
export function applyLookRecipe(
  view: AnimationProject,
  layerIds: readonly string[],
  recipeId: string,
  { start, duration, strength = 1, stagger = 0 }: RecipeTiming,
): AnimationProject {
  const recipe = lookRecipes.find(({ id }) => id === recipeId);
  if (!recipe) throw new Error('Неизвестный переход.');
  const isTimingValid =
    isNumberWithin(start, 0, Number.MAX_VALUE) &&
    isNumberWithin(duration, Number.MIN_VALUE, Number.MAX_VALUE) &&
    isNumberWithin(strength, 0, 2) &&
    isNumberWithin(stagger, 0, view.duration);
  if (!isTimingValid) throw new Error('Некорректные параметры перехода.');

  const targets = recipeTargets(view, layerIds, recipe);
  if (strength === 0) return view;
  const changed = new Map<Layer, Layer>();
  for (const [place, layer] of targets.entries()) {
    const from = snapToFrame(start + place * stagger, view.fps);
    const to = snapToFrame(start + place * stagger + duration, view.fps);
    const end = Math.min(layer.outPoint, view.duration);
    if (from < layer.inPoint - sameKeyTime || to > end + sameKeyTime || to <= from)
      throw new Error('Переход выходит за границы слоя. Уменьшите длительность или задержку.');
    changed.set(layer, withRecipeKeys(layer, recipe, { from, to, strength, fps: view.fps }, view));
  }
  return { ...view, layers: view.layers.map((layer) => changed.get(layer) ?? layer) };
}

function recipeTargets({ layers }: AnimationProject, layerIds: readonly string[], recipe: LookRecipe): Layer[] {
  const targets = [...new Set(layerIds)].flatMap((id) => layers.filter((layer) => layer.id === id && !layer.locked));
  if (!targets.length) throw new Error('Выберите хотя бы один незаблокированный слой.');
  if (!targets.every((layer) => recipeAppliesToLayer(recipe, layer)))
    throw new Error('Для перехода капсулы выберите прямоугольник, изображение или композицию.');
  return targets;
}
