import { failureMessage, listen, lookForRoom, losesLateRequests, translate } from '#platform';
import { memoryHeldBy } from '../document/undo/memoryHeldBy';
import type { Editor } from '../Editor';
import { notOnDevice, saveStatusAfter, saveStatusAfterUpload } from './saveOutcome';

const pauseMs = 600;

/** Bytes that a page can put aside when it ends, where its databases don't listen any more. */
const mostPutAside = 4_000_000;

/**
 * Saves the project whenever it has rested for a moment, the first time after it was opened, and at once when the user turns to another window,
 * where the same project may be open, or is about to leave the page. The result ends that.
 */
export function autosave(editor: Editor): () => void {
  const { store, services } = editor;
  let cancelWait: (() => void) | null = null;
  const cancel = () => {
    cancelWait?.();
    cancelWait = null;
  };
  const saveNow = () => cancelWait && save();
  const wait = () => {
    cancel();
    lookForRoom();
    const isSafe = !losesLateRequests() || memoryHeldBy(editor.state.project, new Set()) < mostPutAside;
    cancelWait = services.clock.after(isSafe ? pauseMs : 0, save);
  };

  async function save(): Promise<void> {
    cancel();
    if (editor.document.isGestureOpen()) return wait();
    try {
      await services.onSave(editor.state.project);
      store.setState({ saveStatus: '' });
    } catch (failure) {
      const saveStatus = saveStatusAfter(failure);
      if (saveStatus === notOnDevice && editor.state.saveStatus !== notOnDevice) tellWayOut(editor, failure);
      store.setState({ saveStatus });
    }
  }

  /** The host also uploads by itself, as soon as it finds the cloud again. */
  function showUpload(projectId: string, outcome: string) {
    const { project, saveStatus } = editor.state;
    if (projectId === project.id && saveStatus !== notOnDevice) store.setState({ saveStatus: outcome });
  }

  const endings = [
    cancel,
    store.subscribe(({ project }, before) => {
      if (project !== before.project) wait();
    }),
    listen(services.events, {
      blur: saveNow,
      // Later a page can put aside only what isn't large.
      beforeunload: saveNow,
      'brindlarc-project-uploaded': ({ detail }) => showUpload(detail.projectId, ''),
      'frestovane-upload-failed': ({ detail }) => showUpload(detail.projectId, saveStatusAfterUpload(detail.failure)),
    }),
  ];
  wait();
  return () => {
    for (const end of endings) end();
  };
}

/** Says why the device doesn't take the project, and how the work can still be kept. */
function tellWayOut({ screen }: Editor, failure: unknown): void {
  const wayOut = 'Чтобы не потерять работу, сохраните файл проекта через «Экспорт».';
  screen.notify([failureMessage(failure), wayOut].map((text) => translate(text)).join(' '));
}
