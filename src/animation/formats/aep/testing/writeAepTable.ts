import { type AepField, type AepList, list, record } from './AepNode';

/** Records of one size after another, with a header that counts them. */
export function writeAepTable(count: number, size: number, fields: readonly AepField[]): AepList {
  const header = record('lhd3', 52, [
    [8, 'u32', count],
    [16, 'u32', size],
  ]);
  return list('list', header, record('ldat', count * size, fields));
}
