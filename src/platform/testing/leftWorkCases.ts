/** What the device may have heard of by the time a page finds the last edits of one that ended. */
export type BeforeLeftWork = 'save' | 'edit elsewhere' | 'backup' | 'deletion';

/**
 * For all that people edit: a page ends with the edit "own", which was made after "first". Afterwards the device has these edits, each once, and everything
 * in one piece. That holds whatever the clocks say.
 */
export const leftWorkCases: readonly [about: string, before: readonly BeforeLeftWork[], edits: readonly string[]][] = [
  ['the state that they were made from', [], ['first', 'own']],
  ['a save that was on its way when the page ended', ['save'], ['first', 'own']],
  ['edits of another window', ['edit elsewhere'], ['first', 'other', 'own']],
  [
    'a save that was on its way, and then edits of another window',
    ['save', 'edit elsewhere'],
    ['first', 'other', 'own'],
  ],
  ['an earlier state, which came back from a backup', ['backup'], ['own']],
  ['nothing, since it was deleted', ['deletion'], []],
];
