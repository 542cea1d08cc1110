/** A text from elsewhere as designs have it: with their ends of lines, and without U+0000, which nobody sees and no file can hold. */
export function incomingText(text: string): string {
  return text.replace(/\r\n?/g, '\n').replaceAll('\0', '');
}
