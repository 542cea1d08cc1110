/*
 * Checks the pointer searches through the scene graph's own methods: what is hit, what a click
 * selects, which containers are open and where a drop lands. All tests share one small page that
 * is built anew before each of them, so a test may lock or add nodes without touching the next.
 * Expected values are ids, with null for no node.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import type { DesignNodeType } from '../nodes/DesignNodeType';
import { solid, stroke } from '../testing/createRichDocument';

let graph: SceneGraph;
let pageId: string;

/** The ids are the names. */
function add(id: string, type: DesignNodeType, parentId: string, fields: Partial<DesignNode> = {}): void {
  graph.createNodeWithId(id, type, parentId, { name: id, ...fields });
}

const painted = { fills: [solid(1, 1, 1)] };

beforeEach(() => {
  graph = new SceneGraph();
  pageId = graph.getPages()[0].id;
  add('board', 'FRAME', pageId, { ...painted, width: 300, height: 300, clipsContent: true });
  add('card', 'FRAME', 'board', { ...painted, x: 100, y: 100 });
  add('shape', 'RECTANGLE', 'card', { x: 10, y: 10, width: 20, height: 20 });
  add('instance', 'INSTANCE', 'board', { x: 200, y: 0, width: 50, height: 50 });
  add('part', 'RECTANGLE', 'instance', { width: 20, height: 20 });
  // Turned by 180 degrees about its centre, the group has its child at the lower right: the page
  // point (95, 245) is (5, 5) in its own box, and (10, 210) is (90, 40), where no child lies.
  add('group', 'GROUP', 'board', { x: 0, y: 200, width: 100, height: 50, rotation: 180 });
  add('grouped', 'ELLIPSE', 'group', { width: 20, height: 20 });
  // Reaches from 290 to 340 while the board clips at 300, so (310, 310) lies in this box but isn't
  // shown.
  add('outside', 'RECTANGLE', 'board', { x: 290, y: 290, width: 50, height: 50 });
  add('line', 'LINE', pageId, { x: 400, y: 100, height: 0, strokes: [stroke(1)] });
  add('bare', 'FRAME', pageId, { x: 400, y: 200, width: 50, height: 50 });
  add('stack', 'FRAME', pageId, { x: 500, width: 50, height: 50, layoutMode: 'VERTICAL' });
  add('item', 'TEXT', 'stack', { height: 10, width: 50 });
  // Added last and large enough to cover every tested point, it would win each search if invisible
  // nodes counted.
  add('hidden', 'RECTANGLE', pageId, { width: 900, height: 900, visible: false });
});

test.each([
  ['a shape in a frame', [115, 115], 'shape', 'shape'],
  ['a component or instance as a whole', [205, 5], 'instance', 'part'],
  ['nothing of an unpainted instance beside its parts', [240, 40], 'board', 'board'],
  ['a turned group as a whole', [95, 245], 'group', 'grouped'],
  ['a group between its children', [10, 210], 'group', 'group'],
  ['nothing that a frame cuts off', [310, 310], null, null],
  ['a line within reach', [450, 102], null, 'line'],
  ['no frame that shows nothing', [410, 210], null, null],
  ['an auto layout frame on the page', [510, 40], 'stack', 'stack'],
])('the pointer finds %s', (_, [x, y], whole, deep) => {
  expect([graph.hitTest(x, y)?.id ?? null, graph.hitTestDeep(x, y, pageId, 3)?.id ?? null]).toEqual([whole, deep]);
});

test('a locked frame is found in place of what it holds', () => {
  // The point lies on the shape, at (15, 15) in the card, so only the lock makes the card the
  // answer.
  graph.updateNode('card', { locked: true });
  expect(graph.hitTestDeep(115, 115)?.id).toBe('card');
});

describe('a click selects', () => {
  test.each([
    ['the frame first', [115, 115], [], 'card'],
    ['then what it holds', [115, 115], ['card'], 'shape'],
    ['siblings of what is selected', [150, 150], ['shape'], 'card'],
    ['nothing on the free area of a page frame', [50, 50], [], null],
    ['a frame that shows nothing', [410, 210], [], 'bare'],
    ['an auto layout frame at its free area', [510, 40], [], 'stack'],
    ['an instance, and its part only inside it', [205, 5], ['instance'], 'part'],
  ])('%s', (_, [x, y], selected, expected) => {
    // The board is open, as a page frame with children, so a click passes through it to the card.
    // Selecting the card opens that too, and the next click reaches the shape. Selecting the shape
    // also opens the card around it, yet the card's free area still selects the card.
    expect(graph.hitTestSelectable(x, y, pageId, selected)?.id ?? null).toBe(expected);
  });
});

test('the free area of open containers is told', () => {
  expect(graph.hitTestOpenContainer(50, 50, pageId)?.id).toBe('board');
  // The card lies in another frame and so isn't open; the auto layout frame is open but left out,
  // as its free area selects it.
  expect([graph.hitTestOpenContainer(150, 150, pageId), graph.hitTestOpenContainer(510, 40, pageId)]).toEqual([
    null,
    null,
  ]);
  // The bare frame lies on the page like the board, but without children it isn't open.
  expect(['board', 'card', 'bare', 'item'].map((id) => graph.isOpenContainer(id))).toEqual([true, false, false, false]);
  expect([
    graph.isPointInNode('group', 1, 201),
    graph.isPointInNode('group', 101, 201),
    graph.isPointInNode('no', 0, 0),
  ]).toEqual([true, false, false]);
});

describe('what is dropped goes', () => {
  // Runs after the outer setup, so the page is there already. The variant fills only the upper
  // left quarter of the set, which leaves (750, 150) on the set alone.
  beforeEach(() => {
    add('set', 'COMPONENT_SET', pageId, { x: 600, width: 200, height: 200 });
    add('variant', 'COMPONENT', 'set', { width: 100, height: 100 });
  });
  test.each([
    ['into the deepest frame', [150, 150], [], undefined, 'card'],
    ['beside what is dragged', [150, 150], ['card'], undefined, 'board'],
    ['into no group', [10, 210], [], undefined, 'board'],
    ['nowhere beyond a frame that cuts', [310, 310], [], undefined, null],
    ['into a variant', [610, 10], [], undefined, 'variant'],
    ['into no component set', [750, 150], [], undefined, null],
    ['into a named component set', [610, 10], [], new Set(['set']), 'set'],
  ])('%s', (_, [x, y], excluded, componentSetIds, expected) => {
    // At (610, 10) the variant takes the drop, but once the set is named, components are passed
    // over and the set takes it.
    const target = graph.hitTestDropTarget(x, y, new Set(excluded), pageId, { componentSetIds });
    expect(target?.id ?? null).toBe(expected);
  });
});
