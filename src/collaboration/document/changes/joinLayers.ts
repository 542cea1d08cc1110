import { isDeepEqual, orderOfAll, type RecordShape, withEdits } from '#basics';
import { type CollaborationDocument, rootComposition } from '../CollaborationDocument';
import { isContainerPath, isKeyPath } from './changePaths';
import { isComparedByField } from './diffProjects';
import { inSameHome } from './inSameHome';
import { type PlacedLayer, type PlacedLayers, placedLayers } from './PlacedLayer';

/** A document and the two that were made from it. */
export type Sides = readonly [from: CollaborationDocument, own: CollaborationDocument, other: CollaborationDocument];

/** All layers that two versions of a document have together. */
export function joinLayers(sides: Sides): PlacedLayers {
  const placed = placedLayers(sides);
  const joined = new Map<string, PlacedLayer>();
  for (const name of new Set(placed.flatMap((each) => [...each.keys()]))) {
    const versions = inSameHome(
      placed.map((layers) => layers.get(name)),
      sides,
    );
    const [from, own, other] = versions;
    const rates = new Set(sides.map(({ compositions }, k) => compositions[placed[k].get(name)?.home ?? '']?.fps));
    const made = withEdits(from, own, other, layerShape(rates.size === 1)) ?? lostInstance(from, [own, other], sides);
    if (!made) continue;
    const { home, layer } = made as PlacedLayer; // of two such
    const effectOrder = orderOfAll(
      layer.effects,
      versions.map((version) => version?.layer.effectOrder),
    );
    joined.set(name, { home, layer: isDeepEqual(effectOrder, layer.effectOrder) ? layer : { ...layer, effectOrder } });
  }
  return joined;
}

/** How `PlacedLayer`s are compared. Two people can change the value and the easing of one key; with another frame rate its time has another unit. */
function layerShape(hasSameRate: boolean): RecordShape {
  const pathInDocument = ([_layer, ...path]: readonly string[]) => [...anyLayer, ...path];
  return {
    isSplit: (path) => isComparedByField(pathInDocument(path)) || (hasSameRate && isKeyPath(pathInDocument(path))),
    isItem: (path) => isContainerPath(pathInDocument(path)) || isKeyPath(pathInDocument(path)),
  };
}

const anyLayer = ['compositions', rootComposition, 'layers', 'layer'];

/** Whoever deletes a group gets it back where somebody else has gone on working in it: nothing would show that work any more. */
function lostInstance(
  from: PlacedLayer | undefined,
  [own, other]: readonly (PlacedLayer | undefined)[],
  [base, ...versions]: Sides,
): PlacedLayer | undefined {
  const { compositionId } = from?.layer ?? {};
  if (compositionId === undefined || !own === !other) return;
  const [worked, deleted] = own ? versions : versions.toReversed();
  return isSameWithin(compositionId, base, worked) || isShown(compositionId, deleted) ? undefined : (own ?? other);
}

function isSameWithin(id: string, ...[before, after]: readonly CollaborationDocument[]): boolean {
  const composition = before.compositions[id];
  return (
    isDeepEqual(composition, after.compositions[id]) &&
    Object.values(composition.layers).every(
      ({ compositionId }) => compositionId === undefined || isSameWithin(compositionId, before, after),
    )
  );
}

function isShown(id: string, { compositions }: CollaborationDocument): boolean {
  return Object.values(compositions).some(({ layers }) =>
    Object.values(layers).some(({ compositionId }) => compositionId === id),
  );
}
