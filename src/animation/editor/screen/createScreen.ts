import { failureMessage, translate } from '#app';
import { cancelCanvasGesture } from '../canvas/cancelCanvasGesture';
import type { Editor } from '../Editor';
import type { CanvasTool } from '../EditorState';
import type { ScreenOperations } from './ScreenOperations';

export function createScreen(editor: Editor): ScreenOperations {
  const { store, services } = editor;
  const notify = (text: string) => services.notify(translate(text));

  function chooseTool(tool: CanvasTool): void {
    cancelCanvasGesture(editor);
    store.setState(({ openSheet }) => ({
      tool,
      openSheet: openSheet === 'shapes' ? null : openSheet,
      playing: false,
      selectedLayerId: null,
      selectedLayerIds: null,
      selectedKeys: [],
      activePanel: null,
    }));
  }

  const chromeTools: Record<string, () => void> = {
    shapes: () => store.setState({ openSheet: 'shapes' }),
    movement: () => store.setState({ tool: 'select', effectsOpen: false, activePanel: 'timeline' }),
    install: () => store.setState({ playing: false, openSheet: 'insert' }),
    pen: () => chooseTool('pen'),
    effects: () => store.setState({ recipeTargets: null, effectsOpen: true }),
  };

  return {
    chooseTool,
    chooseChromeTool(name) {
      if (editor.state.isReadOnly && name !== 'movement' && name !== 'effects') return notify('Только просмотр');
      editor.document.revertPanelEdits();
      chromeTools[name]?.();
    },
    showPanel: (activePanel) => store.setState({ activePanel }),
    revealPropertySection: (revealSection = 'transform') =>
      store.setState({ effectsOpen: false, activePanel: 'properties', revealSection }),
    openSheet: (openSheet) => store.setState({ openSheet }),
    closeSheet: () => store.setState({ openSheet: null }),
    showEffects: (effectsOpen) => store.setState({ effectsOpen }),
    setKeyframeMode: (keyframeMode) => store.setState({ keyframeMode }),
    toggleAutoKey: () => store.setState(({ autoKey }) => ({ autoKey: !autoKey })),
    toggleAspectLock: () => store.setState(({ aspectLocked }) => ({ aspectLocked: !aspectLocked })),
    notify,
    notifyFailure: (failure) => notify(failureMessage(failure)),
  };
}
