/*
 * Checks how new values reach the layers of an editor, whether they are typed, given by the value
 * pad or previewed as a fill. A test creates its own editor, chooses layers through the store,
 * calls `editor.values` and reads the result from `editor.state.view`, so nothing is shared
 * between tests. Gestures go from "start" through "update" to "commit" and leave one step to undo
 * at most. Many tests therefore undo once and expect the former layers back, including what
 * changed along with the value.
 */
import { describe, expect, test } from 'vitest';
import { type AnimationProject, type Layer, propertyValueAt } from '#animation/document';
import type { LayerFill } from '#animation/timeline';
import type { AnimationEditorState } from '../AnimationEditorState';
import { changeLayer, changeLayers } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';

/** An editor in which one layer is selected; "a" has keys of x at 0 s and 1 s. */
function select(id: string, time = 0) {
  const test = createTestEditor(keyedProject());
  test.editor.playback.seekTime(time);
  test.editor.store.setState({ selectedLayerId: id });
  // Looked up at each call, so that it gives the layer after the latest edit; undefined where no
  // layer has the id.
  return { ...test, layer: () => test.editor.state.view.layers.find((layer) => layer.id === id) };
}

describe('a typed value', () => {
  // Without keys and without auto-key, the 5 holds at all times although the playhead is at 1 s,
  // and there is no key to select afterwards.
  test('changes a property without keys as a whole', () => {
    const { editor, layer } = select('b', 1);
    editor.values.setSelectedLayerValues({ x: 5 });
    expect(layer()).toMatchObject({ x: 5, tracks: {} });
    expect(editor.state.selectedKeys).toEqual([]);
  });

  // At 30 frames a second, 0.4 / 30 s is 0.4 of a frame away from the key at 0 s, which takes the
  // 7 and stays where it is. At 0.5 s no key is near, so a third one comes in between 0 and 100.
  test.each([
    ['less than half a frame from a key changes it', 0.4 / 30, [7, 100]],
    ['between two keys adds one', 0.5, [0, 7, 100]],
  ])('%s', (_, time, values) => {
    const { editor, layer } = select('a');
    editor.store.setState({ time });
    editor.values.setSelectedLayerValues({ x: 7 });
    expect(layer()?.tracks.x?.map(({ value }) => value)).toEqual(values);
    expect(editor.state.selectedKeys).toMatchObject([{ layerId: 'a', property: 'x' }]);
  });

  // Opacity holds 100 at most, so 150 is stored as 100. The property has no keys before; auto-key
  // makes the value one, at the playhead's 1 s.
  test('becomes a key of any property while auto-key is on', () => {
    const { editor, layer } = select('b', 1);
    editor.screen.toggleAutoKey();
    editor.values.setPropertyValueAtPlayhead('b', 'opacity', 150);
    expect(layer()?.tracks.opacity).toMatchObject([{ time: 1, value: 100, easing: 'linear' }]);
  });

  // An empty track counts like none: with a length of 0 the value changes at all times, and the
  // empty list stays in the layer.
  test('changes a property as a whole whose keys are all gone', () => {
    const emptied = { ...keyedProject().layers[1], tracks: { x: [] } };
    const { editor } = createTestEditor({ ...keyedProject(), layers: [emptied] });
    editor.store.setState({ selectedLayerId: emptied.id });
    editor.values.setSelectedLayerValues({ x: 5 });
    expect(editor.state.view.layers[0]).toEqual({ ...emptied, x: 5 });
  });

  // With proportions kept, a width going from 100 to 30 would take the height from 50 to 15, and a
  // stroke without a colour would get one together with its width. A `soleProperty` turns both
  // off.
  test.each([
    ['width', { width: 30, height: 50, stroke: 'none' }],
    ['strokeWidth', { width: 100, height: 50, strokeWidth: 30, stroke: 'none' }],
  ] as const)('changes nothing else where the %s alone is kept', (soleProperty, result) => {
    const shape = { ...keyedProject().layers[0], tracks: {}, width: 100, height: 50, strokeWidth: 0, stroke: 'none' };
    const { editor } = createTestEditor({ ...keyedProject(), layers: [shape] }, { soleProperty });
    editor.store.setState({ selectedLayerId: shape.id });
    editor.values.setSelectedLayerValues({ [soleProperty]: 30 });
    expect(editor.state.view.layers[0]).toEqual({ ...shape, ...result });
  });

  // The proportions are locked from the start: the height doubles from 50 to 100, so the width
  // goes from 100 to 200. Once the lock is off, the 30 is for the width alone.
  test('keeps the proportions while they are locked', () => {
    const { editor, layer } = select('b');
    editor.document.edit({
      label: 'Изменение слоя',
      change: changeLayer('b', (shape) => ({ ...shape, width: 100, height: 50 })),
    });
    editor.values.setSelectedLayerValues({ height: 100 });
    expect(layer()).toMatchObject({ width: 200, height: 100 });
    editor.screen.toggleAspectLock();
    editor.values.setSelectedLayerValues({ width: 30 });
    expect(layer()).toMatchObject({ width: 30, height: 100 });
  });

  // All rows start from 2 and -0.5. The other scale follows the change in size but not in sign:
  // going from 2 to 1 halves -0.5 to -0.25, while going from 2 to -2 leaves it. A 0 has no ratio
  // to go on from, so the next value is measured against the scales before it: 4 is twice 2, which
  // turns -0.5 into -1.
  test.each<[string, { scaleX?: number; scaleY?: number }[], [number, number]]>([
    ['grows the other one, too', [{ scaleX: 1 }], [1, -0.25]],
    ['mirrors one way only', [{ scaleX: -2 }], [-2, -0.5]],
    ['mirrors back one way only', [{ scaleY: 0.5 }], [2, 0.5]],
    ['can be 0 for a while', [{ scaleX: 0 }, { scaleX: 4 }], [4, -1]],
    ['can be 0 for a while, and come back by the other one', [{ scaleX: 0 }, { scaleY: -1 }], [4, -1]],
  ])('for a scale whose proportions are kept %s', (_, typed, scales) => {
    const { editor, layer } = select('b');
    const change = changeLayer('b', (shape) => ({ ...shape, scaleX: 2, scaleY: -0.5 }));
    editor.document.edit({ label: 'Изменение слоя', change });
    for (const values of typed) editor.values.setSelectedLayerValues(values);
    expect([layer()?.scaleX, layer()?.scaleY]).toEqual(scales);
  });

  // The other property has no keys, just a 5 at rest. It gets a copy of the key at 0 s that holds
  // this 5, and then its own key of 10 at 1 s. Without the copy it would change as a whole, and
  // the 10 would hold at 0 s, too, where the proportions would be lost.
  test.each([
    ['width', 'height'],
    ['scaleX', 'scaleY'],
  ] as const)('gives the %s and the %s the same keys where both change', (keyed, other) => {
    const { editor, layer } = select('b');
    editor.document.edit({
      label: 'Изменение слоя',
      change: changeLayer('b', (shape) => ({
        ...shape,
        [other]: 5,
        tracks: { [keyed]: [{ id: 'key', time: 0, value: 10, easing: 'ease-in' }] },
      })),
    });
    editor.playback.seekTime(1);
    editor.values.setSelectedLayerValues({ [keyed]: 20, [other]: 10 });
    const values = (property: typeof keyed | typeof other) =>
      layer()?.tracks[property]?.map(({ time, value, easing }) => [time, value, easing]);
    expect(values(keyed)?.map(([time, value]) => [time, value])).toEqual([
      [0, 10],
      [1, 20],
    ]);
    // Half the value at each key, 5 for 10 and 10 for 20, with the same times and easings.
    expect(values(other)).toEqual(values(keyed)?.map(([time, value, easing]) => [time, Number(value) / 2, easing]));
  });

  // The colour comes with the same edit as the width, so a single undo takes both back.
  test('for the width of a stroke without a colour makes it seen, and undoing it takes the colour away', () => {
    const { editor, layer } = select('b');
    const plain = { stroke: 'none', strokeWidth: 0 };
    editor.document.edit({ label: 'Изменение слоя', change: changeLayer('b', (shape) => ({ ...shape, ...plain })) });
    editor.values.setSelectedLayerValues({ strokeWidth: 6 });
    expect(layer()).toMatchObject({ stroke: '#1b2335', strokeWidth: 6 });
    editor.document.undoEdit();
    expect(layer()).toMatchObject(plain);
    // The value pad goes through all its phases here, and still there is one step to undo, with
    // the colour in it.
    for (const phase of ['start', 'update', 'commit'] as const)
      editor.values.adjustLayerValues('b', { strokeWidth: 4 }, phase);
    expect(layer()).toMatchObject({ stroke: '#1b2335', strokeWidth: 4 });
    editor.document.undoEdit();
    expect(layer()).toMatchObject(plain);
  });

  // Otherwise a new opacity changes the ready motion as a whole. In the first two rows somebody
  // has asked for a key, by auto-key or by choosing the one at 0 s. In the third the motion shows
  // 0 at the playhead, and no factor makes 50 of that.
  test.each<[string, number, Partial<AnimationEditorState>]>([
    ['and behind it while every value becomes a key', 1.5, { autoKey: true }],
    [
      'while its key there is chosen',
      0,
      { selectedKeys: [{ layerId: 'b', property: 'opacity', id: 'b_p_fade-in_opacity_0' }] },
    ],
    ['where an entrance hides it so far', 0, {}],
  ])('for a ready motion stays at its moment %s', (_, time, chosen) => {
    const { editor, layer } = select('b');
    editor.layers.applyMotionPresetToLayer('fade-in', {});
    editor.playback.seekTime(time);
    editor.store.setState(chosen);
    editor.values.setSelectedLayerValues({ opacity: 50 });
    const values = layer()?.tracks.opacity?.map(({ value }) => value);
    // The motion starts with the values 0, 100 and 100. At 1.5 s a key of 50 is added, and the
    // last one goes down to 50 since the motion behind goes on from there. At 0 s the first key
    // takes the 50 and the others stay.
    expect(values).toEqual(time ? [0, 100, 50, 50] : [50, 100, 100]);
  });

  test('for a ready motion can be 0 for a while', () => {
    const { editor, layer } = select('b');
    editor.layers.applyMotionPresetToLayer('fade-in', {});
    editor.playback.seekTime(1.5);
    const shownAt = (time: number) => propertyValueAt(layer() as Layer, 'opacity', time);
    // Read before the edits, at moments before, at and after the playhead.
    const before = [0, 0.3, 1.5, 2].map(shownAt);
    editor.values.setSelectedLayerValues({ opacity: 0 });
    for (const time of [0, 0.3, 1.5, 2]) expect(shownAt(time)).toBeCloseTo(0);
    // A motion that is 0 throughout has lost its shape, so the 100 has to count from the motion as
    // it was before the 0.
    editor.values.setSelectedLayerValues({ opacity: 100 });
    for (const [k, time] of [0, 0.3, 1.5, 2].entries()) expect(shownAt(time)).toBeCloseTo(before[k]);
  });

  test('counts from what was there before the numbers that arrow keys ran through, and from all that was meant otherwise', () => {
    const { editor, layer } = select('b');
    editor.layers.applyMotionPresetToLayer('fade-in', {});
    editor.playback.seekTime(0);
    const opacities = () => layer()?.tracks.opacity?.map(({ value }) => value);
    // At 0 s the entrance still hides the layer, so each number goes into the first key. The 0 at
    // the end leaves the keys as the motion had them.
    for (const opacity of [1, 2, 3, 0]) editor.values.setSelectedLayerValues({ opacity });
    expect(opacities()).toEqual([0, 100, 100]);
    editor.playback.seekTime(1.5);
    editor.values.setSelectedLayerValues({ opacity: 50 });
    editor.screen.toggleAutoKey();
    editor.values.setSelectedLayerValues({ opacity: 20 });
    // The 50 has halved the whole motion to 0, 50, 50. With auto-key on, a number means something
    // else, so the 20 counts from these values and not from 0, 100, 100: the second key stays at
    // 50, and the last one follows the new key to 20.
    expect(opacities()).toEqual([0, 50, 20, 20]);
    editor.screen.toggleAutoKey();
    editor.values.setSelectedLayerValues({ scaleX: 2 });
    // While locked, the 2 has gone to both scales. Unlocking also changes what a number means, so
    // the 3 goes on from there and `scaleY` keeps its 2.
    editor.screen.toggleAspectLock();
    editor.values.setSelectedLayerValues({ scaleX: 3 });
    expect(layer()).toMatchObject({ scaleX: 3, scaleY: 2 });
  });

  test('leaves a locked layer alone', () => {
    const { editor } = select('b');
    editor.layers.toggleSelectionLock();
    // Taken after the lock, which is a change of the project itself. The `toBe` below asks for the
    // same object, so even an edit with an equal result would fail.
    const { project } = editor.state;
    editor.values.setSelectedLayerValues({ x: 5 });
    editor.values.setPropertyValueAtPlayhead('b', 'x', 5);
    expect(editor.values.adjustLayerValues('b', {}, 'start')).toBeUndefined();
    expect(editor.state.project).toBe(project);
  });
});

// The rotations are values to arrive at, not amounts to add up: 10, 20 and 0 end at 0, where the
// pad began, and so there is nothing to undo.
test('the value pad counts every step from where it began, and an edit that comes back is none', () => {
  const { editor, layer } = select('b');
  expect(editor.values.adjustLayerValues('b', {}, 'start')).toMatchObject({ rotation: 0 });
  for (const rotation of [10, 20, 0]) editor.values.adjustLayerValues('b', { rotation }, 'update');
  editor.values.adjustLayerValues('b', { rotation: 0 }, 'commit');
  expect(layer()?.rotation).toBe(0);
  expect(editor.state.canUndo).toBe(false);
});

// Another edit comes in between two steps of the open gesture. The next step puts its width on the
// layer as it is by then, so the #111111 from the start doesn't replace #222222.
test('the value pad leaves alone the colour that a stroke gets while it changes the width', () => {
  const { editor, layer } = select('b');
  const paint = (stroke: string) =>
    editor.document.edit({ label: 'Изменение слоя', change: changeLayer('b', (shape) => ({ ...shape, stroke })) });
  paint('#111111');
  editor.values.adjustLayerValues('b', {}, 'start');
  editor.values.adjustLayerValues('b', { strokeWidth: 4 }, 'update');
  paint('#222222');
  editor.values.adjustLayerValues('b', { strokeWidth: 5 }, 'commit');
  expect(layer()).toMatchObject({ stroke: '#222222', strokeWidth: 5 });
});

// The property that is shown comes last among the selected keys. In the last row no key is
// selected.
test.each<['x' | 'y', { x: number; y: number }, selected: ('x' | 'y')[]]>([
  ['x', { x: 40, y: 50 }, ['y', 'x']],
  ['y', { x: 40, y: 50 }, ['x', 'y']],
  ['x', { x: 256, y: 50 }, []],
])(
  'the keys that the value pad writes are the selected ones, and the timeline goes on showing %s',
  (shown, to, selected) => {
    const { editor, layer } = select('b');
    editor.keys.toggleKeyAtPlayhead('b', 'x');
    editor.playback.seekTime(1);
    for (const phase of ['start', 'update', 'commit'] as const) editor.values.adjustLayerValues('b', to, phase, shown);
    // Index 1 is the key at 1 s. `y` has one there as well, though `x` alone was given a key at 0
    // s: when both change, `y` gets keys at the same times.
    const keys = selected.map((property) => ({ layerId: 'b', property, id: layer()?.tracks[property]?.[1].id }));
    expect(editor.state.selectedKeys).toEqual(keys);
  },
);

test('a fill preview that was painted over meanwhile doesn’t bring the old colour back', () => {
  const { editor, layer } = select('b');
  editor.values.previewFillChange('b', { id: 'edit', phase: 'start' });
  editor.values.previewFillChange('b', { id: 'edit', phase: 'update', patch: { fill: '#111111' } });
  editor.document.edit({
    label: 'Изменение слоя',
    change: changeLayer('b', (shape) => ({ ...shape, fill: '#222222' })),
  });
  // The edit before this one isn't part of the preview and has ended its gesture, so #333333 isn't
  // written either.
  editor.values.previewFillChange('b', { id: 'edit', phase: 'update', patch: { fill: '#333333' } });
  expect(layer()?.fill).toBe('#222222');
  expect(editor.document.isGestureOpen()).toBe(false);
});

test('opacity and the width of strokes are for all chosen layers, a place for the named one alone', () => {
  const { editor } = select('b');
  // With a width of 0 and no keys, `c` counts as having no stroke. Since the named layer `b` has
  // one, a new width passes `c` by.
  const strokes: Record<string, number> = { a: 2, b: 4, c: 0 };
  const change = (view: AnimationProject) => ({
    ...view,
    layers: view.layers.map((layer) => ({ ...layer, tracks: {}, x: 1, opacity: 1, strokeWidth: strokes[layer.id] })),
  });
  editor.document.edit({ label: 'Изменение слоя', change });
  const before = editor.state.view.layers;
  editor.store.setState({ selectedLayerIds: ['a', 'b', 'c'] });
  // Each value is undone at once, so the calls all start from the same layers, and one undo has to
  // cover every layer that was changed.
  const set = (property: 'opacity' | 'strokeWidth' | 'x', value: number) => {
    editor.values.setSelectedLayerValues({ [property]: value });
    const shown = editor.state.view.layers.map((layer) => layer[property]);
    editor.document.undoEdit();
    expect(editor.state.view.layers).toEqual(before);
    return shown;
  };
  expect(set('opacity', 0.5)).toEqual([0.5, 0.5, 0.5]);
  expect(set('strokeWidth', 6)).toEqual([6, 6, 0]);
  expect(set('x', 9)).toEqual([1, 9, 1]);
  // Whoever types into the row of another layer goes on with that one.
  editor.store.setState({ selectedLayerIds: ['a', 'c'], selectedLayerId: 'b' });
  // `b` isn't among the chosen layers here, so the value is for `b` alone.
  expect(set('opacity', 0.5)).toEqual([1, 0.5, 1]);
});

test('a colour for several chosen layers paints all of them, as one step', () => {
  const { editor } = select('b');
  editor.store.setState({ selectedLayerIds: ['a', 'b'] });
  const fills = () => editor.state.view.layers.map(({ id, fill }) => [id, fill]);
  const before = fills();
  const step = (phase: 'start' | 'commit') => editor.values.previewFillChange('b', { id: 'edit', phase });
  // A gesture without an update leaves no step behind, even when it is committed.
  step('start');
  step('commit');
  expect([fills(), editor.state.canUndo]).toEqual([before, false]);
  step('start');
  editor.values.previewFillChange('b', { id: 'edit', phase: 'update', patch: { fill: '#123456' } });
  step('commit');
  expect(fills()).toEqual(before.map(([id, fill]) => [id, id === 'a' || id === 'b' ? '#123456' : fill]));
  editor.document.undoEdit();
  expect([fills(), editor.state.canUndo]).toEqual([before, false]);
});

// `own` is the fill of `a`, and `expected` is what becomes of it while `b` goes from `edited` to
// `next`. The last two of eight hex digits are the opacity: #ff0000 and #ff000080 differ in
// nothing else, so #00ff0055 keeps its green and gets the 80.
test.each<[string, LayerFill, LayerFill, string, string]>([
  ['another opacity leaves each its colour', { fill: '#ff0000' }, { fill: '#ff000080' }, '#00ff0055', '#00ff0080'],
  ['another colour leaves each its opacity', { fill: '#ff0000' }, { fill: '#0000ff' }, '#00ff0055', '#0000ff55'],
  ['both go to all', { fill: '#ff0000' }, { fill: '#0000ff80' }, '#00ff0055', '#0000ff80'],
  ['a layer without a fill gets none', { fill: '#ff0000' }, { fill: '#0000ff' }, 'none', 'none'],
  ['a gradient that is shaped stays with its layer', gradient('#ff0000'), gradient('#0000ff'), '#00ff00', '#00ff00'],
])('with several layers chosen, %s', (_, edited, next, own, expected) => {
  const { editor } = select('b');
  const fills: Record<string, LayerFill> = { a: { fill: own }, b: edited };
  editor.document.edit({
    label: 'Изменение слоя',
    // `c` has no entry in `fills`; spreading undefined adds nothing to it.
    change: (view) => ({ ...view, layers: view.layers.map((layer) => ({ ...layer, ...fills[layer.id] })) }),
  });
  const before = editor.state.view.layers;
  editor.store.setState({ selectedLayerIds: ['a', 'b'] });
  editor.values.previewFillChange('b', { id: 'edit', phase: 'start' });
  editor.values.previewFillChange('b', { id: 'edit', phase: 'update', patch: next });
  editor.values.previewFillChange('b', { id: 'edit', phase: 'commit' });
  const [a, b] = editor.state.view.layers;
  expect([a.fill, a.fillGradient]).toEqual([expected, undefined]);
  expect([b.fill, b.fillGradient]).toEqual([next.fill, next.fillGradient]);
  editor.document.undoEdit();
  expect(editor.state.view.layers).toEqual(before);
});

test('several layers keep their own colours in a fill of another type, and have their former fills back with the former type', () => {
  const { editor } = select('b');
  const fills: Record<string, LayerFill> = { a: gradient('#00ff00'), b: gradient('#0000ff'), c: { fill: '#123456' } };
  editor.document.edit({
    label: 'Изменение слоя',
    change: (view) => ({ ...view, layers: view.layers.map((layer) => ({ ...layer, ...fills[layer.id] })) }),
  });
  editor.store.setState({ selectedLayerIds: ['a', 'c', 'b'] });
  // Each choice is a whole gesture, so the former fills have to be remembered beyond a commit.
  const choose = (patch: LayerFill) => {
    editor.values.previewFillChange('b', { id: 'edit', phase: 'start' });
    editor.values.previewFillChange('b', { id: 'edit', phase: 'update', patch });
    editor.values.previewFillChange('b', { id: 'edit', phase: 'commit' });
    return editor.state.view.layers.map(({ fill, fillGradient }) => [fill, fillGradient?.stops[0].color]);
  };
  // In the order of the view, not of the choice. The colours of `a` and `b` are those of their
  // first stops, since `gradient` gives both the same #ff0000 as `fill`.
  const solid = [
    ['#00ff00', undefined],
    ['#0000ff', undefined],
    ['#123456', undefined],
  ];
  expect(choose({ fill: '#0000ff' })).toEqual(solid);
  expect(choose({ fill: 'none' })).toEqual(solid.map(() => ['none', undefined]));
  expect(choose({ fill: '#0000ff' })).toEqual(solid);
  choose(fills.b);
  const [a, b, c] = editor.state.view.layers;
  expect([a.fillGradient, b.fillGradient]).toEqual([fills.a.fillGradient, fills.b.fillGradient]);
  // `c` had no gradient to return to, so it gets one that begins with its own colour; `{}` accepts
  // any second stop.
  expect(c).toMatchObject({ fill: '#123456', fillGradient: { type: 'linear', stops: [{ color: '#123456' }, {}] } });
});

test('layers with the same gradient are coloured together, also when they differ in size', () => {
  const { editor } = select('b');
  // The shift is a third of each width, -100.1 and about -23.33. Such thirds are rounded, so the
  // two gradients may be alike only nearly once their sizes are taken out.
  const fills: Record<string, LayerFill> = { a: gradient('#ff0000', 300.3), b: gradient('#ff0000', 70) };
  const change = changeLayers(editor.state.view.layers, (layer) => ({ ...layer, ...fills[layer.id] }));
  editor.document.edit({ label: 'Изменение слоя', change });
  editor.store.setState({ selectedLayerIds: ['a', 'b'] });
  const colors = () => editor.state.view.layers.map(({ fillGradient }) => fillGradient?.stops[0].color);
  editor.values.previewFillChange('b', { id: 'edit', phase: 'start' });
  editor.values.previewFillChange('b', { id: 'edit', phase: 'update', patch: gradient('#0000ff', 70) });
  editor.values.previewFillChange('b', { id: 'edit', phase: 'commit' });
  expect(colors()).toEqual(['#0000ff', '#0000ff', undefined]);
  editor.document.undoEdit();
  expect(colors()).toEqual(['#ff0000', '#ff0000', undefined]);
});

function gradient(color: string, width = 1): LayerFill {
  // The index serves as the offset: the given colour is at 0, white at 1.
  const stops = [color, '#ffffff'].map((stop, offset) => ({ offset, color: stop, opacity: 1 }));
  const place = { coordinates: [0, 0, 1, 0], matrix: [width, 0, 0, 1, -width / 3, 0], width, height: 1 };
  return { fill: '#ff0000', fillGradient: { type: 'linear', ...place, spread: 'pad', stops } };
}
