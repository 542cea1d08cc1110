import { failureMessage, translate } from '#platform';
import { detailOf, listen, type WindowEvent } from '../listen';
import type { Studio } from '../Studio';

/** Answers the host shell's back key and its wish to have everything saved. The result ends that. */
export function answerHost(studio: Studio): () => void {
  return listen(studio, {
    'brindlarc-back'(event) {
      // What the studio doesn't take is the shell's own to handle.
      if (goBack(studio)) event.preventDefault();
    },
    'brindlarc-flush-request': (event) => answerFlushRequest(studio, event),
  });
}

/** Leaves what is on top: a dialog, else the editor, else the page. False when only the home page is left. */
function goBack({ services, state, pages }: Studio): boolean {
  const { closeTopDialog, events } = services.surroundings;
  if (closeTopDialog()) return true;
  if (state.openWork) return events.dispatchEvent(new Event('brindlarc-editor-back'));
  if (state.page === 'home') return false;
  pages.showPage('home');
  return true;
}

async function answerFlushRequest({ projects, services }: Studio, request: WindowEvent): Promise<void> {
  // The studio itself sends such events without an id, to the open editor.
  const { id } = detailOf(request);
  if (typeof id !== 'string') return;
  const detail = await projects.flushOpenWork().then(
    () => ({ id, ok: true }),
    (failure) => ({ id, ok: false, error: failureMessage(failure, translate('Не удалось сохранить проект.')) }),
  );
  services.surroundings.events.dispatchEvent(new CustomEvent('brindlarc-flush-result', { detail }));
}
