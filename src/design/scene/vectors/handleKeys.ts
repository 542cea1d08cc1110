/** One number for each handle of a network, so that sets can hold them. */
export function handleKey(segmentIndex: number, field: TangentField): number {
  return segmentIndex * 2 + (field === 'tangentEnd' ? 1 : 0);
}

export function parseHandleKey(key: number): { segmentIndex: number; tangentField: TangentField } | null {
  if (!Number.isSafeInteger(key) || key < 0) return null;
  return { segmentIndex: Math.floor(key / 2), tangentField: key % 2 ? 'tangentEnd' : 'tangentStart' };
}

export type TangentField = 'tangentStart' | 'tangentEnd';
