/*
 * Checks that effects given to several chosen layers together go on changing together when those
 * of one layer are edited. The tests start from the same three layers, act on layer a through the
 * editor's own methods, and then compare what a, b and c hold. Layer b has an effect of its own
 * and c is left out of the choice, which shows where the sharing has to stop.
 */
import { expect, test } from 'vitest';
import { createEffect, createLayer, createProject, type LayerEffect, setEffectKeyframe } from '#animation/document';
import type { Editor } from '../Editor';
import { createTestEditor } from '../testing/createTestEditor';

const project = createProject();
/**
 * One key of radius 8 at time 1: moved by 0.5 it has to end at 1.5.
 */
const blur = setEffectKeyframe(createEffect('blur'), 'radius', 1, 8);

/** Two layers that were given a blur with a key together. The second one has had a glow before, the third isn't chosen. */
function openTogether() {
  const layers = ['a', 'b', 'c'].map((id) => createLayer('star', project, { id }));
  layers[1] = { ...layers[1], effects: [createEffect('glow')] };
  const { editor } = createTestEditor({ ...project, layers });
  // All three layers are chosen while the blur is added, so c gets an equal one, too. Only the
  // later choice leaves c out, so its blur must stay the same although it is equal.
  editor.store.setState({ selectedLayerId: 'c', selectedLayerIds: ['a', 'b', 'c'] });
  editor.layers.addEffects('a', [blur]);
  editor.store.setState({ selectedLayerId: 'a', selectedLayerIds: ['a', 'b'] });
  return editor;
}

const blursOf = ({ state }: Editor) =>
  state.view.layers.map(({ effects = [] }) => effects.find(({ type }) => type === 'blur'));
const change = (editor: Editor, effects: readonly LayerEffect[]) => editor.layers.updateLayerEffects('a', effects);
const keyOf = ({ id, tracks }: LayerEffect) => ({
  layerId: 'a',
  effectId: id,
  parameter: 'radius',
  id: tracks.radius[0].id,
});

/**
 * The new key comes to lie at time 0, before the one at 1, with the same value.
 */
const twoKeys = { tracks: { radius: [0, 1].map((time) => expect.objectContaining({ time, value: 8 })) } };

test.each<[string, (editor: Editor) => void, object | undefined]>([
  ['switched off', (editor) => change(editor, [{ ...blur, enabled: false }]), { enabled: false }],
  ['removed', (editor) => change(editor, []), undefined],
  ['left without its key', ({ keys }) => keys.deleteKeys([keyOf(blur)]), { tracks: {} }],
  [
    'moved in time',
    ({ keys }) => keys.moveKeys([keyOf(blur)], 0.5, true),
    { tracks: { radius: [expect.objectContaining({ time: 1.5 })] } },
  ],
  ['keyed once more by a duplicate', ({ keys }) => keys.duplicateKeys([keyOf(blur)]), twoKeys],
  [
    'keyed once more by a pasted key',
    ({ keys }) =>
      keys.pasteEffectKey({ effect: 'blur', effectId: blur.id, parameter: 'radius', key: blur.tracks.radius[0] }),
    twoKeys,
  ],
])('an effect that was given to chosen layers together is %s on all of them', (_, act, after) => {
  const editor = openTogether();
  const before = blursOf(editor);
  act(editor);
  const [a, b, c] = blursOf(editor);
  for (const blur of [a, b]) after ? expect(blur).toMatchObject(after) : expect(blur).toBeUndefined();
  expect(c).toEqual(before[2]);
  expect(editor.state.view.layers[1].effects?.[0].type).toBe('glow');
  // One undo has to restore both layers, so the change of b must belong to the same edit as that
  // of a.
  editor.document.undoEdit();
  expect(blursOf(editor)).toEqual(before);
});

test.each<[string, (effects: readonly LayerEffect[]) => LayerEffect[], string]>([
  ['change places', ([first, second]) => [second, first], 'glow hue sepia blur'],
  ['are copied', ([first, second]) => [first, { ...first, id: 'copy' }, second], 'glow blur blur sepia hue'],
  ['go in part', ([, second]) => [second], 'glow sepia hue'],
])('effects that were given to chosen layers together %s on all of them, around what only one has', (_, act, after) => {
  const editor = openTogether();
  // Sepia goes to b alone and hue to both: a then holds blur and hue, b holds glow, blur, sepia
  // and hue. When a's two change places, b's shared ones swap around sepia, which gives glow, hue,
  // sepia, blur.
  editor.store.setState({ selectedLayerIds: ['b'] });
  editor.layers.addEffects('b', [createEffect('sepia')]);
  editor.store.setState({ selectedLayerIds: ['a', 'b'] });
  editor.layers.addEffects('a', [createEffect('hue')]);
  change(editor, act(editor.state.view.layers[0].effects ?? []));
  const [a, b] = editor.state.view.layers.map(({ effects = [] }) => effects);
  expect(b.map(({ type }) => type).join(' ')).toBe(after);
  // Copies must get ids of their own on each layer, so no id may occur twice across both.
  expect(new Set([...a, ...b].map(({ id }) => id)).size).toBe(a.length + b.length);
});

test('an effect that has become another one on one of the layers stays as it is', () => {
  const editor = openTogether();
  // With a alone chosen, switching its blur off leaves b's on. The two are no longer equal, so
  // removing a's blur later must not take b's away.
  editor.store.setState({ selectedLayerIds: null });
  change(editor, [{ ...blur, enabled: false }]);
  editor.store.setState({ selectedLayerIds: ['a', 'b'] });
  change(editor, []);
  expect(blursOf(editor).map((effect) => effect?.enabled)).toEqual([undefined, true, true]);
});
