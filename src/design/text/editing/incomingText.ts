/**
 * A text from elsewhere as designs have it: with their ends of lines, without soft hyphens, at which words would break and show none, and without
 * U+0000, which nobody sees and no file can hold.
 */
export function incomingText(text: string): string {
  return text.replace(/\r\n?/g, '\n').replace(/[\0\u00ad]/g, '');
}
