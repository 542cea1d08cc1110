export type { EditorServices } from './EditorServices';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { createEditor } from './createEditor';
export type { Editor } from './Editor';
