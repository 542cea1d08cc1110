/*
 * Checks how names and texts are cut from raw bytes.
 */
import { expect, test } from 'vitest';
import { decodeAepText, readAepDisplayName } from './decodeAepText';

const bytes = (text: string) => new TextEncoder().encode(text);

// A length of 3 cuts "Boxes" to "Box"; 99 exceeds the data, which is then read whole up to its
// first zero.
test.each([
  ['a text alone', 'Круг', 'Круг'],
  ['a record with its length', 'Utf8\0\0\0\x03Boxes', 'Box'],
  ['a record that claims more than there is', 'Utf8\0\0\0\x63Boxes', 'Utf8'],
])('a name is read from %s', (_, data, name) => {
  expect(readAepDisplayName({ tag: 'tdsn', data: bytes(data), children: [] })).toBe(name);
});

// Exactly 65,536 characters pass; one more throws.
test('a text ends with its first zero, and only then counts as too long', () => {
  const longest = `${'a'.repeat(65_536)}\0${'b'.repeat(100)}`;
  expect(decodeAepText(bytes(longest))).toHaveLength(65_536);
  expect(() => decodeAepText(bytes(`a${longest}`))).toThrow('Text field is too large.');
});
