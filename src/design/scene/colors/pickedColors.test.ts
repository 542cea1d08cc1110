/*
 * Checks that updating a node's fills alone also moves or drops the picked colours in its
 * metadata. Each case starts from red and green fills with one entry apiece, and lists the indices
 * that remain.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '../document/SceneGraph';
import { readEngineMetadataEntries, writeEngineMetadataEntries } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';
import type { Paint } from '../paints/Paint';
import { solid } from '../testing';

const [red, green, blue] = [solid(1, 0, 0), solid(0, 1, 0), solid(0, 0, 1)];

// With as many fills as before, an equal colour at the same index keeps its entry, whatever the
// opacity. Otherwise an equal paint is searched for: in [green], entry 1 moves to 0 and entry 0 is
// dropped.
test.each<[string, Paint[], number[]]>([
  ['stays where another paint changes', [blue, green], [1]],
  ['stays where its paint becomes thinner', [red, { ...green, opacity: 0.5 }], [0, 1]],
  ['goes with another colour for its paint', [red, blue], [0]],
  ['follows its paint when the one before goes', [green], [0]],
  ['follows its paint to another place', [green, red], [1, 0]],
])('the picked colour of a fill %s', (_, fills, places) => {
  const graph = new SceneGraph();
  const entries = [0, 1].map((index) => {
    return { version: 1 as const, kind: 'fill' as const, index, color: { h: 10 * index, c: 0.1, l: 0.5, a: 1 } };
  });
  const pluginData = writeEngineMetadataEntries([], NodeMetadataKeys.okhcl, entries);
  const [page] = graph.getPages();
  const { id } = graph.createNode('RECTANGLE', page.id, { fills: [red, green], pluginData });
  const placesNow = () =>
    readEngineMetadataEntries(graph.getNode(id)?.pluginData, NodeMetadataKeys.okhcl).map(({ index }) => index);
  graph.updateNode(id, { fills });
  expect(placesNow()).toEqual(places);
});
