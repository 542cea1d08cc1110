/*
 * Drives copying, cutting and pasting through real browser events and reads the result from the
 * editor's state and its notices. Each test opens its own editor with openEditor, sets a selection
 * in the store, and passes a DataTransfer from a copy or cut to a paste in place of the system's
 * clipboard. Menu commands are tested by mocking execCommand or the reading methods of
 * navigator.clipboard. Results of imports are polled or awaited, those of own layers and keys are
 * there as soon as send returns. Each test ends with stop.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createEffect, createLayer, createProject, setKeyframe } from '#animation/document';
import { changeLayer } from '../document/Edit';
import { EditorTimeline } from '../screen/timeline/EditorTimeline';
import { createTestEditor } from '../testing/createTestEditor';
import { EditorProvider } from '../useEditor';

const empty = createProject();
/**
 * One key, with value 7 at time 0, is what the key tests copy. Tests that need other tracks spread
 * this layer into a new one, as it is shared by all of them.
 */
const star = setKeyframe(createLayer('star', empty, { id: 'star' }), 'x', 0, 7, 'linear');
const locked = createLayer('ellipse', empty, { id: 'locked', locked: true });

/** An editor on the page whose selection is copied and pasted as the browser does it. */
async function openEditor() {
  // The order counts: star is layers[0] and locked comes second, so whatever is pasted starts at
  // index 2.
  const opened = createTestEditor({ ...empty, layers: [star, locked] }, { events: window });
  const page = await render(
    <main data-workspace-layout="auto">
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: as on the real canvas */}
      <div data-edits="canvas" tabIndex={0} data-testid="canvas" />
      <input aria-label="Название" />
      <button type="button" onClick={() => opened.editor.clipboard.runClipboardCommand('copy')}>
        Копировать
      </button>
    </main>,
  );
  const canvas = page.getByTestId('canvas').element() as HTMLElement;
  canvas.focus();
  /** Returns what the event leaves on the clipboard, and whether the editor took it. */
  function send(type: 'copy' | 'cut' | 'paste', data = new DataTransfer(), target: Element = canvas) {
    // It has to bubble to get from the canvas to the window, which the test editor was given for
    // its events, and has to be cancelable for preventDefault to show in the result.
    const event = new ClipboardEvent(type, { clipboardData: data, bubbles: true, cancelable: true });
    // dispatchEvent returns false once a listener has called preventDefault, hence the negation.
    return { data, isTaken: !target.dispatchEvent(event) };
  }
  return { ...opened, page, send };
}

test('what is cut comes back by pasting, as a new layer', async () => {
  const { editor, send, stop } = await openEditor();
  // Both layers are selected, but selectionPayload filters locked ones out of a cut, so only the
  // star gets onto the clipboard and only the star goes.
  editor.store.setState({ selectedLayerIds: ['star', 'locked'] });
  const { data } = send('cut');
  expect(editor.state.view.layers).toEqual([locked]);
  // Firefox tells it to where the caret of a text was last.
  expect(send('paste', data, document.body).isTaken).toBe(true);
  // No polling is needed: with no import running, pasteCopied gets to pasteLayers without a pause,
  // inside the dispatch.
  expect(editor.state.view.layers).toMatchObject([{ id: 'locked' }, { kind: 'star' }]);
  expect(editor.state.selectedLayerId).not.toBe('star');
  stop();
});

test('the letters of a field that was left aren’t what is copied', async () => {
  const { editor, page, send, stop } = await openEditor();
  editor.store.setState({ selectedLayerId: 'star' });
  await userEvent.click(page.getByLabelText('Название'));
  // Types 45, selects it all and leaves backwards onto the canvas, so the field keeps its selected
  // letters without the focus.
  await userEvent.keyboard('45{Control>}a{/Control}{Shift>}{Tab}{/Shift}');
  expect(send('copy').isTaken).toBe(true);
  stop();
});

test('layers that were copied in a design are told how they come here', async () => {
  const { send, notices, stop } = await openEditor();
  const data = new DataTransfer();
  data.setData('text/html', '<span data-metadata="<!--(figmeta)e30=(/figmeta)-->"></span>');
  data.setData('text/plain', 'Кнопка');
  // The plain text beside the HTML would give another notice, but the HTML is looked at first.
  expect(send('paste', data).isTaken).toBe(true);
  expect(notices).toEqual([expect.stringContaining('Анимировать')]);
  stop();
});

test('a selected key is copied in place of its layer, and pasted at the playhead', async () => {
  const { editor, send, stop } = await openEditor();
  const [key] = star.tracks.x ?? [];
  // The layer is selected as well. Selected keys come first in selectionPayload, so no layer is
  // copied.
  editor.store.setState({ selectedLayerId: 'star', selectedKeys: [{ layerId: 'star', property: 'x', id: key.id }] });
  const { data } = send('copy');
  editor.store.setState({ time: 1 });
  send('paste', data);
  expect(editor.state.view.layers[0].tracks.x).toMatchObject([
    { time: 0, value: 7 },
    { time: 1, value: 7 },
  ]);
  stop();
});

test('several keys are cut and pasted together, as far apart as they were', async () => {
  const { editor, send, stop } = await openEditor();
  // The star now has x keys at 0 and 0.5 and a rotation key at 0.25.
  const layer = setKeyframe(setKeyframe(star, 'x', 0.5, 9, 'linear'), 'rotation', 0.25, 90, 'hold');
  editor.document.edit({ label: 'Изменение композиции', change: () => ({ ...editor.state.view, layers: [layer] }) });
  const selectedKeys = (['x', 'rotation'] as const).flatMap((property) =>
    (layer.tracks[property] ?? []).map(({ id }) => ({ layerId: 'star', property, id })),
  );
  // slice(1) leaves out the x key at 0, which has to survive the cut.
  editor.store.setState({ selectedLayerId: 'star', selectedKeys: selectedKeys.slice(1) });
  const { data } = send('cut');
  expect(editor.state.view.layers[0].tracks).toMatchObject({ x: [{ time: 0 }] });
  editor.store.setState({ time: 1 });
  send('paste', data);
  const { x, rotation } = editor.state.view.layers[0].tracks;
  // The earliest cut key, rotation at 0.25, lands on the playhead at 1. The x key was 0.25 later,
  // so it comes to 1.25, and the one at 0 was never touched.
  expect(x?.map(({ time, value }) => [time, value])).toEqual([
    [0, 7],
    [1.25, 9],
  ]);
  expect(rotation).toMatchObject([{ time: 1, value: 90, easing: 'hold' }]);
  expect(editor.state.selectedKeys).toHaveLength(2);
  stop();
});

test('keys of several layers go back to these, and what finds no place there is told', async () => {
  const { editor, send, notices, stop } = await openEditor();
  // Layer a has its key at 0, b at 0.1 and c at 0.2, each with its index as the value.
  const layers = ['a', 'b', 'c'].map((id, k) => setKeyframe({ ...star, id, tracks: {} }, 'x', k / 10, k, 'linear'));
  const show = (shown: typeof layers) =>
    editor.document.edit({ label: 'Изменение композиции', change: () => ({ ...editor.state.view, layers: shown }) });
  show(layers);
  const selectedKeys = layers.flatMap(({ id, tracks }) =>
    (tracks.x ?? []).map((key) => ({ layerId: id, property: 'x' as const, id: key.id })),
  );
  editor.store.setState({ selectedLayerId: 'c', selectedKeys });
  const { data } = send('cut');
  expect(editor.state.view.layers.every(({ tracks }) => !tracks.x?.length)).toBe(true);
  // Locked only after the cut: the keys of c are on the clipboard, but their layer no longer takes
  // them.
  show(editor.state.view.layers.map((layer) => ({ ...layer, locked: layer.id === 'c' })));
  editor.store.setState({ time: 1 });
  send('paste', data);
  // The distances between layers are kept, too: a gets 1 and b gets 1 + 0.1. A track that lost its
  // last key is gone, not an empty list, so c gives undefined.
  expect(editor.state.view.layers.map(({ tracks }) => tracks.x?.map(({ time }) => time))).toEqual([
    [1],
    [1.1],
    undefined,
  ]);
  expect(notices).toEqual([expect.stringContaining('заблокирован')]);
  stop();
});

test('texts are left to text fields, and all to open dialogs, but layers come onto the canvas from a field, too', async () => {
  const { send, page, editor, notices, stop } = await openEditor();
  editor.store.setState({ selectedLayerId: 'star' });
  const { data } = send('copy');
  const plain = new DataTransfer();
  plain.setData('text/plain', 'Привет');
  // Both pastes below are still sent to the canvas. It is the focus that makes them count as
  // pastes into a field.
  (page.getByLabelText('Название').element() as HTMLElement).focus();
  expect(send('paste', plain).isTaken).toBe(false);
  expect(send('paste', data).isTaken).toBe(true);
  // Three layers are the two from the start and the pasted star. The plain text that was left to
  // the field must not have caused a notice.
  expect([editor.state.view.layers.length, notices]).toEqual([3, []]);
  // The next keys are for what came.
  expect(document.activeElement).toBe(page.getByTestId('canvas').element());
  // The same text that was refused above is taken now, because pasting the layer has moved the
  // focus out of the field.
  expect(send('paste', plain).isTaken).toBe(true);
  expect(notices).toEqual([expect.stringContaining('Тексты набирают в дизайне')]);
  // Nothing but the dialog is new, and even the editor's own layers, taken a moment ago, are no
  // longer accepted.
  await render(<div role="dialog" aria-modal="true" />);
  expect(send('paste', data).isTaken).toBe(false);
  stop();
});

test('a copied key comes onto all chosen layers, and copied effects do, as the last that was copied', async () => {
  const { editor, send, notices, stop } = await openEditor();
  const layers = ['a', 'b'].map((id) => ({ ...star, id, tracks: {} }));
  editor.document.edit({ label: 'Изменение композиции', change: (view) => ({ ...view, layers: [star, ...layers] }) });
  const [key] = star.tracks.x ?? [];
  editor.store.setState({ selectedLayerId: 'star', selectedKeys: [{ layerId: 'star', property: 'x', id: key.id }] });
  const { data } = send('copy');
  // With no key selected, pasteKeys falls back to the property that the key was copied from, x.
  const choice = { selectedLayerId: 'b', selectedLayerIds: ['a', 'b'], selectedKeys: [] };
  editor.store.setState(choice);
  send('paste', data);
  // The first 7 is the star's own key. The other two were pasted, one onto each chosen layer.
  expect(editor.state.view.layers.map(({ tracks }) => tracks.x?.map(({ value }) => value))).toEqual([[7], [7], [7]]);

  const copied = new DataTransfer();
  // Stands in for the browser, which fires the copy event while execCommand runs. It must be sent
  // inside the call, since copyPayload forgets its payload right after, and answering true keeps
  // it from writing to the system's clipboard.
  const command = vi.spyOn(document, 'execCommand').mockImplementation(() => send('copy', copied).isTaken);
  await editor.clipboard.copyPayload({ kind: 'effects', effects: [createEffect('glow')] });
  command.mockRestore();
  // Pasting keys can change what is selected, so the choice is made again before the effects come.
  editor.store.setState(choice);
  send('paste', copied);
  // The star isn't chosen and stays without effects. The key that was copied earlier doesn't come
  // again.
  expect(editor.state.view.layers.map(({ effects }) => effects?.map(({ type }) => type))).toEqual([
    undefined,
    ['glow'],
    ['glow'],
  ]);
  expect(notices).toEqual([]);
  stop();
});

test('the key of an effect that is copied with its button is what is pasted next', async () => {
  const { editor, page, send, stop } = await openEditor();
  const key = { id: 'key', time: 0, value: 5, easing: 'linear' as const };
  // Fixed ids let the selection below name the effect and its key.
  const blur = { ...createEffect('blur'), id: 'blur', tracks: { radius: [key] } };
  editor.document.edit({
    label: 'Изменение эффектов',
    change: changeLayer('star', (one) => ({ ...one, effects: [blur] })),
  });
  const selectedKeys = [{ layerId: 'star', effectId: 'blur', parameter: 'radius', id: 'key' }];
  editor.store.setState({ selectedLayerId: 'star', selectedKeys });
  const timeline = await render(
    <EditorProvider value={editor}>
      <EditorTimeline />
    </EditorProvider>,
  );
  await userEvent.click(timeline.getByRole('button', { name: 'Управление ключом эффекта' }));
  const copied = new DataTransfer();
  // As above, the event has to arrive during the command, while the payload of the button is still
  // held.
  const command = vi.spyOn(document, 'execCommand').mockImplementation(() => send('copy', copied).isTaken);
  await userEvent.click(timeline.getByRole('button', { name: 'Копировать ключ эффекта' }));
  command.mockRestore();
  editor.playback.seekTime(1);
  // The clicks in the timeline have moved the focus, and a paste is meant for the canvas.
  (page.getByTestId('canvas').element() as HTMLElement).focus();
  send('paste', copied);
  const [{ effects = [] }] = editor.state.view.layers;
  expect(effects[0].tracks.radius).toMatchObject([{ time: 0 }, { time: 1, value: 5 }]);
  stop();
});

test('pictures that are pasted one right after the other all come', async () => {
  const { editor, send, notices, stop } = await openEditor();
  const canvas = new OffscreenCanvas(30, 20);
  canvas.getContext('2d')?.fillRect(0, 0, 30, 20);
  const content = await canvas.convertToBlob();
  for (const name of ['a.png', 'b.png', 'c.png']) {
    const data = new DataTransfer();
    data.items.add(new File([content], name, { type: 'image/png' }));
    // Not awaited on purpose: the second and third paste arrive while the first picture is still
    // being imported, and have to wait in pasteCopied with their files already read.
    send('paste', data);
  }
  // slice(2) skips the star and the locked layer. The names have lost their extensions and keep
  // the order of pasting.
  await expect.poll(() => editor.state.view.layers.slice(2).map(({ name }) => name)).toEqual(['a', 'b', 'c']);
  expect(notices.filter(Boolean)).toEqual([]);
  stop();
});

test('a copied file that no editor reads is refused with the reason', async () => {
  const { send, notices, stop } = await openEditor();
  const photo = new DataTransfer();
  photo.items.add(new File(['....ftypheic'], 'live.heic', { type: 'image/heic' }));
  // The event is taken before the file is looked into, so the refusal can only follow later, as a
  // notice.
  expect(send('paste', photo).isTaken).toBe(true);
  await expect.poll(() => notices).toEqual([expect.stringContaining('HEIC')]);
  stop();
});

test('a menu copies by way of the same event', async () => {
  const { editor, page, notices, stop } = await openEditor();
  editor.store.setState({ selectedLayerId: 'star' });
  let copied = '';
  // Added after the editor has got the window for its own events, so it reads what the editor has
  // already written into the event.
  const listen = ({ clipboardData }: ClipboardEvent) => {
    copied = clipboardData?.getData('text/plain') ?? '';
  };
  window.addEventListener('copy', listen);
  // A real click, with execCommand not mocked: the browser itself fires the copy event here.
  await userEvent.click(page.getByRole('button'));
  window.removeEventListener('copy', listen);
  expect(notices).toEqual([]);
  expect(copied).toContain('frestovane-clipboard');
  stop();
});

test('whoever pastes from a menu reads why nothing came', async () => {
  const { editor, send, notices, stop } = await openEditor();
  const text = new ClipboardItem({ 'text/plain': new Blob(['Привет'], { type: 'text/plain' }) });
  const reading = vi.spyOn(navigator.clipboard, 'read').mockResolvedValue([text]);
  await editor.clipboard.runClipboardCommand('paste');
  reading.mockRestore();
  // Exactly one notice: the menu's way ends in the same advice as a pasted text.
  expect(notices).toEqual([expect.stringContaining('Тексты набирают в дизайне')]);
  const [key] = star.tracks.x ?? [];
  editor.store.setState({ selectedLayerId: 'star', selectedKeys: [{ layerId: 'star', property: 'x', id: key.id }] });
  const { data } = send('copy');
  // The key came from a single layer, so it has no layer of its own to go back to, and now none is
  // chosen either.
  editor.store.setState({ selectedLayerId: null, selectedKeys: [] });
  send('paste', data);
  expect(notices.at(-1)).toContain('Выберите слой');
  stop();
});

test('where the browser keeps the clipboard closed, a menu pastes what was copied here', async () => {
  const { editor, send, stop } = await openEditor();
  editor.store.setState({ selectedLayerId: 'star' });
  // The DataTransfer of this copy is dropped. What remains is the text that copyEditorSelection
  // hands to noteOwnCopy.
  send('copy');
  const reading = vi.spyOn(navigator.clipboard, 'readText').mockRejectedValue(new DOMException('', 'NotAllowedError'));
  await editor.clipboard.runClipboardCommand('paste');
  reading.mockRestore();
  expect(editor.state.view.layers).toMatchObject([{ id: 'star' }, { id: 'locked' }, { kind: 'star' }]);
  stop();
});

test('a menu pastes pictures of other programs', async () => {
  const { editor, stop } = await openEditor();
  const canvas = new OffscreenCanvas(30, 20);
  canvas.getContext('2d')?.fillRect(0, 0, 30, 20);
  // A ClipboardItem takes a promise of a blob as well, so the picture needn't be awaited here.
  const picture = new ClipboardItem({ 'image/png': canvas.convertToBlob() });
  const reading = vi.spyOn(navigator.clipboard, 'read').mockResolvedValue([picture]);
  await editor.clipboard.runClipboardCommand('paste');
  reading.mockRestore();
  // No polling: the command resolves only after pasteFromMenu is through.
  expect(editor.state.view.layers.at(-1)).toMatchObject({ image: { width: 30, height: 20 } });
  stop();
});

test('of a picture that comes in several forms one is pasted, and of copied files all', async () => {
  const { editor, send, stop } = await openEditor();
  // Only records the files it is given; nothing is imported, so the layers stay as they are.
  const imported = vi.spyOn(editor.imports, 'importFiles').mockResolvedValue(undefined);
  // Returns the names that reached importFiles. They can be read at once, as the call happens
  // during the dispatch.
  const paste = (...names: string[]) => {
    const data = new DataTransfer();
    for (const name of names) data.items.add(new File(['0'], name, { type: `image/${name.split('.')[1]}` }));
    send('paste', data);
    return imported.mock.lastCall?.[0].map(({ name }) => name);
  };
  expect(paste('image.tiff', 'image.png', 'image.webp')).toEqual(['image.png']);
  // These share a name before the dot as well, yet both are kept, unlike the three forms of image
  // above.
  expect(paste('a.png', 'a.webp')).toEqual(['a.png', 'a.webp']);
  stop();
});

test('a browser that asks before a menu pastes is asked once, and who allows it reads when there is nothing to paste', async () => {
  const { editor, send, notices, stop } = await openEditor();
  editor.store.setState({ selectedLayerId: 'star' });
  // Gives the editor a copy of its own that it could fall back to. The refusal below must not
  // paste it.
  send('copy');
  const spies = [
    vi.spyOn(document, 'queryCommandSupported').mockReturnValue(true),
    vi.spyOn(navigator.clipboard, 'read').mockRejectedValue(new DOMException('', 'NotAllowedError')),
  ];
  // The first answer is a refusal: false, without any paste event.
  const command = vi.spyOn(document, 'execCommand').mockReturnValueOnce(false);
  await editor.clipboard.runClipboardCommand('paste');
  // After the refusal there is no notice, no third layer and no second attempt through
  // navigator.clipboard.read, which would ask again.
  expect([notices, editor.state.view.layers.length, spies[1].mock.calls.length]).toEqual([[], 2, 0]);
  const plain = new DataTransfer();
  plain.setData('text/plain', 'Привет');
  // A taken event makes this false too, the same answer as a refusal. The difference is that a
  // paste event came, and its notice must appear once.
  command.mockImplementationOnce(() => !send('paste', plain).isTaken);
  await editor.clipboard.runClipboardCommand('paste');
  expect(notices).toEqual([expect.stringContaining('Тексты набирают в дизайне')]);
  for (const spy of [...spies, command]) spy.mockRestore();
  stop();
});

// Each row has the side of the square page, the centre of the circle on it and the centre expected
// in the view: 960 of 1920 becomes 256, while 12 and 65 stay.
test.each([
  ['an icon lies where it says', 24, 12, 12],
  ['what lies in the middle of a large page stays there', 1920, 960, 256],
  ['a part out of a page as large as the film keeps its place', 512, 65, 65],
])('of pasted SVG text, %s', async (_, size, from, to) => {
  const { editor, send, stop } = await openEditor();
  const data = new DataTransfer();
  const circle = `<circle cx="${from}" cy="${from}" r="9"/>`;
  data.setData(
    'text/plain',
    `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}">${circle}</svg>`,
  );
  send('paste', data);
  // Width 18 is twice the radius of 9 in every row: the circle may be moved, but it isn't scaled
  // with its page.
  await expect.poll(() => editor.state.view.layers.at(-1)).toMatchObject({ x: to, y: to, width: 18 });
  stop();
});
