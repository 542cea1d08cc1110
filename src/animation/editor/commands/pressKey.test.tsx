/*
 * Tests the way from a keyboard event on the page to what the editor is asked for. Before each
 * test an editor is made whose parts write down their calls, so many tests compare the list in
 * calls; what isn't replaced, such as the store and the view, really changes and is checked there.
 * The answer of dispatchEvent tells whether the event was kept from the browser. Tests on held
 * keys and undo need real edits and make a working editor instead. Both editors listen to the same
 * window, so the old one must be stopped first.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { KeyRef } from '#animation/document';
import { openOnMac, showControls, shownByControls, usedControls } from '#platform/testing';
import type { AnimationEditorState } from '../AnimationEditorState';
import type { Editor } from '../Editor';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';

/**
 * Read by the recorders at the moment of a call, so a test may put a new list here and they write
 * to that one.
 */
let calls: string[];
let editor: Editor;
/**
 * Does nothing until there is an editor, so the cleanup can call it even when the setup fails.
 */
let stop = () => {};

/** An editor that writes down what it is asked for in place of doing it. */
beforeEach(() => {
  ({ editor, stop } = createTestEditor(keyedProject(), { events: window }));
  editor.store.setState({ selectedLayerId: 'b', canUndo: true, canRedo: true });
  calls = [];
  const { document, playback, saving, layers, keys, canvas, screen } = editor;
  const duties = [document, playback, saving, layers, keys, canvas, screen];
  // The duties that answer something do their work.
  for (const duty of duties)
    for (const name of Object.keys(duty).filter(
      (key) => !key.startsWith('is') && !['closePanel', 'notePress'].includes(key),
    ))
      Object.assign(duty, {
        // An entry is the name and the arguments as JSON: stepFrames(10) becomes "stepFrames 10",
        // and a text keeps its quotes, as in slideSelectedLayer "in".
        [name]: (...given: unknown[]) =>
          void calls.push([name, ...given.map((value) => JSON.stringify(value))].join(' ')),
      });
});
afterEach(() => {
  // Takes the listeners off the window, or the next test's keys would reach this editor as well.
  stop();
  document.body.replaceChildren();
});

/** By the key's place, with the letter that a Russian keyboard writes there. Returns whether the browser may still act on it. */
function press(code: string, held = '', target: EventTarget = document.body, type = 'keydown'): boolean {
  const [ctrlKey, altKey, shiftKey] = ['Ctrl', 'Alt', 'Shift'].map((key) => held.includes(key));
  const key = russianKeys[code] ?? code;
  // Without cancelable, preventDefault would have no effect and the answer would be true in each
  // case.
  return target.dispatchEvent(
    new KeyboardEvent(type, { code, key, ctrlKey, altKey, shiftKey, bubbles: true, cancelable: true }),
  );
}

/**
 * Letters that no shortcut names: a command found in spite of them was found by the key's code.
 * For codes that aren't listed, the code itself serves as the key.
 */
const russianKeys: Record<string, string> = { KeyZ: 'я', KeyD: 'в', KeyK: 'л', BracketLeft: 'х', Period: 'ю' };

const key: KeyRef = { layerId: 'a', property: 'x', id: 'first' };
const twoKeys = [key, { ...key, id: 'last' }];

// A row overrides only the state it names. An undefined result means that no call may follow: undo
// in a read-only project, F9 with Ctrl alone, which no command has, and hold without selected
// keys. The rows for D and Delete show the order of choice: keys or a point go before the layer
// that is selected as well.
test.each<[code: string, held: string, result: string | undefined, state?: Partial<AnimationEditorState>]>([
  ['KeyZ', 'Ctrl', 'undoEdit'],
  ['KeyZ', 'Ctrl Shift', 'redoEdit'],
  ['KeyY', 'Ctrl', 'redoEdit'],
  ['KeyZ', 'Ctrl', undefined, { isReadOnly: true }],
  ['KeyS', 'Ctrl', 'saveNow'],
  ['KeyK', 'Ctrl', 'openSheet "commands"'],
  ['Slash', 'Shift', 'openSheet "shortcuts"'],
  ['KeyD', 'Ctrl', 'duplicateSelectedLayer'],
  ['KeyD', 'Ctrl', `duplicateKeys ${JSON.stringify([key])}`, { selectedKeys: [key] }],
  ['KeyD', 'Ctrl Shift', 'splitSelectedLayer'],
  ['Backspace', '', 'deleteSelectedLayers'],
  ['Delete', 'Shift', 'deleteSelectedLayers'],
  ['Delete', '', `deleteKeys ${JSON.stringify(twoKeys)}`, { selectedKeys: twoKeys }],
  ['Delete', '', 'deleteSelectedPoint', { tool: 'nodes', selectedPointIndex: 0 }],
  ['BracketLeft', '', 'slideSelectedLayer "in"'],
  ['BracketLeft', 'Alt', 'trimSelectedLayer "in"'],
  ['BracketLeft', 'Ctrl', 'moveSelectedLayerStep -1'],
  ['BracketLeft', 'Ctrl Shift', 'moveSelectedLayerToEdge "back"'],
  ['Period', 'Shift', 'stepFrames 10'],
  ['PageUp', '', 'stepFrames -1'],
  ['KeyK', 'Shift', 'jumpToAdjacentKey "next"'],
  ['ArrowLeft', 'Alt', 'jumpToAdjacentKey "prev"'],
  ['F9', 'Ctrl Shift', 'applyEasyEase "ease-out"'],
  ['F9', 'Ctrl', undefined],
  ['KeyH', 'Ctrl Alt', `toggleHoldKeys ${JSON.stringify([key])}`, { selectedKeys: [key] }],
  ['KeyH', 'Ctrl Alt', undefined],
  ['KeyG', 'Ctrl', 'groupSelectedLayers', { selectedLayerIds: ['a', 'b'] }],
])('%s with "%s" held: %s', (code, held, result, state) => {
  editor.store.setState({ ...state });
  press(code, held);
  expect(calls).toEqual(result ? [result] : []);
});

test('a key that is held deletes letters alone, and nothing that comes into its way', () => {
  document.body.innerHTML = '<input><button></button>';
  const [field, button] = document.body.children;
  const heard = vi.fn();
  for (const control of [field, button]) control.addEventListener('keydown', heard);
  editor.store.setState({ selectedKeys: [key] });
  const hold = (code: string, target: Element, ctrlKey = false) =>
    target.dispatchEvent(
      new KeyboardEvent('keydown', { code, key: code, ctrlKey, repeat: true, bubbles: true, cancelable: true }),
    );
  expect([hold('Delete', button), hold('Backspace', document.body), hold('KeyX', button, true)]).not.toContain(true);
  // Not even the button's own listener may hear them, so they have to be stopped before they reach
  // it.
  expect([heard.mock.calls, calls]).toEqual([[], []]);
  // In a text field, holding Backspace is the usual way to delete letters, so that one passes.
  expect(hold('Backspace', field)).toBe(true);
  expect(heard).toHaveBeenCalledOnce();
});

test('Enter ends a path that is being drawn, once it has two points', () => {
  const point = { x: 0, y: 0, inX: 0, inY: 0, outX: 0, outY: 0 };
  editor.store.setState({ tool: 'pen' });
  editor.store.setState({ penPoints: [point] });
  press('Enter');
  expect(calls).toEqual([]);
  editor.store.setState({ penPoints: [point, point] });
  press('Enter');
  expect(calls).toEqual(['finishPenPath false']);
});

test('the view is zoomed also while a text is typed, whose brackets stay its own', () => {
  document.body.innerHTML = '<input>';
  const [field] = document.body.children;
  // Shift+0 writes a bracket in the field and is left to the browser, while Ctrl+0 writes nothing
  // and is taken for the view.
  expect(press('Digit0', 'Shift', field)).toBe(true);
  expect(press('Digit0', 'Ctrl', field)).toBe(false);
  editor.store.setState({ zoom: 3 });
  press('Digit0', 'Shift');
  // The view isn't among the recorded parts, so its zoom really goes from 3 back to 1.
  expect(editor.state.zoom).toBe(1);
});

test('Ctrl+S is never the browser’s, and saves what is being typed with the rest', () => {
  document.body.innerHTML = '<input>';
  const [field] = document.body.children;
  expect(press('KeyS', 'Ctrl', field)).toBe(false);
  expect(calls).toEqual(['saveNow']);
  document.body.innerHTML = '<div role="dialog" aria-modal="true"><input></div>';
  // Under a modal dialog the press is still kept from the browser but saves nothing, so calls
  // holds the one entry from before.
  expect(press('KeyS', 'Ctrl', document.querySelector('input') ?? field)).toBe(false);
  expect(calls).toEqual(['saveNow']);
});

test('keys belong to the text, the button or the dialog that has them', async () => {
  document.body.innerHTML = '<input><button></button><input type="range">';
  const [field, button, slider] = document.body.children;
  (field as HTMLElement).focus();
  // The step by Tab matters: focus that came from the keyboard leaves a control its own keys,
  // unlike focus that came from a click.
  await userEvent.tab();
  for (const code of ['KeyV', 'Delete', 'Space', 'KeyZ']) expect(press(code, 'Ctrl', field)).toBe(true);
  // The browser would open its bookmarks.
  expect(press('KeyD', 'Ctrl', field)).toBe(false);
  expect(press('Space', '', button)).toBe(true);
  for (const code of ['ArrowRight', 'Home', 'PageUp']) expect(press(code, '', slider)).toBe(true);
  document.body.innerHTML = '<div role="menu"><button></button></div>';
  for (const code of ['Delete', 'KeyV']) expect(press(code, '', document.querySelector('button') ?? field)).toBe(true);
  document.body.innerHTML = '<div role="dialog" aria-modal="true"></div>';
  // The dialog needs no focus to hold back the shortcuts: this press comes from the body.
  expect(press('Delete')).toBe(true);
  press('KeyK', 'Ctrl');
  expect(calls).toEqual([]);
});

test('what was clicked and holds no text leaves the shortcuts to the editor', async () => {
  document.body.innerHTML = '<label>Closed <input type="checkbox"></label><input type="color">';
  await userEvent.click(page.getByText('Closed'), { position: { x: 4, y: 4 } });
  await userEvent.keyboard(' ');
  for (const control of document.querySelectorAll('input')) press('KeyZ', 'Ctrl', control);
  expect(calls).toEqual(['togglePlayback', 'undoEdit', 'undoEdit']);
});

test.each([
  ['a Mac', ['stepFrames 1', 'stepFrames -10'], [false, false, false]],
  ['any other device', [], [true, true, true]],
])('on %s Command and an arrow step by frames, and nothing leaves the page, also from a text', (name, steps, left) => {
  stop();
  // The Apple-only keys are added when createCommands runs, so the device has to be set before the
  // new editor is made.
  if (name === 'a Mac') openOnMac();
  ({ editor, stop } = createTestEditor(keyedProject(), { events: window }));
  editor.playback.stepFrames = (frames) => void calls.push(`stepFrames ${frames}`);
  document.body.innerHTML = '<input>';
  const [field] = document.body.children;
  const hold = (code: string, target: Element, shiftKey = false) =>
    target.dispatchEvent(
      new KeyboardEvent('keydown', { code, key: code, metaKey: true, shiftKey, bubbles: true, cancelable: true }),
    );
  const answers = [
    hold('ArrowRight', document.body),
    hold('ArrowLeft', document.body, true),
    hold('BracketLeft', field),
  ];
  // In the field the arrow stays with the text, hence true on either device. calls is the same
  // list that this last press would write to, so a step made by it would show up too.
  expect([calls, answers, hold('ArrowLeft', field)]).toEqual([steps, left, true]);
});

test('on a Mac, which doesn’t tell that Space was let go under Command, letting go of that ends both', () => {
  // Tells whether Space counts as held, since a press of the main button then starts moving the
  // view. The gesture is ended at once, so the check leaves nothing open.
  const holdsSpace = () => {
    const isHeld = editor.view.beginViewGesture(new PointerEvent('pointerdown', { isPrimary: true, button: 0 }));
    editor.view.endViewGesture();
    return isHeld;
  };
  const liftCommand = () => window.dispatchEvent(new KeyboardEvent('keyup', { key: 'Meta' }));
  press('Space');
  liftCommand();
  const elsewhere = holdsSpace();
  openOnMac();
  liftCommand();
  // Elsewhere Space outlives the release of Meta; on a Mac it doesn't. Playback must not start in
  // either case.
  expect([elsewhere, holdsSpace(), calls.includes('togglePlayback')]).toEqual([true, false, false]);
});

test('a tap of the space bar plays; held for moving the view it does not', () => {
  expect(press('Space')).toBe(false);
  expect(press('Space', '', document.body, 'keyup')).toBe(false);
  expect(calls).toEqual(['togglePlayback']);
  press('Space');
  editor.view.beginViewGesture(new PointerEvent('pointerdown', { isPrimary: true, button: 0 }));
  press('Space', '', document.body, 'keyup');
  // The count stays at the one from the tap: the hold was used for the view, so its release adds
  // none.
  expect(calls.filter((call) => call === 'togglePlayback')).toHaveLength(1);
});

test.each(usedControls)('after %s each key means what it means when nothing has the focus', async (_, name, then) => {
  showControls(document.body);
  const meant = async (key: string) => {
    const before = shownByControls(document.body);
    calls = [];
    await userEvent.keyboard(key);
    expect(shownByControls(document.body)).toEqual(before);
    return calls;
  };
  for (const key of [
    ' ',
    '{Enter}',
    '{ArrowRight}',
    '{Shift>}{ArrowUp}{/Shift}',
    '{Home}',
    '{PageDown}',
    'k',
    'r',
    '{Delete}',
  ]) {
    // First with no control in focus, as the measure for the same key after a click.
    const expected = await meant(key);
    await userEvent.click(page.getByLabelText(name).or(page.getByText(name)).first());
    if (then) await userEvent.keyboard(then);
    // The key stands in front of both lists so that a failure names it.
    expect([key, ...(await meant(key))]).toEqual([key, ...expected]);
    // Leaves no focus behind, which the next round's measure counts on.
    (document.activeElement as HTMLElement).blur();
  }
});

test('a slider that was clicked keeps the arrows, also after a Space that plays, and no way to its ends', async () => {
  showControls(document.body);
  await userEvent.click(page.getByLabelText('Slide'));
  // The arrows go to the slider, the space between them to playback and End to the composition.
  await userEvent.keyboard('{ArrowRight} {ArrowRight}{End}');
  // The go-end command writes to the store, not to a recorded part, so it shows in the time and
  // not in calls.
  expect([calls, editor.state.time]).toEqual([['togglePlayback'], editor.state.view.duration]);
  expect(shownByControls(document.body)).toContain('52');
});

test('a control that was reached by keyboard has the keys that work it', async () => {
  showControls(document.body);
  await userEvent.click(page.getByText('Press'));
  for (const key of [' ', '{Enter}']) {
    await userEvent.tab();
    await userEvent.keyboard(key);
  }
  page.getByLabelText('Slide').element().focus();
  // End takes the slider to its maximum, and one arrow back from there leaves 99.
  await userEvent.keyboard('{End}{ArrowLeft}');
  page.getByLabelText('Choose').element().focus();
  await userEvent.keyboard('r');
  expect(calls).toEqual([]);
  expect(shownByControls(document.body)).toEqual([true, 'on', 'on', 'on', '99', 'r', '']);
});

test('an open menu keeps its keys, also when it was opened by mouse', async () => {
  document.body.innerHTML = '<div role="toolbar"><div role="menu"><button>Snap</button></div></div>';
  const snap = page.getByRole('button').element() as HTMLElement;
  // As menus do when they open.
  snap.focus();
  await userEvent.click(snap);
  await userEvent.keyboard(' ');
  expect(document.activeElement).toBe(snap);
  expect(calls).toEqual([]);
});

test('a dialog that was used by mouse gives the focus back, and the space bar still plays', async () => {
  document.body.innerHTML = '<button>Menu</button><button>Apply</button>';
  const [menu, apply] = document.querySelectorAll('button');
  const pressed = vi.fn();
  menu.addEventListener('click', pressed);
  // The focus comes back by script after a mouse click, which mustn't count as reaching the button
  // by keyboard.
  apply.addEventListener('click', () => menu.focus());
  await userEvent.click(apply);
  await userEvent.keyboard(' ');
  expect([pressed.mock.calls, ...calls]).toEqual([[], 'togglePlayback']);
});

test('Escape steps back one thing at a time', () => {
  editor.store.setState({ activePanel: 'effects', selectedLayerIds: ['a', 'b'], tool: 'pen' });
  press('Escape');
  expect(editor.state).toMatchObject({ activePanel: 'timeline', selectedLayerIds: ['a', 'b'] });
  press('Escape');
  expect(editor.state).toMatchObject({ selectedLayerIds: null, tool: 'pen' });
  press('Escape');
  // leaveDrawing is only recorded, so the call is seen while the tool itself doesn't change.
  expect(calls).toEqual(['leaveDrawing']);
});

/** One that does what it is asked for. */
function openWorkingEditor(): Editor {
  stop();
  const working = createTestEditor(keyedProject(), { events: window });
  ({ stop } = working);
  return working.editor;
}

/**
 * Each flag is one keydown: false for a first press, true for a repeat by holding. No keyup is
 * sent.
 */
function hold(key: string, ...repeats: boolean[]): void {
  for (const repeat of repeats)
    document.body.dispatchEvent(
      new KeyboardEvent('keydown', { code: key, key, repeat, bubbles: true, cancelable: true }),
    );
}

test('all that a held key does is one step, and the next press another', () => {
  const { document: edited, store } = openWorkingEditor();
  store.setState({ selectedLayerId: 'b' });
  const place = () => store.getState().view.layers[1].x;
  const start = place();
  // Two presses, of three and of two events, so the layer moves 3 + 2 = 5 units.
  hold('ArrowRight', false, true, true, false, true);
  expect(place()).toBe(start + 5);
  // The first undo takes back the second press, 5 - 2 = 3, and the next one the first.
  for (const left of [3, 0]) {
    edited.undoEdit();
    expect(place()).toBe(start + left);
  }
  edited.redoEdit();
  expect(place()).toBe(start + 3);
});

test('a key that is held while another layer is clicked takes another step for that', () => {
  const { document: edited, store } = openWorkingEditor();
  const { layers } = store.getState().view;
  store.setState({ selectedLayerId: 'a' });
  hold('ArrowDown', false, true);
  store.setState({ selectedLayerId: 'b' });
  // The pointerup is what parts the steps: the key goes on repeating, so the key events alone
  // don't tell that a new step begins.
  document.body.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }));
  hold('ArrowDown', true, true);
  const ways = () => store.getState().view.layers.map(({ y }, k) => y - layers[k].y);
  expect(ways().slice(0, 2)).toEqual([2, 2]);
  edited.undoEdit();
  expect(ways().slice(0, 2)).toEqual([2, 0]);
  edited.undoEdit();
  expect(ways().slice(0, 2)).toEqual([0, 0]);
});

test('what a pointer does while Shift is held is a step each time', () => {
  const { document: edited, store } = openWorkingEditor();
  const { title } = store.getState().project;
  for (const next of ['a', 'b']) {
    // Shift is sent as a repeat, with no fresh press, so the two edits must be told apart by the
    // pointer.
    hold('Shift', true);
    document.body.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }));
    // Both edits carry the same label, which still mustn't merge them into one step.
    edited.edit({ label: 'Изменение слоя', change: (view) => ({ ...view, title: next }) });
  }
  for (const left of ['a', title]) {
    edited.undoEdit();
    expect(store.getState().project.title).toBe(left);
  }
});
