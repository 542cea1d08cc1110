/*
 * Checks copies of nodes from a sample document: a deep one equals its node yet holds none of the
 * same objects, and one for an instance names its source and has blank file metadata.
 */
import { expect, test } from 'vitest';
import { createRichDocument } from '../testing/createRichDocument';
import { cloneNodeFields } from './cloneNodeFields';
import { createSourceMetadata } from './SourceMetadata';

test('a copy says the same and shares no list, record or byte with its source', () => {
  const { graph } = createRichDocument();
  for (const node of graph.getAllNodes()) {
    const copy = cloneNodeFields(node, null);
    const { id: _id, parentId: _parentId, childIds: _childIds, ...fields } = node;
    expect(copy).toEqual(fields);
    const own = new Set(objectsIn(node));
    // Equality alone would also pass for a shared list, so this looks for the very same object on
    // both sides.
    expect(objectsIn(copy).filter((value) => own.has(value))).toEqual([]);
  }
});

test('a copy for an instance follows its source and is new to the file', () => {
  const { graph, ids } = createRichDocument();
  graph.updateNode(ids.row, { x: 1 });
  const [row] = [graph.getNode(ids.row)].filter((node) => node !== undefined);
  const expected = { componentId: 'a', source: createSourceMetadata() };
  expect(cloneNodeFields(row, 'a')).toMatchObject(expected);
  const shared = cloneNodeFields(row, 'a', 'fig-import');
  expect(shared).toMatchObject(expected);
  // Even an import copy gets its own `boundVariables`; only the fills stay the same list.
  expect([shared.fills === row.fills, shared.boundVariables === row.boundVariables]).toEqual([true, false]);
});

function objectsIn(value: unknown): object[] {
  if (typeof value !== 'object' || value === null) return [];
  const parts = value instanceof Map ? [...value.values()] : Object.values(value);
  // Bytes count by their buffer, because two views can differ as objects and still share memory.
  return [value, ...(value instanceof Uint8Array ? [value.buffer] : parts.flatMap(objectsIn))];
}
