import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { AnimationEditorProps } from './AnimationEditorProps';
import { createEditor } from './createEditor';
import type { Editor } from './Editor';
import { windowServices } from './windowServices';

/**
 * The editor of the host's project, running for as long as the component stands. It calls what the host gave last,
 * and goes on with another state of the project when the host gives one.
 */
export function useNewEditor({
  initial,
  collaboration,
  embedded,
  soleProperty,
  ...host
}: AnimationEditorProps): Editor {
  const [editor] = useState(() => createEditor({ ...host, ...windowServices }, initial, embedded, soleProperty));
  useLayoutEffect(() => void Object.assign(editor.services, host));
  const given = useRef(initial);
  // Before anybody can edit the state that gave way.
  useLayoutEffect(() => {
    if (given.current !== initial) editor.document.takeSaved(initial);
    given.current = initial;
  }, [editor, initial]);
  useLayoutEffect(() => (collaboration ? editor.joinSession(collaboration) : undefined), [editor, collaboration]);
  useEffect(() => editor.start(), [editor]);
  return editor;
}
