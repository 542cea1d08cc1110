import { expect, test } from 'vitest';
import type { Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { pngOfSize } from '../testing/pngOfSize';
import { paintsTooMuch } from './paintsTooMuch';

const empty = createProject();
const { width, height } = empty;
const layers = (count: number, fieldsOf: (k: number) => Partial<Layer>) =>
  Array.from({ length: count }, (_, k) => createLayer('rectangle', empty, { width, height, ...fieldsOf(k) }));
const photo = (k: number) => ({ image: { source: pngOfSize(2048, 2048, k), width: 2048, height: 2048 } });
const scribble = Array.from({ length: 100 }, (_, k) => ({ x: k % 2 ? -200 : 200, y: 4 * k - 200 }));

test.each<[string, Layer[], boolean]>([
  ['200 areas as large as the canvas', layers(200, () => ({})), false],
  ['a photo on every layer, always the same', layers(200, () => photo(0)), false],
  ['ten photos', layers(10, photo), false],
  ['fifty photos', layers(50, photo), true],
  [
    'fifty photos, one after another',
    layers(50, (k) => ({ ...photo(k), inPoint: k / 20, outPoint: (k + 1) / 20 })),
    false,
  ],
  ['a few scribbles', layers(5, () => ({ kind: 'path', points: scribble, strokeWidth: 30, stroke: '#000' })), false],
  [
    '190 wide scribbles',
    layers(190, () => ({ kind: 'path', points: scribble, strokeWidth: 30, stroke: '#000' })),
    true,
  ],
])('%s', (_, shown, isTooMuch) => expect(paintsTooMuch({ ...empty, layers: shown })).toBe(isTooMuch));
