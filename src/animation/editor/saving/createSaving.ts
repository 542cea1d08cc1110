import { drawingBarOf } from '../canvas/tools/canvasTools';
import type { Editor } from '../Editor';
import type { SavingOperations } from './SavingOperations';
import { isSavedOnDevice } from './saveOutcome';

export function createSaving(editor: Editor): SavingOperations {
  const { store, services } = editor;

  async function closeEditor(): Promise<void> {
    if (editor.state.closing) return;
    editor.document.endEditorGestures();
    store.setState({ closing: true, playing: false });
    const { project } = editor.state;
    try {
      await services.onFlushLocal(project);
    } catch {
      editor.screen.notify('Не удалось сохранить проект на устройстве. Проект остаётся открыт.');
      store.setState({ closing: false });
      return;
    }
    // The device has everything; the cloud gets it whenever it can.
    services.onSave(project).catch(() => {});
    services.onClose();
  }

  return {
    closeEditor,
    async saveNow() {
      try {
        await services.onSave(editor.state.project);
      } catch (failure) {
        editor.screen.notify(
          isSavedOnDevice(failure)
            ? 'Сохранено на устройстве. Проверьте облачное подключение.'
            : 'Не удалось сохранить проект на устройстве.',
        );
      }
    },
    goBack() {
      if (editor.screen.closePanel()) return;
      if (drawingBarOf(editor.state)) editor.screen.chooseTool('select');
      else closeEditor();
    },
  };
}
