import { expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import type { Editor } from '../core/createEditor';
import { openEditor, settled } from '../testing/testCommands';

await loadLayoutEngine();

/** A card holds a photo and a button; on a screen lies one whose button says something else. */
async function createCards(): Promise<SceneGraph> {
  const graph = new SceneGraph();
  const editor = openEditor(graph);
  const pageId = graph.getPages()[0].id;
  const hugs = { layoutMode: 'VERTICAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG', itemSpacing: 8 } as const;
  const button = graph.createNode('COMPONENT', pageId, { name: 'Button', paddingLeft: 20, ...hugs });
  graph.createNode('ELLIPSE', button.id, { name: 'Icon', width: 16, height: 16 });
  const label = graph.createNode('TEXT', button.id, { name: 'Label' });
  editor.updateNodeWithUndo(label.id, { text: 'Buy', textAutoResize: 'WIDTH_AND_HEIGHT' });
  const card = graph.createNode('COMPONENT', pageId, { name: 'Card', ...hugs });
  graph.createNode('RECTANGLE', card.id, { name: 'Photo', width: 50, height: 40 });
  editor.createInstanceFromComponent(button.id, 0, 0, card.id);
  const screen = graph.createNode('FRAME', pageId, { name: 'Screen', width: 900, height: 600 });
  const shown = editor.createInstanceFromComponent(card.id, 30, 30, screen.id) ?? '';
  editor.updateNodeWithUndo(layerNamed(graph, shown, 'Label').id, { text: 'Buy it now' });
  await settled();
  return graph;
}

function placesIn(graph: SceneGraph): string[] {
  return graph.flattenTree(graph.getPages()[0].id).map(({ node: { name, x, y, width, height } }) => {
    return [name, ...[x, y, width, height].map((length) => length.toFixed(1))].join(' ');
  });
}

test.each<[string, (editor: Editor, layer: (component: string, name: string) => string) => void]>([
  ['larger letters', (editor, layer) => editor.updateNodeWithUndo(layer('Button', 'Label'), { fontSize: 40 })],
  ['a larger icon', (editor, layer) => editor.updateNodeWithUndo(layer('Button', 'Icon'), { width: 90, height: 90 })],
  [
    'larger letters in the card',
    (editor, layer) => editor.updateNodeWithUndo(layer('Card', 'Label'), { fontSize: 40 }),
  ],
  ['a photo that makes no room', (editor, layer) => editor.setLayoutPositioning([layer('Card', 'Photo')], 'ABSOLUTE')],
])('%s: all makes room in an opened design as it did before that was saved', async (_, edit) => {
  const made = await createCards();
  const { graph: opened } = readDesign(await serializeDesign(made));
  const before = placesIn(opened);
  expect(before).toEqual(placesIn(made));
  for (const graph of [made, opened]) {
    edit(
      openEditor(graph),
      (component, name) => layerNamed(graph, layerNamed(graph, graph.rootId, component).id, name).id,
    );
    await settled();
  }
  expect(placesIn(opened)).toEqual(placesIn(made));
  expect(placesIn(opened)).not.toEqual(before);
});
