import './texts';

export { CollaborationRoomLibraryController } from './library/CollaborationRoomLibraryController';
export { CollaborationProjectPanel, type CollaborationProjectPanelProps } from './panel/CollaborationProjectPanel';
export type { CollaborationComment } from './panel/CollaborationRecords';
export type { PanelContext, PanelSession } from './panel/PanelServices';
export type { VariantEditorProps } from './variants/VariantEditorDialog';
