import { sortedByTime, type Track } from '#animation/document';
import type { Editor } from '../Editor';
import type { GraphTarget } from './GraphEdit';

/** Opens an edit and gives the keys to work from; nothing while other keys are being moved. */
export function openGraphEdit(editor: Editor, target: GraphTarget, track: Track = []): Track | undefined {
  const { openEdits, document, store } = editor;
  if (openEdits.graph || openEdits.keys) return undefined;
  document.revertPanelEdits();
  const { view, compositionId, time } = editor.state;
  store.setState({ playing: false });
  openEdits.graph = { ...target, view, compositionId, time };
  return sortedByTime(track);
}
