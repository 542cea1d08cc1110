/*
 * `createEditor` joins the functions of one small factory for each area (`structure/`, `components/`, `variables/` …) into one flat object, and a
 * name that two of them have doesn’t compile. A command changes the document within `recordStep`, which notes all that changes, also what
 * instances take over from their components, and brings exactly that back, with nothing following from it anew; so no command knows how to undo
 * itself. Nor does any lay something out: at its end, the step does that once for all that was touched (`withLayout`).
 *
 * What somebody else has made of an open design is read with the ids that its layers have there (`parseNewerDesign`), so that the same steps go on in it
 * (`followEdits`): those that fit (`createFitCheck`), up to the first one that doesn't.
 *
 * What a design may hold stands in `designLimits`, which every place that makes, opens, saves, sends or animates one reads: a step that breaks a
 * limit is taken back at once and says why (`checkStep`), so that whatever is open can be saved. Groups around what changed get the size of what
 * they hold. What somebody changes of a layer goes through `writeLayer`, because in an instance it has to outlast the next change of the
 * component.
 *
 * `src/design/editor/testing/walk/` calls all commands by chance, goes back and forth through the history, saves and opens, and compares whole
 * designs; after each step, variables, components and auto layout applied once more (`lateChange`) may change nothing; `WALK_SEED=7 WALK_STEPS=300
 * npm test -- --project logic walkDesign` takes another way than the tests do, and `walkCanvas` drags and draws besides. What fails is tried again
 * with ever fewer steps, and only those that it takes are told.
 */

export type { CopiedLayers, PasteOptions } from './clipboard/createClipboard';
export type { ClipboardSnapshot } from './clipboard/createCopySnapshot';
export { createEditor, type Editor } from './core/createEditor';
export type { OpenStep } from './history/createStepRecorder';
export type { EditorState, EditorTool } from './state/EditorState';
export { fromBottomUp } from './structure/containers';
export { isColumn } from './structure/inLine';
export { createGraphPreview } from './update/createGraphPreview';
export type { ViewportSize } from './view/ViewportSize';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export type { EditorOptions } from './core/createEditorContext';
export { createEditorState } from './state/createEditorState';
