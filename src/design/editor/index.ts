export type { CopiedLayers, PasteOptions } from './clipboard/createClipboard';
export type { ClipboardSnapshot } from './clipboard/createCopySnapshot';
export { createEditor, type Editor } from './core/createEditor';
export type { OpenStep } from './history/createStepRecorder';
export type { EditorState, EditorTool } from './state/EditorState';
export { createGraphPreview } from './update/createGraphPreview';
export type { ViewportSize } from './view/ViewportSize';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export type { EditorOptions } from './core/createEditorContext';
export { createEditorState } from './state/createEditorState';
