/*
 * Checks two helpers of the UI kit on their own: the one that resolves a tree of components into
 * plain tags, and the lookup of kit parts by role. The trees are handmade objects, so no rendering
 * library is involved.
 */
import { expect, test } from 'vitest';
import { resolveJSXElementTree } from './resolveJSXElementTree';
import { findUiKitPart } from './uiKitPartRoles';

/**
 * The children sit inside `props` and not beside them, which marks the element as not yet
 * resolved.
 */
const element = (type: unknown, ...children: unknown[]) => ({ type, props: { id: 1, children } });

test('components are called until only tags are left', () => {
  const nothing = () => null;
  const pair = () => element('', 'x', element('b'));
  expect(resolveJSXElementTree(element('a', 'a', 1, null, ['b'], element(nothing), element(pair)))).toEqual({
    type: 'a',
    props: { id: 1 },
    children: ['a', '1', 'b', 'x', { type: 'b', props: { id: 1 }, children: [] }],
  });
  // An element with its own `children` array counts as finished and comes back as the same object,
  // so the children in its `props` are never read.
  const resolved = { type: 'a', props: { children: ['kept'] }, children: [] };
  expect(resolveJSXElementTree(resolved)).toBe(resolved);
});

test('a tree that never ends is refused', () => {
  // Each component call goes one level deeper. A chain of 100 ends at depth 100, which is still
  // allowed, and one more call crosses the limit.
  const chain = (length: number): unknown => element(length ? () => chain(length - 1) : 'a');
  expect(resolveJSXElementTree(chain(100))?.type).toBe('a');
  expect(() => resolveJSXElementTree(chain(101))).toThrow('Component resolution depth exceeded');
});

test('parts of the UI kit are found by what they do', () => {
  const tabsRepeating = (container: string) =>
    findUiKitPart('Tabs', (role) => role.role === 'repeat' && role.container === container);
  expect([tabsRepeating('panels'), tabsRepeating('list')]).toEqual(['Tabs.Content', 'Tabs.Trigger']);
  // "constructor" exists on every plain object by inheritance, so it proves that the lookup
  // accepts own keys alone.
  expect([findUiKitPart('Unknown', () => true), findUiKitPart('constructor', () => true)]).toEqual([
    undefined,
    undefined,
  ]);
});
