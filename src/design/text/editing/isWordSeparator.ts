/** Whether a character stands between words. */
export function isWordSeparator(character: string): boolean {
  return /[\s.,;:!?()[\]{}"'`<>/\\|@#$%^&*~+=\-_]/.test(character);
}

/** Where the word before a place begins. */
export function wordStartBefore(text: string, offset: number): number {
  let index = offset;
  while (index > 0 && isWordSeparator(text[index - 1])) index--;
  while (index > 0 && !isWordSeparator(text[index - 1])) index--;
  return index;
}

/** Where the word after the one at a place begins. */
export function nextWordStart(text: string, offset: number): number {
  let index = offset;
  while (index < text.length && !isWordSeparator(text[index])) index++;
  while (index < text.length && isWordSeparator(text[index])) index++;
  return index;
}

/** The word at or right before a place. */
export function wordAt(text: string, offset: number): [start: number, end: number] {
  let [start, end] = [offset, offset];
  while (start > 0 && !isWordSeparator(text[start - 1])) start--;
  while (end < text.length && !isWordSeparator(text[end])) end++;
  return [start, end];
}
