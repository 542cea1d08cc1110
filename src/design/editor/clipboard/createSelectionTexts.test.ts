/*
 * Checks the three text forms of a selection through a real editor, and that SVGs made one after
 * the other can share a page without their ids clashing.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { createEditor } from '../core/createEditor';

test('layers are copied as names, as SVG and as code', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const { id } = graph.createNode('RECTANGLE', page.id, { name: 'Dot', width: 5, height: 5, fills: [solid(1, 0, 0)] });
  const { copySelectionAsText, copySelectionAsSVG, copySelectionAsJSX } = createEditor({ graph });
  expect(copySelectionAsText([id, 'gone'])).toBe('Dot\ngone');
  // Nothing chosen means the whole page, and the dot is all there is on it.
  expect(copySelectionAsSVG([])).toBe(copySelectionAsSVG([id]));
  expect(copySelectionAsSVG([])).toContain('<rect width="5" height="5" fill="#FF0000"/>');
  expect([copySelectionAsJSX([]), copySelectionAsJSX([id])]).toEqual([
    null,
    '<Rectangle name="Dot" w={5} h={5} bg="#FF0000" />',
  ]);
});

test('two SVGs that stand in one page have no id in common', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const { copySelectionAsSVG } = createEditor({ graph });
  const ids = [5, 6].flatMap((width) => {
    // The child is larger than the clipping frame, so that the SVG needs a clip with an id.
    const frame = graph.createNode('FRAME', page.id, { width, height: 5, clipsContent: true });
    graph.createNode('RECTANGLE', frame.id, { width: 9, height: 9, fills: [solid(1, 0, 0)] });
    return copySelectionAsSVG([frame.id])?.match(/(?<= id=")[^"]+/g) ?? [];
  });
  // One id from each SVG; if both used the same, the set would hold 1.
  expect(new Set(ids).size).toBe(2);
});
