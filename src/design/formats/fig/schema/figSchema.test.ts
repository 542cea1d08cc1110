/*
 * Holds the builtin schema against its binary form, against the source text of the record types
 * and against the codec compiled from it.
 */
import { expect, test, vi } from 'vitest';
import { decodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import { checkKiwiSchemaUniqueness } from '../../kiwi/verifyKiwiSchema';
import type * as Fig from './FigRecords';
import recordTypes from './FigRecords?raw';
import { builtinFigSchema, encodeBuiltinSchema } from './figSchema';

test('the schema of new files says nothing twice and survives its binary form', () => {
  const schema = builtinFigSchema();
  checkKiwiSchemaUniqueness(schema);
  // Positions in the source text are levelled to 0, because the binary form doesn't carry them.
  const shape = ({ definitions }: typeof schema) =>
    definitions.map(({ name, kind, fields }) => [
      name,
      kind,
      fields.map((field) => ({ ...field, line: 0, column: 0 })),
    ]);
  expect(shape(decodeKiwiBinarySchema(encodeBuiltinSchema()))).toEqual(shape(schema));
});

test('the types of records have the fields that the schema has', () => {
  for (const { name, kind, fields } of builtinFigSchema().definitions) {
    if (kind === 'ENUM') continue;
    // The space after the name keeps `Paint` from matching `PaintFilterMessage`. A type without an
    // interface leaves an empty body, so its missing fields fail the comparison below.
    const [, body = ''] = recordTypes.match(new RegExp(`interface ${name} [^{]*{([^}]*)}`)) ?? [];
    const names = Array.from(body.matchAll(/(\w+)\??:/g), ([, name]) => name);
    expect(names, name).toEqual(fields.map((field) => field.name));
  }
});

test('a document is written and read with the codec of new files, once that was prepared', async () => {
  // Other tests of this worker may have prepared it.
  vi.resetModules();
  // Imported only after the reset, so that this copy of the module starts with no codec.
  const { getFigCodec, initFigCodec } = await import('./figCodec');
  expect(getFigCodec).toThrow('Codec not initialized');
  await initFigCodec();
  const codec = getFigCodec();
  await initFigCodec();
  // A second preparation must leave the first instance in place.
  expect(getFigCodec()).toBe(codec);
  const guid = { sessionID: 0, localID: 1 };
  const node: Fig.NodeChange = {
    guid,
    type: 'FRAME',
    fillPaints: [{ type: 'SOLID', color: { r: 1, g: 0, b: 0, a: 1 } }],
  };
  const message: Fig.Message = { type: 'NODE_CHANGES', nodeChanges: [node] };
  expect(codec.decodeMessage(codec.encodeMessage(message))).toEqual(message);
});
