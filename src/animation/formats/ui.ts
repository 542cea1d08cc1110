import './texts';

export { AepImportSheet } from './aep/sheet/AepImportSheet';
export { ClipControls } from './clips/ClipControls';
export { MediaImportSheet } from './clips/MediaImportSheet';
export { ExportDialog } from './dialog/ExportDialog';
