/*
 * Drives the assembled editor through its public methods on a small real document, and reads back
 * the state, the graph and the events. Most tests start from open(), whose layer sizes and view of
 * 1000 × 800 explain the numbers expected below. listen() records one event from the moment it is
 * called, so what happened before doesn't count. Where the editor puts work off to a microtask,
 * the test awaits before it looks.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { DEFAULT_FRAME_FILL, type DesignNode, SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { createTestRenderer } from '../testing/createTestRenderer';
import { createEditor, type Editor } from './createEditor';
import type { EditorEvents } from './EditorEvents';

beforeAll(loadLayoutEngine);

/**
 * One renderer serves the editors of these tests in turn: open() attaches it to each new one, and
 * taking it off an editor leaves it fit for the next.
 */
const renderer = await createTestRenderer();

/** An editor with a frame of three boxes and a box beside it, and what it tells of one event. */
function open() {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  // Gives back the id alone, as the commands take ids. A layer is 10 × 10 unless the changes say
  // otherwise, as they do for the frame.
  const add = (type: DesignNode['type'], parentId: string, changes: Partial<DesignNode>) =>
    graph.createNode(type, parentId, { width: 10, height: 10, ...changes }).id;
  const frame = add('FRAME', page.id, { name: 'Карточка', width: 100, height: 100, fills: [DEFAULT_FRAME_FILL] });
  // The boxes cover x 0–10, 20–30 and 40–50 at y 5–15, inside the frame; the dot covers x 200–210
  // beside it.
  const boxes = [0, 20, 40].map((x) => add('RECTANGLE', frame, { x, y: 5 }));
  const dot = add('ELLIPSE', page.id, { x: 200, y: 0 });
  const editor = createEditor({ graph, getViewportSize: () => ({ width: 1000, height: 800 }) });
  editor.attachCanvasRenderer(renderer);
  return { editor, graph, page, frame, boxes, dot };
}

function listen<Name extends keyof EditorEvents>(editor: Editor, name: Name) {
  const heard = vi.fn<(...args: EditorEvents[Name]) => void>();
  editor.onEditorEvent(name, heard);
  return heard;
}

/**
 * A Set keeps the order of insertion, so the tests compare the order of the selection too.
 */
const selected = ({ state }: Editor) => [...state.selectedIds];

test('a layer is selected with all that is in it, once', () => {
  const { editor, frame, boxes, dot } = open();
  editor.select([frame, boxes[0]]);
  expect(selected(editor)).toEqual([frame]);
  // Adding a box drops the selected frame around it: a layer and its container aren't selected
  // together.
  editor.select([boxes[1]], true);
  editor.select([dot], true);
  expect(selected(editor)).toEqual([boxes[1], dot]);
  // Adding a layer that is already selected takes it out.
  editor.select([dot], true);
  expect(selected(editor)).toEqual([boxes[1]]);
});

test('the selection walks through the layers, siblings in a circle', () => {
  const { editor, frame, boxes, dot } = open();
  editor.select([boxes[0]]);
  // Next steps towards the lower index: from the first box it wraps round to the last, and
  // previous leads back.
  editor.selectNextSibling();
  expect(selected(editor)).toEqual([boxes[2]]);
  editor.selectPreviousSibling();
  editor.selectParent();
  expect(selected(editor)).toEqual([frame]);
  const heard = listen(editor, 'selection:changed');
  // The frame lies directly on the page, which can't be selected, so nothing changes and nothing
  // is told.
  editor.selectParent();
  expect(heard).not.toHaveBeenCalled();
  editor.selectInverse();
  expect(selected(editor)).toEqual([dot]);
});

test('a press selects the layer that lies there, and the free room of a frame that frame', () => {
  const { editor, frame, boxes, dot } = open();
  editor.selectAtPoint(5, 10);
  expect(selected(editor)).toEqual([boxes[0]]);
  editor.selectAtPoint(90, 90);
  expect(selected(editor)).toEqual([frame]);
  editor.enterContainer(frame);
  editor.selectAtPoint(25, 10);
  expect(selected(editor)).toEqual([boxes[1]]);
  // Leaving the frame selects it in place of the box inside.
  editor.exitContainer();
  expect([selected(editor), editor.state.enteredContainerId]).toEqual([[frame], null]);
  editor.enterContainer(frame);
  // The dot lies outside the entered frame, so new layers go to the page again.
  editor.select([dot]);
  expect(editor.getInsertionParent()).toBe(editor.state.currentPageId);
  editor.selectAtPoint(500, 500);
  expect(selected(editor)).toEqual([]);
  // Hit testing needs an attached canvas: the point that hit the first box before now gives null.
  editor.removeCanvasRenderer(renderer);
  expect(editor.hitTestAtPoint(5, 10)).toBeNull();
});

test('the point under the pointer stays where it is while the view zooms, within its limits', () => {
  const { editor } = open();
  const heard = listen(editor, 'viewport:changed');
  const before = editor.screenToCanvas(300, 200);
  // 1000 is cut to the upper limit of 256, with the canvas point under (300, 200) kept.
  editor.setZoomAroundPoint(1000, 300, 200);
  expect(editor.state.zoom).toBe(256);
  expect(editor.screenToCanvas(300, 200)).toEqual(before);
  // However large the step, one call goes no further than from 256 to 192, three quarters of it.
  editor.applyZoom(1000, 300, 200);
  expect(editor.state.zoom).toBe(192);
  editor.applyZoom(0, 0, 0);
  expect(heard).toHaveBeenCalledTimes(2);
  // A target that isn't finite is ignored, as the step of 0 was: the count stays at the two real
  // changes.
  editor.centerOn(Number.POSITIVE_INFINITY, 0);
  expect(heard).toHaveBeenCalledTimes(2);
});

test('everything fits in the middle without being enlarged, and what is in view stays where it is', () => {
  const { editor, frame, dot } = open();
  editor.zoomToFit();
  // The layers span 210 × 100, so the pans are (1000 − 210) / 2 = 395 and (800 − 100) / 2 = 350;
  // the zoom stops at 1 though there is room for more.
  expect(editor.state).toMatchObject({ zoom: 1, panX: 395, panY: 350 });
  const heard = listen(editor, 'viewport:changed');
  editor.revealNodes([frame]);
  expect(heard).not.toHaveBeenCalled();
  editor.pan(-2000, 0);
  editor.revealNodes([dot]);
  expect(editor.screenToCanvas(500, 400)).toEqual({ x: 205, y: 5 });
});

test('a turned layer fits into the view as it is seen', () => {
  const { editor, graph, dot } = open();
  // The dot turns about its centre, (200 + 700, 5), and is then seen as 10 wide and 1400 high.
  graph.updateNode(dot, { width: 1400, rotation: 90 });
  editor.select([dot]);
  editor.zoomToSelection();
  // The height decides: 1400 and a margin of 80 at both ends make 1560. Unturned, the width would
  // have decided, with 1000 / 1560.
  expect(editor.state.zoom).toBeCloseTo(800 / 1560);
  expect(editor.screenToCanvas(500, 400)).toEqual({ x: expect.closeTo(900), y: expect.closeTo(5) });
});

test('a panel that opens over zoomed work takes no more of the zoom than it must', () => {
  const { editor, dot } = open();
  editor.centerOn(205, 5, 80);
  editor.keepNodesInView([dot], 80);
  // 10 × 64 = 640, which is the height of 800 less 80 at both ends. The width would have allowed
  // 84.
  expect(editor.state.zoom).toBe(64);
  // At 200 the dot is 2000 across, larger than the view before a margin is taken off, and the zoom
  // is left alone.
  editor.centerOn(205, 5, 200);
  editor.keepNodesInView([dot], 80);
  expect(editor.state.zoom).toBe(200);
});

test('drawing is asked for as much as has changed', async () => {
  const { editor, graph, dot } = open();
  const [render, repaint] = [listen(editor, 'render:requested'), listen(editor, 'repaint:requested')];
  graph.updateNode(dot, { name: 'Точка' });
  expect([render.mock.calls.length, repaint.mock.calls.length]).toEqual([1, 0]);
  // Nine changes in one batch make a single request, which comes in a microtask; hence the await.
  graph.withLayoutMutations(() => {
    for (let x = 0; x < 9; x++) graph.updateNode(dot, { x });
  });
  await Promise.resolve();
  expect(render).toHaveBeenCalledTimes(2);
  editor.setHoveredNode(dot);
  // Hovering over the same layer again asks for nothing.
  editor.setHoveredNode(dot);
  expect([render.mock.calls.length, repaint.mock.calls.length]).toEqual([2, 1]);
  const end = editor.beginInteractiveEdit();
  end();
  // Ending twice is harmless: these three calls add two repaints, not three.
  end();
  expect(repaint).toHaveBeenCalledTimes(3);
});

test('only a new gesture counts as one', () => {
  const { editor } = open();
  const heard = listen(editor, 'navigation:changed');
  // The step from pan to zoom stays within one gesture. Settling and idle end it without counting,
  // so the second zoom makes 2.
  const generations = (['pan', 'zoom', 'settling', 'idle', 'zoom'] as const).map((phase) => {
    editor.setNavigationPhase(phase);
    return editor.state.navigation.generation;
  });
  expect(generations).toEqual([1, 1, 1, 1, 2]);
  // The same phase without a new input time is not told again.
  editor.setNavigationPhase('zoom');
  expect(heard).toHaveBeenCalledTimes(5);
});

test('instances follow their component as soon as the commands have run', async () => {
  const { editor, graph, page } = open();
  const component = graph.createNode('COMPONENT', page.id, { width: 50, height: 50 });
  graph.createNode('RECTANGLE', component.id, { name: 'Фон', width: 50, height: 50 });
  const instance = graph.createInstance(component.id, page.id);
  const [ground] = graph.getChildren(component.id);
  // The component's own layer changes, not the instance's; the copy in the instance follows in a
  // microtask.
  graph.updateNode(ground.id, { cornerRadius: 8 });
  await Promise.resolve();
  expect(graph.getChildren(instance?.id ?? '')).toMatchObject([{ cornerRadius: 8 }]);
  editor.dispose();
});

test('each page is shown as it was left, and only the last one asked for', async () => {
  const { editor, graph, page } = open();
  editor.pan(30, 0);
  const [second, third] = [graph.addPage('Вторая').id, graph.addPage('Третья').id];
  // Both switches are under way at once, and the later request wins, whichever finishes first.
  await Promise.all([editor.switchPage(second), editor.switchPage(third)]);
  expect(editor.state).toMatchObject({ currentPageId: third, panX: 0 });
  // The third page is the last, and pages don't go round in a circle as siblings do.
  await editor.switchToNextPage();
  expect(editor.state.currentPageId).toBe(third);
  await editor.switchPage(page.id);
  expect(editor.state).toMatchObject({ currentPageId: page.id, panX: 30 });
});

test('a page that opens before its canvas is there stays as it was saved: only the canvas can lay it out', async () => {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  // In a horizontal row the label belongs at x 0, so a saved 70 shows whether layout has run.
  const row = graph.createNode('FRAME', pageId, { layoutMode: 'HORIZONTAL', width: 300, height: 100 });
  graph.createNode('RECTANGLE', row.id, { name: 'Label', x: 70 });
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const editor = createEditor({ graph: opened });
  const [page] = opened.getPages();
  await editor.switchPage(page.id);
  expect(layerNamed(opened, page.id, 'Label').x).toBe(70);
  // With a canvas attached, the same switch lays the row out.
  editor.attachCanvasRenderer(renderer);
  await editor.switchPage(page.id);
  expect(layerNamed(opened, page.id, 'Label').x).toBe(0);
});

test('a deleted page gives way to its neighbour at once, and the last one stays', async () => {
  const { editor, graph, page } = open();
  const second = graph.addPage('Вторая').id;
  const third = graph.addPage('Третья').id;
  editor.movePage(third, 1);
  expect(editor.getPages().map(({ id }) => id)).toEqual([page.id, third, second]);
  // The page that moves up into the deleted one's place is shown.
  editor.deletePage(page.id);
  expect(editor.state.currentPageId).toBe(third);
  editor.deletePage(second);
  // A document keeps at least one page, so this call changes nothing.
  editor.deletePage(third);
  expect(editor.getPages().map(({ id }) => id)).toEqual([third]);
});

test('another document takes the place of the first, and nothing of that stays selected', () => {
  const { editor, page, dot } = open();
  editor.select([dot]);
  const [pageChanged, replaced] = [listen(editor, 'page:changed'), listen(editor, 'graph:replaced')];
  const graph = new SceneGraph();
  const [first] = graph.getPages();
  // page:changed is told only when the ids differ, so the new document opens with an added page
  // instead of the one it began with.
  const { id } = graph.addPage('Другая');
  graph.deleteNode(first.id);
  editor.replaceGraph(graph);
  expect([selected(editor), editor.graph, editor.state.currentPageId]).toEqual([[], graph, id]);
  expect([pageChanged.mock.calls, replaced.mock.calls]).toEqual([[[id, page.id]], [[graph]]]);
});
