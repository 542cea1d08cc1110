/*
 * Runs editor commands on a small project with keys and compares the resulting layers, keys and
 * selection. Nudging, keying the pose and the rules for adding commands are called directly, while
 * the commands for keys are looked up by id in the list, as a palette would do. Several checks
 * compare by identity, since a command that has nothing to do must leave the very same project.
 */
import { expect, test } from 'vitest';
import { createEffect, type Keyframe, layerOutline, layerPointToParent } from '#animation/document';
import { changeLayer } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { keyTransformAtPlayhead } from './keyTransformAtPlayhead';
import { nudgeSelection } from './nudgeSelection';
import { selectAllLayers } from './selectAllLayers';

/**
 * With Shift held, one press moves by 10, which is the step in the numbers below.
 */
const arrowLeft = {
  code: 'ArrowLeft',
  key: 'ArrowLeft',
  metaKey: false,
  ctrlKey: false,
  altKey: false,
  shiftKey: true,
};

test('all layers that can be dragged move by one step, in their keys where they have some', () => {
  const { editor } = createTestEditor(keyedProject());
  editor.document.edit({ label: 'Изменение слоя', change: changeLayer('c', (layer) => ({ ...layer, locked: true })) });
  editor.playback.seekTime(0.5);
  selectAllLayers(editor);
  expect(editor.state).toMatchObject({ selectedLayerIds: ['a', 'b'], selectedLayerId: 'b' });
  const [, b, c] = editor.state.view.layers;
  nudgeSelection(editor, arrowLeft);
  const [movedA, movedB, movedC] = editor.state.view.layers;
  // Layer a's x runs from 0 at 0 s to 100 at 1 s, so it is 50 at 0.5 s. Ten less gives a new key
  // of 40 there, and the outer keys stay.
  expect(movedA.tracks.x?.map(({ time, value }) => [time, value])).toEqual([
    [0, 0],
    [0.5, 40],
    [1, 100],
  ]);
  // Layer b has no keys for x, so its plain field moves. The locked c has to be the same object as
  // before.
  expect([movedB.x, movedC]).toEqual([b.x - 10, c]);
  editor.document.undoEdit();
  expect(editor.state.view.layers[1]).toBe(b);
});

test('arrows move the chosen point of a turned shape alone, and all of the shape once its points are left', () => {
  const { editor } = createTestEditor(keyedProject());
  // Turned and stretched, the layer's own axes no longer match those of its parent, so a step
  // taken in the layer's own units would show up as a wrong distance.
  const turned = { rotation: 30, scaleX: 2 };
  editor.document.edit({ label: 'Изменение слоя', change: changeLayer('b', (layer) => ({ ...layer, ...turned })) });
  editor.store.setState({ selectedLayerId: 'b' });
  editor.canvas.editLayerPoints();
  // Measures the points in the parent's space, where an arrow's step has to be 10 to the left
  // whatever the layer's rotation and scale.
  const corners = () => {
    const layer = editor.state.view.layers[1];
    return layerOutline(layer).v.map((point) => layerPointToParent(layer, point));
  };
  // Reads `before` only when called, which is why that can be declared after it. Rounding removes
  // the small errors of turning a step into the layer's space and back.
  const moved = () => corners().map(([x, y], k) => [x - before[k][0], y - before[k][1]].map(Math.round));
  const before = corners();
  editor.store.setState({ selectedPointIndex: 1 });
  nudgeSelection(editor, arrowLeft);
  const others = before.slice(2).map(() => [0, 0]);
  expect(moved()).toEqual([[0, 0], [-10, 0], ...others]);
  editor.canvas.leaveDrawing();
  expect(editor.state.selectedPointIndex).toBe(null);
  nudgeSelection(editor, arrowLeft);
  // Counted from the start: the chosen point has moved twice, by 10 alone and by 10 with the
  // shape, and the others once.
  expect(moved()).toEqual([[-10, 0], [-20, 0], ...others.map(() => [-10, 0])]);
});

test('one key for each part of the pose, where playback was stopped for it', () => {
  const { editor } = createTestEditor(keyedProject());
  editor.store.setState({ selectedLayerId: 'a', time: 0.5, playing: true });
  keyTransformAtPlayhead(editor);
  expect(editor.state.playing).toBe(false);
  const { tracks } = editor.state.view.layers[0];
  expect(Object.keys(tracks).sort()).toEqual(['opacity', 'rotation', 'scaleX', 'scaleY', 'x', 'y']);
  // The new key lies between the two old ones and holds the value already shown there, 50, so the
  // motion does not change.
  expect(tracks.x?.[1]).toMatchObject({ time: 0.5, value: 50 });
});

test('a frame that has its keys gets no second ones, also where another frame rate has left them beside it', () => {
  const { editor } = createTestEditor(keyedProject());
  // At 24 fps this key lies at 23 / 30 * 24 = 18.4 frames. It is nearest to frame 18, so keying
  // that frame later must find it and add nothing.
  editor.store.setState({ selectedLayerId: 'a', time: 23 / 30 });
  keyTransformAtPlayhead(editor);
  editor.document.edit({ label: 'Изменение композиции', change: (view) => ({ ...view, fps: 24 }) });
  const { project } = editor.state;
  editor.playback.seekTime(18 / 24);
  keyTransformAtPlayhead(editor);
  expect(editor.state.project).toBe(project);
});

test('commands join and leave an editor, and take no keys that others have', () => {
  const { commands } = createTestEditor().editor;
  // The key's sign is Cyrillic, as on a Russian layout, while its place is that of Q. The command
  // is found by the place.
  const press = { code: 'KeyQ', key: 'й', metaKey: false, ctrlKey: false, altKey: false, shiftKey: false };
  const row = (shortcut: string) => ({ id: 'own', label: 'Own', keywords: '', shortcut, run() {} });
  const remove = commands.add('Вид', [row('Q')]);
  expect(commands.forKey(press)?.id).toBe('own');
  expect(commands.list().some(({ id }) => id === 'own')).toBe(true);
  // Q was taken a moment ago by the added row, and the others by commands that the editor already
  // has.
  for (const taken of ['Q', 'K', 'Mod+Z', 'Mod+Shift+=']) expect(() => commands.add('Вид', [row(taken)])).toThrow();
  // Two rows that come in one call must not share a key with each other either.
  expect(() => commands.add('Вид', [row('W'), row('W')])).toThrow();
  remove();
  expect(commands.forKey(press)).toBeUndefined();
  expect(commands.list().some(({ id }) => id === 'own')).toBe(false);
});

// In the expected lists a bare number is the frame of a linear key, and a pair is a frame with its
// other easing. A duplicate of the key at 10 lands one frame later, at 11.
test.each<[string, string[], unknown[]]>([
  ['delete', ['delete'], [0, 20]],
  ['duplicate', ['duplicate'], [0, 10, 11, 20]],
  ['ease', ['easy-ease'], [0, [10, 'ease-in-out'], 20]],
  ['hold', ['toggle-hold'], [0, [10, 'hold'], 20]],
  ['go on to the next one of', ['jump-next-key', 'delete'], [0, 10]],
  ['ease and undo, then delete', ['easy-ease', 'undo', 'delete'], [0, 20]],
])('while the key of an effect is chosen, commands %s that key, and leave its layer alone', (_, ids, expected) => {
  const project = keyedProject();
  const radius = [0, 10, 20].map(
    (frame): Keyframe => ({ id: `${frame}`, time: frame / 30, value: 5, easing: 'linear' }),
  );
  const blur = { ...createEffect('blur'), id: 'blur', tracks: { radius } };
  const [a, ...others] = project.layers;
  const { editor } = createTestEditor({ ...project, layers: [{ ...a, effects: [blur] }, ...others] });
  // Names the middle key of the effect. After "jump-next-key" the key at 20 is the chosen one, so
  // deleting leaves 0 and 10; after an undo the key at 10 is still chosen and goes.
  const selectedKeys = [{ layerId: 'a', effectId: 'blur', parameter: 'radius', id: '10' }];
  editor.store.setState({ selectedLayerId: 'a', time: 10 / 30, selectedKeys });
  for (const id of ids) {
    // The list is fetched again for each command, so that `disabled` tells of the state which the
    // command before it has left.
    const command = editor.commands.list().find((each) => each.id === id);
    expect(command?.disabled).not.toBe(true);
    command?.run();
  }
  const { layers } = editor.state.view;
  // The layer is selected as well and has keys of its own, which a command must not touch while an
  // effect's key is chosen.
  expect(layers.map(({ tracks }) => tracks)).toEqual(project.layers.map(({ tracks }) => tracks));
  const keys = layers[0].effects?.[0].tracks.radius.map(({ time, easing }) => {
    const frame = Math.round(time * 30);
    return easing === 'linear' ? frame : [frame, easing];
  });
  expect(keys).toEqual(expected);
});
