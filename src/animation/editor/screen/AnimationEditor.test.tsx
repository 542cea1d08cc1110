/*
 * Runs the whole editor in a real browser page and works it as people do, by pointer and keyboard.
 * Controls are found by role and accessible name, mostly in Russian, and results are read from
 * project(), from the focused element or from measured boxes. Nearly every test sets the viewport
 * before it renders, because the size of the window decides which panels show and where. Layout
 * and focus may settle only after a render, so such checks poll instead of reading once.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { createLayer, createProject } from '#animation/document';
import { updatePreferences } from '#platform';
import { renderEditor } from '../testing/renderEditor';
import { defaultWorkspaceSettings, workspaceSettings } from '../workspace/WorkspaceSettings';

// Settings and language are held outside the rendered editor and would carry over into the next
// test. The queries rely on Russian names, so a language left at English would make them find
// nothing.
afterEach(() => {
  workspaceSettings.update(defaultWorkspaceSettings);
  updatePreferences({ language: 'ru' });
});

const boxOf = (locator: { element(): Element }) => locator.element().getBoundingClientRect();
const middleOf = (locator: { element(): Element }) => {
  const { left, width } = boxOf(locator);
  return left + width / 2;
};

test('a first shape is added, played and taken back', async () => {
  await page.viewport(1440, 900);
  const { screen: editor, project } = await renderEditor(createProject());
  await editor.getByText('Добавьте первую фигуру').click();
  await editor.getByRole('button', { name: 'Звезда', exact: true }).click();
  expect(project().layers).toHaveLength(1);
  await editor.getByRole('button', { name: 'Воспроизвести' }).click();
  await expect.element(editor.getByRole('button', { name: 'Пауза' })).toBeVisible();
  // A single undo has to take back the shape: starting playback must not count as a step of its
  // own.
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(project().layers).toHaveLength(0);
  await userEvent.keyboard('{Control>}{Shift>}z{/Shift}{/Control}');
  expect(project().layers).toHaveLength(1);
});

test('a number that is typed during playback belongs to the frame that showed when its field was entered', async () => {
  await page.viewport(1440, 900);
  const { screen: editor, project } = await renderEditor();
  await editor.getByText('a', { exact: true }).first().click();
  await editor.getByRole('button', { name: 'Воспроизвести' }).click();
  await userEvent.click(editor.getByLabelText('Таймлайн: a, Позиция X', { exact: true }));
  // Entering the number field stops playback on a whole frame, so the number read here is the one
  // that the key must get.
  const frame = Number((editor.getByLabelText('Текущий кадр').element() as HTMLInputElement).value);
  // If playback still went on, some three frames would pass in this time at 30 a second, and the
  // key would land on a later one. For frame 12 it must lie at 12 / 30 = 0.4 s.
  await new Promise((resolve) => setTimeout(resolve, 100));
  await userEvent.keyboard('123{Enter}');
  expect(project().layers[0].tracks.x).toContainEqual(expect.objectContaining({ time: frame / 30, value: 123 }));
});

test('Ctrl+D duplicates the layer with the number that is being typed, and the next key means the copy', async () => {
  await page.viewport(1440, 900);
  const { screen: editor, project } = await renderEditor();
  await editor.getByText('b', { exact: true }).first().click();
  await userEvent.click(editor.getByLabelText('Таймлайн: b, Позиция X', { exact: true }));
  // No Enter comes before Ctrl+D, so the shortcut itself has to put the 123 into the layer before
  // it copies.
  await userEvent.keyboard('123{Control>}d{/Control}');
  // The copy stands 16 beside its original: 123 + 16 = 139. Had the typed number come too late,
  // the copy would show the old position plus 16.
  expect(project().layers.map(({ name, x }) => [name, x])).toContainEqual(['b copy', 139]);
  await userEvent.keyboard('{Delete}');
  // Three layers are left and b still has its 123, so Delete has met the copy and not the field or
  // the original.
  expect(project().layers.map(({ x }) => x)).toEqual([expect.anything(), 123, expect.anything()]);
});

test('on a phone, layers that are chosen together can be copied, deleted and coloured in sight', async () => {
  await page.viewport(390, 844);
  const { screen: editor, project } = await renderEditor();
  await userEvent.keyboard('{Control>}a{/Control}');
  await editor.getByRole('button', { name: 'Дублировать слои' }).click();
  // The three layers and their three copies.
  expect(project().layers).toHaveLength(6);
  await editor.getByRole('button', { name: 'Удалить слои' }).click();
  // The copies are chosen after duplicating, so deleting removes them and leaves the originals.
  expect(project().layers.map(({ name }) => name)).toEqual(['a', 'b', 'c']);
  await userEvent.keyboard('{Control>}a{/Control}');
  await editor.getByRole('button', { name: 'Свойства', exact: true }).click();
  await editor.getByLabelText('Цвет заливки', { exact: true }).fill('#ff6b92');
  expect(project().layers.map(({ fill }) => fill)).toEqual(['#ff6b92', '#ff6b92', '#ff6b92']);
});

test('the palette gives the focus back to the canvas without a ring, which Tab brings', async () => {
  await page.viewport(1440, 900);
  const { screen: editor } = await renderEditor();
  // Looks upwards from the focused element, and gives null or undefined when nothing there is
  // marked as reached by key.
  const canvas = () => document.activeElement?.closest('[data-by-key]');
  await userEvent.click(editor.getByRole('img', { name: 'Холст анимации' }));
  const area = document.activeElement;
  // The second round starts from a focus that was given back, the first from one that a click had
  // set.
  for (const _ of ['once', 'again']) {
    await userEvent.keyboard('{Control>}k{/Control}');
    await expect.element(page.getByRole('dialog')).toBeVisible();
    await userEvent.keyboard('{Escape}');
    await expect.poll(() => document.activeElement).toBe(area);
    // A key that doesn't move the focus must not bring the ring either.
    await userEvent.keyboard('{Shift}');
    expect(canvas()).toBeNull();
  }
  // Leaves the canvas and comes back to it, so that the focus now arrives by keyboard.
  await userEvent.keyboard('{Tab}{Shift>}{Tab}{/Shift}');
  expect(canvas()).toBe(area);
});

test('after a click on a key, arrows and Delete mean what was chosen since: another key, or layers', async () => {
  await page.viewport(1440, 900);
  const { screen: editor, project } = await renderEditor();
  await editor.getByRole('button', { name: 'Свойства · a', exact: true }).click();
  const key = editor.getByRole('button', { name: 'a, Позиция X, ключ 1.00 с' });
  await userEvent.click(key);
  // The copy takes over the selection, so the arrow moves it and leaves the pressed key at frame
  // 30.
  await userEvent.keyboard('{Control>}d{/Control}{ArrowRight}');
  // Times are in seconds and their product with 30 need not come out whole, hence the rounding.
  expect(project().layers[0].tracks.x?.map(({ time }) => Math.round(time * 30))).toEqual([0, 30, 32]);
  await userEvent.click(key);
  // Ctrl+A chooses the layers after the key was pressed, so Delete must clear all of them and not
  // just take the key away.
  await userEvent.keyboard('{Control>}a{/Control}{Delete}');
  expect(project().layers).toEqual([]);
});

test('after a press on the tracks arrows go through time, and after one on a layer there they move it', async () => {
  await page.viewport(1440, 900);
  const { screen: editor, project } = await renderEditor();
  // The horizontal position of b and the current frame, read together to show that an arrow
  // changes one and leaves the other.
  const shown = () => [
    project().layers[1].x,
    (editor.getByLabelText('Текущий кадр').element() as HTMLInputElement).value,
  ];
  await editor.getByRole('button', { name: 'Время слоя · b' }).click();
  const [x] = shown();
  await userEvent.keyboard('{ArrowRight}');
  expect(shown()).toEqual([Number(x) + 1, '0']);
  // A spot on the tracks away from the layer's bar. The press hands the arrows over to time but
  // doesn't move the playhead, as two arrows then lead from frame 0 to 2.
  await userEvent.click(editor.getByRole('region', { name: 'Прокрутка временной шкалы' }), {
    position: { x: 900, y: 90 },
  });
  await userEvent.keyboard('{ArrowRight}{ArrowRight}');
  expect(shown()).toEqual([Number(x) + 1, '2']);
  // Duplicating makes the arrows mean a layer again, now the copy, while the frame stays at 2.
  await userEvent.keyboard('{Control>}d{/Control}');
  const copied = project().layers.at(-1)?.x;
  await userEvent.keyboard('{ArrowRight}');
  expect([project().layers.at(-1)?.x, shown()[1]]).toEqual([Number(copied) + 1, '2']);
});

test('people who hear the page are told of each step, also of the same one again, and once of what a held key repeats', async () => {
  const { screen: editor } = await renderEditor();
  await editor.getByRole('button', { name: 'Открыть слой a' }).click();
  const said: (string | null)[] = [];
  const report = document.querySelector('[aria-live="polite"]');
  // Watches for replaced child nodes, since the same words put in twice differ in nothing else.
  // Reading the text alone would miss the second announcement.
  new MutationObserver(() => said.push(report?.textContent ?? null)).observe(report ?? document, { childList: true });
  // The first d is held for five keydowns and counts once; the second is a press of its own. That
  // makes two announcements of an added layer before the deletion, the undo and the redo.
  await userEvent.keyboard('{Control>}{d>5/}d{/Control}{Delete}{Control>}z{Shift>}z{/Shift}{/Control}');
  await expect
    .poll(() => said)
    .toEqual(['Добавление слоя', 'Добавление слоя', 'Удаление слоя', 'Отменено', 'Возвращено']);
});

test('a key that deletes the layer leaves those who work on its properties by keyboard beside them', async () => {
  await page.viewport(1440, 900);
  const { screen: editor } = await renderEditor();
  await editor.getByRole('button', { name: 'Открыть слой a' }).click();
  const control = editor.getByRole('button', { name: 'По центру холста' });
  await expect.element(control).toBeVisible();
  // Tab shows that the keyboard is in use, and focus() then goes straight to the button, wherever
  // Tab has led.
  await userEvent.keyboard('{Tab}');
  (control.element() as HTMLElement).focus();
  await userEvent.keyboard('{Backspace}');
  await expect.element(control).not.toBeInTheDocument();
  const panel = editor.getByRole('region', { name: 'Свойства слоя' });
  // The browser drops the focus to the body when the focused button disappears, so the panel has
  // to take it up by itself.
  await expect.poll(() => panel.element().contains(document.activeElement)).toBe(true);
});

test.each([
  ['an effect', 'in a large window', 1440, 900, 'Добавить эффект: Свечение'],
  ['an effect', 'in a narrow one', 390, 844, 'Добавить эффект: Свечение'],
  ['no effect after all', 'in a narrow one', 390, 844, 'Вернуться к таймлайну'],
])('whoever chooses %s by keyboard %s goes on in the timeline', async (_what, _where, width, height, name) => {
  await page.viewport(width, height);
  const { screen: editor } = await renderEditor();
  await editor.getByRole('button', { name: 'Открыть слой a' }).click();
  await editor.getByRole('button', { name: 'Эффекты', exact: true }).click();
  await userEvent.keyboard('{Tab}');
  const control = editor.getByRole('button', { name, exact: true }).first();
  await expect.element(control).toBeInTheDocument();
  (control.element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  // The pressed control goes away together with its panel, so the focus needs a new place, which
  // has to be in the timeline.
  await expect.element(control).not.toBeInTheDocument();
  const timeline = editor.getByRole('region', { name: 'Таймлайн' });
  await expect.poll(() => timeline.element().contains(document.activeElement)).toBe(true);
});

test('whoever goes through the properties by keyboard and opens the effects comes to them next', async () => {
  await page.viewport(1440, 900);
  const { screen: editor } = await renderEditor();
  await editor.getByRole('button', { name: 'Открыть слой a' }).click();
  await editor.getByRole('textbox', { name: 'Название слоя' }).click();
  // Tab leaves the text field first; typed inside it, the e would become part of the layer's name
  // instead of opening the effects.
  await userEvent.keyboard('{Tab}e');
  const effects = editor.getByRole('region', { name: 'Эффекты', exact: true });
  await expect.element(effects).toBeInTheDocument();
  await userEvent.keyboard('{Tab}');
  await expect.poll(() => effects.element().contains(document.activeElement)).toBe(true);
});

test('where all panels show, one Escape leaves the points of a path', async () => {
  await page.viewport(1440, 900);
  const { screen: editor } = await renderEditor();
  await editor.getByRole('button', { name: 'Перо' }).click();
  const canvas = editor.getByLabelText('Холст анимации');
  await canvas.click({ position: { x: 40, y: 40 } });
  await canvas.click({ position: { x: 90, y: 60 } });
  // Ends the path with its two points and passes on to the tool that edits them.
  await userEvent.keyboard('{Enter}');
  await expect.element(canvas).toHaveAttribute('data-tool', 'nodes');
  // A single press has to do: the panels that are always in sight here must not use it up by
  // closing first.
  await userEvent.keyboard('{Escape}');
  await expect.element(canvas).toHaveAttribute('data-tool', 'select');
});

test('the screen stays while layers inside a composition are edited, and leads back out', async () => {
  await page.viewport(1440, 900);
  const { screen: editor, project } = await renderEditor();
  await editor.getByRole('button', { name: 'Открыть слой a' }).click();
  // The second round groups and opens inside the composition that the first one made, so the
  // editor ends two levels deep.
  for (let depth = 1; depth <= 2; depth++) {
    await userEvent.keyboard('{Control>}a{/Control}{Control>}g{/Control}');
    await editor.getByRole('button', { name: 'Действия слоя' }).click();
    await editor.getByRole('menuitem', { name: 'Открыть композицию' }).click();
    await expect.element(editor.getByRole('navigation', { name: 'Путь композиции' })).toBeVisible();
  }
  await userEvent.keyboard('{Control>}a{/Control}{Delete}');
  // The composition made last is the innermost one, and it alone must be emptied.
  expect(project().compositions?.at(-1)?.layers).toEqual([]);
  // Leads from the second level straight to the outermost, where the first group still stands as a
  // layer.
  await editor.getByRole('button', { name: 'Главная' }).click();
  await expect.element(editor.getByRole('button', { name: 'Открыть слой Группа 1' })).toBeVisible();
});

// In the narrowest window the field of the current frame stands on the axis instead of the play
// button, so the last column names what to measure.
test.each([
  [1440, 900, 'Воспроизвести'],
  [1000, 600, 'Воспроизвести'],
  [390, 844, 'Воспроизвести'],
  [320, 568, 'Текущий кадр'],
])('at %i × %i picture, dock and "%s" share one axis, and nothing sticks out', async (width, height, middle) => {
  await page.viewport(width, height);
  const { screen: editor } = await renderEditor();
  const dock = editor.getByRole('toolbar', { name: 'Инструменты редактора' });
  // With 0 digits toBeCloseTo accepts less than half a pixel of difference, which leaves room for
  // rounding in the layout.
  for (const part of [editor.getByLabelText('Холст анимации'), editor.getByLabelText(middle), dock])
    expect(middleOf(part)).toBeCloseTo(width / 2, 0);
  expect(boxOf(dock).bottom).toBeLessThanOrEqual(height);
  // A larger scroll width would mean that something reaches past the side of the window.
  expect(document.documentElement.scrollWidth).toBe(width);
  expect(document.querySelector('header')?.clientHeight).toBeLessThan(60);
});

test.each([
  [375, 553],
  [390, 664],
])(
  'in a phone’s browser of %i × %i the picture keeps a third of the height, whatever is worked on',
  async (width, height) => {
    await page.viewport(width, height);
    const { screen: editor } = await renderEditor();
    const press = (name: string | RegExp) => editor.getByRole('button', { name, exact: true }).first().click();
    // Asked again after every step, because each opened panel takes its room from the same height.
    // At 375 × 553 the picture needs about 184 pixels, at 390 × 664 about 221.
    const expectPicture = () =>
      expect
        .poll(() => boxOf(editor.getByLabelText('Холст анимации')).height, { message: 'height of the picture' })
        .toBeGreaterThanOrEqual(height / 3);
    await expectPicture();
    await press('Открыть слой a');
    await expectPicture();
    // Being in the page isn't enough: the button must lie above the lower edge of the window.
    expect(boxOf(editor.getByRole('button', { name: 'Удалить ключ' })).bottom).toBeLessThan(height);
    await press(/^Позиция X/);
    await expect.element(editor.getByRole('button', { name: 'Управление ключом' })).toBeVisible();
    await expectPicture();
    await press('Назад к инструментам слоя');
    await press('Эффекты');
    await expectPicture();
    // With the effects open, playing, undoing and the way back must all stay at hand.
    for (const name of ['Воспроизвести', 'Отменить действие', 'Вернуться к таймлайну'])
      await expect.element(editor.getByRole('button', { name })).toBeVisible();
  },
);

test('a phone on its side has room for effects and curves beside the canvas', async () => {
  await page.viewport(844, 390);
  const { screen: editor } = await renderEditor();
  // Counts only what lies above 382, eight pixels short of the window's 390. A card from 250 to
  // 400 has 382 - 250 = 132 pixels in view.
  const heightInView = (locator: { element(): Element }) => {
    const { top, bottom } = boxOf(locator);
    return Math.min(bottom, 382) - top;
  };
  await editor.getByRole('button', { name: 'Эффекты' }).click();
  expect(heightInView(editor.getByRole('button', { name: /^Добавить эффект/ }).first())).toBeGreaterThan(100);
});

test('on a phone on its side the words of an empty composition lie within it', async () => {
  await page.viewport(844, 390);
  const { screen: editor } = await renderEditor(createProject());
  const canvas = boxOf(editor.getByLabelText('Холст анимации'));
  const words = boxOf(editor.getByText(/^Тексты набирают в дизайне/));
  // One pixel of slack on each side allows for fractions in the measured boxes.
  expect([words.left >= canvas.left - 1, words.right <= canvas.right + 1]).toEqual([true, true]);
});

test.each([
  [1440, 900, 200],
  [1366, 657, 300],
  [900, 900, 300],
  [900, 600, 300],
  [844, 390, 150],
  [640, 360, 150],
  [390, 844, 120],
  [390, 664, 90],
])('at %i × %i an open curve is whole and leaves at least %i pixels of the picture', async (width, height, least) => {
  await page.viewport(width, height);
  const { screen: editor } = await renderEditor();
  await editor.getByRole('button', { name: 'Открыть слой a' }).click();
  const graph = editor.getByRole('button', { name: 'График ключевых кадров: a, Позиция X' });
  // Where the timeline has no room for the graph's own button, the property is opened first and
  // the curve is reached from there.
  if (!graph.elements().length) await editor.getByRole('button', { name: /^Позиция X/ }).click();
  await graph.or(editor.getByRole('button', { name: 'Редактировать кривую' })).click();
  await expect.element(editor.getByLabelText('Конечная ручка кривой')).toBeVisible();
  const room = boxOf(editor.getByRole('region', { name: 'Таймлайн', exact: true }));
  // At least 22 pixels of each handle must lie above the lower edge of the panel or of the window,
  // whichever is higher up, so that it can be taken hold of.
  for (const name of ['Начальная ручка кривой', 'Конечная ручка кривой'])
    expect(boxOf(editor.getByLabelText(name)).top + 22).toBeLessThan(Math.min(room.bottom, height));
  await expect.poll(() => boxOf(editor.getByLabelText('Холст анимации')).height).toBeGreaterThan(least);
  await editor.getByRole('button', { name: 'Ключи: Значения ключей' }).click();
  const [first, last] = editor.getByRole('slider', { name: /^Точка графика/ }).elements();
  // Points closer together than this would mean that the graph has been squeezed until its keys
  // can hardly be told apart.
  expect(last.getBoundingClientRect().left - first.getBoundingClientRect().left).toBeGreaterThan(50);
});

// The columns are the height chosen, the height of the window and the height shown. The same
// choice of 500 is kept at 1200 but cut to 448 at 900, and at 620 even 300 comes down to 168.
test.each([
  ['what was chosen', 500, 1200, 500],
  ['less in a lower window', 500, 900, 448],
  ['never too little for the tracks', 300, 620, 168],
])('the timeline of a large window has %s', async (_, chosen, height, shown) => {
  await page.viewport(1440, height);
  // Set before rendering, so the editor has to fit the stored height into the window from the
  // start.
  workspaceSettings.update({ desktopTimelineHeight: chosen });
  const { screen: editor } = await renderEditor();
  expect(boxOf(editor.getByRole('region', { name: 'Таймлайн', exact: true })).height).toBe(shown);
});

test('the editors of a property and of its key show whole below the tracks of a usual laptop', async () => {
  await page.viewport(1366, 657);
  const { screen: editor } = await renderEditor();
  await editor.getByRole('button', { name: 'Открыть слой a' }).click();
  await editor.getByRole('button', { name: 'Позиция X', exact: true }).dblClick();
  const panel = editor.getByRole('region', { name: 'Таймлайн', exact: true });
  // Looks up the buttons anew on each call, so those of an editor that has just opened count too.
  // boxOf asks for something with element(), hence the small wrapper.
  const lowest = () =>
    Math.max(...[...panel.element().querySelectorAll('button')].map((one) => boxOf({ element: () => one }).bottom));
  const keyButton = editor.getByRole('button', { name: 'Управление ключом' });
  await expect.element(keyButton).toBeVisible();
  expect(lowest()).toBeLessThanOrEqual(boxOf(panel).bottom);
  // The key's editor brings further buttons, and they too must end above the lower edge of the
  // panel.
  await keyButton.click();
  await expect.element(editor.getByRole('button', { name: 'Копия: Копировать ключ' })).toBeVisible();
  expect(lowest()).toBeLessThanOrEqual(boxOf(panel).bottom);
});

test('the edge of the timeline follows the pointer; Escape lets go of it without a trace', async () => {
  await page.viewport(1440, 1000);
  const { screen: editor } = await renderEditor();
  const edge = editor.getByRole('separator', { name: 'Высота таймлайна' });
  const drag = (type: string, clientY: number) =>
    edge.element().dispatchEvent(new PointerEvent(type, { pointerId: 1, clientY, bubbles: true, cancelable: true }));
  // These pointer events are made by hand, and the browser's own method may throw for an id that
  // belongs to no active pointer.
  edge.element().setPointerCapture = () => {};
  drag('pointerdown', 700);
  drag('pointermove', 600);
  // 100 pixels upwards make the timeline 100 higher, from 260 to 360.
  await expect.element(edge).toHaveAttribute('aria-valuenow', '360');
  await userEvent.keyboard('{Escape}');
  await expect.element(edge).toHaveAttribute('aria-valuenow', '260');
  // Starts again from 260. All the way up would give 260 + 700 = 960, but in this window the
  // height stops at 560.
  drag('pointerdown', 700);
  drag('pointermove', 0);
  await expect.element(edge).toHaveAttribute('aria-valuenow', '560');
  drag('pointerup', 0);
  // After letting go, the setting holds the limited height and not the one that the pointer asked
  // for.
  expect(workspaceSettings.get().desktopTimelineHeight).toBe(560);
});

test('one panel at a time has the room below the canvas, also in a large window if people want that', async () => {
  await page.viewport(1440, 900);
  const { screen: editor } = await renderEditor();
  const timeline = editor.getByRole('region', { name: 'Таймлайн', exact: true });
  const properties = editor.getByRole('region', { name: 'Свойства слоя' });
  await expect.element(properties).toBeVisible();
  // Changed while the editor is open, so it must take up the new layout without being rendered
  // again.
  workspaceSettings.update({ layout: 'stacked' });
  await expect.element(properties).not.toBeInTheDocument();
  await editor.getByRole('button', { name: 'Панель проекта' }).click();
  // In this layout the project panel takes the timeline's place instead of standing beside it.
  await expect.element(timeline).not.toBeInTheDocument();
  await editor.getByRole('button', { name: 'Вернуться к таймлайну' }).click();
  await expect.element(timeline).toBeVisible();
});

test.each([
  [844, 390, 1.5],
  [667, 375, 1.5],
  [900, 650, 1],
  [390, 844, 1],
])(
  'at %i × %i an expanded canvas shows the picture at least %d times as large, upright or not',
  async (width, height, times) => {
    await page.viewport(width, height);
    // The first picture is upright; the empty object leaves the size that createProject gives.
    for (const size of [{ width: 1080, height: 1920 }, {}]) {
      const { screen: editor } = await renderEditor({ ...createProject(), ...size });
      const canvas = editor.getByLabelText('Холст анимации');
      // Measured before expanding, as the bounds are relative: at 844 × 390 a picture 160 high
      // must grow to 240 or more, while a factor of 1 only forbids it to shrink.
      const before = boxOf(canvas).height;
      await editor.getByRole('button', { name: 'Развернуть холст' }).click();
      await expect.poll(() => boxOf(canvas).height).toBeGreaterThanOrEqual(times * before);
      const dock = boxOf(editor.getByRole('toolbar', { name: 'Инструменты редактора' }));
      expect([dock.left >= 0, dock.bottom <= height]).toEqual([true, true]);
      // Without this the second round would find the controls of two editors under the same names.
      await editor.unmount();
    }
  },
);

test('the dock and the keys of properties bring the timeline back below an enlarged canvas', async () => {
  await page.viewport(1440, 900);
  const { screen: editor } = await renderEditor();
  const timeline = editor.getByRole('region', { name: 'Таймлайн', exact: true });
  // Either way brings the timeline back, so the canvas is expanded again before the next one is
  // tried.
  for (const ask of [
    () => userEvent.keyboard('p'),
    () => editor.getByRole('button', { name: 'Таймлайн', exact: true }).click(),
  ]) {
    await editor.getByRole('button', { name: 'Развернуть холст' }).click();
    await expect.element(timeline).not.toBeInTheDocument();
    await ask();
    await expect.element(timeline).toBeVisible();
  }
});

test('whoever presses the project’s title types a new one', async () => {
  await page.viewport(1440, 900);
  const { screen: editor, project } = await renderEditor();
  await editor.getByRole('heading', { level: 1 }).getByRole('button').click();
  // The new word replaces the old title altogether, so typing must not add to what the field
  // already holds.
  await userEvent.keyboard('Мяч{Enter}');
  expect(project().title).toBe('Мяч');
});

test('a picture has no points to edit, and can be replaced at once', async () => {
  await page.viewport(1440, 900);
  // An empty canvas gives a valid data URL, so the test needs no image file.
  const image = { source: document.createElement('canvas').toDataURL(), width: 300, height: 150 };
  const empty = createProject();
  const { screen: editor } = await renderEditor({ ...empty, layers: [createLayer('rectangle', empty, { image })] });
  const asked: string[] = [];
  for (const input of document.querySelectorAll<HTMLInputElement>('input[type="file"]'))
    input.addEventListener('click', (event) => {
      // Keeps the browser from opening its file dialog; the label notes which input was asked.
      event.preventDefault();
      asked.push(input.ariaLabel ?? '');
    });
  await editor.getByRole('tab', { name: 'Слои' }).click();
  await editor.getByRole('listitem').getByRole('button').first().click();
  await editor.getByRole('button', { name: 'Редактировать точки' }).click();
  // For a picture the button for points leads to the input that replaces the image, and to no
  // other.
  expect(asked).toEqual(['Заменить изображение']);
});

test('effects have no Russian names in English', async () => {
  await page.viewport(1440, 900);
  updatePreferences({ language: 'en' });
  const { screen: editor } = await renderEditor(createProject('Ball'));
  await editor.getByRole('button', { name: 'Effects', exact: true }).click();
  const cards = editor.getByRole('button', { name: /^Add effect/ });
  // Waits for the cards, because the check below would also pass with an empty list.
  await expect.element(cards.first()).toBeVisible();
  // The letter ё lies outside the range from а to я and has to be named separately.
  expect(cards.elements().filter((card) => /[а-яё]/i.test(card.textContent))).toEqual([]);
});

test('every sheet closes by Escape', async () => {
  await page.viewport(1440, 900);
  const { screen: editor } = await renderEditor();
  // These two open from buttons in view, the ones below from the project menu.
  for (const name of ['Фигуры', 'Добавить']) {
    await editor.getByRole('button', { name, exact: true }).click();
    await expect.element(editor.getByRole('dialog')).toBeVisible();
    await userEvent.keyboard('{Escape}');
    await expect.element(editor.getByRole('dialog')).not.toBeInTheDocument();
  }
  for (const name of [
    'Палитра супер-команд',
    'Горячие клавиши',
    'Композиции',
    'Рабочее пространство',
    'Свойства композиции',
  ]) {
    await editor.getByRole('button', { name: 'Меню проекта' }).click();
    // Matches only the beginning, so a name that goes on after these words is found as well.
    await editor.getByRole('menuitem', { name: new RegExp(`^${name}`) }).click();
    await expect.element(page.getByRole('dialog')).toBeVisible();
    await userEvent.keyboard('{Escape}');
    // Each dialog must be gone before the next opens, or the query for a single one would be
    // ambiguous.
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  }
});
