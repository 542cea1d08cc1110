/*
 * Checks that styles stay with their letters when a text is written anew in a plain field. Each
 * case feeds one or more states of the field to `rewrite`, which hands them to a single rewriting
 * in order, and then looks at the runs or paragraphs that came out. Later steps build on earlier
 * ones, so a case can delete a word and bring it back.
 */
import { expect, test } from 'vitest';
import type { StyleRun } from '#design/scene';
import { createRewriting } from './createRewriting';

const bold = (start: number, length: number): StyleRun => ({ start, length, style: { fontWeight: 700 } });

// The caret settles what the letters alone leave open: in "ooo" any of the three could be the new
// one, but with the caret at 2 it is the one at 1, so the bold letter moves from 1 to 2. The two
// emoji share their first UTF-16 half, yet the run has to keep covering both halves.
test.each([
  ['a word before a bold one', 'one two', bold(4, 3), 'three| two', bold(6, 3)],
  ['the bold word', 'one two', bold(4, 3), 'one five|', bold(4, 4)],
  ['a text that is bold throughout', 'one', bold(0, 3), 'fünf|', bold(0, 4)],
  ['the only bold letter', 'a b', bold(2, 1), 'a c|', bold(2, 1)],
  ['the end of a text', 'one two', bold(0, 3), 'one|', bold(0, 3)],
  ['one half of a pair', 'a😀', bold(1, 2), 'a😁|', bold(1, 2)],
  ['one letter more before the same bold one', 'oo', bold(1, 1), 'oo|o', bold(2, 1)],
])('%s is written anew', (_, text, styleRun, typed, expected) => {
  expect(rewrite({ text, styleRuns: [styleRun] }, typed).styleRuns).toEqual([expected]);
});

// In the third case the text from before the deletion is found again by its letters, though "!"
// was typed in between.
test.each([
  ['corrections on both sides of a bold word', 'Big sale todya', ['Bigger| sale todya', 'Bigger sale today|'], 'sale'],
  [
    'a bold word that is deleted, and written anew',
    'Big sale now',
    ['Big | now', 'Big o| now', 'Big offer| now'],
    'offer',
  ],
  ['a deleted word that comes back', 'Big sale now', ['Big | now', 'Big | now!', 'Big sale| now'], 'sale'],
  ['all that was deleted, and comes back', 'Big sale now', ['|', 'Big sale now|'], 'sale'],
])('%s: the word stays the only bold one', (_, text, steps, word) => {
  const styleRuns = [bold(4, 4)];
  const written = rewrite({ text, styleRuns }, ...steps);
  expect(written.styleRuns.map(({ start, length }) => written.text.slice(start, start + length))).toEqual([word]);
});

test('a new line below the last item of a list is one more, and the line behind it stays plain', () => {
  const textParagraphs = [{ listType: 'UNORDERED', indentation: 1 } as const];
  const written = rewrite({ text: 'one\nplain', styleRuns: [], textParagraphs }, 'one\n|\nplain', 'one\ntwo|\nplain');
  expect(written.textParagraphs).toEqual([textParagraphs[0], textParagraphs[0]]);
});

/** The bar is the caret. */
function rewrite(text: Partial<Parameters<typeof createRewriting>[0]>, ...steps: string[]) {
  const rewriting = createRewriting({ text: '', styleRuns: [], textParagraphs: [], ...text });
  // The bar's index is the caret once the bar is gone: "three| two" becomes "three two" with the
  // caret at 5.
  for (const step of steps) rewriting.type(step.replace('|', ''), step.indexOf('|'));
  return rewriting.written;
}
