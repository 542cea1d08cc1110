import type { TextCase } from '#design/scene';

/** Writes a text in another case; "TITLE" changes only the first letter of each word. The beginning of a text that starts inside a word is no beginning of a word. */
export function applyTextCase(text: string, textCase: TextCase, startsInsideWord = false): string {
  if (textCase === 'UPPER') return text.toLocaleUpperCase();
  if (textCase === 'LOWER') return text.toLocaleLowerCase();
  if (textCase !== 'TITLE') return text;
  const start = startsInsideWord ? (wordRest.exec(text)?.[0].length ?? 0) : 0;
  return (
    text.slice(0, start) +
    text.slice(start).replace(words, (word) => {
      const [first = ''] = word;
      return first.toLocaleUpperCase() + word.slice(first.length);
    })
  );
}

/** An apostrophe between letters belongs to the word: "Don't". */
const words = /[\p{L}\p{N}][\p{L}\p{M}\p{N}]*(?:['’]\p{L}[\p{L}\p{M}\p{N}]*)*/gu;
const wordRest = /^(?:['’]?[\p{L}\p{M}\p{N}]+)*/u;

export function isInsideWord(text: string, index: number): boolean {
  const before = text.slice(0, index);
  return /[\p{L}\p{M}\p{N}]$/u.test(before) || (/\p{L}['’]$/u.test(before) && /^\p{L}/u.test(text.slice(index)));
}
