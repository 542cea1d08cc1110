/*
 * Replaces the chosen layers with one layer that shows a new composition made of them. Gestures
 * are ended and playback is stopped before the project is read, so the group is built from the
 * state those leave behind. The result goes in as one edit that also selects the new layer, and a
 * refused edit leaves the rest untouched.
 */
import { compositionAsProject, groupLayersIntoComposition } from '#animation/document';
import { translate } from '#platform';
import { onlyLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { chosenLayers } from './chosenLayers';

/** Moves the layers that were picked together into a new composition, which takes their place. */
export function groupSelectedLayers(editor: Editor): void {
  const { store, document, screen } = editor;
  if (!editor.state.selectedLayerIds?.length) return;
  document.endEditorGestures();
  store.setState({ playing: false });
  const { project, compositionId } = editor.state;
  const chosen = chosenLayers(editor.state).map(({ id }) => id);
  // The lowest free number wins: if 1 and 3 are taken, the loop stops at 2. Without compositions
  // the set is empty and the number stays 1.
  const names = new Set(project.compositions?.map(({ name }) => name));
  let number = 1;
  while (names.has(groupName(number))) number++;
  try {
    const group = groupLayersIntoComposition(project, chosen, compositionId, groupName(number));
    const isDone = document.edit({
      label: 'Группировка слоёв',
      // The view passed in is ignored, because the whole result was already worked out from the
      // project read above.
      change: () => compositionAsProject(group.project, compositionId),
      selection: onlyLayer(group.layerId),
    });
    if (!isDone) return;
    store.setState({ revealLayer: null });
    if (group.interleaved)
      screen.notify('Группа размещена на месте верхнего выбранного слоя. Слои между выбранными остались под группой.');
  } catch (failure) {
    screen.notifyFailure(failure);
  }
}

function groupName(number: number): string {
  return translate('Группа {v0}', { v0: number });
}
