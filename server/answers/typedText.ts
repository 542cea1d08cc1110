import { z } from 'zod';

/** A name or title as one line: breaks and other control characters become spaces, and nothing turns the text around it. */
export const typedLine = z.string().transform((text) =>
  text
    .replace(/\p{Bidi_Control}/gu, '')
    .replace(/[\s\p{Cc}]+/gu, ' ')
    .trim(),
);

/** A longer text, with at most one empty line in a row. */
export const typedText = z.string().transform((text) =>
  text
    .replace(/\r\n?|[\v\f\u0085\u2028\u2029]/g, '\n')
    .replace(/\n(?:[^\S\n]*\n){2,}/g, '\n\n')
    .trim(),
);

/** Whether readers see anything of the text: some letters are blank, and some characters only shape their neighbours. */
export function isSeen(text: string): boolean {
  return /[^\s\p{Cc}\p{Default_Ignorable_Code_Point}\u2800]/u.test(text);
}
