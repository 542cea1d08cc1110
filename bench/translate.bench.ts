/*
 * Compares translating a few known texts over and over with finding the same texts in a plain map.
 */
import { translate } from '#platform';
import type { Comparison } from './Comparison';

const texts = ['Create animation', 'Settings', 'Community', 'Удалить', 'Создать копию'];
const lookUpTable = new Map(texts.map((text) => [text, { ru: text }]));

export default [
  {
    what: 'translate 100,000 known texts',
    run: () => repeat((text) => translate(text)),
    reference: { what: 'look each up in a map', run: () => repeat((text) => lookUpTable.get(text)?.ru) },
    goal: 5,
  },
] satisfies Comparison[];

function repeat(work: (text: string) => string | undefined): void {
  let length = 0;
  // Adding up the lengths uses each result, so the engine can't skip the work, and a missing text
  // counts as 0.
  for (let k = 0; k < 100_000; k++) length += work(texts[k % texts.length])?.length ?? 0;
  if (length === 0) throw new Error('Nothing was found.');
}
