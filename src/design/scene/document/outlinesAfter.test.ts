/*
 * Checks when a boolean shape keeps the outlines that came with its file, and when an edit to it
 * or to something inside it empties them. `openShape` builds a shape holding a group that holds a
 * part, and only the shape has outlines. The first table edits fields, the second adds, removes or
 * moves parts; both read what is left through `has`.
 */
import { expect, test } from 'vitest';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { createSourceMetadata } from '../nodes/SourceMetadata';
import { solid, stroke } from '../testing/createRichDocument';
import { packPath } from '../testing/packedPaths';
import { SceneGraph } from './SceneGraph';

/**
 * The same outline serves as fill and stroke, since the tests only ask whether the lists are
 * empty.
 */
const outline = [{ windingRule: 'NONZERO' as const, commandsBlob: packPath([1, 0, 0], [2, 9, 0], [2, 0, 9], [0]) }];
const outlines = { fillGeometry: outline, strokeGeometry: outline };

/** A boolean shape with a part in a group, as a file has them. */
function openShape() {
  const graph = new SceneGraph();
  const fromFile = (id: string) => ({ source: { ...createSourceMetadata(), format: 'fig' as const, id } });
  const look = { fills: [solid(1, 0, 0)], strokes: [stroke(2)] };
  const [page] = graph.getPages();
  const shape = graph.createNode('BOOLEAN_OPERATION', page.id, { ...fromFile('1:1'), ...look, ...outlines });
  const group = graph.createNode('GROUP', shape.id, fromFile('1:2'));
  const part = graph.createNode('RECTANGLE', group.id, { ...fromFile('1:3'), ...look });
  return { graph, page, shape, group, part };
}

/**
 * An empty list gives 0, which the filter drops, so a shape without either outline gives an empty
 * string.
 */
const has = ({ fillGeometry, strokeGeometry }: DesignNode) =>
  [fillGeometry.length && 'fill', strokeGeometry.length && 'stroke'].filter(Boolean).join(' and ');

/**
 * The strokes keep the 2 that `openShape` gives them, so that only their paint differs.
 */
const blue = { fills: [solid(0, 0, 1)], strokes: [{ ...stroke(2), ...solid(0, 0, 1) }] };

// The last column is what remains. A thicker stroke costs only the stroke outline, since the area
// that the parts fill together doesn't depend on it.
test.each<[string, 'shape' | 'part' | 'group', NodeChanges, string]>([
  ['is moved, turned and named', 'shape', { x: 9, rotation: 20, flipX: true, name: 'Icon' }, 'fill and stroke'],
  ['gets other colours', 'shape', { ...blue, opacity: 0.5, effects: [] }, 'fill and stroke'],
  ['gets a thicker stroke', 'shape', { strokes: [stroke(3)] }, 'fill'],
  ['combines its parts otherwise', 'shape', { booleanOperation: 'SUBTRACT' }, ''],
  ['has a part with other colours and names', 'part', { ...blue, name: 'Ring', locked: true }, 'fill and stroke'],
  ['has a part that is moved', 'part', { x: 9 }, ''],
  ['has a group in it that is hidden', 'group', { visible: false }, ''],
  ['has a part without a fill', 'part', { fills: [] }, ''],
  ['has a part with rounder corners', 'part', { cornerRadius: 4 }, ''],
])('the outline in its file holds as far as it can when a boolean shape %s', (_, edited, changes, left) => {
  const { graph, shape, ...layers } = openShape();
  graph.updateNode({ shape, ...layers }[edited].id, changes);
  // Read from the object that `createNode` returned, so this relies on updates writing to that
  // same node.
  expect(has(shape)).toBe(left);
});

test.each<[string, (design: ReturnType<typeof openShape>) => void]>([
  ['comes', ({ graph, group }) => void graph.createNode('ELLIPSE', group.id)],
  ['goes', ({ graph, part }) => graph.deleteNode(part.id)],
  ['moves out', ({ graph, part, page }) => graph.reparentNode(part.id, page.id)],
])('the outline in its file no longer holds once a part %s', (_, edit) => {
  const design = openShape();
  edit(design);
  expect(has(design.shape)).toBe('');
});
