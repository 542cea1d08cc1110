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
  expect(copySelectionAsSVG([])).toBe(copySelectionAsSVG([id]));
  expect(copySelectionAsSVG([])).toContain('<rect width="5" height="5" fill="#FF0000"/>');
  expect([copySelectionAsJSX([]), copySelectionAsJSX([id])]).toEqual([
    null,
    '<Rectangle name="Dot" w={5} h={5} bg="#FF0000" />',
  ]);
});
