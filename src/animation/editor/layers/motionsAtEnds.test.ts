/*
 * Checks that entrances and exits stay fixed to the ends of a layer while the layer is dragged,
 * trimmed, copied, split or grouped, or the film gets another duration. Most tests open a
 * one-layer editor, put motions on it, draw pictures of the second next to an end, change the
 * timing and expect equal pictures at the new place of that end. The steps change one editor in
 * place, so their effects add up and their order matters. Some tests read tracks or single
 * property values instead, where whole pictures would hide which key is meant.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  createLayer,
  createProject,
  layerPoseAt,
  motionKind,
  motionPresets,
  parseProjectFile,
  projectToSvg,
  propertyValueAt,
  type TimesWithin,
} from '#animation/document';
import { applyLookRecipe } from '#animation/timeline';
import { applyCompositionSettings } from '../compositions/applyCompositionSettings';
import type { Editor } from '../Editor';
import { clipboardActs, createTestEditor } from '../testing';

/**
 * The numbers below rest on this setup: the title shows from 1 to 4, so its out point is the end
 * of the film.
 */
const film = { ...createProject(), duration: 4, fps: 60 };
const title = createLayer('rectangle', film, { id: 'title', inPoint: 1 });

/**
 * With its length of 0.6 s, a start of 3.4 makes the recipe finish exactly at 4, and a start of 1
 * sets it on the title's in point.
 */
const transition = (id: string, start: number) => (editor: Editor) =>
  editor.layers.applyLookRecipeToSelection(
    (view, ids) => applyLookRecipe(view, ids, id, { start, duration: 0.6 }),
    start,
  );
/**
 * Gives pairs of a name and an action, the row shape that test.each spreads into its arguments.
 * That is why `presets('exit')[0][1]` elsewhere is the action of the first exit.
 */
const presets = (kind: string) =>
  motionPresets
    .filter(({ category }) => category === kind)
    .map(({ id }) => [id, (editor: Editor) => editor.layers.applyMotionPresetToLayer(id, {})] as const);

function open(put: (editor: Editor) => void): Editor {
  const { editor } = createTestEditor({ ...film, layers: [title] });
  editor.layers.selectLayer('title');
  put(editor);
  return editor;
}

/** What shows for a second on the way from one time. */
const picturesFrom = (editor: Editor, from: number, way: 1 | -1) =>
  Array.from({ length: 10 }, (_, k) => projectToSvg(editor.state.view, from + (way * (k + 0.5)) / 10));

/**
 * The seconds are a shift from where the edge is now, not a time on the film, so repeated drags
 * add up.
 */
const drag = (edge: 'in' | 'out' | 'whole', seconds: number) => (editor: Editor) =>
  editor.layers.dragLayerTime('title', edge, seconds, true);
/**
 * Reads the other settings from the view as it is when the step runs, so the duration is what
 * differs. By default the times of layers stay; 'stretch' is passed in one test.
 */
const lasting =
  (duration: number, times: TimesWithin = 'stay') =>
  ({ document, state }: Editor) => {
    const { title, width, height, fps, background } = state.view;
    const settings = { title, width, height, fps, background, duration };
    const change = (view: AnimationProject) => applyCompositionSettings(view, settings, false, state.project, times);
    document.edit({ label: 'Изменение композиции', change });
  };

test.each([
  ...presets('entrance'),
  ['blur-in', transition('blur-in', 1)] as const,
  ['capsule-expand', transition('capsule-expand', 1)] as const,
  ['smooth-slide', transition('smooth-slide', 1)] as const,
])('%s goes with the start of its layer', (_, put) => {
  const editor = open(put);
  const starting = picturesFrom(editor, 1, 1);
  // Each start follows from the one before: 1 - 1 = 0, then 0 + 1.5 = 1.5. Another order of the
  // rows would need other numbers.
  for (const [start, step] of [
    [0, drag('in', -1)],
    [1.5, drag('in', 1.5)],
  ] as const) {
    step(editor);
    expect(picturesFrom(editor, start, 1)).toEqual(starting);
  }
});

test.each([
  ...presets('exit'),
  ['blur-out', transition('blur-out', 3.4)] as const,
  ['zoom-through', transition('zoom-through', 3.4)] as const,
  ['capsule-collapse', transition('capsule-collapse', 3.4)] as const,
])('%s goes with the end of its layer', (_, put) => {
  const editor = open(put);
  const ending = picturesFrom(editor, 4, -1);
  // The end goes from 4 to 3.5 and back to 4 by drags, then follows the film to 6 and to 3.5,
  // because by then it lies on the film's end again.
  for (const [end, step] of [
    [3.5, drag('out', -0.5)],
    [4, drag('out', 0.5)],
    [6, lasting(6)],
    [3.5, lasting(3.5)],
  ] as const) {
    step(editor);
    expect(picturesFrom(editor, end, -1)).toEqual(ending);
  }
});

test('a title that somebody moves and enlarges in between still comes and goes as it did when its ends are moved', () => {
  const editor = open((editor) => {
    // Four motions share the tracks of x and scaleX with the keys set below. Those keys, at 2.2
    // and 2.8, lie in the second from 2 to 3 that is compared as `between`, apart from the
    // compared seconds at both ends.
    for (const id of ['slide-in-left', 'pop-in', 'slide-out-right', 'pop-out'])
      editor.layers.applyMotionPresetToLayer(id, {});
    for (const [time, x, scaleX] of [
      [2.2, 256, 1],
      [2.8, 300, 2],
    ]) {
      editor.playback.seekTime(time);
      // The keys have to exist at the playhead before the values are set, and the playhead has to
      // be there before either.
      for (const property of ['x', 'scaleX'] as const) editor.keys.toggleKeyAtPlayhead('title', property);
      editor.values.setSelectedLayerValues({ x, scaleX });
    }
  });
  const [starting, between, ending] = [
    picturesFrom(editor, 1, 1),
    picturesFrom(editor, 2, 1),
    picturesFrom(editor, 4, -1),
  ];
  drag('in', -1)(editor);
  lasting(6)(editor);
  expect(picturesFrom(editor, 0, 1)).toEqual(starting);
  expect(picturesFrom(editor, 2, 1)).toEqual(between);
  expect(picturesFrom(editor, 6, -1)).toEqual(ending);

  // Its exit would begin on the last of those keys, and files with two keys at one time can't be opened.
  lasting(3.6)(editor);
  expect(parseProjectFile(JSON.stringify(editor.state.project)).duration).toBe(3.6);
});

test('a title in a group still fades out when the film gets longer, and shorter again', () => {
  const editor = open(presets('exit')[0][1]);
  group(editor);
  const ending = picturesFrom(editor, 4, -1);
  // All three durations are compared with the same pictures from the start, so an error that one
  // change leaves behind shows up in the next.
  for (const duration of [6, 4, 3.4]) {
    lasting(duration)(editor);
    expect(picturesFrom(editor, duration, -1)).toEqual(ending);
  }
});

test('a group that holds more than a shorter film has room for shows it again once that is longer', () => {
  // The title now starts at 3.5, later than the end of the 3 s film below, so nothing of it fits
  // in there. Its times must outlast that state.
  const editor = open(drag('in', 2.5));
  group(editor);
  const ending = picturesFrom(editor, 4, -1);
  for (const duration of [3, 4]) lasting(duration)(editor);
  expect(picturesFrom(editor, 4, -1)).toEqual(ending);
});

test('a copied group that fades out at the end of the film still does when that gets longer', () => {
  const editor = open(drag('out', -1.5));
  group(editor);
  presets('exit')[0][1](editor);
  editor.layers.duplicateSelectedLayer();
  // The title ended at 2.5 before it was grouped, so a shift of 1.5 brings the dragged group to
  // the end of the film at 4, which it then has to follow to 6.
  editor.layers.dragLayerTime(editor.state.selectedLayerId ?? '', 'whole', 1.5, true);
  const ending = picturesFrom(editor, 4, -1);
  lasting(6)(editor);
  expect(picturesFrom(editor, 6, -1)).toEqual(ending);
});

test('a group comes and goes while its title shows, however long the film is', () => {
  const editor = open(drag('out', -1));
  editor.store.setState({ selectedLayerIds: ['title'] });
  editor.layers.groupSelectedLayers();
  const resting = projectToSvg(editor.state.view, 2);
  for (const kind of ['entrance', 'exit']) presets(kind)[0][1](editor);
  const [{ tracks }] = editor.state.view.layers;
  // The title shows from 1 to 3, and the group's fades must start and end there rather than at 0
  // and 4, where the group would be empty.
  expect([tracks.opacity?.[0], tracks.opacity?.at(-1)]).toMatchObject([
    { time: 1, value: 0 },
    { time: 3, value: 0 },
  ]);
  expect(editor.state.time).toBe(1);
  expect(projectToSvg(editor.state.view, 2)).toBe(resting);
});

test.each(['entrance', 'motion'])('a title that is moved later in a group with a ready %s still shows', (kind) => {
  const editor = open(drag('out', -2));
  editor.store.setState({ selectedLayerIds: ['title'] });
  editor.layers.groupSelectedLayers();
  const [{ compositionId = null }] = editor.state.view.layers;
  presets(kind)[0][1](editor);
  editor.document.openComposition(compositionId);
  editor.layers.selectLayer('title');
  // Moves the title from 1 to 2 over to 2.5 to 3.5, so it shows at 3, outside the time it had when
  // the group got its motion. The drag finds the title by id, which needs the group's composition
  // to be open.
  drag('whole', 1.5)(editor);
  editor.document.openComposition(null);
  expect(projectToSvg(editor.state.view, 3)).toContain('<path');
});

test('a group slides in as far before its title shows as while it does', () => {
  const wayAt = (time: number) => {
    const editor = open(() => {});
    editor.store.setState({ selectedLayerIds: ['title'] });
    editor.layers.groupSelectedLayers();
    editor.playback.seekTime(time);
    editor.layers.applyMotionPresetToLayer('slide-in-left', {});
    return editor.state.view.layers[0].tracks.x?.map(({ value }) => value);
  };
  // The title starts at 1, so the playhead is before it at 0 and within it at 2. Each call opens a
  // new editor, and the values of the keys are compared, not their times.
  expect(wayAt(0)).toEqual(wayAt(2));
});

/**
 * Goes through the text of a project file, so whatever ties a motion to its end has to be stored
 * in the project and not just in the running editor.
 */
const reopened = ({ state }: Editor) => createTestEditor(parseProjectFile(JSON.stringify(state.project))).editor;

test.each<[string, (editor: Editor) => unknown]>([
  ['new', () => {}],
  ['longer', lasting(6)],
  ['stretched', lasting(6, 'stretch')],
])(
  'a title that is dragged later in a %s film leaves at its end as before, also once it was opened again',
  (_, put) => {
    const editor = open((editor) => {
      for (const [[, apply]] of [presets('entrance'), presets('exit')]) apply(editor);
      put(editor);
    });
    const { duration } = editor.state.view;
    // Taken after the film was changed, so a stretched exit is compared with its stretched self.
    const ending = picturesFrom(editor, duration, -1);
    for (const each of [editor, reopened(editor)]) {
      each.layers.dragLayerTime('title', 'whole', 0.5, true);
      each.layers.dragLayerTime('title', 'whole', 0.5, true);
      expect([picturesFrom(each, duration, -1), picturesFrom(reopened(each), duration, -1)]).toEqual([ending, ending]);
    }
  },
);

test('a title that gets its exit once it was dragged later still leaves at its end in a longer film', () => {
  const editor = open((editor) => {
    drag('whole', 1)(editor);
    presets('exit')[0][1](editor);
  });
  const ending = picturesFrom(editor, 4, -1);
  lasting(6)(editor);
  expect(picturesFrom(editor, 6, -1)).toEqual(ending);
});

test('keys that somebody has set give way to the exit of a title that is dragged later, and come back with it', () => {
  const editor = open((editor) => {
    editor.layers.applyMotionPresetToLayer('slide-out-right', {});
    for (const [time, x] of [
      [2, 100],
      [3, 300],
    ]) {
      editor.playback.seekTime(time);
      editor.keys.toggleKeyAtPlayhead('title', 'x');
      editor.values.setSelectedLayerValues({ x });
    }
  });
  const before = editor.state.view.layers[0];
  // Keeps the samples from 3.95 down to 3.25; those at 3.15 and 3.05 are not compared.
  const ending = picturesFrom(editor, 4, -1).slice(0, 8);
  drag('whole', 0.5)(editor);
  expect(picturesFrom(editor, 4, -1).slice(0, 8)).toEqual(ending);
  // The keys at 2 and 3 move to 2.5 and 3.5. The second would lie within the exit, which still
  // ends at 4, so just the first remains among the keys without a motion kind.
  expect(editor.state.view.layers[0].tracks.x?.filter((key) => !motionKind(key))).toMatchObject([{ time: 2.5 }]);
  drag('whole', -0.5)(editor);
  // The whole layer has to be equal again, so the key that gave way must be kept somewhere while
  // the tracks lack it.
  expect(editor.state.view.layers[0]).toEqual(before);
});

test.each([
  ['start', drag('in', 0.3), 6],
  ['end', drag('out', -0.5), 3.5],
] as const)('a title that was dragged later leaves as a whole after a drag of its %s', (_, step, end) => {
  const editor = open((editor) => {
    for (const [put] of [presets('entrance'), presets('exit')]) put[1](editor);
  });
  const ending = picturesFrom(editor, 4, -1);
  drag('whole', 0.5)(editor);
  step(editor);
  lasting(6)(editor);
  expect(picturesFrom(editor, end, -1)).toEqual(ending);
});

const pasteAfter = (act: 'copy' | 'cut') => (editor: Editor) => {
  // Both acts get the same object, since paste reads the clipboard text that copy or cut has left
  // in it.
  const walker = { editor, clipboard: '' } as Parameters<typeof clipboardActs.copy>[0]; // all that it asks of it
  clipboardActs[act](walker);
  clipboardActs.paste(walker);
};

test.each<[string, (editor: Editor) => void]>([
  ['duplicated', ({ layers }) => layers.duplicateSelectedLayer()],
  ['pasted after a copy', pasteAfter('copy')],
  ['pasted after a cut', pasteAfter('cut')],
  [
    'cut in two',
    ({ layers, playback }) => {
      playback.seekTime(2.5);
      layers.splitSelectedLayer();
    },
  ],
])('a title that is %s after it was dragged later leaves as a whole, wherever it is dragged then', (_, step) => {
  const times = [3.2, 3.6, 4];
  const editor = open(presets('exit')[0][1]);
  const opacities = times.map((time) => opacityAt(editor, time));
  drag('whole', 0.5)(editor);
  step(editor);
  for (const way of [0, -0.5]) {
    editor.layers.dragLayerTime(editor.state.selectedLayerId ?? '', 'whole', way, true);
    const { duration, layers } = editor.state.view;
    const [layer] = layers.slice(-1);
    // The new layer ends at 4 and, dragged back by 0.5, at 3.5. Had it kept the half second beyond
    // the film's end, it would still reach 4.
    expect([duration, layer.outPoint]).toEqual([4, 4 + way]);
    expect(times.map((time) => propertyValueAt(layer, 'opacity', time + way))).toEqual(opacities);
  }
});

/**
 * Rows of the table below use these helpers while the module loads, so they have to be declared
 * above it. Tests further up may call `group` too, as their bodies run later.
 */
const group = (editor: Editor) => {
  editor.store.setState({ selectedLayerIds: ['title'] });
  editor.layers.groupSelectedLayers();
};
const pushGroup = (editor: Editor) => editor.layers.dragLayerTime(editor.state.view.layers[0].id, 'whole', 0.5, true);
const pushInGroup = (editor: Editor) => {
  editor.document.openComposition(editor.state.view.layers[0].compositionId ?? null);
  drag('whole', 0.5)(editor);
  editor.document.openComposition(null);
};

test.each<[string, number, number, (editor: Editor) => void, (editor: Editor) => void]>([
  ['title', 6, 4.5, () => {}, drag('whole', 0.5)],
  ['title', 3.5, 3.5, () => {}, drag('whole', 0.5)],
  ['group', 6, 4.5, group, pushGroup],
  ['title in a group', 6, 6, group, pushInGroup],
])('a %s that was dragged later leaves as a whole once the film lasts %d s', (_, duration, end, put, push) => {
  const editor = open((editor) => {
    presets('exit')[0][1](editor);
    put(editor);
  });
  const ending = picturesFrom(editor, 4, -1);
  push(editor);
  lasting(duration)(editor);
  expect(picturesFrom(editor, end, -1)).toEqual(ending);
});

test('a group that is cut and pasted stays the same one, also with a title that was dragged later in it', () => {
  const editor = open((editor) => {
    group(editor);
    pushInGroup(editor);
  });
  const { compositions } = editor.state.project;
  editor.layers.selectLayer(editor.state.view.layers[0].id);
  pasteAfter('cut')(editor);
  expect(editor.state.project.compositions).toEqual(compositions);
});

test('a title that is moved and made larger after it was dragged later leaves from there', () => {
  const change = ({ playback, values }: Editor, time: number) => {
    playback.seekTime(time);
    values.setSelectedLayerValues({ x: 300, scaleX: 2 });
  };
  const putAll = (editor: Editor) => {
    for (const id of ['slide-out-right', 'pop-out']) editor.layers.applyMotionPresetToLayer(id, {});
  };
  const editor = open(putAll);
  change(editor, 2);
  const ending = picturesFrom(editor, 4, -1);
  const pushed = open(putAll);
  pushed.layers.dragLayerTime('title', 'whole', 0.5, true);
  // 2.5 in the pushed title is the same moment of the layer as 2 in the other one, so both exits
  // start from equal values.
  change(pushed, 2.5);
  lasting(6)(pushed);
  expect(picturesFrom(pushed, 6, -1)).toEqual(ending);
});

const opacityAt = (editor: Editor, time: number) => propertyValueAt(editor.state.view.layers[0], 'opacity', time);

test('a layer that has hardly any time left comes and goes in that, and is as before when it gets its time back', () => {
  const editor = open((editor) => {
    transition('blur-in', 1)(editor);
    transition('blur-out', 3.4)(editor);
  });
  const before = [...picturesFrom(editor, 1, 1), ...picturesFrom(editor, 4, -1)];
  drag('out', -2.5)(editor);
  // Two motions of 0.6 s have to share the 0.5 s from 1 to 1.5. Each gets half, so the title is
  // fully visible for a moment at 1.25.
  expect([1, 1.25, 1.5].map((time) => opacityAt(editor, time))).toEqual([0, 100, 0]);
  drag('out', 2.5)(editor);
  expect([...picturesFrom(editor, 1, 1), ...picturesFrom(editor, 4, -1)]).toEqual(before);
});

test('all that an entrance moves stays together in a layer that gets shorter', () => {
  const editor = open((editor) => {
    for (const id of ['pop-in', 'fade-out']) editor.layers.applyMotionPresetToLayer(id, {});
  });
  drag('out', -2.5)(editor);
  // The fade-out shares the short layer with the entrance. At its middle the scale has to be
  // complete together with the opacity, not later.
  const { opacity, scaleX } = layerPoseAt(editor.state.view.layers[0], 1.25);
  expect([opacity, scaleX]).toEqual([100, 1]);
});

test('neither what a cut has parted from its end nor a key that somebody has set goes along', () => {
  const editor = open(presets('exit')[0][1]);
  editor.playback.seekTime(2);
  editor.layers.splitSelectedLayer();
  editor.layers.dragLayerTime('title', 'out', -0.1, true);
  // The split leaves the exit with the second half. The first half, now ending at 1.9, must not
  // fade there.
  expect(opacityAt(editor, 1.9)).toBe(100);

  const edited = open((editor) => {
    presets('exit')[0][1](editor);
    editor.store.setState({ autoKey: true, selectedKeys: [] });
    editor.playback.seekTime(2);
    editor.values.setSelectedLayerValues({ opacity: 50 });
  });
  drag('out', -0.5)(edited);
  // The key set by hand stays at 2 with its 50, while the exit moves along to the new end at 3.5.
  expect([2, 3.5].map((time) => opacityAt(edited, time))).toEqual([50, 0]);
});
