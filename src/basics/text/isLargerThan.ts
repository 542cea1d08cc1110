import { utf8Length } from './utf8Length';

/** Whether the text takes more than so many bytes in a file. One that has more characters isn't counted first. */
export function isLargerThan(text: string, bytes: number): boolean {
  return text.length > bytes || utf8Length(text) > bytes;
}
