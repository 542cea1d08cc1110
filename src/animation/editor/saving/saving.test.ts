/*
 * Checks when the editor saves, what it hands over and how it leaves, without a real host. Each
 * test takes an editor from createTestEditor, moves its clock by hand with clock.pass and sends
 * window events through its event target. What reaches the host is read from the saved list, or
 * from handlers that a test passes in to make saving fail or to note the order of calls. Since
 * opening a project already starts the save timer, many tests let 600 ms pass first, so that the
 * save they look at is the second one.
 */
import { expect, test, vi } from 'vitest';
import { fire } from '#platform';
import { changeLayer } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';

/**
 * The localSaved flag is what isSavedOnDevice looks for, so this failure counts as one of the
 * cloud alone.
 */
const deviceOnly = Object.assign(new Error('Нет сети'), { localSaved: true });

test('a project is saved when it has rested for 600 ms, first after it was opened', () => {
  const { editor, clock, saved } = createTestEditor(keyedProject());
  clock.pass(600);
  expect(saved).toEqual([editor.state.project]);
  // Each edit starts the 600 ms anew, and with 100 ms between them the timer never gets there.
  for (let x = 0; x < 10; x++) {
    editor.document.edit({ label: 'Изменение слоя', change: changeLayer('b', (layer) => ({ ...layer, x })) });
    clock.pass(100);
  }
  expect(saved).toHaveLength(1);
  // The last edit is already 100 ms old, so 500 more complete its 600 ms.
  clock.pass(500);
  expect(saved.slice(1)).toEqual([editor.state.project]);
});

test.each([
  ['drag after drag', 900],
  ['a drag of many seconds after another one', 10_000],
])('%s is saved meanwhile, without what is still in the hand', (_, lastsMs) => {
  vi.stubGlobal('Element', class {});
  const { editor, clock, events, saved } = createTestEditor(keyedProject());
  clock.pass(600);
  const drag = (value: number, phase: 'start' | 'update' | 'commit') =>
    editor.graph.applyGraphTrackChange('a', 'x', [{ id: 'only', time: 0, value, easing: 'linear' }], phase, 0);
  const lastSaved = () => saved.at(-1)?.layers[0].tracks.x;
  for (let done = 1; done <= 10; done++) {
    // Comes before the drag as from a real hand: autosave settles the project on it, while no
    // gesture is open yet.
    events.dispatchEvent(new Event('pointerdown'));
    drag(0, 'start');
    for (let ms = 0; ms < lastsMs; ms += 100) {
      drag(-1, 'update');
      clock.pass(100);
      // Only a drag under way has the value -1, so finding it here would mean that a half-made
      // edit was saved.
      expect(lastSaved()).not.toMatchObject([{ value: -1 }]);
      // Counts for the 10-second drags alone, as the others end at 900 ms. Two seconds into drag
      // 3, say, the result of drag 2 has to be saved.
      if (ms >= 2000 && done > 1) expect(lastSaved()).toMatchObject([{ value: done - 1 }]);
    }
    drag(done, 'commit');
    clock.pass(100);
    // Saving may lag behind quick drags, but by three at most: after drag 5 the saved value must
    // be above 1.
    if (done > 4) expect(lastSaved()?.[0].value).toBeGreaterThan(done - 4);
  }
  // The save after opening and one for each of the ten drags make 11.
  expect(saved.length).toBeLessThan(12);
  vi.unstubAllGlobals();
});

test('an edit that is let go without a change is saved all the same', () => {
  const { editor, clock, saved } = createTestEditor(keyedProject());
  clock.pass(600);
  editor.values.adjustLayerValues('b', {}, 'start');
  editor.values.adjustLayerValues('b', { rotation: 5 }, 'update');
  // While the gesture is open, save() only sets its timer again, because the settled project is
  // the one it has already given.
  clock.pass(5000);
  expect(saved).toHaveLength(1);
  // Ends the gesture without a commit, so it is the timer set again by save() that brings the
  // project to the host.
  editor.openEdits.pad = null;
  clock.pass(600);
  expect(saved[1]).toBe(editor.state.project);
});

const wayOut = 'Чтобы не потерять работу, сохраните файл проекта через «Экспорт».';

test.each([
  ['the cloud', deviceOnly, 'На устройстве · облако недоступно'],
  [
    'the cloud to take so much',
    Object.assign(new Error('До 12 МБ'), { localSaved: true, status: 413 }),
    'Слишком большой для облака',
  ],
  [
    'the cloud to have room',
    Object.assign(new Error('Нет места'), { localSaved: true, status: 507 }),
    'На устройстве · в облаке нет места',
  ],
  ['the device', new Error('Диск полон'), 'Не сохранено на устройстве'],
])('a failure of %s shows until the next save', async (_, failure, saveStatus) => {
  // Only the first save fails; the edit further down sets off one that succeeds and clears the
  // status.
  const onSave = vi.fn().mockRejectedValueOnce(failure).mockResolvedValue(undefined);
  const { editor, clock, events, notices } = createTestEditor(keyedProject(), { onSave });
  clock.pass(600);
  await vi.waitFor(() => expect(editor.state.saveStatus).toBe(saveStatus));
  // A notice with the way out comes only when the device itself refuses the project; for the cloud
  // the status has to do.
  expect(notices.join()).toBe(failure.message === 'Диск полон' ? `Диск полон ${wayOut}` : '');
  // Only what the device lacks is lost with the page.
  const isHeldBack = !events.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  // dispatchEvent returns false once a listener has called preventDefault, hence the negation
  // above.
  expect(isHeldBack).toBe(failure.message === 'Диск полон');
  editor.document.edit({ label: 'Изменение слоя', change: changeLayer('b', (layer) => ({ ...layer, x: 1 })) });
  clock.pass(600);
  await vi.waitFor(() => expect(editor.state.saveStatus).toBe(''));
});

test('what the host finds when it reaches the cloud by itself shows in place of the last failure', async () => {
  const { editor, clock, events } = createTestEditor(keyedProject(), { onSave: () => Promise.reject(deviceOnly) });
  clock.pass(600);
  await vi.waitFor(() => expect(editor.state.saveStatus).toBe('На устройстве · облако недоступно'));
  // News about a project with another id must leave the status alone.
  fire(events, 'brindlarc-project-uploaded', { projectId: 'another' });
  expect(editor.state.saveStatus).not.toBe('');
  const { id: projectId } = editor.state.project;
  // Needs no localSaved: the event itself means that only the upload failed, so the conflict text
  // shows.
  fire(events, 'frestovane-upload-failed', { projectId, failure: Object.assign(new Error(), { isConflict: true }) });
  expect(editor.state.saveStatus).toBe('Есть разные версии · создайте копию');
  fire(events, 'brindlarc-project-uploaded', { projectId });
  expect(editor.state.saveStatus).toBe('');
});

test.each([
  ['turns to another window', 'blur'],
  ['leaves the page', 'beforeunload'],
])('an edit is saved at once when the user %s, and nothing where nothing was edited', (_, event) => {
  const { editor, clock, events, saved } = createTestEditor(keyedProject());
  clock.pass(600);
  // After the save no timer is waiting, so the event finds nothing to do.
  events.dispatchEvent(new Event(event));
  expect(saved).toHaveLength(1);
  editor.document.edit({ label: 'Изменение слоя', change: changeLayer('b', (layer) => ({ ...layer, x: 1 })) });
  events.dispatchEvent(new Event(event));
  expect(saved.slice(1)).toEqual([editor.state.project]);
  // Saving at once also cancels the timer; otherwise the same edit would be saved again after its
  // pause.
  clock.pass(5000);
  expect(saved).toHaveLength(2);
});

test('closing saves on the device first and leaves once', async () => {
  const order: string[] = [];
  const { editor } = createTestEditor(keyedProject(), {
    onFlushLocal: async () => void order.push('device'),
    onSave: async () => void order.push('cloud'),
    onClose: () => order.push('closed'),
  });
  // The second call starts while the first still waits for the device, finds closing set and
  // returns.
  await Promise.all([editor.saving.closeEditor(), editor.saving.closeEditor()]);
  expect(order).toEqual(['device', 'cloud', 'closed']);
});

test('who takes the way out of an embedded editor and then stays can go on editing', async () => {
  const onClose = vi.fn();
  const { editor } = createTestEditor(keyedProject(), { onClose });
  // Only an embedded editor takes closing back after onClose; left set, it would make every later
  // closeEditor() return at once.
  editor.store.setState({ isEmbedded: true });
  await editor.saving.closeEditor();
  expect(onClose).toHaveBeenCalledOnce();
  expect(editor.state.closing).toBe(false);
});

test('an editor whose project can’t be saved stays open', async () => {
  const onClose = vi.fn();
  const onFlushLocal = () => Promise.reject(new Error('Диск полон'));
  const { editor, notices } = createTestEditor(keyedProject(), { onFlushLocal, onClose });
  await editor.saving.closeEditor();
  expect(onClose).not.toHaveBeenCalled();
  expect(editor.state.closing).toBe(false);
  expect(notices).toEqual(['Не удалось сохранить проект на устройстве. Проект остаётся открыт.']);
});

test('each step back leaves one thing: a panel, a drawing tool, the editor', async () => {
  const onClose = vi.fn();
  const { editor, events } = createTestEditor(keyedProject(), { onClose });
  // The tool is chosen before the panel opens, so that both are there to be left, the panel first.
  editor.screen.chooseTool('pen');
  editor.screen.showPanel('effects');
  const goBack = () => events.dispatchEvent(new Event('brindlarc-editor-back'));
  goBack();
  expect(editor.state).toMatchObject({ activePanel: 'timeline', tool: 'pen' });
  goBack();
  expect(editor.state).toMatchObject({ tool: 'select', closing: false });
  goBack();
  // Leaving waits for the device to be written, so onClose comes some time after the event.
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
});
