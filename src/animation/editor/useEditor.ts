import { createContext, useContext } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import type { Editor } from './Editor';
import type { EditorState } from './EditorState';

const EditorContext = createContext<Editor | null>(null);

/** Gives the editor to all components below it. */
export const EditorProvider = EditorContext.Provider;

/**
 * The editor with its operations; with a selector, the slice of its state that the component shows.
 * The component is drawn again when the slice, or one of its fields, is another one.
 */
export function useEditor(): Editor;
export function useEditor<Slice>(selector: (state: EditorState) => Slice): Slice;
export function useEditor<Slice>(selector?: (state: EditorState) => Slice): Editor | Slice {
  const editor = useContext(EditorContext);
  if (!editor) throw new Error('This component stands outside the EditorProvider.');
  const slice = useStore(editor.store, useShallow(selector ?? nothing));
  return selector ? (slice as Slice) : editor;
}

function nothing(): undefined {}
