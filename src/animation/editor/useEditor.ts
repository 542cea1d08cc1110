import { createStoreContext } from '#platform/ui';
import type { AnimationEditorState } from './AnimationEditorState';
import type { Editor } from './Editor';

/** The editor with its operations, or with a selector what a component shows of its state. */
export const [EditorProvider, useEditor] = createStoreContext<Editor, AnimationEditorState>();
