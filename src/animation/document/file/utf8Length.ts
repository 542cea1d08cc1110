/** How many bytes the text takes in a file. */
export function utf8Length(text: string): number {
  // takes half the time of encode()
  return encoder.encodeInto(text, new Uint8Array(text.length * 3)).written;
}

const encoder = new TextEncoder();
