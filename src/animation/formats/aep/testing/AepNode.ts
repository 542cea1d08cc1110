/** A chunk of an After Effects file that is still to be written. */
export type AepNode = AepRecord | AepList;

/** Zeros except for its fields. */
export interface AepRecord {
  tag: string;
  length: number;
  fields: readonly AepField[];
}

export interface AepList {
  type: string;
  children: readonly AepNode[];
}

export type AepField = readonly [offset: number, kind: 'u8' | 'u16' | 'u32' | 'i32' | 'f32' | 'f64', value: number];

export function record(tag: string, length: number, fields: readonly AepField[]): AepRecord {
  return { tag, length, fields };
}

export function list(type: string, ...children: AepNode[]): AepList {
  return { type, children };
}

/** A text, filled up with zeros to `length` bytes where its chunk has a fixed one. */
export function text(tag: string, content: string, length = 0): AepRecord {
  const fields = textFields(0, content);
  return { tag, length: Math.max(length, fields.length), fields };
}

export function textFields(offset: number, content: string): AepField[] {
  return [...new TextEncoder().encode(content)].map((byte, place) => [offset + place, 'u8', byte]);
}
