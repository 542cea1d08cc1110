/*
 * Reads handmade records as a fragment and checks where the layers end up: on their own page, on a
 * new one called "Clipboard", or beside their component. The failing cases fix when a missing
 * component, a repeated id or an absent guid must stop the reading.
 */
import { expect, test } from 'vitest';
import { createFigRecords, guid, layer } from '../../testing/createFigRecords';
import type * as Fig from '../schema/FigRecords';
import { prepareFragmentRecords } from './prepareFragmentRecords';
import { leniency, readFigFragment } from './readFigFragment';

/**
 * Gives name, type and parent's name for each root, so the third entry tells on which page it
 * landed.
 */
function namesOf(records: Fig.NodeChange[], options?: Parameters<typeof readFigFragment>[2]): unknown {
  const { graph, rootIds } = readFigFragment(records, [], options);
  const nodes = rootIds.map((id) => graph.getNode(id));
  return nodes.map((node) => [node?.name, node?.type, graph.getNode(node?.parentId ?? '')?.name]);
}

/**
 * Neither its parent 9 nor its component 30 comes along, unless a test adds them.
 */
const instance = (fields: Fig.NodeChange = {}) =>
  layer('INSTANCE', 10, 9, { name: 'Button', symbolData: { symbolID: guid(30) }, ...fields });

test('copied layers without their page lie on one of their own, in their order', () => {
  // Parent 5 is absent, so a page has to be made. The list runs opposite to the expected order,
  // which therefore can't come from the list itself, and the sticky is dropped.
  const records = [
    layer('FRAME', 7, 5, { name: 'Above' }),
    layer('FRAME', 6, 5, { name: 'Below' }),
    layer('STICKY', 8, 5),
  ];
  expect(namesOf(records)).toEqual([
    ['Below', 'FRAME', 'Clipboard'],
    ['Above', 'FRAME', 'Clipboard'],
  ]);
  // These records bring a page, so none called "Clipboard" is added.
  expect(namesOf(createFigRecords(layer('FRAME', 6, 1, { name: 'Kept' })))).toEqual([['Kept', 'FRAME', 'Page']]);
});

test('an instance comes with its component, which lies beside what was copied', () => {
  const library = layer('CANVAS', 2, 0, { name: 'Library', internalOnly: true });
  const copied = [library, layer('SYMBOL', 30, 2), layer('TEXT', 31, 30, { name: 'Label' }), instance()];
  const { graph, rootIds, dependencyPageIds } = readFigFragment(copied);
  // The only root is the instance, since the component lies on an internal page; its label shows
  // that the component's content reached it.
  expect(rootIds.map((id) => graph.getChildren(id).map(({ name }) => name))).toEqual([['Label']]);
  expect(dependencyPageIds.map((id) => graph.getNode(id)?.name)).toEqual(['Library']);
});

test('an instance without its component becomes a frame where nothing is lost by that', () => {
  expect(namesOf([instance()], { missingComponent: 'detach-empty' })).toEqual([['Button', 'FRAME', 'Clipboard']]);
  const missing = 'Missing fragment component 1:30';
  // Even an instance with nothing of its own throws unless detaching is asked for.
  expect(() => namesOf([instance()])).toThrow(missing);
  const changed = instance({ componentPropAssignments: [{ defID: guid(90) }] });
  expect(() => namesOf([changed], { missingComponent: 'detach-empty' })).toThrow(missing);
  // Here the instance's only content is a text that names it as parent, which is enough to refuse
  // the frame.
  expect(() => namesOf([instance(), layer('TEXT', 11, 10)], { missingComponent: 'detach-empty' })).toThrow(missing);
});

test('a text whose style stayed in its library comes without it', () => {
  const styled = layer('TEXT', 10, 9, { name: 'Title', styleIdForText: { assetRef: { key: 'library' } } });
  expect(namesOf([styled], leniency)).toEqual([['Title', 'TEXT', 'Clipboard']]);
});

test('a piece gets ids that its records don’t use, and can’t use one twice', () => {
  // These take 0:0 and 0:1, so the document made for them gets 0:2.
  const old = [0, 1].map((localID) => ({ type: 'FRAME', guid: { sessionID: 0, localID } }) as const);
  const [document] = prepareFragmentRecords(old);
  expect(document).toEqual({ type: 'DOCUMENT', guid: { sessionID: 0, localID: 2 } });
  expect(() => prepareFragmentRecords([...old, old[0]])).toThrow('Duplicate fragment source 0:0');
  expect(() => prepareFragmentRecords([{ type: 'FRAME' }])).toThrow('has no GUID');
});
