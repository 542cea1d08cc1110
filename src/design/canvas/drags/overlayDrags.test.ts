/*
 * These tests run pointer presses, moves and double clicks on an editor built in memory, then
 * compare the nodes, the editor state and the undo labels with what is expected. Each test builds
 * its own scene and editor through `open`, so nodes and undo steps don't carry over, while one
 * renderer serves all the editors. A press yields a drag session that `drag` carries out, or that
 * a test moves and cancels by hand. Comparing the whole list of labels also proves that a gesture
 * without effect leaves no undo step.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { createEditor, type Editor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { type DesignNode, type Paint, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { layoutValueField } from '../fields/layoutValueField';
import { autoLayoutHitAt } from '../hits/autoLayoutHits';
import { doubleClick } from '../pointer/doubleClick';
import { pressSelect } from '../pointer/pressSelect';
import { at, drag } from '../testing/drags';
import { startGuide } from './startGuide';

beforeAll(loadLayoutEngine);
/**
 * Awaited while the module loads, thus before the `beforeAll` hook has run.
 */
const renderer = await createTestRenderer();

/** A frame at (100, 100) on an empty page. */
function open(fields: Partial<DesignNode> = {}) {
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const place = { x: 100, y: 100, width: 200, height: 100 };
  // `fields` is spread last, so a test can replace the white fill, as the gradient test does, or
  // the place.
  const frame = graph.createNode('FRAME', pageId, { fills: [solid(1, 1, 1)], ...place, ...fields });
  const editor = createEditor({ graph });
  editor.attachCanvasRenderer(renderer);
  return { graph, editor, pageId, frame };
}

/**
 * Oldest step first.
 */
const labels = ({ undo }: Editor) => undo.undoStack.map(({ label }) => label);

test('guides come out of the rulers, move into frames, are copied with Alt, and go back into a ruler', () => {
  const { editor, graph, pageId, frame } = open();
  const positions = (id: string) => graph.getNode(id)?.guides.map(({ position }) => position);
  // The guide ends on a whole number: 50.4 gives 50.
  drag(startGuide(editor, 'x', at(5, 50)), at(50.4, 50));
  expect(positions(pageId)).toEqual([50]);
  // A press one unit beside the guide without a target to drag to: it must add no step to the undo
  // stack.
  drag(pressSelect(editor, at(51, 400)));
  expect(labels(editor)).toEqual(['Add guide']);
  drag(pressSelect(editor, at(51, 400, { alt: true })), at(400, 400));
  expect(positions(pageId)).toEqual([50, 400]);
  // A guide's position counts from its owner, so page x 130 becomes 130 - 100 = 30 in the frame.
  drag(pressSelect(editor, at(51, 400)), at(130, 150));
  expect([positions(pageId), positions(frame.id)]).toEqual([[400], [30]]);
  expect(editor.state.guides.selected?.ownerId).toBe(frame.id);
  drag(pressSelect(editor, at(400, 400)), at(10, 400));
  expect(labels(editor)).toEqual(['Add guide', 'Add guide', 'Move guide to frame', 'Remove guide']);
  expect(editor.state.guides).toEqual({ preview: null, hovered: null, selected: null, redline: null });
});

test('a chosen guide is left for layers and for another page, where Delete would take it unseen', async () => {
  const { editor, graph, pageId, frame } = open();
  const choose = () => drag(startGuide(editor, 'x', at(5, 50)), at(50, 50));
  choose();
  editor.select([frame.id]);
  expect(editor.state.guides.selected).toBeNull();
  choose();
  expect(editor.state.guides.selected?.ownerId).toBe(pageId);
  // The guide must be chosen again before this, since selecting the frame has already cleared it.
  await editor.switchPage(graph.addPage('Other').id);
  expect(editor.state.guides.selected).toBeNull();
});

test('a guide that is dropped on a shape outside all frames belongs to the page', () => {
  const { editor, graph, pageId } = open();
  editor.createShape('RECTANGLE', 500, 100, 50, 50);
  // The point lies within the rectangle, which spans 500 to 550, yet the position stays 520 in
  // page space instead of 20 within the shape.
  drag(startGuide(editor, 'x', at(5, 50)), at(520, 120));
  expect(graph.getNode(pageId)?.guides).toMatchObject([{ axis: 'x', position: 520 }]);
});

test('a colour is dragged along a gradient past the next one, and Escape puts it back', () => {
  const [red, green, blue] = [solid(1, 0, 0), solid(0, 1, 0), solid(0, 0, 1)].map(({ color }) => color);
  const gradient: Paint = {
    ...solid(1, 0, 0),
    type: 'GRADIENT_LINEAR',
    gradientTransform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 },
    gradientStops: [red, green, blue].map((color, k) => ({ color, position: k / 4 })),
  };
  // The frame spans x 100 to 300 and the stops lie at 0, 0.25 and 0.5, so green is at 100 + 0.25 *
  // 200 = 150, where `slide` presses.
  const { editor, frame } = open({ fills: [gradient] });
  editor.select([frame.id]);
  editor.store.setState({ gradientEdit: { nodeId: frame.id, paint: 'fills', index: 0, stop: 0 } });
  const colors = () => frame.fills[0].gradientStops?.map(({ color }) => color);
  const slide = () => pressSelect(editor, at(150, 150));
  const given = slide();
  // x 500 would be (500 - 100) / 200 = 2 along the gradient, and is held at 1. Green thereby
  // passes blue, and the edited stop follows it to index 2.
  given?.move(at(500, 150));
  expect([colors(), frame.fills[0].gradientStops?.[2].position]).toEqual([[red, blue, green], 1]);
  expect(editor.state.gradientEdit?.stop).toBe(2);
  given?.cancel();
  expect([colors(), editor.state.gradientEdit?.stop]).toEqual([[red, green, blue], 0]);
  // A drag that ends where it began adds no step, nor did the cancelled one, so a single label
  // remains.
  drag(slide(), at(150, 150));
  drag(slide(), at(250, 150));
  expect(labels(editor)).toEqual(['Edit gradient']);
});

test('gaps and paddings of an auto layout are found where they lie, and typed there as one step', () => {
  const { editor, graph, frame } = open({ layoutMode: 'HORIZONTAL', itemSpacing: 20, paddingTop: 40, paddingLeft: 10 });
  // The children cover x 10 to 60 and 80 to 130, which leaves the gap of 20 between them, with its
  // middle at 70.
  for (const x of [10, 80]) graph.createNode('RECTANGLE', frame.id, { x, y: 40, width: 50, height: 50 });
  editor.select([frame.id]);
  const hit = (x: number, y: number) => {
    const { kind, side, index } = autoLayoutHitAt(editor, { x: 100 + x, y: 100 + y }) ?? {};
    // `join` turns a missing side and index into empty text, hence the trailing blank in 'frame '.
    return [kind, side ?? index].join(' ');
  };
  expect([hit(100, 20), hit(30, 15), hit(30, 25), hit(70, 70), hit(55, 45), hit(5, 70), hit(30, 60)]).toEqual([
    'padding-value top',
    'padding top',
    'frame ',
    'spacing-value 0',
    'spacing 0',
    'padding left',
    'children 0',
  ]);
  // Page point (170, 170) is (70, 70) in the frame, the spot that gave 'spacing-value 0' above.
  const gap = layoutValueField(editor, { x: 170, y: 170 });
  gap?.change('3');
  // Negative input ends at 0.
  gap?.change('-5');
  expect(frame.itemSpacing).toBe(0);
  // A decimal comma is accepted, and the changes typed before it merge with the commit into one
  // step.
  gap?.commit('32,5');
  // Neither text that is no number nor the padding's present value of 40 adds a step.
  layoutValueField(editor, { x: 200, y: 120 })?.commit('abc');
  layoutValueField(editor, { x: 200, y: 120 })?.commit('40');
  expect([frame.itemSpacing, frame.paddingTop, labels(editor)]).toEqual([32.5, 40, ['Update gap']]);
  const openField = vi.fn();
  doubleClick(editor, at(170, 170), { selectedBefore: new Set(), openField });
  expect(openField).not.toHaveBeenCalled();
  // Selected again so that the second double click differs from the first only in
  // `selectedBefore`: the field opens just when the frame was selected before the clicks began.
  editor.select([frame.id]);
  doubleClick(editor, at(170, 170), { selectedBefore: new Set([frame.id]), openField });
  expect(openField).toHaveBeenCalledOnce();
});
