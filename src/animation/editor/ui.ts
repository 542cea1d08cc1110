import './texts';

export type { AnimationEditorProps, EditorCallbacks, SnapshotRef } from './AnimationEditorProps';
export { Stage } from './canvas/stage/Stage';
export type { EditorSession } from './collaboration/EditorSession';
export type { SharedPanelProps } from './collaboration/SharedPanelProps';
export type { EditorRooms } from './EditorRooms';
export { AnimationEditor } from './screen/AnimationEditor';
export { EditorProvider } from './useEditor';
