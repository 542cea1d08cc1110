// The server takes these too, so nothing here may need the page or its texts.

export { isDeepEqual as sameJsonValue } from '#basics';
export type { CollaborationDocument } from './CollaborationDocument';
export { applyChanges, invertChanges, readPath, writePath } from './changes/applyChanges';
export {
  type CollaborationChange,
  type CollaborationOperation,
  validateChanges,
  validateOperation,
} from './changes/CollaborationChange';
export { describeChanges } from './changes/describeChanges';
export { diffProjects } from './changes/diffProjects';
export { reapplyChanges } from './changes/reapplyChanges';
export { checkJsonBudget } from './checks/checkJsonBudget';
export { checkFieldSet, isCollaborationId, isPlainRecord } from './checks/plainRecords';
export { CollaborationConflict, rejectCollaborationInput } from './checks/refusals';
export { sharedLimits } from './checks/sharedLimits';
export { validateCollaborationProject } from './checks/validateCollaborationProject';
export { compositionAt } from './compositionAt';
export { fromCollaborationDocument, normaliseCollaborationProject } from './fromCollaborationDocument';
export { ticksPerFrame } from './keyed/KeyedLayer';
export { checkPictureCount } from './pictures/checkPictureCount';
export {
  isInlineImage,
  isMediaHash,
  mediaHashOf,
  mediaReference,
  pictureLimits,
  pictureTypes,
} from './pictures/pictureReferences';
export { replacePictures } from './pictures/replacePictures';
export { toCollaborationDocument } from './toCollaborationDocument';
export { type VariantScope, variantInPlace } from './variants/variantInPlace';
