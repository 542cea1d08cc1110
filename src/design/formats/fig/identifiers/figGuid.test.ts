/*
 * Checks how the text of an id becomes two numbers, and which pair counts as no reference.
 */
import { expect, test } from 'vitest';
import { guidToString, isNullGuid, NULL_FIG_GUID, parseGuid } from './figGuid';

test.each([
  ['1:23', 1, 23],
  ['VariableID:1:23', 1, 23],
  ['VariableCollectionId:1:23', 1, 23],
  ['1:23:4', 1, 23],
  [' 7a:-2', 7, -2],
  ['12', 12, Number.NaN],
])('%j names the session %s and the object %s', (text, sessionID, localID) => {
  // `toEqual` takes NaN as equal to NaN, which the row '12' needs. ' 7a:-2' misses the pattern and
  // is split at the colon, where `parseInt` skips the blank and stops at the letter.
  expect(parseGuid(text)).toEqual({ sessionID, localID });
});

test('only a reference to nothing is null', () => {
  expect(isNullGuid(NULL_FIG_GUID)).toBe(true);
  // One matching half isn't enough.
  expect(isNullGuid({ sessionID: 4294967295, localID: 0 })).toBe(false);
  expect(guidToString({ sessionID: 1, localID: 23 })).toBe('1:23');
});
