import {
  type AnimationProject,
  heldInRanges,
  readBack,
  storeCompositionView,
  validateProjectImages,
  withRoomForComposition,
} from '#animation/document';
import { sameJson } from '#basics';
import { translate } from '#platform';
import type { AnimationEditorState } from '../AnimationEditorState';
import type { Editor } from '../Editor';

/** What a reader that takes long is given: it stops with `signal`, and tells how much is done. */
export interface ImportWork {
  signal: AbortSignal;
  onProgress(done: number, count: number): void;
  /** Keeps what the user has to know about the file until it is in the project. */
  tell(text: string): void;
}

/**
 * Lets files change the edited composition as one undo step, or not at all: what fails shows its message,
 * and a project that changed while they were read isn't touched.
 */
export async function importIntoView(
  editor: Editor,
  read: (view: AnimationProject, work: ImportWork) => Promise<AnimationProject>,
): Promise<boolean> {
  const { store, screen, playback, services } = editor;
  const { project, compositionId, view } = editor.state;
  playback.stopPlayback();
  // What was said of the files before doesn't concern these.
  screen.notify('');
  const stop = new AbortController();
  const { signal } = stop;
  const onProgress = (done: number, count: number) => {
    if (!signal.aborted) store.setState({ importProgress: done / count });
  };
  const told: string[] = [];
  store.setState({ importing: true, importProgress: 0 });
  // Whoever cancels only says that nothing is being imported any more.
  const unsubscribe = store.subscribe(({ importing }) => {
    if (!importing) stop.abort();
  });
  try {
    const next = await read(view, { signal, onProgress, tell: (text) => told.push(text) });
    if (signal.aborted) return false;
    // The host may have closed the project, and would take it for the one that is open now. Who left it knows.
    if (services.snapshotRef.current !== editor.state.project) return false;
    if (!stillShows(editor, { project, compositionId }))
      throw new Error('Проект изменился во время импорта. Повторите добавление.');
    if (!commitReadable(editor, next, 'Импорт')) return false;
    const news = [...told, longerNotice(view, next)].filter(Boolean).join(' ');
    if (news) screen.notify(news);
    return true;
  } catch (failure) {
    if (!signal.aborted) screen.notifyFailure(failure);
    return false;
  } finally {
    unsubscribe();
    if (!signal.aborted) store.setState({ importing: false });
  }
}

/** Says how long the animation lasts when something that was added has made it longer; otherwise nothing. */
export function longerNotice(before: AnimationProject, { duration }: AnimationProject): string {
  if (duration <= before.duration) return '';
  return translate('Теперь анимация длится {v0} с, как и добавленное.', { v0: Math.round(duration * 100) / 100 });
}

/** Whether the editor shows what it did before. A shared project comes as a new record with every answer of its server. */
export function stillShows(
  { state }: Editor,
  before: Pick<AnimationEditorState, 'project' | 'compositionId'>,
): boolean {
  return state.compositionId === before.compositionId && sameJson(state.project, before.project);
}

/** Commits what came from outside, if the project with it can be saved and opened again; throws when it can't. */
export function commitReadable({ state, document }: Editor, view: AnimationProject, label: string): boolean {
  const { compositionId } = state;
  const stored = storeCompositionView(state.project, view, compositionId);
  const project = heldInRanges(withRoomForComposition(stored, compositionId));
  validateProjectImages(project);
  readBack(project);
  return document.edit({ label, change: () => view });
}
