import { isDeepEqual } from '#basics';
import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { layerWithNewIds } from '../project/layerWithNewIds';
import { withEachLayer } from '../project/projectLayers';
import { isGroup } from './groupId';

/** Where something is pasted: the whole project, and which of its compositions is edited. */
export interface PastingPlace {
  project: AnimationProject;
  compositionId: string | null;
}

/**
 * The pasted project without those of its compositions that were left behind in the library, such as by a layer that was pasted and deleted: its layers
 * show these again. They are equal but for their ids, and nothing else shows them or anything that they show, so nobody's work becomes part of another's.
 */
export function withLeftCompositions(
  pasted: AnimationProject,
  view: AnimationProject,
  { project, compositionId }: PastingPlace,
): AnimationProject {
  const [copies, library] = [pasted, view].map(compositionsById);
  const frames = [view, project, ...library.values()];
  const shows = ({ layers }: Pick<AnimationProject, 'layers'>, { id }: Composition) =>
    layers.some((layer) => layer.compositionId === id);
  let taken: Pairs = new Map();

  /** Adds the two to the pairs, and all that they show; false where they differ. */
  function pair(copy: Composition, left: Composition, pairs: Map<Composition, Composition>): boolean {
    const known = pairs.get(copy);
    if (known) return known === left;
    if (left.id === compositionId || [...pairs.values()].includes(left)) return false;
    if (!isDeepEqual(withoutIds(copy, copies), withoutIds(left, library))) return false;
    pairs.set(copy, left);
    return copy.layers.every((layer, place) => {
      const inner = copies.get(layer.compositionId ?? '');
      const leftInner = library.get(left.layers[place].compositionId ?? '');
      return !inner || !leftInner ? inner === leftInner : pair(inner, leftInner, pairs);
    });
  }
  function pairWithLeft(copy: Composition): boolean {
    for (const left of library.values()) {
      if (frames.some((frame) => shows(frame, left))) continue;
      const pairs = new Map(taken);
      if (!pair(copy, left, pairs)) continue;
      const all = new Set<object>(pairs.values());
      if (frames.some((frame) => !all.has(frame) && [...pairs.values()].some((each) => shows(frame, each)))) continue;
      taken = pairs;
      return true;
    }
    return false;
  }
  function pairShown(layers: readonly Layer[]): void {
    for (const layer of layers) {
      const copy = copies.get(layer.compositionId ?? '');
      if (copy && !taken.has(copy) && !pairWithLeft(copy)) pairShown(copy.layers);
    }
  }

  pairShown(pasted.layers);
  if (!taken.size) return pasted;
  const showLeft = (layer: Layer): Layer => {
    const copy = copies.get(layer.compositionId ?? '');
    const left = copy && taken.get(copy);
    return left ? { ...layer, compositionId: left.id, name: layer.name === copy.name ? left.name : layer.name } : layer;
  };
  const compositions = [...copies.values()].filter((copy) => !taken.has(copy));
  return withEachLayer({ ...pasted, compositions }, showLeft);
}

type Pairs = ReadonlyMap<Composition, Composition>;
type Library = ReadonlyMap<string, Composition>;

function compositionsById({ compositions = [] }: AnimationProject): Library {
  return new Map(compositions.map((composition) => [composition.id, composition]));
}

/** The composition as it is but for ids, and for the numbers of groups: a pasted one gets the next that is free. */
function withoutIds(composition: Composition, library: Library): object {
  const layers = composition.layers.map((layer) => {
    const shown = library.get(layer.compositionId ?? '');
    const name = shown && isGroup(shown) && layer.name === shown.name ? '' : layer.name;
    return { ...layerWithNewIds(layer, () => ''), name, ...(shown && { compositionId: '' }) };
  });
  return { ...composition, id: '', layers, name: isGroup(composition) ? '' : composition.name };
}
