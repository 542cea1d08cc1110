/*
 * Swaps the generated ids that imported layers and compositions carry as names for the names from
 * Figma, in copies that leave the import as it was.
 */
import type { AnimationProject, Composition, Layer } from '#animation/document';
import { cutName } from '#basics';

interface ImportedDrawing {
  readonly layers: readonly Layer[];
  readonly compositions: readonly Composition[];
}

/** The imported layers and compositions with the names that their elements' ids stand for. */
export function nameLayers(
  { layers, compositions }: ImportedDrawing,
  names: ReadonlyMap<string, string>,
): Pick<AnimationProject, 'layers' | 'compositions'> {
  // A name that isn't in the map stays. The limit of 100 is tighter than the 150 at which the
  // map's names were cut.
  const named = <Item extends { readonly name: string }>(item: Item): Item => ({
    ...item,
    name: cutName(names.get(item.name) ?? item.name, 100),
  });
  return {
    layers: layers.map(named),
    compositions: compositions.map((each) => named({ ...each, layers: each.layers.map(named) })),
  };
}
