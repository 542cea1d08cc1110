import './texts';

export { CollaborationRoomLibraryController } from './library/CollaborationRoomLibraryController';
export { CollaborationProjectPanel } from './panel/CollaborationProjectPanel';
