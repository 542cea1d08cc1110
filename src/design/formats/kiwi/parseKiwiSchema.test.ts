/*
 * Checks the way from text to a schema and on to its binary form and back, and the errors on that
 * way. Faults in a text must be reported with their message and the exact line and column. The
 * last test writes a binary schema by hand, because the parser would refuse such a type.
 */
import { expect, test } from 'vitest';
import { ByteBuffer } from './ByteBuffer';
import { decodeKiwiBinarySchema, encodeKiwiBinarySchema } from './binarySchema';
import { parseKiwiSchema } from './parseKiwiSchema';
import { checkKiwiSchemaUniqueness } from './verifyKiwiSchema';

const text = `
package shapes; // what people draw
enum Kind { SQUARE = 0; STAR = 5; }
struct Point { float x; float y; }
message Shape {
  Kind kind = 1;
  Point[] points = 3;
  Shape[] children = 2;
  string old = 4 [deprecated];
}`;

test('a schema is the same after it went through its binary form', () => {
  const { package: name, definitions } = parseKiwiSchema(text);
  expect(name).toBe('shapes');
  expect(definitions[2].fields[1]).toMatchObject({
    name: 'points',
    type: 'Point',
    isArray: true,
    value: 3,
    line: 7,
    column: 11,
  });
  // The binary form has no room for positions or deprecation, so the expected schema has them
  // reset, that of the field old included.
  const withoutPlaces = definitions.map((definition) => ({
    ...definition,
    line: 0,
    column: 0,
    fields: definition.fields.map((field) => ({ ...field, line: 0, column: 0, isDeprecated: false })),
  }));
  expect(decodeKiwiBinarySchema(encodeKiwiBinarySchema({ definitions }))).toEqual({ definitions: withoutPlaces });
});

// Positions are those of the offending token, or of the name where the definition or field itself
// is at fault. In the last case the text has 8 characters, and its end is reported at column 9.
test.each([
  ['enum A { X = 01; }', 'Invalid integer "01"', 1, 14],
  ['struct S {\n int a = 1; }', 'Expected ";" but found "="', 2, 8],
  ['enum E { A = 1 [deprecated]; }', 'Cannot deprecate this field', 1, 16],
  ['message M { uint a = 1; uint b = 1; }', 'The id for field "b" is used twice', 1, 30],
  ['message M { uint a = 0; }', 'The id for field "a" must be positive', 1, 18],
  ['message M { Other a = 1; }', 'The type "Other" is not defined for field "a"', 1, 19],
  ['struct A { B b; } struct B { A a; }', 'Recursive nesting of "A" is not allowed', 1, 8],
  ['enum int {}', 'The type "int" is defined twice', 1, 6],
  ['enum ByteBuffer {}', 'The type name "ByteBuffer" is reserved', 1, 6],
  ['constructor A {}', 'Unexpected token "constructor"', 1, 1],
  ['enum A { B ~ 1; }', 'Syntax error "~"', 1, 12],
  ['enum A {', 'Expected identifier but found ""', 1, 9],
])('%j is refused where the fault stands', (text, message, line, column) => {
  expect(() => parseKiwiSchema(text)).toThrow(expect.objectContaining({ message, line, column }));
});

// A list can be empty, so such a struct can end, unlike A and B above, which hold each other
// directly.
test('a struct may hold a list of itself', () => {
  expect(parseKiwiSchema('struct A { A[] list; }').definitions).toHaveLength(1);
});

// The fields called x have the ids 1 and 2, so only their name clashes.
test.each([
  ['enum A { X = 1; Y = 1; }', 'The enum value 1 is used twice in "A"'],
  ['message A { int x = 1; int x = 2; }', 'The field "x" is defined twice in "A"'],
])('our own schema may not say %j', (text, message) => {
  expect(() => checkKiwiSchemaUniqueness(parseKiwiSchema(text))).toThrow(message);
});

test('a type that a file neither defines nor knows is refused', () => {
  const buffer = new ByteBuffer();
  buffer.writeVarUint(1);
  buffer.writeString('S');
  // Kind 1 is a struct, and the second 1 is the number of its fields.
  for (const byte of [1, 1]) buffer.writeByte(byte);
  buffer.writeString('field');
  // Native types go from -1 to -8, so this is the first number past them.
  buffer.writeVarInt(-9);
  for (const byte of [0, 1]) buffer.writeByte(byte);
  expect(() => decodeKiwiBinarySchema(buffer.toUint8Array())).toThrow('Invalid type -9');
});
