/*
 * Mounts the real panel in a browser with an editor over a scene graph that the test draws, then
 * works it by mouse, keys, synthetic events and editor commands. Results are read from both ends:
 * the rows and buttons on the page, and the graph and selection behind them. The tests go from the
 * layer tree to the pages and then to the components, whose presses place instances. Where the
 * page may lag behind the editor, expectations are polled; a plain `expect` is for what must
 * already hold.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createEditor, type Editor } from '#design/editor';
import { type DesignNode, SceneGraph } from '#design/scene';
import { loadLayoutEngine } from '#design/text';
import type { DesignShell } from '../shell/createDesignShell';
import { LayersPanel } from './LayersPanel';

/** Beside a canvas, with the layers that `draw` puts on the only page. */
async function openPanel(draw: (add: (name: string, parent?: DesignNode) => DesignNode, graph: SceneGraph) => void) {
  await page.viewport(1200, 800);
  // The first page serves as the default parent. Without a parent `add` makes a frame on the page,
  // with one a rectangle inside it, both 100 by 100.
  const graph = new SceneGraph();
  const [canvas] = graph.getPages();
  const add = (name: string, parent = canvas) =>
    graph.createNode(parent === canvas ? 'FRAME' : 'RECTANGLE', parent.id, { name, width: 100, height: 100 });
  // Drawing goes straight to the graph before there is an editor, so no editor command has made
  // these layers.
  draw(add, graph);
  const editor = createEditor({ graph });
  // Runs the command at once and drops its result, so a test sees the effect as soon as the
  // handler returns.
  const act = (command: (of: Editor) => unknown) => void command(editor);
  // Only these four members stand in for the shell, and the cast below hides that from the type
  // checker. A component that starts to use another one fails here at run time.
  const shell = { act, leaveField() {}, showMenu: vi.fn(), showRenaming: vi.fn() };
  await render(
    <div style={{ display: 'grid', width: 240, height: 700 }}>
      <LayersPanel shell={shell as unknown as DesignShell} editor={editor} isOpen onClose={() => {}} />
    </div>,
  );
  // A set keeps the order of insertion, so the names come in the order in which the layers were
  // selected.
  const selected = () => [...editor.state.selectedIds].map((id) => graph.getNode(id)?.name);
  return { editor, graph, canvas, selected, showMenu: shell.showMenu, showRenaming: shell.showRenaming };
}

/**
 * Locators look up their elements at each use, so these can be shared by the tests although no
 * panel is there yet.
 */
const layers = page.getByRole('list', { name: 'Слои' });
/**
 * Exact, because names here contain one another: "Экран 9" is also the start of "Экран 99".
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Holds just the rows that are mounted, which in a long list is fewer than there are layers.
 */
const rows = () => layers.getByRole('listitem').elements();
const shown = () => rows().map((row) => row.textContent);

// A hundred frames with 99 layers each make 100 × (1 + 99) = 10,000.
test('of ten thousand layers only those in view are in the page, and any can be found', async () => {
  const { editor, graph } = await openPanel((add) => {
    for (let k = 0; k < 100; k++) {
      const frame = add(`Экран ${k}`);
      for (let n = 0; n < 99; n++) add(`Слой ${k}-${n}`, frame);
    }
  });
  // Rows run from the front of the canvas to the back, so the frame drawn last comes first.
  await expect.element(button('Экран 99')).toBeVisible();
  expect(rows().length).toBeLessThan(60);
  const left = (name: string) => button(name).element().getBoundingClientRect().left;
  // The left edge of a name at the top level, to compare with a found layer that lies one level
  // deeper.
  const edge = left('Экран 99');
  // Chosen on the canvas, it shows in the list, whose layers are closed at first.
  const deep = [...graph.getAllNodes()].find(({ name }) => name === 'Слой 3-50');
  // Its frame has to open and the list has to scroll before this row exists at all.
  editor.select([deep?.id ?? '']);
  await expect.element(button('Слой 3-50')).toBeInViewport();
  // The layer goes from place 50 among its siblings to place 0, the last row of its frame. The
  // selection stays the same, so the list has to follow the new place.
  editor.sendToBack();
  await expect.element(button('Слой 3-50')).toBeInViewport();
  // Case doesn't count. The text fits 42-7 itself and 42-70 to 42-79, eleven names, with the one
  // drawn last on top.
  await page.getByRole('searchbox').fill('слой 42-7');
  await vi.waitFor(() => expect(shown()).toHaveLength(11));
  expect(shown()[0]).toBe('Слой 42-79');
  // However deep it lies, its name has the whole row.
  expect(left('Слой 42-79')).toBe(edge);
});

test('the layers of an instance are listed once it is opened, or one of them is selected', async () => {
  // The graph is used directly because `add` can make neither components nor instances.
  const { editor, graph } = await openPanel((_, graph) => {
    const [{ id }] = graph.getPages();
    const component = graph.createNode('COMPONENT', id, { name: 'Кнопка', width: 80, height: 40 });
    graph.createNode('RECTANGLE', component.id, { name: 'Фон' });
    graph.createInstance(component.id, graph.createNode('FRAME', id, { name: 'Экран' }).id, { name: 'Экземпляр' });
  });
  // The component starts open and the instance closed, so "Фон" is listed once.
  await expect.poll(shown).toEqual(['Экран', 'Экземпляр', 'Кнопка', 'Фон']);
  await button('Раскрыть слой: Экземпляр').click();
  await expect.poll(shown).toEqual(['Экран', 'Экземпляр', 'Фон', 'Кнопка', 'Фон']);
  // The label is the same in both states, so a second press of the same button closes it again.
  await button('Раскрыть слой: Экземпляр').click();
  await expect.poll(shown).toHaveLength(4);
  const instance = [...graph.getAllNodes()].find(({ type }) => type === 'INSTANCE');
  // Selecting what lies inside opens the instance without a press: four rows and its "Фон" make
  // five.
  editor.select(instance?.childIds.slice() ?? []);
  await expect.poll(shown).toHaveLength(5);
  editor.select([instance?.id ?? '']);
  // Detaching keeps the id, which is why the rename by that id works, and the former instance
  // stays open in the list.
  editor.detachInstance();
  editor.renameNode(instance?.id ?? '', 'Рамка');
  await expect.poll(shown).toEqual(['Экран', 'Рамка', 'Фон', 'Кнопка', 'Фон']);
});

test('a copied screen is one row until it is opened', async () => {
  const { editor, graph } = await openPanel((add) => {
    const frame = add('Экран');
    for (const name of ['А', 'Б']) add(name, frame);
  });
  await expect.poll(shown).toEqual(['Экран', 'Б', 'А']);
  // Selects the frame by its name, as the ids are known to the graph alone.
  editor.select([...graph.getAllNodes()].flatMap(({ id, name }) => (name === 'Экран' ? [id] : [])));
  editor.duplicateSelected();
  // The copy is the upper "Экран", with its two layers hidden, while the one below it stays open
  // as it was.
  await expect.poll(shown).toEqual(['Экран', 'Экран', 'Б', 'А']);
});

test('a layer that comes into another one still shows in the list', async () => {
  const { editor, graph } = await openPanel((add) => {
    add('А', add('Экран'));
    add('Б');
  });
  const find = (name: string) => [...graph.getAllNodes()].find((node) => node.name === name)?.id ?? '';
  // Closes the frame, which was open at first, so that "Б" is about to go where no row would show
  // it.
  await button('Раскрыть слой: Экран').click();
  await button('Б').click();
  await expect.poll(shown).toEqual(['Б', 'Экран']);
  // The selected layer becomes the last child, and so the first row, of a frame that has to open
  // for it.
  editor.reparentNodes([find('Б')], find('Экран'));
  await expect.poll(shown).toEqual(['Экран', 'Б', 'А']);
});

test('dragged layers keep their order, and those of other parents stay', async () => {
  const { editor, graph, selected } = await openPanel((add) => {
    const frame = add('Экран');
    // Drawn from back to front, so the rows under "Экран" read Г, В, Б, А.
    for (const name of ['А', 'Б', 'В', 'Г']) add(name, frame);
    add('Чужой', add('Другой'));
  });
  await button('А').click();
  // The selection spans two parents, and "Чужой" is the one that must not come along.
  for (const name of ['В', 'Чужой']) await button(name).click({ modifiers: ['Shift'] });
  await expect.poll(selected).toEqual(['А', 'В', 'Чужой']);
  // Two pixels from the top of the row counts as its upper edge, so the layers land above "Г". "В"
  // was above "А" and stays so, whichever of them is held.
  await button('А').dropTo(button('Г'), { targetPosition: { x: 20, y: 2 } });
  const all = ['Другой', 'Чужой', 'Экран'];
  await expect.poll(shown).toEqual([...all, 'В', 'А', 'Г', 'Б']);
  // The layer of the other parent has dropped out of the selection.
  expect(selected()).toEqual(['А', 'В']);
  // This drop changes nothing and leaves no step in the history. The single undo therefore takes
  // back the drop before it, and the rows are in their first order again.
  await button('Б').dropTo(button('Чужой'));
  editor.undoAction();
  await expect.poll(shown).toEqual([...all, 'Г', 'В', 'Б', 'А']);
  // Seven layers were drawn, and the graph holds two nodes besides them. Nothing was lost or
  // doubled on the way.
  expect(graph.nodes.size).toBe(9);
});

test('the keyboard walks through the layers, opens and closes them, and goes on where one was deleted', async () => {
  const { editor, selected, showMenu } = await openPanel((add) => {
    const frame = add('Экран');
    for (const name of ['А', 'Б', 'В']) add(name, frame);
  });
  // From the search field the first Tab reaches the button for selecting several, the second the
  // list. With nothing selected the list is entered at its first row, which ArrowLeft closes.
  await page.getByRole('searchbox').click();
  await userEvent.keyboard('{Tab}{Tab}{ArrowLeft}');
  await expect.poll(shown).toEqual(['Экран']);
  // The first ArrowRight opens the frame, the second steps into it to "В", ArrowDown goes on to
  // "Б" and Enter selects that.
  await userEvent.keyboard('{ArrowRight}{ArrowRight}{ArrowDown}{Enter}');
  await expect.poll(selected).toEqual(['Б']);
  await userEvent.keyboard('{ArrowDown}{Shift>}{Enter}{/Shift}');
  await expect.poll(selected).toEqual(['Б', 'А']);
  // Focus was on "А", the fourth row. Two rows are left, so the place is cut from index 3 to index
  // 1, which is "В".
  editor.deleteSelected();
  await expect.element(button('В')).toHaveFocus();
  // The buttons of the row follow its name in the Tab order: first the one that hides the layer,
  // then the one that locks it.
  await userEvent.keyboard('{Tab}{Enter}{Tab}{Enter}');
  const [layer] = [...editor.graph.getAllNodes()].filter(({ name }) => name === 'В');
  expect([layer.visible, layer.locked]).toEqual([false, true]);
  // The right button selects the layer as well, so that the menu is about the row under the
  // pointer.
  await button('В').click({ button: 'right' });
  expect(showMenu).toHaveBeenCalled();
  expect(selected()).toEqual(['В']);
});

test('a double click on a name renames that layer, and on the mark before it brings it into view', async () => {
  const { editor, selected, showRenaming } = await openPanel((add) => {
    add('А');
    add('Б');
  });
  // Another layer is selected first, to show that the double click itself selects the one it
  // renames.
  await button('Б').click();
  // Moves the view far off, so that bringing the layer into view has to change `panX`.
  editor.pan(5000, 0);
  const { panX } = editor.state;
  const name = button('А').element();
  // The span is the name and the svg below is the mark; which of them is hit decides what a double
  // click does.
  await userEvent.dblClick(name.querySelector('span') ?? name);
  expect([selected(), showRenaming.mock.calls, editor.state.panX]).toEqual([['А'], [[true]], panX]);
  await userEvent.dblClick(name.querySelector('svg') ?? name);
  expect(showRenaming).toHaveBeenCalledTimes(1);
  expect(editor.state.panX).not.toBe(panX);
});

test('a finger that rests on a layer opens its menu, and presses nothing when it is lifted', async () => {
  const { selected, showMenu } = await openPanel((add) => {
    add('А');
    add('Б');
  });
  const press = { pointerType: 'touch', bubbles: true, clientX: 20, clientY: 30 };
  // No pointerup follows yet, so the poll below waits until the hold has lasted long enough. The
  // menu opens at the coordinates of the press.
  button('А').element().dispatchEvent(new PointerEvent('pointerdown', press));
  await expect.poll(() => showMenu.mock.calls).toEqual([[{ x: 20, y: 30 }]]);
  // The finger is lifted over another row, and the click that a browser would send after it must
  // not select "Б".
  button('Б').element().dispatchEvent(new PointerEvent('pointerup', press));
  button('Б').element().dispatchEvent(new MouseEvent('click', press));
  expect(selected()).toEqual(['А']);
});

test('pages are added, renamed and, after a question, deleted down to the last', async () => {
  const { editor, graph } = await openPanel((add) => add('Экран'));
  const names = () => editor.getPages().map(({ name }) => name);
  const [first] = names();
  const field = page.getByRole('textbox', { name: 'Название страницы' });
  // A click from script runs its handlers before it returns and has a `detail` of 0, like one from
  // the keyboard. A locator would wait, and hide a field that gets the focus late.
  (button('Новая страница').element() as HTMLElement).click();
  await Promise.resolve();
  // Whoever types in the same instant is heard.
  expect(document.activeElement).toBe(field.query());
  expect(names()).toEqual([first, 'Страница 2']);
  // The typing replaces the suggested name, since it starts with all of it selected.
  await userEvent.keyboard('Значки{Enter}');
  await expect.poll(names).toEqual([first, 'Значки']);
  await button(first).click();
  await expect.element(button(first)).toHaveAttribute('aria-current', 'page');
  await button('Настройки страницы').click();
  // Watches from here on: Enter also takes the field away, and that must not write the name a
  // second time.
  const renamed = vi.spyOn(graph, 'updateNode');
  await field.fill('Приложение');
  await userEvent.keyboard('{Enter}');
  await expect.poll(names).toEqual(['Приложение', 'Значки']);
  expect(renamed).toHaveBeenCalledTimes(1);
  await expect.element(button('Приложение')).toHaveAttribute('aria-current', 'page');
  // Each click of the pair switches to the page and closes its settings; the double click that
  // follows opens them.
  await button('Приложение').dblClick();
  await button('Удалить страницу').click();
  // The page holds a layer, so the button has only asked so far.
  expect(names()).toHaveLength(2);
  // The dialog comes after the panel in the document, so its button is the last of that name.
  await button('Удалить').last().click();
  await expect.poll(names).toEqual(['Значки']);
  await expect.element(button('Значки')).toHaveFocus();
  await button('Настройки страницы').click();
  await expect.element(button('Удалить страницу')).toBeDisabled();
});

test.each<[string, () => void]>([
  ['in the name, which stays as it was', () => page.getByRole('textbox', { name: 'Название страницы' }).fill('Другая')],
  ['on the button that opened them', () => button('Настройки страницы').element().focus()],
  ['where nothing has the focus', () => (document.activeElement as HTMLElement).blur()],
  ['on another button of the list', () => button('Новая страница').element().focus()],
  [
    'on the canvas',
    () => {
      // The panel is mounted without a canvas, so this one stands in for it. It needs a `tabIndex`
      // to take the focus.
      const canvas = document.body.appendChild(document.createElement('canvas'));
      onTestFinished(() => canvas.remove());
      canvas.tabIndex = 0;
      canvas.focus();
    },
  ],
])('Escape closes the settings of the page %s', async (_, act) => {
  const { editor } = await openPanel((add) => add('Экран'));
  const [{ name }] = editor.getPages();
  await button('Настройки страницы').click();
  // Filling the field returns a promise although the type says void, so it has to be awaited.
  await act();
  await userEvent.keyboard('{Escape}');
  await expect.element(button('Настройки страницы')).toHaveAttribute('aria-expanded', 'false');
  // Escape drops "Другая", which had been typed but not confirmed.
  expect(editor.getPages()[0].name).toBe(name);
});

test.each([
  ['the page', 0],
  ['the frame on which it lies', 400],
])('a press on a set of components puts its first variant beside it, on %s', async (_, frameWidth) => {
  let holderId = '';
  const { editor, graph } = await openPanel((_, graph) => {
    // Kept outside because the callback draws before the panel is there, while the checks need the
    // id afterwards.
    const [{ id }] = graph.getPages();
    holderId = frameWidth ? graph.createNode('FRAME', id, { width: frameWidth, height: 200 }).id : id;
    const set = graph.createNode('COMPONENT_SET', holderId, { name: 'Кнопка', width: 100, height: 100 });
    for (const name of ['Вид=Главная', 'Вид=Простая'])
      graph.createNode('COMPONENT', set.id, { name, width: 80, height: 40 });
  });
  await button('Компоненты').click();
  await button('Кнопка').click();
  const instance = graph.getChildren(holderId).find(({ type }) => type === 'INSTANCE');
  expect(graph.getNode(instance?.componentId ?? '')?.name).toBe('Вид=Главная');
  // The set is 100 wide and starts at 0, and a gap of 40 follows: 140. With its width of 80 the
  // instance ends at 220, within the frame of 400.
  expect(instance?.x).toBe(140);
  expect([...editor.state.selectedIds]).toEqual([instance?.id]);
});

test.each([
  ['the frame in the middle of the view', true],
  ['the page where no frame shows', false],
])('an instance of a component from another page comes into %s', async (_, hasFrame) => {
  const { editor, graph, canvas } = await openPanel((_, graph) => {
    const far = graph.createNode('FRAME', graph.addPage('Компоненты').id, { x: 9000, width: 900, height: 900 });
    graph.createNode('COMPONENT', far.id, { name: 'Кнопка', width: 80, height: 40 });
  });
  // Big enough to hold the middle of the view, and added once the panel is there.
  const frame = hasFrame ? graph.createNode('FRAME', canvas.id, { width: 2000, height: 2000 }) : canvas;
  const { x: middleX, y: middleY } = editor.viewCenter();
  // The page is called "Компоненты" too; the first button of that name is the switch in the head
  // of the panel.
  await button('Компоненты').first().click();
  await button('Кнопка').click();
  const [instance] = graph.getNodes(editor.state.selectedIds);
  // The instance is centred: half of 80 and half of 40 are taken off the middle of the view.
  expect(instance).toMatchObject({ parentId: frame.id, x: Math.round(middleX - 40), y: Math.round(middleY - 20) });
});

test('an instance of a component that fills its frame comes beside that, and not over the component', async () => {
  const { editor, graph } = await openPanel((_, graph) => {
    const [{ id }] = graph.getPages();
    // Beside the component there is no room: 40 + 320 + 40 is already 400, the width of the card.
    // Below it the card has just 20 left.
    const card = graph.createNode('FRAME', id, { name: 'Карточка', x: 0, y: 0, width: 400, height: 140 });
    graph.createNode('COMPONENT', card.id, { name: 'Кнопка', x: 40, y: 20, width: 320, height: 100 });
  });
  await button('Компоненты').click();
  await button('Кнопка').click();
  const [instance] = graph.getNodes(editor.state.selectedIds);
  // It goes on the page instead, 40 beyond the card's right edge at 400, and level with the
  // component.
  expect(instance).toMatchObject({ type: 'INSTANCE', parentId: editor.state.currentPageId, x: 440, y: 20 });
});

test.each([
  ['the page', 0],
  ['the frame of the component', 400],
])('a component pressed three times puts instances below each other, not over the first, on %s', async (_, width) => {
  let holderId = '';
  const { editor, graph } = await openPanel((_, graph) => {
    const [{ id }] = graph.getPages();
    holderId = width ? graph.createNode('FRAME', id, { width, height: 400 }).id : id;
    graph.createNode('COMPONENT', holderId, { name: 'Кнопка', x: 20, y: 20, width: 100, height: 40 });
  });
  await button('Компоненты').click();
  for (let presses = 0; presses < 3; presses++) {
    await button('Кнопка').click();
    // Each press leaves its instance selected; clearing that makes all three presses start alike.
    editor.clearSelection();
  }
  const places = graph.getChildren(holderId).flatMap(({ type, x, y }) => (type === 'INSTANCE' ? [[x, y]] : []));
  // The first stands beside the component at 20 + 100 + 40 = 160. The others keep that x and go
  // down by 56, the height of 40 and a gap of 16.
  expect(places).toEqual([
    [160, 20],
    [160, 76],
    [160, 132],
  ]);
});

// The component is 300 by 40 at 10, 20. In its own screen, 350 would be past the width of 320, so
// it goes below at 20 + 40 + 40 = 100. A column sets the places itself, hence 0, 40. From the
// page, the spot beside it runs from 350 to 650 and overlaps screens at 360 and at 600; the
// instance moves into them at x 0, not at −10 or −250.
test.each<[string, { screen: Partial<DesignNode>; isInside: boolean; place: Partial<DesignNode> }]>([
  [
    'below a component as wide as its screen',
    { screen: { x: 0, width: 320, height: 600 }, isInside: true, place: { x: 10, y: 100 } },
  ],
  [
    'at the end of a column that holds the component',
    { screen: { x: 0, width: 320, height: 600, layoutMode: 'VERTICAL' }, isInside: true, place: { x: 0, y: 40 } },
  ],
  [
    'into the screen beside a component, whole',
    { screen: { x: 360, width: 320, height: 600 }, isInside: false, place: { x: 0, y: 20 } },
  ],
  [
    'into a screen that it would only touch',
    { screen: { x: 600, width: 320, height: 600 }, isInside: false, place: { x: 0, y: 20 } },
  ],
])('an instance comes %s', async (_, { screen, isInside, place }) => {
  // The column needs the layout engine, which has to be loaded before anything is drawn.
  await loadLayoutEngine();
  let screenId = '';
  const { editor, graph } = await openPanel((_, graph) => {
    const [{ id }] = graph.getPages();
    screenId = graph.createNode('FRAME', id, { name: 'Экран', y: 0, ...screen }).id;
    const box = { x: 10, y: 20, width: 300, height: 40 };
    graph.createNode('COMPONENT', isInside ? screenId : id, { name: 'Кнопка', ...box });
  });
  await button('Компоненты').click();
  await button('Кнопка').click();
  const [instance] = graph.getNodes(editor.state.selectedIds);
  expect(instance).toMatchObject({ type: 'INSTANCE', parentId: screenId, ...place });
});
