/** Whether a character stands between words. */
export function isWordSeparator(character: string): boolean {
  return /[\s.,;:!?()[\]{}"'`<>/\\|@#$%^&*~+=\-_]/.test(character);
}

/** Where the word before a place begins. */
export function wordStartBefore(text: string, offset: number): number {
  let index = offset;
  while (index > 0 && isBetweenWords(text, index - 1)) index--;
  while (index > 0 && !isBetweenWords(text, index - 1)) index--;
  return index;
}

/** Where the word after the one at a place begins. */
export function nextWordStart(text: string, offset: number): number {
  let index = offset;
  while (index < text.length && !isBetweenWords(text, index)) index++;
  while (index < text.length && isBetweenWords(text, index)) index++;
  return index;
}

/** The word at or right before a place. */
export function wordAt(text: string, offset: number): [start: number, end: number] {
  let [start, end] = [offset, offset];
  while (start > 0 && !isBetweenWords(text, start - 1)) start--;
  while (end < text.length && !isBetweenWords(text, end)) end++;
  return [start, end];
}

/** An apostrophe between letters belongs to the word: "don't", "п'ять". So does a point or a comma between digits: "6.80". */
function isBetweenWords(text: string, index: number): boolean {
  return (
    isWordSeparator(text[index]) &&
    !/^(?:\p{L}'\p{L}|\p{Nd}[.,]\p{Nd})/u.test(text.slice(Math.max(0, index - 1), index + 2))
  );
}
