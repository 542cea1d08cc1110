/*
 * Saves one file with a component, edits it twice independently, and joins the results to see
 * where the component's properties end up. One edit changes the properties on the component, while
 * the other moves them to a new set around it. Joining in both orders shows that the outcome does
 * not depend on whose edit comes first.
 */
import { expect, test } from 'vitest';
import { type ComponentPropertyDefinition, newPropertyId, SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { readDesign } from '../../import/readDesign';
import { serializeDesign } from '../../saving/serializeDesign';
import { figEditsOnTop } from '../figEditsOnTop';

test('properties that one device changes are in the set that another one has made of their component meanwhile', async () => {
  const start = new SceneGraph();
  const button = start.createNode('COMPONENT', start.getPages()[0].id, { name: 'Button' });
  const property = (name: string) => ({ id: newPropertyId(), name, type: 'TEXT', defaultValue: 'OK' }) as const;
  start.updateNode(button.id, { componentPropertyDefinitions: [property('Label'), property('Hint')] });
  const file = await serializeDesign(start);
  // Each edit reads the saved bytes afresh, so neither sees what the other one did.
  const edited = (edit: (graph: SceneGraph) => void) => {
    const { graph } = readDesign(file);
    edit(graph);
    return serializeDesign(graph);
  };
  const propertiesOf = (graph: SceneGraph, name: string) =>
    layerNamed(graph, graph.rootId, name).componentPropertyDefinitions;
  const change = await edited((graph) => {
    const { id } = layerNamed(graph, graph.rootId, 'Button');
    const [label] = propertiesOf(graph, 'Button');
    // Covers three kinds of change at once: Label keeps its id under a new name and default, Hint
    // is dropped, and New is added.
    graph.updateNode(id, {
      componentPropertyDefinitions: [{ ...label, name: 'Words', defaultValue: 'Go' }, property('New')],
    });
  });
  const makeSet = await edited((graph) => {
    const { id, parentId } = layerNamed(graph, graph.rootId, 'Button');
    const style: ComponentPropertyDefinition = {
      id: newPropertyId(),
      name: 'Style',
      type: 'VARIANT',
      defaultValue: 'Plain',
      variantOptions: ['Plain'],
    };
    const set = graph.createNode('COMPONENT_SET', parentId ?? '', { name: 'Set' });
    // The set has to copy the properties before the next call empties them on the component.
    graph.updateNode(set.id, { componentPropertyDefinitions: [style, ...propertiesOf(graph, 'Button')] });
    graph.updateNode(id, { componentPropertyDefinitions: [], componentPropertyValues: { Style: 'Plain' } });
    graph.reparentNode(id, set.id);
  });
  for (const [own, other] of [
    [change, makeSet],
    [makeSet, change],
  ]) {
    const { graph } = readDesign(figEditsOnTop(file, own, other).bytes);
    expect(propertiesOf(graph, 'Button')).toEqual([]);
    // The set's own variant Style comes first, then the edited list of the component: Label as
    // Words, and New. Hint must not return, though the set was made with it.
    expect(propertiesOf(graph, 'Set').map(({ name, defaultValue }) => [name, defaultValue])).toEqual([
      ['Style', 'Plain'],
      ['Words', 'Go'],
      ['New', 'OK'],
    ]);
  }
});
