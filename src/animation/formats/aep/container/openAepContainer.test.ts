/*
 * Builds small RIFF files byte by byte and checks how they open: the tree in both byte orders, the
 * exact limits on nesting and chunk count, and the message for each kind of damage. The helpers
 * stack, with chunks made of letters and sizes, lists made of chunks, and a file wrapped around
 * them.
 */
import { expect, test } from 'vitest';
import { openAepContainer } from './openAepContainer';

const letters = (text: string) => Array.from(text, (letter) => letter.charCodeAt(0));
/**
 * Four bytes, highest first: 258 gives 0, 0, 1, 2, and the reverse for little-endian.
 */
const size = (value: number, little: boolean) => {
  const bytes = [24, 16, 8, 0].map((shift) => (value >>> shift) & 255);
  return little ? bytes.reverse() : bytes;
};
/**
 * The size counts the data without the padding byte, so three bytes of data are stored as size 3
 * followed by four bytes.
 */
const chunk = (tag: string, data: number[], little = false) => [
  ...letters(tag),
  ...size(data.length, little),
  ...data,
  ...(data.length % 2 ? [0] : []),
];
const list = (type: string, content: number[], little = false) => chunk('LIST', [...letters(type), ...content], little);
/**
 * The size also covers the four letters after it, hence the 4; the reader adds 8 for signature and
 * size and arrives at the full length.
 */
const file = (content: number[], little = false) =>
  Uint8Array.from([
    ...letters(little ? 'RIFF' : 'RIFX'),
    ...size(content.length + 4, little),
    ...letters('Egg!'),
    ...content,
  ]);

test.each([
  ['big-endian', false],
  ['little-endian', true],
])('a %s file opens as a tree of chunks', (_, little) => {
  const text = chunk('btxt', [1, 2, 3], little);
  const content = [...list('Fold', text, little), ...list('btdk', text, little), ...chunk('last', [], little)];
  // The three nines lie after the container's stated end and must not be read as a chunk.
  const { chunks, littleEndian } = openAepContainer(Uint8Array.from([...file(content, little), 9, 9, 9]));
  expect(littleEndian).toBe(little);
  expect(chunks.map(({ tag, type, children }) => [tag, type, children.length])).toEqual([
    ['LIST', 'Fold', 1],
    ['LIST', 'btdk', 0],
    ['last', undefined, 0],
  ]);
  expect([...chunks[0].children[0].data]).toEqual([1, 2, 3]);
});

/**
 * The top level has depth 0, so the innermost of 64 lists is read at depth 64, the last one
 * allowed.
 */
const nested = (depth: number): number[] => (depth ? list('Fold', nested(depth - 1)) : []);
const manyChunks = (count: number) => Array.from({ length: count }, () => chunk('tick', [])).flat();

test('a file may be nested 64 levels deep and hold 100,000 chunks', () => {
  expect(() => openAepContainer(file(nested(64)))).not.toThrow();
  expect(openAepContainer(file(manyChunks(100_000))).chunks).toHaveLength(100_000);
});

test.each<[string, Uint8Array | string]>([
  ['Choose a binary .aep project.', 'text'],
  ['Choose a binary .aep project.', file([]).subarray(0, 11)],
  ['Project exceeds the 32 MiB parser limit.', new Uint8Array(33_554_433)],
  ['Invalid AEP RIFX/RIFF Egg! signature.', Uint8Array.from(letters('RIFX0000Egg?'))],
  ['Truncated AEP container.', file(chunk('data', [1, 2])).subarray(0, 20)],
  ['Truncated chunk header.', file(letters('short'))],
  ['Chunk data exceeds its container.', file([...letters('data'), 255, 255, 255, 255])],
  ['Truncated LIST type.', file(chunk('LIST', [1, 2]))],
  ['Missing odd-chunk padding.', file(chunk('data', [1]).slice(0, -1))],
  ['Chunk nesting limit exceeded.', file(nested(65))],
  ['Chunk count limit exceeded.', file(manyChunks(100_001))],
])('a damaged or hostile file is refused: %s', (reason, bytes) => {
  expect(() => openAepContainer(bytes)).toThrow(new Error(`After Effects: ${reason}`));
});
