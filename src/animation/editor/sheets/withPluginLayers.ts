import { type AnimationProject, type Layer, withCopiedLayers } from '#animation/document';
import type { EditedView } from '../document/Edit';

/** The view with the layers that a plugin leaves there. What it has copied of groups has an inside of its own, as after Ctrl+D. */
export function withPluginLayers(
  view: AnimationProject,
  layers: readonly Layer[],
  place: EditedView,
): AnimationProject {
  const known = new Set(view.layers.map(({ id }) => id));
  const copies = layers.filter(({ id, compositionId }) => compositionId && !known.has(id));
  const others = layers.filter((layer) => !copies.includes(layer));
  const next = withCopiedLayers({ ...view, layers: others }, copies, place);
  const ownCopies = next.layers.slice(others.length);
  return { ...next, layers: layers.map((layer) => ownCopies[copies.indexOf(layer)] ?? layer) };
}
