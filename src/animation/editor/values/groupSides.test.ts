/*
 * Groups two rectangles in a test editor and checks that the group's sides read, type and grow as
 * they appear on screen. The helper converts between the stored side and the shown one with
 * `propertyScale`, multiplying to read and dividing to type. The expected boxes follow from the
 * two parts, which together span 80 to 180 across and 90 to 150 down, so their middle at (130,
 * 120) has to stay put whenever a side changes.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject, type Layer, layerPoseAt, type Track } from '#animation/document';
import { propertyScale } from '#animation/timeline';
import { shownBounds } from '../layers/shownBounds';
import { createTestEditor } from '../testing/createTestEditor';

const film = { ...createProject(), width: 1000, height: 640, duration: 3 };
/**
 * Places are middles: x = 100 with a width of 40 spans 80 to 120.
 */
const make = (id: string, fields: Partial<Layer> = {}) =>
  createLayer('rectangle', film, { id, width: 40, height: 60, x: 100, y: 120, cornerRadius: 0, ...fields });
/**
 * Whole-number times come out of `Object.entries` in ascending order, however they were written;
 * the time also serves as the key's id.
 */
const keys = (values: Record<number, number>): Track =>
  Object.entries(values).map(([time, value]) => ({ id: time, time: Number(time), value, easing: 'linear' }));

/** A group of 100 × 60 in the upper left corner of its film, and what people see and do there. */
function openGroup(fields: Partial<Layer> = {}) {
  const { editor } = createTestEditor({ ...film, layers: [make('a', fields), make('b', { ...fields, x: 160 })] });
  // Proportions are released so that typing one side leaves the other alone.
  editor.store.setState({ selectedLayerId: 'a', selectedLayerIds: ['a', 'b'], aspectLocked: false });
  // The group is made at 1 s, when the parts with tracks in the tests below have reached their
  // full look.
  editor.playback.seekTime(1);
  editor.layers.groupSelectedLayers();
  // Looked up on each call, since every edit puts another layer object into the view.
  const group = () => editor.state.view.layers[0];
  const scaleAt = (side: 'width' | 'height') => propertyScale(group(), side, editor.state.time, editor.state.view);
  return {
    editor,
    shown: (side: 'width' | 'height') => layerPoseAt(group(), editor.state.time)[side] * scaleAt(side),
    type: (side: 'width' | 'height', value: number) =>
      editor.values.setSelectedLayerValues({ [side]: value / scaleAt(side) }),
    // Left, top, right and bottom, rounded to hundredths so that floating-point noise doesn't fail
    // a comparison.
    boxAt(time: number) {
      const { minX, minY, maxX, maxY } = shownBounds(group(), time, editor.state.view);
      return [minX, minY, maxX, maxY].map((place) => Math.round(place * 100) / 100);
    },
  };
}

test('a group is as wide and high as one sees it, and grows about its middle', () => {
  const { editor, shown, type, boxAt } = openGroup();
  expect([shown('width'), shown('height')]).toEqual([100, 60]);
  const before = editor.state.view.layers;
  type('width', 200);
  // 100 more in width is split evenly: 80 − 50 = 30 and 180 + 50 = 230.
  expect(boxAt(1)).toEqual([30, 90, 230, 150]);
  type('height', 30);
  expect(boxAt(1)).toEqual([30, 105, 230, 135]);
  type('width', 100);
  type('height', 60);
  // Typing the first sizes again must restore the layers completely, with no leftover shift in the
  // group or its parts.
  expect([boxAt(1), editor.state.view.layers]).toEqual([[80, 90, 180, 150], before]);
});

test('with automatic keys a group grows about its middle between them, too', () => {
  const { editor, type, boxAt } = openGroup();
  editor.screen.toggleAutoKey();
  editor.playback.seekTime(0);
  type('width', 100.5);
  editor.playback.seekTime(2);
  type('width', 200);
  // Both keyed times, times between them and one after the last key.
  for (const time of [0, 0.5, 1, 1.7, 3]) {
    const [left, , right] = boxAt(time);
    // Left plus right is twice the middle, 2 × 130, whatever the width is. The tolerance of 0.05
    // leaves room for the rounding in `boxAt`.
    expect(left + right, `${time} s`).toBeCloseTo(260, 1);
  }
});

test.each<[string, Partial<Layer>]>([
  ['have yet to fade in', { tracks: { opacity: keys({ 0: 0, 1: 100 }) } }],
  ['have yet to grow from nothing', { tracks: { scaleX: keys({ 0: 0, 1: 1 }), scaleY: keys({ 0: 0, 1: 1 }) } }],
])('a group whose parts %s has the size that it will have', (_, fields) => {
  const { editor, shown } = openGroup(fields);
  const seen = [shown('width'), shown('height')];
  editor.playback.seekTime(0);
  expect([shown('width'), shown('height')]).toEqual(seen);
});

test('the value pad and the graph let a group grow about its middle', () => {
  const { editor, boxAt } = openGroup();
  const { id, width } = editor.state.view.layers[0];
  // "start" only opens the pad and ignores the values. "update" and "commit" both work from the
  // layer as it was then, so the width doubles once, not twice.
  for (const phase of ['start', 'update', 'commit'] as const)
    editor.values.adjustLayerValues(id, { width: width * 2 }, phase);
  expect(boxAt(1)).toEqual([30, 90, 230, 150]);
  editor.keys.toggleKeyAtPlayhead(id, 'width');
  const track = editor.graph.applyGraphTrackChange(id, 'width', [], 'start') ?? [];
  // Every key gets the first width again, so the box must return to where it began.
  const wider = track.map((key) => ({ ...key, value: width }));
  editor.graph.applyGraphTrackChange(id, 'width', wider, 'commit', 1);
  expect(boxAt(1)).toEqual([80, 90, 180, 150]);
});

test('what has yet to fly in is left out of the middle about which a group grows', () => {
  // At 0 s this part spans −320 to −280, left of the film. Counting it would put the middle at
  // (−320 + 180) / 2 = −70 instead of at the other part's 160.
  const flying = make('a', { tracks: { x: keys({ 0: -300, 1: 100 }) } });
  const { editor } = createTestEditor({ ...film, layers: [flying, make('b', { x: 160 })] });
  editor.store.setState({ selectedLayerId: 'a', selectedLayerIds: ['a', 'b'] });
  editor.layers.groupSelectedLayers();
  expect(editor.state.view.layers[0]).toMatchObject({ x: 160, y: 120 });
});
