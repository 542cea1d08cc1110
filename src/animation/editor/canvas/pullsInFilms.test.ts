/*
 * Pulls and drags layers that have keys with a played pointer, then compares their poses before
 * and after at several moments of the film. `pull` holds the shared part: it makes an editor,
 * scales the selection by one corner, reads the result, takes the edit back and returns the layers
 * in pairs. The tests then ask `layerPoseAt` where the layers lie at times other than the
 * playhead's, since one pull at one moment may touch the whole animation.
 */
import { expect, test } from 'vitest';
import {
  type AnimatableProperty,
  createLayer,
  createProject,
  type Layer,
  layerPointToParent,
  layerPoseAt,
  type Track,
} from '#animation/document';
import type { Vector } from '#basics';
import { canvasPointer } from '../testing/canvasPointer';
import { createTestEditor } from '../testing/createTestEditor';
import { selectionFrameOf } from './transform/selectionFrame';

/**
 * Three seconds, so that `moments` runs from the film's first instant to its end and has times
 * both on keys and between them.
 */
const film = { ...createProject(), duration: 3 };
const moments = [0, 0.5, 1, 1.7, 3];

/** Keys at these times. */
const keys = (property: string, values: Record<number, number>, easing: Track[number]['easing'] = 'ease-in-out') =>
  Object.entries(values)
    .map(([time, value]) => ({ id: `${property}${time}`, time: Number(time), value, easing }))
    .sort((a, b) => a.time - b.time);

/**
 * `x` and `y` are the middle of the box, so without other fields it spans 150 to 250 across and
 * 170 to 230 down. `fields` comes last and wins over these defaults.
 */
const make = (id: string, fields: Partial<Layer>) =>
  createLayer('rectangle', film, { id, width: 100, height: 60, x: 200, y: 200, cornerRadius: 0, ...fields });

/** Pulls the lower right corner of the selection at `time`. The result has the layers before and after. */
function pull(layers: readonly Layer[], time: number, autoKey: boolean) {
  // Each editor made here has to be stopped by whoever made it.
  const { editor, stop } = createTestEditor({ ...film, layers });
  const ids = layers.map(({ id }) => id);
  // With snapping off and the aspect free, the pull follows the pointer alone, on each axis by its
  // own amount. One layer is selected by `selectedLayerId` only, and the list of ids is set just
  // for several.
  editor.store.setState({
    selectedLayerId: ids[0],
    selectedLayerIds: ids.length > 1 ? ids : null,
    snapToGuides: false,
    aspectLocked: false,
    autoKey,
  });
  // Comes before the corner is read, because the selection's frame depends on the time.
  editor.playback.seekTime(time);
  const pointer = canvasPointer(editor);
  const [x, y] = selectionFrameOf(editor.state)?.corners[3] ?? [0, 0];
  // The gesture is begun directly with the number of the corner, so the test does not depend on
  // finding the handle under the pointer.
  editor.canvas.beginCanvasGesture(pointer.down(x, y), 'scale', layers[0], 3);
  for (const step of [10, 25, 40]) pointer.move(x + step, y + step / 2);
  pointer.end(x + 40, y + 20);
  // Read before the undo, which puts the old layers back. A single undo must take back the three
  // moves together, and this is checked in each case that uses `pull`.
  const after = editor.state.view.layers;
  editor.document.undoEdit();
  expect(editor.state.view.layers).toEqual(layers);
  stop();
  return layers.map((before, k) => ({ before, after: after[k] }));
}

/**
 * A layer's own coordinates have their origin in its middle, so a box of 100 by 60 has this corner
 * at -50, -30. The pose then turns, mirrors and scales it into the composition.
 */
function upperLeft(layer: Layer, time: number): Vector {
  const pose = layerPoseAt(layer, time);
  return layerPointToParent(pose, [-pose.width / 2, -pose.height / 2]);
}

/** Its handles change its frame, and not its scale. */
const cropped: Partial<Layer> = {
  svg: { root: { tag: 'svg', attrs: {}, children: [] }, width: 9, height: 9 },
  clipToRoundedBounds: true,
};

/**
 * The same keys on both axes, so the layer grows evenly.
 */
const scaled = (values: Record<number, number>, easing?: Track[number]['easing']) => ({
  scaleX: keys('scaleX', values, easing),
  scaleY: keys('scaleY', values, easing),
});

// Each case has the end of the test's name, the playhead's time during the pull, and the fields
// that differ from the plain box.
test.each<[string, number, Partial<Layer>]>([
  ['grows by keys', 1, { tracks: scaled({ 0: 0.5, 1: 1, 2: 0.8 }) }],
  ['grows, and is pulled between its keys', 0.5, { tracks: scaled({ 0: 0.5, 1: 1 }) }],
  ['slides in, rests and grows', 2, { tracks: { x: keys('x', { 0: -100, 0.5: 200 }), ...scaled({ 1.5: 1, 2: 1.5 }) } }],
  ['slides and never grows', 0.5, { tracks: { x: keys('x', { 0: 100, 3: 300 }), y: keys('y', { 1: 100, 2: 300 }) } }],
  [
    'lies turned and grows by one side',
    1,
    { rotation: 30, tracks: { scaleX: keys('scaleX', { 0: 1, 1: 2, 1.7: 1 }) } },
  ],
  [
    'grows at other times by each side',
    1,
    { rotation: 30, tracks: { ...scaled({ 0: 1, 3: 2 }), scaleY: keys('y', { 1: 1 }) } },
  ],
  ['is mirrored', 1, { scaleX: -1, rotation: 200, tracks: { x: keys('x', { 0: 100, 3: 300 }, 'linear') } }],
  ['slides and is cropped', 0.5, { ...cropped, rotation: 30, tracks: { x: keys('x', { 0: 100, 3: 300 }) } }],
  [
    'slides while its crop opens',
    1,
    { ...cropped, tracks: { x: keys('x', { 0: 100, 1: 300 }), width: keys('width', { 0: 40, 1: 100 }) } },
  ],
  ['jumps to another size', 1.5, { tracks: scaled({ 0: 1, 1: 1.5, 2: 1 }, 'hold') }],
])('the corner opposite to the pulled one stays at all times, where a layer %s', (_, time, fields) => {
  // The corner has to hold whether or not the pull may set keys of its own. The message names the
  // moment at which it moved.
  for (const autoKey of [false, true])
    for (const { before, after } of pull([make('one', fields)], time, autoKey))
      for (const moment of moments)
        for (const axis of [0, 1] as const)
          expect(upperLeft(after, moment)[axis], `${moment} s`).toBeCloseTo(upperLeft(before, moment)[axis], 6);
});

// The result of one pull goes into a second editor as a starting layer, so the drag meets whatever
// tracks the pull has left.
test('what grew by keys is pulled and then dragged, and stays where it was dragged', () => {
  const [{ after: pulled }] = pull([make('one', { tracks: scaled({ 0: 1, 1: 1.5, 2: 1 }) })], 1, false);
  const { editor, stop } = createTestEditor({ ...film, layers: [pulled] });
  editor.store.setState({ selectedLayerId: pulled.id, snapToGuides: false });
  editor.playback.seekTime(2);
  const pointer = canvasPointer(editor);
  editor.canvas.beginCanvasGesture(pointer.down(200, 200), 'move', pulled);
  pointer.move(230, 200);
  pointer.end(230, 200);
  const [moved] = editor.state.view.layers;
  // Dragged at 2 s by 30 to the right, the layer must lie 30 further at the other moments too, not
  // only at the playhead.
  for (const moment of moments)
    expect(layerPoseAt(moved, moment).x - layerPoseAt(pulled, moment).x, `${moment} s`).toBeCloseTo(30);
  stop();
});

test('what is pulled beside others is as it was beyond the keys around the playhead', () => {
  const tracks = scaled({ 0: 1, 1: 1.5, 2: 1 });
  // The second layer is turned and lies elsewhere, but has the same keys at 0, 1 and 2 s. The pull
  // happens on the middle key.
  const layers = [make('one', { tracks }), make('two', { x: 350, rotation: 45, tracks })];
  for (const { before, after } of pull(layers, 1, false)) {
    // The scale was 1.5 here. Without this check the comparison below would also pass if the pull
    // had done nothing.
    expect(layerPoseAt(after, 1).scaleX).toBeGreaterThan(1.6);
    const placeAt = (layer: Layer, time: number) =>
      (['x', 'y', 'scaleX', 'scaleY'] as AnimatableProperty[]).map((property) => layerPoseAt(layer, time)[property]);
    // Compared exactly, not nearly: the neighbouring keys at 0 and 2 s and the rest after them
    // must be left as they were.
    for (const moment of [0, 2, 3]) expect(placeAt(after, moment)).toEqual(placeAt(before, moment));
  }
});
