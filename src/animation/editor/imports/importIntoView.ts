import {
  type AnimationProject,
  heldInRanges,
  type Layer,
  readBack,
  storeCompositionView,
  validateProjectImages,
  withRoom,
} from '#animation/document';
import { sameJson } from '#basics';
import { translate } from '#platform';
import type { EditedView } from '../document/Edit';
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
 * and a project that its user changed while they were read isn't touched. The result are the layers that came.
 */
export async function importIntoView(
  editor: Editor,
  read: (view: AnimationProject, work: ImportWork) => Promise<AnimationProject>,
): Promise<readonly Layer[] | undefined> {
  const { store, screen, playback } = editor;
  const before = editor.state;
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
    const next = await read(before.view, { signal, onProgress, tell: (text) => told.push(text) });
    if (signal.aborted) return;
    // Who left it knows.
    if (isClosed(editor)) return;
    checkStillShown(editor, before);
    if (!commitReadable(editor, next, 'Импорт', before)) return;
    const news = [...told, longerNotice(before.view, next)].filter(Boolean).join(' ');
    if (news) screen.notify(news);
    return next.layers.slice(before.view.layers.length);
  } catch (failure) {
    if (!signal.aborted) screen.notifyFailure(failure);
  } finally {
    unsubscribe();
    if (!signal.aborted) store.setState({ importing: false });
  }
}

/**
 * Hands are faster than pictures. Tells whether the editor still shows what it showed: what was meant for that doesn't go elsewhere. Whoever goes on
 * then looks whether somebody else was first.
 */
export function untilImported(editor: Editor): Promise<boolean> {
  const { compositionId } = editor.state;
  return new Promise((resolve) => {
    const stop = editor.store.subscribe((state) => {
      if (state.importing) return;
      stop();
      resolve(!isClosed(editor) && state.compositionId === compositionId);
    });
  });
}

/** The host shows something else by now, and would take this editor's project for that. */
function isClosed({ state, services }: Editor): boolean {
  return services.snapshotRef.current !== state.project;
}

/** Says how long the animation lasts when something that was added has made it longer; otherwise nothing. */
export function longerNotice(before: AnimationProject, { duration }: AnimationProject): string {
  if (duration <= before.duration) return '';
  return translate('Теперь анимация длится {v0} с, как и добавленное.', { v0: Math.round(duration * 100) / 100 });
}

export const changedMeanwhile = 'Проект изменился во время импорта. Повторите добавление.';

/** Refuses what was made of a view that the editor has left. In a shared project others go on all the time, and its session joins the two. */
export function checkStillShown(editor: Editor, { project, compositionId }: EditedView): void {
  const { state, services } = editor;
  const isSame = services.session ? state.project.id === project.id : sameJson(state.project, project);
  if (!isSame || isClosed(editor) || state.compositionId !== compositionId) throw new Error(changedMeanwhile);
}

/** Commits what came from outside, if the project with it can be saved and opened again; throws when it can't. */
export function commitReadable(
  { state, document }: Editor,
  view: AnimationProject,
  label: string,
  madeOf?: EditedView,
): boolean {
  const { project: before, compositionId } = madeOf ?? state;
  const stored = storeCompositionView(before, view, compositionId);
  const project = heldInRanges(withRoom(stored, compositionId));
  validateProjectImages(project);
  readBack(project);
  return document.edit({ label, change: () => view, ...(madeOf && { madeOf }) });
}
