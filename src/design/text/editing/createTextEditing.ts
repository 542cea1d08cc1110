import { copyText, generateId } from '#basics';
import type { SceneGraph } from '#design/scene';
import { type CopiedText, copiedTextType, readCopiedText, writeCopiedText } from './copiedText';
import { createTextEditCommands } from './createTextEditCommands';
import { createTextInput } from './createTextInput';
import { createTextStyling } from './createTextStyling';
import { incomingText } from './incomingText';
import { type StyledText, takeStyledText } from './StyledText';
import type { TextEditingHost } from './TextEditingHost';
import { TextEditor } from './TextEditor';

export type TextEditing = ReturnType<typeof createTextEditing>;

/** All that can be done with the text of a design by typing. `writeClipboard` fails where the browser refuses it. */
export function createTextEditing(host: TextEditingHost, writeClipboard = writeAtOnce) {
  const textEditor = new TextEditor(host);
  const commands = createTextEditCommands(host, textEditor);
  const input = createTextInput(host, textEditor, commands);

  /** What was copied last, with the styles and variables that only its design knows. */
  let copied: (CopiedText & { readonly graph: SceneGraph }) | undefined;

  async function copy(): Promise<boolean> {
    const { node } = textEditor;
    const text = textEditor.getSelectedText();
    if (!node || !text) return false;
    const styled = takeStyledText(node, ...textEditor.getRange());
    const isPlain = !styled.styleRuns.length && styled.lines.every((line) => !line);
    copied = isPlain ? undefined : { id: generateId(), styled, graph: host.graph };
    try {
      await (copied ? writeClipboard(text, writeCopiedText(copied)) : writeClipboard(text));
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

    /** The letters that the clipboard holds with their looks, if they were copied in a design. */
    copiedLetters(text: string, looks: string): StyledText | undefined {
      const read = readCopiedText(looks);
      // On some systems lines end otherwise there.
      if (!read || incomingText(read.styled.text) !== incomingText(text)) return undefined;
      return read.id === copied?.id && copied.graph === host.graph ? copied.styled : read.styled;
    },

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
async function writeAtOnce(text: string, looks = ''): Promise<void> {
  let isWritten = false;
  const write = (event: ClipboardEvent) => {
    if (!event.clipboardData) return;
    event.clipboardData.setData('text/plain', text);
    if (looks) event.clipboardData.setData(copiedTextType, looks);
    event.preventDefault();
    isWritten = true;
  };
  document.addEventListener('copy', write, true);
  document.execCommand('copy');
  document.removeEventListener('copy', write, true);
  if (!isWritten) await copyText(text);
}
