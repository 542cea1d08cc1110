/*
 * Runs a test editor on a simulated shared session and checks how the user's edits and those of
 * others come together. `others` acts for the remaining participants, while `undoSteps`, `notices`
 * and `presences` record what reached the session or the user. Tests either wrap their work in
 * `press`, as one action of the pointer, or call the editor directly.
 */
import { describe, expect, test } from 'vitest';
import { type AnimationProject, groupLayersIntoComposition, type Layer } from '#animation/document';
import { applyCompositionSettings } from '../compositions/applyCompositionSettings';
import { changeLayer } from '../document/Edit';
import { canvasPointer } from '../testing/canvasPointer';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { beginSessionAction } from './beginSessionAction';
import { createTestSession } from './testing/createTestSession';

/**
 * Editor and session begin with equal projects made separately. `layer` looks into the current
 * view at each call, so it has to be called again after an edit.
 */
function join() {
  const shared = createTestSession(keyedProject());
  const test = createTestEditor(keyedProject(), { session: shared.session });
  const layer = (id: string) => test.editor.state.view.layers.find((each) => each.id === id);
  /** What the user does between pressing a pointer and lifting it. */
  const press = (act: () => void) => {
    // The release is followed by a tick of no length, so that work put off until after it can run
    // before the test looks.
    test.editor.document.handleEditorPointerDown(pointerDown);
    act();
    test.events.dispatchEvent(new Event('pointerup'));
    test.clock.pass(0);
  };
  return { ...test, ...shared, layer, press };
}

/**
 * Without an element there is no `closest` to find the panel's mark, so beginSessionAction takes
 * this as work in the editor.
 */
const pointerDown = { target: null } as unknown as PointerEvent;

/**
 * Layers with another id stay the same objects, so an edit of one participant touches a single
 * layer.
 */
const change = (id: string, changes: Partial<Layer>) => (project: AnimationProject) => ({
  ...project,
  layers: project.layers.map((layer) => (layer.id === id ? { ...layer, ...changes } : layer)),
});

// The rename arrives during the drag and is held back until the release. The layer goes from 256
// to 296, by the last offset of 40 and not by the sum of 30 and 40, and one undo takes it back to
// 256.
test('a drag is one step for everybody, and what others did meanwhile shows when it ends', () => {
  const { editor, others, layer, press, undoSteps } = join();
  press(() => {
    const pointer = canvasPointer(editor);
    editor.canvas.beginCanvasGesture(pointer.down(0, 0), 'move', layer('b'));
    pointer.move(30, 0);
    others.edit(change('c', { name: 'Чужое' }));
    expect(layer('c')?.name).toBe('c');
    pointer.move(40, 0);
    pointer.end(40, 0);
  });
  expect(layer('c')?.name).toBe('Чужое');
  expect(layer('b')?.x).toBe(296);
  expect(undoSteps).toHaveLength(1);
  expect(editor.state.canUndo).toBe(true);
  editor.document.undoEdit();
  expect(layer('b')?.x).toBe(256);
});

test('colours on the way through the system’s picker, which no key or pointer of the page holds, are one step with the last one', () => {
  const { editor, undoSteps, layer, press } = join();
  // An action without edits comes first, so the colours arrive with no pointer held. The single
  // step expected below also shows that this empty action left none.
  press(() => {});
  const fill = (phase: 'start' | 'commit') => editor.values.previewFillChange('b', { id: 'color', phase });
  const before = layer('b')?.fill;
  fill('start');
  for (const color of ['#111111', '#222222', '#333333'])
    editor.values.previewFillChange('b', { id: 'color', phase: 'update', patch: { fill: color } });
  // The commit brings no colour of its own; the last update stands.
  fill('commit');
  expect([undoSteps.length, layer('b')?.fill]).toEqual([1, '#333333']);
  editor.document.undoEdit();
  expect(layer('b')?.fill).toBe(before);
});

// The settings are always built from the first view, and the empty last entry restores its size.
// Layers are compared exactly, so an error that grew from one fitting to the next would show.
test('layers that were fitted into another size are as they were back in the former one', () => {
  const { editor } = join();
  const { title, width, height, fps, background, duration, layers } = editor.state.view;
  for (const size of [{ height: 1024 }, { width: 1024, height: 1024 }, {}]) {
    const settings = { title, width, height, fps, background, duration, ...size };
    const change = (view: AnimationProject) => applyCompositionSettings(view, settings, true);
    editor.document.edit({ label: 'Изменение композиции', change });
  }
  expect(editor.state.view.layers).toEqual(layers);
});

test('what others make of a layer while somebody holds the value pad stays, also when that is given up', () => {
  const { editor, others, layer, press } = join();
  const turn = (phase: 'update' | 'commit' | 'cancel', rotation: number) =>
    editor.values.adjustLayerValues('b', { rotation }, phase);
  // Both rounds use the same editor. The first commits 30, so the second starts there and must
  // return there when cancelled, whatever value the cancelling call carries. The others' `y`
  // changes from 7 to 8, so that the second round can't pass on what the first left behind.
  for (const [end, rotation] of [['commit', 30] as const, ['cancel', 30] as const]) {
    press(() => {
      editor.values.adjustLayerValues('b', {}, 'start');
      turn('update', 20);
      others.edit(change('b', { fill: '#ff0000', y: end === 'commit' ? 7 : 8 }));
      turn('update', 30);
      turn(end, end === 'commit' ? 30 : 0);
    });
    expect(layer('b')).toMatchObject({ rotation, fill: '#ff0000', y: end === 'commit' ? 7 : 8 });
  }
});

// The columns are the title, what others do to the layer (null deletes it) and what must be left
// of it. The user's own edit sets `x` to 1 in each case.
test.each<[string, Partial<Layer> | null, Partial<Layer> | undefined]>([
  ['beside what others have changed since', { y: 7 }, { x: 1, y: 7 }],
  ['not over what others have made of the same', { x: 7 }, { x: 7 }],
  ['not into a layer that others have deleted', null, undefined],
])('what took a while comes in %s', (_, theirs, left) => {
  const { editor, others, layer, notices } = join();
  // Kept before the others edit: `madeOf` tells the editor which state the late change was worked
  // out from, and so what has changed since.
  const madeOf = editor.state;
  others.edit((project) =>
    theirs ? change('b', theirs)(project) : { ...project, layers: project.layers.filter(({ id }) => id !== 'b') },
  );
  const move = changeLayer('b', (each) => ({ ...each, x: 1 }));
  const isDone = editor.document.edit({ label: 'Изменение слоя', change: move, madeOf });
  // The notice has to come exactly when the edit was refused.
  expect(notices).toEqual(isDone ? [] : ['Элемент изменён другим участником.']);
  expect(layer('b')).toEqual(left && expect.objectContaining(left));
});

// Unlike a rename, a lock doesn't wait for the end of the drag. The gesture is closed at once and
// the layer takes the shared `x` of 7, not the place it was dragged to.
test('a dragged layer that somebody else locks is let go as it is shared', () => {
  const { editor, others, layer, notices } = join();
  const pointer = canvasPointer(editor);
  editor.canvas.beginCanvasGesture(pointer.down(0, 0), 'move', layer('b'));
  pointer.move(40, 0);
  others.edit(change('b', { locked: true, x: 7 }));
  expect(notices).toEqual(['Другой участник удалил или закрепил этот слой.']);
  expect(editor.document.isGestureOpen()).toBe(false);
  expect(layer('b')).toMatchObject({ locked: true, x: 7 });
});

const outOfProject = 'Проект больше не показывает эту композицию. Она осталась в списке композиций.';

// Each row gives what the others do and the notices that must follow. In the second, the
// composition is still shown by a new group, but nothing in the film shows that group any more. In
// the fourth it stays within reach by way of the new group, so nothing is said.
test.each<[string, (project: AnimationProject, id: string) => AnimationProject, readonly string[]]>([
  ['take its group out of the film', (project) => ({ ...project, layers: [] }), [outOfProject]],
  [
    'take out the group around it',
    (project, id) => ({ ...groupLayersIntoComposition(project, [layerOf(project, id)]).project, layers: [] }),
    [outOfProject],
  ],
  [
    'delete it',
    (project) => ({ ...project, layers: [], compositions: [] }),
    ['Эту композицию удалили. Открыта главная.'],
  ],
  [
    'put its group into another one',
    (project, id) => groupLayersIntoComposition(project, [layerOf(project, id)]).project,
    [],
  ],
  ['change something else', (project) => ({ ...project, title: 'Кот' }), []],
])('whoever works within a composition hears when others %s', (_, act, told) => {
  const { editor, others, notices } = join();
  const grouped = groupLayersIntoComposition(editor.state.project, ['b', 'c']);
  others.edit(() => grouped.project);
  editor.document.openComposition(grouped.compositionId);
  others.edit((project) => act(project, grouped.compositionId));
  // An unrelated edit afterwards shows that the notice isn't repeated with each change.
  others.edit((project) => ({ ...project, title: 'Пёс' }));
  expect(notices).toEqual(told);
});

const layerOf = ({ layers }: AnimationProject, composition: string) =>
  layers.find(({ compositionId }) => compositionId === composition)?.id ?? '';

// Both states refuse edits, but only the viewer's sets `isReadOnly`; the flag alone doesn't tell
// whether editing is possible.
describe.each([
  ['a viewer', { role: 'viewer' }, true],
  ['in a conflict', { status: 'conflict' }, false],
] as const)('whoever becomes %s', (_, changes, isReadOnly) => {
  test('loses what he holds and changes nothing more', () => {
    const { editor, others, layer, notices } = join();
    editor.values.adjustLayerValues('b', {}, 'start');
    editor.values.adjustLayerValues('b', { rotation: 30 }, 'update');
    // The change comes in the middle of a held rotation. The layer must fall back to 0 from the
    // shared project and not keep the 30 of the preview.
    others.change({ ...changes, project: keyedProject() });
    expect(editor.document.isGestureOpen()).toBe(false);
    expect(layer('b')?.rotation).toBe(0);
    expect(editor.state.isReadOnly).toBe(isReadOnly);
    expect(
      editor.document.edit({ label: 'Изменение слоя', change: changeLayer('b', (each) => ({ ...each, x: 1 })) }),
    ).toBe(false);
    // Neither undoing nor pressing on the canvas may get past the refusal: `x` stays 256 and no
    // gesture opens.
    editor.document.undoEdit();
    expect(layer('b')?.x).toBe(256);
    canvasPointer(editor).press(256, 256, layer('b'));
    expect(editor.document.isGestureOpen()).toBe(false);
    expect(notices).toHaveLength(isReadOnly ? 3 : 2);
    others.change({ role: 'editor', status: 'synced' });
    // Only the notices after the earlier ones count. The way back from viewer to editor is
    // announced, the end of a conflict is not.
    expect(notices.slice(isReadOnly ? 3 : 2)).toEqual(isReadOnly ? ['Теперь вы можете изменять проект.'] : []);
  });
});

test('others see where the user is', () => {
  const { editor, presences } = join();
  editor.document.openComposition('inner');
  editor.playback.seekTime(1.5);
  // Ticks are millionths of a frame: 1.5 seconds at 30 frames a second are 45 frames, so
  // 45,000,000.
  expect(presences.at(-1)).toMatchObject({
    compositionId: 'inner',
    timeTick: 45_000_000,
    selectedLayerId: 'inner-c',
    panel: 'timeline',
  });
  const { length } = presences;
  // A change of state that says nothing about the user's place must not be sent to the others.
  editor.store.setState({ saveStatus: 'Сохранено' });
  expect(presences).toHaveLength(length);
});

test('who follows somebody sees what he sees, until he does something himself and not only writes about it', () => {
  const { editor, session, others, press } = join();
  const timeline = { zoom: 4, scrollTop: 0, mode: 'layers' } as const;
  others.change({ following: 'boris' });
  // 60,000,000 ticks are 60 frames, which the editor has to show as second 2.
  session.onFollow({
    compositionId: 'inner',
    timeTick: 60_000_000,
    selectedLayerId: 'inner-b',
    panel: 'effects',
    timeline,
    preview: { x: 0, y: 0, zoom: 10 },
  });
  expect(editor.state).toMatchObject({ compositionId: 'inner', time: 2, selectedLayerId: 'inner-b', zoom: 4 });
  expect(editor.state).toMatchObject({ activePanel: 'effects', followView: timeline });
  // Stands for an element within the panel: `closest` finds something only when asked for the mark
  // "nothing".
  const comment = { closest: (place: string) => place.includes('nothing') || null } as unknown as Element;
  beginSessionAction(editor, comment);
  expect(editor.state.followView).toBe(timeline);
  // Pressing is enough to end the following, even when nothing is edited.
  press(() => {});
  expect(editor.state.followView).toBeNull();
});

// Compared by identity: after `stop` the state must keep the very same project object.
test('an editor that was left takes nothing more from the session', () => {
  const { editor, others, stop } = join();
  const { project } = editor.state;
  stop();
  others.edit(change('b', { x: 1 }));
  expect(editor.state.project).toBe(project);
});
