import { failureMessage, translate } from '#platform';
import { chooseTool } from '../canvas/tools/chooseTool';
import type { Editor } from '../Editor';
import type { EditorPanel, EditorSheet } from '../EditorState';
import type { ScreenOperations } from './ScreenOperations';

export function createScreen(editor: Editor): ScreenOperations {
  const { store, services } = editor;
  const notify = (text: string) => services.notify(translate(text));

  /** An enlarged canvas gives its room back. Layers that were chosen for a transition are forgotten with the panel that offers it. */
  const showPanel = (activePanel: EditorPanel) => store.setState({ activePanel, expanded: false, recipeTargets: null });

  const openSheet = (sheet: EditorSheet) =>
    store.setState({ openSheet: sheet, ...(sheetsAtRest.includes(sheet) && { playing: false }) });

  const chromeTools: Record<string, () => void> = {
    shapes: () => openSheet('shapes'),
    movement() {
      chooseTool(editor, 'select');
      showPanel('timeline');
    },
    install: () => openSheet('insert'),
    pen: () => chooseTool(editor, 'pen'),
    effects: () => showPanel('effects'),
  };

  return {
    chooseTool: (tool) => chooseTool(editor, tool),
    chooseChromeTool(name) {
      if (editor.state.isReadOnly && name !== 'movement' && name !== 'effects') return notify('Только просмотр');
      editor.document.revertPanelEdits();
      chromeTools[name]?.();
    },
    showPanel,
    closePanel() {
      const wasOpen = editor.state.activePanel !== 'timeline';
      if (wasOpen) showPanel('timeline');
      return wasOpen;
    },
    revealPropertySection: (revealSection = 'transform') =>
      store.setState({ activePanel: 'properties', revealSection }),
    openSheet,
    closeSheet: () => store.setState({ openSheet: null }),
    setKeyframeMode: (keyframeMode) => store.setState({ keyframeMode }),
    toggleAutoKey: () => store.setState(({ autoKey }) => ({ autoKey: !autoKey })),
    toggleAspectLock: () => store.setState(({ aspectLocked }) => ({ aspectLocked: !aspectLocked })),
    notify,
    notifyFailure: (failure) => notify(failureMessage(failure)),
  };
}

/** Playback stops for them. */
const sheetsAtRest: readonly EditorSheet[] = ['insert', 'clipImport', 'export', 'workspaceSettings', 'layerTiming'];
