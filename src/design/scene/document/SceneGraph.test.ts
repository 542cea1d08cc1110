/*
 * Runs the document's editing calls on small graphs and compares three things: the events told,
 * the fields left on the node, and its place in the tree and on the canvas. Edits and previews go
 * through the same `updateNode`, told apart only by whether `runPreviewUpdates` is running. Nodes
 * from `getNode` and `getPages` are read again after later calls, so the tests rely on them being
 * the document's own objects and not copies.
 */
import { expect, test, vi } from 'vitest';
import type { NodeChanges } from '../nodes/DesignNode';
import { createRichDocument, solid, triangle } from '../testing/createRichDocument';
import { SceneGraph } from './SceneGraph';

test('a new document has one empty page', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  expect([graph.getNode(graph.rootId), page]).toMatchObject([
    { type: 'FRAME', name: 'Document', parentId: null, width: 0, height: 0 },
    { type: 'CANVAS', name: 'Page 1', parentId: graph.rootId, width: 0, height: 0 },
  ]);
  // The root can be neither deleted nor moved into its own page; both calls do nothing and don't
  // throw.
  graph.deleteNode(graph.rootId);
  graph.reparentNode(graph.rootId, page.id);
  expect(graph.getPages()).toEqual([page]);
});

// Each row gives the edit and then what must be told, including what the edit brings along, such
// as `fillStyleId: null` after new fills. The same changes must be on the node afterwards.
test.each<[string, NodeChanges, NodeChanges]>([
  ['new fills let go of the shared style', { fills: [] }, { fills: [], fillStyleId: null }],
  ['a named style stays', { fills: [], fillStyleId: 'b' }, { fills: [], fillStyleId: 'b' }],
  ['a new text keeps the text style', { text: 'b' }, { text: 'b' }],
  ['a new size of letters lets go of it', { fontSize: 9 }, { fontSize: 9, textStyleId: null }],
  ['values without a value change nothing', { x: 1, y: undefined }, { x: 1 }],
  [
    'vector networks are completed',
    { vectorNetwork: JSON.parse('{"vertices":[{"x":0,"y":0}],"segments":[{"start":0,"end":0}]}') },
    {
      vectorNetwork: {
        vertices: [{ x: 0, y: 0 }],
        segments: [{ start: 0, end: 0, tangentStart: { x: 0, y: 0 }, tangentEnd: { x: 0, y: 0 } }],
        regions: [],
      },
    },
  ],
])('an edit tells what it wrote: %s', (_, changes, told) => {
  const graph = new SceneGraph();
  const { id } = graph.createNode('TEXT', graph.getPages()[0].id, { fillStyleId: 'a', textStyleId: 'a' });
  const updated = vi.fn();
  graph.onNodeEvents({ updated });
  graph.updateNode(id, changes);
  expect(updated.mock.calls).toEqual([[id, told]]);
  expect(graph.getNode(id)).toMatchObject(told);
  // `toEqual` treats a key with an undefined value like a missing one, so only this list shows
  // that `y` was dropped: it must be ['x']. The order counts too, with the released style after
  // the field that released it.
  expect(graph.getNode(id)?.source.editedFields).toEqual(Object.keys(told));
});

test('paints that stay keep the variables of their colours', () => {
  const graph = new SceneGraph();
  const three = [solid(1, 0, 0), solid(0, 1, 0), solid(0, 0, 1)];
  // New fills end the binding of the whole list, 'fills', and the key without an index, 'fills/x'.
  // A binding of strokes is none of their business and must survive both edits.
  const boundVariables = { fills: 'a', 'fills/1/color': 'b', 'fills/x': 'c', 'strokes/1/color': 'd' };
  const { id } = graph.createNode('FRAME', graph.getPages()[0].id, { fills: three, boundVariables });
  const updated = vi.fn();
  graph.onNodeEvents({ updated });
  graph.updateNode(id, { fills: three.slice(1) });
  expect(updated).toHaveBeenLastCalledWith(id, {
    fills: three.slice(1),
    boundVariables: { 'fills/1/color': 'b', 'strokes/1/color': 'd' },
  });
  // With one fill left there is no index 1 any more, so 'fills/1/color' has to go.
  graph.updateNode(id, { fills: three.slice(2) });
  expect(graph.getNode(id)?.boundVariables).toEqual({ 'strokes/1/color': 'd' });
});

test('a preview observes, marks and unbinds nothing, and what changes nothing is none', () => {
  const { graph, ids } = createRichDocument();
  const [before, updated, previewUpdated, observe] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  graph.observeNodeChanges({ before, created: before });
  graph.onNodeEvents({ updated, previewUpdated });
  graph.runPreviewUpdates(() => {
    graph.updateNode(ids.row, { x: 5 });
    graph.updateNode(ids.row, { x: 5 });
  }, observe);
  expect([before, updated].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
  // The second update writes the 5 that is already there, so observer, event and
  // `positionPreviewVersion` each count one preview, not two.
  expect([observe, previewUpdated].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  expect(graph.getNode(ids.row)).toMatchObject({ x: 5, source: { editedFields: [] } });
  expect(graph.positionPreviewVersion).toBe(1);
});

const glyphs = [{ commandsBlob: new Uint8Array(), x: 0, y: 0 }];
const path = { network: triangle, normalizedSize: { x: 40, y: 40 } };

// Each row names only the fields that matter to it; `toMatchObject` ignores the rest. New letters
// cost the picture, the layout, the glyphs and the path, another width only the picture and the
// layout, another colour only the picture. Glyphs that come with the new text are kept, and so is
// the path.
test.each<[string, NodeChanges, NodeChanges]>([
  [
    'other letters',
    { fontSize: 20 },
    { textPicture: null, derivedLayout: null, derivedTextGlyphs: null, textPathData: null },
  ],
  [
    'another width',
    { width: 50, x: 9 },
    { textPicture: null, derivedLayout: null, derivedTextGlyphs: glyphs, textPathData: path },
  ],
  [
    'another colour',
    { fills: [] },
    { textPicture: null, derivedLayout: { width: 1, height: 1 }, derivedTextGlyphs: glyphs },
  ],
  ['the same letters', { text: '' }, { textPicture: new Uint8Array([1]), derivedLayout: { width: 1, height: 1 } }],
  ['letters with their glyphs', { text: 'a', derivedTextGlyphs: glyphs }, { derivedLayout: null, textPathData: path }],
])('a text on a path forgets what no longer holds after %s', (_, changes, expected) => {
  for (const write of ['updateNode', 'updateNodePreview'] as const) {
    const graph = new SceneGraph();
    const { id } = graph.createNode('TEXT', graph.getPages()[0].id, {
      textPicture: new Uint8Array([1]),
      derivedLayout: { width: 1, height: 1 },
      derivedTextGlyphs: glyphs,
      textPathData: path,
    });
    // Something else than the same text keeps a preview from being none.
    graph[write](id, { name: 'Text 2', ...changes });
    expect(graph.getNode(id)).toMatchObject(expected);
  }
});

test('a deleted subtree is told from the inside out', () => {
  const { graph, ids } = createRichDocument();
  const deleted = vi.fn();
  graph.onNodeEvents({ deleted });
  // Read before the deletion, because the expected calls are built from these ids afterwards.
  const { childIds } = graph.getNode(ids.union) ?? { childIds: [] };
  graph.deleteNode(ids.union);
  expect(deleted.mock.calls).toEqual([...childIds.map((id) => [id, ids.union]), [ids.union, ids.section]]);
});

test('a node that changes its parent stays in its place on the canvas', () => {
  const { graph, ids } = createRichDocument();
  // The position alone would miss a node that turned or was scaled on the move, so the matrix is
  // compared as well.
  const corners = (id: string) => {
    const node = graph.getNode(id);
    return [graph.getAbsolutePosition(id), node && graph.parentWorldMatrix(node)];
  };
  // All moves happen in one document, one after the other: the second takes `row` out of the
  // section where the first has put it.
  for (const [id, parentId] of [
    [ids.row, ids.section],
    [ids.row, ids.group],
    [ids.star, ids.pageId],
    [ids.star, ids.group],
    [ids.line, ids.group],
  ]) {
    const before = corners(id);
    graph.reparentNode(id, parentId);
    expect(graph.getNode(id)?.parentId).toBe(parentId);
    expect(rounded(corners(id))).toEqual(rounded(before));
  }
});

test('places among siblings are counted without the moved node', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const [a, b, c] = ['a', 'b', 'c'].map((id) => graph.createNodeWithId(id, 'FRAME', page.id).id);
  const reordered = vi.fn();
  graph.onNodeEvents({ reordered });
  // Without `a` the list is [b, c], and index 1 there lies between the two, which gives [b, a, c].
  graph.reorderChild(a, page.id, 1);
  expect(page.childIds).toEqual([b, a, c]);
  // Index 9 is beyond the end, so `b` goes last and the event says 2, the place it got.
  // `insertChildAt` also puts its node last, but its event says 9, as asked.
  graph.reorderChild(b, page.id, 9);
  graph.insertChildAt(a, page.id, 9);
  expect(page.childIds).toEqual([c, b, a]);
  // A page can't go into its own child; no fourth event may follow.
  graph.reorderChild(page.id, a, 0);
  expect(reordered.mock.calls.map(([, , index]) => index)).toEqual([1, 2, 9]);
});

test('an id is never used twice, and a generator without a free one is given up', () => {
  const graph = new SceneGraph();
  const next = vi.fn(() => graph.rootId);
  graph.idGenerator = next;
  expect(() => graph.createNode('FRAME', graph.rootId)).toThrow('The ID generator only returned IDs that are in use');
  // Among one more different ids than are in use, at least one would be free, so after that many
  // tries the generator must be repeating itself. The count is taken after the failure and thus
  // also relies on no node having been added.
  expect(next).toHaveBeenCalledTimes(graph.entityIdCount() + 1);
  // The generator given for the import goes before the document's own, which would still fail
  // here.
  expect(
    graph.applyImportedStateDuring(
      () => graph.createNode('FRAME', graph.rootId).id,
      () => 'file:1',
    ),
  ).toBe('file:1');
});

/**
 * Moving a node through matrices leaves tiny errors, so numbers are compared to six decimals:
 * 0.30000000000000004 becomes 0.3. A negative zero comes out as 0, since `toEqual` tells the two
 * apart.
 */
function rounded(value: unknown): unknown {
  return JSON.parse(
    JSON.stringify(value, (_, part) => (typeof part === 'number' ? Math.round(part * 1e6) / 1e6 + 0 : part)),
  );
}
