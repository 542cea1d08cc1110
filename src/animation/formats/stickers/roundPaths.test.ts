/*
 * Checks that roundPaths keeps more decimals the larger a path is shown, be it through groups,
 * keys, parent layers or nested compositions. Each case holds one point and is rounded to one
 * decimal of a canvas pixel.
 */
import { expect, test } from 'vitest';
import { roundPaths } from './roundPaths';

/**
 * At 100% one decimal leaves 1.2. At 900% it is ceil(1 + 0.95) = 2 decimals, so 1.23; at 5000%,
 * ceil(1 + 1.7) = 3, so 1.235.
 */
const point = 1.23456;
const path = { ty: 'sh', ks: { a: 0, k: { v: [[point, 0]] } } };
/**
 * The other axis stays at 100, so the larger one must decide.
 */
const scaled = (percent: unknown) => ({ s: { a: 0, k: [percent, 100] } });
const shown = (refId: string, percent: number) => ({ ty: 0, refId, ks: scaled(percent) });

test.each<[string, object, number]>([
  ['as large as it is written', { layers: [{ shapes: [path] }] }, 1.2],
  ['larger within its group', { layers: [{ shapes: [{ ty: 'gr', it: [path, { ty: 'tr', ...scaled(900) }] }] }] }, 1.23],
  [
    'larger on one of its keys',
    {
      layers: [
        {
          ks: {
            s: {
              a: 1,
              k: [
                { t: 0, s: [100] },
                { t: 9, s: [-5000] },
              ],
            },
          },
          shapes: [path],
        },
      ],
    },
    1.235,
  ],
  [
    'larger with the layer that it follows',
    {
      layers: [
        { parent: 1, shapes: [path] },
        { ind: 1, ks: scaled(900) },
      ],
    },
    1.23,
  ],
  [
    'larger in one of two compositions around it',
    {
      layers: [shown('small', 100), shown('large', 300)],
      assets: [
        { id: 'drawing', layers: [{ shapes: [path] }] },
        { id: 'small', layers: [shown('drawing', 100)] },
        { id: 'large', layers: [shown('drawing', 300)] },
      ],
    },
    1.23,
  ],
  [
    'in a composition within itself',
    { layers: [{ shapes: [path] }, shown('a', 100)], assets: [{ id: 'a', layers: [shown('a', 200)] }] },
    1.2,
  ],
])('a path that is shown %s stays exact on the canvas', (_, document, rounded) => {
  const text = JSON.stringify(roundPaths({ ...document }, 1));
  // Comparing the whole text also proves that nothing but the point changes.
  expect(text).toBe(JSON.stringify(document).replace(`${point}`, `${rounded}`));
});
