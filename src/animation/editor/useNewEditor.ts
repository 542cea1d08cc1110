import { useEffect, useLayoutEffect, useState } from 'react';
import type { AnimationEditorProps } from './AnimationEditorProps';
import { createEditor } from './createEditor';
import type { Editor } from './Editor';
import { windowServices } from './windowServices';

/** The editor of the host's project, running for as long as the component stands. It calls what the host gave last. */
export function useNewEditor({ initial, collaboration, ...host }: AnimationEditorProps): Editor {
  const [editor] = useState(() =>
    createEditor(
      {
        ...host,
        ...windowServices,
        ...(collaboration && { session: collaboration }),
      },
      initial,
    ),
  );
  useLayoutEffect(() => void Object.assign(editor.services, host));
  useEffect(() => editor.start(), [editor]);
  return editor;
}
