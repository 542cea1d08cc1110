/*
 * Switches the editor to another composition, or to the main one for null, in a single state
 * change. Open edits end first, while the composition they were made in is still the edited one.
 */
import { compositionAsProject } from '#animation/document';
import type { Editor } from '../Editor';

/** Edits another composition, from its start and in full view. */
export function openComposition(editor: Editor, id: string | null, keepSelectionEmpty = false): void {
  // An unknown id returns before anything is touched, open edits included.
  if (id !== null && !editor.state.project.compositions?.some((composition) => composition.id === id)) return;
  editor.document.endEditorGestures();
  editor.store.setState(({ project, compositionPath, openSheet }) => {
    const view = compositionAsProject(project, id);
    return {
      compositionId: id,
      compositionPath: pathTo(id, compositionPath),
      view,
      time: 0,
      playing: false,
      selectedLayerId: (!keepSelectionEmpty && view.layers.at(-1)?.id) || null,
      selectedLayerIds: null,
      selectedKeys: [],
      selectedPointIndex: null,
      revealLayer: null,
      tool: 'select',
      openSheet: openSheet === 'compositionLibrary' ? null : openSheet,
      activePanel: 'timeline',
      zoom: 1,
      pan: [0, 0],
    };
  });
}

/** Where the way already leads through the composition, it ends there again. */
function pathTo(id: string | null, path: readonly (string | null)[]): readonly (string | null)[] {
  if (id === null) return [null];
  const place = path.indexOf(id);
  // From [null, 'a', 'b'], opening 'a' gives [null, 'a'], while opening 'c' gives [null, 'a', 'b',
  // 'c'].
  return place < 0 ? [...path, id] : path.slice(0, place + 1);
}
