import { followClipboard } from './clipboard/followClipboard';
import { followKeyboard } from './commands/followKeyboard';
import type { Editor } from './Editor';
import { keepTimeLeft } from './playback/keepTimeLeft';
import { runPlayback } from './playback/runPlayback';
import { answerWindow } from './saving/answerWindow';
import { autosave } from './saving/autosave';
import { workspaceSettings } from './workspace/WorkspaceSettings';

/** Sets everything going that the editor does by itself. The result ends it. */
export function startEditor(editor: Editor): () => void {
  const { services, state } = editor;
  services.snapshotRef.current = state.project;
  const endings = [
    runPlayback(editor),
    ...(state.isEmbedded ? [] : [keepTimeLeft(editor)]),
    // Before the saves, which find nothing in the user's hand any more when the window loses the focus.
    answerWindow(editor),
    autosave(editor),
    followClipboard(editor),
    followKeyboard(editor),
    followTimelineHeight(editor),
    showOpenedPanels(editor),
  ];
  return () => {
    for (const end of endings) end();
  };
}

/** The height that another editor or window has given its timeline. */
function followTimelineHeight({ store }: Editor): () => void {
  return workspaceSettings.subscribe(() =>
    store.setState({ timelineHeight: workspaceSettings.get().desktopTimelineHeight }),
  );
}

/** Whoever opens a panel wants to see it: an enlarged canvas gives its room back. */
function showOpenedPanels({ store }: Editor): () => void {
  return store.subscribe(({ expanded, activePanel }, before) => {
    if (expanded && activePanel !== before.activePanel) store.setState({ expanded: false });
  });
}
