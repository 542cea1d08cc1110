/*
 * Checks that syntax trees built in code or parsed from templates come out as exact source text.
 * Builders make the nodes, fill swaps names in a parsed template for other nodes, and the printers
 * turn the result into the text that is compared.
 */
import { expect, test } from 'vitest';
import { codeAst } from './codeAst';
import { jsxAst } from './jsxAst';
import type { SyntaxNode } from './SyntaxNode';

const { array, call, identifier, json, number, object, objectType, printExpression, string, stringUnionType } = codeAst;

// Keys are quoted only where they must be: 'data-id' is, $ref isn't. In json, NaN and undefined
// both become null. The long array would take 85 characters on one line, so it is broken up, while
// the object in it still fits on its own line.
test.each<[SyntaxNode, string]>([
  [number(-2.5), '-2.5'],
  [number(-0), '0'],
  [
    object([
      ['data-id', string("it's \\\n")],
      ['$ref', call('f', [number(1), array([])])],
    ]),
    `{ 'data-id': 'it\\'s \\\\\\n', $ref: f(1, []) }`,
  ],
  [json({ a: [1, Number.NaN, { b: undefined }], c: true }), '{ a: [1, null, { b: null }], c: true }'],
  [json(['a'.repeat(40), { b: 'b'.repeat(30) }]), `[\n  '${'a'.repeat(40)}',\n  { b: '${'b'.repeat(30)}' }\n]`],
  [stringUnionType(['a', 'b']), `'a' | 'b'`],
  [objectType([['a', stringUnionType(['x']), true]]), `{ a?: 'x' }`],
])('prints %#: %2$s', (node, text) => expect(printExpression(node)).toBe(text));

test('a number that none is is refused', () => {
  expect(() => number(Number.POSITIVE_INFINITY)).toThrow('Not a finite number: Infinity');
});

test('JSX keeps every character, and each element stands on its line', () => {
  const { attribute, container, element, fragment, inlineText, printJSX, stringValue, text } = jsxAst;
  const label = (content: SyntaxNode) => element('Text', [], [content], 0, true);
  // Bare, "<" and "{" would be read as syntax, so text puts such content into braces as a string,
  // and does the same for spaces at the ends. Quotes alone need no braces, and inlineText leaves
  // the spaces bare.
  const contents = [text(' padded '), text('a < b'), text('{"'), text('plain "text"'), inlineText(' padded ')];
  expect(contents.map((content) => printJSX(label(content)))).toEqual([
    '<Text>{" padded "}</Text>',
    '<Text>{"a < b"}</Text>',
    '<Text>{"{\\""}</Text>',
    '<Text>plain "text"</Text>',
    '<Text> padded </Text>',
  ]);
  const long = json([['x'.repeat(50), 'y'.repeat(50)]]);
  // JSX attributes know no backslash escapes, so a value with a double quote has to become a
  // string in braces.
  const inner = element('Tabs.List', [attribute('a', stringValue('"')), attribute('b', container(long))], [], 1);
  expect(printJSX(element('Tabs', [attribute('wrap', null)], [inner, fragment([], 1)], 0))).toBe(`<Tabs wrap>
  <Tabs.List a={"\\""} b={[
    [
      "${'x'.repeat(50)}",
      "${'y'.repeat(50)}"
    ]
  ]} />
  <></>
</Tabs>`);
});

test('a template takes copies of values, and drops the properties of omitted ones', async () => {
  // GONE stands once as a property's value and once as an argument, since only the property is
  // dropped: the argument keeps its name. A quoted key is filled like a bare one.
  const template = await codeAst.parseExpression('f({ a: VALUE, b: GONE, "KEY": 1 }, GONE, VALUE)');
  const filled = codeAst.fill(template, {
    VALUE: array([number(1)]),
    GONE: codeAst.OMIT,
    KEY: identifier('k'),
    f: null,
  });
  expect(printExpression(filled)).toBe('f({ a: [1], k: 1 }, GONE, [1])');
  const [first, second] = codeAst.children(filled, 'arguments').filter(({ type }) => type !== 'Identifier');
  // VALUE is used twice, and each place must get a node of its own.
  expect(codeAst.children(first, 'properties')[0].value).not.toBe(second);

  const declared = await codeAst.parseModule('const NAME: T = <a.b c="d">{...e}</a.b>;');
  const values = { NAME: identifier('card'), T: await codeAst.parseType('string | number[]') };
  expect(jsxAst.printModule(codeAst.fill(declared, values))).toBe(
    'const card: string | number[] = <a.b c="d">{...e}</a.b>;\n',
  );
  await expect(codeAst.parseExpression('')).rejects.toThrow(SyntaxError);
});
