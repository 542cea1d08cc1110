import type { DesignNode } from '#design/scene';
import { applyTextCase, isInsideWord } from './applyTextCase';
import { textCaseRuns } from './textCaseRuns';

/** One character as it is shown, and the place in the node's text that it comes from. */
export interface DisplayedCharacter {
  readonly character: string;
  readonly sourceIndex: number;
}

/** The text as it is shown, which may be longer or shorter than the one that was typed. */
export function displayedText(node: DesignNode): string {
  return displayedTextInRange(node, 0, node.text.length);
}

export function displayedTextInRange(node: DesignNode, start: number, end: number): string {
  // Texts from Windows have carriage returns, and in design files these take the room of a letter.
  const text = inTextCase(node, start, end).replaceAll('\r', '\u00a0');
  return countsLastSpaces(node) ? keepLastSpaces(text, /^ *\n/.test(node.text.slice(end))) : text;
}

/**
 * Whether spaces before a line feed make their line wider. The drawing library leaves them out when it brings lines to the middle or the right.
 * In a box where lines break by themselves, these could break otherwise.
 */
export function countsLastSpaces({ textAutoResize, textAlignHorizontal }: DesignNode): boolean {
  return textAutoResize === 'WIDTH_AND_HEIGHT' && (textAlignHorizontal === 'CENTER' || textAlignHorizontal === 'RIGHT');
}

/** Makes no-break spaces of them, which count. `isFollowed` says that a line feed comes behind the text. */
export function keepLastSpaces(text: string, isFollowed: boolean): string {
  return text.replace(isFollowed ? / +(?=\n|$)/g : / +(?=\n)/g, (spaces) => '\u00a0'.repeat(spaces.length));
}

function inTextCase(node: DesignNode, start: number, end: number): string {
  if (!hasTextCase(node)) return node.text.slice(start, end);
  return textCaseRuns(node)
    .map((run) => {
      const from = Math.max(start, run.start);
      const to = Math.min(end, run.end);
      return from < to ? applyTextCase(node.text.slice(from, to), run.textCase, isInsideWord(node.text, from)) : '';
    })
    .join('');
}

function hasTextCase({ textCase, styleRuns }: DesignNode): boolean {
  return textCase !== 'ORIGINAL' || styleRuns.some(({ style }) => style.textCase !== undefined);
}

export function displayedCharacters(node: DesignNode): DisplayedCharacter[] {
  const { text } = node;
  return textCaseRuns(node).flatMap(({ start, end, textCase }) => {
    let sourceIndex = start;
    const sources = Array.from(text.slice(start, end), (character) => {
      const index = sourceIndex;
      sourceIndex += character.length;
      const shown = textCase === 'ORIGINAL' ? character : applyTextCase(character, textCase, isInsideWord(text, index));
      return { index, shown: [...shown] };
    });
    const own = sources.flatMap(({ index, shown }) => shown.map((character) => ({ character, sourceIndex: index })));
    // Some letters, such as a last sigma, look otherwise among their neighbours.
    const together = [...applyTextCase(text.slice(start, end), textCase, isInsideWord(text, start))];
    return together.length === own.length
      ? own.map(({ sourceIndex }, k) => ({ character: together[k], sourceIndex }))
      : own;
  });
}
