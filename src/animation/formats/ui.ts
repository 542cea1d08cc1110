import './texts';

export { AepImportSheet } from './aep/sheet/AepImportSheet';
export { MediaImportSheet } from './clips/MediaImportSheet';
export { ClipControls } from './clips/timing/ClipControls';
export { ExportDialog } from './exports/ExportDialog';
