/**
 * A text from elsewhere as designs have it: with their ends of lines, without soft hyphens, at which words would break and show none, and without
 * U+0000, which nobody sees and no file can hold. Letters that come in parts, as in the names of files on a Mac, are whole, and those that PDFs join
 * stand alone, since few fonts have them otherwise.
 */
export function incomingText(text: string): string {
  return text
    .replace(/\r\n?/g, '\n')
    .replace(/[\0\u00ad]/g, '')
    .replace(/[\ufb00-\ufb06]/g, (joined) => joined.normalize('NFKC'))
    .replace(partsOfLetters, (parts) => parts.normalize('NFC'));
}

/** All but the variants of Chinese characters, as names have them, which would become the common ones. */
const partsOfLetters = /[^\uf900-\ufaff\u{2f800}-\u{2fa1f}]+/gu;
