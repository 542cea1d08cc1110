/*
 * Pins down the three answers of `hasComeBy` with short made-up histories, no server needed.
 */
import { expect, test } from 'vitest';
import { hasComeBy } from './lostSince';

/** A project after operations that each have a letter for an id; only the last ones are remembered. */
const after = (operations: string, remembered = operations.length) => ({
  revision: operations.length,
  earlierOperationIds: [...operations].slice(-remembered, -1),
  ...(operations && { operationId: operations.slice(-1) }),
});

// The last row remembers only e and f, four revisions past "ab": 2 - 4 leaves no ids to compare,
// hence undefined.
test.each([
  ['is an earlier state of it', after('abcd'), after('ab'), true],
  ['is the same', after('ab'), after('ab'), true],
  ['is its beginning', after('ab'), after(''), true],
  ['came later', after('ab'), after('abc'), false],
  ['went another way', after('abcd'), after('ax'), false],
  ['had the same operation at the same place after others', after('abcd'), after('xbc'), false],
  ['is older than it remembers', after('abcdef', 2), after('ab'), undefined],
])('a project knows of a state that %s', (_, later, earlier, expected) => {
  // `toBe` keeps undefined apart from false, which a check for falsiness would mix up.
  expect(hasComeBy(later, earlier)).toBe(expected);
});
