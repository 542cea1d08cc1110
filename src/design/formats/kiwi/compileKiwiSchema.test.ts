/*
 * Checks the compiled codec against bytes: what it writes, reads back, drops and refuses. One
 * parsed schema serves an eager codec and a lazy one that keeps two fields of Shape, so both can
 * read the same bytes. The last group builds its definitions by hand and so goes around the
 * parser's checks.
 */
import { describe, expect, test } from 'vitest';
import { bytesToHex } from '#design/scene';
import { compileKiwiSchema } from './compileKiwiSchema';
import type { KiwiSchema } from './KiwiSchema';
import { decodeWholeRecord } from './lazyRecords';
import { parseKiwiSchema } from './parseKiwiSchema';

const schema = parseKiwiSchema(`
  enum Kind { SQUARE = 0; STAR = 5; }
  struct Point { float x; float y; }
  struct Nothing {}
  message Shape {
    uint id = 1;
    string name = 2;
    Kind kind = 3;
    Kind[] kinds = 4;
    Point[] points = 5;
    byte[] picture = 6;
    int64 time = 7;
    Shape[] children = 8;
    Nothing[] nothings = 9;
    string old = 10 [deprecated];
  }`);
const { decodeShape, encodeShape, ...codec } = compileKiwiSchema(schema);

test('a record is the same after it went through its bytes', () => {
  // The time needs more than 32 bits, and the two children tell an empty list, which must come
  // back, from a missing one, which must stay missing.
  const shape = {
    id: 300,
    name: 'Étoile',
    kind: 'STAR',
    kinds: ['STAR', 'SQUARE'],
    points: [{ x: 1, y: -0.5 }],
    picture: Uint8Array.of(0, 255),
    time: 2n ** 40n,
    children: [{ id: 1, children: [] }, {}],
  };
  expect(decodeShape(encodeShape(shape))).toEqual(shape);
});

test('fields are written in the order of the schema and read in any', () => {
  // Id 1 comes first although the record names it last: 300 is ac 02, its low seven bits with the
  // continuation bit and then 2. After id 2 stand the length 2, the letters and a closing 0; the
  // last 00 ends the message.
  expect(bytesToHex(encodeShape({ name: 'hi', id: 300, unknown: 1, old: 'not written' }))).toBe(
    '01ac0202686900' + '00',
  );
  expect(decodeShape(Uint8Array.of(2, 104, 105, 0, 1, 0xac, 2, 0))).toEqual({ name: 'hi', id: 300 });
});

test('what the schema does not list and what it gave up is not read', () => {
  // Kind has only 0 and 5, so field 3 with 7 is dropped whole, and of the two entries of field 4
  // only the 5 is left. Field 10 holds the string "A". The id after them shows that the cursor
  // still stands right.
  const unlisted = [3, 7, 4, 2, 7, 5];
  const deprecated = [10, 65, 0];
  expect(decodeShape(Uint8Array.of(...unlisted, ...deprecated, 1, 9, 0))).toEqual({ kinds: ['STAR'], id: 9 });
});

// Both long lists claim 4294967295 entries. In field 8 the 0 makes one empty child and then the
// bytes run out; entries of field 9 take no bytes, so running out could never stop that list.
test.each([
  ['an unknown field', () => decodeShape(Uint8Array.of(11, 0)), 'Attempted to parse invalid message'],
  ['a list longer than its bytes', () => decodeShape(Uint8Array.of(8, 255, 255, 255, 255, 15, 0)), 'end of Kiwi data'],
  ['an endless list of nothing', () => decodeShape(Uint8Array.of(9, 255, 255, 255, 255, 15, 0)), 'invalid message'],
  ['a struct without a field', () => codec.encodePoint({ x: 1 }), 'Missing required field "y"'],
  ['an unlisted name', () => encodeShape({ kind: 'CIRCLE' }), 'Invalid value "CIRCLE" for enum "Kind"'],
])('%s is refused', (_, work, message) => {
  expect(work).toThrow(message);
});

describe('of a record that is read lazily', () => {
  const lazy = compileKiwiSchema(schema, { Shape: ['id', 'children'] });
  const child = { id: 2, name: 'child', children: [] };
  const shape = {
    id: 1,
    name: 'shape',
    kinds: ['STAR'],
    points: [{ x: 0, y: 2 }],
    picture: Uint8Array.of(1),
    time: -1n,
  };
  const bytes = encodeShape({ ...shape, children: [child] });

  test('only the kept fields are there at first, and all when they are asked for', () => {
    const record = lazy.decodeShape(bytes);
    expect(record).toEqual({ id: 1, children: [{ id: 2, children: [] }] });
    const whole = decodeWholeRecord(record);
    expect(whole).toEqual({ ...shape, children: [child] });
    expect(record).not.toHaveProperty('name');
    // A child that was read with the whole is complete and has no source to read again, a spread
    // copy loses the source, and the eager codec never sets one.
    const [readWithWhole] = (whole?.children ?? []) as object[];
    expect([{ ...record }, readWithWhole, decodeShape(bytes)].map(decodeWholeRecord)).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
  });

  test('damage that reading whole meets leaves the next records lazy', () => {
    const damaged = encodeShape({ id: 1, name: 'damaged' });
    const record = lazy.decodeShape(damaged);
    // Byte 2 is the id of the name, after id 1 and its value. It changes only after the lazy read,
    // so the failure comes while the record is read whole; if that state outlived the error, the
    // next record would have its name.
    damaged[2] = 99;
    expect(() => decodeWholeRecord(record)).toThrow();
    expect(lazy.decodeShape(bytes)).not.toHaveProperty('name');
  });
});

describe('names from a file', () => {
  test.each([
    ['a definition twice', ['Shape', 'Shape']],
    ['a native type', ['int']],
    ['what the codec itself has', ['ByteBuffer', 'decodeShape', 'Shape']],
  ])('never mean two things: %s', (_, names) => {
    const definitions = names.map((name) => ({
      ...place,
      name,
      kind: name === 'Shape' ? 'MESSAGE' : 'ENUM',
      fields: [],
    }));
    expect(() => compileKiwiSchema({ definitions } as KiwiSchema)).toThrow('Повреждённая схема .fig.');
  });

  test('change no object but their own', () => {
    const field = { ...place, type: 'Evil', isArray: false, isDeprecated: false };
    const fields = [
      { ...field, name: '__proto__', value: 1 },
      { ...field, name: 'x', type: 'uint', value: 2 },
    ];
    const { decodeEvil } = compileKiwiSchema({ definitions: [{ ...place, name: 'Evil', kind: 'MESSAGE', fields }] });
    // Field 1 holds an inner Evil whose x is 7. Were it assigned to the record as `__proto__`, it
    // would become the prototype and record.x would give 7.
    const record = decodeEvil(Uint8Array.of(1, 2, 7, 0, 0));
    expect([record.x, Object.getPrototypeOf(record)]).toEqual([undefined, Object.prototype]);
  });

  // The tests use this only when they run, by which time the describe body has set it.
  const place = { line: 0, column: 0 };
});
