/*
 * Sends small nodes through the whole path of a save: `resolveWriteSchema` picks codec and schema
 * bytes, the container is written and `decodeFigDocument` opens it again. A test decides what its
 * file knows by the kiwi text that it gives to `schemaWith`. The schema bytes that come back show
 * whether anything had to be added.
 */
import { deflateSync, inflateSync } from 'fflate';
import { expect, test, vi } from 'vitest';
import { decodeKiwiBinarySchema, encodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import { parseKiwiSchema } from '../../kiwi/parseKiwiSchema';
import { decodeFigDocument } from '../container/decodeFigDocument';
import { writeFigKiwiContainer } from '../container/figKiwiStream';
import type { NodeChange } from './FigRecords';
import { resolveWriteSchema } from './WriteSchema';

/** The schema of a file from a time without grids, variables and text truncation, with a field that nobody knows any more. */
const oldSchema = schemaWith('FRAME = 4;', 'string name = 5; float forgotten = 600;');

/**
 * Has to be a hoisted declaration, as `oldSchema` above calls it while the module loads.
 */
function schemaWith(types: string, fields: string): Uint8Array {
  const text = `
    enum NodeType { ${types} }
    message NodeChange { NodeType type = 4; ${fields} }
    message Message { NodeChange[] nodeChanges = 4; }`;
  return deflateSync(encodeKiwiBinarySchema(parseKiwiSchema(text)));
}

function saveAndOpen(node: NodeChange, schema = oldSchema) {
  const message = { nodeChanges: [node] };
  // The same message goes in here and into the encoder, since the schema is extended only by what
  // this value holds.
  const { compiled, schemaDeflated } = resolveWriteSchema(schema, message);
  const [opened] = decodeFigDocument(
    writeFigKiwiContainer(schemaDeflated, compiled.encodeMessage(message)),
  ).nodeChanges;
  return { opened, schemaDeflated };
}

test('a design keeps the schema of its file while that has all that is written', () => {
  const frame = { type: 'FRAME', name: 'Home', forgotten: 2 } as const;
  const { opened, schemaDeflated } = saveAndOpen(frame);
  expect(opened).toEqual(frame);
  // Identity, not equality: without additions the given array itself is handed back, neither
  // parsed anew nor compressed again.
  expect(schemaDeflated).toBe(oldSchema);
});

test('what an old file doesn’t know is saved with it', () => {
  const guid = { sessionID: 1, localID: 2 };
  // `TEXT` is missing from an enum that has just `FRAME`, so it is added under its latest number.
  // `guid` brings the struct GUID whole, while the message TextData starts empty and gets
  // `characters` and `styleOverrideTable` alone.
  const node = {
    type: 'TEXT',
    forgotten: 2,
    guid,
    textTruncation: 'ENDING',
    fillPaints: [{ type: 'SOLID', color: { r: 1, g: 0, b: 0, a: 1 }, colorVar: { value: { alias: { guid } } } }],
    textData: { characters: 'Hi', styleOverrideTable: [{ lineHeight: { value: 2, units: 'PIXELS' } }] },
    gridRows: { entries: [{ id: guid, position: 'a' }] },
  } as const;
  expect(saveAndOpen(node as unknown as NodeChange).opened).toEqual(node);
});

test('what a file calls by a former name is read and saved in today’s, and the file keeps its own', () => {
  const schema = schemaWith('WHITEBOARD_CONTAINER = 25;', 'float stackPaddingLeft = 209; float stackPaddingTop = 210;');
  const node = { type: 'SECTION', stackHorizontalPadding: 8, stackVerticalPadding: 4 } as const;
  expect(saveAndOpen(node, schema)).toEqual({ opened: node, schemaDeflated: schema });

  // `name` is the one thing that this schema lacks, which forces a new encoding.
  const withMore = { ...node, name: 'Home' };
  const { opened, schemaDeflated } = saveAndOpen(withMore, schema);
  expect(opened).toEqual(withMore);
  const names = decodeKiwiBinarySchema(inflateSync(schemaDeflated)).definitions.map(({ fields }) =>
    fields.map(({ name }) => name),
  );
  // Former names must survive that encoding. Fields keep their order of insertion, so the added
  // `name` comes last.
  expect(names).toEqual([
    ['WHITEBOARD_CONTAINER'],
    ['type', 'stackPaddingLeft', 'stackPaddingTop', 'name'],
    ['nodeChanges'],
  ]);
});

test.each([
  ['a number that means something else', 'string stackPaddingLeft = 209;'],
  ['a number whose name stands elsewhere', 'float stackPaddingLeft = 209; float stackHorizontalPadding = 900;'],
  ['a name under another number', 'float opacity = 900;'],
])('%s is noticed when a file is opened, and stays as the file has it', (_, fields) => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const schema = schemaWith('FRAME = 4;', fields);
  // The last match counts: the second case finds `stackPaddingLeft` first and then
  // `stackHorizontalPadding`, which stands before 900.
  const name = fields.match(/\w+(?= = 900)|stackPaddingLeft/g)?.at(-1) ?? '';
  // 0.5 survives a 32-bit float exactly, which 0.1 would not.
  const value = fields.startsWith('string') ? 'a' : 0.5;
  expect(saveAndOpen({ type: 'FRAME', [name]: value }, schema).opened).toEqual({ type: 'FRAME', [name]: value });
  expect(warn).toHaveBeenCalledWith(expect.stringContaining(`"${name}" in NodeChange`));
  warn.mockRestore();
});
