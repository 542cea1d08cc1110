/*
 * Translates each selector's `:has()` into attributes, marks the page and expects both forms to
 * find the same elements in the same order, on a full page and again after its content is
 * replaced.
 */
import { expect, test } from 'vitest';
import { HasConditions } from './HasConditions';

test.each([
  'div:has(b)',
  'u:has(> b)',
  'div:has(> p b)',
  'p:has(+ p)',
  'p:has(~ p > b, i)',
  'div:has(> p + p)',
  'section > :not(:has(:checked))',
  'p:has(:not(b, i))',
  'div:has([title="a b"]) > p:has(i)',
])('styles that ask for "%s" find the same elements by attributes', (selector) => {
  document.body.innerHTML = `<section><div title="1"><p title="a b"><b>1</b></p><p><i>2</i></p></div><div><p><u><b>3</b></u></p></div>
    <div><input type="checkbox" checked></div><p></p></section>`;
  const conditions = new HasConditions();
  const translated = conditions.translate(selector);
  conditions.mark();
  const expected = [...document.querySelectorAll(selector)];
  // Two empty lists would be equal as well.
  expect(expected.length).toBeGreaterThan(0);
  expect([...document.querySelectorAll(translated)]).toEqual(expected);
  document.body.innerHTML = '<section><div></div></section>';
  // Now `section > :not(:has(:checked))` finds the empty div, and the others find nothing.
  conditions.mark();
  expect([...document.querySelectorAll(translated)]).toEqual([...document.querySelectorAll(selector)]);
});
