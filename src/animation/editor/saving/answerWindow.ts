import { revertOpenEdits } from '../document/interruptions/endEditorGestures';
import type { Editor } from '../Editor';
import { listenToWindow } from '../listenToWindow';

/** Leaves no half-made edit behind when the user turns to something else or the host saves. The result ends that. */
export function answerWindow(editor: Editor): () => void {
  const { services, store, saving, document } = editor;
  const interrupt = () => document.endEditorGestures();

  async function flushHiddenPage(): Promise<void> {
    if (services.isVisible()) return;
    revertOpenEdits(editor);
    try {
      await services.onFlushLocal(editor.state.project);
    } catch {
      store.setState({ saveStatus: 'Не сохранено на устройстве' });
    }
  }

  const endings = [
    listenToWindow(editor, {
      blur: interrupt,
      visibilitychange: flushHiddenPage,
      'brindlarc-editor-back': saving.goBack,
    }),
    // Before the host's own answer, which saves the project as it then is.
    listenToWindow(
      editor,
      { 'brindlarc-flush-request': interrupt, 'brindlarc-native-control-activate': interrupt },
      true,
    ),
  ];
  return () => {
    for (const end of endings) end();
  };
}
