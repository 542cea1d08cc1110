import { utf8Length } from '#basics';

/** Gives the 16-bit unit that a byte of the text's UTF-8 form belongs to. The drawing library counts letters in such bytes. */
export function utf16Offsets(text: string): (byte: number) => number {
  const offsets: number[] = [];
  let index = 0;
  for (const character of text) {
    for (let byte = utf8Length(character); byte > 0; byte--) offsets.push(index);
    index += character.length;
  }
  return (byte) => offsets[byte] ?? text.length;
}
