/*
 * Checks what a key does depending on where the focus is, whether somebody types, what is being
 * drawn or dragged, and whether the design is being saved. Most tests pass a made-up event
 * straight to `pressDesignKey`; those about real focus let `followDesignKeys` listen on the window
 * while the browser types. The shell is a stub that has only `act` and a store, so effects are
 * read from the editor and its graph. Where a test looks at the result of `press`, it asks whether
 * the key was kept from the browser.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createEditor, type Editor } from '#design/editor';
import { createRichDocument, graphState } from '#design/scene/testing';
import { bindCanvasTextInput, loadLayoutEngine } from '#design/text';
import { showControls, shownByControls, usedControls } from '#platform/testing';
import type { DesignShell } from '../shell/createDesignShell';
import type { DesignShellState } from '../shell/DesignShellState';
import { designCommands, layerKeys } from './designCommands';
import { followDesignKeys } from './followDesignKeys';
import { pressDesignKey } from './pressDesignKey';

await loadLayoutEngine();

/** The star of a design is selected. */
function openDesign(state: Partial<DesignShellState> = {}) {
  const { graph, ids } = createRichDocument();
  const editor = createEditor({ graph });
  // Runs the command at once, so its effect can be read right after the press.
  const act = (command: (of: Editor) => unknown) => void command(editor);
  const shell = { act, store: { getState: () => ({ editor, ...state }) } } as unknown as DesignShell;
  editor.select([ids.star]);
  const press = (key: string, code: string, more?: KeyboardEventInit, target: EventTarget = window) => {
    // The listener sits on the target itself and goes after one event. That way elements outside
    // the document work too, and presses don't add up.
    target.addEventListener('keydown', (event) => pressDesignKey(shell, event as KeyboardEvent), { once: true });
    // `dispatchEvent` gives false once the default was prevented; turned round, true means that
    // the editor took the key.
    return !target.dispatchEvent(new KeyboardEvent('keydown', { key, code, cancelable: true, ...more }));
  };
  return { graph, ids, editor, shell, press };
}

/** A part of the editor's screen. */
function inEditor<Tag extends keyof HTMLElementTagNameMap>(tag: Tag): HTMLElementTagNameMap[Tag] {
  // The section isn't put into the document. Its attribute is enough for `pressDesignKey` to see
  // the element as part of the editor.
  const shell = document.createElement('section');
  shell.dataset.designEditor = '';
  return shell.appendChild(document.createElement(tag));
}

test('on the canvas Tab takes the first layer when none is selected, and leaves an empty page', () => {
  const { editor, graph, press } = openDesign();
  const pressTab = () => press('Tab', 'Tab', {}, inEditor('canvas'));
  editor.clearSelection();
  const [first] = graph.getChildren(editor.state.currentPageId).filter(({ visible, locked }) => visible && !locked);
  expect([pressTab(), ...editor.state.selectedIds]).toEqual([true, first.id]);
  // The copy keeps the loop independent of the list that the deletions change.
  for (const id of [...(graph.getNode(editor.state.currentPageId)?.childIds ?? [])]) graph.deleteNode(id);
  // The key is left to the browser, which can lead on to the next control.
  expect(pressTab()).toBe(false);
});

test('Escape leads out of a group, step by step', () => {
  const { editor, ids, press } = openDesign();
  editor.enterContainer(ids.group);
  const steps = [1, 2, 3].map(() => {
    press('Escape', 'Escape');
    return [editor.state.enteredContainerId, ...editor.state.selectedIds];
  });
  // The first press drops the selection but stays in the group, the second leaves the group and
  // selects it, and the third selects nothing.
  expect(steps).toEqual([[ids.group], [null, ids.group], [null]]);
});

test.each<[string, (editor: Editor) => void]>([
  ['something is in the hand', (editor) => void editor.beginInteractiveEdit()],
  ['the pen draws a path', (editor) => editor.penAddVertex(0, 0)],
])('while %s, keys change no layer', (_, begin) => {
  const { graph, ids, editor, press } = openDesign();
  begin(editor);
  const before = graphState(graph);
  press('Delete', 'Delete');
  press('ArrowUp', 'ArrowUp');
  press('d', 'KeyD', { ctrlKey: true });
  // Ctrl+P is no command here, yet it is taken: the browser's answer would interrupt what is being
  // dragged. This is expected during an interactive edit, not while the pen draws.
  if (editor.isInteractiveEditing()) expect(press('p', 'KeyP', { ctrlKey: true })).toBe(true);
  press('h', 'KeyH', { ctrlKey: true, shiftKey: true });
  // Arrow keys may leave a move that is still to be settled. Without this it could go unnoticed in
  // the comparison.
  editor.flushNudge();
  expect(graphState(graph)).toEqual(before);
  // Both endings are called whichever state was begun. The same Delete then works, which shows
  // that the state had held it back.
  editor.penCancel();
  editor.endInteractiveEdits();
  press('Delete', 'Delete');
  expect(graph.getNode(ids.star)).toBeUndefined();
});

test('whoever types has every key that writes, brackets too', () => {
  const { press } = openDesign();
  const field = inEditor('input');
  const places = [...'0123456789'].map((digit) => `Digit${digit}`).concat('Slash', 'BracketLeft', 'KeyA', 'KeyR');
  // Tries each place with and without Shift. The key is the last character of the code, such as 7
  // for Digit7.
  const taken = places.flatMap((code) =>
    [false, true].filter((shiftKey) => press(code.slice(-1), code, { shiftKey }, field)).map(() => code),
  );
  expect(taken).toEqual([]);
  // With Ctrl the zero writes nothing, so the shortcut is taken even in a field.
  expect(press('0', 'Digit0', { ctrlKey: true }, field)).toBe(true);
});

test('whoever types keeps what fields do with Ctrl, and gets no bookmarks from the browser', () => {
  const { graph, press } = openDesign();
  const before = graphState(graph);
  const field = inEditor('input');
  const taken = [...'acvxyzdg'].filter((key) => press(key, `Key${key.toUpperCase()}`, { ctrlKey: true }, field));
  // Copying, pasting, undoing and the like stay with the field. D and G are kept from the browser,
  // but the unchanged graph shows that they don't run as commands either.
  expect(taken.join('')).toBe('dg');
  expect(graphState(graph)).toEqual(before);
});

test.each(usedControls)('after %s each key means what it means when nothing has the focus', async (_, name, then) => {
  const { editor, ids, shell } = openDesign();
  const around = document.body.appendChild(document.createElement('section'));
  around.dataset.designEditor = '';
  showControls(around);
  const stop = followDesignKeys(shell);
  // Starts from the same selection and tool each time and returns what the key did. The position
  // is given as a difference, because the layer stays moved from one round to the next.
  const meant = async (key: string) => {
    const before = shownByControls(around);
    editor.select([ids.group]);
    editor.setTool('SELECT');
    const { x, y } = editor.graph.getNode(ids.group) ?? { x: 0, y: 0 };
    await userEvent.keyboard(key);
    editor.flushNudge();
    const after = editor.graph.getNode(ids.group);
    // The control that was used before must not react to the key as well.
    expect(shownByControls(around)).toEqual(before);
    return [
      key,
      editor.state.activeTool,
      [...editor.state.selectedIds],
      after && [after.x - x, after.y - y],
      after?.opacity,
    ];
  };
  for (const key of ['{Enter}', '{ArrowRight}', '{Shift>}{ArrowUp}{/Shift}', 'r', 'b', '5']) {
    // Measured first with nothing focused, then again after the control was used; the two must
    // agree.
    const expected = await meant(key);
    await userEvent.click(page.getByLabelText(name).or(page.getByText(name)).first());
    if (then) await userEvent.keyboard(then);
    expect(await meant(key)).toEqual(expected);
    // Gives up the focus, so that the next key's first measurement is again one without it.
    (document.activeElement as HTMLElement).blur();
  }
  // Otherwise these listeners would answer the keys of later tests, too.
  stop();
  around.remove();
});

test('a choice that was reached by keyboard has its letters and arrows', async () => {
  const { editor, shell } = openDesign();
  const around = document.body.appendChild(document.createElement('section'));
  around.dataset.designEditor = '';
  around.innerHTML = '<button>Before</button><select><option>p</option><option>r</option></select>';
  const stop = followDesignKeys(shell);
  await userEvent.click(page.getByText('Before'));
  // Arriving by Tab, not by a click, is what makes the letter belong to the list: R picks an
  // option and not the rectangle tool.
  await userEvent.tab();
  await userEvent.keyboard('r');
  expect([around.querySelector('select')?.value, editor.state.activeTool]).toEqual(['r', 'SELECT']);
  stop();
  around.remove();
});

test('an open menu has the keys to itself', () => {
  const { graph, ids, press } = openDesign();
  const menu = inEditor('div');
  menu.role = 'menu';
  press('Delete', 'Delete', {}, menu);
  expect(graph.getNode(ids.star)).toBeDefined();
});

test('keys belong to the editor, and not to the studio around it', () => {
  // Has to be in the document, since the body counts as the editor's only while it contains such
  // an element.
  const shell = document.body.appendChild(document.createElement('section'));
  shell.dataset.designEditor = '';
  const around = document.body.appendChild(document.createElement('button'));
  const { editor, press } = openDesign();
  press('r', 'KeyR', {}, around);
  expect(editor.state.activeTool).toBe('SELECT');
  for (const target of [shell, document.body]) {
    press('r', 'KeyR', {}, target);
    expect(editor.state.activeTool).toBe('RECTANGLE');
    // Back to the start, so that the second target has to prove itself.
    editor.setTool('SELECT');
  }
  shell.remove();
  around.remove();
});

// The codes name places that carry other signs on a US keyboard, so the sign that was typed must
// decide. From 1, one step gives 1.25 or 1 / 1.25 = 0.8.
test.each([
  ['+', 'BracketRight', 1.25],
  ['-', 'Slash', 0.8],
])('Ctrl and %s zoom on a German keyboard, too', (key, code, zoom) => {
  const { editor, press } = openDesign();
  press(key, code, { ctrlKey: true });
  expect(editor.state.zoom).toBeCloseTo(zoom);
});

test('every key means one thing', () => {
  // Lowercased as in the lookup, where a later command would silently replace an earlier one with
  // the same key.
  const keys = designCommands.flatMap(({ keys = [] }) => keys.map((key) => key.toLowerCase()));
  const all = [...keys, ...Object.keys(layerKeys)];
  expect(all.filter((key, k) => all.indexOf(key) !== k)).toEqual([]);
});

test('while the design is saved, its keys do nothing, and the browser doesn’t take them either', () => {
  const { graph, ids, press } = openDesign({ isBusy: true });
  // True although nothing is saved: the default is prevented before the wait is considered.
  expect(press('s', 'KeyS', { ctrlKey: true })).toBe(true);
  press('Delete', 'Delete');
  expect(graph.getNode(ids.star)).toBeDefined();
});

test('after a visit to a panel, keys go on in the text that is being edited', async () => {
  const { editor, graph, ids, press } = openDesign();
  const { textEditing } = editor;
  const unbind = bindCanvasTextInput(document.createElement('canvas'), textEditing, {
    onEditingChange: editor.store.subscribe,
  });
  textEditing.startTextEditing(ids.title);
  const before = graph.getNode(ids.title)?.text;
  const row = inEditor('label');
  // This time the section goes into the document, as only attached elements can take the focus.
  const panel = document.body.appendChild(row.parentElement ?? row);
  row.tabIndex = -1;
  row.focus();
  // Pressed on the panel, the key is handed to the text's field, which gets the focus back. That
  // is why the exclamation mark typed next arrives in the text.
  press('Delete', 'Delete', {}, row);
  await userEvent.keyboard('!');
  expect(graph.getNode(ids.title)?.text).toContain('!');
  row.focus();
  press('z', 'KeyZ', { ctrlKey: true }, row);
  expect(graph.getNode(ids.title)?.text).toBe(before);
  row.focus();
  press('Escape', 'Escape', {}, row);
  expect(editor.state.editingTextId).toBeNull();
  unbind();
  panel.remove();
});
