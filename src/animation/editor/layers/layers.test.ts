/*
 * Runs the commands for layers on small projects and checks the state and the notices they leave.
 * Most tests open an editor with some layers selected and the playhead set, act through the
 * editor's layers or document, and read the view again. Many then undo once, to show that a
 * command on several layers is a single step. The subjects are copying, grouping, time, order,
 * effects and ready motions; those about time mostly count on a film of 3 s at 30 frames per
 * second.
 */
import { describe, expect, test } from 'vitest';
import {
  type AnimationProject,
  type Composition,
  createComposition,
  createCompositionInstanceLayer,
  createEffect,
  createLayer,
  createProject,
  duplicateProject,
  groupId,
  isLayerActiveAt,
  type Layer,
  mergeClipboardProject,
  namedCompositions,
} from '#animation/document';
import { createTestSession } from '../collaboration/testing/createTestSession';
import { keyTransformAtPlayhead } from '../commands/keyTransformAtPlayhead';
import { applyCompositionSettings } from '../compositions/applyCompositionSettings';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { effectsOwner } from '../screen/effects/effectsOwner';
import { timelineCallbacks } from '../screen/timeline/timelineCallbacks';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { checkEditor } from '../testing/walk/checkEditor';
import { withNewStart } from './withNewStart';

/**
 * Layers are picked one by one, and with more than one id each is added to those before it. The
 * order matters, because the last one leads the selection. `ids` is a function so that it reads
 * the order after the edits, not that at the start.
 */
function open(selectedLayerIds: string[], time = 0, services: Parameters<typeof createTestEditor>[1] = {}) {
  const test = createTestEditor(keyedProject(), services);
  test.editor.playback.seekTime(time);
  for (const id of selectedLayerIds) test.editor.layers.selectLayer(id, selectedLayerIds.length > 1);
  return { ...test, ids: () => test.editor.state.view.layers.map(({ id }) => id) };
}

test('a copy lies on top, 16 pixels on, with its keys', () => {
  const { editor, ids } = open(['a']);
  editor.layers.duplicateSelectedLayer();
  // The stack runs from bottom to top, so the copy is the fourth entry. Its y goes from 256 to
  // 272, and the keys of x from 0 and 100 to 16 and 116: a value that has keys is moved by way of
  // them.
  const copy = editor.state.view.layers[3];
  expect(ids()).toEqual(['a', 'b', 'c', copy.id]);
  expect(copy).toMatchObject({ name: 'a copy', y: 272, tracks: { x: [{ value: 16 }, { value: 116 }] } });
  expect(editor.state.selectedLayerId).toBe(copy.id);
});

test('what is deleted in a copied group stays in the first one, also deep inside', () => {
  const { editor } = open(['a', 'b']);
  editor.layers.groupSelectedLayers();
  // Grouping does nothing without `selectedLayerIds`, so the lone group is put there by hand. The
  // second call then wraps it, which makes a group within a group.
  editor.store.setState({ selectedLayerIds: [editor.state.view.layers[0].id] });
  editor.layers.groupSelectedLayers();
  const [first] = editor.state.view.layers;
  editor.layers.duplicateSelectedLayer();
  const before = editor.state.project;
  const copy = editor.state.view.layers.at(-1);
  expect(copy?.name).toBe(`${first?.name} copy`);
  editor.document.openComposition(copy?.compositionId ?? null);
  // The copy was opened first, and this goes one level deeper, into the inner group of the copy.
  // That is where a shared composition would do harm.
  editor.document.openComposition(editor.state.view.layers[0].compositionId ?? null);
  editor.layers.deleteSelectedLayers();
  // Compositions are compared by identity: an edit has to keep the objects it doesn't touch, so
  // that only the one that is open counts as changed.
  const changed = editor.state.project.compositions?.filter((each) => !before.compositions?.includes(each));
  expect(changed?.map(({ id }) => id)).toEqual([editor.state.compositionId]);
  expect(editor.state.view.layers).toHaveLength(1);
  const scenes = editor.state.project.compositions?.filter(({ layers }) => layers.some(({ id }) => id === 'a'));
  expect(scenes).toMatchObject([{ layers: [{ id: 'a' }, { id: 'b' }] }]);
});

test.each<[string, (editor: Editor) => void, said: string[]]>([
  [
    'a group that has got a name',
    ({ document }) => {
      // With a name that was given to it, a composition is something to be shown in several
      // places, so the copy is to show the same one, without a notice.
      const change = (view: AnimationProject) => ({
        ...view,
        compositions: (view.compositions ?? []).map((each) => ({ ...each, name: 'Логотип' })),
      });
      document.edit({ label: 'Изменение композиции', change });
    },
    [],
  ],
  [
    'a group in a project without room for another one',
    ({ document }) => {
      // The 195 stars, `c`, the group and the two layers in it make 199. A copy that shows the
      // same group adds one layer, while one with a group of its own would add three.
      const more = Array.from({ length: 195 }, (_, k) => createLayer('star', keyedProject(), { id: `star ${k}` }));
      const change = (view: AnimationProject) => ({ ...view, layers: [...more, ...view.layers] });
      document.edit({ label: 'Добавление слоя', change });
    },
    ['Для ещё одной группы нет места: копия показывает ту же. Изменения внутри видны в обеих.'],
  ],
])('%s is shown by its copy, too', (_, change, said) => {
  const { editor, notices } = open(['a', 'b']);
  // The project comes with a composition of its own. Without it, the count of 1 at the end can
  // only mean that both layers show the same group.
  editor.document.edit({ label: 'Удаление', change: (view) => ({ ...view, compositions: [] }) });
  editor.layers.groupSelectedLayers();
  change(editor);
  editor.layers.duplicateSelectedLayer();
  const [group, copy] = editor.state.view.layers.filter(({ compositionId }) => compositionId);
  expect([notices, editor.state.project.compositions?.length]).toEqual([said, 1]);
  expect(copy).toMatchObject({ compositionId: group.compositionId });
});

test('groups that were copied and deleted again leave room for other layers and effects', () => {
  const { editor, notices } = open([]);
  const { view } = editor.state;
  const star = (k: number) => createLayer('star', view, { id: `star ${k}`, effects: [createEffect('blur')] });
  const layers = Array.from({ length: 60 }, (_, k) => star(k));
  editor.document.edit({ label: 'Импорт', change: () => ({ ...view, layers, compositions: [] }) });
  editor.store.setState({ selectedLayerIds: layers.map(({ id }) => id) });
  editor.layers.groupSelectedLayers();
  const group = editor.state.selectedLayerId ?? '';
  // Each round adds a copy with 60 layers and 60 effects and deletes it again; the copy is what is
  // selected after copying. Were they left behind, four rounds would add 240 of each.
  for (let k = 0; k < 4; k++) {
    editor.layers.selectLayer(group);
    editor.layers.duplicateSelectedLayer();
    expect(editor.state.view.layers[1].compositionId).not.toBe(editor.state.view.layers[0].compositionId);
    editor.layers.deleteSelectedLayers();
  }
  for (let k = 0; k < 30; k++) {
    editor.layers.addShapeLayer('star');
    editor.layers.addEffectToSelectedLayer('blur');
  }
  // No notice means that nothing was refused: 30 new stars lie above the one group, which makes 31
  // layers.
  expect([notices, editor.state.view.layers.length]).toEqual([[], 31]);
});

test('layers with others between them become a group on the place of the upper one', () => {
  const { editor, notices } = open(['a', 'c']);
  editor.layers.groupSelectedLayers();
  const { layers, compositions } = editor.state.project;
  expect(layers).toMatchObject([{ id: 'b' }, { compositionId: compositions?.[1].id }]);
  expect(compositions?.[1]).toMatchObject({ name: 'Группа 1', layers: [{ id: 'a' }, { id: 'c' }] });
  expect(notices).toHaveLength(1);
  expect(editor.state.selectedLayerId).toBe(layers[1].id);
  // It stands where it stood, and turns around what it shows.
  const { x, anchorX, width } = layers[1];
  // `x - anchorX` is the middle of the group's canvas, and half its width less is the left edge.
  // With the place of `c` inside added, this gives where `c` is seen, and that must still be 256.
  expect(x - anchorX - width / 2 + (compositions?.[1].layers[1].x ?? 0)).toBe(256);
  expect(anchorX).not.toBe(0);
  editor.document.undoEdit();
  expect(editor.state.project).toMatchObject({ layers: keyedProject().layers.map(({ id }) => ({ id })) });
  // Nothing is left to undo after one step, so making the composition, moving the layers and
  // selecting the group were a single edit.
  expect(editor.state.canUndo).toBe(false);
});

test.each<[string, Partial<Layer>]>([
  ['a scene that begins later', { inPoint: 1 }],
  [
    'a title that fades in',
    { tracks: { opacity: [0, 100].map((value) => ({ id: `${value}`, time: value / 100, value, easing: 'linear' })) } },
  ],
])('%s turns around its own middle once it is a group', (_, fields) => {
  // The playhead is at 0, where neither case shows anything: the scene begins at 1 s, and the
  // title has an opacity of 0 there. The middle must be found all the same, at 100 and 400, where
  // both layers were put.
  const { editor } = open(['b', 'c']);
  const put = (layer: Layer) => ({ ...layer, x: 100, y: 400, ...fields });
  const change = (view: AnimationProject) => ({ ...view, layers: view.layers.map(put) });
  editor.document.edit({ label: 'Изменение слоя', change });
  editor.layers.groupSelectedLayers();
  expect(editor.state.view.layers[1]).toMatchObject({ x: 100, y: 400 });
});

test('a group whose scene begins later is seen once somebody turns to its effects', () => {
  const { editor } = open(['b', 'c']);
  const put = (layer: Layer) => ({ ...layer, inPoint: 1 });
  const change = (view: AnimationProject) => ({ ...view, layers: view.layers.map(put) });
  editor.document.edit({ label: 'Изменение слоя', change });
  editor.layers.groupSelectedLayers();
  // At 0 s the group shows nothing, as all in it begins at 1 s. Selecting it by way of the effects
  // has to take the playhead to that moment.
  effectsOwner(editor).onSelectLayer(editor.state.view.layers[1].id);
  expect(editor.state.time).toBe(1);
});

test('a group bears the new name of its layer, and still makes room for others once nothing shows it', () => {
  const { editor, notices } = open(['a', 'b']);
  editor.layers.groupSelectedLayers();
  const { project, selectedLayerId } = editor.state;
  const rename = (name: string) => {
    const change = changeLayer(selectedLayerId ?? '', (layer) => ({ ...layer, name }));
    editor.document.edit({ label: 'Название слоя', change });
  };
  // The group's composition is the last one in the list, as it was added after the one the project
  // came with.
  const groupName = () => namedCompositions(editor.state.project).at(-1)?.name;
  rename('Герой');
  expect(groupName()).toBe('Герой');
  editor.document.undoEdit();
  expect(groupName()).toBe('Группа 1');
  rename('Герой');
  rename('Группа 1');
  // Going there and back by name leaves no trace but the time of the change, so a group that was
  // renamed in between is the same as one that never was.
  expect(editor.state.project).toEqual({ ...project, updatedAt: editor.state.project.updatedAt });
  rename('Герой');
  editor.layers.deleteSelectedLayers();
  const { view } = editor.state;
  // Thirty compositions come in beside those already there. The grouping that follows has to find
  // room and the name with number 1 free, and to do so without a notice.
  const others = Array.from({ length: 30 }, (_, k) => createComposition({ ...view, compositions: [] }, `Сцена ${k}`));
  const compositions = [...(view.compositions ?? []), ...others];
  editor.document.edit({ label: 'Импорт', change: () => ({ ...view, compositions }) });
  editor.store.setState({ selectedLayerId: 'c', selectedLayerIds: ['c'] });
  editor.layers.groupSelectedLayers();
  expect([editor.state.view.layers[0].name, notices]).toEqual(['Группа 1', []]);
});

test('a group of layers that reach far out of the picture can be saved', () => {
  const { editor } = open(['a', 'b']);
  // At a scale of 10 the anchor of -50,000 amounts to 500,000 pixels, far beyond the 100,000 at
  // which a position is held when layers are moved. The group around it must still have values
  // that can be stored.
  const change = changeLayer('b', (layer) => ({ ...layer, x: 90_000, anchorX: -50_000, scaleX: 10 }));
  editor.document.edit({ label: 'Изменение слоя', change });
  editor.layers.groupSelectedLayers();
  expect(editor.state.view.layers[0].compositionId).toBeDefined();
  checkEditor(editor);
});

test('a locked layer survives the deletion of those chosen with it', () => {
  const { editor, ids } = open(['b']);
  // Locks `b` while it is the only one selected, then adds `c` to it. The deletion gets both and
  // may take only `c`.
  editor.layers.toggleSelectionLock();
  editor.layers.selectLayer('c', true);
  editor.layers.deleteSelectedLayers();
  expect(ids()).toEqual(['a', 'b']);
});

const png =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

test('groups that nothing shows any more make room for others, and only then', () => {
  const { editor, notices } = open([]);
  const { view } = editor.state;
  const named = (name: string) => createComposition({ ...view, compositions: [] }, name);
  const [kept, shown] = [named('Название'), named('Group 2')];
  // The id is made from another name than the one it bears, which is how a group looks that
  // somebody has renamed. It has to stay although nothing shows it.
  const renamedGroup = { ...named('Логотип'), id: groupId('Frame 1') };
  const groups = [renamedGroup, { ...named('Frame 2'), id: groupId('Frame 2') }];
  // As they come out of a file.
  const [renamed, fromDesign] = duplicateProject({ ...view, compositions: groups }).compositions ?? [];
  // These 28 are what may go: a group from a design and those numbered 3 to 29. With the three
  // that have to stay, there are 31.
  const left = [fromDesign, ...Array.from({ length: 27 }, (_, k) => named(`Группа ${k + 3}`))];
  const instance = createCompositionInstanceLayer(view, shown, 0);
  const layers = [instance, createLayer('star', view, { id: 'a' }), createLayer('star', view, { id: 'b' })];
  const replace = (compositions: readonly Composition[]) =>
    editor.document.edit({ label: 'Импорт', change: () => ({ ...view, layers, compositions }) });
  const group = (id: string) => {
    editor.store.setState({ selectedLayerId: id, selectedLayerIds: [id] });
    editor.layers.groupSelectedLayers();
  };
  replace([kept, renamed, shown, ...left]);
  expect(editor.state.project.compositions).toHaveLength(31);
  // The 28 unused groups go and one new group comes, which leaves 4. `Group 2` stays in spite of
  // its name, since a layer shows it.
  group('a');
  expect(editor.state.project.compositions?.map(({ name }) => name)).toEqual([
    'Название',
    'Логотип',
    'Group 2',
    'Группа 1',
  ]);
  // One that was opened like this.
  editor.store.setState(({ project }) => {
    // Set in the store and not by an edit, so that nothing gets the chance to tidy up before. The
    // main composition is open, so project and view are the same object.
    const full = { ...project, compositions: [...(project.compositions ?? []), ...left] };
    return { project: full, view: full };
  });
  group('b');
  // Of 4 + 28 compositions the unused ones go again; the 4 and the new group make 5.
  expect([editor.state.project.compositions?.length, notices]).toEqual([5, []]);
});

test('the frames of a clip go with its last instance, and come back with it', () => {
  const { editor } = open([]);
  const { view } = editor.state;
  const image = { source: png, width: 1, height: 1 };
  const { width, height } = view;
  // Each frame fills the picture for one second with an image. By default it is named by its
  // number, 1 and 2, and this is all that sets the clip apart from the slides, whose two layers
  // have the same name.
  const frame = (inPoint: number, name = String(inPoint + 1)) =>
    createLayer('rectangle', view, { name, width, height, image, inPoint, outPoint: inPoint + 1, exclusiveEnd: true });
  const clip = { ...createComposition(view, 'Клип'), layers: [frame(0), frame(1)] };
  const cutPhoto = { ...createComposition(view, 'Слайды'), layers: [frame(0, 'Фото'), frame(1, 'Фото')] };
  const instances = [0, 1].map((time) => createCompositionInstanceLayer(view, clip, time));
  const compositions = [...(view.compositions ?? []), clip, cutPhoto];
  const slides = createCompositionInstanceLayer(view, cutPhoto, 0);
  const layers = [...instances, slides];
  editor.document.edit({ label: 'Импорт', change: () => ({ ...view, layers, compositions }) });
  // Looks for the very same object, so an undo has to bring back the clip itself and not a copy of
  // it.
  const hasClip = () => editor.state.project.compositions?.includes(clip);
  const remove = (id: string) => {
    editor.layers.selectLayer(id);
    editor.layers.deleteSelectedLayers();
  };
  remove(instances[0].id);
  expect(hasClip()).toBe(true);
  remove(instances[1].id);
  expect(hasClip()).toBe(false);
  // What somebody made of photos is no clip.
  remove(slides.id);
  expect(editor.state.project.compositions).toContain(cutPhoto);
  // The first undo brings back the slides, and the second the last instance together with its
  // clip.
  editor.document.undoEdit();
  editor.document.undoEdit();
  expect(hasClip()).toBe(true);
});

describe('in time', () => {
  // Start, end and the times of the keys of x for the lowest layer, in frames. Rounding keeps tiny
  // errors of sums such as 0.5 + 0.2 out of the comparison.
  const span = ({ editor }: ReturnType<typeof open>) => {
    const { inPoint, outPoint, tracks } = editor.state.view.layers[0];
    return [inPoint, outPoint, ...(tracks.x ?? []).map(({ time }) => time)].map((time) => Math.round(time * 30));
  };

  test('a split layer ends where its other part begins', () => {
    const { editor, notices } = open(['a'], 1);
    editor.layers.splitSelectedLayer();
    const [left, right] = editor.state.view.layers;
    expect([left, right]).toMatchObject([
      { outPoint: 1, exclusiveEnd: true },
      { inPoint: 1, outPoint: 3 },
    ]);
    expect(editor.state.selectedLayerId).toBe(right.id);
    // The playhead is still at 1 s, where the selected right part begins. A cut there would leave
    // one side empty, so it is refused with a notice.
    editor.layers.splitSelectedLayer();
    expect(notices).toEqual(['Слой разрезан', 'Поставьте курсор внутри незаблокированного слоя.']);
  });

  test('a trimmed layer keeps a frame, and a moved one its length and keys', () => {
    const test = open(['a'], 2);
    const { layers, playback } = test.editor;
    layers.trimSelectedLayer('out');
    expect(span(test)).toEqual([0, 60, 0, 30]);
    playback.seekTime(2.5);
    // The end goes to the playhead at frame 75. The layer is 60 frames long, so it starts at 15,
    // and its keys move by 15 as well.
    layers.slideSelectedLayer('out');
    expect(span(test)).toEqual([15, 75, 15, 45]);
    // A start at the playhead would be frame 75 and put the end at 135. The layer goes only until
    // its end meets that of the film, at 90, and so starts at 30.
    layers.slideSelectedLayer('in');
    expect(span(test)).toEqual([30, 90, 30, 60]);
    playback.seekTime(3);
    // The playhead is at the layer's end, frame 90, so the start stops one frame before it, at 89.
    // Trimming leaves the keys where they were, at 30 and 60.
    layers.trimSelectedLayer('in');
    expect(span(test)).toEqual([89, 90, 30, 60]);
  });

  test('a dragged layer goes from where it was, in one step that any interruption takes back', () => {
    const test = open(['a']);
    const { layers, document } = test.editor;
    layers.dragLayerTime('a', 'out', -2, true);
    // The seconds count from where the gesture began, not from the last call: three calls with 0.5
    // move the layer by 15 frames, not by 45. Only the last one is final and makes the step.
    for (const isFinal of [false, false, true]) layers.dragLayerTime('a', 'whole', 0.5, isFinal);
    expect(span(test)).toEqual([15, 45, 15, 45]);
    layers.dragLayerTime('a', 'in', 0.2, false);
    expect(span(test)).toEqual([21, 45, 15, 45]);
    // The drag of the start by 6 frames was never final, so ending the gestures puts 21 back to
    // 15. The undo after it then takes back the whole move before.
    document.endEditorGestures();
    expect(span(test)).toEqual([15, 45, 15, 45]);
    document.undoEdit();
    expect(span(test)).toEqual([0, 30, 0, 30]);
    test.editor.store.setState({ selectedLayerIds: ['a', 'b'] });
    // The end of `a` was at 1 s and would go to -0.5 s, so it is held one frame after its start.
    // `b` goes from 3 to 1.5 s, and `c` wasn't chosen.
    layers.dragLayerTime('b', 'out', -1.5, true);
    expect(test.editor.state.view.layers.map(({ outPoint }) => outPoint)).toEqual([1 / 30, 1.5, 3]);
  });

  test('a layer that fills the film is cut at the end when it follows later, and comes back whole', () => {
    const test = open(['a']);
    const { layers } = test.editor;
    const before = span(test);
    // Each row has the shift and the start and end after it. If the cut at 3 s were final, the way
    // back by 1 s would end at 2 s and not at 3.
    for (const [seconds, inPoint, outPoint] of [
      [0.5, 0.5, 3],
      [0.5, 1, 3],
      [-1, 0, 3],
    ]) {
      layers.dragLayerTime('a', 'whole', seconds, true);
      expect(test.editor.state.view.layers[0]).toMatchObject({ inPoint, outPoint });
    }
    expect(span(test)).toEqual(before);
    for (const inPoint of [2, 0]) {
      test.editor.playback.seekTime(inPoint);
      layers.slideSelectedLayer('in');
      expect(test.editor.state.view.layers[0]).toMatchObject({ inPoint, outPoint: 3 });
    }
    expect(span(test)).toEqual(before);
  });

  test('a layer that shows until the film’s end can follow still later, also in work that was opened again', () => {
    const film = createProject();
    // The layer is made with its end at that of the film, not brought there by a drag in this
    // editor. The rule must therefore work from the layer alone, with no memory of an earlier
    // gesture.
    const layer = createLayer('star', film, { id: 'late', inPoint: 1, outPoint: film.duration });
    const { editor } = createTestEditor({ ...film, layers: [layer] });
    editor.layers.dragLayerTime('late', 'whole', 0.5, true);
    expect(editor.state.view.layers[0]).toMatchObject({ inPoint: 1.5, outPoint: film.duration });
  });

  test('layers that are dragged together keep their distances, there and back, and stay in the film', () => {
    const film = { ...createProject(), duration: 10 };
    const spans = {
      background: [0, 10],
      first: [2, 4],
      second: [4, 9.5],
      last: [6, 10],
    };
    const layers = Object.entries(spans).map(([id, [inPoint, outPoint]]) =>
      createLayer('star', film, { id, inPoint, outPoint }),
    );
    const { editor } = createTestEditor({ ...film, layers });
    editor.store.setState({ selectedLayerIds: Object.keys(spans) });
    const drag = (seconds: number) => {
      editor.layers.dragLayerTime('first', 'whole', seconds, true);
      return Object.fromEntries(editor.state.view.layers.map(({ id, inPoint, outPoint }) => [id, [inPoint, outPoint]]));
    };
    // `second` would reach 11 s and `last` 11.5 s, so both are cut at 10. `background` fills the
    // film and stays where it is.
    expect(drag(1.5)).toEqual({ background: [0, 10], first: [3.5, 5.5], second: [5.5, 10], last: [7.5, 10] });
    expect(drag(-1.5)).toEqual(spans);
    // `first` can go back by only 2 s, so all that move go by 2 instead of 5. If each were held on
    // its own, their distances would change.
    expect(drag(-5)).toEqual({ background: [0, 10], first: [0, 2], second: [2, 7.5], last: [4, 8] });
    // The shift is limited by `last`, which has to keep one frame in the film. `first` starts 4 s
    // before it, just as 2 is 4 less than 6.
    const farthest = drag(100);
    expect(farthest.last).toEqual([10 - 1 / film.fps, 10]);
    expect(farthest.last[0] - farthest.first[0]).toBeCloseTo(4);
  });

  test('what layers dragged together have lost beyond the end comes back once the film is longer', () => {
    const film = { ...createProject(), duration: 10 };
    const opacity = [9, 9.5].map((time) => ({
      id: `${time}`,
      time,
      value: 100 * (9.5 - time),
      easing: 'linear' as const,
    }));
    const layers = [
      createLayer('star', film, { id: 'first', inPoint: 2, outPoint: 4 }),
      createLayer('star', film, { id: 'last', inPoint: 4, outPoint: 9.5, tracks: { opacity } }),
    ];
    const { editor } = createTestEditor({ ...film, layers });
    editor.store.setState({ selectedLayerIds: ['first', 'last'] });
    editor.layers.dragLayerTime('first', 'whole', 1.5, true);
    // The moved layer would end at 11 s, with keys at 10.5 and 11. The first length of 10.5 s
    // shows only part of that, and what is still cut off has to survive until the film has 12 s.
    for (const duration of [10.5, 12]) {
      const change = (view: AnimationProject) =>
        applyCompositionSettings(view, { ...view, duration }, false, view, 'stay');
      editor.document.edit({ label: 'Изменение композиции', change });
    }
    expect(editor.state.view.layers).toMatchObject([
      { inPoint: 3.5, outPoint: 5.5 },
      { inPoint: 5.5, outPoint: 11, exclusiveEnd: true, tracks: { opacity: [{ time: 10.5 }, { time: 11 }] } },
    ]);
  });

  // The same starts are set in two ways, as a value and as a drag. A drag wants a difference, so
  // the start the layer has at that moment is taken off.
  test.each<[string, (editor: Editor, start: number) => unknown]>([
    [
      'typed',
      ({ document }, start) => {
        const change = changeLayer('scene', (layer, view) => withNewStart(layer, start, view));
        document.edit({ label: 'Время слоя', change });
      },
    ],
    [
      'dragged',
      ({ layers, state }, start) => layers.dragLayerTime('scene', 'in', start - state.view.layers[0].inPoint, true),
    ],
  ])('a scene plays as its last %s start says, whatever was before', (_, begin) => {
    const film = createProject();
    const scene = createComposition(film, 'Scene');
    const instance = { ...createCompositionInstanceLayer(film, scene), id: 'scene', inPoint: 2 };
    const { editor } = createTestEditor({ ...film, compositions: [scene], layers: [instance] });
    const playFrom = (start: number) => {
      begin(editor, start);
      const { inPoint, sourceTime } = editor.state.view.layers[0];
      return [inPoint, sourceTime?.offset];
    };
    // The scene was put at 2 s. A start at 2.5 skips its first 0.5 s, and earlier starts play it
    // from its beginning. Going from 1 to 1.5 must not skip anything either, as it would if each
    // start were reckoned from the one before.
    expect([1, 1.5, 2, 2.5, 0.5, 2].map(playFrom)).toEqual([
      [1, 0],
      [1.5, 0],
      [2, 0],
      [2.5, 0.5],
      [0.5, 0],
      [2, 0],
    ]);
  });

  test.each(['one', 'several'])('keys that a drag cuts off in a project of %s are told of, and come back', (people) => {
    const { session, others } = createTestSession(keyedProject());
    const test = open(['a'], 0, people === 'several' ? { session } : {});
    const { layers, state } = test.editor;
    layers.dragLayerTime('a', 'out', -2.5, true);
    const keys = () => test.editor.state.view.layers[0].tracks.x;
    const before = keys();
    // The layer now lasts from 0 to 0.5 s, with keys at 0 and 1 s. The shift takes them to 2.4 and
    // 3.4 s, and the second lies beyond the film's 3 s, hence one lost key in the notice.
    layers.dragLayerTime('a', 'whole', 2.4, true);
    expect(keys()?.every(({ time }) => time <= state.view.duration)).toBe(true);
    expect(test.notices).toEqual(['Обрезаны ключи за концом композиции: 1']);
    // What others do may come as a project that is new in all its parts.
    others.edit(structuredClone);
    layers.dragLayerTime('a', 'whole', -2.4, true);
    expect(keys()).toEqual(before);
  });

  test.each<[string, (editor: Editor) => void]>([
    ['trimmed at the playhead', ({ layers }) => layers.trimSelectedLayer('out')],
    [
      'trimmed where it ended already',
      ({ document, layers }) => {
        // The end is already at the playhead, so the trim has no time to change. The frame at 1 s
        // must be given up even so.
        document.edit({ label: 'Время слоя', change: changeLayer('a', (layer) => ({ ...layer, outPoint: 1 })) });
        layers.trimSelectedLayer('out');
      },
    ],
    ['made shorter by its bar', ({ layers }) => layers.dragLayerTime('a', 'out', -2, true)],
    [
      'slid to before the next scene',
      ({ layers }) => {
        // The layer becomes 2 to 3 s and then 0 to 1 s. At the film's end it also showed on the
        // last moment, and it has to lose that once something can follow it.
        layers.dragLayerTime('a', 'in', 2, true);
        layers.dragLayerTime('a', 'whole', -2, true);
      },
    ],
    [
      'pasted from a shorter composition',
      ({ document }) => {
        // In a composition of 1 s the star lasts until the very end. Pasted into one of 3 s, that
        // end is in the middle of the film.
        const scene = { ...createProject(), duration: 1 };
        const copied = { ...scene, layers: [createLayer('star', scene)] };
        document.edit({
          label: 'Вставка',
          change: (view) => mergeClipboardProject({ ...view, layers: [] }, copied).view,
        });
      },
    ],
    [
      'put in as a composition',
      ({ document }) => {
        const scene = { ...createComposition(createProject(), 'Сцена'), duration: 1 };
        const change = (view: AnimationProject) => ({
          ...view,
          layers: [createCompositionInstanceLayer(view, scene)],
          compositions: [scene],
        });
        document.edit({ label: 'Добавление слоя', change });
      },
    ],
  ])('a layer that was %s is gone on the frame with which the next one begins', (_, end) => {
    const { editor } = open(['a'], 1);
    end(editor);
    const [layer] = editor.state.view.layers;
    // At 30 frames per second, the last frame is that at 29/30 s. A layer still active at 1 s
    // would lie over the next one for a frame.
    expect([layer.outPoint, isLayerActiveAt(layer, 1 - 1 / 30), isLayerActiveAt(layer, 1)]).toEqual([1, true, false]);
    // Nothing comes after the end of the composition.
    editor.layers.dragLayerTime(layer.id, 'out', 2, true);
    expect(isLayerActiveAt(editor.state.view.layers[0], 3)).toBe(true);
  });

  test('a layer that began between two frames is dragged to the very beginning, with its keys', () => {
    const { editor } = open(['a']);
    const change = changeLayer('a', (layer) => ({
      ...layer,
      inPoint: 1.08,
      outPoint: 2.08,
      tracks: { x: (layer.tracks.x ?? []).map((key) => ({ ...key, time: key.time + 1.08 })) },
    }));
    editor.document.edit({ label: 'Время слоя', change });
    // 1.08 s is 32.4 frames. A shift rounded to 32 frames would leave the start at about 0.013 s,
    // so the layer has to land on 0 exactly, and its keys with it.
    editor.layers.dragLayerTime('a', 'whole', -1.08, true);
    expect(editor.state.view.layers[0]).toMatchObject({
      inPoint: 0,
      outPoint: 1,
      tracks: { x: [{ time: 0 }, { time: 1 }] },
    });
  });
});

test.each([
  ['front', ['b', 'c', 'a']],
  ['back', ['a', 'b', 'c']],
] as const)('a layer can go to the %s', (edge, order) => {
  const { editor, ids } = open(['a']);
  editor.layers.moveSelectedLayerToEdge(edge);
  expect(ids()).toEqual(order);
});

const keysOf = ({ tracks }: Layer) => Object.values(tracks).flat().length;

// Each row has a command, what to look at afterwards and what is expected there. Keying adds six
// keys to each chosen layer, and `a` had two, so it has 8. One effect given to both layers counts
// as two, since each gets an id of its own.
test.each<[string, (editor: Editor) => unknown, (layers: readonly Layer[]) => unknown, unknown]>([
  [
    'copied',
    ({ layers }) => layers.duplicateSelectedLayer(),
    (layers) => layers.map(({ name }) => name).join(),
    'a,b,c,a copy,b copy',
  ],
  ['raised', ({ layers }) => layers.moveSelectedLayerStep(1), (layers) => layers.map(({ id }) => id).join(), 'c,a,b'],
  [
    'sent to the front',
    ({ layers }) => layers.moveSelectedLayerToEdge('front'),
    (layers) => layers.map(({ id }) => id).join(),
    'c,a,b',
  ],
  ['keyed', keyTransformAtPlayhead, (layers) => layers.map(keysOf), [8, 6, 0]],
  [
    'given an effect',
    ({ layers }) => layers.addEffectToSelectedLayer('blur'),
    (layers) => layers.map(({ effects = [] }) => effects.length),
    [1, 1, 0],
  ],
  [
    'given an effect of the gallery',
    (editor) => effectsOwner(editor).onAddEffects('b', [createEffect('blur')]),
    (layers) => new Set(layers.flatMap(({ effects = [] }) => effects.map(({ id }) => id))).size,
    2,
  ],
  [
    'put in the middle',
    ({ commands }) =>
      commands
        .list()
        .find(({ id }) => id === 'center-canvas')
        ?.run(),
    (layers) => layers.map(({ y }) => y),
    [256, 256, 9],
  ],
])('layers that are chosen together are %s together, in one step', (_, act, look, expected) => {
  // Half a second lies between the keys of `a` at 0 and 1 s, so keying there adds keys and doesn't
  // replace any.
  const { editor } = open(['a', 'b'], 0.5);
  // All layers are put off the middle, so that centring has something to do and `c`, which isn't
  // chosen, can be seen to stay at 9.
  const change = (view: AnimationProject) => ({ ...view, layers: view.layers.map((layer) => ({ ...layer, y: 9 })) });
  editor.document.edit({ label: 'Изменение слоёв', change });
  const before = editor.state.project;
  act(editor);
  expect(look(editor.state.view.layers)).toEqual(expected);
  editor.document.undoEdit();
  expect(editor.state.project.layers).toEqual(before.layers);
});

test.each<[string, (editor: Editor) => unknown, number[][]]>([
  [
    'cut',
    ({ layers }) => layers.splitSelectedLayer(),
    [
      [0, 1],
      [1, 3],
      [0, 1],
      [1, 3],
      [0, 3],
    ],
  ],
  [
    'trimmed',
    ({ layers }) => layers.trimSelectedLayer('out'),
    [
      [0, 1],
      [0, 1],
      [0, 3],
    ],
  ],
])('layers that are chosen together are %s together, in one step', (_, act, expected) => {
  const { editor } = open(['a', 'b'], 1);
  act(editor);
  const times = () => editor.state.view.layers.map(({ inPoint, outPoint }) => [inPoint, outPoint]);
  // Cutting puts each right part directly above its left one, so the rows go by layer and not by
  // side. `c` wasn't chosen and keeps its 3 s.
  expect(times()).toEqual(expected);
  editor.document.undoEdit();
  expect(times()).toEqual([
    [0, 3],
    [0, 3],
    [0, 3],
  ]);
});

test('of layers that are trimmed together, a later scene stays as it is', () => {
  const { editor } = open(['a', 'b'], 2);
  // `b` now begins where the playhead is, so an end there would leave nothing of it. It keeps its
  // end at 3 s while `a` is trimmed to 2.
  editor.document.edit({ label: 'Время слоя', change: changeLayer('b', (layer) => ({ ...layer, inPoint: 2 })) });
  editor.layers.trimSelectedLayer('out');
  expect(editor.state.view.layers.map(({ outPoint }) => outPoint)).toEqual([2, 3, 3]);
});

test('layers at the top stay there while those that are chosen with them come closer', () => {
  const { editor, ids } = open(['a', 'c']);
  // `c` is at the top and can't rise, so `a` comes up next to it. The second round expects the
  // same order: `a` must not pass `c`.
  for (const order of [
    ['b', 'a', 'c'],
    ['b', 'a', 'c'],
  ]) {
    editor.layers.moveSelectedLayerStep(1);
    expect(ids()).toEqual(order);
  }
  editor.layers.moveSelectedLayerToEdge('back');
  expect(ids()).toEqual(['a', 'c', 'b']);
});

test('aligned layers keep to the edge with their stroke, moving ones by a key', () => {
  const { editor } = open(['a', 'b'], 0.5);
  editor.document.edit({
    label: 'Изменение слоя',
    change: changeLayer('b', (layer) => ({ ...layer, strokeWidth: 10 })),
  });
  editor.layers.alignSelectionToComposition('x', 'min');
  const [a, b] = editor.state.view.layers;
  // The left edge of a layer at x = 72 touches 0. Half of the stroke of 10 reaches out by 5 more,
  // which makes 77.
  expect(b.x).toBe(77);
  // `a` moves, so its place at this moment is set by a new key at 0.5 s between the two it had,
  // which keep their values.
  expect(a.tracks.x).toMatchObject([{ value: 0 }, { time: 0.5, value: 72 }, { value: 100 }]);
});

test('the thirteenth effect of a layer is refused', () => {
  const { editor, notices } = open(['b']);
  for (let k = 0; k < 13; k++) editor.layers.addEffectToSelectedLayer('blur');
  expect(editor.state.view.layers[1].effects).toHaveLength(12);
  expect(notices).toEqual(['На одном слое может быть до 12 эффектов.']);
});

test('ready effects are made to fit into the composition, and refused where not all have room', () => {
  const { editor, notices } = open(['b']);
  // The second key is at 6 s, twice the length of the composition. It has to arrive at 3 s with
  // its value of 6 intact.
  const keys = [0, 6].map((time) => ({ id: `at ${time}`, time, value: time, easing: 'linear' as const }));
  const blur = { ...createEffect('blur'), tracks: { radius: keys } };
  editor.layers.addReadyEffects([blur]);
  const effects = () => editor.state.view.layers[1].effects ?? [];
  expect(effects()).toMatchObject([{ type: 'blur', tracks: { radius: [{ time: 0 }, { time: 3, value: 6 }] } }]);
  expect(effects()[0].id).not.toBe(blur.id);
  // One effect is there and twelve more would make 13. None of them is added, rather than as many
  // as fit.
  editor.layers.addReadyEffects(Array(12).fill(blur));
  expect(effects()).toHaveLength(1);
  expect(notices).toEqual(['На слое может быть до 12 эффектов']);
});

test('a motion moves the layer that was selected last, not those taken to the effects before', () => {
  const { editor } = open(['a', 'b']);
  // Opens the effects for both layers, which leaves them chosen together. Selecting `c` alone
  // afterwards must replace that choice.
  timelineCallbacks(editor).onAnimateLayers?.();
  expect(editor.state).toMatchObject({ selectedLayerIds: ['a', 'b'], activePanel: 'effects' });
  editor.layers.selectLayer('c');
  editor.layers.applyMotionPresetToLayer('rotate', {});
  expect(editor.state.view.layers.filter(({ tracks }) => tracks.rotation).map(({ id }) => id)).toEqual(['c']);
});

test('a new motion plays at once, and one that can’t be added changes nothing', () => {
  const { editor, notices } = open(['b']);
  editor.layers.applyMotionPresetToLayer('rotate', {});
  expect(editor.state).toMatchObject({ playing: true, time: 0, selectedKeys: [] });
  // The first motion has set the film playing. It is stopped here so that the later check can tell
  // whether the refused one starts it again.
  editor.playback.stopPlayback();
  editor.layers.toggleSelectionLock();
  editor.layers.applyMotionPresetToLayer('rotate', {});
  expect(editor.state.playing).toBe(false);
  expect(notices.at(-1)).toBe('Сначала выберите незаблокированный слой');
});

test('layers that were chosen together get the same motion in one step, also where the last one is locked', () => {
  const { editor, notices } = open(['a', 'b', 'c']);
  // `c` was chosen last and so leads the selection. Locked, it gets no motion itself, but must not
  // keep the other two from getting theirs.
  editor.layers.toggleLayer('c', 'locked');
  const turning = () => editor.state.view.layers.filter(({ tracks }) => tracks.rotation?.length).map(({ id }) => id);
  editor.layers.applyMotionPresetToLayer('rotate', {});
  expect(turning()).toEqual(['a', 'b']);
  // Two layers turn, each about its own middle, so the one notice advises grouping them.
  expect(notices).toEqual([expect.stringContaining('сгруппируйте')]);
  // Whatever comes next is for the layers, as they show.
  expect(editor.state).toMatchObject({ selectedKeys: [], selectedLayerIds: ['a', 'b', 'c'] });
  editor.document.undoEdit();
  expect(turning()).toEqual([]);
});
