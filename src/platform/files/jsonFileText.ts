/**
 * The text of a file that holds the record. Small ones have lines, as people read and change them; a large one would only
 * grow by them, up to twice its size, beyond what can be opened again.
 */
export function jsonFileText(record: object): string {
  const text = JSON.stringify(record);
  return text.length > mostReadable ? text : JSON.stringify(record, null, 2);
}

const mostReadable = 100_000;
