/*
 * Checks what drags on the design canvas do to a scene, from the press to the release, with a real
 * editor, layout engine and renderer. Most tests build the scene of `open`, press at a place on
 * the page and pass the drag to `drag` with the places that the hand goes to; those that look at a
 * drag under way call `move`, `commit` and `cancel` themselves. Results are read from the scene
 * graph, the selection and the labels of the undo stack. Where undo or Escape has to bring
 * everything back, `graphState` from before is compared with the one after.
 */
import { beforeAll, expect, test } from 'vitest';
import { createEditor, type Editor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { type DesignNode, getNodeSpace, SceneGraph } from '#design/scene';
import { graphState, layerNamed, solid } from '#design/scene/testing';
import { computeAllLayouts, loadLayoutEngine } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { groupHandleAt, handleAt } from '../hits/selectionHits';
import { doubleClick } from '../pointer/doubleClick';
import { pressSelect } from '../pointer/pressSelect';
import { toolsInHand } from '../pointer/toolsInHand';
import { at, drag } from '../testing/drags';
import { redoNext, takeBackVertex, undoLast } from './penSteps';
import { resizedBox } from './resizedBox';
import { startDraw } from './startDraw';
import { finishPath, startPenDrag } from './startPenDrag';
import { startResize } from './startResize';
import { editTextAt } from './startTextSelection';

// The engine loads in a hook, but the two awaits below run while the file itself is loaded, so
// fonts and renderer are there before any test starts.
beforeAll(loadLayoutEngine);
loadTestFonts(await loadDrawingLibrary());
/**
 * One renderer serves all editors of this file; `open` attaches it to each.
 */
const renderer = await createTestRenderer();

/** A phone's screen with a box in it, a row of three beside it, and a box on the page. */
function open() {
  // Places that the tests count on: the screen covers (0, 0) to (200, 300), the box in it (20, 20)
  // to (80, 60), the row (400, 0) to (740, 100), and the free box (20, 400) to (70, 450).
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  // Layers are red unless the fields say otherwise, as `fields` is spread last.
  const add = (type: DesignNode['type'], parentId: string, fields: Partial<DesignNode>) =>
    graph.createNode(type, parentId, { fills: [solid(1, 0, 0)], ...fields }).id;
  const screen = add('FRAME', pageId, { name: 'Screen', width: 200, height: 300 });
  const box = add('RECTANGLE', screen, { name: 'Box', x: 20, y: 20, width: 60, height: 40 });
  const row = add('FRAME', pageId, {
    name: 'Row',
    x: 400,
    width: 340,
    height: 100,
    layoutMode: 'HORIZONTAL',
    itemSpacing: 10,
  });
  // The cells lie where the row's layout would put them: 100 wide with gaps of 10, so at 0, 110
  // and 220. Hence no layout has to run first.
  const cells = [0, 1, 2].map((k) => add('RECTANGLE', row, { name: `Cell ${k}`, x: k * 110, width: 100, height: 100 }));
  const free = add('RECTANGLE', pageId, { name: 'Free', x: 20, y: 400, width: 50, height: 50 });
  const editor = createEditor({ graph });
  editor.attachCanvasRenderer(renderer);
  // Without snapping a layer moves by just as much as the hand. Tests about snapping switch it on
  // again.
  editor.store.setState({ snappingPreferences: { geometry: false, objects: false, pixelGrid: false } });
  return { graph, editor, pageId, screen, box, row, cells, free };
}

/**
 * Oldest step first. An empty list means that nothing was recorded.
 */
const labels = ({ undo }: Editor) => undo.undoStack.map(({ label }) => label);

test.each([
  ['of one layer', 0],
  ['of several layers', 1],
])('a side %s that is pulled follows its variable no more, and undo brings both back', (_, others) => {
  const { editor, graph, free, pageId } = open();
  const { id: collectionId } = graph.createCollection('Sizes');
  const { id } = graph.createVariable('Side', 'FLOAT', collectionId, 50);
  for (const side of ['width', 'height']) graph.bindVariable(free, side, id);
  // The other layer lies within the free one, so the box around both is the free one's own, and
  // its right side is in the same place in both cases.
  const inside = Array.from({ length: others }, () =>
    graph.createNode('RECTANGLE', pageId, { x: 30, y: 410, width: 10, height: 10 }),
  );
  const before = graphState(graph);
  editor.select([free, ...inside.map((layer) => layer.id)]);
  // (70, 425) is the middle of the right side. Pulled by 30, the width goes from 50 to 80.
  drag(pressSelect(editor, at(70, 425)), at(100, 425));
  const { width, boundVariables } = graph.getNode(free) ?? {};
  // Only the width has changed, so the height stays bound.
  expect([width, boundVariables]).toEqual([80, { height: id }]);
  editor.undoAction();
  expect(graphState(graph)).toEqual(before);
});

test('what grows with a frame that is pulled follows its variables no more, and undo brings them back', () => {
  const { editor, graph, pageId } = open();
  // With SCALE on both axes the layers grow and shrink in proportion to the frame.
  const scaled = { horizontalConstraint: 'SCALE', verticalConstraint: 'SCALE' } as const;
  const { id: frame } = graph.createNode('FRAME', pageId, { x: 20, y: 500, width: 80, height: 80 });
  const { id: sun } = graph.createNode('ELLIPSE', frame, { width: 50, height: 50, ...scaled });
  const text = { text: 'Tea', fontSize: 20, width: 40, height: 24, textAutoResize: 'WIDTH_AND_HEIGHT' } as const;
  const { id: letters } = graph.createNode('TEXT', frame, { ...text, ...scaled });
  const { id: collectionId } = graph.createCollection('Sizes');
  const { id } = graph.createVariable('Size', 'FLOAT', collectionId, 20);
  // The variables are bound to layers inside the frame, and not to the frame that is pulled.
  for (const field of ['fontSize', 'letterSpacing']) graph.bindVariable(letters, field, id);
  for (const side of ['width', 'height']) graph.bindVariable(sun, side, id);
  const before = graphState(graph);
  editor.select([frame]);
  // The frame's lower right corner goes from (100, 580) to (60, 540), so 80 × 80 becomes 40 × 40.
  // Half of it is left, which makes the letters 10 and the sun 25.
  drag(pressSelect(editor, at(100, 580)), at(60, 540));
  expect(graph.getNode(letters)).toMatchObject({ fontSize: 10, boundVariables: {} });
  expect(graph.getNode(sun)).toMatchObject({ width: 25, boundVariables: {} });
  editor.undoAction();
  expect(graphState(graph)).toEqual(before);
});

test.each<[string, (editor: Editor) => void]>([
  ['a component', (editor) => editor.createComponentFromSelection()],
  ['a group', (editor) => editor.groupSelected()],
  ['a component that was a group', (editor) => [editor.groupSelected(), editor.createComponentFromSelection()]],
  ['a frame', (editor) => editor.frameSelection()],
])('the word on a button that is %s keeps its size and its place in the middle', (_, make) => {
  const { editor, graph, pageId, row } = open();
  // The ground's middle is (220, 624): 100 + 240 / 2 and 600 + 48 / 2. The word, 60 × 18 at (190,
  // 615), has the same one.
  const ground = graph.createNode('RECTANGLE', pageId, { name: 'Ground', x: 100, y: 600, width: 240, height: 48 });
  const letters = { text: 'Buy now', fontSize: 14, textAutoResize: 'WIDTH_AND_HEIGHT' } as const;
  const word = graph.createNode('TEXT', pageId, { name: 'Word', x: 190, y: 615, width: 60, height: 18, ...letters });
  editor.select([ground.id, word.id]);
  make(editor);
  const [button] = editor.getSelectedNodes();
  const expectWhole = (node: DesignNode) => {
    // Looked up by name, as the layers of an instance have ids of their own.
    const [box, text] = ['Ground', 'Word'].map((name) => layerNamed(graph, node.id, name));
    expect(text).toMatchObject({ fontSize: 14, width: 60, height: 18 });
    // 30 and 9 are half the word's width and height. With 0 digits `toBeCloseTo` lets the middles
    // differ by less than half a pixel.
    expect(text.x + 30).toBeCloseTo(box.x + box.width / 2, 0);
    expect(text.y + 9).toBeCloseTo(box.y + box.height / 2, 0);
  };
  const pull = (node: DesignNode, x: number, y: number) => {
    editor.select([node.id]);
    // The button lies right on the page here, so its own x and y are page coordinates.
    const corner = { x: node.x + node.width, y: node.y + node.height };
    drag(pressSelect(editor, at(corner.x, corner.y)), at(corner.x + x, corner.y + y));
    expectWhole(node);
  };
  // Each pull starts from the size that the last one left: 240 × 48 becomes 120 × 48, then 320 ×
  // 78, then 280 × 43.
  for (const [x, y] of [
    [-120, 0],
    [200, 30],
    [-40, -35],
  ])
    pull(button, x, y);

  // Only a component can have an instance. For the others this is false, and the button itself
  // goes through the rest.
  const instance = button.type === 'COMPONENT' && editor.createInstanceFromComponent(button.id, 100, 900);
  const shown = graph.getNode(instance || button.id) ?? button;
  pull(shown, 90, 20);
  // In the row the layout gives the button its size, and no hand does. The word has to stay in the
  // middle there, too.
  editor.reorderChildWithUndo(shown.id, row, 0);
  editor.updateNodeWithUndo(shown.id, { layoutGrow: 1 });
  expectWhole(shown);
});

test('a layer that is dragged out of its frame stays where it is seen, and undo brings it back', () => {
  const { editor, graph, box, screen, pageId } = open();
  const before = graphState(graph);
  // The hand goes 100 to the right and 350 down in all, so the box comes from (20, 20) to (120,
  // 370). The screen lies at the page's origin, so both places count from the same point.
  drag(pressSelect(editor, at(30, 30)), at(31, 31), at(130, 380));
  expect(graph.getNode(box)).toMatchObject({ parentId: pageId, x: 120, y: 370 });
  editor.undoAction();
  expect([graphState(graph), graph.getNode(box)?.parentId]).toEqual([before, screen]);
});

test('the copy of a variant is a variant in its set, and an instance in a frame', () => {
  const { editor, graph, pageId, screen } = open();
  const set = graph.createNode('COMPONENT_SET', pageId, { x: 1000, width: 300, height: 300 });
  const variant = graph.createNode('COMPONENT', set.id, {
    x: 20,
    y: 20,
    width: 60,
    height: 40,
    fills: [solid(1, 0, 0)],
  });
  const copyTo = (x: number, y: number) => {
    editor.select([variant.id]);
    // The variant lies at (1020, 20) on the page, and the press is 10 inside its corner.
    drag(pressSelect(editor, at(1030, 30, { alt: true })), at(x, y, { alt: true }));
    const [copy] = graph.getNodes(editor.state.selectedIds);
    return copy;
  };
  // 100 further down in the same set, the copy's y goes from 20 to 120.
  expect(copyTo(1030, 130)).toMatchObject({ type: 'COMPONENT', parentId: set.id, x: 20, y: 120 });
  expect(editor.getComponentSetVariantConflicts(set.id)).toEqual([]);
  const before = graphState(graph);
  // From x 1030 to 60 is 970 to the left: 1020 - 970 = 50. The screen lies at the origin, so that
  // is the x in it as well.
  expect(copyTo(60, 130)).toMatchObject({ type: 'INSTANCE', componentId: variant.id, parentId: screen, x: 50, y: 120 });
  // The variant and its first copy. The instance hasn't joined them.
  expect(set.childIds).toHaveLength(2);
  editor.undoAction();
  expect(graphState(graph)).toEqual(before);
});

test('on its way out of a frame a layer lies on the page, where it can be seen, and Escape puts it back into every instance', async () => {
  const { editor, graph, box, screen, pageId } = open();
  // A frame that clips would hide the box as soon as it is outside, if the box still belonged to
  // it.
  graph.updateNode(screen, { clipsContent: true });
  editor.select([screen]);
  editor.createComponentFromSelection();
  const [{ id: component }] = graph.getChildren(pageId).filter(({ type }) => type === 'COMPONENT');
  graph.createInstance(component, pageId, { x: 1000 });
  editor.clearSelection();
  // Instances take over changes of their component in a later task, so the test lets a timer pass
  // before it compares.
  const instancesFollow = () => new Promise((resolve) => setTimeout(resolve));
  await instancesFollow();
  const before = graphState(graph);
  const leaving = pressSelect(editor, at(30, 30, { meta: true }));
  leaving?.move(at(130, 380));
  await instancesFollow();
  // The box belongs to the page while it is still in the hand, and not only after the release.
  expect(graph.getNode(box)).toMatchObject({ parentId: pageId, x: 120, y: 370 });
  leaving?.cancel();
  await instancesFollow();
  // The instance is part of this state, so its copy of the box has to be back as well.
  expect(graphState(graph)).toEqual(before);
  const returning = pressSelect(editor, at(30, 30, { meta: true }));
  returning?.move(at(130, 380));
  returning?.move(at(40, 30));
  // Out of the frame and back in one drag: only the way from (30, 30) to (40, 30) counts, which
  // makes x 30 in the component.
  expect(graph.getNode(box)).toMatchObject({ parentId: component, x: 30, y: 20 });
});

test('a click selects and moves nothing; the free room of a selected frame is its own', () => {
  const { editor, graph, box, screen } = open();
  // No place follows the press, so it is a click.
  drag(pressSelect(editor, at(30, 30)));
  expect([...editor.state.selectedIds]).toEqual([box]);
  // The screen isn't selected, so a click on its free room selects nothing.
  drag(pressSelect(editor, at(150, 250)));
  expect([...editor.state.selectedIds]).toEqual([]);
  editor.select([screen]);
  drag(pressSelect(editor, at(150, 250)), at(160, 250));
  // The same place drags the screen now that it is selected. The single label also shows that the
  // clicks before recorded nothing.
  expect([graph.getNode(screen)?.x, labels(editor)]).toEqual([10, ['Move']]);
  // The screen lies 10 further right now, so the box starts at 30 and (40, 30) is on it.
  drag(pressSelect(editor, at(40, 30)));
  expect([...editor.state.selectedIds]).toEqual([box]);
});

test.each(['SECTION', 'COMPONENT', 'COMPONENT_SET', 'INSTANCE'] as const)(
  'a selected %s without a fill is dragged by its free room',
  (type) => {
    const { editor, graph, screen } = open();
    // Without a fill nothing is drawn at the place of the press, so only the selection can tell
    // what is meant.
    graph.updateNode(screen, { type, fills: [] });
    editor.select([screen]);
    drag(pressSelect(editor, at(150, 250)), at(160, 250));
    expect(graph.getNode(screen)?.x).toBe(10);
  },
);

test('Shift adds a layer and lets go of it by clicks, and keeps a drag straight', () => {
  const { editor, graph, box, free } = open();
  const shift = { shift: true };
  editor.select([free]);
  drag(pressSelect(editor, at(30, 30, shift)));
  expect([...editor.state.selectedIds]).toEqual([free, box]);
  drag(pressSelect(editor, at(30, 30, shift)));
  expect([...editor.state.selectedIds]).toEqual([free]);
  // The way is 100 across and 10 down. Shift keeps the longer one, so y stays 400. The layer is
  // selected already, and since the hand moves, Shift doesn't take it out.
  drag(pressSelect(editor, at(30, 410, shift)), at(130, 420, shift));
  expect(graph.getNode(free)).toMatchObject({ x: 120, y: 400 });
});

test('Shift and a click take a card out of the selection, and not a part of it in', () => {
  const { editor, graph, screen, free } = open();
  const card = graph.createNode('FRAME', screen, {
    x: 20,
    y: 100,
    width: 100,
    height: 100,
    fills: [solid(0, 1, 0)],
  }).id;
  // This part lies at the card's corner, so (30, 110) is on both of them.
  graph.createNode('RECTANGLE', card, { width: 50, height: 50, fills: [solid(0, 0, 1)] });
  editor.select([free, card]);
  // The card is selected, so the click means the card, although its part is on top.
  drag(pressSelect(editor, at(30, 110, { shift: true })));
  expect([...editor.state.selectedIds]).toEqual([free]);
  drag(pressSelect(editor, at(30, 110, { shift: true })));
  // The card has come in again after the free box, as the order of the selection shows.
  expect([...editor.state.selectedIds]).toEqual([free, card]);
});

test.each([
  ['Shift', { shift: true }, false],
  ['the switch for several', { isFinger: true }, true],
])('with %s a box adds what it touches, and a press beside all layers drops nothing', (_, held, addsToSelection) => {
  const { editor, row, free } = open();
  // With a finger it is the switch that adds, and with Shift it is the key. The switch is off in
  // that case.
  editor.setAddsToSelection(addsToSelection);
  editor.select([row]);
  drag(pressSelect(editor, at(300, 500, held)));
  expect([...editor.state.selectedIds]).toEqual([row]);
  // The rectangle from (60, 420) to (200, 500) covers only a part of the free box, which ends at
  // (70, 450). Touching it is enough.
  drag(pressSelect(editor, at(200, 500, held)), at(60, 420, held));
  expect([...editor.state.selectedIds]).toEqual([row, free]);
  // The free box is selected by now, so a press on its middle takes it out again.
  drag(pressSelect(editor, at(45, 425, held)));
  expect([...editor.state.selectedIds]).toEqual([row]);
});

test('with Shift a layer comes into the frame on which it lies, wherever the hand has drifted', () => {
  const { editor, graph, screen, free } = open();
  graph.updateNode(free, { x: 300, y: 100 });
  // The hand comes back to where it was, so the next drag starts with the layer at (300, 100).
  drag(pressSelect(editor, at(310, 110)), at(312, 110), at(310, 110));
  // The hand goes 250 to the left and 140 up. Shift keeps the first only, which puts the layer at
  // (50, 100), in the screen, while the hand at y -30 is outside of it.
  drag(pressSelect(editor, at(310, 110, { shift: true })), at(60, -30, { shift: true }));
  expect(graph.getNode(free)).toMatchObject({ parentId: screen, x: 50, y: 100 });
});

test('with Alt a copy is dragged away, and Escape leaves none', () => {
  const { editor, graph, free } = open();
  const before = graphState(graph);
  const copying = pressSelect(editor, at(30, 410, { alt: true }));
  copying?.move(at(130, 410, { alt: true }));
  // The copy exists as soon as the drag is under way, and there is just one.
  expect(graph.nodes.size).toBe(Object.keys(before.nodes).length + 1);
  copying?.cancel();
  // Escape removes the copy and selects the original again.
  expect([graphState(graph), [...editor.state.selectedIds]]).toEqual([before, [free]]);
  drag(pressSelect(editor, at(30, 410, { alt: true })), at(130, 410, { alt: true }));
  const [copy] = editor.state.selectedIds;
  expect([copy !== free, graph.getNode(copy)?.x, graph.getNode(free)?.x]).toEqual([true, 120, 20]);
  // The copy and its move are one step, and the cancelled drag has left none.
  expect(labels(editor)).toEqual(['Duplicate']);
});

test('copies that are dragged away with Alt lie over each other as their originals, whatever was selected first', () => {
  const { editor, graph, free, pageId } = open();
  // Made after the free box, so it lies on top of it.
  const words = graph.createNode('RECTANGLE', pageId, { name: 'Words', x: 30, y: 410, width: 10, height: 10 }).id;
  // Selected in the other order than they lie in. The copies have to follow the layers, and not
  // this list.
  editor.select([words, free]);
  drag(pressSelect(editor, at(60, 440, { alt: true })), at(160, 440, { alt: true }));
  const names = graph.getChildren(pageId).map(({ name }) => name);
  // The list runs from the bottom to the top: the originals first, then both copies in the same
  // order.
  expect(names.slice(-4)).toEqual(['Free', 'Words', 'Free', 'Words']);
});

test('the copy of a frame doesn’t fall into the frame that it was made of', () => {
  const { editor, graph, row, pageId } = open();
  editor.select([row]);
  // The copy moves by (30, 40) and is let go over the row itself, which could take it in as it
  // would any other layer.
  drag(pressSelect(editor, at(450, 50, { alt: true })), at(480, 90, { alt: true }));
  const [copy] = editor.state.selectedIds;
  expect(graph.getNode(copy)).toMatchObject({ name: 'Row', parentId: pageId, x: 430, y: 40 });
});

// The columns: what changes in the row, what changes in Cell 1, where the pointer goes in the row,
// the order after it, and the line. Cell 1 reaches from 110 to 210, so 180 is in its right half,
// and the line is in the gap after it, at 215. At 130 the pointer is in its left half, and the
// line is at 105.
test.each<[string, Partial<DesignNode>, Partial<DesignNode>, [number, number], string, object | null]>([
  ['beside its neighbour', {}, {}, [180, 50], 'Cell 0 Cell 1 Copy Cell 2', { x: 215, y: 0 }],
  ['beside a wider one', {}, { width: 110 }, [130, 50], 'Cell 0 Copy Cell 1 Cell 2', { x: 105, y: 0 }],
  ['in one that is larger', {}, { width: 110, height: 110 }, [130, 50], 'Cell 0 Cell 1 Cell 2', null],
  ['in the next line', { layoutWrap: 'WRAP', width: 240 }, {}, [20, 160], 'Cell 0 Cell 1 Copy Cell 2', { y: 110 }],
])(
  'a card that is dragged with Alt within its row lands %s, where the line was',
  (_, row, neighbour, to, order, line) => {
    const { editor, graph, cells, row: rowId } = open();
    // Frames can hold layers, so each card could take in the copy, too. Only the one that is
    // larger both ways, 110 × 110, does so.
    for (const id of cells) graph.updateNode(id, { type: 'FRAME' });
    graph.updateNode(cells[1], neighbour);
    graph.updateNode(rowId, { height: 220, counterAxisSpacing: 10, ...row });
    // Cells that wrap or are wider lie elsewhere, and the press needs their new places.
    computeAllLayouts(graph, rowId);
    editor.select([cells[0]]);
    const copying = pressSelect(editor, at(450, 50, { alt: true }));
    copying?.move(at(400 + to[0], to[1], { alt: true }));
    // Read before the release, while the line is still shown.
    const shown = editor.state.layoutInsertIndicator;
    copying?.commit();
    // A copy has its original's name, so it is told apart by being selected.
    const names = graph.getChildren(rowId).map(({ id, name }) => (editor.state.selectedIds.has(id) ? 'Copy' : name));
    // Without a line `line` is null, and `&&` passes that null on.
    expect([names.join(' '), shown]).toEqual([order, line && expect.objectContaining({ parentId: rowId, ...line })]);
    editor.undoAction();
    // A single undo takes the copy away, and no step is left after it.
    expect([graph.getNode(rowId)?.childIds, editor.undo.canUndo]).toEqual([cells, false]);
  },
);

// At 60 the right side of Cell 0 has come to 160, just the middle of Cell 1, and the order stays.
// One pixel more changes it. At 171 that side is at 271, past the middle of Cell 2 at 270.
test.each([
  [60, 'Cell 0 Cell 1 Cell 2', []],
  [61, 'Cell 1 Cell 0 Cell 2', ['Reorder']],
  [171, 'Cell 1 Cell 2 Cell 0', ['Reorder']],
])('in a row a layer that moves by %i comes to its place there', (way, order, steps) => {
  const { editor, graph, row, cells } = open();
  editor.select([cells[0]]);
  drag(pressSelect(editor, at(450, 50)), at(450 + way, 50));
  expect(
    graph
      .getChildren(row)
      .map(({ name }) => name)
      .join(' '),
  ).toBe(order);
  // A layer that goes back to its old place records no step.
  expect(labels(editor)).toEqual(steps);
});

test('in a turned row a layer stays in its place as long as it touches the row', () => {
  const { editor, graph, row, cells } = open();
  graph.updateNode(row, { rotation: 45 });
  editor.select([cells[0]]);
  // The row turns about its middle (570, 50), so Cell 0, whose middle was 120 to the left, has it
  // at about (485, -35) now. The way is across the row and about 78 long. The hand is outside the
  // row then, but the cell still touches it, as the two would part only at 100.
  drag(pressSelect(editor, at(485, -35)), at(485 - 55, -35 + 55));
  expect([graph.getNode(row)?.childIds, labels(editor)]).toEqual([cells, []]);
});

test.each([
  ['takes in what it comes to cover', false],
  ['leaves that alone with Space', true],
])('a section that is moved %s', (_, keepsParents) => {
  const { editor, graph, pageId, free } = open();
  const fills = [solid(0, 0, 1)];
  // The section covers (0, 500) to (100, 600), below the free box.
  const section = graph.createNode('SECTION', pageId, { y: 500, width: 100, height: 100, fills }).id;
  editor.select([section]);
  const moving = pressSelect(editor, at(50, 550));
  // Space is told to the drag before it moves, with false in the other case.
  moving?.holdSpace?.(keepsParents);
  // 120 up, the section reaches from 380 to 480 and covers the free box, which lies between 400
  // and 450.
  drag(moving, at(50, 430));
  expect(graph.getNode(free)?.parentId).toBe(keepsParents ? pageId : section);
});

test('layers that are dropped into a row come in at the line, in their order', () => {
  const { editor, graph, row, free } = open();
  editor.select([free]);
  // 515 is at the left end of Cell 1, which starts at 510, so the layer comes in before it.
  drag(pressSelect(editor, at(30, 410)), at(515, 50));
  expect(graph.getChildren(row).map(({ name }) => name)).toEqual(['Cell 0', 'Free', 'Cell 1', 'Cell 2']);
  // Cell 0 is 100 wide and the gap is 10, so the layer starts at 110.
  expect([graph.getNode(free)?.x, labels(editor)]).toEqual([110, ['Reorder']]);
  editor.undoAction();
  expect(graph.getNode(free)).toMatchObject({ x: 20, y: 400 });
});

test('a masked photo that is dropped into a row comes in at the line, and stays masked', () => {
  const { editor, graph, pageId, row, free } = open();
  const photo = graph.createNode('RECTANGLE', pageId, { name: 'Photo', x: 10, y: 390, width: 80, height: 80 }).id;
  // The free box lies below the photo and is its mask.
  graph.updateNode(free, { isMask: true });
  editor.select([free, photo]);
  drag(pressSelect(editor, at(30, 410)), at(515, 50));
  // The two come in as one group. As separate cells the mask would no longer lie under the photo.
  expect(graph.getChildren(row).map(({ name }) => name)).toEqual(['Cell 0', 'Mask group', 'Cell 1', 'Cell 2']);
  // The photo starts 10 to the left of the mask and 10 above it, and does so in the group as well.
  expect(graph.getNode(photo)).toMatchObject({ parentId: graph.getNode(free)?.parentId, x: -10, y: -10 });
});

test('a layer that lies freely in a row moves there, and keeps its place among the others', () => {
  const { editor, graph, row, cells } = open();
  // The row's layout doesn't place such a layer, so it can be put anywhere without changing the
  // order.
  graph.updateNode(cells[0], { layoutPositioning: 'ABSOLUTE' });
  editor.select([cells[0]]);
  // The way is 240 across and 20 down, which is the layer's new place, as it started at (0, 0).
  drag(pressSelect(editor, at(450, 50)), at(690, 70));
  expect([graph.getNode(row)?.childIds, graph.getNode(cells[0])?.x, graph.getNode(cells[0])?.y]).toEqual([
    cells,
    240,
    20,
  ]);
});

test('with Control a layer leaves its row, and lies over the rest of it', () => {
  const { editor, graph, row, cells } = open();
  const [first, ...others] = cells;
  editor.select([first]);
  const control = { control: true };
  drag(pressSelect(editor, at(450, 50)), at(470, 60, control));
  // The last child is drawn on top of the others.
  expect(graph.getNode(row)?.childIds).toEqual([...others, first]);
  expect(graph.getNode(first)).toMatchObject({ layoutPositioning: 'ABSOLUTE', x: 20, y: 10 });
  // Cell 1 has moved from 110 to 0, into the room that was left.
  expect([graph.getNode(others[0])?.x, labels(editor)]).toEqual([0, ['Move']]);
});

test('a row that runs from right to left because of what is around it fills up that way', () => {
  const { editor, graph, row, screen, cells, free } = open();
  // The direction comes from the screen, and not from the row. The screen is widened so that the
  // row, which ends at 740, fits into it.
  graph.updateNode(screen, { layoutDirection: 'RTL', width: 800 });
  graph.reparentNode(row, screen);
  computeAllLayouts(editor.graph, row);
  editor.select([free]);
  // 405 is at the left end of the row, which is its last place when it runs from right to left.
  drag(pressSelect(editor, at(30, 410)), at(405, 50));
  expect(graph.getNode(row)?.childIds).toEqual([...cells, free]);
});

test('a press beside what was entered leaves it, and all around it when nothing lies there', () => {
  const { editor, graph, screen, box } = open();
  const inner = graph.createNode('FRAME', screen, { x: 100, y: 100, width: 50, height: 50 });
  const press = (x: number, y: number) => {
    // The selection is cleared and the inner frame entered again for each press, so that none
    // depends on the one before.
    editor.select([]);
    editor.enterContainer(inner.id);
    drag(pressSelect(editor, at(x, y)));
    return [editor.state.enteredContainerId, ...editor.state.selectedIds];
  };
  // The first press is in the inner frame, which stays entered. The second is on the box beside
  // it, so the screen is entered in its place. The third is on free room of the screen, and
  // nothing is entered any more.
  expect([press(120, 120), press(30, 30), press(30, 250)]).toEqual([[inner.id], [screen, box], [null]]);
  editor.select([screen]);
  editor.enterContainer(screen);
  drag(pressSelect(editor, at(30, 30)), at(40, 30));
  // The screen is selected and entered. The press takes the box in it, and the screen itself
  // stays.
  expect([graph.getNode(screen)?.x, graph.getNode(box)?.x]).toEqual([0, 30]);
});

test('where rows wrap, a layer goes from one to another, and back at its place nothing has happened', () => {
  const { editor, graph, row, cells } = open();
  // Only two cells fit into 240, so Cell 2 starts the second line, at (400, 110) on the page.
  graph.updateNode(row, { layoutWrap: 'WRAP', width: 240, height: 220 });
  computeAllLayouts(editor.graph, row);
  editor.select([cells[2]]);
  const moving = pressSelect(editor, at(450, 150));
  moving?.move(at(430, 50));
  // The hand has been in the other line and is now 3 away from the press. That has to count as no
  // change.
  moving?.move(at(450, 153));
  moving?.commit();
  expect(labels(editor)).toEqual([]);
  drag(pressSelect(editor, at(450, 150)), at(430, 50));
  // 430 is in the left half of Cell 0, so Cell 2 comes before it.
  expect(graph.getNode(row)?.childIds).toEqual([cells[2], cells[0], cells[1]]);
});

test('several layers are resized and turned together, by the box around them', () => {
  const { editor, graph, box, free } = open();
  const boxOf = (id: string) => {
    const { x, y, width, height, rotation } = graph.getNode(id) ?? {};
    // Turning leaves small fractions, which are rounded away here.
    return [x, y, width, height, rotation].map((value) => Math.round(value ?? 0));
  };
  editor.select([box, free]);
  // The box reaches from (20, 20) to (80, 450).
  drag(pressSelect(editor, at(80, 450)), at(140, 880));
  // The box around both grows from 60 × 430 to 120 × 860, twice as large. The free box was 380
  // below the top, so it is 760 below now, at 780.
  expect([boxOf(box), boxOf(free)]).toEqual([
    [20, 20, 120, 80, 0],
    [20, 780, 100, 100, 0],
  ]);
  editor.undoAction();
  // The middle of both is (50, 235). The press is right above it, and the hand goes to the same
  // distance on its right, a quarter turn.
  drag(pressSelect(editor, at(50, -4)), at(289, 235));
  // The box's middle was 195 above the common one and is now 195 to the right of it, at (245,
  // 235). With half of 60 and of 40 taken off, that is (215, 215).
  expect([boxOf(box), boxOf(free)]).toEqual([
    [215, 215, 60, 40, 90],
    [-165, 205, 50, 50, 90],
  ]);
  // The undo has removed the step of resizing, so only the turn is left.
  expect(labels(editor)).toEqual(['Rotate']);
});

test('a layer that is selected beside a locked one is resized, but not turned', () => {
  const { editor, box, free } = open();
  editor.graph.updateNode(free, { locked: true });
  editor.select([box, free]);
  // (80, 60) is the box's lower right corner. The other place is 8 further out both ways and has
  // no handle.
  expect([handleAt(editor, at(80, 60)), handleAt(editor, at(88, 68))]).toMatchObject([{ node: { id: box } }, null]);
  // There is no box around both, since only one of the two can be moved.
  expect(groupHandleAt(editor, at(20, 20))).toBeNull();
});

test('a resized instance keeps its size and its layers their places when the component changes, also within a resized frame', async () => {
  const { editor, graph, pageId, screen } = open();
  const scale = { horizontalConstraint: 'SCALE' } as const;
  const component = graph.createNode('COMPONENT', pageId, { x: 2000, width: 100, height: 100 });
  const dot = graph.createNode('ELLIPSE', component.id, { x: 10, width: 41, height: 20, ...scale });
  const alone = graph.createInstance(component.id, pageId, { x: 1000 });
  const framed = graph.createInstance(component.id, screen, { ...scale });
  // An instance's layers are copies of the component's, so the dot is looked up in each instance.
  const layerOf = (instance: DesignNode | null) => graph.getChildren(instance?.id ?? '')[0];
  const places = () => [alone, framed, layerOf(alone), layerOf(framed)].map((node) => [node?.x, node?.width]);
  editor.select([alone?.id ?? '']);
  drag(pressSelect(editor, at(1100, 100)), at(1133, 100));
  editor.select([screen]);
  drag(pressSelect(editor, at(200, 300)), at(267, 300));
  // The screen grows from 200 to 267, a factor of 1.335. The instance in it would be 133.5 wide
  // and comes out at 134.
  const before = places();
  expect(before.slice(0, 2)).toEqual([
    [1000, 133],
    [0, 134],
  ]);
  // Any change of the component makes its instances follow, and that mustn't bring the component's
  // own sizes back.
  editor.updateNodeWithUndo(dot.id, { opacity: 0.5 });
  await new Promise((resolve) => setTimeout(resolve));
  expect(places()).toEqual(before);
  // Shows that the change has arrived, without which the same places would prove nothing.
  expect(layerOf(alone).opacity).toBe(0.5);
});

test('an instance that hugs its content takes the width that it is pulled to', async () => {
  const { editor, graph, pageId } = open();
  const component = graph.createNode('COMPONENT', pageId, {
    x: 2000,
    layoutMode: 'HORIZONTAL',
    primaryAxisSizing: 'HUG',
    counterAxisSizing: 'HUG',
  });
  graph.createNode('RECTANGLE', component.id, { width: 60, height: 40 });
  // Makes the component hug its rectangle, so it is 60 × 40, and the instance made after this
  // starts with that size.
  computeAllLayouts(editor.graph, component.id);
  const instance = graph.createInstance(component.id, pageId, { x: 1000 });
  editor.select([instance?.id ?? '']);
  drag(pressSelect(editor, at(1060, 20)), at(1160, 20));
  // Only the axis that was pulled becomes fixed; the height goes on hugging.
  expect(instance).toMatchObject({ width: 160, height: 40, primaryAxisSizing: 'FIXED', counterAxisSizing: 'HUG' });
  editor.updateNodeWithUndo(component.id, { opacity: 0.5 });
  await new Promise((resolve) => setTimeout(resolve));
  expect(instance).toMatchObject({ width: 160, opacity: 0.5 });
  // The first undo takes back the opacity, and the second one the width together with its sizing.
  editor.undoAction();
  editor.undoAction();
  expect(instance).toMatchObject({ width: 60, primaryAxisSizing: 'HUG' });
});

test('a layer that an instance shows lies where the component has it: a drag moves the instance', async () => {
  const { editor, graph, pageId } = open();
  const component = graph.createNode('COMPONENT', pageId, { x: 2000, width: 100, height: 100 });
  graph.createNode('RECTANGLE', component.id, { x: 20, y: 20, width: 40, height: 40, fills: [solid(1, 0, 0)] });
  const instance = graph.createInstance(component.id, pageId, { x: 1000 });
  const [layer] = graph.getChildren(instance?.id ?? '');
  // The layer itself is selected, and Meta is held at the press, so it is clearly the layer that
  // the hand takes.
  editor.select([layer.id]);
  drag(pressSelect(editor, at(1030, 30, { meta: true })), at(1040, 35));
  // The way of (10, 5) goes to the instance. The layer's place in it stays (20, 20), so on the
  // page it starts at (1030, 25) now.
  expect([instance?.x, instance?.y, layer.x, layer.y]).toEqual([1010, 5, 20, 20]);
  // Its side moves, but not its place; and nothing turns it.
  drag(pressSelect(editor, at(1030, 45)), at(1020, 45));
  // A pull at the left side would have to change x, which is the component's, so the width stays
  // as well.
  expect([layer.x, layer.width]).toEqual([20, 40]);
  drag(pressSelect(editor, at(1070, 45)), at(1080, 45));
  expect([layer.x, layer.width]).toEqual([20, 50]);
  drag(pressSelect(editor, at(1080, 45)), at(1130, 45, { shift: true }));
  // Shift keeps the proportions: the width goes from 50 to 100, so the height goes from 40 to 80.
  // It grows downwards only, since y can't change.
  expect([layer.x, layer.y, layer.width, layer.height]).toEqual([20, 20, 100, 80]);
  expect(handleAt(editor, at(1055, -24 + 25))).toBeNull();
});

test('a text that follows its letters breaks its lines anew in the width that it is pulled to, and keeps a height', () => {
  const { editor, graph, pageId } = open();
  const text = graph.createNode('TEXT', pageId, { x: 1000, text: 'One two three', textAutoResize: 'WIDTH_AND_HEIGHT' });
  // A change through the editor measures the text, so its width and height are those of the
  // letters from here on.
  editor.updateNodeWithUndo(text.id, { fontSize: 20 });
  // Copies of the numbers, as `text` is the live layer and changes with the drags.
  const { width, height } = text;
  editor.select([text.id]);
  drag(pressSelect(editor, at(1000 + width, height / 2)), at(1100, height / 2));
  // In a width of 100 the words take two lines. The width is given now, and the height still
  // follows the letters.
  expect(text).toMatchObject({ width: 100, height: 2 * height, textAutoResize: 'HEIGHT' });
  drag(pressSelect(editor, at(1050, 2 * height)), at(1050, 100));
  // Once the height has been pulled as well, neither side follows the letters.
  expect(text).toMatchObject({ width: 100, height: 100, textAutoResize: 'NONE' });
});

test.each([
  ['keep their distance when it is pulled itself', 'text', 30, 1],
  ['grow with the group that is pulled', 'group', 60, 2],
] as const)('the letters of a text on a path %s', (_, pulled, distance, scaleX) => {
  const { editor, graph, pageId } = open();
  const group = graph.createNode('GROUP', pageId, { x: 1000, width: 200, height: 100 });
  // The path is a straight line through the middle of the box, from its left end to its right, in
  // parts of the box's size.
  const ends = [0, 1].map((x) => ({ x, y: 0.5 }));
  const straight = { start: 0, end: 1, tangentStart: { x: 0, y: 0 }, tangentEnd: { x: 0, y: 0 } };
  const text = graph.createNode('TEXT', group.id, {
    text: 'ab',
    width: 200,
    height: 100,
    textPathData: { network: { vertices: ends, segments: [straight], regions: [] }, normalizedSize: { x: 1, y: 1 } },
    textPathBox: { x: 0, y: 0, width: 200, height: 100 },
    derivedTextGlyphs: [50, 80].map((x) => ({ commandsBlob: new Uint8Array(), x, y: 50, fontSize: 20 })),
  });
  // Takes the handle directly instead of looking for it by a press, since group and text have the
  // same right side.
  drag(startResize(editor, { text, group }[pulled], 'e', at(1200, 50)), at(1400, 50));
  const [a, b] = text.derivedTextGlyphs ?? [];
  // The first letter goes from 50 to 100 in both cases, as its place on the path scales. The
  // second stays 30 behind it when the text is pulled, and comes to be 60 behind it when the group
  // is, as the letters themselves are twice as wide then.
  expect([text.width, text.textPathBox?.width, a.x, b.x - a.x, a.scaleX ?? 1]).toEqual([
    400,
    400,
    100,
    distance,
    scaleX,
  ]);
});

test('a card in rows that wrap goes to the place under the pointer, not into the card there', () => {
  const { editor, graph, pageId } = open();
  const grid = graph.createNode('FRAME', pageId, {
    x: 1000,
    width: 210,
    height: 210,
    layoutMode: 'HORIZONTAL',
    layoutWrap: 'WRAP',
    itemSpacing: 10,
    counterAxisSpacing: 10,
  });
  // Two cards fit into each line, so they lie at 0 and 110 both ways. They are frames, and could
  // take a layer in.
  const cards = [0, 1, 2, 3].map((k) =>
    graph.createNode('FRAME', grid.id, { name: `${k}`, width: 100, height: 100, fills: [solid(1, 0, 0)] }),
  );
  computeAllLayouts(editor.graph, grid.id);
  const order = () => graph.getChildren(grid.id).map(({ name }) => name);
  editor.select([cards[0].id]);
  const moved = pressSelect(editor, at(1050, 50));
  moved?.move(at(1190, 170));
  // The pointer is at (190, 170) in the grid, in the right half of the last card. The line stands
  // half a gap behind that card, at 210 + 5, and is as long as the card is high.
  expect(editor.state.layoutInsertIndicator).toMatchObject({ x: 215, y: 110, length: 100 });
  moved?.commit();
  expect(order()).toEqual(['1', '2', '3', '0']);
  // The line is gone after the release.
  expect([labels(editor), editor.state.layoutInsertIndicator]).toEqual([['Reorder'], null]);
  editor.undoAction();
  expect(order()).toEqual(['0', '1', '2', '3']);
});

// In the first case the pull makes 77, which is 3 short of the neighbour's 80, and the side goes
// there. In the second the bottom would come from 70 to 88, near the neighbour's at 90, but a
// centred layer grows both ways and its side doesn't stay there, so it gets the plain 40 + 18.
test.each<[string, Partial<DesignNode>, number, number]>([
  ['comes in line with its neighbour where that side stays under the pointer', { counterAxisAlign: 'MIN' }, 37, 80],
  ['is as long as it was pulled where its row centres it', { counterAxisAlign: 'CENTER' }, 18, 58],
  ['is as long as before once the pointer is back', { counterAxisAlign: 'MIN' }, 0, 40],
])('a layer of a row %s', (_, layout, way, height) => {
  const { editor, graph, row, cells } = open();
  const [cell, neighbour] = graph.getNodes(cells);
  graph.updateNode(row, layout);
  // In the last case the neighbour is 42 high, near enough to draw the side to it. With the
  // pointer back at the press, the height has to be 40 again all the same.
  for (const [{ id }, length] of [[cell, 40] as const, [neighbour, way ? 80 : 42] as const])
    graph.updateNode(id, { height: length });
  editor.runLayoutForNode(row);
  editor.store.setState({ snappingPreferences: { geometry: true, objects: true, pixelGrid: false } });
  // Read after the layout, which decides where the layer lies in the row.
  const bottom = cell.y + cell.height;
  drag(startResize(editor, cell, 's', at(450, bottom)), at(450, bottom + 20), at(450, bottom + way));
  expect(cell.height).toBe(height);
});

test('a turned layer is resized along its own sides, and the opposite one stays', () => {
  const { editor, graph, free } = open();
  // The layer turns about its middle, and as it is a square it covers the same place as before.
  graph.updateNode(free, { rotation: 90 });
  editor.select([free]);
  // The place where the layer's own upper left corner is seen on the page.
  const corner = () => graph.getAbsolutePosition(free);
  const before = corner();
  // Its right side looks down.
  drag(pressSelect(editor, at(45, 450)), at(45, 480));
  // 30 downwards on the page is 30 along the layer's own width.
  expect(graph.getNode(free)).toMatchObject({ width: 80, height: 50 });
  expect(corner().y).toBeCloseTo(before.y);
  expect(labels(editor)).toEqual(['Resize']);
});

// 100 - 150 is -50, so the box turns over its left side and lies from -50 to 0. With a ratio, the
// side that asks for the larger box decides: 200 wide gives 100 high, and 150 high gives 300 wide.
test.each([
  ['e', [-150, 0], null, [-50, 0, 50, 50]],
  ['se', [100, 10], 2, [0, 0, 200, 100]],
  ['se', [10, 100], 2, [0, 0, 300, 150]],
  ['n', [0, -50], 2, [-50, -50, 200, 100]],
  ['w', [99.9, 0], 4, [96, 24.5, 4, 1]],
] as const)('a pull at %s by %j with the ratio %s gives %j', (handle, [x, y], ratio, expected) => {
  // A pull at one side with a ratio spreads the other axis about its middle: 100 high makes it 200
  // wide, from -50 to 150. In the last row only 0.1 of the width is left, so the box stops at 4 ×
  // 1, with its right side still at 100.
  const box = resizedBox(handle, { width: 100, height: 50 }, { x, y }, ratio);
  expect([box.x, box.y, box.width, box.height]).toEqual(expected);
});

test('a frame that is drawn around layers takes them in; a click makes one of an ordinary size', () => {
  const { editor, graph, free } = open();
  // The frame covers the whole free box, which reaches from (20, 400) to (70, 450), and so becomes
  // its parent.
  drag(startDraw(editor, 'FRAME', at(10.4, 390)), at(200, 500));
  const [frame] = editor.state.selectedIds;
  expect(graph.getNode(free)?.parentId).toBe(frame);
  drag(startDraw(editor, 'ELLIPSE', at(900, 900)));
  const [ellipse] = editor.state.selectedIds;
  // The click gives the upper left corner, and the size is 100 × 100.
  expect(graph.getNode(ellipse)).toMatchObject({ x: 900, width: 100, height: 100 });
  expect([labels(editor), editor.state.activeTool]).toEqual([['Create shape', 'Create shape'], 'SELECT']);
  // Escape before any move leaves no star, and the selection is as it was.
  startDraw(editor, 'STAR', at(1200, 900)).cancel();
  expect([...editor.state.selectedIds]).toEqual([ellipse]);
});

test('a rectangle selects what it touches, and frames only as a whole', () => {
  const { editor, free, screen } = open();
  // Reaches 60 across and the free box starts at 20, so it covers only a part of that one.
  drag(pressSelect(editor, at(-50, 350)), at(60, 460));
  expect([...editor.state.selectedIds]).toEqual([free]);
  // Crosses the screen's left part without holding the whole of it, and passes below the box in
  // it, which ends at y 60.
  drag(pressSelect(editor, at(-50, 350)), at(60, 100));
  expect([...editor.state.selectedIds]).toEqual([]);
  drag(pressSelect(editor, at(-50, -50)), at(300, 460));
  // The screen is within the rectangle as a whole and is selected itself, without the box in it.
  expect([...editor.state.selectedIds]).toEqual([screen, free]);
});

// 6 × 4 counts as a click, so both sides follow the letters. 200 × 8 gives a width but is too low
// for a line, so the height follows. 200 × 60 keeps both.
test.each([
  [6, 4, 'WIDTH_AND_HEIGHT'],
  [200, 8, 'HEIGHT'],
  [200, 60, 'NONE'],
])('a text drawn %i × %i has room for its letters', (width, height, textAutoResize) => {
  const { editor } = open();
  drag(startDraw(editor, 'TEXT', at(800, 500)), at(800 + width, 500 + height));
  expect(editor.getSelectedNode()).toMatchObject({ x: 800, y: 500, textAutoResize });
});

test('a new text and its first letters are one step, and without letters nothing stays', () => {
  const { editor, graph } = open();
  const { input, leaveText } = editor.textEditing;
  const before = graphState(graph);
  const texts = () => [...graph.getAllNodes()].flatMap(({ type, text }) => (type === 'TEXT' ? [text] : []));
  const write = (letters: string) => {
    drag(startDraw(editor, 'TEXT', at(800, 500)));
    if (letters) input.insertText(letters);
  };
  write('');
  leaveText();
  // A text that was left empty mustn't come back by redo either.
  editor.redoAction();
  expect([graphState(graph), labels(editor)]).toEqual([before, []]);

  write('one');
  leaveText();
  // One undo removes the letters and the layer with them.
  editor.undoAction();
  expect(graphState(graph)).toEqual(before);
  editor.redoAction();
  expect(texts()).toEqual(['one']);

  // Whoever is still typing goes on in the empty text, until that is undone, too.
  write('two');
  editor.undoAction();
  // While somebody types, undo takes only the letters. The empty text stays, and so does the caret
  // in it.
  expect([texts(), editor.state.editingTextId]).toEqual([['one', ''], expect.any(String)]);
  input.insertText('three');
  leaveText();
  // The letters typed after that undo belong to the step that made the text, so one undo removes
  // both.
  editor.undoAction();
  expect(texts()).toEqual(['one']);
  editor.redoAction();
  expect(texts()).toEqual(['one', 'three']);
  write('');
  editor.undoAction();
  // Undo in a text without letters takes the text itself and ends the typing, and there is nothing
  // to redo.
  expect([texts(), editor.state.editingTextId, editor.undo.canRedo]).toEqual([['one', 'three'], null, false]);

  // Fields give their steps keys, and controls don't.
  for (const key of [undefined, 'field']) {
    const steps = labels(editor);
    write('');
    const [id] = editor.state.selectedIds;
    // A change of style gives the empty text a step of its own. Leaving it has to take that step
    // away, too.
    editor.recordStep('Edit properties', () => editor.updateNodeWithUndo(id, { fontSize: 40 }), key);
    leaveText();
    expect([texts(), labels(editor)]).toEqual([['one', 'three'], steps]);
  }
  // Letters that came back while somebody typed are a step of their own, and yet the text is never empty.
  write('four');
  // Undo and redo while still typing: the letters go and come back before the text is left.
  editor.undoAction();
  editor.redoAction();
  leaveText();
  editor.undoAction();
  expect(texts()).toEqual(['one', 'three']);
  editor.redoAction();
  expect(texts()).toEqual(['one', 'three', 'four']);
});

test('a section that was drawn too large lets go of what it covers no more, but not of what stuck out already', () => {
  const { editor, graph, pageId } = open();
  const section = graph.createNode('SECTION', pageId, { x: 2000, width: 300, height: 100 });
  // On the x axis they cover -10 to 30, 20 to 60 and 150 to 190 in the section.
  const [sticksOut, stays, goes] = [-10, 20, 150].map((x) =>
    graph.createNode('RECTANGLE', section.id, { x, y: 20, width: 40, height: 40 }),
  );
  const below = graph.createNode('RECTANGLE', pageId, { x: 2310, width: 20, height: 20 });
  drag(startResize(editor, section, 'e', at(2300, 50)), at(2170, 50));
  // The section is 170 wide now. The third sticks out by 20 and goes to the page; the first stuck
  // out on the left before and stays; the layer beside the section never was in it.
  expect([sticksOut, stays, goes, below].map(({ parentId }) => parentId)).toEqual([
    section.id,
    section.id,
    pageId,
    pageId,
  ]);
  // The layer is seen where it was: 2000 + 150.
  expect(goes.x).toBe(2150);
  editor.undoAction();
  expect(goes).toMatchObject({ parentId: section.id, x: 150 });
});

test.each([
  ['leaves a section together with its mask', 120, false],
  ['stays in a section that covers all that is seen of it', 200, true],
])('a masked photo %s, and comes back into it masked', (_, width, stays) => {
  const { editor, graph, pageId } = open();
  const section = graph.createNode('SECTION', pageId, { x: 2000, width: 300, height: 100 });
  // The mask shows the photo from 150 to 190, though the photo itself reaches from 140 to 230.
  const mask = graph.createNode('ELLIPSE', section.id, { x: 150, y: 20, width: 40, height: 40, isMask: true });
  const photo = graph.createNode('RECTANGLE', section.id, { x: 140, y: 10, width: 90, height: 80 });
  // A mask works among the children of one parent, so both have to be together wherever they are.
  const isMasked = () => mask.isMask && mask.visible && photo.parentId === mask.parentId;
  const isInside = () => graph.isDescendant(photo.id, section.id);
  // At 120 the section ends before what is seen. At 200 it covers all of that, and the hidden rest
  // of the photo may stick out.
  drag(startResize(editor, section, 'e', at(2300, 50)), at(2000 + width, 50));
  expect([isMasked(), isInside()]).toEqual([true, stays]);
  drag(startResize(editor, section, 'e', at(2000 + width, 50)), at(2200, 50));
  expect([isMasked(), isInside()]).toEqual([true, true]);
});

test('a section takes in what it comes to cover as it gets wider, and not what lay below it', () => {
  const { editor, graph, pageId } = open();
  // Both sections lie in the same place, the second on top.
  const [below, section] = [0, 1].map(() => graph.createNode('SECTION', pageId, { x: 2000, width: 300, height: 100 }));
  const beside = graph.createNode('RECTANGLE', pageId, { x: 2310, width: 20, height: 20 });
  // 400 wide, the section reaches to 2400 and covers the small layer. The lower section was
  // covered before the drag, so it isn't taken in.
  drag(startResize(editor, section, 'e', at(2300, 50)), at(2400, 50));
  expect([below, beside].map(({ parentId }) => parentId)).toEqual([pageId, section.id]);
});

test('even gaps between layers stay even when these are pulled wider together', () => {
  const { editor, graph, pageId } = open();
  // Whole pixels are on here: rounding each layer for itself would make some gaps wider than
  // others.
  editor.store.setState({ snappingPreferences: { geometry: true, objects: true, pixelGrid: true } });
  const bars = [0, 20, 40, 60].map((x) =>
    graph.createNode('RECTANGLE', pageId, { x: 3000 + x, width: 10, height: 50 }),
  );
  editor.select(bars.map(({ id }) => id));
  drag(pressSelect(editor, at(3070, 25)), at(3087, 25));
  const gaps = bars.slice(1).map(({ x }, k) => x - bars[k].x - bars[k].width);
  // The bars and gaps are 70 wide together and are pulled to 87, so each gap of 10 becomes about
  // 12.43.
  expect(gaps).toEqual(gaps.map(() => expect.closeTo((10 * 87) / 70)));
});

test('a path of the pen belongs to the frame that it was drawn in, and shows on dark ground', () => {
  const { editor, graph, screen, pageId } = open();
  const draw = (...points: [x: number, y: number][]) => {
    // Each press sets a vertex. The last one is taken back below, so the path ends at the point
    // before it.
    for (const [x, y] of points) drag(startPenDrag(editor, at(x, y)));
    takeBackVertex(editor);
    finishPath(editor, false);
    const [id] = editor.state.selectedIds;
    const { parentId, width, strokes } = graph.getNode(id) ?? {};
    return [parentId, width, strokes?.[0].color.r];
  };
  editor.store.setState({ pageColor: { r: 0.1, g: 0.1, b: 0.1, a: 1 } });
  graph.updateNode(screen, { fills: [solid(1, 1, 1)] });
  // Both vertices are in the white screen, so the path belongs to it and its line is black.
  expect(draw([100, 100], [150, 100], [900, 900])).toEqual([screen, 50, 0]);
  // This one starts in the screen and ends far outside, so it belongs to the page, whose ground is
  // dark, and its line is white.
  expect(draw([100, 150], [1100, 150], [900, 900])).toEqual([pageId, 1000, 1]);
});

test('with Shift, the pen sets vertices and pulls handles in steps of 45°, on whole pixels', () => {
  const { editor } = open();
  editor.store.setState({ snappingPreferences: { geometry: true, objects: true, pixelGrid: true } });
  const shift = { shift: true };
  drag(startPenDrag(editor, at(900, 0, shift)));
  // From (900, 0) the way is nearly level, so y becomes 0, and x is rounded to 1000.
  drag(startPenDrag(editor, at(1000.4, 13, shift)));
  // From (1000, 0) the way is 44.6 to the left and 41 up, nearest to the diagonal. Rounded, that
  // is 45 both ways, at (955, -45).
  const dragged = startPenDrag(editor, at(955.4, -41, shift));
  dragged.move(at(957, 20, shift));
  dragged.commit();
  const pen = editor.state.penState;
  expect(pen?.vertices.map(({ x, y }) => [x, y])).toEqual([
    [900, 0],
    [1000, 0],
    [955, -45],
  ]);
  // The handle is measured from the press at y -41 and not from the vertex at -45: 20 + 41 = 61.
  // The small way across is dropped.
  expect(pen?.dragTangent).toEqual({ x: 0, y: 61 });
});

test('vertices of the pen and what is done elsewhere meanwhile are undone and redone in their order', () => {
  const { editor, graph, screen } = open();
  editor.setTool('PEN');
  // The opacity stands for steps in the editor's own history and the number of vertices for those
  // of the pen.
  const seen = () => `${graph.getNode(screen)?.opacity} ${editor.state.penState?.vertices.length ?? 0}`;
  const states = [seen()];
  const steps = [
    () => drag(startPenDrag(editor, at(900, 0))),
    () => drag(startPenDrag(editor, at(950, 0)), at(950, 40)),
    () => editor.updateNodeWithUndo(screen, { opacity: 0.5 }),
    () => drag(startPenDrag(editor, at(990, 90))),
    () => editor.updateNodeWithUndo(screen, { opacity: 0.2 }),
  ];
  for (const step of steps) {
    step();
    states.push(seen());
  }
  const { penState } = editor.state;
  const seenAfter = (go: (editor: Editor) => void) =>
    steps.map(() => {
      go(editor);
      return seen();
    });
  // `states` has one entry more than there are steps. Undo goes back through all but the last, and
  // redo through all but the first.
  expect(seenAfter(undoLast)).toEqual(states.slice(0, -1).reverse());
  expect(seenAfter(redoNext)).toEqual(states.slice(1));
  // The numbers above don't show handles, so the whole state of the pen is compared, too.
  expect(editor.state.penState).toEqual(penState);
});

test('the pen pulls both handles of a vertex, and with Alt only one', () => {
  const { editor } = open();
  drag(startPenDrag(editor, at(900, 0)));
  const dragged = startPenDrag(editor, at(1000, 0));
  // Without Alt both handles follow: the outgoing one is (0, 50), and the incoming one mirrors it.
  dragged.move(at(1000, 50));
  dragged.move(at(1030, 0, { alt: true }));
  dragged.commit();
  const pen = editor.state.penState;
  // With Alt only the outgoing handle goes on to (30, 0). The -0 is a mirrored 0, which `toEqual`
  // tells from a plain 0.
  expect([pen?.dragTangent, pen?.segments[0].tangentEnd]).toEqual([
    { x: 30, y: 0 },
    { x: -0, y: -50 },
  ]);
});

test('close up, the pen draws curves of a small icon, and a press that trembles sets a corner', () => {
  const { editor, graph } = open();
  editor.store.setState({ zoom: 25 });
  // At this zoom 1.66 units are about 41 pixels on the screen, clearly a drag, however short it is
  // on the page.
  drag(startPenDrag(editor, at(1000, 0)), at(1001.66, 0));
  // A tenth of a unit is 2.5 pixels each way, which is no more than a trembling hand, so no
  // handles are pulled.
  drag(startPenDrag(editor, at(1003, 3)), at(1003.1, 3.1));
  drag(startPenDrag(editor, at(1000, 6)), at(998.34, 6));
  // Close enough to the first vertex to close the path, which makes a third segment.
  drag(startPenDrag(editor, at(1000.1, 0.1)));
  const [id] = editor.state.selectedIds;
  // In hundredths of a unit, so 1.66 is read as 166.
  const handles = graph.getNode(id)?.vectorNetwork?.segments.map(({ tangentStart: { x } }) => Math.round(x * 100));
  expect(handles).toEqual([166, 0, -166]);
});

test('where points lie on whole pixels, one that would lie on the first closes the path', () => {
  const { editor, graph } = open();
  editor.store.setState({ zoom: 30, snappingPreferences: { geometry: false, objects: false, pixelGrid: true } });
  // The last place is 12 pixels away from the first vertex on the screen, but rounds to the same
  // point (1000, 0). The drags themselves are less than a pixel long.
  for (const [x, y] of [
    [1000, 0],
    [1004, 0],
    [1004, 4],
    [1000.4, 0.4],
  ])
    drag(startPenDrag(editor, at(x, y)), at(x + 0.02, y));
  const [id] = editor.state.selectedIds;
  // Three vertices and a region: the last press has closed the path and added no vertex in the
  // same place.
  expect(graph.getNode(id)?.vectorNetwork).toMatchObject({ vertices: { length: 3 }, regions: { length: 1 } });
});

test('points of the pen lie on whole pixels where layers do', () => {
  const { editor } = open();
  const press = () => startPenDrag(editor, at(10.4, 19.8)).commit();
  // With all snapping off the vertex lies just where the press was.
  press();
  editor.store.setState({ snappingPreferences: { geometry: false, objects: false, pixelGrid: true } });
  press();
  expect(editor.state.penState?.vertices).toMatchObject([
    { x: 10.4, y: 19.8 },
    { x: 10, y: 20 },
  ]);
});

test('what is drawn into a row comes to where it was begun', () => {
  const { editor, graph, row, cells } = open();
  // New layers aren't among the cells, so `indexOf` gives -1 for them.
  const order = () => graph.getNode(row)?.childIds.map((id) => cells.indexOf(id));
  // Begun at 505, in the gap between Cell 0 and Cell 1. Where the hand ends doesn't matter for the
  // order.
  drag(startDraw(editor, 'ELLIPSE', at(505, 10)), at(525, 30));
  expect(order()).toEqual([0, -1, 1, 2]);
  // The first vertex, in the left half of Cell 0, puts the path before that cell.
  drag(startPenDrag(editor, at(410, 10)));
  drag(startPenDrag(editor, at(430, 30)));
  finishPath(editor, false);
  expect(order()).toEqual([-1, 0, -1, 1, 2]);
  expect(labels(editor)).toEqual(['Create shape', 'Create vector']);
  editor.undoAction();
  editor.undoAction();
  expect(order()).toEqual([0, 1, 2]);
});

test.each([
  ['turns', 'rotate', 340],
  ['resizes', 'resize', 348],
])('a click on the handle that %s a layer selects another one below the handle, and a drag doesn’t', (_, kind, y) => {
  const { editor, graph, free, pageId } = open();
  // It ends at 390 or 398, just above the free box at 400, so it lies below the handle in
  // question.
  const neighbour = graph.createNode('RECTANGLE', pageId, { x: 20, y, width: 50, height: 50 });
  editor.select([free]);
  // Looks upwards from the middle of the top side for the first place with that handle, so the
  // test doesn't depend on how far out it lies.
  const handle = [5, 15, 20, 25, 30]
    .map((distance) => at(45, 400 - distance))
    .find((place) => handleAt(editor, place)?.handle.kind === kind);
  if (!handle) throw new Error('The layer has no such handle.');
  const before = graphState(graph);
  drag(pressSelect(editor, handle));
  // The click selects the layer below the handle, and nothing is turned or resized.
  expect([graphState(graph), [...editor.state.selectedIds]]).toEqual([before, [neighbour.id]]);
  editor.select([free]);
  drag(pressSelect(editor, { ...handle, shift: true }));
  expect([...editor.state.selectedIds]).toEqual([free, neighbour.id]);
  editor.select([free]);
  // The same press with a move uses the handle, and the selection stays.
  drag(pressSelect(editor, handle), at(handle.x + 20, handle.y - 20));
  expect([...editor.state.selectedIds]).toEqual([free]);
  expect(graphState(graph)).not.toEqual(before);
});

test('a double click on the text close below a chosen one types in it', () => {
  const { editor, graph, pageId } = open();
  const frame = (parentId: string) => graph.createNode('FRAME', parentId, { width: 200, height: 100 }).id;
  const column = frame(graph.createNode('FRAME', pageId, { x: 1000, width: 400, height: 300 }).id);
  // The first text ends at y 16 and the second starts at 18.
  const [title, note] = [0, 18].map(
    (y) => graph.createNode('TEXT', column, { y, text: 'Text', fontFamily: 'Inter', width: 100, height: 16 }).id,
  );
  editor.select([title]);
  // 5 below the first text and inside the second, where the handle of the first is still in reach.
  const place = at(1050, 21);
  expect(handleAt(editor, place)?.handle.kind).toBe('resize');
  drag(pressSelect(editor, place));
  // The double click is told what was selected before its first click, as that click may have
  // changed the selection.
  doubleClick(editor, place, { selectedBefore: new Set([title]), openField: () => {} });
  expect(editor.state.editingTextId).toBe(note);
});

/** Two lines of seven letters, as a file may have them. */
function lettersApart(text: string) {
  // Without the line break the letters count from 0 to 13, but in the text the second line starts
  // at 8. So the glyph with k = 7 belongs to character 8.
  return Array.from(text.replace('\n', ''), (_, k) => ({
    commandsBlob: new Uint8Array(),
    x: 30 * (k % 7),
    y: k < 7 ? 20 : 60,
    fontSize: 20,
    advance: 30,
    firstCharacter: k < 7 ? k : k + 1,
  }));
}

test('a double click on letters that a file has placed selects the word that is seen there', () => {
  const { editor, graph, pageId } = open();
  const text = 'one two\nsix ten';
  const derivedTextGlyphs = lettersApart(text);
  const fields = { x: 1000, text, fontSize: 20, width: 220, height: 80, derivedTextGlyphs, fills: [solid(0, 0, 0)] };
  const { id } = graph.createNode('TEXT', pageId, fields);
  const wordAt = (x: number, y: number) => {
    editTextAt(editor, id, at(1000 + x, y));
    return editor.textEditing.textEditor.getSelectedText();
  };
  // 160 is in the sixth letter, the "w" of "two", as each is 30 wide. 210 is right at the end of
  // the second line and still means its last word.
  expect([wordAt(160, 10), wordAt(20, 55), wordAt(210, 79)]).toEqual(['two', 'six', 'ten']);
});

/** Clicks on a text with the tool that draws texts. */
function clickText(editor: Editor, x: number, y: number, end = { x, y }) {
  editor.setTool('TEXT');
  // A click passes no places at all, since any move would make it a drag that draws a new text.
  const moved = end.x === x && end.y === y ? [] : [at(end.x, end.y)];
  drag(toolsInHand.TEXT.press(editor, at(x, y)), ...moved);
  return editor.textEditing.textEditor;
}

const words = { x: 1000, y: 100, text: 'one two', fontFamily: 'Inter', fontSize: 20, width: 220, height: 80 };

test.each<[string, Partial<DesignNode>]>([
  ['on the page', {}],
  ['that is turned', { rotation: 60 }],
  ['whose letters a file has placed', { derivedTextGlyphs: lettersApart('one two') }],
])('a click with the text tool puts the caret into a text %s, where one clicked', (_, fields) => {
  const { editor, graph, pageId, screen } = open();
  const node = graph.createNode('TEXT', pageId, { ...words, fills: [solid(0, 0, 0)], ...fields });
  const before = graphState(graph);
  const { textEditing } = editor;
  // The text is opened once only to learn where its letters start, and then left without a change.
  textEditing.startTextEditing(node.id);
  const placeOf = (letter: number) => {
    textEditing.textEditor.select(letter);
    // Letters from a file have places of their own, which count before those that the editor would
    // measure.
    return fields.derivedTextGlyphs?.[letter]?.x ?? textEditing.textEditor.getCaretRect()?.x ?? 0;
  };
  // The "t" and the "w" of "two".
  const [four, five] = [4, 5].map(placeOf);
  textEditing.leaveText();
  const caretAfter = (x: number) => {
    // Whoever has entered a frame can still mean a text beside it.
    editor.enterContainer(screen);
    // The place is meant in the text's own space, so that it is on the letters also when the text
    // is turned.
    const { x: worldX, y: worldY } = getNodeSpace(graph).toWorld(node, { x, y: 15 });
    return clickText(editor, worldX, worldY).getRange();
  };
  // A pixel behind the start of the "t" the caret goes before it, and a pixel ahead of the "w" it
  // goes between the two: the nearer gap counts.
  expect([caretAfter(four + 1), caretAfter(five - 1)]).toEqual([
    [4, 4],
    [5, 5],
  ]);
  expect([editor.state.activeTool, editor.state.editingTextId]).toEqual(['SELECT', node.id]);
  textEditing.leaveText();
  // Neither the measuring nor the clicks have left a step or changed the text.
  expect([graphState(graph), labels(editor)]).toEqual([before, []]);
});

test.each<[string, Partial<DesignNode>, { x: number; y: number }?]>([
  ['A click on a locked text', { locked: true }],
  ['A drag over a text', {}, { x: 1150, y: 170 }],
])('%s draws another one', (_, fields, end) => {
  const { editor, graph, pageId } = open();
  const { id } = graph.createNode('TEXT', pageId, { ...words, ...fields });
  // The press is on the text in both cases. Without an `end` the default makes it a click.
  clickText(editor, 1020, 115, end);
  expect([editor.state.editingTextId, labels(editor)]).toEqual([expect.any(String), ['Create text']]);
  // Somebody is typing in a text, but in a new one.
  expect(editor.state.editingTextId).not.toBe(id);
});
