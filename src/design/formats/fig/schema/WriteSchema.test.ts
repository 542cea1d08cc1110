import { deflateSync } from 'fflate';
import { expect, test } from 'vitest';
import { encodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import { parseKiwiSchema } from '../../kiwi/parseKiwiSchema';
import { decodeFigDocument } from '../container/decodeFigDocument';
import { writeFigKiwiContainer } from '../container/figKiwiStream';
import type { NodeChange } from './FigRecords';
import { resolveWriteSchema } from './WriteSchema';

/** The schema of a file from a time without grids, variables and text truncation, with a field that nobody knows any more. */
const oldSchema = deflateSync(
  encodeKiwiBinarySchema(
    parseKiwiSchema(`
      enum NodeType { FRAME = 4; }
      message NodeChange { NodeType type = 4; string name = 5; float forgotten = 600; }
      message Message { NodeChange[] nodeChanges = 4; }`),
  ),
);

function saveAndOpen(node: NodeChange) {
  const message = { nodeChanges: [node] };
  const { compiled, schemaDeflated } = resolveWriteSchema(oldSchema, message);
  const [opened] = decodeFigDocument(
    writeFigKiwiContainer(schemaDeflated, compiled.encodeMessage(message)),
  ).nodeChanges;
  return { opened, schemaDeflated };
}

test('a design keeps the schema of its file while that has all that is written', () => {
  const frame = { type: 'FRAME', name: 'Home', forgotten: 2 } as const;
  const { opened, schemaDeflated } = saveAndOpen(frame);
  expect(opened).toEqual(frame);
  expect(schemaDeflated).toBe(oldSchema);
});

test('what an old file doesn’t know is saved with it', () => {
  const guid = { sessionID: 1, localID: 2 };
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
