import { expect, test } from 'vitest';
import { blankNode } from '../records/blankNode';
import type { NodeChange } from '../schema/FigRecords';
import { nodeParts } from './nodeParts';

/** They only complete what other fields say. */
const completing = ['type', 'size', 'transform', 'fillPaints', 'strokePaints'];

// A part is passed over when a record has none of the fields named for it, so one that isn't named would be lost now and then.
test('what reads a part of a node looks only at the fields that are named for it', () => {
  for (const { from, read } of nodeParts) {
    if (from.includes('textData')) continue; // texts are read whole
    const seen = new Set<string | symbol>();
    read(new Proxy<NodeChange>({}, { get: (_, field) => void seen.add(field) }), [], blankNode('FRAME'));
    expect([...seen].filter((field) => ![...from, ...completing].some((each) => each === field))).toEqual([]);
  }
});
