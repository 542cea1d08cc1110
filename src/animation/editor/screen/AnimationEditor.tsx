import type { AnimationEditorProps } from '../AnimationEditorProps';
import { EditorProvider } from '../useEditor';
import { useNewEditor } from '../useNewEditor';
import { EditorScreen } from './EditorScreen';

/** Edits the host's project for as long as it stands on the page. */
export function AnimationEditor(props: AnimationEditorProps) {
  return (
    <EditorProvider value={useNewEditor(props)}>
      <EditorScreen />
    </EditorProvider>
  );
}
