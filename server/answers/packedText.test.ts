import { gunzipSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { joinPacked, packText, unpackText } from './packedText';

const project = JSON.stringify({ title: 'Звезда ⭐', points: Array.from({ length: 20_000 }, (_, k) => Math.sin(k)) });

test.each<[string, (string | Buffer)[]]>([
  ['nothing', []],
  ['an empty text', ['', await packText('')]],
  ['plain and packed texts', ['{"a":', await packText(project), ',"b":', await packText('{"ключ":1}'), '}']],
  ['the same text many times', Array(40).fill(await packText(project))],
])('%s make one gzip file that passes its own check', (_, pieces) => {
  const text = pieces.map((piece) => (typeof piece === 'string' ? piece : unpackText(piece))).join('');
  expect(gunzipSync(Buffer.concat([...joinPacked(pieces)])).toString()).toBe(text);
});
