/*
 * `src/design/host/` holds everything around the open design. `createDesignLibrary` lists the designs, `createOpening` leads to the editor of one,
 * and `createOpenDesign` keeps it on the device. `createDesignShell` (`shell/`) runs what everything else waits for,
 * `createDesignReader` turns each file of the design into an editor that still knows its earlier steps, and `createDesignSaving` hands its changes
 * back a second after the last one. All are told by their host whether the account is still the same, and drop what comes too late.
 *
 * Before the host turns to anything else, the routine that the shell registered saves the design and leaves a picture of it for lists
 * (`designs/designPictures.ts`), which stays on the device. `animate/` makes an animation project of what is chosen; `kits/design/` goes the other
 * way.
 *
 * On the way to an animation the design is drawn as SVG, with outlines and pictures from the canvas for all that SVG would show in another way
 * (`svgOutlines`). `readParts` takes that drawing apart as the layers lie in each other. An animation holds only so many layers and compositions:
 * `chooseGroups` keeps the large groups, opens others and lets small things become pictures.
 *
 * `partsToLayers` then reads every part with `importSvg` and makes a composition of each group, as large as its frame. `npm run corpus` tells how
 * far the first frame of every design is from its animation, and `randomLooks.test.tsx` compares little designs of any look
 * (`testing/randomLook.ts`) with their SVGs and animations: other numbers there make other designs.
 *
 * `layers/` is the panel of the pages and layers. `RowList` keeps only the rows in view in the page, and those that have the focus or are dragged;
 * one row is a stop of the Tab key, and the arrows lead to the others.
 *
 * `inspector/` is the panel of what is selected. Its sections get `InspectedLayers`: `shared` says what all of them have, and is undefined where
 * they differ, which every field can show. Each control gets a `ValueEdit`, which makes one step of whatever a hand does, and `partOf` leads from
 * the value of a control to what it stands in: a colour, its fill, the list of fills, the fields of all selected layers. `everyControl.test.tsx`
 * uses every control that a layer has and takes it back.
 */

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
  type RemoteDesignInfo,
} from './cloud/RemoteDesignInfo';
export { isDesignDate, isDesignFileBytes, isDesignTitle, maxCloudDesignBytes } from './designs/checkDesign';
export type { DesignDocument, DesignRecord, DesignSummary } from './designs/DesignDocument';
export { DamagedDesign } from './designs/designDatabase';
export {
  acknowledgeDesign,
  getDesign,
  listDesigns,
  removeDesign,
  saveImportedDesign,
} from './designs/designStore';
export { inheritDesign } from './designs/inheritDesign';
export { keepDesignFiles } from './designs/keepDesignFiles';
export { letOthersGiveWay } from './designs/letOthersGiveWay';
export { mergeDesignLibrary } from './designs/mergeDesignLibrary';
export { moveDesign } from './designs/moveDesign';
export { designFromFile } from './designs/newDesign';
export { shareDesignPicture } from './designs/sharedPictures';
export { takeUnderEdits } from './designs/takeUnderEdits';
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
export { getOriginalDesign, mergeRemoteDesign, saveDesign } from './designs/designStore';
