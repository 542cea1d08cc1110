/*
 * Mounts single panels of the editor in a real browser, works them with mouse and keyboard, and
 * then reads the editor's state to see what came of it. Each test opens its panel through
 * `openWith`, which makes a test editor, selects the first layer and renders the panel with a
 * button beside it that moves the playhead. `afterEach` stops that editor again. Layers are given
 * from the bottom one up, the reverse of how the list shows them.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import {
  createEffect,
  createLayer,
  createProject,
  groupLayersIntoComposition,
  type Layer,
  projectToSvg,
  setKeyframe,
} from '#animation/document';
import { NotedSteps } from '#animation/timeline/ui';
import type { EditorServices } from '../EditorServices';
import { EditorEffects } from '../screen/effects/EditorEffects';
import { EditorTimeline } from '../screen/timeline/EditorTimeline';
import { ShapesPanel } from '../shapes/ShapesPanel';
import { PaletteSheet } from '../sheets/PaletteSheet';
import { createTestEditor } from '../testing/createTestEditor';
import { EditorProvider } from '../useEditor';
import { LayersPanel } from './LayersPanel';
import { PropertiesPanel } from './PropertiesPanel';
import { SidesSlider } from './properties/SidesSlider';

const empty = createProject();
/**
 * The id is also the name, so a test can find a row by the same letter that it looks for in the
 * state. `changes` come last and win over the defaults.
 */
const layer = (id: string, changes: Partial<Layer> = {}) =>
  createLayer('rectangle', empty, { id, name: id, cornerRadius: 0, width: 100, height: 50, ...changes });

/**
 * Does nothing until a test has opened an editor, so `afterEach` can call it in any case.
 */
let stop = () => {};
afterEach(() => stop());

const open = (Panel: typeof LayersPanel, ...layers: readonly Layer[]) => openWith({}, Panel, layers);
/** The keys that a panel leaves to the editor reach it. */
const openWithKeys = (Panel: typeof LayersPanel, ...layers: readonly Layer[]) =>
  openWith({ events: window }, Panel, layers);

/**
 * Needs at least one layer, because the first one becomes the selected one.
 */
async function openWith(services: Partial<EditorServices>, Panel: typeof LayersPanel, layers: readonly Layer[]) {
  const opened = createTestEditor({ ...empty, layers }, services);
  // Kept before rendering, so the editor is stopped even if the render fails.
  stop = opened.stop;
  opened.editor.store.setState({ selectedLayerId: layers[0].id });
  // The editor hears of a press in the capture phase, before the pressed element does. The button
  // outside the panel moves the playhead to 1 on pointer down, which is earlier than the blur of a
  // field that was being typed in.
  const page = await render(
    <EditorProvider value={opened.editor}>
      <div onPointerDownCapture={({ nativeEvent }) => opened.editor.document.handleEditorPointerDown(nativeEvent)}>
        <NotedSteps value={opened.editor.document.noteSteps}>
          <Panel />
        </NotedSteps>
        <button type="button" onPointerDown={() => opened.editor.playback.seekTime(1)}>
          Линейка
        </button>
      </div>
    </EditorProvider>,
  );
  // `page` is the rendered page here, so the test editor's own `page` is handed out as `device`.
  return {
    ...opened,
    device: opened.page,
    page,
    // From the bottom layer to the top one: 'a b c' appears in the list as c, b, a.
    order: () => opened.editor.state.view.layers.map(({ id }) => id).join(' '),
  };
}

test('a dragged row lands above or below another; a locked one stays', async () => {
  const { page, order } = await open(LayersPanel, layer('a'), layer('b'), layer('c', { locked: true }));
  const row = (name: string) => page.getByRole('listitem').filter({ hasText: name });
  // A drop at y 4 is in the upper half of c's row, so a lands above c and comes last in the
  // document: 'b c a'.
  await row('a').dropTo(row('c'), { targetPosition: { x: 20, y: 4 } });
  expect(order()).toBe('b c a');
  // The drag of a locked layer is cancelled at its start, so the drop finds nothing to move.
  await row('c').dropTo(row('b'), { targetPosition: { x: 20, y: 36 } });
  expect(order()).toBe('b c a');
  // At y 36 the pointer is in the lower half of b's row, so a lands below b and comes before it in
  // the document.
  await row('a').dropTo(row('b'), { targetPosition: { x: 20, y: 36 } });
  expect(order()).toBe('a b c');
  // Whoever draws over several eyes doesn't mean the rows.
  await page.getByRole('button', { name: 'Скрыть a' }).dropTo(page.getByRole('button', { name: 'Скрыть b' }));
  expect(order()).toBe('a b c');
});

test('the list shows the layer that is chosen elsewhere, and goes along when it is moved', async () => {
  // Enough rows that the list has to scroll. layer-39 is the top row and layer-0 the bottom one,
  // so the two can't be in view together.
  const layers = Array.from({ length: 40 }, (_, k) => layer(`layer-${k}`));
  const { page, editor } = await open(LayersPanel, ...layers);
  const isInView = (id: string) => {
    const list = page.getByRole('list').element().getBoundingClientRect();
    const { top, bottom } = document.querySelector(`[data-layer="${id}"]`)?.getBoundingClientRect() ?? list;
    // The list may reach beyond the window, so a row has to lie within both. One pixel is allowed
    // for rounding.
    return top >= Math.max(list.top, 0) - 1 && bottom <= Math.min(list.bottom, innerHeight) + 1;
  };
  editor.layers.selectLayer('layer-39');
  await expect.poll(() => isInView('layer-39')).toBe(true);
  expect(isInView('layer-0')).toBe(false);
  editor.layers.selectLayer('layer-0');
  await expect.poll(() => isInView('layer-0')).toBe(true);
  // The selection stays the same and only its place changes, from the bottom row to the top one.
  // The list has to scroll for that as well.
  editor.document.edit({ label: 'Порядок слоёв', change: (view) => ({ ...view, layers: view.layers.toReversed() }) });
  await expect.poll(() => isInView('layer-0')).toBe(true);
});

test('a phone that ends the hidden page has the number that was being typed, and who comes back types on', async () => {
  const { page, device, events, editor, flushed } = await open(PropertiesPanel, layer('a', { width: 100 }));
  const field = page.getByRole('spinbutton', { name: 'Ширина' });
  // Neither Enter nor a blur follows, so 250 is still being typed when the page is hidden.
  await field.fill('250');
  Object.assign(device, { isVisible: false, isOnPhone: true });
  events.dispatchEvent(new Event('visibilitychange'));
  // The last project that was written out already has the typed number, although the field keeps
  // the focus.
  expect(flushed.at(-1)?.layers[0].width).toBe(250);
  await expect.element(field).toHaveFocus();
  // What was written on hiding is an ordinary step: one undo brings back 100.
  editor.document.undoEdit();
  expect(editor.state.view.layers[0].width).toBe(100);
});

test('of several chosen layers, the buttons change those that aren’t locked', async () => {
  const { page, order, editor } = await open(LayersPanel, layer('a'), layer('b'), layer('c', { locked: true }));
  // The layer chosen last is the locked one. The button still works, because a can be deleted, and
  // c stays.
  editor.store.setState({ selectedLayerIds: ['a', 'c'], selectedLayerId: 'c' });
  await page.getByRole('button', { name: 'Удалить слой' }).click();
  expect(order()).toBe('b c');
});

// Each case gives the end of the test's name, the changes to layer c, and the colour and width
// expected for a, b and c. Layer c is the one chosen last, and whether it has a stroke decides:
// with a width of 4, a stays without one at width 0; with none, a and c both get a stroke of width
// 2. In both cases b keeps its width of 6 and its alpha of 55.
test.each<[string, Partial<Layer>, (string | number)[][]]>([
  [
    'recolours the strokes that are there',
    { strokeWidth: 4 },
    [
      ['#20264b', 0],
      ['#ff000055', 6],
      ['#ff0000', 4],
    ],
  ],
  [
    'gives one to all, where the last one has none',
    {},
    [
      ['#ff0000', 2],
      ['#ff000055', 6],
      ['#ff0000', 2],
    ],
  ],
])('a stroke colour for several chosen layers %s', async (_, named, strokes) => {
  const layers = [layer('a'), layer('b', { stroke: '#00ff0055', strokeWidth: 6 }), layer('c', named)];
  const { page, editor } = await open(PropertiesPanel, ...layers);
  editor.store.setState({ selectedLayerIds: ['a', 'b', 'c'], selectedLayerId: 'c' });
  await userEvent.fill(page.getByLabelText('Цвет обводки HEX'), '#ff0000');
  await userEvent.keyboard('{Enter}');
  expect(editor.state.view.layers.map(({ stroke, strokeWidth }) => [stroke, strokeWidth])).toEqual(strokes);
});

test('the keyboard goes through the rows, takes layers along and renames them', async () => {
  const { page, order, editor } = await open(LayersPanel, layer('a'), layer('b'), layer('c'));
  // The row must have the focus, since the list takes arrow keys only from a button inside it.
  (page.getByRole('button', { name: /^a/ }).element() as HTMLElement).focus();
  await userEvent.keyboard('{ArrowUp}');
  expect(editor.state.selectedLayerId).toBe('b');
  // The arrow before it selected b and moved the focus there. With Alt, b itself goes one place
  // up, past c.
  await userEvent.keyboard('{Alt>}{ArrowUp}{/Alt}');
  expect(order()).toBe('a c b');
  // The field selects the old name when it opens, so the typed text replaces it. The focus is
  // still on b, which is now last in the document.
  await userEvent.keyboard('{F2}Лиса{Enter}');
  expect(editor.state.view.layers.at(-1)?.name).toBe('Лиса');
  await userEvent.dblClick(page.getByRole('button', { name: /^a/ }));
  // Escape blurs the field as Enter does, but the name is given up on the way.
  await userEvent.keyboard('Кот{Escape}');
  expect(editor.state.view.layers[0].name).toBe('a');
});

test('after a press of the mouse on a row, the arrows are left to the canvas', async () => {
  // The editor listens to the window here, so keys that the list leaves alone reach its shortcuts.
  const { page, editor } = await openWithKeys(LayersPanel, layer('a'), layer('b'));
  const { y } = editor.state.view.layers[0];
  await userEvent.click(page.getByRole('button', { name: /^a/ }));
  await userEvent.keyboard('{ArrowUp}');
  // The arrow moved the layer up by 1 on the canvas and left the selection where it was.
  expect([editor.state.selectedLayerId, editor.state.view.layers[0].y]).toEqual(['a', y - 1]);
  // Tab away and back puts the focus on the same row by keyboard, and now the arrow selects the
  // next layer.
  await userEvent.keyboard('{Tab}{Shift>}{Tab}{/Shift}{ArrowUp}');
  expect(editor.state.selectedLayerId).toBe('b');
});

test('whoever deletes layers by keyboard goes on at the neighbour, and in the end at what adds one', async () => {
  const { page, editor } = await open(LayersPanel, layer('a'), layer('b'), layer('c'));
  const row = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
  await userEvent.click(row('b'));
  // The click alone would leave the focus as one of the mouse. Going away and back makes it one of
  // the keyboard.
  await userEvent.keyboard('{Tab}{Shift>}{Tab}{/Shift}');
  editor.layers.deleteSelectedLayers();
  await expect.element(row('a')).toHaveFocus();
  // Nothing is selected after the deletion, so the list starts from the row with the focus: from
  // a, one step up in what is left, a and c, is c.
  await userEvent.keyboard('{ArrowUp}');
  expect(editor.state.selectedLayerId).toBe('c');
  editor.layers.deleteSelectedLayers();
  await expect.element(row('a')).toHaveFocus();
  // Enter presses the focused row and so selects a, which the next deletion needs.
  await userEvent.keyboard('{Enter}');
  editor.layers.deleteSelectedLayers();
  await expect.element(page.getByRole('button', { name: 'Добавить слой' })).toHaveFocus();
});

test('whoever deletes effects by keyboard goes on at the next, and in the end at what adds one', async () => {
  const { page, editor } = await open(
    () => <EditorEffects hasHeading={false} />,
    layer('a', { effects: [createEffect('glow'), createEffect('blur')] }),
  );
  await page.getByRole('tab', { name: 'На слое 2' }).click();
  const removals = page.getByRole('button', { name: /^Удалить эффект/ });
  // The tab was pressed with the mouse. A key makes the keyboard the last thing used before the
  // focus is placed.
  await userEvent.keyboard('{Tab}');
  (removals.first().element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => editor.state.view.layers[0].effects?.map(({ type }) => type)).toEqual(['blur']);
  // The locator is looked up anew: it now means the one button that is left, the one for the blur.
  await expect.element(removals).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('button', { name: 'Добавить эффект', exact: true })).toHaveFocus();
});

test('Delete takes the chosen key of an effect in the timeline, and never its layer', async () => {
  const track = [{ id: 'first', time: 0, value: 10, easing: 'linear' as const }];
  const blur = { ...createEffect('blur'), tracks: { radius: track } };
  const { page, editor, order } = await openWithKeys(EditorTimeline, layer('a', { effects: [blur] }), layer('b'));
  // Opens the effect of layer a in the timeline, so that its key is there to be pressed.
  editor.store.setState({ revealLayer: { id: 'a', effectId: blur.id } });
  await userEvent.click(page.getByRole('button', { name: /ключ 0.00 с$/ }));
  await userEvent.keyboard('{Delete}');
  await expect.element(page.getByRole('button', { name: /ключ 0.00 с$/ })).not.toBeInTheDocument();
  // The key is gone and layer a is still selected. A second Delete must not fall through to the
  // layer.
  await userEvent.keyboard('{Delete}');
  expect(order()).toBe('a b');

  // The spy stands in for the clipboard, so nothing is really copied and the payload can be
  // compared.
  const copyPayload = vi.spyOn(editor.clipboard, 'copyPayload').mockResolvedValue();
  await userEvent.keyboard('{Control>}c{/Control}');
  expect(copyPayload).toHaveBeenCalledWith({ kind: 'effects', effects: [expect.objectContaining({ id: blur.id })] });
  // With text marked on the page, Ctrl+C is about that text, so the effect isn't copied a second
  // time.
  document.getSelection()?.selectAllChildren(page.getByRole('heading').first().element());
  await userEvent.keyboard('{Control>}c{/Control}');
  expect(copyPayload).toHaveBeenCalledOnce();
});

test('a chosen effect is cut, and one of a locked layer stays', async () => {
  const effects = [createEffect('glow'), createEffect('blur')];
  const { page, editor } = await openWithKeys(() => <EditorEffects hasHeading={false} />, layer('a', { effects }));
  const copyPayload = vi.spyOn(editor.clipboard, 'copyPayload').mockResolvedValue();
  await page.getByRole('tab', { name: 'На слое 2' }).click();
  await userEvent.click(page.getByRole('button', { name: '2 Размытие по Гауссу' }));
  await userEvent.keyboard('{Control>}x{/Control}');
  expect(copyPayload).toHaveBeenCalledWith({ kind: 'effects', effects: [effects[1]] });
  expect(editor.state.view.layers[0].effects).toEqual([effects[0]]);
  // Locks the layer that holds the remaining effect. Another Ctrl+X must then neither copy nor
  // remove anything.
  editor.layers.toggleSelectionLock();
  await userEvent.keyboard('{Control>}x{/Control}');
  expect(copyPayload).toHaveBeenCalledOnce();
  expect(editor.state.view.layers[0].effects).toEqual([effects[0]]);
});

test('Delete means the chosen effect again once its duplicate is undone', async () => {
  const effects = [createEffect('glow'), createEffect('blur'), createEffect('tint')];
  const { page, editor } = await openWithKeys(() => <EditorEffects hasHeading={false} />, layer('a', { effects }));
  await page.getByRole('tab', { name: 'На слое 3' }).click();
  await userEvent.click(page.getByRole('button', { name: '2 Размытие по Гауссу' }));
  // Control is held for both letters: Ctrl+D duplicates the blur and Ctrl+Z takes the duplicate
  // away.
  await userEvent.keyboard('{Control>}dz{/Control}');
  await expect.element(page.getByRole('button', { name: '2 Размытие по Гауссу' })).toHaveFocus();
  await userEvent.keyboard('{Delete}');
  // The outer array has one entry, so the layer is still there and wasn't duplicated. The blur in
  // the middle is gone, the glow and the tint remain.
  expect(editor.state.view.layers.map(({ effects }) => effects)).toEqual([[effects[0], effects[2]]]);
});

test('Delete means the layer again after a press beside the timeline in which its effect is open', async () => {
  const track = [{ id: 'first', time: 0, value: 10, easing: 'linear' as const }];
  const blur = { ...createEffect('blur'), tracks: { radius: track } };
  // The paragraph lies outside the timeline but inside the editor, as a place to press that
  // belongs to neither the effect nor its keys.
  const { page, editor, order } = await openWithKeys(
    () => (
      <>
        <p>Рядом</p>
        <EditorTimeline />
      </>
    ),
    layer('a', { effects: [blur] }),
    layer('b'),
  );
  editor.store.setState({
    selectedLayerId: 'a',
    revealLayer: { id: 'a', effectId: blur.id },
  });
  await userEvent.click(page.getByRole('button', { name: /ключ 0.00 с$/ }));
  await userEvent.keyboard('{Delete}');
  await expect.element(page.getByRole('button', { name: /ключ 0.00 с$/ })).not.toBeInTheDocument();
  // The first Delete took the key. This one still belongs to the timeline and changes no layer.
  await userEvent.keyboard('{Delete}');
  expect(order()).toBe('a b');
  // A press beside the timeline ends its claim on the keys, so the next Delete takes the selected
  // layer a.
  await userEvent.click(page.getByText('Рядом'));
  await userEvent.keyboard('{Delete}');
  expect(order()).toBe('b');
});

test('an effect that has just come leaves Ctrl+C to its layer, and Ctrl+D also once its slider was moved', async () => {
  const glow = createEffect('glow');
  const { page, editor, order } = await openWithKeys(() => <EditorTimeline />, layer('a', { effects: [glow] }));
  const copyPayload = vi.spyOn(editor.clipboard, 'copyPayload').mockResolvedValue();
  // The effect is shown by setting the state, as if it had just been added; nobody has pressed
  // anything in it yet.
  editor.store.setState({ selectedLayerId: 'a', revealLayer: { id: 'a', effectId: glow.id } });
  await expect.element(page.getByText('Свечение').first()).toBeVisible();
  await userEvent.keyboard('{Delete}{Control>}c{/Control}');
  // Delete didn't take the layer, and Ctrl+C didn't copy the effect: `copyPayload` has no calls.
  expect([order(), copyPayload.mock.calls]).toEqual(['a', []]);
  await userEvent.click(page.getByLabelText('Радиус: ползунок'));
  await userEvent.keyboard('{Control>}d{/Control}');
  // Two layers mean that the layer was duplicated. A duplicated effect would have left one.
  expect(editor.state.view.layers).toHaveLength(2);
});

test('the properties open at the buttons for a chosen point of a path', async () => {
  // x goes 0, 40, 80 and y goes 0, 40, 0, so the point at index 1 is a corner between two ends.
  // The low box around the panel makes it scroll; in a high one the button might be in view from
  // the start.
  const points = [0, 40, 80].map((x) => ({ x, y: x % 80 }));
  const { page, editor } = await open(
    () => (
      <div style={{ height: 320 }}>
        <PropertiesPanel />
      </div>
    ),
    layer('a', { kind: 'path', points }),
  );
  editor.store.setState({ tool: 'nodes', selectedPointIndex: 1 });
  await expect.element(page.getByRole('button', { name: 'Сгладить' })).not.toBeInViewport();
  editor.screen.revealPropertySection();
  await expect.element(page.getByRole('button', { name: 'Сгладить' })).toBeInViewport();
});

test('Delete means all layers once they are chosen, also after a click on an effect', async () => {
  const { page, order } = await openWithKeys(
    () => <EditorEffects hasHeading={false} />,
    layer('a', { effects: [createEffect('blur')] }),
  );
  await page.getByRole('tab', { name: 'На слое 1' }).click();
  await userEvent.click(page.getByRole('button', { name: '1 Размытие по Гауссу' }));
  // Ctrl+A turns from the chosen effect to the layers, so Delete empties the document instead of
  // removing the blur.
  await userEvent.keyboard('{Control>}a{/Control}{Delete}');
  expect(order()).toBe('');
});

test('a press on a key of an effect counts while a value typed elsewhere gets its key above it', async () => {
  const track = [0, 2].map((time) => ({ id: `at${time}`, time, value: 10, easing: 'linear' as const }));
  const effects = [{ ...createEffect('blur'), tracks: { radius: track } }];
  const { page, editor } = await open(() => <EditorEffects hasHeading />, layer('a', { effects }));
  // Between the two keys, at 0 and 2, so the typed value needs a key of its own.
  editor.playback.seekTime(1);
  await userEvent.fill(page.getByRole('spinbutton').first(), '30');
  // The press first takes the focus from the field, which writes a key at 1 above the pressed one.
  // Three keys and the time 2 show that both the value and the press counted.
  await userEvent.click(page.getByRole('button', { name: /· 2.00 с$/ }));
  expect(editor.state.view.layers[0].effects?.[0].tracks.radius).toHaveLength(3);
  expect(editor.state.time).toBe(2);
});

test('of several layers, those that aren’t locked go to the middle, whichever was chosen last', async () => {
  const { page, editor } = await open(PropertiesPanel, layer('a', { x: 9 }), layer('b', { x: 9, locked: true }));
  const button = page.getByRole('button', { name: 'По центру холста' });
  // Layer b is locked and alone, so there is nothing to centre. With a chosen as well the button
  // works, although b is still the one selected last.
  editor.store.setState({ selectedLayerId: 'b' });
  await expect.element(button).toBeDisabled();
  editor.store.setState({ selectedLayerIds: ['a', 'b'] });
  await button.click();
  expect(editor.state.view.layers.map(({ x }) => x)).toEqual([editor.state.view.width / 2, 9]);
});

test('artwork that a side has stretched shows its own proportions once it is cropped instead, in the same frame', async () => {
  const svg = { root: { tag: 'svg', attrs: {}, children: [] }, width: 100, height: 50 };
  // The artwork is 100 wide and drawn at half that, mirrored. Cropping turns the scale into size:
  // the width becomes 100 × 0.5 = 50 and the anchor 20 × 0.5 = 10. scaleX keeps just its sign, so
  // the mirroring stays and the frame doesn't move.
  const stretched = layer('a', { svg, scaleX: -0.5, anchorX: 20 });
  const { page, editor } = await open(PropertiesPanel, stretched);
  await page.getByRole('checkbox', { name: 'Обрезать вместо растягивания' }).click();
  expect(editor.state.view.layers[0]).toMatchObject({
    clipToRoundedBounds: true,
    width: 50,
    height: 50,
    anchorX: 10,
    scaleX: -1,
    scaleY: 1,
  });
});

test('the section that was chosen is there for the next layer, too', async () => {
  const { page, editor } = await open(PropertiesPanel, layer('a'), layer('b'));
  // Low enough that the sections don't all fit, so being in view says something about the scroll
  // position.
  (page.getByRole('region').element() as HTMLElement).style.height = '300px';
  await userEvent.click(page.getByRole('tab', { name: 'Оформление' }));
  editor.layers.selectLayer('b');
  await expect.element(page.getByRole('heading', { name: 'Заливка и обводка' })).toBeInViewport();
  await expect.element(page.getByRole('tab', { name: 'Оформление' })).toHaveAttribute('aria-selected', 'true');
});

test('a typed value is written when the field is left, as a key where the property has keys', async () => {
  const { page, editor } = await open(PropertiesPanel, setKeyframe(layer('a', { scaleX: 1.5 }), 'x', 0, 10, 'linear'));
  const scale = page.getByLabelText('Масштаб X', { exact: true });
  // The field shows per cent: 1.5 in the document is 150 here, and the typed 50 becomes 0.5.
  await expect.element(scale).toHaveValue('150');
  await userEvent.fill(scale, '50');
  // Typing alone changes nothing in the document; Enter does.
  expect(editor.state.view.layers[0].scaleX).toBe(1.5);
  await userEvent.keyboard('{Enter}');
  expect(editor.state.view.layers[0].scaleX).toBe(0.5);

  editor.store.setState({ time: 1 });
  // x already has a key at 0, so the value typed at 1 becomes a second key. The key button then
  // removes the one at the playhead and leaves the first.
  await userEvent.fill(page.getByLabelText('Позиция X', { exact: true }), '30');
  await userEvent.keyboard('{Enter}');
  expect(editor.state.view.layers[0].tracks.x).toHaveLength(2);
  await userEvent.click(page.getByRole('button', { name: 'Ключ: Позиция X' }));
  expect(editor.state.view.layers[0].tracks.x).toHaveLength(1);
});

test('arrow keys in a number change the layer at once, a held one as one step, and Escape takes back all of them', async () => {
  const { page, editor } = await openWithKeys(PropertiesPanel, layer('a', { x: 10 }));
  // Undefined as long as x has no track, which differs from a track without keys.
  const keys = () => editor.state.view.layers[0].tracks.x?.map(({ value }) => value);
  editor.screen.toggleAutoKey();
  await userEvent.click(page.getByText('X', { exact: true }));
  expect(keys()).toBeUndefined();
  // The first arrow takes 10 to 11. With Shift a press counts 10, and the held key repeats five
  // times: 11 + 50 = 61, still in the one key at this time.
  await userEvent.keyboard('{ArrowUp}{Shift>}{ArrowUp>5/}{/Shift}');
  expect(keys()).toEqual([61]);
  // The held arrow is one step, so a single undo goes from 61 to 11.
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(keys()).toEqual([11]);
  await userEvent.keyboard('{ArrowDown}{ArrowDown}');
  expect(keys()).toEqual([9]);
  await userEvent.keyboard('{Escape}');
  // Escape goes back to before the first arrow: no track, x at 10 and nothing left to undo.
  expect([keys(), editor.state.view.layers[0].x, editor.state.canUndo]).toEqual([undefined, 10, false]);
  // Also where somebody has undone there what came before.
  await userEvent.click(page.getByText('X', { exact: true }));
  // Tab leaves the first value, and the undo there takes back its arrow. Escape must then take
  // back just the two later arrows and not reach any further.
  await userEvent.keyboard('{ArrowUp}{Tab}{Control>}z{/Control}{ArrowUp}{ArrowUp}{Escape}');
  expect([editor.state.view.layers[0].tracks, editor.state.canUndo]).toEqual([{}, false]);
});

test('Tab leads from value to value, and the arrows from the first key to all others', async () => {
  const { page, editor } = await open(PropertiesPanel, layer('a'));
  await userEvent.fill(page.getByLabelText('Позиция X', { exact: true }), '30');
  await userEvent.keyboard('{Tab}40{Tab}');
  expect(editor.state.view.layers[0]).toMatchObject({ x: 30, y: 40 });
  // The second Tab above left Y for the value after it. Three steps back lead over Y and X to the
  // first key button; the arrow goes on to that of Y, and Enter sets its key with the value 40.
  await userEvent.keyboard('{Shift>}{Tab}{Tab}{Tab}{/Shift}{ArrowRight}{Enter}');
  expect(editor.state.view.layers[0].tracks).toMatchObject({ y: [{ value: 40 }] });
});

test('after a press of the mouse on a key button, the arrows are left to the canvas', async () => {
  const { page, editor } = await openWithKeys(PropertiesPanel, layer('a'));
  const { y } = editor.state.view.layers[0];
  await userEvent.click(page.getByRole('button', { name: 'Ключ: Позиция X' }));
  await userEvent.keyboard('{ArrowDown}');
  // Down on the canvas is a larger y. The arrow moved the layer and not the focus among the key
  // buttons.
  expect(editor.state.view.layers[0].y).toBe(y + 1);
});

test('Tab leads from number to number of an effect, and the arrows from its first key to all others', async () => {
  const { page, editor } = await open(
    () => <EditorEffects hasHeading={false} />,
    layer('a', { effects: [createEffect('glow')] }),
  );
  await page.getByRole('tab', { name: 'На слое 1' }).click();
  const number = (name: string) => page.getByLabelText(name, { exact: true });
  await userEvent.fill(number('Радиус'), '20');
  await userEvent.keyboard('{Tab}50{Enter}');
  // Enter left the focus in the second number, so two steps back are enough: over the radius to
  // its key button. The arrow leads on to the key of the strength.
  await userEvent.keyboard('{Shift>}{Tab}{Tab}{/Shift}{ArrowRight}{Enter}');
  expect(editor.state.view.layers[0].effects).toMatchObject([
    { params: { radius: 20, strength: 50 }, tracks: { strength: [{ value: 50 }] } },
  ]);
});

test.each([
  ['shapes', ShapesPanel, 'searchbox'],
  ['commands', PaletteSheet, 'combobox'],
] as const)('whoever searches for texts among the %s reads where they are set', async (_, Panel, field) => {
  const onOpenDesigns = vi.fn();
  const { page, flushed } = await openWith({ onOpenDesigns }, Panel, [layer('a')]);
  const advice = page.getByText('Тексты набирают в дизайне.');
  // A word that finds nothing must not bring the advice; it is kept for those who look for texts.
  await userEvent.fill(page.getByRole(field), 'ъъъ');
  await expect.element(page.getByText('Ничего не найдено')).toBeVisible();
  expect(advice.elements()).toEqual([]);
  await userEvent.fill(page.getByRole(field), 'Текст');
  await expect.element(advice).toBeVisible();
  await page.getByRole('button', { name: 'Перейти в дизайн' }).click();
  await expect.poll(() => onOpenDesigns.mock.calls.length).toBe(1);
  // The project is written out once on the way to the designs.
  expect(flushed).toHaveLength(1);
});

// The typed words don't occur in the names that they should find.
test.each([
  ['буква', 'Добавить эффект: Линейное вытеснение'],
  ['медленнее', 'Размер и длительность композиции'],
])('whoever looks for «%s» in the palette finds «%s»', async (words, name) => {
  const { page } = await open(PaletteSheet, layer('a'));
  await userEvent.fill(page.getByRole('combobox'), words);
  await expect.element(page.getByRole('option', { name })).toBeVisible();
});

test('a group whose start is typed shows then what it did before', async () => {
  const scenes = [layer('first', { outPoint: 1 }), layer('second', { inPoint: 1, width: 20 })];
  const { project: film } = groupLayersIntoComposition({ ...empty, layers: scenes }, ['first', 'second']);
  const { editor, page } = await open(PropertiesPanel, ...film.layers);
  // `openWith` takes only the layers. The group's content is in the project's compositions, which
  // come with the whole film.
  editor.document.takeShared(film);
  await userEvent.fill(page.getByLabelText('Начало, с', { exact: true }), '1.5');
  await userEvent.keyboard('{Enter}');
  expect(editor.state.view.layers[0].inPoint).toBe(1.5);
  // A later start cuts off the beginning and doesn't push the content back. If it did, time 2
  // would show what the group had at 0.5, the first scene instead of the second.
  expect(projectToSvg(editor.state.project, 2)).toBe(projectToSvg(film, 2));
});

// Times are typed with three decimals and must land on the exact frame: at 30 frames a second,
// frame 4 is typed as 0.133 and kept as 4 / 30. The last case would end the layer where it begins,
// so the end stays at frame 40.
test('a layer begins and ends with the frame whose time was typed as the fields show it', async () => {
  const { page, editor } = await open(PropertiesPanel, layer('a'));
  const { fps } = editor.state.view;
  for (const [name, frame] of [
    ['Начало, с', 4],
    ['Конец, с', 40],
    ['Конец, с', 4],
  ] as const) {
    await userEvent.fill(page.getByLabelText(name, { exact: true }), (frame / fps).toFixed(3));
    await userEvent.keyboard('{Enter}');
  }
  expect(editor.state.view.layers[0]).toMatchObject({ inPoint: 4 / fps, outPoint: 40 / fps });
});

test('a value that is still being typed when the playhead is moved lands where it was typed', async () => {
  const { page, editor } = await open(PropertiesPanel, setKeyframe(layer('a'), 'x', 0, 10, 'linear'));
  await userEvent.fill(page.getByLabelText('Позиция X', { exact: true }), '30');
  // The button moves the playhead on pointer down, before the field is left. The value must still
  // be written at time 0, where it replaces the 10, and not as a second key at 1.
  await userEvent.click(page.getByRole('button', { name: 'Линейка' }));
  expect(editor.state.time).toBe(1);
  expect(editor.state.view.layers[0].tracks.x).toMatchObject([{ time: 0, value: 30 }]);
});

test.each([
  ['a layer', PropertiesPanel, /^Ключ: Позиция X/],
  ['an effect', () => <EditorEffects hasHeading />, /^Ключ эффекта/],
] as const)(
  'a value of %s that is confirmed with the button of its key stays, and the next press takes it',
  async (_, Panel, name) => {
    const track = [{ id: 'first', time: 0, value: 10, easing: 'linear' as const }];
    const effects = [{ ...createEffect('blur'), tracks: { radius: track } }];
    const { page, editor } = await open(Panel, layer('a', { tracks: { x: track }, effects }));
    // Both cases use the same track, once on the layer and once on its effect; the panel tells
    // which of them to read.
    const values = () => {
      const [{ tracks, effects: [blur] = [] }] = editor.state.view.layers;
      return (Panel === PropertiesPanel ? tracks.x : blur.tracks.radius)?.map(({ value }) => value);
    };
    const button = page.getByRole('button', { name }).first();
    editor.playback.seekTime(1);
    await userEvent.fill(page.getByRole('spinbutton').first(), '30');
    // Pressing the button leaves the field, which writes the key at 1. The click that follows must
    // not remove that key at once; the second press does.
    await userEvent.click(button);
    expect(values()).toEqual([10, 30]);
    await userEvent.click(button);
    expect(values()).toEqual([10]);
  },
);

test('a colour stays when a press elsewhere closes its picker, as one step', async () => {
  const { page, editor } = await open(PropertiesPanel, layer('a'));
  const { fill } = editor.state.view.layers[0];
  const picker = page.getByLabelText('Цвет заливки', { exact: true }).element() as HTMLInputElement;
  pickColors(picker, '#112233', '#445566');
  await userEvent.click(page.getByRole('button', { name: 'Линейка' }));
  expect(editor.state.view.layers[0].fill).toBe('#445566');
  // Two colours were picked, but one undo goes back to the colour from before both.
  editor.document.undoEdit();
  expect(editor.state.view.layers[0].fill).toBe(fill);
});

test('a picker that is left by Escape gives the next key to the editor', async () => {
  const { page, editor } = await open(PropertiesPanel, layer('a', { fill: '#445566' }));
  const picker = page.getByLabelText('Цвет заливки', { exact: true }).element() as HTMLInputElement;
  // The picker ends at the colour the layer began with. The gesture is open all the same, until
  // the next key closes it.
  pickColors(picker, '#112233', '#445566');
  expect(editor.document.isGestureOpen()).toBe(true);
  await userEvent.keyboard('d');
  expect(editor.document.isGestureOpen()).toBe(false);
});

/** As the browser's picker does it while it is open: past React, and without a change event. */
function pickColors(picker: HTMLInputElement, ...colors: readonly string[]): void {
  picker.focus();
  for (const color of colors) {
    // React keeps its own `value` on the element to notice changes. The setter of the prototype
    // goes around it, so React takes the input event for a real change.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(picker, color);
    picker.dispatchEvent(new Event('input', { bubbles: true }));
  }
}

test('playback draws the fields again a few times a second, and when it stops', async () => {
  // x runs evenly from 0 at time 0 to 100 at time 1, so the field would read 20, 50 and 60 at the
  // times below.
  const moving = setKeyframe(setKeyframe(layer('a'), 'x', 0, 0, 'linear'), 'x', 1, 100, 'linear');
  const { page, editor } = await open(PropertiesPanel, moving);
  const field = page.getByLabelText('Позиция X', { exact: true });
  editor.store.setState({ playing: true });
  editor.store.setState({ time: 0.2 });
  await expect.element(field).toHaveValue('0');
  editor.store.setState({ time: 0.5 });
  await expect.element(field).toHaveValue('50');
  editor.store.setState({ time: 0.6 });
  // 0.6 comes too soon after 0.5 to be drawn while playing. Stopping draws the field at once, with
  // the 60.
  await expect.element(field).toHaveValue('50');
  editor.playback.stopPlayback();
  await expect.element(field).toHaveValue('60');
});

test('an emptied name field leaves the layer its name', async () => {
  const { page, editor } = await open(PropertiesPanel, layer('a'));
  const field = page.getByLabelText('Название слоя');
  await userEvent.clear(field);
  expect(editor.state.view.layers[0].name).toBe('a');
  await userEvent.type(field, 'bc');
  expect(editor.state.view.layers[0].name).toBe('bc');
  editor.document.undoEdit();
  // The name is written with each letter, and each is a step: undo takes back the c alone.
  expect(editor.state.view.layers[0].name).toBe('b');
});

test('a locked layer shows its values and takes none', async () => {
  const { page } = await open(PropertiesPanel, layer('a', { locked: true }));
  await expect.element(page.getByLabelText('Ширина', { exact: true })).toHaveValue('100');
  await expect.element(page.getByLabelText('Ширина', { exact: true })).toBeDisabled();
  // Automatic keys are a setting of the editor and not of the layer, so the lock doesn't reach
  // them.
  await expect.element(page.getByLabelText('Автоматические ключевые кадры')).toBeEnabled();
});

test('a shortcut while a slider is in the hand is a step of its own, after what was changed until then', async () => {
  const { page, editor } = await open(SidesSlider, layer('a', { sides: 3 }));
  const slider = page.getByRole('slider').element() as HTMLInputElement;
  const sides = () => editor.state.view.layers.map((each) => each.sides);
  await userEvent.fill(slider, '5');
  expect(sides()).toEqual([5]);
  // This editor doesn't listen to the window, so the key event only closes the slider's step and
  // the command is called by hand.
  slider.dispatchEvent(new KeyboardEvent('keydown', { key: 'd', ctrlKey: true, bubbles: true }));
  editor.layers.duplicateSelectedLayer();
  await userEvent.fill(slider, '7');
  slider.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }));
  // The duplicate is selected after the command, so the rest of the same drag changes the copy.
  // Undo then goes back one by one: the 7, the duplicate, the first 5.
  expect(sides()).toEqual([5, 7]);
  for (const before of [[5, 5], [5], [3]]) {
    editor.document.undoEdit();
    expect(sides()).toEqual(before);
  }
});
