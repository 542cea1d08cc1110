/*
 * `src/animation/editor/` has one headless controller, `createEditor`. `Editor.ts` lists its duties, each a folder with its operations;
 * `AnimationEditorState.ts` is all that can be shown. `screen/` puts the components in their places: all panels around the canvas in a large
 * window, one at a time below it (or beside it, in a low window) elsewhere.
 *
 * The road of an edit, here of a key that is dragged: `KeyDiamond` follows the pointer, `createKeyDrag` makes frames of its pixels and asks the
 * owner of the timeline to move the keys. `timelineCallbacks.ts` hands that to `moveKeys` in `keys/createKeyMoves.ts`.
 *
 * `OpenEdits.ts` keeps the composition as it was when the drag began; each step is worked out from there, so that steps never add up and any
 * interruption can take all of them back. `document.edit` asks whether this user may edit, checks the project, shows it with its selection and
 * tells a shared project what the edit is called; the last step becomes one undo step, and `saving/autosave.ts` saves when no hand holds anything.
 * Layers on the canvas, graphs, fills and values go the same way.
 */

export { parseEditorClipboard } from './clipboard/parseEditorClipboard';
export type { EditorServices } from './EditorServices';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { createEditor } from './createEditor';
export type { Editor } from './Editor';
