import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { rewriteText } from './rewriteText';

test.each([
  ['a word before a bold one', 'one two', [4, 3], 'three two', [6, 3]],
  ['the bold word', 'one two', [4, 3], 'one five', [4, 4]],
  ['a text that is bold throughout', 'one', [0, 3], 'fünf', [0, 4]],
  ['the only bold letter', 'a b', [2, 1], 'a c', [2, 1]],
  ['the end of a text', 'one two', [0, 3], 'one', [0, 3]],
  ['one half of a pair', 'a😀', [1, 2], 'a😁', [1, 2]],
])('%s is written anew', (_, old, [start, length], text, [newStart, newLength]) => {
  const graph = new SceneGraph();
  const styleRuns = [{ start, length, style: { fontWeight: 700 } }];
  const node = graph.createNode('TEXT', graph.getPages()[0].id, { text: old, styleRuns });
  const changes = rewriteText(node, text);
  expect(changes.styleRuns).toEqual([{ start: newStart, length: newLength, style: { fontWeight: 700 } }]);
});
