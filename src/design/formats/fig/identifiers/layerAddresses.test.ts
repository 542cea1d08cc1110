/*
 * Checks that an address taken in one open design finds the same layer in a copy that was saved,
 * changed, saved again and read anew. Paths of names serve as the independent measure, since ids
 * differ between the designs.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { readDesign } from '../import/readDesign';
import { serializeDesign } from '../saving/serializeDesign';
import { layerAddress, layersAt } from './layerAddresses';

/** A component that holds instances of another one, with an instance of itself. */
function cards(): SceneGraph {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  const mark = graph.createNode('COMPONENT', pageId, { name: 'Mark' });
  graph.createNode('ELLIPSE', mark.id, { name: 'Dot' });
  const card = graph.createNode('COMPONENT', pageId, { name: 'Card' });
  // Both instances hold a copy of the same dot, so only the instance in its address tells the two
  // apart.
  for (const name of ['First', 'Second']) graph.createInstance(mark.id, card.id, { name });
  graph.createInstance(card.id, pageId, { name: 'Shown' });
  return graph;
}

/** All layers by the names of what holds them. */
function layersByPath(graph: SceneGraph): Map<string, string> {
  // The root has no parent and gets an empty path, so a dot is '/Page 1/Card/First/Dot'. Names
  // must differ among siblings, or one would overwrite the other in the map.
  const pathOf = (id: string): string => {
    const layer = graph.getNode(id);
    return layer?.parentId ? `${pathOf(layer.parentId)}/${layer.name}` : '';
  };
  return new Map(Array.from(graph.getAllNodes(), ({ id }) => [pathOf(id), id]));
}

test('every layer is found again after the design was saved, changed elsewhere and read anew', async () => {
  const open = cards();
  const elsewhere = readDesign(await serializeDesign(open)).graph;
  const paths = [...layersByPath(open)].filter(([path]) => path);
  const [{ id: pageId }] = elsewhere.getPages();
  const added = elsewhere.createNode('FRAME', pageId, { name: 'New' });
  // Moves all other layers of the page back by one, so that finding them by position would fail.
  elsewhere.reorderChild(added.id, pageId, 0);
  const next = readDesign(await serializeDesign(elsewhere)).graph;
  const places = layersByPath(next);
  const found = paths.map(([path, id]) => {
    const layer = open.getNode(id);
    return [path, layersAt(next, layer ? [layerAddress(open, layer)] : []).map((each) => each.id)];
  });
  // Exactly one layer per address, and the right one.
  expect(found).toEqual(paths.map(([path]) => [path, [places.get(path)]]));
  const [deleted] = open.getPages();
  next.deleteNode(places.get('/Page 1/Shown') ?? '');
  // 'Shown' was created last, so it is the page's last child.
  const shown = open.getNode(deleted.childIds.at(-1) ?? '');
  // If `shown` were missing, this would compare undefined with the empty list and fail, not pass
  // unnoticed.
  expect(shown && layersAt(next, [layerAddress(open, shown)])).toEqual([]);
});
