/**
 * Whether letter spacing would tear the text apart: the drawing library spaces vowels, tones and points like letters. Accents on Latin, Greek and Cyrillic
 * letters, which are mostly one sign with them, belong to all scripts.
 */
export function hasTornLetters(text: string): boolean {
  return /(?![\p{sc=Inherited}\p{sc=Cyrillic}])\p{M}|[\u0E33\u0EB3]/u.test(text);
}

/** Scripts with such signs have no capitals. Chinese, Japanese and Korean letters have none either, but stand for themselves. */
const letter = '(?![\\p{sc=Han}\\p{sc=Hiragana}\\p{sc=Katakana}\\p{sc=Hangul}])[\\p{Lo}\\p{M}]';

/** Splits a text into parts, of which every second one has words that can't be spaced, with all that stands between them. */
export const unspacedWords = new RegExp(`(${letter}(?:[^\\p{L}]*${letter})*)`, 'u');
