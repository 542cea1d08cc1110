/*
 * Holds the scan in `isTooIntricate` to both sides of its limits: nesting, number of values, and
 * number of different key orders. The texts are built by repetition, so that each goes over one
 * limit at most, and the largest operation that pages accept has to pass as well.
 */
import { expect, test } from 'vitest';
import { checkJsonBudget, sharedLimits } from '#collaboration/document';
import { isTooIntricate } from './isTooIntricate';

const nested = (levels: number, inner = '') => '['.repeat(levels) + inner + ']'.repeat(levels);

const times = (count: number, part: (k: number) => string) => Array.from({ length: count }, (_, k) => part(k)).join();

/** A record with a hundred fields, which come in the same order as those of no other. */
const unlikeOthers = (k: number) => `{${times(100, (field) => `"${(k + field * 7) % 900}":1`)}}`;

/**
 * The bracket in the name would leave one more level open with every layer if texts weren't
 * skipped.
 */
const layer = '{"id":"a","name":"[","visible":true,"tracks":{"x":[{"id":"b","time":0}]}}';

// In the last case each of the 700 records begins with another name, so no two share a branch: 700
// times 100 fields make 70,000 shapes out of only 900 names.
test.each([
  ['the deepest project', nested(200), false],
  ['one that is deeper', nested(220), true],
  ['brackets that are text', `["${'['.repeat(500)}\\"${'{'.repeat(500)}"]`, false],
  ['depth behind a text that ends with a backslash', `["\\\\",${nested(220)}]`, true],
  ['many values side by side', `[${'1,'.repeat(1_100_000)}1]`, true],
  ['many empty records', `[${'{},'.repeat(1_100_000)}{}]`, true],
  ['as many layers as nobody has', `[${times(50_000, () => layer)}]`, false],
  ['a record with a field for each of all keys', `{${times(40_000, (k) => `"${k}":1`)}}`, false],
  ['one with more', `{${times(60_000, (k) => `"${k}":1`)}}`, true],
  ['few names, but in ever new orders', `[${times(700, unlikeOthers)}]`, true],
])('%s', (_, json, isRefused) => expect(isTooIntricate(json)).toBe(isRefused));

// A list of `values - 1` numbers counts one for its bracket and `values - 2` for its commas, and
// the record around it adds two. That makes `values + 1`, which passes only because of the room
// left for wrapping.
test.each([
  ['points', (values: number) => Array.from({ length: values / 5 - 1 }, () => ({ x: 1, y: 2 }))],
  ['numbers', (values: number) => Array.from({ length: values - 1 }, () => 1)],
  ['empty lists', (values: number) => Array.from({ length: values - 1 }, () => [])],
])('the largest step that a page may send the others gets through: %s', (_, step) => {
  const operation = step(sharedLimits.operation.values);
  checkJsonBudget(operation, sharedLimits.operation);
  expect(isTooIntricate(JSON.stringify({ type: 'operation', operation }), sharedLimits.operation.values)).toBe(false);
});
