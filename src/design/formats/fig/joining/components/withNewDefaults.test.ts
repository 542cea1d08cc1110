/*
 * Two devices start from the same saved file: one changes a layer in `Button`, the other makes a
 * property of that very field, with the old value as its default. Both files are joined by
 * `figEditsOnTop`, each taking either role once. The layer in `Button` then has to read as the
 * first device left it, and the property has to be there too.
 */
import { expect, test } from 'vitest';
import { type ComponentPropertyReference, type NodeChanges, newPropertyId, SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { readDesign } from '../../import/readDesign';
import { serializeDesign } from '../../saving/serializeDesign';
import { figEditsOnTop } from '../figEditsOnTop';

const start = new SceneGraph();
const [{ id: pageId }] = start.getPages();
const [dot] = ['Dot', 'Star'].map((name) => start.createNode('COMPONENT', pageId, { name }).id);
const button = start.createNode('COMPONENT', pageId, { name: 'Button' });
start.createNode('TEXT', button.id, { name: 'Label', text: 'OK' });
start.createInstance(dot, button.id, { name: 'Icon' });
const file = await serializeDesign(start);

test.each<[string, string, ComponentPropertyReference['field'], string, (graph: SceneGraph, id: string) => void]>([
  ['the words', 'Label', 'TEXT', 'OK', change({ text: 'Go' })],
  ['the visibility', 'Label', 'VISIBLE', 'true', change({ visible: false })],
  [
    'the component',
    'Icon',
    'INSTANCE_SWAP',
    dot,
    (graph, id) => {
      const shown = layerNamed(graph, graph.rootId, 'Star').id;
      // The layer is looked up as `Icon` again after joining, so the swap must not rename it.
      graph.swapInstanceComponent(id, shown, { keepName: true });
    },
  ],
])('%s that one device gives a layer count, though another one has made a property of that', async (...row) => {
  const [, name, field, defaultValue, edit] = row;
  const edited = (run: (graph: SceneGraph, id: string) => void) => {
    // Each edit reads the file afresh, so neither device knows of the other's change.
    const { graph } = readDesign(file);
    run(graph, layerNamed(graph, graph.rootId, name).id);
    return serializeDesign(graph);
  };
  const change = await edited(edit);
  const expose = await edited((graph, id) => {
    const property = { id: newPropertyId(), name: 'New', type: field === 'VISIBLE' ? 'BOOLEAN' : field, defaultValue };
    const owner = layerNamed(graph, graph.rootId, 'Button').id;
    graph.updateNode(owner, { componentPropertyDefinitions: [property as never] });
    graph.updateNode(id, { componentPropertyReferences: [{ propertyId: property.id, field }] });
  });
  const { graph: changed } = readDesign(change);
  // Expected values come from the changed file alone, read back: for the first row, `Go` and still
  // visible.
  const { text, visible, componentId } = layerNamed(changed, changed.rootId, name);
  for (const [own, other] of [
    [change, expose],
    [expose, change],
  ]) {
    const { graph } = readDesign(figEditsOnTop(file, own, other).bytes);
    expect(layerNamed(graph, graph.rootId, name)).toMatchObject({ text, visible, componentId });
    // Without this, a join that simply dropped the property would pass.
    expect(layerNamed(graph, graph.rootId, 'Button').componentPropertyDefinitions).toHaveLength(1);
  }
});

/**
 * Hoisted, so the rows above can call it; inside the test, `change` is a saved file instead.
 */
function change(changes: NodeChanges) {
  return (graph: SceneGraph, id: string) => graph.updateNode(id, changes);
}
