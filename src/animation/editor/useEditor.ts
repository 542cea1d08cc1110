import { createStoreContext } from '#platform/ui';
import type { Editor } from './Editor';
import type { EditorState } from './EditorState';

/** The editor with its operations, or with a selector what a component shows of its state. */
export const [EditorProvider, useEditor] = createStoreContext<Editor, EditorState>();
