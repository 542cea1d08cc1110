/*
 * Drives the real properties panel in a browser and checks what clicks, typing and drags do to the
 * layers of a live scene. Each test calls openPanel, which builds its own graph and editor,
 * selects layers, draws the panel and hands back the editor with the nodes. The panel is then
 * worked through roles and Russian labels, so a changed label breaks tests as much as changed
 * behaviour does. Results are mostly read from those same node objects, which edits change in
 * place, and from the undo history, which shows how many steps an action took. Changes that the
 * panel shows or saves a little later are awaited or polled.
 */
import { type ComponentProps, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createEditor } from '#design/editor';
import { type DesignNode, parseColor, SceneGraph } from '#design/scene';
import { graphState, solid } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import type { DesignShell } from '../shell/createDesignShell';
import { PropertiesPanel } from './PropertiesPanel';
import { closeParts } from './testing/closeParts';
import { newCollection, newVariable } from './variables/newVariables';

// Runs after a failed test too, unlike a call at a test's end. Tests click a part of the panel to
// open it, which works only if it begins closed.
afterEach(closeParts);

/**
 * Holds the two states that the panel leaves to its owner: whether it shows the variables and
 * whether it is open. Closing is final here, because nothing sets isOpen back to true.
 */
function Panel(opened: Pick<ComponentProps<typeof PropertiesPanel>, 'shell' | 'editor'>) {
  const [showsVariables, onShowVariables] = useState(false);
  const [isOpen, setOpen] = useState(true);
  return (
    <PropertiesPanel
      {...opened}
      showsVariables={showsVariables}
      onShowVariables={onShowVariables}
      isOpen={isOpen}
      onClose={() => setOpen(false)}
    />
  );
}

/** A frame with two boxes, of which all are selected. */
async function openPanel(select: (names: Record<'frame' | 'box' | 'other', DesignNode>) => DesignNode[]) {
  // Set anew each time, because two tests shrink the viewport and the size would otherwise carry
  // over to the next test.
  await page.viewport(1200, 1000);
  const graph = new SceneGraph();
  const [{ id }] = graph.getPages();
  const frame = graph.createNode('FRAME', id, { name: 'Экран', width: 200, height: 100 });
  // The width of 40 is the shorter side, so half of it, 20, is the largest corner radius.
  const shape = { y: 10, width: 40, height: 100, fills: [solid(1, 0, 0)] };
  // The x has more digits than the panel shows, which reveals any field that writes its rounded
  // text back. STRETCH makes the box grow and shrink with the frame: 100 more for the frame is 100
  // more for the box.
  const box = graph.createNode('RECTANGLE', frame.id, {
    ...shape,
    name: 'Лист',
    x: 12.3456,
    horizontalConstraint: 'STRETCH',
  });
  // Half-transparent through the alpha of the colour, not through the opacity of the fill. It has
  // no constraint set, and its x stays 90 when the frame changes its width.
  const other = graph.createNode('RECTANGLE', frame.id, {
    ...shape,
    name: 'Тень',
    x: 90,
    fills: [{ ...solid(0, 0, 1), color: { r: 0, g: 0, b: 1, a: 0.5 } }],
  });
  const editor = createEditor({ graph });
  // Selected before the first drawing, so the panel starts out with these layers.
  editor.select(select({ frame, box, other }).map((node) => node.id));
  // Commands go straight to the editor, and whatever they return is dropped.
  const shell: Pick<DesignShell, 'act' | 'createFrame' | 'coverBoard'> = {
    act: (command) => void command(editor),
    createFrame: (frame) => void editor.createFrameFromPreset(frame),
    coverBoard() {},
  };
  // The cast hides that the shell has just three members. If the panel comes to call another one,
  // that fails at run time and not in the type check, so add it above.
  await render(<Panel shell={shell as DesignShell} editor={editor} />);
  return { editor, frame, box, other };
}

/**
 * Exact, as a name would otherwise match longer ones that contain it, as "Ширина" does in "Ширина
 * фрейма". The values are compared as strings: the fields also take sums and percentages, and are
 * empty when layers differ.
 */
const number = (name: string) => page.getByRole('spinbutton', { name, exact: true });

/**
 * Replaces the whole text of the field and confirms it. Enter goes to whatever has the focus,
 * which fill has left in this field.
 */
async function type(name: string, text: string): Promise<void> {
  await userEvent.fill(number(name), text);
  await userEvent.keyboard('{Enter}');
}

test('a visited field changes nothing, a typed one all layers in one step', async () => {
  const { editor, box, other } = await openPanel(({ box, other }) => [box, other]);
  await expect.element(number('X')).toHaveAttribute('placeholder', 'Разные');
  await userEvent.click(number('X'));
  await userEvent.keyboard('{Enter}');
  // No undo step may exist either: writing the same value again would leave one.
  expect([box.x, other.x, editor.undo.canUndo]).toEqual([12.3456, 90, false]);
  editor.select([box.id]);
  // The field rounds 12.3456 to two digits. Enter on the untouched text must not store 12.35.
  await expect.element(number('X')).toHaveValue('12.35');
  await userEvent.click(number('X'));
  await userEvent.keyboard('{Enter}');
  expect([box.x, editor.undo.canUndo]).toEqual([12.3456, false]);
  editor.select([box.id, other.id]);
  await expect.element(number('X')).toHaveValue('');
  await type('X', '7');
  // The first red parts, 1 and 0, prove that just x went to both layers and not the other
  // properties of the first one.
  expect([box.x, other.x, box.fills[0].color.r, other.fills[0].color.r]).toEqual([7, 7, 1, 0]);
  // One undo must restore two different old values, so the step remembers each layer by itself.
  editor.undoAction();
  expect([box.x, other.x, editor.undo.canUndo]).toEqual([12.3456, 90, false]);
});

test('what is pressed right after another layer was selected is meant for that one', async () => {
  const { editor, box, other } = await openPanel(({ box }) => [box]);
  // Taken while the box is selected, so this is the button that was drawn for the box.
  const button = page.getByRole('group', { name: 'Заливка 1' }).getByRole('button', { name: 'Удалить' }).element();
  // The panel has just been drawn for something else.
  editor.requestRepaint();
  // Once this frame is over, no further one passes before the press, so the panel still shows the
  // box when the other layer is already selected.
  await new Promise(requestAnimationFrame);
  editor.select([other.id]);
  button.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  // Gives work that the press has queued as microtasks its turn before the click, as there is
  // between the two events of a real press. By then the button must act on the new selection.
  await Promise.resolve();
  (button as HTMLElement).click();
  // The box keeps its fill and the other layer loses its own, although the button was drawn for
  // the box.
  expect([box.fills.length, other.fills.length]).toEqual([1, 0]);
});

test('a frame takes along what it holds, and corners end in the middle of the shorter side', async () => {
  const { editor, frame, box } = await openPanel(({ frame }) => [frame]);
  await type('Ширина', '300');
  // The frame grows by 100, from 200 to 300, and the stretched box with it, from 40 to 140.
  expect([frame.width, box.width]).toEqual([300, 140]);
  editor.undoAction();
  expect([frame.width, box.width]).toEqual([200, 40]);
  editor.select([box.id]);
  await expect.element(number('Ширина')).toHaveValue('40');
  await type('Скругление', '99');
  // Of 99, half of the shorter side is kept: min(40, 100) / 2 = 20.
  expect(box.cornerRadius).toBe(20);
});

test('cards that lay out what they hold become a list themselves', async () => {
  // Loaded before any layer gets a layoutMode, since laying out needs the engine.
  await loadLayoutEngine();
  const { editor, frame } = await openPanel(({ frame }) => [frame]);
  // The plain frame lays out nothing, so the button is not there for it. That makes its presence
  // for the cards below mean something.
  await expect.element(page.getByRole('button', { name: 'Обернуть в автолейаут' })).not.toBeInTheDocument();
  // Two cards, one below the other: the first ends at 120 + 100 = 220 and the second begins at
  // 240. The gap of 20 becomes itemSpacing, and the way they are stacked gives VERTICAL.
  const cards = [120, 240].map((y) =>
    editor.graph.createNode('FRAME', frame.parentId ?? '', { y, width: 200, height: 100, layoutMode: 'HORIZONTAL' }),
  );
  editor.select(cards.map(({ id }) => id));
  await userEvent.click(page.getByRole('button', { name: 'Обернуть в автолейаут' }));
  // Wrapping moves the selection to the new list, which is how it is found here.
  const [list] = editor.graph.getNodes(editor.state.selectedIds);
  expect(list).toMatchObject({ layoutMode: 'VERTICAL', itemSpacing: 20, childIds: cards.map(({ id }) => id) });
});

test('rows begin as far from each other as layers in them, and later keep the distance that they got', async () => {
  await loadLayoutEngine();
  const { editor, frame } = await openPanel(({ frame }) => [frame]);
  editor.updateNodeWithUndo(frame.id, { layoutMode: 'HORIZONTAL', itemSpacing: 12 });
  await userEvent.click(page.getByRole('button', { name: 'Размеры и перенос' }));
  const wrap = page.getByRole('combobox', { name: 'Перенос' });
  await userEvent.selectOptions(wrap, 'С переносом');
  // Wrapping is turned on for the first time, so the distance between rows starts as a copy of the
  // itemSpacing of 12.
  await expect.element(number('Между рядами')).toHaveValue('12');
  await type('Между рядами', '5');
  // Off and on again: a copy at every switch would bring back 12 instead of the typed 5.
  await userEvent.selectOptions(wrap, 'Без переноса');
  await userEvent.selectOptions(wrap, 'С переносом');
  expect(frame).toMatchObject({ layoutWrap: 'WRAP', counterAxisSpacing: 5 });
});

test('a section whose width is typed takes in what it covers then, and lets go of what it covers no more', async () => {
  const { editor, frame, box } = await openPanel(({ frame }) => [frame]);
  // Reaches from -10 to 90 across, so the frame, which is 200 wide, does not fit into it yet.
  const { id } = editor.graph.createNode('SECTION', frame.parentId ?? '', { x: -10, y: -10, width: 100, height: 200 });
  // Put in by hand, so the section holds something from the start that it can let go of later.
  editor.graph.reparentNode(box.id, id);
  editor.select([id]);
  const held = () => editor.getChildren(id).map(({ name }) => name);
  await type('Ширина', '300');
  // Now the section reaches from -10 to 290 and takes in the whole frame, which comes after the
  // box that was there before.
  expect(held()).toEqual(['Лист', 'Экран']);
  // A sum is worked out: 220 reaches up to 210, which still covers the frame. The next width of 30
  // ends at 20, where both layers begin inside but stick out, and that is not enough to be held.
  await type('Ширина', '100+120');
  await type('Ширина', '30');
  expect(held()).toEqual([]);
  editor.undoAction();
  // One undo brings back the width of 220 together with both children, so size and membership are
  // a single step.
  expect(held()).toEqual(['Лист', 'Экран']);
});

test('a typed colour keeps its opacity, and a solid fill becomes a gradient of its colour', async () => {
  const { other } = await openPanel(({ other }) => [other]);
  await userEvent.fill(page.getByLabelText('Цвет HEX'), '00ff00');
  await userEvent.keyboard('{Enter}');
  // Six digits say nothing of opacity, so the alpha of 0.5 stays from the old colour.
  expect(other.fills[0].color).toEqual({ r: 0, g: 1, b: 0, a: 0.5 });
  await page.getByRole('button', { name: 'Тип заливки' }).click();
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Тип заливки' }), 'GRADIENT_LINEAR');
  // The first stop is the fill's own colour with its alpha, and the second a fixed light blue.
  expect(other.fills[0].gradientStops?.map(({ color }) => color)).toEqual([
    other.fills[0].color,
    parseColor('#bfcfff'),
  ]);
  // Two stops are the fewest a gradient can have, so neither of them can be removed now.
  await expect.element(page.getByRole('button', { name: 'Удалить точку' }).first()).toBeDisabled();
});

test('whoever deletes fills by keyboard goes on at the next, and in the end at what adds one', async () => {
  const { editor, box } = await openPanel(({ box }) => [box]);
  const fills = page.getByRole('region', { name: 'Заливки' });
  const add = fills.getByRole('button', { name: 'Добавить заливку' });
  await add.click();
  const removal = (k: number) =>
    fills.getByRole('group', { name: `Заливка ${k}` }).getByRole('button', { name: 'Удалить' });
  await expect.element(removal(2)).toBeVisible();
  // Focus from a script comes first, then Tab and Shift+Tab leave the button and return to it, so
  // that keys and not the script put the focus there before Enter.
  (removal(1).element() as HTMLElement).focus();
  await userEvent.keyboard('{Tab}{Shift>}{Tab}{/Shift}{Enter}');
  // The second fill has moved up and is now "Заливка 1". The focus has to land on its button and
  // not get lost with the removed row.
  await expect.element(removal(1)).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  // With no fill left there is no next row, so the focus goes to the button that adds one.
  await expect.element(add).toHaveFocus();
  expect(editor.graph.getNode(box.id)?.fills).toEqual([]);
});

test('a name drawn sideways changes its number live and in one step', async () => {
  // Both layers have y 10, so the field has one common number to start from.
  const { editor, box, other } = await openPanel(({ box, other }) => [other, box]);
  const name = page.getByText('Y', { exact: true }).element();
  const move = (type: string, clientX: number) =>
    name.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerId: 1, pointerType: 'mouse', clientX }));
  name.setPointerCapture = () => {};
  move('pointerdown', 100);
  // The way is summed with its fractions and rounded only for display: 30 pixels make 10 + 30 =
  // 40. Rounding each move by itself would give 10 + 10 + 9 = 29, and y would be 39.
  for (const x of [101, 110.4, 120.8, 130]) move('pointermove', x);
  // The layers already show the new value, yet there is no step until the button is let go.
  expect([other.y, box.y, editor.undo.canUndo]).toEqual([40, 40, false]);
  move('pointerup', 130);
  editor.undoAction();
  expect([other.y, box.y, editor.undo.canUndo]).toEqual([10, 10, false]);
  move('pointerdown', 100);
  move('pointermove', 130);
  // Losing the capture without a pointerup counts as giving up: the values go back and the editor
  // leaves its interactive state.
  move('lostpointercapture', 130);
  expect([other.y, box.y, editor.isInteractiveEditing()]).toEqual([10, 10, false]);
});

test('arrow keys change the layers at once, as one step until the field is left', async () => {
  const { editor, frame, box, other } = await openPanel(({ frame }) => [frame]);
  const shown = () => [frame.width, box.x, box.width, other.x];
  await userEvent.click(number('Ширина'));
  // Shift makes ten of one: 18 times 10 takes the frame from 200 to 20. The box would have to
  // shrink from 40 by 180 and stops at about 1.
  await userEvent.keyboard('{Shift>}{ArrowDown>18/}{/Shift}');
  expect(shown()).toEqual([20, 12.3456, expect.closeTo(1, 0), 90]);
  // Up by 17 times 10 and 9 times 1, from 20 to 199. The last press, after the check of the focus,
  // reaches 200.
  await userEvent.keyboard('{Shift>}{ArrowUp>17/}{/Shift}{ArrowUp>9/}');
  await expect.element(number('Ширина')).toHaveFocus();
  await userEvent.keyboard('{ArrowUp}');
  // What became narrower on the way is as wide again, and there is nothing to take back.
  expect([shown(), editor.undo.canUndo]).toEqual([[200, 12.3456, 40, 90], false]);

  editor.select([box.id, other.id]);
  await expect.element(number('X')).toHaveAttribute('placeholder', 'Разные');
  await userEvent.click(number('X'));
  // The first arrow finds no number common to both layers. The 7 typed after it must still stand
  // alone and not be added to its digits: 7 + 1 + 1 = 9.
  await userEvent.keyboard('{ArrowUp}7{ArrowUp}{ArrowUp}');
  expect([box.x, other.x]).toEqual([9, 9]);
  // Escape gives each layer its own old x, though both showed 9 meanwhile, and leaves no step.
  await userEvent.keyboard('{Escape}');
  expect([box.x, other.x, editor.undo.canUndo]).toEqual([12.3456, 90, false]);
  await userEvent.click(number('X'));
  // Digits after arrows start a new number: 30 and not 930. Typing, arrows and typing again make
  // one step, as the single undo below shows.
  await userEvent.keyboard('7{ArrowUp}{ArrowUp}30{Enter}');
  expect([box.x, other.x]).toEqual([30, 30]);
  editor.undoAction();
  expect([box.x, other.x, editor.undo.canUndo]).toEqual([12.3456, 90, false]);
});

test('a stop of a gradient passes its neighbour only once its field is left', async () => {
  const { box } = await openPanel(({ box }) => [box]);
  await page.getByRole('button', { name: 'Тип заливки' }).click();
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Тип заливки' }), 'GRADIENT_LINEAR');
  const places = () => box.fills[0].gradientStops?.map(({ position }) => position);
  await userEvent.click(number('Позиция %').last());
  // Typing 3 and stepping down gives 2 %. Arrows change other fields at once, but here the stops
  // stay at 0 and 1 until Enter, as a stop that moved live could change places with its neighbour
  // in mid-edit.
  await userEvent.keyboard('3{ArrowDown}');
  expect(places()).toEqual([0, 1]);
  await userEvent.keyboard('{Enter}');
  expect(places()).toEqual([0, 0.02]);
});

test('colours that differ are changed together, and lists that differ are replaced', async () => {
  const { editor, box, other } = await openPanel(({ box, other }) => [box, other]);
  const opacity = page.getByRole('group', { name: 'Заливка 1' }).getByRole('spinbutton');
  await expect.element(page.getByLabelText('Цвет HEX')).toHaveAttribute('placeholder', 'Разные');
  await userEvent.fill(opacity, '50');
  await userEvent.keyboard('{Enter}');
  // The common opacity goes into each fill, while the blue parts of 0 and 1 show that the colours
  // stay different.
  expect([box, other].map(({ fills }) => [fills[0].opacity, fills[0].color.b])).toEqual([
    [0.5, 0],
    [0.5, 1],
  ]);
  // Now one list is empty and the other has a fill, so there are no matching entries to edit
  // together.
  editor.updateNodeWithUndo(box.id, { fills: [] });
  editor.select([box.id, other.id]);
  await expect.element(page.getByText('Нажмите +, чтобы заменить смешанные заливки')).toBeVisible();
  await page.getByRole('button', { name: 'Добавить заливку' }).click();
  // Adding doesn't append to each list but gives both the same new one. The blue fill that the
  // other layer had is gone.
  expect(box.fills).toEqual([{ ...solid(0, 0x8b / 255, 1) }]);
  expect(other.fills).toEqual(box.fills);
});

test('a group has the fills of what can be selected in it, through groups, unless it has some of its own', async () => {
  const { editor, frame, box, other } = await openPanel(({ box }) => [box]);
  const { graph } = editor;
  const red = { y: 10, width: 20, height: 20, fills: [solid(1, 0, 0)] };
  const [locked, hidden] = [{ locked: true }, { visible: false }].map((fields) =>
    graph.createNode('RECTANGLE', frame.id, { ...red, ...fields }),
  );
  // Grouping selects the new group, so the selection afterwards is the way to get it.
  const group = (...nodes: DesignNode[]) => {
    editor.select(nodes.map(({ id }) => id));
    editor.groupSelected();
    return graph.getNodes(editor.state.selectedIds)[0];
  };
  // The inner group is made first, as an argument: the box and the locked layer lie two groups
  // deep, the other and the hidden one directly in the outer group.
  const outer = group(group(box, locked), other, hidden);
  // Files have such leftovers.
  graph.updateNode(outer.id, { fills: [{ ...solid(1, 1, 1), visible: false }] });
  // Taken after the leftover fill was set, so the comparison after the undos also proves that it
  // was left alone.
  const before = graphState(graph);
  const hex = page.getByLabelText('Цвет HEX');
  // An invisible fill of the group doesn't count as its own. The field sees the red box and the
  // blue layer instead, and these differ.
  await expect.element(hex).toHaveAttribute('placeholder', 'Разные');
  await userEvent.fill(hex, '00ff00');
  await userEvent.keyboard('{Enter}');
  await page.getByRole('button', { name: 'Добавить обводку' }).click();
  // The visible, unlocked layers get the green and the stroke, also through the inner group. The
  // locked and the hidden one get neither.
  const greens = [box, other, locked, hidden].map(({ fills, strokes }) => [fills[0].color.g, strokes.length]);
  expect(greens).toEqual([
    [1, 1],
    [1, 1],
    [0, 0],
    [0, 0],
  ]);
  expect(outer.strokes).toEqual([]);
  // Two steps, the colour and the stroke, however many layers each of them reached.
  for (let k = 0; k < 2; k++) editor.undoAction();
  expect(graphState(graph)).toEqual(before);

  editor.updateNodeWithUndo(outer.id, { fills: [solid(0, 0, 1)] });
  await expect.element(hex).toHaveValue('#0000FF');
  const fill = page.getByRole('group', { name: 'Заливка 1' });
  // Hiding the group's own fill here must not hand the row over to the layers inside: the second
  // click has to find the same fill and show it again.
  for (const visible of [false, true]) {
    await fill.getByRole('button', { name: 'Скрыть / показать' }).click();
    expect([outer, box].map(({ fills }) => fills[0].visible)).toEqual([visible, true]);
  }
  await fill.getByRole('button', { name: 'Удалить' }).click();
  expect([outer, box].map(({ fills }) => fills.length)).toEqual([0, 1]);
  // Without a fill of its own the group speaks for its contents again, whose colours still differ.
  await expect.element(hex).toHaveAttribute('placeholder', 'Разные');
});

test('parts that were opened stay open when nothing was selected in between', async () => {
  const { editor, box } = await openPanel(({ box }) => [box]);
  const parts = ['Дополнительные параметры', 'Выравнивание и привязки'].map((name) =>
    page.getByRole('button', { name, exact: true }),
  );
  // The same clicks open the parts in the first round and close them in the second, so both states
  // have to outlast an empty selection.
  for (const isOpen of [true, false]) {
    for (const part of parts) await part.click();
    editor.clearSelection();
    // Waits until the panel has really drawn the empty selection. Otherwise the parts might stay
    // open just because they were never taken away.
    await expect.element(parts[0]).not.toBeInTheDocument();
    editor.select([box.id]);
    for (const part of parts) await expect.element(part).toHaveAttribute('aria-expanded', String(isOpen));
  }
});

test('a section, which casts no shadow, is offered none, and has those of its file taken away', async () => {
  const { editor, frame } = await openPanel(({ frame }) => [frame]);
  const section = editor.graph.createNode('SECTION', frame.parentId ?? '', {});
  const offer = page.getByRole('button', { name: 'Добавить эффект' });
  await offer.click();
  // Written past the panel, which offers a section no effects. The frame's new effect is copied,
  // so it has a form that the panel knows.
  editor.graph.updateNode(section.id, { effects: editor.getNode(frame.id)?.effects ?? [] });
  editor.select([section.id]);
  await page.getByRole('button', { name: 'Удалить' }).last().click();
  // With the last effect gone, nothing is left to remove and adding is still not offered.
  await expect.element(offer).not.toBeInTheDocument();
});

test('effects that come from a file have their names, and the blur of a layer the same as here', async () => {
  const { editor, frame, box } = await openPanel(({ frame, box }) => [frame, box]);
  const blur = { color: solid(0, 0, 0).color, offset: { x: 0, y: 0 }, radius: 4, spread: 0, visible: true };
  editor.updateNodeWithUndo(frame.id, { effects: [{ ...blur, type: 'FOREGROUND_BLUR' }] });
  editor.updateNodeWithUndo(box.id, { effects: [{ ...blur, type: 'LAYER_BLUR' }] });
  // FOREGROUND_BLUR and LAYER_BLUR differ as types, but both layers share one row under one name.
  await expect.element(page.getByRole('button', { name: 'Размытие слоя' })).toBeVisible();
  editor.select([box.id]);
  editor.updateNodeWithUndo(box.id, { effects: [{ ...blur, type: 'GLASS' }] });
  await expect.element(page.getByRole('button', { name: 'Стекло' })).toBeVisible();
});

test('locked layers stay where and as they are', async () => {
  const { editor, box, other } = await openPanel(({ box, other }) => [box, other]);
  // Locked after the selection was made, so the locked layer stays among the selected ones and
  // edits must pass it by.
  editor.toggleNodeLock(box.id);
  await type('X', '7');
  await page.getByRole('button', { name: 'Отразить X' }).click();
  expect([box, other].map(({ x, flipX }) => [x, flipX])).toEqual([
    [12.3456, false],
    [7, true],
  ]);
  // Alone, the locked layer leaves nothing to edit, so the controls are disabled. Together with an
  // unlocked one they worked.
  editor.select([box.id]);
  for (const name of ['Отразить X', 'По левому краю'])
    await expect.element(page.getByRole('button', { name })).toBeDisabled();
  await expect.element(number('Ширина')).toBeDisabled();
});

test('a colour that is being picked stays when another layer is selected meanwhile', async () => {
  const { editor, box, other } = await openPanel(({ box }) => [box]);
  const picker = page.getByLabelText('Цвет', { exact: true });
  await userEvent.fill(picker, '#00ff00');
  editor.select([other.id]);
  // The final change event arrives when the selection has already moved on. The green belongs to
  // the box, where the picking began, and must not reach the newly selected layer.
  picker.element().dispatchEvent(new Event('change', { bubbles: true }));
  expect([box, other].map(({ fills }) => fills[0].color.g)).toEqual([1, 0]);
});

test('a colour is one step, and the editor is free once the picker is closed', async () => {
  const { editor, box } = await openPanel(({ box }) => [box]);
  const picker = page.getByLabelText('Цвет', { exact: true });
  const input = picker.element() as HTMLInputElement;
  // As the browser does it: React doesn't see who sets the value.
  const pick = (color: string, type: string) => {
    // React keeps its own record of an input's value through a setter on the element. Assigning
    // input.value would update that record too, and React would then drop the event as no change.
    // The setter of the prototype goes around it.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(input, color);
    input.dispatchEvent(new Event(type, { bubbles: true }));
  };
  input.focus();
  pick('#00ff00', 'input');
  pick('#0000ff', 'input');
  pick('#0000ff', 'change');
  // Two inputs and the closing change make one entry in the history, with the last colour, blue.
  expect([editor.isInteractiveEditing(), box.fills[0].color.b, editor.undo.undoStack.length]).toEqual([false, 1, 1]);
});

test('the handles of an open gradient go with its layer', async () => {
  const { editor, box, other } = await openPanel(({ box, other }) => [box, other]);
  // The index serves as position, so red is at 0 and blue at 1.
  const gradientStops = [box, other].map((node, position) => ({ color: node.fills[0].color, position }));
  for (const { id } of [box, other])
    editor.updateNode(id, { fills: [{ ...box.fills[0], type: 'GRADIENT_LINEAR', gradientStops }] });
  editor.select([box.id]);
  await page.getByRole('button', { name: 'Линейный градиент' }).click();
  await vi.waitFor(() => expect(editor.state.gradientEdit?.nodeId).toBe(box.id));
  // Handles close on the way to the other layer, and coming back to the first doesn't open them
  // again.
  for (const { id } of [other, box]) {
    editor.select([id]);
    await vi.waitFor(() => expect(editor.state.gradientEdit).toBeNull());
  }
  // On a phone whoever closes the panel goes on with the layer.
  await page.viewport(390, 844);
  await page.getByRole('button', { name: 'Линейный градиент' }).click();
  await vi.waitFor(() => expect(editor.state.gradientEdit?.nodeId).toBe(box.id));
  // Closing the panel leaves the layer selected, so the handles have to go for a reason other than
  // a new selection.
  await page.getByRole('button', { name: 'Закрыть панель' }).click();
  await vi.waitFor(() => expect(editor.state.gradientEdit).toBeNull());
});

test('variables of a new collection have their modes, and a layer follows one', async () => {
  const { editor, box, frame } = await openPanel(({ box }) => [box]);
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await press('Переменные');
  await press('Добавить коллекцию');
  await press('Добавить режим');
  // Chosen before the variable is added, as it decides the type of the new one.
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Тип переменной' }), 'FLOAT');
  await press('Добавить переменную');
  const [{ id, valuesByMode }] = editor.getVariablesByType('FLOAT');
  // The second mode existed before the variable, which therefore begins with a value in both.
  expect(Object.values(valuesByMode)).toEqual([16, 16]);
  await press('Свойства');
  await press('Связать с переменной');
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Скругление' }), id);
  // 16 is below the 20 that the box allows, so the number arrives uncut.
  expect(box.cornerRadius).toBe(16);

  await press('Переменные');
  const mode = page.getByRole('combobox', { name: 'Режим переменных' });
  // Whoever adds a mode goes on with its name and values.
  await expect.element(mode).toHaveDisplayValue('Режим 2');
  await type('Значение', '4');
  // The typed 4 went into "Режим 2", the mode shown, and the layer follows that mode at once.
  expect(box.cornerRadius).toBe(4);
  await userEvent.selectOptions(mode, 'Основной');
  await expect.poll(() => box.cornerRadius).toBe(16);
  // Changing the mode shown is a step of its own, so undo returns to "Режим 2" and not to the
  // typed value.
  editor.undoAction();
  await expect.element(mode).toHaveDisplayValue('Режим 2');

  // A frame can show another one.
  await press('Свойства');
  editor.select([frame.id]);
  // The choice is the frame's alone: the box inside it gets 16 again while the panel's mode
  // remains "Режим 2", where the value is 4.
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Коллекция 1' }), 'Основной');
  await expect.poll(() => box.cornerRadius).toBe(16);
});

test('a fill shows the colour of its variable, and one that is typed over it is its own', async () => {
  const { editor, box } = await openPanel(({ box }) => [box]);
  await page.getByRole('button', { name: 'Переменные', exact: true }).click();
  await page.getByRole('button', { name: 'Добавить коллекцию', exact: true }).click();
  await page.getByRole('button', { name: 'Добавить переменную', exact: true }).click();
  const [{ id }] = editor.getVariablesByType('COLOR');
  await page.getByRole('button', { name: 'Свойства', exact: true }).click();
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Переменная' }), id);
  const hex = page.getByLabelText('Цвет HEX');
  await expect.element(hex).toHaveValue('#008BFF');
  await page.getByRole('button', { name: 'Добавить заливку' }).click();
  // The link names the fill by its index. It still says 0 because the new fill comes after the
  // linked one.
  expect(box.boundVariables).toEqual({ 'fills/0/color': id });
  editor.undoAction();
  // Waits until undo has taken the second row away. While there are two such fields, the next line
  // can't tell which one is meant.
  await expect.element(hex).toHaveLength(1);
  await userEvent.fill(hex, '00AA00');
  await userEvent.keyboard('{Enter}');
  // Typing a colour cuts the link, or the variable would go on deciding. The undo below restores
  // the link along with the colour.
  expect(box.boundVariables).toEqual({});
  editor.undoAction();
  expect(box.boundVariables).toEqual({ 'fills/0/color': id });
});

test('a variable with a half-transparent colour keeps its transparency when it gets another colour', async () => {
  const { editor } = await openPanel(() => []);
  const collection = newCollection(1);
  const variable = newVariable(collection, 'COLOR', 1);
  const { defaultModeId } = collection;
  editor.addCollection(collection);
  editor.addVariable({ ...variable, valuesByMode: { [defaultModeId]: parseColor('#ff000080') } });
  await page.getByRole('button', { name: 'Переменные', exact: true }).click();
  await userEvent.fill(page.getByLabelText('Значение цвета HEX'), '00FF00');
  await userEvent.keyboard('{Enter}');
  // The typed colour has no alpha, so the old 80 stays behind it.
  expect(editor.getVariable(variable.id)?.valuesByMode).toEqual({ [defaultModeId]: parseColor('#00ff0080') });
});

test('with letters selected on the canvas, their style shows and changes', async () => {
  const { editor, frame } = await openPanel(() => []);
  const { id } = editor.graph.createNode('TEXT', frame.id, { text: 'Акция', fontSize: 20 });
  editor.select([id]);
  editor.textEditing.startTextEditing(id);
  editor.textEditing.textEditor.select(0, 3);
  // The selection was set on the text editor directly, so the editor has to be told of it before
  // the panel can show the style of these letters.
  editor.textSelectionChanged();
  await type('Размер шрифта', '32');
  await expect.element(number('Размер шрифта')).toHaveValue('32');
  // The node keeps its size of 20. Just the run of the three selected letters gets 32.
  expect([editor.getNode(id)?.fontSize, editor.getNode(id)?.styleRuns[0].style.fontSize]).toEqual([20, 32]);
});

// The last entry says how many type buttons and how many type lists remain once letters are
// selected: none for a plain colour, one of each for a gradient.
test.each([
  ['a plain colour, which is all that letters show', 'SOLID', 0],
  ['a gradient that a file gave them, which can go', 'GRADIENT_LINEAR', 1],
] as const)('selected letters with %s', async (_, type, choices) => {
  const { editor, frame } = await openPanel(() => []);
  const fills = [{ ...solid(1, 0, 0), type, gradientStops: [] }];
  const { id } = editor.graph.createNode('TEXT', frame.id, { text: 'Акция', fills });
  editor.select([id]);
  const fill = page.getByRole('group', { name: 'Заливка 1' });
  const toggles = fill.getByRole('button', { name: /^(Тип заливки|Линейный градиент)$/ });
  await expect.element(toggles).toBeVisible();
  // Opened while the whole text is selected, so the case also covers a list that is already open
  // when letters get selected.
  await toggles.click();
  editor.textEditing.startTextEditing(id);
  editor.textEditing.textEditor.select(0, 3);
  editor.textSelectionChanged();
  await expect
    .poll(() => [toggles.elements().length, fill.getByRole('combobox').elements().length])
    .toEqual([choices, choices]);
});

test('texts follow a style that one of them gave its look, and gives it another', async () => {
  const { editor, frame } = await openPanel(() => []);
  const press = (name: string) => page.getByRole('button', { name }).click();
  const [title, other] = [32, 12].map((fontSize) =>
    editor.graph.createNode('TEXT', frame.id, { text: 'Да', fontSize }),
  );
  editor.select([title.id]);
  await press('Создать стиль из текста');
  await userEvent.fill(page.getByLabelText('Название стиля'), 'Заголовок');
  await userEvent.keyboard('{Enter}');
  editor.select([other.id]);
  const style = page.getByRole('combobox', { name: 'Стиль текста' });
  await expect.element(style).toHaveDisplayValue('Без стиля');
  await userEvent.selectOptions(style, 'Заголовок');
  await expect.element(page.getByLabelText('Название стиля')).toHaveValue('Заголовок');
  expect(other.fontSize).toBe(32);
  // Changes the second text alone: a text may differ from its style until the style is updated
  // from it.
  await type('Размер шрифта', '20');
  expect(title.fontSize).toBe(32);
  // Now the look of the selected text becomes that of the style, and the first text follows from
  // 32 to 20.
  await press('Обновить стиль «Заголовок»');
  expect(title.fontSize).toBe(20);
  editor.undoAction();
  // Undo takes the update back from the first text. The second one keeps its 20, which was typed
  // in an earlier step.
  expect([title, other].map(({ fontSize }) => fontSize)).toEqual([32, 20]);
  editor.redoAction();
  await press('Удалить стиль');
  // Deleting the style unlinks the texts but leaves them the look that they had.
  expect([title, other].map(({ fontSize, textStyleId }) => [fontSize, textStyleId])).toEqual([
    [20, null],
    [20, null],
  ]);
});

test('texts in a style follow the variable to which the first of them was linked', async () => {
  const { editor, frame } = await openPanel(() => []);
  const { graph } = editor;
  const collection = graph.createCollection('Размеры').id;
  const size = graph.createVariable('Текст', 'FLOAT', collection, 16).id;
  const [first, other] = [16, 12].map((fontSize) => graph.createNode('TEXT', frame.id, { text: 'Да', fontSize }));
  editor.bindVariable(first.id, 'fontSize', size);
  editor.select([first.id]);
  await page.getByRole('button', { name: 'Создать стиль из текста' }).click();
  editor.select([other.id]);
  const style = page.getByRole('combobox', { name: 'Стиль текста' });
  // Waits until the panel shows the second text, which has no style, so that the choice below goes
  // to it.
  await expect.element(style).toHaveDisplayValue('Без стиля');
  await userEvent.selectOptions(style, 'Стиль 1');
  editor.updateVariableValue(size, graph.getActiveModeId(collection), 20);
  // The style carries the link to the variable and not just the number 16, so a text that was
  // never linked itself changes too.
  expect([first, other].map(({ fontSize }) => fontSize)).toEqual([20, 20]);
});

test('a word that is rewritten with a rest in between keeps its style', async () => {
  const { editor, frame } = await openPanel(({ frame }) => [frame]);
  // The run covers "49", letters 5 and 6 of the text.
  const styleRuns = [{ start: 5, length: 2, style: { fontWeight: 700 } }];
  const text = editor.graph.createNode('TEXT', frame.id, { text: 'Only 49 today', styleRuns });
  editor.select([text.id]);
  const field = page.getByRole('textbox', { name: 'Содержимое текста' });
  await userEvent.click(field);
  (field.element() as HTMLTextAreaElement).setSelectionRange(5, 7);
  await userEvent.keyboard('{Delete}');
  // Waiting here is the point: the text is saved without the word, which leaves the bold run no
  // letters. The digits typed afterwards at the same place must still be bold.
  await expect.poll(() => text.text).toBe('Only  today');
  await userEvent.keyboard('59');
  await expect.poll(() => text.text).toBe('Only 59 today');
  expect(text.styleRuns).toEqual(styleRuns);
});

test('what is typed into a text is kept whenever typing rests, as one step that Escape takes back', async () => {
  const { editor, frame } = await openPanel(({ frame }) => [frame]);
  const text = editor.graph.createNode('TEXT', frame.id, { text: 'Да', width: 100, height: 20 });
  editor.select([text.id]);
  const field = page.getByRole('textbox', { name: 'Содержимое текста' });
  const typeWithRests = async () => {
    await userEvent.click(field);
    await userEvent.keyboard('{End}, ');
    // The first part is already in the layer before more is typed, so Escape has to take back more
    // than the last pause.
    await expect.poll(() => text.text).toBe('Да, ');
    await userEvent.keyboard('и');
    await expect.poll(() => text.text).toBe('Да, и');
  };
  await typeWithRests();
  await userEvent.keyboard('{Escape}');
  expect([text.text, editor.undo.canUndo]).toEqual(['Да', false]);
  await expect.element(field).toHaveValue('Да');
  await typeWithRests();
  // Leaving the field ends the edit. Both saved parts then form one step, which a single undo
  // removes.
  await userEvent.tab();
  editor.undoAction();
  expect([text.text, editor.undo.canUndo]).toEqual(['Да', false]);
});

test('a text whose letters differ says so, and a new value reaches all of them', async () => {
  const { editor, frame } = await openPanel(() => []);
  const red = solid(1, 0, 0);
  // The first five letters have their own size, weight and fill. The other four follow the node.
  const node = editor.graph.createNode('TEXT', frame.id, {
    text: 'Акция дня',
    fontSize: 20,
    fills: [solid(0, 0, 0)],
    styleRuns: [{ start: 0, length: 5, style: { fontSize: 30, fontWeight: 700, fills: [red] } }],
  });
  editor.select([node.id]);
  await expect.element(number('Размер шрифта')).toHaveAttribute('placeholder', 'Разные');
  await type('Высота строки', '40');
  await userEvent.clear(number('Высота строки'));
  await userEvent.keyboard('{Enter}');
  // An emptied field means no value of its own, stored as null and not as 0, and is a step like
  // any other.
  expect(node.lineHeight).toBeNull();
  editor.undoAction();
  expect(node.lineHeight).toBe(40);
  editor.undoAction();
  await type('Размер шрифта', '24');
  // The size is removed from the run, so these letters follow the node's 24. Their weight and fill
  // stay, as nobody changed those.
  expect([node.fontSize, node.styleRuns[0].style]).toEqual([24, { fontWeight: 700, fills: [red] }]);
  await userEvent.fill(page.getByRole('group', { name: 'Заливка 1' }).getByRole('spinbutton'), '50');
  await userEvent.keyboard('{Enter}');
  // The new opacity reaches the node's fill and that of the run, each of which keeps its colour.
  expect([node.fills[0], node.styleRuns[0].style.fills?.[0]]).toMatchObject([
    { color: { r: 0 }, opacity: 0.5 },
    { color: { r: 1 }, opacity: 0.5 },
  ]);
  editor.undoAction();
  editor.undoAction();
  expect([node.fontSize, node.styleRuns[0].style.fontSize, editor.undo.canUndo]).toEqual([20, 30, false]);

  // Shares of their size, which is 100 % of nothing else.
  await type('Высота строки', '100%+4');
  await type('Межбуквенный интервал', '-2%');
  // Each size is counted by itself: 20 + 4 = 24 and 30 + 4 = 34 for the line height, 2 % of 20 and
  // of 30 for the spacing.
  expect(node).toMatchObject({ lineHeight: 24, letterSpacing: -0.4 });
  expect(node.styleRuns[0].style).toMatchObject({ lineHeight: 34, letterSpacing: -0.6 });
  // In the field of the size itself a percentage has nothing to refer to, so 100% is read as plain
  // 100, and the sum is 120.
  await type('Размер шрифта', '100%+20');
  expect(node.fontSize).toBe(120);
});

test('a font of the device is found and chosen by keys', async () => {
  const font = { family: 'Studio Serif', fullName: 'Studio Serif', style: 'Regular', postscriptName: 'StudioSerif' };
  // Replaces the browser's list of installed fonts, so the test depends neither on the machine nor
  // on a permission.
  vi.stubGlobal('queryLocalFonts', async () => [font]);
  const { editor, frame } = await openPanel(() => []);
  const { id } = editor.graph.createNode('TEXT', frame.id, { text: 'Акция' });
  editor.select([id]);
  await page.getByRole('button', { name: 'Шрифт: Inter' }).click();
  await expect.element(page.getByRole('button', { name: 'Studio Serif' })).toBeVisible();
  // Typed without a click into the search, so opening the list must have put the focus there.
  // Enter takes the font that was found.
  await userEvent.keyboard('serif{Enter}');
  // The focus returns to the button that opened the list, which by now bears the name of the new
  // font.
  await expect.element(page.getByRole('button', { name: 'Шрифт: Studio Serif' })).toHaveFocus();
  expect(editor.getNode(id)?.fontFamily).toBe('Studio Serif');
  vi.unstubAllGlobals();
});

test('with nothing selected, a frame of a typed size is made', async () => {
  const { editor } = await openPanel(() => []);
  const create = page.getByRole('button', { name: 'Создать фрейм' });
  await userEvent.fill(number('Ширина фрейма'), '16385');
  // 16385 is more than a frame may be wide, so the button refuses it.
  await expect.element(create).toBeDisabled();
  // Enter in the field makes the frame, without a press on the button. The height was not touched
  // and keeps the 512 that the panel proposes.
  await type('Ширина фрейма', '390');
  const [id] = editor.state.selectedIds;
  expect(editor.getNode(id)).toMatchObject({ name: 'Фрейм', width: 390, height: 512 });
});

test('while nothing is selected, the page can have another colour, as one step', async () => {
  const { editor } = await openPanel(() => []);
  const before = editor.state.pageColor;
  await page.getByRole('textbox', { name: 'Цвет страницы HEX' }).fill('#203040');
  await userEvent.keyboard('{Enter}');
  expect(editor.state.pageColor).toMatchObject(parseColor('#203040'));
  for (const color of ['#304050', '#405060']) await page.getByLabelText('Цвет страницы', { exact: true }).fill(color);
  expect(editor.state.pageColor).toMatchObject(parseColor('#405060'));
  // Each of the two picked colours is a step, so two undos lead back to the typed one and a third
  // to the colour at the start.
  editor.undoAction();
  editor.undoAction();
  expect(editor.state.pageColor).toMatchObject(parseColor('#203040'));
  editor.undoAction();
  expect(editor.state.pageColor).toEqual(before);
});

test('a text that its variable leaves without letters still has its properties', async () => {
  const { editor } = await openPanel(({ frame }) => [frame]);
  const [{ id: pageId }] = editor.graph.getPages();
  // The run gives "One" a weight of its own, so the text has differing letters before the variable
  // replaces them.
  const styleRuns = [{ start: 0, length: 3, style: { fontWeight: 700 } }];
  const text = editor.graph.createNode('TEXT', pageId, { text: 'One two', styleRuns, fontSize: 21 });
  const collection = newCollection(1);
  editor.addCollection(collection);
  const variable = { ...newVariable(collection, 'STRING', 1), valuesByMode: { [collection.defaultModeId]: '' } };
  editor.addVariable(variable);
  editor.bindVariable(text.id, 'text', variable.id);
  expect(text.text).toBe('');
  editor.select([text.id]);
  await expect.element(number('Размер шрифта')).toHaveValue('21');
});

test('what opens at the lower edge of the panel scrolls into view', async () => {
  await openPanel(({ box }) => [box]);
  // Made low only after the panel was drawn, so that the part opened next unfolds past the lower
  // edge.
  await page.viewport(1200, 300);
  await page.getByRole('button', { name: 'Компоненты и структура' }).click();
  const inside = page.getByRole('button', { name: 'Исключение' }).element();
  // Polls, since scrolling may take a while. The lower edge of the button must come within the 300
  // pixels, as being in the document says nothing about being in view.
  await vi.waitFor(() => expect(inside.getBoundingClientRect().bottom).toBeLessThanOrEqual(300));
});
