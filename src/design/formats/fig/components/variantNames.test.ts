/*
 * Checks that parsing trims spaces, skips parts without an equals sign, splits at the first one,
 * and survives formatting.
 */
import { expect, test } from 'vitest';
import { formatVariantName, parseVariantName } from './variantNames';

test.each([
  ['Size=Large, State = Hover ,bad, Label=a=b', { Size: 'Large', State: 'Hover', Label: 'a=b' }],
  ['Button', {}],
])('the name %j says %o', (name, properties) => {
  expect(parseVariantName(name)).toEqual(properties);
  expect(parseVariantName(formatVariantName(properties))).toEqual(properties);
});
