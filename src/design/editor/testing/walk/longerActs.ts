import type { Editor } from '../../core/createEditor';
import type { Choices } from './Choices';

/** What takes several calls. */
export const longerActs = {
  type(editor: Editor, any: Choices): void {
    const { textEditing } = editor;
    const id = any.layer('TEXT');
    if (editor.getNode(id)?.type !== 'TEXT') return;
    textEditing.startTextEditing(id);
    if (any.chance.is(0.5)) textEditing.textEditor.selectAll();
    textEditing.input.insertText(any.name());
    if (any.chance.is(0.7)) textEditing.commitTextEdit();
  },
  async paste(editor: Editor, any: Choices): Promise<void> {
    editor.select(any.some());
    const { snapshot } = await editor.prepareCopy();
    if (any.chance.is(0.3)) editor.deleteSelected();
    if (any.chance.is(0.5)) editor.select([any.container()]);
    if (snapshot) editor.pasteSnapshot(snapshot, any.chance.is(0.5) ? { x: any.place(), y: any.place() } : undefined);
  },
  drag(editor: Editor, any: Choices): void {
    const preview = editor.beginNodePreview('Size');
    const id = any.layer('RECTANGLE', 'FRAME');
    for (let k = 0; k < 3; k++) preview.update(id, { width: any.size(), itemSpacing: any.index() });
    if (any.chance.is(0.7)) preview.commit();
    else preview.cancel();
  },
};
