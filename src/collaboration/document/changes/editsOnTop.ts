import { type AnimationProject, timeOfEdit } from '#animation/document';
import { orderOfAll, withEdits } from '#basics';
import { type CollaborationDocument, rootComposition } from '../CollaborationDocument';
import { validateCollaborationProject } from '../checks/validateCollaborationProject';
import { fromCollaborationDocument } from '../fromCollaborationDocument';
import { toCollaborationDocument } from '../toCollaborationDocument';
import { isContainerPath } from './changePaths';
import { checkJoined } from './checkJoined';
import { isComparedByField } from './diffProjects';
import { inJoinedTime } from './inJoinedTime';
import { joinLayers, type Sides } from './joinLayers';
import { withPlacedLayers } from './PlacedLayer';
import { withBothSeen } from './withBothSeen';

/**
 * `newer` with the edits that made `edited` of `base`, for somebody who went on at one device before it had what they did at another. Of a value that
 * both have changed, the edit counts; what one has deleted stays if the other has changed it. Throws where that is no valid project, or would lack
 * something.
 */
export function editsOnTop(
  base: AnimationProject,
  edited: AnimationProject,
  newer: AnimationProject,
): AnimationProject {
  for (const project of [base, edited, newer]) validateCollaborationProject(project);
  const [from, own, other] = inJoinedTime(base, edited, newer);
  const sides: Sides = [toCollaborationDocument(from), toCollaborationDocument(own), toCollaborationDocument(other)];
  const joined = joinDocuments(sides);
  checkJoined(sides, joined);
  const project = withBothSeen(fromCollaborationDocument(joined, newer), from, own, other);
  const changed = { ...project, updatedAt: timeOfEdit(edited.updatedAt > newer.updatedAt ? edited : newer) };
  validateCollaborationProject(changed);
  return changed;
}

function joinDocuments(sides: Sides): CollaborationDocument {
  const [from, own, other] = sides.map((side) => withPlacedLayers(side, new Map()));
  const frames = withEdits(from, own, other, { isSplit: isComparedByField, isItem: isContainerPath });
  const document = withPlacedLayers(frames as CollaborationDocument, joinLayers(sides)); // checked once it is a project
  const compositions = Object.entries(document.compositions).map(([id, composition]) => {
    const orders = sides.map((side) => side.compositions[id]?.layerOrder);
    return [id, { ...composition, layerOrder: orderOfAll(composition.layers, orders) }] as const;
  });
  const { [rootComposition]: _root, ...nested } = document.compositions;
  return {
    ...document,
    compositions: Object.fromEntries(compositions),
    compositionOrder: orderOfAll(
      nested,
      sides.map(({ compositionOrder }) => compositionOrder),
    ),
  };
}
