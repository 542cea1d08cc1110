/*
 * Turns a keyed document back into a project and keeps as many objects of a reference project as
 * it can. Control goes from the document to its compositions, from each to its layers, and on to
 * `fromCollaborationLayer`; on the way back every level swaps its result for the earlier object if
 * both say the same. Normalising a project is a round trip through the keyed form with the project
 * as its own reference, which rounds key times and leaves the rest as it was.
 */
import {
  type AnimationProject,
  type Composition,
  type CompositionFrame,
  compositionSettings,
  frameSettings,
  inFieldOrder,
} from '#animation/document';
import { isDeepEqual } from '#basics';
import { type CollaborationDocument, type KeyedComposition, rootComposition } from './CollaborationDocument';
import { checkJsonBudget } from './checks/checkJsonBudget';
import { isPlainRecord } from './checks/plainRecords';
import { rejectCollaborationInput } from './checks/refusals';
import { sharedLimits } from './checks/sharedLimits';
import { validateCollaborationProject } from './checks/validateCollaborationProject';
import { fromCollaborationLayer } from './keyed/fromCollaborationLayer';
import { listInOrder } from './keyed/listInOrder';
import { toCollaborationDocument } from './toCollaborationDocument';

/** The project of a document. What is as in `reference` is the very same object, down to single keys; `updatedAt` is taken from there, too. */
export function fromCollaborationDocument(
  document: CollaborationDocument,
  reference: AnimationProject,
): AnimationProject {
  if (!isPlainRecord(document.project) || !isPlainRecord(document.compositions)) rejectCollaborationInput('документ');
  // The main composition has to be taken out first: it has no place in `compositionOrder`, and
  // `listInOrder` refuses a map with more records than the order names.
  const { [rootComposition]: root, ...nested } = document.compositions;
  if (!isPlainRecord(root) || root.id !== rootComposition) rejectCollaborationInput('главная композиция');
  const compositions = listInOrder(nested, document.compositionOrder, ['порядок композиций', 'ID композиций']).map(
    (each) => compositionOf(each, reference),
  );
  // What names a state of the project also counts the order of its fields.
  const { id, schemaVersion, title, createdAt, ...later } = document.project;
  // Later fields win, so `updatedAt` comes after the document's own fields. Without nested
  // compositions the length 0 is spread, which adds nothing, and the project has no `compositions`
  // field instead of an empty list.
  const project: AnimationProject = {
    id,
    schemaVersion,
    title,
    createdAt,
    ...later,
    ...frameOf(root, reference),
    updatedAt: reference.updatedAt,
    ...(compositions.length && { compositions }),
  };
  return isDeepEqual(project, reference) ? reference : project;
}

function compositionOf(keyed: KeyedComposition, reference: AnimationProject): Composition {
  const before = reference.compositions?.find(({ id }) => id === keyed.id);
  const { id, name = '', ...later } = keyed;
  const composition = { id, name, ...inFieldOrder<object>(later, compositionSettings), ...frameOf(keyed, before) };
  return before && isDeepEqual(composition, before) ? before : composition;
}

function frameOf(keyed: KeyedComposition, before: CompositionFrame | undefined): CompositionFrame {
  // Ticks become seconds only with the frame rate and duration of this very composition, not with
  // those of the reference, which may have changed.
  const { fps, duration } = keyed;
  const layers = listInOrder(keyed.layers, keyed.layerOrder, ['порядок слоёв', 'ID слоёв']).map((layer) =>
    fromCollaborationLayer(layer, { fps, duration }),
  );
  // Comparing by identity is enough, since an unchanged layer comes back as the object it was. Two
  // layers that swapped places stay the same objects but get a new list. Without `before` the
  // lengths can't match.
  const isSame = before?.layers.length === layers.length && layers.every((layer, k) => layer === before.layers[k]);
  return {
    ...inFieldOrder<Omit<CompositionFrame, 'layers'>>(keyed, frameSettings),
    layers: isSame ? before.layers : layers,
  };
}

/** Checks a project that comes into a shared one, and puts its keys on the grid of ticks. */
export function normaliseCollaborationProject(project: unknown): AnimationProject {
  // The budget comes first, before anything walks through a value of unknown size and shape. The
  // conversion relies on a valid project, and its result is checked again because keys may have
  // moved to other times.
  checkJsonBudget(project, sharedLimits.project);
  validateCollaborationProject(project);
  const normalised = fromCollaborationDocument(toCollaborationDocument(project), project);
  validateCollaborationProject(normalised);
  return normalised;
}
