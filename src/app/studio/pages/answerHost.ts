import { detailOf, failureMessage, fire, listen, translate } from '#platform';
import type { Studio } from '../Studio';
import { stepBack } from './stepBack';

/** Answers the host shell's back key and its wish to have everything saved. The result ends that. */
export function answerHost(studio: Studio): () => void {
  return listen(studio.services.surroundings.events, {
    'brindlarc-back'(event) {
      // What the studio doesn't take is the shell's own to handle.
      if (goBack(studio)) event.preventDefault();
    },
    'brindlarc-flush-request': (event) => answerFlushRequest(studio, event),
  });
}

/** Leaves what is on top: a dialog, else a menu or panel, else the editor, else the page. False when only the home page is left. */
function goBack({ services, state, pages }: Studio): boolean {
  const { surroundings } = services;
  if (surroundings.closeTopDialog() || stepBack(surroundings)) return true;
  if (state.openWork) return fire(surroundings.events, 'brindlarc-editor-back');
  if (state.page === 'home') return false;
  pages.showPage('home');
  return true;
}

async function answerFlushRequest({ projects, services }: Studio, request: CustomEvent): Promise<void> {
  // The studio itself sends such events without an id, to the open editor.
  const { id } = detailOf(request);
  if (typeof id !== 'string') return;
  const detail = await projects.flushOpenWork().then(
    () => ({ id, ok: true }),
    (failure) => ({ id, ok: false, error: failureMessage(failure, translate('Не удалось сохранить проект.')) }),
  );
  fire(services.surroundings.events, 'brindlarc-flush-result', detail);
}
