import { copyText } from '#basics';
import { createTextEditCommands } from './createTextEditCommands';
import { createTextInput } from './createTextInput';
import { createTextStyling } from './createTextStyling';
import type { TextEditingHost } from './TextEditingHost';
import { TextEditor } from './TextEditor';

export type TextEditing = ReturnType<typeof createTextEditing>;

/** All that can be done with the text of a design by typing. `writeClipboard` fails where the browser refuses it. */
export function createTextEditing(
  host: TextEditingHost,
  writeClipboard: (text: string) => Promise<void> = (text) => copyText(text),
) {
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
