/*
 * Carries out a command that arrives from the host shell as a dotted name. Unfinished input is
 * settled first, then the name is either passed to the screen as a tool or looked up in a table of
 * actions.
 */
import type { ChromeAction } from '#platform';
import { leaveAnyField } from '../../document/interruptions/leaveField';
import type { Editor } from '../../Editor';

/** Follows a command of the host shell's bars. What is being typed or tried out belongs to the moment before. */
export function runChromeAction(editor: Editor, action: ChromeAction): void {
  leaveAnyField();
  editor.document.revertPanelEdits();
  editor.store.setState({ selectedLayerIds: null });
  // From 'tool.pen' the screen gets 'pen'. A name such as 'editor.undo' has another area and is
  // looked up whole; one that the table lacks does nothing beyond the steps above.
  const [area, tool] = action.split('.');
  if (area === 'tool') editor.screen.chooseChromeTool(tool);
  else actions[action]?.(editor);
}

/**
 * Previous and next share their handlers with undo and redo, so a change to one pair usually
 * concerns the other.
 */
const actions: Partial<Record<ChromeAction, (editor: Editor) => void>> = {
  'editor.back': ({ saving }) => void saving.closeEditor(),
  'editor.export': (editor) => editor.screen.openSheet('export'),
  'editor.plugins': ({ screen, state }) => {
    if (!state.isReadOnly) screen.openSheet('plugins');
  },
  'editor.layers': ({ store }) => store.setState({ projectPanelTab: 'layers', activePanel: 'layers' }),
  'editor.composition': ({ screen }) => screen.openSheet('compositionLibrary'),
  'editor.workspace-settings': (editor) => editor.screen.openSheet('workspaceSettings'),
  'editor.undo': ({ document }) => document.undoEdit(),
  'editor.redo': ({ document }) => document.redoEdit(),
  'playback.previous': ({ document }) => document.undoEdit(),
  'playback.next': ({ document }) => document.redoEdit(),
  'playback.toggle': ({ playback }) => playback.togglePlayback(),
  'playback.loop': ({ playback }) => playback.toggleLoop(),
  'playback.expand': ({ playback }) => playback.toggleExpanded(),
};
