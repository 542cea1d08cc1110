import { compositionAsProject, insertCompositionInstance } from '#animation/document';
import { onlyLayer } from '../document/Edit';
import type { Editor } from '../Editor';

/** Puts an instance of the composition on top of the edited one, from the current time on. */
export function insertComposition(editor: Editor, id: string): void {
  const { store, document } = editor;
  const { project, compositionId, time } = editor.state;
  const change = () => compositionAsProject(insertCompositionInstance(project, id, compositionId, time), compositionId);
  if (!document.edit({ label: 'Добавление слоя', change })) return;
  store.setState(({ view }) => ({
    ...onlyLayer(view.layers.at(-1)?.id ?? null),
    openSheet: null,
    activePanel: 'timeline',
  }));
}
