import { type AnimationProject, timeOfEdit } from '#animation/document';
import { withEdits } from '#basics';
import { type CollaborationDocument, rootComposition } from '../CollaborationDocument';
import { validateCollaborationProject } from '../checks/validateCollaborationProject';
import { fromCollaborationDocument } from '../fromCollaborationDocument';
import { toCollaborationDocument } from '../toCollaborationDocument';
import { isComparedByField } from './diffProjects';
import { mergeOrder } from './mergeOrder';

/**
 * `newer` with the edits that made `edited` of `base`, for somebody who went on at one device before it had what they did at another. Of a value that
 * both have changed, the edit counts. Throws where that is no valid project.
 */
export function editsOnTop(
  base: AnimationProject,
  edited: AnimationProject,
  newer: AnimationProject,
): AnimationProject {
  for (const project of [base, edited, newer]) validateCollaborationProject(project);
  const sides: Sides = [toCollaborationDocument(base), toCollaborationDocument(edited), toCollaborationDocument(newer)];
  const merged = withEdits(...sides, isComparedByField) as CollaborationDocument; // checked once it is a project
  const project = fromCollaborationDocument(withWholeOrders(merged, sides), newer);
  const changed = { ...project, updatedAt: timeOfEdit(edited.updatedAt > newer.updatedAt ? edited : newer) };
  validateCollaborationProject(changed);
  return changed;
}

type Sides = readonly [from: CollaborationDocument, own: CollaborationDocument, other: CollaborationDocument];

/** Both sides may have added something, and one may have changed what the other deleted. */
function withWholeOrders(document: CollaborationDocument, sides: Sides): CollaborationDocument {
  const compositions = mapValues(document.compositions, (composition, id) => {
    const layers = mapValues(composition.layers, (layer, layerId) => {
      const orders = sides.map((side) => side.compositions[id]?.layers[layerId]?.effectOrder);
      return { ...layer, effectOrder: wholeOrder(layer.effects, orders) };
    });
    return {
      ...composition,
      layers,
      layerOrder: wholeOrder(
        layers,
        sides.map((side) => side.compositions[id]?.layerOrder),
      ),
    };
  });
  const { [rootComposition]: _root, ...nested } = compositions;
  return {
    ...document,
    compositions,
    compositionOrder: wholeOrder(
      nested,
      sides.map((side) => side.compositionOrder),
    ),
  };
}

/** The ids of all records. What one list lacks stands behind its neighbour of the next. */
function wholeOrder(
  records: Readonly<Record<string, unknown>>,
  [from, own, other]: readonly (readonly string[] | undefined)[],
): readonly string[] {
  const order: string[] = [];
  for (const ids of [mergeOrder(other, from, own), own, other]) {
    let place = 0;
    for (const id of ids ?? []) {
      if (!Object.hasOwn(records, id)) continue;
      const known = order.indexOf(id);
      if (known < 0) order.splice(place, 0, id);
      place = (known < 0 ? place : known) + 1;
    }
  }
  return order;
}

function mapValues<Value, Result>(
  record: Readonly<Record<string, Value>>,
  change: (value: Value, id: string) => Result,
): Record<string, Result> {
  return Object.fromEntries(Object.entries(record).map(([id, value]) => [id, change(value, id)]));
}
