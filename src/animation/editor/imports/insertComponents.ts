/*
 * Loads the code for UI kits on demand, adds the components to the view as it is after that wait,
 * and commits the result. Only a committed result is selected, revealed in the timeline and
 * announced.
 */
import { translate } from '#platform';
import type { Editor } from '../Editor';
import type { Kit } from '../EditorRooms';
import { goToLayers } from '../playback/goToLayers';
import { checkStillShown, commitReadable, longerNotice } from './importIntoView';

/** Puts components of a UI kit on top of the edited composition, from `time` on. What keeps them out is thrown. */
export async function insertComponents(editor: Editor, kit: Kit, ids: readonly string[], time: number): Promise<void> {
  const before = editor.state;
  const { insertUiKitComponents } = await editor.services.rooms.kits();
  checkStillShown(editor, before);
  // Read again after the wait, as edits made meanwhile would be lost if the insert built on
  // `before`.
  const { view } = editor.state;
  const next = insertUiKitComponents(view, kit, ids, time);
  if (!commitReadable(editor, next, 'Импорт')) return;
  // New layers lie on top, which is the end of the list, so all behind the old length are the
  // added ones.
  const added = next.layers.slice(view.layers.length);
  editor.layers.selectAdded(added);
  editor.playback.stopPlayback();
  goToLayers(editor, added);
  editor.store.setState({ selectedLayerIds: null, openSheet: null, activePanel: 'timeline' });
  const news = translate('Добавлено компонентов: {v0}. Ключи доступны в таймлайне.', { v0: ids.length });
  editor.screen.notify(`${news} ${longerNotice(view, next)}`.trim());
}
