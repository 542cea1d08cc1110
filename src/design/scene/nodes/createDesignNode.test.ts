/*
 * Checks what a new node starts with for its type, that nodes don't share their field values, and
 * that given fields win over defaults. The last test covers reading stored instance overrides,
 * where malformed entries are dropped without failing the rest.
 */
import { expect, test } from 'vitest';
import { parseInstanceOverrides } from '../components/parseInstanceOverrides';
import { createDesignNode } from './createDesignNode';
import { type DesignNodeType, designNodeTypes } from './DesignNodeType';

test.each<[DesignNodeType, object]>([
  [
    'TEXT',
    {
      name: 'Text',
      strokeAlign: 'OUTSIDE',
      fills: [{ type: 'SOLID', color: { r: 0, g: 0, b: 0, a: 1 }, opacity: 1, visible: true }],
    },
  ],
  ['VECTOR', { name: 'Vector', strokeAlign: 'CENTER', fills: [] }],
  ['LINE', { name: 'Line', strokeAlign: 'CENTER', fills: [] }],
  ['BOOLEAN_OPERATION', { name: 'Boolean_operation', strokeAlign: 'INSIDE', fills: [] }],
])('a new %s starts as users expect it', (type, fields) => {
  expect(createDesignNode(() => 'a', type)).toMatchObject({ id: 'a', type, parentId: null, width: 100, ...fields });
});

// Only the field values themselves are compared, so the colour inside a text's fills isn't looked
// at.
test('two nodes share no list, map or record, apart from the black that never changes', () => {
  for (const type of designNodeTypes) {
    const values = new Set(Object.values(createDesignNode(() => '', type)).filter(isObject));
    expect(Object.values(createDesignNode(() => '', type)).filter((value) => values.has(value))).toEqual([]);
  }
});

test('a given id wins, and the generator is asked all the same', () => {
  const ids = ['a', 'b'];
  expect(createDesignNode(() => ids.shift() ?? '', 'FRAME', { id: 'own', name: 'Card' })).toMatchObject({
    id: 'own',
    name: 'Card',
  });
  // One call took "a" although the id was given, which leaves "b".
  expect(ids).toEqual(['b']);
});

test('stored overrides are read without what is no pair or has no value', () => {
  const { self, descendants } = parseInstanceOverrides({
    self: [
      ['fills', { defined: true, value: true }],
      ['name', { defined: false }],
      ['text', { defined: true }],
      ['x'],
      [1, {}],
      ['y', {}],
    ],
    descendants: [['1:2', [['text', { defined: true, value: 'Hi' }]]], 'no'],
  });
  // "name" is kept with undefined, as its entry says `defined: false`. "text" claims a value but
  // has none, "x" lacks its second half, 1 is no field name, and "y" doesn't say whether it is
  // defined, so these four are dropped.
  expect([...self]).toEqual([
    ['fills', true],
    ['name', undefined],
  ]);
  expect([...descendants].map(([id, fields]) => [id, ...fields])).toEqual([['1:2', ['text', 'Hi']]]);
  // Input of the wrong kind gives empty overrides instead of an error.
  expect(parseInstanceOverrides('no').self.size).toBe(0);
});

function isObject(value: unknown): boolean {
  return typeof value === 'object' && value !== null;
}
