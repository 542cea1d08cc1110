import { isSessionClosed } from '../collaboration/sessionState';
import type { Editor } from '../Editor';
import { copiedEffectKey, copiedKeys } from '../keys/copiedKeys';
import { chosenLayers } from '../layers/chosenLayers';
import { collectClipboardLayers } from './collectClipboardLayers';
import { clipboardType, type EditorClipboardPayload, serializeEditorClipboard } from './EditorClipboardPayload';
import { canvasArea } from './editorElements';
import { isEditorClipboardEvent } from './isEditorClipboardEvent';
import { noteOwnCopy } from './ownCopy';
import { placeInFilm } from './placeInFilm';

export function createCopying(editor: Editor) {
  /** What a menu or a panel copies; the copy event that follows takes it. */
  let copied: EditorClipboardPayload | undefined;

  return {
    /** Answers a copy or a cut of the window with the selected keys or the selected layers. */
    copyEditorSelection(event: ClipboardEvent): void {
      const { clipboardData } = event;
      if (!clipboardData || !isEditorClipboardEvent(editor, event)) return;
      // Letters of a field that was left still count as the selection's text in some browsers, but not as its range.
      const isTextSelected = document.getSelection()?.isCollapsed === false;
      if (isTextSelected && !copied) return;
      const isCut = event.type === 'cut';
      if (isCut && (editor.state.isReadOnly || isSessionClosed(editor))) return;
      try {
        const payload = copied ?? selectionPayload(editor, isCut);
        if (!payload) return;
        const text = serializeEditorClipboard(payload);
        noteOwnCopy(text);
        clipboardData.setData('text/plain', text);
        clipboardData.setData(clipboardType, text);
        event.preventDefault();
        if (payload.kind === 'key') editor.store.setState({ keyClipboard: payload });
        if (isCut) removeSelection(editor, payload);
      } catch (failure) {
        editor.screen.notifyFailure(failure);
      }
    },

    /** Puts what is copied from a menu or a panel on the system's clipboard too: whatever was copied last is what Ctrl+V means. */
    async copyPayload(payload: EditorClipboardPayload): Promise<void> {
      const focused = document.activeElement;
      copied = payload;
      canvasArea(editor)?.focus({ preventScroll: true });
      const isCopied = document.execCommand('copy');
      copied = undefined;
      if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
      if (isCopied) return;
      try {
        const text = serializeEditorClipboard(payload);
        noteOwnCopy(text);
        await navigator.clipboard.writeText(text);
      } catch {
        notifyClipboardKeys(editor);
      }
    },
  };
}

/** For whoever uses a menu where the browser gives the clipboard to the keyboard alone. */
export function notifyClipboardKeys({ screen }: Editor): void {
  screen.notify(
    matchMedia('(pointer: coarse)').matches
      ? 'Браузер не даёт прочитать буфер обмена. Скопируйте слой или ключ здесь, в редакторе.'
      : 'Используйте Ctrl/Cmd+C, X или V для работы с буфером обмена.',
  );
}

/** What is selected, for the clipboard. Locked layers are left out of a cut. */
function selectionPayload({ state }: Editor, isCut: boolean): EditorClipboardPayload | undefined {
  const { view, selectedKeys, time } = state;
  const effectKey = copiedEffectKey(state, selectedKeys.at(-1), isCut);
  if (effectKey) return { kind: 'effectKey', ...effectKey };
  if (selectedKeys.length) {
    const keys = copiedKeys(state, selectedKeys, isCut);
    return keys && { kind: 'key', ...keys };
  }
  const layers = chosenLayers(state).filter(({ locked }) => !(isCut && locked));
  const copied = collectClipboardLayers(view, layers);
  const home = placeInFilm(state);
  return copied && { ...copied, time, ...(home && { home }) };
}

function removeSelection({ state, keys, layers }: Editor, { kind }: EditorClipboardPayload): void {
  if (kind === 'layers') layers.deleteSelectedLayers();
  else keys.deleteKeys(state.selectedKeys);
}
