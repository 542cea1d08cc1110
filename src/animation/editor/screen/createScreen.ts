import type { KeyframeMode } from '#animation/timeline';
import { failureMessage, isModalOpen, translate } from '#platform';
import type { EditorPanel, EditorSheet } from '../AnimationEditorState';
import { chooseDrawing } from '../canvas/strokes/chooseDrawing';
import { type CanvasToolName, canvasTools } from '../canvas/tools/canvasTools';
import type { Editor } from '../Editor';

export type EditorScreen = ReturnType<typeof createScreen>;

/** Tools, panels and sheets. */
export function createScreen(editor: Editor) {
  const { store, services } = editor;
  const notify = (text: string) => services.notify(translate(text));

  /**
   * An enlarged canvas gives its room back. Only whoever animates layers finds the effects open at their motions. What these add begins at the playhead, so
   * playback stops for them.
   */
  const showPanel = (activePanel: EditorPanel) =>
    store.setState({
      activePanel,
      expanded: false,
      offersMotions: false,
      ...(activePanel === 'effects' && { playing: false }),
    });

  const openSheet = (sheet: EditorSheet) =>
    store.setState({ openSheet: sheet, ...(sheetsAtRest.includes(sheet) && { playing: false }) });

  /** Takes up a tool, with the timeline below it. Whoever begins to draw leaves the selection and the shapes that were offered. */
  function chooseTool(tool: CanvasToolName): void {
    const { choose, drawing } = canvasTools[tool];
    editor.canvas.cancelCanvasGesture();
    if (choose) choose(editor);
    else store.setState({ tool, activePanel: 'timeline' });
    if (!drawing) return;
    store.setState((state) => ({
      openSheet: state.openSheet === 'shapes' ? null : state.openSheet,
      playing: false,
      selectedLayerId: null,
      selectedLayerIds: null,
      selectedKeys: [],
    }));
  }

  const chromeTools: Record<string, () => void> = {
    shapes: () => openSheet('shapes'),
    movement() {
      chooseTool('select');
      showPanel('timeline');
    },
    install: () => openSheet('insert'),
    pen: () => chooseTool('pen'),
    effects() {
      chooseDrawing(editor);
      showPanel('effects');
    },
  };

  return {
    chooseTool,
    /** A tool by the name that the host shell's toolbar gives it. */
    chooseChromeTool(name: string): void {
      if (editor.state.isReadOnly && name !== 'movement' && name !== 'effects') {
        notify('Только просмотр');
        return;
      }
      editor.document.revertPanelEdits();
      chromeTools[name]?.();
    },
    showPanel,
    /** Gives the timeline its room back. Tells whether another panel had it. */
    closePanel(): boolean {
      const wasOpen = editor.state.activePanel !== 'timeline';
      if (wasOpen) showPanel('timeline');
      return wasOpen;
    },
    /** Opens the project's contents or closes them. Where their panel always shows, it changes between them and the layers. */
    toggleProjectPanel(isAlwaysShown: boolean): void {
      store.setState(({ activePanel, projectPanelTab }) => {
        if (isAlwaysShown) return { projectPanelTab: projectPanelTab === 'project' ? 'layers' : 'project' };
        const isShown = activePanel === 'layers' && projectPanelTab === 'project';
        return { projectPanelTab: 'project', activePanel: isShown ? 'timeline' : 'layers' };
      });
    },
    /** Opens the properties panel and scrolls to one of its sections: by default to the buttons for a chosen point of a path. */
    revealPropertySection: (revealSection = editor.state.selectedPointIndex === null ? 'transform' : 'path') =>
      store.setState({ activePanel: 'properties', revealSection }),
    openSheet,
    closeSheet: () => store.setState({ openSheet: null }),
    /** Whether a dialog keeps the editor waiting. The one in which an embedded editor stands doesn't. */
    isCovered: () => isModalOpen(editor.state.isEmbedded ? '[data-embedded]' : undefined),
    setKeyframeMode: (keyframeMode: KeyframeMode) => store.setState({ keyframeMode }),
    toggleAutoKey: () => store.setState(({ autoKey }) => ({ autoKey: !autoKey })),
    toggleAspectLock: () => store.setState(({ aspectLocked }) => ({ aspectLocked: !aspectLocked })),
    notify,
    notifyFailure: (failure: unknown) => notify(failureMessage(failure)),
  };
}

/** Playback stops for them. */
const sheetsAtRest: readonly EditorSheet[] = [
  'insert',
  'clipImport',
  'export',
  'addons',
  'plugins',
  'kits',
  'assistant',
  'workspaceSettings',
  'layerTiming',
];
