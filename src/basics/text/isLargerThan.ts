import { utf8Length } from './utf8Length';

/** Whether the text takes more than so many bytes in a file. Each of its units takes one to three, so mostly its length tells. */
export function isLargerThan(text: string, bytes: number): boolean {
  return text.length > bytes || (3 * text.length > bytes && utf8Length(text) > bytes);
}
