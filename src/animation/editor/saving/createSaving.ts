import { fire, handOverTyped, isTooLarge } from '#platform';
import { drawingBarOf } from '../canvas/tools/canvasTools';
import { leaveAnyField, typedField } from '../document/interruptions/leaveField';
import type { Editor } from '../Editor';
import { isConflict, isSavedOnDevice } from './saveOutcome';

export type Saving = ReturnType<typeof createSaving>;

export function createSaving(editor: Editor) {
  const { store, services } = editor;

  /** What every way out begins with: what is typed and drawn belongs to the project, and what is being dragged goes back. */
  function finishWork(): void {
    leaveAnyField();
    editor.document.endEditorGestures();
    editor.canvas.keepDrawnPath();
  }

  /** Saves on the device and leaves. When that fails, the editor stays open and says so. */
  async function closeEditor(): Promise<void> {
    if (editor.state.closing) return;
    finishWork();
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
    // The dialog around an embedded editor asks first, and the user may stay.
    if (editor.state.isEmbedded) store.setState({ closing: false });
  }

  /** Closes a panel or leaves a drawing tool. Tells whether there was one. */
  function stepBack(): boolean {
    if (editor.screen.closePanel()) return true;
    const isDrawing = drawingBarOf(editor.state) !== undefined;
    if (isDrawing) editor.screen.chooseTool('select');
    return isDrawing;
  }

  return {
    finishWork,
    closeEditor,
    /** Leaves for where texts are set, unless the project can't be saved. */
    async openDesigns(): Promise<void> {
      await closeEditor();
      if (editor.state.closing) services.onOpenDesigns?.();
    },
    /** With what is being typed. Shows what went wrong, and nothing on success. */
    async saveNow(): Promise<void> {
      const field = typedField();
      if (field) handOverTyped(field);
      fire(services.events, 'frestovane-save-by-hand');
      try {
        await services.onSave(editor.state.project);
      } catch (failure) {
        if (isConflict(failure) || isTooLarge(failure)) return editor.screen.notifyFailure(failure);
        editor.screen.notify(
          isSavedOnDevice(failure)
            ? 'Сохранено на устройстве. Проверьте облачное подключение.'
            : 'Не удалось сохранить проект на устройстве.',
        );
      }
    },
    stepBack,
    /** One step back, or else out of the editor. */
    goBack(): void {
      if (!stepBack()) closeEditor();
    },
  };
}
