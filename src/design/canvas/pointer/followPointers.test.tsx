/*
 * Drives a canvas in a real document with made-up pointer, key and mouse events, and checks what
 * the editor, its design and its undo stack hold afterwards. Each test calls open() for a design,
 * an editor and listeners of its own, acts through send, and ends with close(). A box at 50 to 170
 * inside a frame 300 wide gives the coordinates their meaning: 110 is the middle of the box, 250
 * is bare frame, and 400 is bare page. The tests go from drags and interruptions through clicks,
 * panning and second fingers to keys.
 */
import { expect, test, vi } from 'vitest';
import { createEditor, type Editor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { SceneGraph } from '#design/scene';
import { graphState, solid } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { openOnMac, tremblingHands } from '#platform/testing';
import { followPointers } from './followPointers';

// Awaited at the top of the module, so no test starts before the engine that measures texts is
// there.
await loadLayoutEngine();
/**
 * One renderer serves the editors of all tests; open() attaches it to each new one.
 */
const renderer = await createTestRenderer();

/** A frame with a box in it, under a canvas that fills the window. */
function open() {
  // The design is built anew for each call, so a test can compare whole graph states without
  // traces of an earlier one.
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  const fills = [solid(1, 0, 0)];
  const frame = graph.createNode('FRAME', pageId, { width: 300, height: 300, fills, clipsContent: true });
  const box = graph.createNode('RECTANGLE', frame.id, { x: 50, y: 50, width: 120, height: 120, fills });
  const canvas = document.body.appendChild(document.createElement('canvas'));
  // Without a tabIndex a canvas can't take the focus, and tests below both expect it there and
  // take it away.
  canvas.tabIndex = 0;
  // Pinned to the corner of the window, so that clientX and clientY are also the place on the
  // canvas. The size matters too: x = 595 is five pixels from the right edge.
  Object.assign(canvas.style, { position: 'fixed', inset: 0, width: '600px', height: '500px' });
  // Pointers that no hand moves can't be captured.
  canvas.setPointerCapture = () => {};
  const editor = createEditor({ graph });
  editor.attachCanvasRenderer(renderer);
  // The box starts out selected, so its corners, sides and radius handle can be grabbed by the
  // first press.
  editor.select([box.id]);
  const tell = vi.fn();
  const end = followPointers(canvas, editor, { isEnabled: () => true, tell, openField: () => {} });
  // By default the pointer is a mouse with the id 1. What is passed in `more` comes last and wins,
  // which is how tests add fingers or a second pointer.
  const send = (type: string, x: number, y: number, more: PointerEventInit = {}) =>
    canvas.dispatchEvent(
      new PointerEvent(`pointer${type}`, { clientX: x, clientY: y, pointerId: 1, pointerType: 'mouse', ...more }),
    );
  // Ends the listeners before the canvas goes. A canvas left behind would be the one that a later
  // document.querySelector('canvas') finds.
  const close = () => {
    end();
    canvas.remove();
  };
  return { editor, graph, box, send, tell, close };
}

type Hand = ReturnType<typeof open>;

/**
 * Where each drag starts follows from the box, which ends at 170: its corner is (170, 170), ten
 * pixels further out it turns, and (62, 62) is twelve pixels inside the opposite corner, on the
 * radius handle. (20, 20) is frame beside the box, (400, 20) is outside the frame.
 */
const drags: [string, (editor: Editor) => void, from: [number, number]][] = [
  ['moves a layer out of its frame', () => {}, [110, 110]],
  ['resizes it', () => {}, [170, 170]],
  ['turns it', () => {}, [180, 180]],
  ['rounds its corners', () => {}, [62, 62]],
  ['draws', (editor) => editor.setTool('ELLIPSE'), [20, 20]],
  ['draws by hand', (editor) => editor.setTool('PENCIL'), [20, 20]],
  ['sets a point of a path', (editor) => editor.setTool('PEN'), [20, 20]],
  ['selects by a rectangle', () => {}, [400, 20]],
];

/**
 * Keys and blur go straight to the window, because that is where the key handling listens. The
 * third one takes the focus from whatever element has it, and the cancel carries the same pointer
 * id as the drag.
 */
const interruptions: [string, (hand: Hand) => unknown][] = [
  ['Escape', () => window.dispatchEvent(new KeyboardEvent('keydown', { code: 'Escape', key: 'Escape' }))],
  ['another window', () => window.dispatchEvent(new Event('blur'))],
  ['a design that is saved or closed', () => (document.activeElement as HTMLElement).blur()],
  ['a lost pointer', ({ send }) => send('cancel', 0, 0)],
  ['another tool', ({ editor }) => editor.setTool('HAND')],
];

/**
 * Pairs each drag with each interruption: 8 times 5 makes 40 cases. The names come first to fill
 * the two %s of the title, and `as const` keeps each row a tuple with typed places.
 */
const cases = drags.flatMap(([drag, prepare, from]) =>
  interruptions.map(([name, interrupt]) => [drag, name, prepare, from, interrupt] as const),
);

test.each(cases)(
  'whoever %s and is interrupted by %s has changed nothing',
  (_drag, _name, prepare, [x, y], interrupt) => {
    const hand = open();
    const { editor, graph, box, send, close } = hand;
    prepare(editor);
    // Taken after the tool is chosen and before the press, so any difference later comes from the
    // drag.
    const before = graphState(graph);
    send('down', x, y);
    send('move', x + 40, y + 30);
    send('move', x + 300, y + 200);
    // Proves that something was really in the hand. Without it, a drag that never began would pass
    // as one that was given up cleanly.
    expect(editor.isInteractiveEditing()).toBe(true);
    interrupt(hand);
    // The hand doesn't know of the interruption and goes on; its later moves and its release must
    // not revive the drag or commit it.
    send('move', x + 20, y + 20);
    send('up', x + 20, y + 20);
    expect(graphState(graph)).toEqual(before);
    // The selection is back to the box, and the undo stack is empty: giving up is no step that
    // could be undone.
    expect([[...editor.state.selectedIds], editor.undo.undoStack, editor.state.transforming]).toEqual([
      [box.id],
      [],
      false,
    ]);
    expect([editor.state.penState, editor.state.pencilState, editor.state.marquee]).toEqual([null, null, null]);
    close();
  },
);

/**
 * `corner` is a place in the design, `beside` a distance in screen pixels from it. They are kept
 * apart because handles keep their distance on the screen at every zoom, while the layer grows and
 * shrinks.
 */
const clicks: [thing: string, prepare: (editor: Editor) => void, corner: [number, number], beside: [number, number]][] =
  [
    ['a layer', () => {}, [110, 110], [0, 0]],
    ['its corner', () => {}, [170, 170], [0, 0]],
    ['its side', () => {}, [170, 110], [0, 0]],
    ['where it is turned', () => {}, [170, 170], [10, 10]],
    ['the handle of its radius', () => {}, [50, 50], [12, 12]],
    ['the canvas with a shape', (editor) => editor.setTool('ELLIPSE'), [20, 20], [0, 0]],
    ['it with a line', (editor) => editor.setTool('LINE'), [20, 20], [0, 0]],
    ['it with a text', (editor) => editor.setTool('TEXT'), [20, 20], [0, 0]],
    ['it with the pen', (editor) => editor.setTool('PEN'), [20, 20], [0, 0]],
  ];

test.each(clicks)('a hand that moves a little while it clicks %s does what a still one does', (...click) => {
  const [, prepare, [cornerX, cornerY], [besideX, besideY]] = click;
  // Each outcome comes from a design of its own, so layers are compared by these fields instead of
  // by identity.
  const fields = ['type', 'x', 'y', 'width', 'height', 'rotation', 'cornerRadius', 'textAutoResize'] as const;
  const outcome = (zoom: number, pointerType: string, slip: [number, number]) => {
    const { editor, graph, send, close } = open();
    // Puts the chosen corner at (200, 200) on the screen at any zoom. For 170 at zoom 4 the pan is
    // 200 - 680 = -480, and 170 * 4 - 480 is 200 again.
    editor.store.setState({ zoom, panX: 200 - cornerX * zoom, panY: 200 - cornerY * zoom });
    prepare(editor);
    const [x, y] = [200 + besideX, 200 + besideY];
    send('down', x, y, { pointerType });
    // The slip grows in three moves: none, half, whole. A slip of 2 pixels passes 200, 201 and
    // 202, and the release comes at 202.
    for (const share of [0, 0.5, 1]) send('move', x + slip[0] * share, y + slip[1] * share, { pointerType });
    send('up', x + slip[0], y + slip[1], { pointerType });
    // Lists a layer and then what is inside it, down to the deepest, so a change in nesting order
    // shows as well.
    const layersIn = (id: string): unknown[] =>
      graph.getChildren(id).flatMap((node) => [fields.map((field) => node[field]), ...layersIn(node.id)]);
    const layers = layersIn(editor.state.currentPageId);
    // The number of undo steps tells a click from a click plus a tiny drag, and dragTangent tells
    // whether the pen took the slip for pulling out a curve.
    const made = [layers, editor.undo.undoStack.length, editor.state.penState?.dragTangent];
    close();
    return made;
  };
  for (const zoom of [0.25, 1, 4])
    for (const [pointerType, slips] of tremblingHands) {
      // The still hand is measured for each zoom and kind of pointer, since a click may rightly
      // give something else at another zoom.
      const still = outcome(zoom, pointerType, [0, 0]);
      for (const slip of slips) expect(outcome(zoom, pointerType, slip)).toEqual(still);
    }
});

test('a double click on a word that is being typed selects all of it, also with a hand that trembles', () => {
  const { editor, graph, send, close } = open();
  const text = graph.createNode('TEXT', graph.getPages()[0].id, { x: 310, text: 'fresh word', fontSize: 30 });
  editor.updateNodeWithUndo(text.id, { textAutoResize: 'WIDTH_AND_HEIGHT' });
  editor.textEditing.startTextEditing(text.id);
  // Two clicks, the first slipping by 2 pixels and the second by 3, with both presses at the same
  // place.
  for (const slip of [2, 3]) {
    send('down', 330, 15);
    send('move', 330 + slip, 15);
    send('up', 330 + slip, 15);
  }
  // "fresh" has five letters, so the range runs from 0 to 5 and leaves out the space.
  expect(editor.textEditing.textEditor.getSelectionRange()).toEqual([0, 5]);
  close();
});

test('a drag that has begun goes on also where it was pressed', () => {
  const { editor, box, send, close } = open();
  // Snapping would pull the edge to whole or neighbouring places and spoil the exact widths below.
  editor.store.setState({ snappingPreferences: { geometry: false, objects: false, pixelGrid: false } });
  send('down', 170, 170);
  send('move', 190, 170);
  // Back to 2 pixels from the press, a distance that would be a mere slip if the drag hadn't begun
  // at 190. The width must follow: 120 + 2 = 122.
  send('move', 172, 170);
  expect([box.width, editor.undo.undoStack.length]).toEqual([122, 0]);
  send('up', 172, 170);
  // The step reaches the undo stack with the release, not during the drag.
  expect([box.width, editor.undo.undoStack.length]).toEqual([122, 1]);
  close();
});

test('a drag that can’t be done is told, and leaves nothing in the hand', () => {
  const { editor, graph, box, send, tell, close } = open();
  const readOnly = new Error('This component belongs to a library.');
  // The drop at (400, 400) is outside the frame, so the box has to change its parent, and that is
  // what fails here.
  vi.spyOn(editor, 'reparentNodes').mockImplementation(() => {
    throw readOnly;
  });
  const before = graphState(graph);
  send('down', 110, 110);
  send('move', 400, 400);
  send('up', 400, 400);
  // The very same error has to arrive, not a copy or another message.
  expect(tell).toHaveBeenCalledWith(readOnly);
  expect([graphState(graph), editor.state.transforming, [...editor.state.selectedIds]]).toEqual([
    before,
    false,
    [box.id],
  ]);
  close();
});

test('what a full design has no room for stays in hand when somebody presses elsewhere', () => {
  const { editor, graph, box, send, close } = open();
  const text = graph.createNode('TEXT', graph.getPages()[0].id, { x: 310, text: 'a', width: 20, height: 20 });
  const { host, startTextEditing, input } = editor.textEditing;
  const { beginStep } = host;
  vi.spyOn(host, 'beginStep').mockImplementation(() => {
    const step = beginStep();
    const commit = (label: string) => {
      // Up to three letters are committed as usual. From four on the step is cancelled and the
      // commit throws, as in a design that is full.
      if (text.text.length < 4) return step.commit(label);
      step.cancel();
      throw new Error('Нет места');
    };
    return { ...step, commit };
  });
  const pressElsewhere = () => ['down', 'up'].map((type) => send(type, 110, 110));
  startTextEditing(text.id);
  // "a" and three more make four letters, so the press elsewhere is refused and typing goes on
  // with the text intact.
  input.insertText('bcd');
  pressElsewhere();
  expect([text.text.length, editor.state.editingTextId]).toEqual([4, text.id]);
  // Down to three letters the same press succeeds: typing ends, and the box under the pointer is
  // selected.
  input.deleteText(false);
  pressElsewhere();
  expect([text.text.length, editor.state.editingTextId, [...editor.state.selectedIds]]).toEqual([3, null, [box.id]]);
  close();
});

test('whoever else touches the canvas neither moves, ends nor cancels a drag', () => {
  const { editor, box, send, close } = open();
  editor.store.setState({ snappingPreferences: { geometry: false, objects: false, pixelGrid: false } });
  const other = { pointerId: 2, pointerType: 'touch' };
  send('down', 110, 110);
  send('move', 150, 110);
  // The other pointer presses, moves and leaves twice, once by lifting and once by being
  // cancelled, all while the mouse holds the box.
  for (const end of ['up', 'cancel']) {
    send('down', 300, 300, other);
    send('move', 340, 340, other);
    send(end, 340, 340, other);
  }
  send('move', 210, 110);
  send('up', 210, 110);
  // From 110 to 210 is 100 to the right, so x goes from 50 to 150, in one undo step.
  expect([box.x, box.y, editor.undo.undoStack.length]).toEqual([150, 50, 1]);
  close();
});

test('the pencil knows everywhere that a quick hand was within one frame', () => {
  const { editor, send, close } = open();
  editor.setTool('PENCIL');
  send('down', 20, 20);
  // The browser joins quick moves into one event and keeps the single places as coalesced ones:
  // here (40, 60), (60, 90) and (80, 60).
  const coalescedEvents = [60, 90, 60].map(
    (clientY, k) => new PointerEvent('pointermove', { clientX: 40 + 20 * k, clientY }),
  );
  send('move', 80, 60, { coalescedEvents });
  send('move', 90, 20);
  // The joined event lies where its last coalesced one does, and counts once: five points, not
  // six.
  expect(editor.state.pencilState?.points.map(({ y }) => y)).toEqual([20, 60, 90, 60, 20]);
  close();
});

test.each([
  ['pen', 1],
  ['touch', 0],
])('a tap of a %s that trembles with the pencil leaves %i dots', (pointerType, count) => {
  const { editor, send, close } = open();
  const layers = () => editor.getChildren(editor.state.currentPageId);
  const before = layers();
  editor.setTool('PENCIL');
  for (const [type, x] of [
    ['down', 400],
    ['move', 401],
    ['move', 400],
    ['up', 400],
  ] as const)
    send(type, x, 20, { pointerType });
  // New layers come after the ones that were there, so cutting those off leaves what the tap drew.
  const dots = layers().slice(before.length);
  expect(dots.map(({ width }) => width)).toEqual(Array(count).fill(1));
  close();
});

test('what is dragged stays under the pointer while the wheel moves the view', () => {
  const { editor, box, send, close } = open();
  editor.store.setState({ snappingPreferences: { geometry: false, objects: false, pixelGrid: false } });
  send('down', 110, 110);
  send('move', 120, 110);
  // The view goes up by 40 under a resting pointer, so the pointer is now 40 further down in the
  // design: y becomes 50 + 40 = 90, and x 50 + 10 = 60.
  editor.pan(0, -40);
  send('up', 120, 110);
  expect([box.x, box.y, editor.undo.undoStack.length]).toEqual([60, 90, 1]);
  editor.setTool('HAND');
  send('down', 110, 110);
  send('move', 130, 110);
  send('up', 130, 110);
  // The hand tool adds its 20 pixels to the view and keeps the -40 from before.
  expect([editor.state.panX, editor.state.panY]).toEqual([20, -40]);
  close();
});

test('once the view has moved, what lies under the mouse now shows as such', () => {
  const { editor, box, send, close } = open();
  editor.clearSelection();
  send('move', 110, 110);
  expect(editor.state.hoveredNodeId).toBe(box.id);
  // The box now begins at 450 on the screen, far below the pointer at 110. No move is sent; the
  // change of the view alone must refresh the hover.
  editor.pan(0, 400);
  expect(editor.state.hoveredNodeId).toBeNull();
  editor.pan(0, -400);
  expect(editor.state.hoveredNodeId).toBe(box.id);
  // Once the pointer has left, its last place must be forgotten, or the next pan would light up
  // the box again.
  send('leave', 700, 110);
  editor.pan(0, 1);
  expect(editor.state.hoveredNodeId).toBeNull();
  close();
});

test('with Space the view moves also when something beside the canvas had the focus', () => {
  const { editor, send, close } = open();
  const heading = document.body.appendChild(document.createElement('h1'));
  heading.tabIndex = -1;
  heading.focus();
  // Dispatched on the heading, as a browser does for the element with the focus. The window hears
  // it while capturing.
  const pressSpace = (type: string) =>
    heading.dispatchEvent(new KeyboardEvent(type, { code: 'Space', key: ' ', bubbles: true }));
  pressSpace('keydown');
  send('down', 110, 110);
  send('move', 130, 110);
  send('up', 130, 110);
  // The tool is still the hand after the release of the pointer. A blur of the heading doesn't
  // bubble to the window, so it can't give the tool back too early.
  expect([editor.state.panX, editor.state.activeTool]).toEqual([20, 'HAND']);
  pressSpace('keyup');
  expect(editor.state.activeTool).toBe('SELECT');
  heading.remove();
  close();
});

test('on a Mac, which doesn’t tell that Space was let go under Command, letting go of that gives the tool back', () => {
  const { editor, close } = open();
  const liftCommand = () => {
    // A keyup of Command, not of Space. It gives the tool back only where such keyups are known to
    // go missing.
    window.dispatchEvent(new KeyboardEvent('keyup', { key: 'Meta' }));
    return editor.state.activeTool;
  };
  document.body.dispatchEvent(new KeyboardEvent('keydown', { code: 'Space', key: ' ', bubbles: true }));
  // Has to be read before openOnMac(), as the same keyup is ignored there and heeded afterwards.
  const elsewhere = liftCommand();
  openOnMac();
  expect([elsewhere, liftCommand()]).toEqual(['HAND', 'SELECT']);
  close();
});

test.each(['button', 'select', 'input'] as const)('Space stays with a %s that has the focus', (tag) => {
  const { editor, close } = open();
  const control = document.body.appendChild(document.createElement(tag));
  // A checkbox is pressed by Space; a plain text input is not among the controls that the key
  // handling looks for.
  if (control instanceof HTMLInputElement) control.type = 'checkbox';
  const press = new KeyboardEvent('keydown', { code: 'Space', key: ' ', bubbles: true, cancelable: true });
  // dispatchEvent answers true when nobody prevented the default, so the control still gets its
  // Space.
  expect([control.dispatchEvent(press), editor.state.activeTool]).toEqual([true, 'SELECT']);
  control.remove();
  close();
});

test('the buttons at a mouse’s side leave the page and the design alone', () => {
  const { editor, graph, close } = open();
  const canvas = document.querySelector('canvas');
  const before = graphState(graph);
  // The event must be cancelable, or preventDefault would have no effect and the answer would
  // always be no.
  const isHeldBack = (type: string, button: number) =>
    !canvas?.dispatchEvent(new MouseEvent(type, { button, bubbles: true, cancelable: true }));
  // 0 is the main button, which passes; 3 and 4 are back and forward, which would leave the page.
  expect(['mousedown', 'mouseup'].map((type) => [0, 3, 4].map((button) => isHeldBack(type, button)))).toEqual([
    [false, true, true],
    [false, true, true],
  ]);
  expect([graphState(graph), editor.isInteractiveEditing()]).toEqual([before, false]);
  close();
});

test('a path of the pen stays on the page where it was begun', async () => {
  const { editor, graph, send, close } = open();
  const pageId = editor.state.currentPageId;
  const other = graph.addPage('Other');
  editor.setTool('PEN');
  // Two presses to the right of the frame make a path with one segment, still unfinished when the
  // page changes.
  for (const x of [400, 450]) {
    send('down', x, 20);
    send('up', x, 20);
  }
  await editor.switchPage(other.id);
  // The path is finished as the topmost layer of its own page, and the pen holds nothing on the
  // new one.
  expect([graph.getChildren(pageId).at(-1)?.type, editor.state.penState]).toEqual(['VECTOR', null]);
  close();
});

test('at the edge of the canvas the view moves on, and what is dragged with it', async () => {
  const { editor, box, send, close } = open();
  send('down', 110, 110);
  send('move', 595, 110);
  // Nothing moves the pointer any more: it rests 5 pixels from the edge, and the view goes on by
  // itself over several frames.
  await vi.waitFor(() => expect(editor.state.panX).toBeLessThan(-20));
  expect(editor.state.panY).toBe(0);
  const { panX } = editor.state;
  send('up', 595, 110);
  // The pointer went 485 to the right, and a negative pan adds to that: at -24 the box would be
  // near 559. The -1 allows a difference of up to 5.
  expect(box.x).toBeCloseTo(50 + 485 - panX, -1);
  // One more frame shows that the release also stopped the view.
  await new Promise(requestAnimationFrame);
  expect(editor.state.panX).toBe(panX);
  close();
});

test.each([
  ['RECTANGLE', 3],
  ['SELECT', 3],
  ['SELECT', 36],
] as const)(
  'a second finger moves the view, and leaves nothing of what the first one had begun with the tool %s, %s pixels long',
  (tool, length) => {
    const { editor, graph, send, close } = open();
    editor.setTool(tool);
    editor.select([]);
    const before = graphState(graph);
    const finger = (pointerId: number) => ({ pointerId, pointerType: 'touch' });
    // The fingers are 100 apart when the second lands and 200 apart after its move, so their
    // spread goes from 50 to 100 and the zoom from 1 to 2.
    send('down', 100, 100, finger(1));
    send('move', 100 + length, 100, finger(1));
    send('down', 200 + length, 100, finger(2));
    send('move', 300 + length, 100, finger(2));
    send('up', 300 + length, 100, finger(2));
    // The first finger lifts last and still belongs to the pinch, which lasts until no finger is
    // left. Otherwise this would count as a tap and select something.
    send('up', 100 + length, 100, finger(1));
    expect([graphState(graph), editor.state.activeTool, editor.state.selectedIds.size]).toEqual([before, tool, 0]);
    expect(editor.state.zoom).toBeCloseTo(2, 1);
    close();
  },
);

test('two fingers beside a text that is being typed only move the view, and one ends the typing', () => {
  const { editor, graph, send, close } = open();
  const [{ id: pageId }] = graph.getPages();
  const { id } = graph.createNode('TEXT', pageId, { x: 300, y: 300, width: 100, height: 20, text: 'Цена' });
  editor.textEditing.startTextEditing(id);
  const finger = (pointerId: number) => ({ pointerId, pointerType: 'touch' });
  send('down', 100, 100, finger(1));
  send('down', 200, 100, finger(2));
  send('move', 300, 100, finger(2));
  // Both fingers lift, so the pinch is over and the next finger is an ordinary press again.
  for (const pointerId of [2, 1]) send('up', 100 * pointerId, 100, finger(pointerId));
  expect(editor.state.editingTextId).toBe(id);
  for (const type of ['down', 'up']) send(type, 20, 20, finger(1));
  expect(editor.state.editingTextId).toBeNull();
  close();
});

test('a press beside a text that was typed gives the board the keys, and no ring', () => {
  const { editor, graph, send, close } = open();
  const [{ id: pageId }] = graph.getPages();
  const { id } = graph.createNode('TEXT', pageId, { x: 300, y: 300, width: 100, height: 20, text: 'Цена' });
  for (const pointerType of ['mouse', 'touch']) {
    editor.textEditing.startTextEditing(id);
    // Holds the focus as the field for typing does, marked by the same data attribute.
    const field = document.body.appendChild(document.createElement('textarea'));
    field.dataset.canvasTextInput = '';
    field.focus();
    for (const type of ['down', 'up']) send(type, 20, 20, { pointerType });
    expect(document.activeElement).toBeInstanceOf(HTMLCanvasElement);
    // A focused textarea matches :focus-visible, and browsers pass that on when a script moves the
    // focus, so the canvas could easily end up with a ring.
    expect(document.querySelector(':focus-visible')).toBeNull();
    field.remove();
  }
  close();
});

test('the hand that holds a phone doesn’t take away the shape that a finger is drawing', () => {
  const { editor, graph, send, close } = open();
  editor.setTool('RECTANGLE');
  const finger = (pointerId: number) => ({ pointerId, pointerType: 'touch' });
  send('down', 320, 320, finger(1));
  send('move', 360, 360, finger(1));
  // Ten pixels from the right and the bottom edge, where a palm or thumb would touch, while the
  // shape is already 40 pixels wide.
  send('down', 590, 490, finger(2));
  send('move', 580, 490, finger(2));
  send('up', 580, 490, finger(2));
  send('move', 400, 380, finger(1));
  send('up', 400, 380, finger(1));
  const [id] = editor.state.selectedIds;
  // The shape follows the first finger to the end: 400 - 320 = 80 wide and 380 - 320 = 60 high. A
  // zoom of 1 shows that no pinch came of it.
  expect(graph.getNode(id)).toMatchObject({ type: 'RECTANGLE', x: 320, y: 320, width: 80, height: 60 });
  expect(editor.state.zoom).toBe(1);
  close();
});

test.each([
  ['a finger', 'touch', 8, true],
  ['a mouse', 'mouse', 8, false],
  ['a mouse', 'mouse', 3, true],
])('%s (%s) that misses a line by %i pixels takes it: %s', (_, pointerType, away, isTaken) => {
  const { editor, graph, send, close } = open();
  const [{ id: pageId }] = graph.getPages();
  // With no height and no strokes the line has no area, so it can be hit only through the reach
  // that a pointer is given around it.
  const line = graph.createNode('LINE', pageId, { x: 320, y: 400, width: 200, height: 0, strokes: [] });
  editor.select([]);
  for (const type of ['down', 'up']) send(type, 400, 400 + away, { pointerType });
  expect([...editor.state.selectedIds]).toEqual(isTaken ? [line.id] : []);
  close();
});

test('of two lines close together a finger takes the one that it is on', () => {
  const { editor, graph, send, close } = open();
  const [{ id: pageId }] = graph.getPages();
  // Eight pixels apart, which a finger still reaches as the test before shows. Both lines are
  // candidates, and the nearer one has to win.
  const lines = [400, 408].map((y) =>
    graph.createNode('LINE', pageId, { x: 320, y, width: 200, height: 0, strokes: [] }),
  );
  for (const { id, y } of lines) {
    editor.select([]);
    for (const type of ['down', 'up']) send(type, 400, y, { pointerType: 'touch' });
    expect([...editor.state.selectedIds]).toEqual([id]);
  }
  close();
});

test('a finger that stays opens the menu, and one that moves doesn’t', async () => {
  // Set before the press, so that the wait for the menu runs on the fake clock.
  vi.useFakeTimers();
  const { send, close } = open();
  const showMenu = vi.fn();
  document.addEventListener('contextmenu', showMenu);
  const finger = { pointerType: 'touch' };
  send('down', 100, 100, finger);
  // 20 pixels are a drag, so the second that follows must not open anything.
  send('move', 120, 100, finger);
  vi.advanceTimersByTime(1000);
  send('up', 120, 100, finger);
  expect(showMenu).not.toHaveBeenCalled();
  send('down', 100, 100, finger);
  vi.advanceTimersByTime(1000);
  expect(showMenu).toHaveBeenCalledOnce();
  document.removeEventListener('contextmenu', showMenu);
  // Later tests wait for real time to pass and would hang on a fake clock.
  vi.useRealTimers();
  close();
});

test.each<[string, PointerEventInit]>([
  ['a finger', { pointerType: 'touch' }],
  ['Ctrl on a Mac', { ctrlKey: true }],
])('what was selected stays when %s opens the menu on the ground of its frame', (_, press) => {
  const { editor, box, send, close } = open();
  // (250, 250) is inside the frame but beside the box, where an ordinary click would change the
  // selection.
  send('down', 250, 250, press);
  document.querySelector('canvas')?.dispatchEvent(new MouseEvent('contextmenu', { clientX: 250, clientY: 250 }));
  expect([...editor.state.selectedIds]).toEqual([box.id]);
  close();
});

test('without a pointer, Enter draws in the middle of what is selected, and says which tools take a hand', () => {
  const { editor, graph, box, tell, close } = open();
  const pressEnter = () =>
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', code: 'Enter', bubbles: true }));
  editor.setTool('ELLIPSE');
  pressEnter();
  const [id] = editor.state.selectedIds;
  const { x, y, width, height } = box;
  // The key acts like a click in the middle of the box, at 50 + 60 = 110. The ellipse begins there
  // with its corner and gets a width of 100.
  expect(graph.getNode(id)).toMatchObject({ type: 'ELLIPSE', x: x + width / 2, y: y + height / 2, width: 100 });
  editor.setTool('PENCIL');
  pressEnter();
  // The pencil can't draw by key, so the failure is told once and the ellipse stays selected.
  expect([tell.mock.calls.length, [...editor.state.selectedIds]]).toEqual([1, [id]]);
  close();
});

test('Delete removes the chosen colour of a gradient down to the last two, and the layer once it is pressed beside them', () => {
  const { editor, box, send, close } = open();
  const gradientTransform = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };
  const gradientStops = [0, 0.5, 1].map((position) => ({ position, color: solid(1, 0, 0).color }));
  const fills = [{ ...solid(1, 0, 0), type: 'GRADIENT_LINEAR' as const, gradientTransform, gradientStops }];
  editor.updateNode(box.id, { fills });
  // The gradient is being edited, but with `stop: null` no colour is chosen yet, so the first
  // Delete below is left to others.
  editor.store.setState({ gradientEdit: { nodeId: box.id, paint: 'fills', index: 0, stop: null } });
  // A handled key has its default prevented, which makes dispatchEvent answer false.
  const isTaken = () =>
    !document.body.dispatchEvent(new KeyboardEvent('keydown', { code: 'Delete', bubbles: true, cancelable: true }));
  const positions = () => editor.getNode(box.id)?.fills[0].gradientStops?.map(({ position }) => position);
  expect(isTaken()).toBe(false);
  // The middle colour lies at 50 + 0.5 * 120 = 110, halfway down the box, so this press chooses
  // it.
  for (const type of ['down', 'up']) send(type, 110, 110);
  expect([isTaken(), positions()]).toEqual([true, [0, 1]]);
  // With two colours left nothing is removed, yet the key is still taken. Otherwise it would go on
  // and delete the layer.
  expect([isTaken(), positions()]).toEqual([true, [0, 1]]);
  editor.undoAction();
  expect(positions()).toEqual([0, 0.5, 1]);
  // 40 pixels below the line of colours: the press lets go of the chosen one, and Delete is free
  // for the layer again.
  for (const type of ['down', 'up']) send(type, 110, 150);
  expect(isTaken()).toBe(false);
  close();
});

test('Delete removes the chosen guide, but not from behind a dialog, nor while it is held', () => {
  const { editor, graph, close } = open();
  const [{ id: pageId }] = graph.getPages();
  const guideId = editor.addGuide(pageId, 'x', 10) ?? '';
  // A chosen guide is removed only while no layer is selected, and open() selects the box.
  editor.clearSelection();
  editor.setSelectedGuide({ ownerId: pageId, guideId });
  const dialog = Object.assign(document.createElement('div'), { role: 'dialog', ariaModal: 'true' });
  const guidesAfterDelete = (repeat = false) => {
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Delete', code: 'Delete', repeat, bubbles: true }));
    return graph.getNode(pageId)?.guides.length;
  };
  document.body.append(dialog);
  expect(guidesAfterDelete()).toBe(1);
  dialog.remove();
  // A repeated keydown comes from a key that is held. It is swallowed, so the guide outlives it
  // and goes with the next fresh press.
  expect(guidesAfterDelete(true)).toBe(1);
  expect(guidesAfterDelete()).toBe(0);
  close();
});
