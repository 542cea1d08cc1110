/*
 * Drives the whole stage in a real browser, with mouse input or made-up pointer events, and checks
 * the editor's state and the drawn picture. The tests begin with openStage, which renders a
 * project in a room of 400 by 400 pixels and returns the editor beside the canvas. Positions are
 * mostly given in composition units and turned into screen pixels by the measured width of the
 * canvas. Some tests set the store directly, to reach a zoom, a selection or a broken project
 * without going through the controls.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type AnimationProject, createEffect, createLayer, createProject, type Layer } from '#animation/document';
import { createTestEditor } from '../../testing/createTestEditor';
import '../../texts';
import { EditorProvider } from '../../useEditor';
import { Stage } from './Stage';

const empty = createProject();
/**
 * The position is a layer's centre, so this square reaches from 156 to 356 both ways. The given
 * fields come last and win over these.
 */
const make = (id: string, fields: Partial<Layer> = {}) =>
  createLayer('rectangle', empty, { id, width: 200, height: 200, x: 256, y: 256, ...fields });

async function openStage(project: AnimationProject) {
  const { editor } = createTestEditor(project);
  // With guides on, a drag could end beside the pointer, and the tests compare exact places.
  editor.store.setState({ snapToGuides: false });
  const page = await render(
    <EditorProvider value={editor}>
      <div style={{ width: 400, height: 400 }}>
        <Stage />
      </div>
    </EditorProvider>,
  );
  const canvas = page.getByLabelText('Холст анимации');
  /** With the real mouse, in composition units. */
  const drag = (from: [x: number, y: number], to: [x: number, y: number]) => {
    // Measured anew for each drag, since zoom and room change it. A canvas 384 pixels wide gives
    // 384 / 512 = 0.75, so that unit 256 lies at pixel 192.
    const size = canvas.element().getBoundingClientRect().width / empty.width;
    const spot = ([x, y]: [x: number, y: number]) => ({ x: x * size, y: y * size });
    return userEvent.dragAndDrop(canvas, canvas, { sourcePosition: spot(from), targetPosition: spot(to) });
  };
  return { editor, page, canvas, drag };
}

test('a layer is dragged through a locked one, and its picture goes along', async () => {
  // Both squares lie in the same place and the locked one is on top, so the press has to pass
  // through it.
  const { editor, canvas, drag } = await openStage({ ...empty, layers: [make('a'), make('lock', { locked: true })] });
  const picture = () => canvas.element().querySelector('svg > g')?.getBoundingClientRect().left ?? 0;
  const before = picture();
  await drag([256, 256], [156, 306]);
  const [moved, locked] = editor.state.view.layers;
  expect([moved.x, moved.y]).toEqual([expect.closeTo(156, 0), expect.closeTo(306, 0)]);
  expect(locked.x).toBe(256);
  // The state alone could be right while the picture stands still. The layer went 100 units to the
  // left, which has to show as more than 50 pixels.
  expect(picture()).toBeLessThan(before - 50);
  expect(editor.state).toMatchObject({ selectedLayerId: 'a', canUndo: true });
  // One step takes the whole drag back, however many moves it had.
  editor.document.undoEdit();
  expect(picture()).toBeCloseTo(before);
});

test('a finger takes the line that it only just misses, also on a photo, and moves a drawing by its empty middle', async () => {
  const story = { ...empty, width: 1080, height: 1920 };
  // 1.57 is about a quarter turn, so the corners lie near (300, 0), (0, 300), (-300, 0) and (0,
  // -300).
  const points = [0, 1, 2, 3].map((k) => ({ x: 300 * Math.cos(k * 1.57), y: 300 * Math.sin(k * 1.57) }));
  const line = { kind: 'path', fill: 'none', stroke: '#000000', strokeWidth: 4, width: 600, height: 600 } as const;
  const photo = make('photo', { x: 540, y: 400, width: 1080, height: 800 });
  // The first drawing lies at y 400, on the photo that covers 0 to 800. The second is at 1400 and
  // reaches up to 1100, where nothing lies below it.
  const drawings = ['above', 'alone'].map((id, k) =>
    make(id, { ...line, points, closed: true, x: 540, y: 400 + 1000 * k }),
  );
  const { editor, canvas } = await openStage({ ...story, layers: [photo, ...drawings] });
  const { left, top, width } = canvas.element().getBoundingClientRect();
  const area = canvas.element().parentElement as HTMLElement;
  // Browsers throw here for a pointer that isn't active, as those made by a script aren't. The
  // press handler captures the pointer once the event's default is prevented.
  area.setPointerCapture = () => {};
  // Both directions are divided by the width, since the canvas has one scale.
  const touch = (type: string, [x, y]: readonly number[]) =>
    area.dispatchEvent(
      new PointerEvent(`pointer${type}`, {
        pointerType: 'touch',
        isPrimary: true,
        bubbles: true,
        cancelable: true,
        clientX: left + (x * width) / 1080,
        clientY: top + (y * width) / 1080,
      }),
    );
  // Composition units in one screen pixel, because the reach of a finger is counted in pixels.
  const pixel = 1080 / width;
  for (const [id, y] of [
    ['above', 400],
    ['alone', 1400],
  ] as const) {
    // Half-way along one side of the square that stands on its corner, and so many pixels inwards.
    for (const inwards of [0.7, 2, 3.5]) {
      // The side's middle is 150 units right of and below the centre. Going inwards by a length
      // takes length / 1.42 off both coordinates, 1.42 being about the root of 2. At 5 units a
      // pixel, 2 pixels are 10 units, or about 7 each way: x is 683.
      const spot = [540 + 150 - (inwards * pixel) / 1.42, y + 150 - (inwards * pixel) / 1.42];
      for (const type of ['down', 'up']) touch(type, spot);
      expect(editor.state.selectedLayerId).toBe(id);
      // Otherwise the next tap would begin with the drawing already selected, and prove nothing.
      editor.store.setState({ selectedLayerId: null });
    }
    // Once selected, a drawing without a fill can be dragged from its middle, where no line is
    // near.
    editor.store.setState({ selectedLayerId: id });
    for (const [type, x] of [
      ['down', 540],
      ['move', 640],
      ['up', 640],
    ] as const)
      touch(type, [x, y]);
    // The photo stays at 540, though it lies under the finger in the first pass. In that pass only
    // the first drawing has moved; after the second, both are at 640.
    expect(editor.state.view.layers.map(({ x }) => Math.round(x))).toEqual([540, 640, id === 'alone' ? 640 : 540]);
  }
  // A tap in the middle means what lies there.
  editor.store.setState({ selectedLayerId: 'above' });
  // This is the middle of the selected drawing since its move. A drag from there would take the
  // drawing, but a tap selects the photo below.
  for (const type of ['down', 'up']) touch(type, [640, 400]);
  expect(editor.state.selectedLayerId).toBe('photo');
});

test('a click that only just misses a line takes it where nothing else lies, and a drag from there frames layers', async () => {
  const points = [-200, 200].map((x) => ({ x, y: 0 }));
  const line = {
    kind: 'path',
    points,
    width: 400,
    height: 0,
    fill: 'none',
    stroke: '#000000',
    strokeWidth: 2,
  } as const;
  // The photo covers y 300 to 500. One line lies alone at 100, the other crosses the photo at 400.
  const layers = [
    make('thin', { ...line, y: 100 }),
    make('photo', { y: 400, width: 500 }),
    make('above', { ...line, y: 400 }),
  ];
  const { editor, canvas, drag } = await openStage({ ...empty, layers });
  const size = canvas.element().getBoundingClientRect().width / empty.width;
  // Clicks so many screen pixels above a height given in units. At x 150 both lines are there, as
  // they go from 56 to 456.
  const clickBeside = async (y: number, pixels: number, keys = {}) => {
    await userEvent.click(canvas, { position: { x: 150 * size, y: y * size - pixels }, ...keys });
    return editor.state.selectedLayerId;
  };
  // The mouse reaches 6 pixels: 5 are near enough, and 9 clear the selection.
  expect(await clickBeside(100, 5)).toBe('thin');
  expect(await clickBeside(100, 9)).toBeNull();
  // What lies right below the mouse wins over a line close by, unlike with a finger.
  expect(await clickBeside(400, 4)).toBe('photo');
  await clickBeside(100, 5, { modifiers: ['Shift'] });
  expect(editor.state.selectedLayerIds).toEqual(['photo', 'thin']);
  // Nothing lies at y 200, so this click drops the selection before the drag.
  await clickBeside(200, 0);
  // Starts 4 units above the thin line, near enough for a click to take it. The frame down to 320
  // meets that line and the photo, but not the line at 400, and no layer moves.
  await drag([150, 96], [160, 320]);
  expect(editor.state).toMatchObject({ selectedLayerIds: ['thin', 'photo'], view: { layers } });
  editor.screen.chooseTool('pen');
  // With the pen the same click sets a point instead of selecting the line.
  await clickBeside(100, 5);
  expect(editor.state.penPoints).toHaveLength(1);
});

test.each([
  ['', []],
  [' on a photo', [make('photo', { width: 500, height: 500 })]],
])('a text%s is dragged by the gaps between its letters, and not from beside it', async (_, ground) => {
  // A box 30 wide and 50 high that starts at x: corners 1 and 2 are on the right, 2 and 3 at the
  // bottom.
  const letter = (x: number) => [0, 1, 2, 3].map((k) => ({ x: x + (k % 3 ? 30 : 0), y: k > 1 ? 25 : -25 }));
  const text = make('text', { kind: 'path', closed: true, width: 70, height: 50, points: letter(-35) });
  // The letters cover -35 to -5 and 5 to 35, which leaves a gap of 10 units around the centre. The
  // subpaths are what makes the picture treat the layer as a text.
  const word = { ...text, subpaths: [{ points: letter(5), closed: true }] };
  const { editor, drag } = await openStage({ ...empty, layers: [...ground, word] });
  await drag([256, 256], [356, 306]);
  const moved = editor.state.view.layers.at(-1);
  expect([moved?.x, moved?.y]).toEqual([expect.closeTo(356, 0), expect.closeTo(306, 0)]);
  editor.document.undoEdit();
  editor.store.setState({ selectedLayerId: null });
  // The text begins at y 231, so this is 16 units above it and out of the mouse's reach.
  await drag([256, 215], [300, 300]);
  expect(editor.state.view.layers.at(-1)).toEqual(word);
});

test('a stroke that begins on another one has the colour that can be seen beside that', async () => {
  // Covers x 300 to 500, so the strokes at 150 begin on the bare canvas and those at 350 on blue.
  const { editor, drag } = await openStage({ ...empty, layers: [make('blue', { x: 400, fill: '#008bff' })] });
  for (const x of [150, 350]) {
    editor.screen.chooseTool('freehand');
    await drag([x, 180], [x, 320]);
    // Begins on the upright stroke just drawn. Its colour has to match that stroke's, which shows
    // that colorAt looked past the line to the ground.
    await drag([x, 250], [x + 80, 250]);
  }
  const strokes = editor.state.view.layers.slice(1).map(({ stroke }) => stroke);
  expect(strokes).toEqual(['#008bff', '#008bff', '#ffffff', '#ffffff']);
});

test('a layer that is dragged goes as far as the pointer while the panel below the canvas changes its height', async () => {
  const { editor, canvas } = await openStage({ ...empty, layers: [make('a')] });
  const area = canvas.element().parentElement as HTMLElement;
  // The wrapper from openStage, found by its inline size.
  const room = area.closest<HTMLElement>('[style*="400px"]');
  area.setPointerCapture = () => {};
  const { left, top, width } = canvas.element().getBoundingClientRect();
  const pointer = (type: string, x: number) =>
    area.dispatchEvent(
      new PointerEvent(type, { isPrimary: true, bubbles: true, clientX: left + x, clientY: top + width / 2 }),
    );
  pointer('pointerdown', width / 2);
  // The room shrinks while the pointer is down, and the pause lets the page react before the next
  // move.
  if (room) room.style.height = '250px';
  await new Promise((resolve) => setTimeout(resolve, 100));
  pointer('pointermove', width / 2 + 40);
  pointer('pointerup', width / 2 + 40);
  // The width was measured before the room shrank, and that scale holds until the release: at 400
  // pixels, 40 of them are 51.2 units.
  expect(editor.state.view.layers[0]).toMatchObject({ x: expect.closeTo(256 + (40 * 512) / width, 1), y: 256 });
  await expect.poll(() => editor.state.stageSize.height).toBeLessThan(250);
});

test('a handle is taken where it is drawn, also after zooming', async () => {
  const { editor, drag } = await openStage({ ...empty, layers: [make('a', { cornerRadius: 0 })] });
  // The right side is at 356. Pulling it to 406 makes 200 units into 250, a scale of 1.25, and the
  // height stays because the aspect isn't locked.
  editor.store.setState({ selectedLayerId: 'a', aspectLocked: false, zoom: 1.2 });
  await drag([356, 256], [406, 256]);
  expect(editor.state.view.layers[0]).toMatchObject({ scaleX: expect.closeTo(1.25, 1), scaleY: 1 });
});

test('a project that can’t be drawn says why, and comes back with undo', async () => {
  const { editor, page } = await openStage({ ...empty, layers: [make('a')] });
  // No composition has this id, so evaluating the scene fails.
  const broken = { ...editor.state.project, layers: [make('a', { compositionId: 'gone' })] };
  editor.store.setState({ project: broken, view: broken });
  await expect.element(page.getByRole('alert')).toHaveTextContent('Слой ссылается на отсутствующую композицию.');
  editor.document.takeShared({ ...empty, layers: [] });
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  await userEvent.click(page.getByRole('button', { name: 'Здесь появится анимация' }));
  expect(editor.state.openSheet).toBe('shapes');
});

test('what a transparent canvas without layers says stands on a plain ground, and not on the squares', async () => {
  const { page } = await openStage({ ...empty, background: 'transparent' });
  const words = page.getByRole('button', { name: 'Здесь появится анимация' }).element().parentElement as HTMLElement;
  // A known colour shows that the ground comes from this property: hexadecimal 1c is 28.
  words.style.setProperty('--plate', '#1c1c1c');
  expect(getComputedStyle(words).backgroundColor).toBe('rgb(28, 28, 28)');
});

test('layers that would hold the page can be deleted unseen, and show when the user wants it', async () => {
  // Remainders scatter the points, the same in each run, so that long lines cross everywhere: the
  // second point is (3791, 2113), the third (2579, 4226).
  const points = Array.from({ length: 19_000 }, (_, k) => ({ x: (k * 3791) % 5003, y: (k * 2113) % 5003 }));
  const scribble = make('scribble', { kind: 'path', points, strokeWidth: 4, stroke: '#000000' });
  const { editor, canvas, page } = await openStage({ ...empty, layers: [make('a'), scribble] });
  const paths = () => canvas.element().querySelectorAll('path').length;
  await expect.element(page.getByRole('alert')).toBeVisible();
  // The plain square is missing too, as the picture is held back as a whole.
  expect(paths()).toBe(0);
  editor.store.setState({ selectedLayerId: 'scribble' });
  // Works on the state alone, so a layer that was never drawn can go.
  editor.layers.deleteSelectedLayers();
  await expect.poll(paths).toBe(1);
  editor.document.undoEdit();
  await userEvent.click(page.getByRole('button', { name: 'Всё равно показать' }));
  await expect.poll(paths).toBe(2);
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
});

test('a canvas that is shown smaller has the edges that an exported picture has', async () => {
  const sketch = make('a', { width: 400, height: 400, effects: [createEffect('find-edges')] });
  const { editor, canvas } = await openStage({ ...empty, layers: [sketch] });
  // The lowest channel value in a screenshot, from 0 to 255. Opaque pixels have an alpha of 255
  // and don't lower it, so a small result means a dark edge.
  const darkest = async () => {
    const picture = new Image();
    picture.src = `data:image/png;base64,${await page.screenshot({ element: canvas, save: false })}`;
    await picture.decode();
    const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d');
    if (!context) throw new Error('The browser gives no canvas.');
    context.drawImage(picture, 0, 0);
    const { data } = context.getImageData(0, 0, picture.width, picture.height);
    return data.reduce((least, value) => Math.min(least, value), 255);
  };
  for (const zoom of [0.5, 1]) {
    editor.store.setState({ zoom });
    await expect.poll(darkest).toBeLessThan(120);
  }
  // Also after something that couldn't be drawn.
  const { project } = editor.state;
  // A failed drawing in between must not change how the next good one is drawn at the reduced
  // size.
  const broken = { ...project, layers: [make('a', { compositionId: 'gone' })] };
  editor.store.setState({ zoom: 0.5, project: broken, view: broken });
  await expect.element(page.getByRole('alert')).toBeVisible();
  editor.store.setState({ project, view: project });
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  await expect.poll(darkest).toBeLessThan(120);
});

test('the picture is laid out anew once a zoom rests, without which WebKit leaves effects blurred', async () => {
  const { editor, canvas } = await openStage({ ...empty, layers: [make('a')] });
  const picture = canvas.element().querySelector('svg');
  if (!picture) throw new Error('The canvas shows no picture.');
  const changes: string[] = [];
  const note = (records: MutationRecord[]) => changes.push(...records.map(({ type }) => type));
  const observer = new MutationObserver(note);
  observer.observe(picture, { attributes: true, childList: true, subtree: true });
  for (const zoom of [1.5, 2, 4]) editor.store.setState({ zoom });
  // No await comes before this, so the records of all three zooms would still be queued here. The
  // picture is left alone while the zoom goes on.
  expect(observer.takeRecords()).toEqual([]);
  await expect.poll(() => changes.length).toBeGreaterThan(0);
  // The layers stay the same elements, so that what is dragged goes on.
  expect(changes).not.toContain('childList');
});
