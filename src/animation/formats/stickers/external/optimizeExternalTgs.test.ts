/*
 * Packs small hand-written Lottie documents and sends them through `optimizeExternalTgs`, to see
 * what it drops, what it must keep and which files it refuses. The last table tests
 * `compactLottie` directly, as its key rules are hard to see in a packed file.
 */
import { gunzipSync, gzipSync, strFromU8, strToU8 } from 'fflate';
import { expect, test } from 'vitest';
import { compactLottie } from '../compactLottie';
import { optimizeExternalTgs } from './optimizeExternalTgs';

/**
 * The name and the six decimals are there to be lost: the first test expects 0.123 and no `nm`.
 */
const square = { ty: 'sh', nm: 'Path 1', ks: { a: 0, k: { v: [[0.123456, 1]], i: [[0, 0]], o: [[0, 0]], c: true } } };
const layer = { ty: 4, nm: 'Shape', ks: {}, shapes: [square], ip: 0, op: 180 };
const animation = { v: '5.5.2', fr: 60, ip: 0, op: 180, w: 512, h: 512, assets: [], layers: [layer] };

function pack(document: unknown): Uint8Array {
  return gzipSync(strToU8(JSON.stringify(document)), { level: 1 });
}

test('a sticker from elsewhere loses names and needless decimals, and gets the mark that Telegram looks for', async () => {
  const { bytes, report } = await optimizeExternalTgs(pack(animation));
  const text = strFromU8(gunzipSync(bytes));
  expect(text).toMatch(/^\{"tgs":1,.*\[0\.123,1\]/);
  expect(text).not.toContain('nm');
  expect(report).toMatchObject({ valid: true, width: 512, fps: 60, duration: 3, byteSize: bytes.length });

  // A second run must find nothing left to do: the same bytes, and nothing saved.
  const again = await optimizeExternalTgs(bytes);
  expect(again.bytes).toEqual(bytes);
  expect(again.report.savedPercent).toBe(0);
});

test('a sticker from elsewhere keeps its colours, though players cut off what is left of a level', async () => {
  // Every level of an 8-bit channel once, since rounding harms only some. 7 / 255 is 0.02745;
  // rounded to 0.027 it gives 6.885 when multiplied by 255, which a player cuts to 6.
  const levels = Array.from({ length: 256 }, (_, level) => [level / 255, 0, 1, 1]);
  const keys = levels.map((s, t) => ({ t, s, i: { x: [0.5], y: [1] }, o: { x: [0.5], y: [0] } }));
  const shapes = [square, { ty: 'fl', c: { a: 1, k: keys }, o: { a: 0, k: 100 } }];
  const { bytes } = await optimizeExternalTgs(pack({ ...animation, layers: [{ ...layer, shapes }] }));
  const [, fill] = JSON.parse(strFromU8(gunzipSync(bytes))).layers[0].shapes;
  expect(fill.c.k.map(({ s }: { s: number[] }) => Math.floor(s[0] * 255))).toEqual(levels.map((_, level) => level));
});

test('a sticker from elsewhere that is too large gets fewer decimals, until it fits', async () => {
  // Irregular coordinates, which gzip can hardly shorten, so that only fewer decimals bring the
  // file below the limit.
  const v = Array.from({ length: 12_000 }, (_, k) => [Math.sin(k * k) * 200, Math.cos(k * k) * 200]);
  const drawing = { ...square, ks: { a: 0, k: { v, i: v.map(() => [0, 0]), o: v.map(() => [0, 0]), c: true } } };
  const { bytes } = await optimizeExternalTgs(pack({ ...animation, layers: [{ ...layer, shapes: [drawing] }] }));
  expect(bytes.length).toBeLessThanOrEqual(65_536);
});

/**
 * Two stops of four numbers each, an offset and a colour, with no opacities after them. The ends
 * `s` and `e` have no `a`, which counts as not animated.
 */
const gradient = {
  ty: 'gf',
  t: 1,
  g: { p: 2, k: { a: 0, k: [0, 1, 0, 0, 1, 0, 0, 1] } },
  s: { k: [0, 0] },
  e: { k: [9, 0] },
};

test.each<[string, object, string | undefined]>([
  ['a gradient', { shapes: [gradient] }, undefined],
  [
    'a gradient of falling offsets',
    { shapes: [{ ...gradient, g: { p: 2, k: { a: 0, k: [1, 1, 0, 0, 0, 0, 0, 1] } } }] },
    'Invalid Lottie gradient',
  ],
  ['a gradient stroke', { shapes: [{ ty: 'gs' }] }, 'Unsupported Telegram shape feature: gs.'],
  ['a matte', { tt: 1 }, 'Unsupported effects, masks, mattes'],
  ['a text', { ty: 5 }, 'Unsupported image, text, solid'],
  ['an expression', { ks: { o: { a: 0, k: 1, x: 'wiggle()' } } }, 'Expressions or image assets'],
  ['a missing composition', { ty: 0, refId: 'gone' }, 'Expressions or image assets'],
])('a sticker with %s', async (_, fields, fault) => {
  // `fields` are spread over the valid layer, so each case differs from an accepted sticker in one
  // respect.
  const optimized = optimizeExternalTgs(pack({ ...animation, layers: [{ ...layer, ...fields }] }));
  if (fault) await expect(optimized).rejects.toThrow(fault);
  else expect((await optimized).report.valid).toBe(true);
});

const packed = pack(animation);

// The changed byte lies in the CRC-32 of the gzip trailer, which takes up the bytes from 8 to 5
// before the end, so the data still unpacks and only the checksum disagrees. The slow file ends at
// frame 90, which is 3 seconds at 30 fps, so that its speed alone is wrong.
test.each<[string, Uint8Array, string]>([
  ['that is none', strToU8('{"layers": [], "w": 512}'), 'Choose a valid gzip-compressed .tgs file'],
  ['cut in half', packed.slice(0, packed.length / 2), 'TGS'],
  [
    'with a changed byte',
    packed.map((byte, k) => (k === packed.length - 6 ? byte ^ 1 : byte)),
    'checksum verification failed',
  ],
  ['of two archives', new Uint8Array([...packed, ...packed]), 'Multi-member gzip archives are unsupported.'],
  ['of another size', pack({ ...animation, w: 600 }), 'Добавьте этот файл в новую анимацию'],
  ['that is too slow', pack({ ...animation, fr: 30, op: 90 }), 'Добавьте этот файл в новую анимацию'],
  ['that is too long', pack({ ...animation, op: 181 }), 'Добавьте этот файл в новую анимацию'],
  ['that holds null', pack(null), 'TGS does not contain valid animation JSON.'],
  ['that holds a text', gzipSync(strToU8('a bouncing star')), 'TGS does not contain valid animation JSON.'],
])('a file %s is refused', async (_, bytes, fault) => {
  await expect(optimizeExternalTgs(bytes)).rejects.toThrow(fault);
});

// A last key without `s` makes `compactLottie` leave the whole property alone. In the jump, the
// first key ends at 6 and the next begins at 7; without its `e` the way would lead to 7, and the
// jump would be gone.
test.each([
  [
    'keys that change nothing',
    [
      { t: 0, s: [5], e: [5] },
      { t: 9, s: [5] },
    ],
    { a: 0, k: 5 },
  ],
  [
    'a last key without a value',
    [{ t: 0, s: [5], e: [5] }, { t: 9 }],
    { a: 1, k: [{ t: 0, s: [5], e: [5] }, { t: 9 }] },
  ],
  [
    'ends that the next key has too',
    [
      { t: 0, s: [5], e: [6] },
      { t: 9, s: [6] },
    ],
    {
      a: 1,
      k: [
        { t: 0, s: [5] },
        { t: 9, s: [6] },
      ],
    },
  ],
  [
    'a jump',
    [
      { t: 0, s: [5], e: [6] },
      { t: 9, s: [7] },
    ],
    {
      a: 1,
      k: [
        { t: 0, s: [5], e: [6] },
        { t: 9, s: [7] },
      ],
    },
  ],
])('%s are made compact without a change', (_, k, compact) => {
  expect(compactLottie({ a: 1, k })).toEqual(compact);
});
