/*
 * Checks that the edits of two devices both survive when each has saved the same foreign file for
 * the first time. Both versions come from the same bytes and are joined in either order.
 */
import { expect, test } from 'vitest';
import type { SceneGraph } from '#design/scene';
import { layerNamed, solid } from '#design/scene/testing';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, layer } from '../../testing/createFigRecords';
import { readDesign } from '../import/readDesign';
import { serializeDesign } from '../saving/serializeDesign';
import { figEditsOnTop } from './figEditsOnTop';

test('a layer of a file by another program keeps its new paint, though another device has saved that file first', async () => {
  const color = { r: 0.5, g: 0.5, b: 0.5, a: 1 };
  const file = createFigFile(
    createFigRecords(
      // Such files call what frames are painted with otherwise.
      layer('FRAME', 10, 1, { name: 'Card', size: { x: 50, y: 50 }, backgroundPaints: [{ type: 'SOLID', color }] }),
      layer('RECTANGLE', 11, 1, { name: 'Box', size: { x: 50, y: 50 } }),
    ),
  );
  // Reads the file anew for each edit, so neither version knows of the other's change.
  const edited = (edit: (graph: SceneGraph) => void) => {
    const { graph } = readDesign(file);
    edit(graph);
    return serializeDesign(graph);
  };
  const red = solid(1, 0, 0);
  const paint = await edited((graph) => graph.updateNode(layerNamed(graph, graph.rootId, 'Card').id, { fills: [red] }));
  // Leaves the card alone, yet this save writes its old grey paint too, which must not count as an
  // edit against the red one.
  const move = await edited((graph) => graph.updateNode(layerNamed(graph, graph.rootId, 'Box').id, { x: 30 }));
  // Neither edit may depend on which device's file is the own one.
  for (const [own, other] of [
    [paint, move],
    [move, paint],
  ]) {
    const { graph } = readDesign(figEditsOnTop(file, own, other).bytes);
    expect(layerNamed(graph, graph.rootId, 'Card').fills).toMatchObject([red]);
    expect(layerNamed(graph, graph.rootId, 'Box').x).toBe(30);
  }
});
