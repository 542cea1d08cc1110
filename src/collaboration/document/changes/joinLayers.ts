import { isDeepEqual, orderOfAll, type RecordShape, withEdits } from '#basics';
import { type CollaborationDocument, rootComposition } from '../CollaborationDocument';
import { isContainerPath, isKeyPath } from './changePaths';
import { isComparedByField } from './diffProjects';
import { inSameHome } from './inSameHome';
import { inSameRate } from './inSameRate';
import { type PlacedLayer, type PlacedLayers, placedLayers } from './PlacedLayer';

/** A document and the two that were made from it. */
export type Sides = readonly [from: CollaborationDocument, own: CollaborationDocument, other: CollaborationDocument];

/** All layers that two versions of a document have together. */
export function joinLayers(sides: Sides): PlacedLayers {
  const placed = placedLayers(sides);
  const joined = new Map<string, PlacedLayer>();
  for (const name of new Set(placed.flatMap((each) => [...each.keys()]))) {
    const versions = inSameRate(
      inSameHome(
        placed.map((layers) => layers.get(name)),
        sides,
      ),
      sides,
    );
    const [from, own, other] = versions;
    const made = withEdits(from, own, other, layerShape) ?? lostInstance(from, [own, other], sides);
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

const anyLayer = ['compositions', rootComposition, 'layers', 'layer'];
const pathInDocument = ([_layer, ...path]: readonly string[]) => [...anyLayer, ...path];

/** How `PlacedLayer`s are compared. Two people can change the value and the easing of one key. */
const layerShape: RecordShape = {
  isSplit: (path) => isComparedByField(pathInDocument(path)) || isKeyPath(pathInDocument(path)),
  isItem: (path) => isContainerPath(pathInDocument(path)) || isKeyPath(pathInDocument(path)),
};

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
