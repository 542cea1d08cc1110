/** How many bytes the text takes in a file. It is counted in pieces, since room for a whole project would take longer to get than to fill. */
export function utf8Length(text: string): number {
  let bytes = 0;
  for (let start = 0, end = 0; start < text.length; start = end) {
    end = start + pieceLength;
    // The two halves of a character stay together.
    if ((text.codePointAt(end - 1) ?? 0) > 0xffff) end--;
    bytes += encoder.encodeInto(text.slice(start, end), pieceBytes).written;
  }
  return bytes;
}

const encoder = new TextEncoder();
const pieceLength = 2 ** 15;
const pieceBytes = new Uint8Array(pieceLength * 3);
