import { type AnimationProject, compositionAsProject, type Layer } from '#animation/document';
import { hidesKeyups, sameJson } from '#basics';
import { listen } from '#platform';
import { typedField } from '../document/interruptions/leaveField';
import type { Editor } from '../Editor';
import { beginSessionAction } from './beginSessionAction';
import type { EditorSession, SessionSnapshot } from './EditorSession';
import { followParticipantView } from './followParticipantView';
import { presenceOf } from './presenceOf';
import { endSessionAction, isSessionClosed, takeSessionProject } from './sessionState';

/** Shows what the others in a shared project do, and tells them what happens here. The result ends that. */
export function joinSession(editor: Editor, session: EditorSession): () => void {
  const { store, document, services } = editor;
  services.session = session;
  document.takeSaved(session.getSnapshot().project);
  /** Others have changed the project during an edit that shall not jump; their changes show when it ends. */
  let isBehind = false;
  let wasClosed = false;
  let isViewer = false;

  const tellOfLayer = () => editor.screen.notify('Другой участник удалил или закрепил этот слой.');

  session.onProject = (project) => {
    const { canvas } = editor.openEdits;
    if (canvas?.layer && isLayerGone(editor, project, canvas.layer)) {
      editor.canvas.forgetCanvasGesture();
      tellOfLayer();
    }
    const field = typedField();
    const { compositionId } = editor.state;
    if (field && editor.state.view.layers.some((layer) => !layer.locked && isLayerGone(editor, project, layer)))
      // Whether it was the field's layer shows when the panels have followed.
      editor.services.clock.after(0, () => {
        const isGone = !field.isConnected || field.matches(':disabled');
        // With its whole composition, that is what the user has to know.
        if (isGone && editor.state.compositionId === compositionId) tellOfLayer();
      });
    isBehind = document.isGestureOpen();
    if (!isBehind) document.takeShared(project);
  };
  session.onFollow = (presence) => followParticipantView(editor, presence);

  /** Nothing else says why so much is grey from one moment to the next. */
  function tellOfRights({ role, archived }: SessionSnapshot['room']): void {
    if ((role === 'viewer') === isViewer) return;
    isViewer = !isViewer;
    if (!isViewer) editor.screen.notify('Теперь вы можете изменять проект.');
    else if (archived) editor.screen.notify('Проект в архиве. Чтобы изменять его, сохраните локальную копию.');
    else editor.screen.notify('Вы только смотрите. Разрешить правки может владелец.');
  }

  function showSnapshot(): void {
    const { room, canUndo, canRedo, following, followPaused, participants } = session.getSnapshot();
    tellOfRights(room);
    store.setState(({ shared }) => ({
      isReadOnly: room.role === 'viewer',
      canUndo,
      canRedo,
      shared:
        shared?.participants === participants
          ? shared
          : { comments: [], selectedCommentId: null, ...shared, roomId: room.id, participants },
    }));
    if (!following || followPaused) store.setState({ followView: null });
    const becameClosed = !wasClosed && isSessionClosed(editor);
    wasClosed = isSessionClosed(editor);
    if (!becameClosed) return;
    document.endEditorGestures(false);
    isBehind = false;
    takeSessionProject(editor);
  }

  /** Set from the moment when the user lets go until the action ends. */
  let cancelEnding: (() => void) | null = null;

  function endAction(): void {
    cancelEnding?.();
    cancelEnding = null;
    if (document.isGestureOpen()) return;
    endSessionAction(editor);
    if (isBehind) document.takeShared(session.getSnapshot().project);
    isBehind = false;
  }

  // The action ends after everything that the event itself still sets off.
  const endActionSoon = () => {
    cancelEnding?.();
    cancelEnding = editor.services.clock.after(0, endAction);
  };
  // A busy page comes to that only after the user's next act, which is a step of its own. So is the next key while the last one is still down.
  const endLastAction = (event: Event & Partial<Pick<KeyboardEvent, 'metaKey' | 'key' | 'repeat'>>) => {
    const isNextKey = event.key !== undefined && !event.repeat && !modifierKeys.has(event.key);
    if (cancelEnding || isNextKey || (hidesKeyups(event) && !event.repeat)) endAction();
  };

  let shared = presenceOf(editor.state);
  const sharePresence = () => {
    const presence = presenceOf(editor.state);
    if (sameJson(presence, shared)) return;
    shared = presence;
    session.updatePresence(presence);
  };

  session.start();
  showSnapshot();
  session.updatePresence(shared);
  const endings = [
    session.subscribe(showSnapshot),
    store.subscribe(sharePresence),
    listen(
      editor.services.events,
      {
        pointerdown: endLastAction,
        keydown(event) {
          endLastAction(event);
          beginSessionAction(editor, event.target);
        },
        // Text also comes without keys: dictated, or from a menu.
        beforeinput: endLastAction,
        keyup: endActionSoon,
        pointerup: endActionSoon,
        pointercancel: endActionSoon,
        lostpointercapture: endActionSoon,
        'brindlarc-native-control-activate': endActionSoon,
      },
      true,
    ),
    () => cancelEnding?.(),
  ];
  return () => {
    for (const end of endings) end();
    session.onProject = () => {};
    session.onFollow = () => {};
    delete services.session;
    // The steps back were the session's.
    store.setState({ shared: null, followView: null, isReadOnly: false, canUndo: false, canRedo: false });
  };
}

const modifierKeys: ReadonlySet<string> = new Set(['Shift', 'Control', 'Alt', 'Meta']);

/** Whether nobody can change the layer any more in `project`. */
function isLayerGone({ state }: Editor, project: AnimationProject, { id }: Layer): boolean {
  const layer = compositionAsProject(project, state.compositionId).layers.find((each) => each.id === id);
  return !layer || layer.locked;
}
