export { createEditorState } from './state/createEditorState';
export type * from './state/EditorState';
