/*
 * Two people who edit one project send each other changes, not projects. `src/collaboration/document/` turns a project into a
 * `CollaborationDocument`, in which everything stands under its id and times are whole ticks, so that a `CollaborationChange` names by its path
 * what it adds, replaces or removes. `diffProjects` finds the changes between two states, and `applyChanges` makes them, all or none: a value that
 * somebody else has changed meanwhile is a `CollaborationConflict`, and so are changes that only together make an invalid project
 * (`reapplyChanges`).
 *
 * Only the orders of layers, effects and compositions are merged (`changes/mergeOrder.ts`), so that two people can add some at the same moment. What one has
 * done to a layer while away is seen together with what others did, such as a new place and a ready motion (`withBothSeen`).
 * Parts of a project that stayed the same are the very same objects afterwards, and all that is remembered about them still holds.
 */

export { archivedReason } from './archivedReason';
export { applyChanges, invertChanges, readPath } from './changes/applyChanges';
export {
  type CollaborationChange,
  type CollaborationOperation,
  validateChanges,
  validateOperation,
} from './changes/CollaborationChange';
export { describeChanges } from './changes/describeChanges';
export { diffProjects } from './changes/diffProjects';
export { editsOnTop } from './changes/editsOnTop';
export { reapplyChanges } from './changes/reapplyChanges';
export { stepOnTop } from './changes/stepOnTop';
export { withBothSeen } from './changes/withBothSeen';
export { checkJsonBudget } from './checks/checkJsonBudget';
export { isCollaborationId, isPlainRecord } from './checks/plainRecords';
export { CollaborationConflict } from './checks/refusals';
export { sharedLimits } from './checks/sharedLimits';
export { compositionAt } from './compositionAt';
export { normaliseCollaborationProject } from './fromCollaborationDocument';
export { ticksPerFrame } from './keyed/KeyedLayer';
export { checkPictureCount } from './pictures/checkPictureCount';
export {
  isInlineImage,
  isMediaHash,
  mediaHashOf,
  mediaReference,
  mediaReferencesIn,
  pictureLimits,
  pictureTypes,
} from './pictures/pictureReferences';
export { replacePictures } from './pictures/replacePictures';
export { rewriteMediaReferences } from './pictures/rewriteMediaReferences';
export { rememberedOperations } from './rememberedOperations';
export { toCollaborationDocument } from './toCollaborationDocument';
export { type VariantScope, variantHome, variantInPlace } from './variants/variantInPlace';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { isDeepEqual as sameJsonValue } from '#basics';
export type { CollaborationDocument } from './CollaborationDocument';
export { writePath } from './changes/applyChanges';
export { checkFieldSet } from './checks/plainRecords';
export { rejectCollaborationInput } from './checks/refusals';
export { validateCollaborationProject } from './checks/validateCollaborationProject';
export { fromCollaborationDocument } from './fromCollaborationDocument';
