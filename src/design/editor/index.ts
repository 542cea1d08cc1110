export type { PasteOptions } from './clipboard/createClipboard';
export type { ClipboardSnapshot } from './clipboard/createCopySnapshot';
export { createEditor, type Editor } from './core/createEditor';
export type { EditorOptions } from './core/createEditorContext';
export type { OpenStep } from './history/createStepRecorder';
export { createEditorState } from './state/createEditorState';
export type * from './state/EditorState';
export { createGraphPreview } from './update/createGraphPreview';
