/*
 * Draws the same shapes with and without each effect at its default values, and collects the types
 * that leave the picture nearly unchanged.
 */
import { expect, test } from 'vitest';
import { drawWithEffects } from '../testing/drawWithEffects';
import { EffectCatalog } from './EffectCatalog';

const drawing = `
  <rect x="-50" y="-50" width="100" height="100" rx="16" fill="#5568ff"/>
  <circle cx="14" cy="14" r="21" fill="#ffe9b0"/>
  <path d="M-35-35h28v42z" fill="#7a4a52"/>`;

test('every effect shows as soon as it is added', async () => {
  const plain = await drawWithEffects(drawing, []);
  const unseen: string[] = [];
  for (const { type } of EffectCatalog) {
    const { data } = await drawWithEffects(drawing, [[type]]);
    // Differences up to 4 don't count, and fewer than 100 larger ones mean unseen.
    const changed = plain.data.filter((value, k) => Math.abs(value - data[k]) > 4);
    if (changed.length < 100) unseen.push(type);
  }
  expect(unseen).toEqual([]);
});
