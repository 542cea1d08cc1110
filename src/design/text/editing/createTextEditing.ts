import { copyText } from '#basics';
import { createTextEditCommands } from './createTextEditCommands';
import { createTextInput } from './createTextInput';
import { createTextStyling } from './createTextStyling';
import type { TextEditingHost } from './TextEditingHost';
import { TextEditor } from './TextEditor';

export type TextEditing = ReturnType<typeof createTextEditing>;

/** All that can be done with the text of a design by typing. `writeClipboard` fails where the browser refuses it. */
export function createTextEditing(host: TextEditingHost, writeClipboard = writeAtOnce) {
  const textEditor = new TextEditor(host);
  const commands = createTextEditCommands(host, textEditor);
  const input = createTextInput(host, textEditor, commands);

  async function copy(): Promise<boolean> {
    const text = textEditor.getSelectedText();
    if (!text) return false;
    try {
      await writeClipboard(text);
      return true;
    } catch (error) {
      console.warn('Clipboard access denied:', error);
      return false;
    }
  }

  return {
    ...commands,
    host,
    textEditor,
    input,
    styling: createTextStyling(host, textEditor),
    copy,

    /** What the clipboard refuses comes back. */
    async cut(): Promise<void> {
      if (!textEditor.hasSelection()) return;
      const copied = copy();
      const takeBack = input.cutSelection();
      if (!(await copied)) takeBack();
    },
  };
}

/** With the key that is being pressed, since the next one may paste. Browsers that won't do so take a moment. */
async function writeAtOnce(text: string): Promise<void> {
  let isWritten = false;
  const write = (event: ClipboardEvent) => {
    if (!event.clipboardData) return;
    event.clipboardData.setData('text/plain', text);
    event.preventDefault();
    isWritten = true;
  };
  document.addEventListener('copy', write, true);
  document.execCommand('copy');
  document.removeEventListener('copy', write, true);
  if (!isWritten) await copyText(text);
}
