import './texts';

export type { EditorCallbacks, SnapshotRef } from './AnimationEditorProps';
export { Stage } from './canvas/stage/Stage';
export type { SharedPlace } from './collaboration/EditorSession';
export type { PanelContext, SharedPanelProps, VariantEditorProps } from './collaboration/SharedPanelProps';
export type { EditorRooms } from './EditorRooms';
export { AnimationEditor } from './screen/AnimationEditor';
export { EditorProvider } from './useEditor';
