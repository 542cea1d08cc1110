import type { Editor } from '../Editor';
import { isSavedOnDevice } from './createSaving';

const pauseMs = 600;

/** Saves the project whenever it has rested for a moment, the first time after it was opened. The result ends that. */
export function autosave(editor: Editor): () => void {
  const { store, services } = editor;
  let cancel = () => {};
  const wait = () => {
    cancel();
    cancel = services.clock.after(pauseMs, save);
  };

  async function save(): Promise<void> {
    if (editor.document.isGestureOpen()) return wait();
    try {
      await services.onSave(editor.state.project);
      store.setState({ saveStatus: '' });
    } catch (failure) {
      store.setState({
        saveStatus: isSavedOnDevice(failure) ? 'На устройстве · облако недоступно' : 'Не сохранено на устройстве',
      });
    }
  }

  const endWatch = store.subscribe(({ project }, before) => {
    if (project !== before.project) wait();
  });
  wait();
  return () => {
    endWatch();
    cancel();
  };
}
