/*
 * Moves layers between a film and its nested groups by cutting and pasting, and checks that they
 * look the same in the film afterwards. The places of the layers are measured through all levels
 * before the first move and compared after each one. Groups are addressed by the identifier of
 * their composition, which is also given to their layer as its name, and null stands for the film
 * itself. The last tests turn to lengths, and to pasting into another film.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  compositionMatrix,
  createComposition,
  createLayer,
  createProject,
  evaluateScene,
  type Layer,
  layerMatrix,
  layerPoseAt,
  type SceneNode,
  type Track,
} from '#animation/document';
import { type Affine, applyAffine, joinAffines } from '#basics';
import { theseLayers } from '../document/Edit';
import { clipboardActs, createTestEditor } from '../testing';

const film = { ...createProject(), duration: 3 };
/**
 * The two keys stand at 0 and 0.5 seconds, so the movement is over early and the rest of the 3
 * seconds is still.
 */
const way = (property: string, from: number, to: number, easing: Track[number]['easing'] = 'ease-out'): Track =>
  [from, to].map((value, k) => ({ id: `${property}${k}`, time: k / 2, value, easing }));

/** A title that flies in from outside, and a logo that turns. */
const title = createLayer('rectangle', film, { id: 'title', name: 'title', width: 200, height: 60, y: 200 });
const layers = [
  { ...title, tracks: { x: way('x', -200, 256), y: way('y', 400, 200, 'linear') } },
  createLayer('star', film, { id: 'logo', name: 'logo', x: 300, y: 350, tracks: { rotation: way('r', 0, 360) } }),
];

/** Where two corners of each layer lie in the film, at five times, by the layer's name. */
function placesIn(project: AnimationProject) {
  const places = (nodes: readonly SceneNode[], outer: Affine): [string, number[]][] =>
    nodes.flatMap(({ pose, children, source }) => {
      // A group adds only its matrix, joined after the outer ones, and doesn't appear by itself.
      // That is why the result can be compared wherever a layer is nested.
      if (children && source) return places(children, joinAffines(outer, compositionMatrix(pose, source)));
      const matrix = joinAffines(outer, layerMatrix(pose));
      const corners = [-50, 50].flatMap((x) => applyAffine(matrix, [x, 30]));
      // Rounding to four places hides the errors that add up over several matrices. Adding 0 turns
      // a negative zero into a plain one, which toEqual would otherwise tell apart. Layers need
      // different names, or one would replace the other here.
      return [[pose.name, corners.map((place) => Math.round(place * 1e4) / 1e4 + 0)]];
    });
  const scene = evaluateScene(project);
  // The time 0.2 is in the middle of the movement and 0.5 at its end, so keys that are carried
  // over with a wrong easing would be noticed too.
  return [0, 0.2, 0.5, 1.7, 3].map((time) => Object.fromEntries(places(scene.at(time), [1, 0, 0, 1, 0, 0])));
}

function open() {
  const { editor, notices } = createTestEditor({ ...film, layers });
  const walker = { editor, clipboard: '' } as Parameters<typeof clipboardActs.copy>[0]; // all that the clipboard asks of it
  const chosen = () => editor.state.view.layers.find(({ id }) => id === editor.state.selectedLayerId) as Layer;
  return {
    editor,
    notices,
    walker,
    /** Groups these layers, changes how the group lies, and gives its composition. */
    group(names: string[], look: Partial<Layer> = {}): string {
      const ids = editor.state.view.layers.filter(({ name }) => names.includes(name)).map(({ id }) => id);
      editor.store.setState({ selectedLayerIds: ids, selectedLayerId: ids[0] });
      editor.layers.groupSelectedLayers();
      // Grouping leaves the new group's layer selected, and its composition is read from there.
      const { id, compositionId = '' } = chosen();
      editor.document.edit({
        label: 'Изменение слоя',
        change: (view) => ({
          ...view,
          layers: view.layers.map((layer) => (layer.id === id ? { ...layer, ...look, name: compositionId } : layer)),
        }),
      });
      return compositionId;
    },
    move(name: string, from: string | null, to: string | null) {
      editor.document.openComposition(from);
      const layer = editor.state.view.layers.find((other) => other.name === name) as Layer;
      editor.store.setState(theseLayers([layer.id]));
      // The text stays in the walker while another composition is opened, so the order of cut,
      // open and paste must be kept.
      clipboardActs.cut(walker);
      editor.document.openComposition(to);
      clipboardActs.paste(walker);
    },
  };
}

test.each<[string, Partial<Layer>]>([
  ['lies as it was made', {}],
  ['was moved', { x: 300, y: 100 }],
  ['was moved with automatic keys', { tracks: { x: [{ id: 'x', time: 0, value: 320, easing: 'linear' }] } }],
  ['is scaled and turned', { rotation: 30, scaleX: 0.5, scaleY: 0.5 }],
  ['is mirrored and turned', { rotation: -75, scaleX: -1.5, scaleY: 1.5 }],
  ['is wider than it was', { width: 2000 }],
])(
  'a layer lies and moves as before in the film, one level out of a group, two, and back again, where the group %s',
  (_, look) => {
    const { editor, notices, group, move } = open();
    // This has to be called only after both groups are made: it looks for the composition that
    // shows the inner one, and reads a constant that is set further down.
    const outer = () =>
      editor.state.project.compositions?.find(({ layers }) =>
        layers.some(({ compositionId }) => compositionId === inner),
      )?.id ?? '';
    const inner = group(['title', 'logo'], look);
    // The outer group takes the same scale as the inner one, so the two multiply: 0.5 becomes
    // 0.25, and a double mirroring cancels itself.
    group([inner], { x: 280, scaleX: look.scaleX ?? 1, scaleY: look.scaleY ?? 1 });
    // The measure is taken after the groups have got their place and scale, since these shift the
    // layers in the film.
    const before = placesIn(editor.state.project);
    // The six moves cover each way between the three levels once. Each starts where the one before
    // ended, and the last brings the title back into the inner group.
    for (const [from, to] of [
      [inner, outer()],
      [outer(), null],
      [null, inner],
      [inner, null],
      [null, outer()],
      [outer(), inner],
    ]) {
      move('title', from, to);
      expect(placesIn(editor.state.project)).toEqual(before);
    }
    expect(notices).toEqual([]);
  },
);

test.each<[string, Partial<Layer>]>([
  ['begins later', { inPoint: 1 }],
  ['lacks its start', { sourceTime: { offset: 0.2, rate: 1, repeat: 'once' } }],
])('a layer shows and moves when it did, out of a group that %s, and back again', (_, look) => {
  const { editor, notices, group, move } = open();
  const [moving, logo] = layers;
  // Its own start and end lie inside the film, so a wrong shift in time changes what the measured
  // times show.
  const short = { ...moving, inPoint: 0.3, outPoint: 1.9, exclusiveEnd: true };
  editor.document.edit({ label: 'Время', change: (view) => ({ ...view, layers: [short, logo] }) });
  const inner = group(['title', 'logo'], look);
  const before = placesIn(editor.state.project);
  for (const [from, to] of [
    [inner, null],
    [null, inner],
  ]) {
    move('title', from, to);
    expect(placesIn(editor.state.project)).toEqual(before);
  }
  expect(notices).toEqual([]);
});

test('what stands still comes out of a group that begins later without making the film longer', () => {
  const { editor, group, move } = open();
  const still = { ...layers[1], tracks: {} };
  editor.document.edit({ label: 'Слой', change: (view) => ({ ...view, layers: [still, layers[0]] }) });
  // The group is made while the arguments are worked out, so it exists before anything is cut.
  // Counted from 1, the 3 seconds of the logo would end at 4; its end is held at 3 instead.
  move('logo', group(['logo'], { inPoint: 1 }), null);
  const { duration, layers: shown } = editor.state.view;
  expect([duration, shown.at(-1)]).toMatchObject([3, { name: 'logo', inPoint: 1, outPoint: 3 }]);
});

test('what moves for longer than a group that begins later comes in whole, and the group gets longer', () => {
  const { editor, group, move } = open();
  const inner = group(['logo'], { inPoint: 1 });
  editor.document.openComposition(inner);
  // The group is made shorter than the title that comes in. As the title moves, it isn't cut: the
  // group grows from 2 to 3 seconds and the keys stay at 0 and 0.5.
  editor.document.edit({ label: 'Время', change: (view) => ({ ...view, duration: 2 }) });
  move('title', null, inner);
  const { view } = editor.state;
  expect(view).toMatchObject({ duration: 3, layers: [{}, { inPoint: 0, outPoint: 3 }] });
  expect(view.layers[1].tracks.x?.map(({ time }) => time)).toEqual([0, 0.5]);
});

test('a layer out of a group lies in another film as it did in its own, and in a small scene comes into sight', () => {
  const { editor, walker, group } = open();
  const before = placesIn(editor.state.project).map(({ title }) => title);
  editor.document.openComposition(group(['title', 'logo']));
  // At this time the title has arrived at 256, 200. The scene is only 90 by 50, so there it would
  // be out of sight and is put in the middle, at 45, 25.
  editor.playback.seekTime(1);
  editor.store.setState(theseLayers(['title']));
  clipboardActs.copy(walker);
  const scene = { ...createComposition({ ...film, width: 90, height: 50 }, 'Сцена'), id: 'scene' };
  const other = createTestEditor({
    ...createProject(),
    duration: 3,
    layers: [createLayer('rectangle', film, { compositionId: 'scene', width: 90, height: 50, x: 60, y: 60 })],
    compositions: [scene],
  });
  // The clipboard is read anew at each call, so the same copied text goes into whichever editor is
  // given.
  const paste = (into: typeof editor) => clipboardActs.paste({ ...walker, editor: into });
  paste(other.editor);
  expect(placesIn(other.editor.state.project).map(({ title }) => title)).toEqual(before);
  other.editor.document.openComposition('scene');
  paste(other.editor);
  expect(layerPoseAt(other.editor.state.view.layers[0], 1)).toMatchObject({ x: 45, y: 25 });
});
