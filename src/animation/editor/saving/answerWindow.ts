import { handOverTyped, listen, watchHand } from '#platform';
import { leaveAnyField, typedField } from '../document/interruptions/leaveField';
import type { Editor } from '../Editor';
import { notOnDevice } from './saveOutcome';

/** Leaves no half-made edit behind when the user turns to something else or the host saves. The result ends that. */
export function answerWindow(editor: Editor): () => void {
  const { services, store, saving, document, canvas } = editor;
  const interrupt = () => document.endEditorGestures();

  /** What a hidden page has left on the device beyond the project. */
  let hasLeftLine = false;

  /**
   * Where hidden pages may end, what is being typed goes into the project, and a path that is being drawn is on the device as a line for as long as nobody
   * sees the page.
   */
  async function flushHiddenPage(): Promise<void> {
    const isVisible = services.isVisible();
    if (isVisible && !hasLeftLine) return;
    const mayEnd = !isVisible && services.endsHiddenPages();
    const field = mayEnd && typedField();
    if (field) handOverTyped(field);
    document.revertOpenEdits();
    const project = mayEnd ? canvas.projectWithDrawnPath() : editor.state.project;
    hasLeftLine = project !== editor.state.project;
    try {
      await services.onFlushLocal(project);
    } catch {
      store.setState({ saveStatus: notOnDevice });
    }
  }

  const hand = watchHand(services.events);

  const endings = [
    hand.end,
    listen(editor.services.events, {
      blur: interrupt,
      visibilitychange: flushHiddenPage,
      'brindlarc-editor-back': saving.goBack,
      'frestovane-step-back': (event) => saving.stepBack() && event.preventDefault(),
      'brindlarc-open-kits': () => editor.screen.openSheet('kits'),
      'frestovane-leave': saving.finishWork,
      'frestovane-takeover'(event) {
        if (!editor.state.closing && (hand.isBusy() || document.isGestureOpen())) event.preventDefault();
      },
    }),
    // Before the host's own answer, which saves the project as it then is.
    listen(
      editor.services.events,
      {
        'brindlarc-flush-request'({ detail }) {
          // The host may end the app as soon as it has its answer; the studio's own saves leave people typing, unless a copy takes the project's place.
          if (detail) leaveAnyField();
          interrupt();
        },
        'brindlarc-native-control-activate': interrupt,
      },
      true,
    ),
  ];
  return () => {
    for (const end of endings) end();
  };
}
