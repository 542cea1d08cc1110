import type { AnimationProject } from '#animation/document';
import { createSaveTimer, failureMessage, listen, lookForRoom, losesLateRequests, translate } from '#platform';
import { memoryHeldBy } from '../document/undo/memoryHeldBy';
import type { Editor } from '../Editor';
import { notOnDevice, saveStatusAfter, saveStatusAfterUpload } from './saveOutcome';

const pauseMs = 600;

/** Bytes that a page can put aside when it ends, where its databases don't listen any more. */
const mostPutAside = 4_000_000;

/**
 * Saves the project whenever it has rested for a moment or work has gone on for some seconds, the first time after it was opened, and at once when the
 * user turns to another window, where the same project may be open, or is about to leave the page. The result ends that.
 */
export function autosave(editor: Editor): () => void {
  const { store, services } = editor;
  const timer = createSaveTimer(services.clock, () => save());
  /** The project without what is still in the user's hand, and as it was last given to the host. */
  let settled = editor.state.project;
  let given: AnimationProject | undefined;
  const settle = () => {
    if (!editor.document.isGestureOpen()) settled = editor.state.project;
  };
  const saveNow = () => timer.isWaiting() && save();
  const wait = () => {
    lookForRoom();
    const isSafe = !losesLateRequests() || memoryHeldBy(editor.state.project, new Set()) < mostPutAside;
    timer.noteChange(isSafe ? pauseMs : 0);
  };

  async function save(): Promise<void> {
    timer.cancel();
    settle();
    if (editor.document.isGestureOpen()) {
      timer.noteChange(pauseMs);
      if (settled === given) return;
    }
    given = settled;
    try {
      await services.onSave(settled);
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
    timer.cancel,
    store.subscribe(({ project }, before) => {
      if (project === before.project) return;
      settle();
      wait();
    }),
    // Before a gesture begins by it.
    listen(services.events, { pointerdown: settle }, true),
    listen(services.events, {
      blur: saveNow,
      beforeunload(event) {
        // Later a page can put aside only what isn't large.
        saveNow();
        if (editor.state.saveStatus === notOnDevice) event.preventDefault();
      },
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
