/*
 * Checks that packed texts strung together by `joinPacked` unpack to the same text as the pieces
 * one by one, and that packing a large picture doesn't depend on how often the server's event loop
 * comes round.
 */
import { randomBytes } from 'node:crypto';
import { gunzipSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { joinPacked, packText, unpackText } from './packedText';

const project = JSON.stringify({ title: 'Звезда ⭐', points: Array.from({ length: 20_000 }, (_, k) => Math.sin(k)) });

/** Large pictures are packed apart, small ones with what lies around them. */
const withPictures = JSON.stringify({
  title: 'Фото ⭐',
  layers: [300_000, 9, 300_000].map((size) => ({
    source: `data:image/jpeg;base64,${randomBytes(size).toString('base64')}`,
  })),
});

test.each<[string, (string | Buffer)[]]>([
  ['nothing', []],
  ['an empty text', ['', await packText('')]],
  ['plain and packed texts', ['{"a":', await packText(project), ',"b":', await packText('{"ключ":1}'), '}']],
  ['texts with pictures', ['[', await packText(withPictures), ',', await packText(Buffer.from(withPictures)), ']']],
  ['the same text many times', Array(40).fill(await packText(project))],
])('%s make one gzip file that passes its own check', (_, pieces) => {
  const text = pieces.map((piece) => (typeof piece === 'string' ? piece : unpackText(piece))).join('');
  // `gunzipSync` throws if the checksum or the length at the end doesn't fit, so this also tests
  // how both are combined from those of the pieces.
  expect(gunzipSync(Buffer.concat([...joinPacked(pieces)])).toString()).toBe(text);
});

test('a picture is packed in one go, however busy the server is with others', async () => {
  const picture = `["data:image/jpeg;base64,${randomBytes(1_200_000).toString('base64')}"]`;
  let isPacked = false;
  void packText(picture).then(() => {
    isPacked = true;
  });
  let rounds = 0;
  while (!isPacked) {
    // Blocks the thread for 10 ms. The `setImmediate` below then lets the event loop go round, so
    // that Node's threads can report what they have finished.
    for (const end = performance.now() + 10; performance.now() < end; );
    rounds++;
    await new Promise((resolve) => setImmediate(resolve));
  }
  expect(rounds).toBeLessThan(20); // one after every 16 KB would be 75
});
