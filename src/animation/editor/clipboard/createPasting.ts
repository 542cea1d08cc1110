import { projectLimits } from '#animation/document';
import { copiedFiles } from '#platform';
import { isSessionClosed } from '../collaboration/sessionState';
import type { Editor } from '../Editor';
import { addToView } from '../imports/addToView';
import { commitReadable, importIntoView, longerNotice } from '../imports/importIntoView';
import { readLottie } from '../imports/readLottie';
import { readSvg } from '../imports/readSvg';
import { clipboardType, type EditorClipboardPayload } from './EditorClipboardPayload';
import { isDesignPage, isLottieJson, isSvgText } from './foreignTexts';
import { isEditorClipboardEvent } from './isEditorClipboardEvent';
import { parseEditorClipboard } from './parseEditorClipboard';

export const createPasting = (editor: Editor) => ({
  /** Adds what a paste of the window brings, unless it is something that the editor can't take: that is left to the browser. */
  async pasteIntoEditor(event: ClipboardEvent): Promise<void> {
    if (event.clipboardData && isEditorClipboardEvent(editor, event))
      await pasteCopied(editor, event.clipboardData, () => event.preventDefault());
  },
});

/** Adds what was copied. `onTaken` is called at once when it is something for the editor, also where it turns out to be refused. */
export async function pasteCopied(editor: Editor, copied: DataTransfer, onTaken: () => void): Promise<void> {
  const { isReadOnly, importing } = editor.state;
  if (isReadOnly || importing || isSessionClosed(editor)) return;

  const { files } = copiedFiles(copied);
  if (files.length) {
    onTaken();
    return editor.imports.importFiles(files);
  }

  if (isDesignPage(copied.getData('text/html'))) {
    onTaken();
    editor.screen.notify(
      'Скопированы слои дизайна. Нажмите в дизайне «Анимировать», скопируйте слои из новой анимации и вставьте их сюда.',
    );
    return;
  }
  const text = textTypes.map((type) => copied.getData(type)).find(Boolean);
  if (!text) return;
  const foreign = isSvgText(text) ? pasteSvg : isLottieJson(text) ? pasteLottie : undefined;
  if (foreign) {
    onTaken();
    const added = await foreign(editor, text);
    if (added) editor.layers.selectAdded(added);
    return;
  }
  try {
    const payload = parseEditorClipboard(text);
    if (!payload) return;
    onTaken();
    pastePayload(editor, payload);
  } catch (failure) {
    onTaken();
    editor.screen.notifyFailure(failure);
  }
}

const textTypes = [clipboardType, 'text/plain', 'image/svg+xml'];

function pasteSvg(editor: Editor, text: string) {
  return importIntoView(editor, async (view, work) => {
    if (text.length > projectLimits.bytes) throw new Error('Файл больше 8 МБ.');
    return readSvg(work, text, view);
  });
}

function pasteLottie(editor: Editor, text: string) {
  return importIntoView(editor, async (view, work) => addToView(editor, view, await readLottie(work, text)));
}

/** Keys of several layers go back to these, others to the selected layer, at the playhead; a single one, when a key is selected there, to that key's property. */
function pastePayload(editor: Editor, payload: EditorClipboardPayload): void {
  const { view, selectedLayerId, selectedKeys, time } = editor.state;
  if (payload.kind === 'effectKey') {
    editor.keys.pasteEffectKey(payload);
    return;
  }
  if (payload.kind === 'key') {
    const { key, ofLayers, keys = [{ key, property: selectedKeys.at(-1)?.property ?? payload.property }] } = payload;
    if (ofLayers) editor.keys.pasteKeysOfLayers(ofLayers, time);
    else if (selectedLayerId) editor.keys.pasteKeys(selectedLayerId, keys, time);
    else editor.screen.notify('Выберите слой, на который вставить ключ.');
    return;
  }
  if (!payload.project.layers.length) return;
  const next = addToView(editor, view, payload.project, !payload.isWhole);
  if (!commitReadable(editor, next, 'Вставка')) return;
  const longer = longerNotice(view, next);
  if (longer) editor.screen.notify(longer);
  editor.playback.stopPlayback();
  editor.layers.selectAdded(next.layers.slice(view.layers.length));
}
