/*
 * Adds an instance of a composition to the edited view as one edit, at the time that `startOfNew`
 * gives. Only if the edit was accepted does it select the view's last layer, bring up the timeline
 * and close the open sheet.
 */
import { compositionAsProject, insertCompositionInstance } from '#animation/document';
import { onlyLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { goToLayers } from '../playback/goToLayers';
import { startOfNew } from '../playback/startOfNew';

/** Puts an instance of the composition on top of the edited one, from the current time on. */
export function insertComposition(editor: Editor, id: string): void {
  const { store, document } = editor;
  const { project, compositionId } = editor.state;
  const time = startOfNew(editor.state);
  const change = () => compositionAsProject(insertCompositionInstance(project, id, compositionId, time), compositionId);
  if (!document.edit({ label: 'Добавление слоя', change })) return;
  store.setState(({ view }) => ({
    ...onlyLayer(view.layers.at(-1)?.id ?? null),
    openSheet: null,
    activePanel: 'timeline',
  }));
  // The state is read again here, so this is the view with the new layer.
  goToLayers(editor, editor.state.view.layers.slice(-1));
}
