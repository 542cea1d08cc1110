export { createEditor } from './createEditor';
export type { Editor } from './Editor';
export type { EditorServices } from './EditorServices';
