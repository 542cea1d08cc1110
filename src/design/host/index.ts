import './texts';

export {
  deleteRemoteDesign,
  downloadDesign,
  fetchDesignList,
  findUnknownDesigns,
  uploadDesign,
} from './cloud/designRequests';
export {
  type KnownDesign,
  mostToldStates,
  type RecognisedDesigns,
  type RemoteDesignInfo,
} from './cloud/RemoteDesignInfo';
export { isDesignDate, isDesignFileBytes, isDesignTitle, maxCloudDesignBytes } from './designs/checkDesign';
export type { DesignDocument, DesignRecord, DesignSummary } from './designs/DesignDocument';
export {
  acknowledgeDesign,
  getDesign,
  listDesigns,
  mergeRemoteDesign,
  removeDesign,
  saveImportedDesign,
} from './designs/designStore';
export { keepDesignFiles } from './designs/keepDesignFiles';
export { mergeDesignLibrary } from './designs/mergeDesignLibrary';
export { moveDesign } from './designs/moveDesign';
export { designFromFile } from './designs/newDesign';
export { readFigmaTransferLink } from './figma/FigmaTransfer';
export { figmaTransferToProject } from './figma/figmaTransferToProject';
export { insertUiKitComponents } from './kits/insertUiKitComponents';
export { parseUiKit } from './kits/parseUiKit';
export type { UiKit } from './kits/UiKit';
export { isFigFileName, type UiKitDesignFile } from './kits/UiKitDesignFile';
export { saveUiKit } from './kits/uiKitLibrary';
export { uiKitLimits } from './kits/uiKitLimits';
export type { DesignEntry } from './library/listDesignEntries';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { maxDesignBytes } from './designs/checkDesign';
export { getOriginalDesign, saveDesign } from './designs/designStore';
