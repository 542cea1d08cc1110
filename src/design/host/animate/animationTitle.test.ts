/*
 * Tests when a title names the frame beside the design. The cases share one graph with two frames,
 * on different pages and one within a section, so there are several to tell apart.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { animationTitle } from './animationTitle';

const graph = new SceneGraph();
const [page] = graph.getPages();
const add = (type: 'FRAME' | 'SECTION' | 'TEXT', parent: string, name: string) =>
  graph.createNode(type, parent, { name }).id;
const first = add('FRAME', page.id, 'Карточка 1');
const second = add('FRAME', add('SECTION', graph.addPage('Вторая').id, 'Набор'), 'Карточка 2');
const text = add('TEXT', second, 'Скидка');

test.each([
  ['of one of several frames', [first], 'Лавка · Карточка 1'],
  ['of a text in a frame', [text], 'Лавка · Карточка 2'],
  ['of several frames', [first, second], 'Лавка'],
])('an animation %s', (_, roots, title) => expect(animationTitle(graph, roots, 'Лавка')).toBe(title));

// The design's name has 180 characters, of which at most 87 can stay: 100 less ten for the frame's
// name and three for the separator.
test('a long name of the design leaves room for the frame’s', () => {
  const title = animationTitle(graph, [first], 'Лавка '.repeat(30));
  expect([title.length <= 100, title.endsWith(' · Карточка 1')]).toEqual([true, true]);
});
