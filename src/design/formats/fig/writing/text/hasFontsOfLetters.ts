import type { DesignNode } from '#design/scene';
import { fontManager } from '#design/text';
import { digestOf, fontsOfLetters, fontsOfText } from './fontDigests';

/** Whether the letters that a text brought from its file were made with the very fonts that are loaded here, as those of the studio's own files are. */
export function hasFontsOfLetters(node: DesignNode): boolean {
  const used = new Set(fontsOfLetters(node)?.map(({ fontDigest }) => fontDigest?.join()));
  return [...fontsOfText(node).keys()].every((key) => {
    const [family, style] = key.split('|');
    const file = fontManager.loadedData(family, style);
    // What wasn't there when the letters were set, and isn't now, is shown in the same way.
    return used.has(file ? digestOf(file).join() : undefined);
  });
}
