import { failureMessage, translate } from '#platform';
import type { Editor } from '../Editor';
import type { CanvasTool, EditorPanel, EditorSheet } from '../EditorState';
import type { ScreenOperations } from './ScreenOperations';

export function createScreen(editor: Editor): ScreenOperations {
  const { store, services } = editor;
  const notify = (text: string) => services.notify(translate(text));

  /** Layers that were chosen for a transition are forgotten with the panel that offers it. */
  const showPanel = (activePanel: EditorPanel) => store.setState({ activePanel, recipeTargets: null });

  const openSheet = (sheet: EditorSheet) =>
    store.setState({ openSheet: sheet, ...(sheetsAtRest.includes(sheet) && { playing: false }) });

  function chooseTool(tool: CanvasTool): void {
    editor.canvas.cancelCanvasGesture();
    store.setState((state) => ({
      tool,
      openSheet: state.openSheet === 'shapes' ? null : state.openSheet,
      playing: false,
      selectedLayerId: null,
      selectedLayerIds: null,
      selectedKeys: [],
      activePanel: 'timeline',
    }));
  }

  const chromeTools: Record<string, () => void> = {
    shapes: () => openSheet('shapes'),
    movement: () => store.setState({ tool: 'select', activePanel: 'timeline', expanded: false }),
    install: () => openSheet('insert'),
    pen: () => chooseTool('pen'),
    effects: () => showPanel('effects'),
  };

  return {
    chooseTool,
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
