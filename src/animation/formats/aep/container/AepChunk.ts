/** One node of the file's tree. */
export interface AepChunk {
  /** Four characters. */
  tag: string;
  /** Only lists have one: four characters that say what the list holds. */
  type?: string;
  /** A view of the file, never a copy; that of a list begins with its type. */
  data: Uint8Array;
  children: readonly AepChunk[];
}
