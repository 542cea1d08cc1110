/*
 * Compares three views of a path layer's size: what the panel reads, what is typed into it and
 * what is drawn. Reading multiplies the stored side by `propertyScale` and typing divides by it,
 * while the drawn size is measured separately from the outline's bounds. The tests hold these
 * together for library shapes, for keyed sizes and for kept proportions, and check reading alone
 * for paths that have no extent to scale.
 */
import { expect, test } from 'vitest';
import {
  createLayer,
  createProject,
  insertLibraryShape,
  type Layer,
  layerBounds,
  layerPoseAt,
  unplaced,
} from '#animation/document';
import { propertyScale } from '#animation/timeline';
import { createTestEditor } from '../testing/createTestEditor';

const film = { ...createProject(), width: 500, height: 500, duration: 3 };

/** A layer with what people read, type and see of its sides at the playhead. */
function open(layer: Layer) {
  const { editor } = createTestEditor({ ...film, layers: [layer] });
  // Proportions start out released, so a test that wants them kept has to toggle the lock.
  editor.store.setState({ selectedLayerId: layer.id, aspectLocked: false });
  const now = () => editor.state.view.layers[0];
  const pose = () => layerPoseAt(now(), editor.state.time);
  const scaleOf = (side: 'width' | 'height') => propertyScale(pose(), side, editor.state.time, editor.state.view);
  return {
    editor,
    now,
    read: () => [pose().width * scaleOf('width'), pose().height * scaleOf('height')],
    type: (side: 'width' | 'height', value: number) =>
      editor.values.setSelectedLayerValues({ [side]: value / scaleOf(side) }),
    drawn() {
      // `unplaced` is spread after the pose and so overrides its placement; without a stroke the
      // bounds are those of the outline alone.
      const { minX, minY, maxX, maxY } = layerBounds({ ...pose(), ...unplaced, strokeWidth: 0 });
      return [maxX - minX, maxY - minY];
    },
  };
}

/**
 * Rounds to six decimals, since dividing and multiplying by a scale leaves small errors.
 */
const expectNear = (sizes: number[], expected: number[]) =>
  expect(sizes.map((size) => Math.round(size * 1e6) / 1e6)).toEqual(expected);

test.each(['capsule', 'heart', 'cloud', 'arc', 'hexagon'])(
  'a new %s says how large it is, and is drawn 300 × 90 once that is typed',
  (id) => {
    const { read, type, drawn, now } = open(insertLibraryShape(id, film));
    // Only the longer side is the same for all these shapes; the other depends on the shape.
    expectNear([Math.max(...read())], [160]);
    const { points } = now();
    type('width', 300);
    type('height', 90);
    expectNear([...read(), ...drawn()], [300, 90, 300, 90]);
    // `toBe` asks for the very same array: resizing changes the sides and must not rewrite the
    // points.
    expect(now().points).toBe(points);
  },
);

test('a size with keys is the one that is drawn at each of their times', () => {
  const { editor, read, type, drawn } = open(insertLibraryShape('capsule', film));
  editor.screen.toggleAutoKey();
  type('width', 300);
  editor.playback.seekTime(2);
  type('width', 50);
  // 175 is halfway between 300 and 50, so an interpolated width has to be drawn as it reads, too.
  for (const [time, width] of [
    [0, 300],
    [1, 175],
    [2, 50],
  ]) {
    editor.playback.seekTime(time);
    expectNear([read()[0], drawn()[0]], [width, width]);
  }
});

test('the proportions of a path are those that are drawn', () => {
  const { editor, read, type, drawn } = open(insertLibraryShape('drop', film));
  const [width, height] = drawn();
  // The lock was off, so this turns it on; doubling the height must then double the width as well.
  editor.screen.toggleAspectLock();
  type('height', height * 2);
  expectNear([read()[0] / width, read()[1] / height, drawn()[0] / width], [2, 2, 2]);
});

// The line's points have no height although the layer says 1, and the empty path has no points at
// all. Neither gives an outline to measure a scale by, so only the value read back is checked.
test.each<[string, Partial<Layer>]>([
  [
    'a level line',
    {
      points: [
        { x: 0, y: 0 },
        { x: 40, y: 0 },
      ],
      closed: false,
      width: 40,
      height: 1,
    },
  ],
  ['an empty path', { points: [] }],
])('%s reads as what was typed', (_, fields) => {
  const { read, type } = open(createLayer('path', film, fields));
  type('width', 300);
  type('height', 90);
  expectNear(read(), [300, 90]);
});
