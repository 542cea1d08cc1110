/*
 * Guards the list of shaping inputs against forgotten fields: a proxy notes each field that is
 * read, and exactly two overridable ones may stay unread.
 */
import { expect, test } from 'vitest';
import { createDesignNode, TEXT_OVERRIDE_FIELDS } from '#design/scene';
import { shapingInputs } from './shapingInputs';

test('a text is set anew when any of its own fields changes but its name, and its place in the box', () => {
  const read = new Set<string | symbol>();
  const node = createDesignNode(() => '', 'TEXT');
  // `add` returns the set, which is truthy, so the real value follows.
  shapingInputs(new Proxy(node, { get: (_, field) => read.add(field) && Reflect.get(node, field) }));
  expect(TEXT_OVERRIDE_FIELDS.filter((field) => !read.has(field))).toEqual(['name', 'textAlignVertical']);
});
