/*
 * Checks that ready motions and transitions still fit a layer after it is dragged, scaled, keyed,
 * aligned, copied or restored. The tests start from one card in a three-second film, act through
 * the editor's gestures and commands, and compare property values at several times. Edits depend
 * on the playhead, so the seek has to come before the action. The helpers at the end read the
 * selected layer anew, run commands by id and perform one fixed drag, from which the expected
 * numbers follow.
 */
import { expect, test } from 'vitest';
import {
  type AnimatableProperty,
  animatableProperties,
  createLayer,
  createProject,
  type Layer,
  type LayerPose,
  layerPointToParent,
  layerPoseAt,
  motionPresets,
  parseProjectFile,
  propertyValueAt,
} from '#animation/document';
import { applyLookRecipe, lookRecipes } from '#animation/timeline';
import type { Vector } from '#basics';
import { selectionFrameOf } from '../canvas/transform/selectionFrame';
import { keyTransformAtPlayhead } from '../commands/keyTransformAtPlayhead';
import type { Editor } from '../Editor';
import { canvasPointer } from '../testing/canvasPointer';
import { createTestEditor } from '../testing/createTestEditor';
import { selectedLayerOf } from './selectedLayerOf';

const film = { ...createProject('Film'), width: 512, height: 512, duration: 3 };
/**
 * The position is the card's centre, so at rest it spans 140 to 260 across and 180 to 260 down.
 */
const card = createLayer('rectangle', film, { id: 'card', x: 200, y: 220, width: 120, height: 80 });
/**
 * 31 samples from 0 to 3 seconds, both ends included.
 */
const moments = Array.from({ length: 31 }, (_, k) => k / 10);

/**
 * Returns only the values it can foretell at the playhead. Properties left out are still checked
 * for an even change over time.
 */
type Step = (editor: Editor, shown: LayerPose) => Partial<LayerPose>;

/** What people do next, and what the layer then shows at that moment. */
const nextSteps: Record<string, Step> = {
  'drag it'(editor, { x, y }) {
    drag(editor, 'move', [x, y]);
    return { x: x + 30, y: y + 20 };
  },
  'pull its corner'(editor, shown) {
    const corner = selectionFrameOf(editor.state)?.corners[3];
    if (!corner) return {};
    // The top left corner in the parent's space. It has to stay put while the bottom right one is
    // pulled, whatever scale and rotation the motion gives at this moment.
    const opposite = (pose: LayerPose) => layerPointToParent(pose, [-pose.width / 2, -pose.height / 2]);
    drag(editor, 'scale', corner);
    const pulled = layerPoseAt(selectedIn(editor), editor.state.time);
    for (const axis of [0, 1] as const) expect(opposite(pulled)[axis]).toBeCloseTo(opposite(shown)[axis]);
    expect(pulled.scaleX).not.toBeCloseTo(shown.scaleX);
    return {};
  },
  'type a place, an angle and less opacity'(editor, shown) {
    const typed = { x: 300, rotation: 50, opacity: shown.opacity / 2 };
    // One call for each value, so a later one must not spoil those set before it.
    for (const [property, value] of Object.entries(typed)) editor.values.setSelectedLayerValues({ [property]: value });
    return typed;
  },
  'slide its opacity and size'(editor, { opacity, width }) {
    const slid = { opacity: opacity * 0.8, width: width * 1.5 };
    // The phases send the same final values, so 0.8 and 1.5 must count once, not once for each
    // phase.
    for (const phase of ['start', 'update', 'commit'] as const)
      editor.values.adjustLayerValues(selectedIn(editor).id, slid, phase);
    return slid;
  },
  'copy it and drag the copy'(editor, { x, y }) {
    run(editor, 'duplicate');
    drag(editor, 'move', [x, y]);
    // The drag gives 30 and 20; the other 16 each way is how far the copy is expected to lie from
    // its original.
    return { x: x + 46, y: y + 36 };
  },
  'delete it and think better of it'(editor) {
    run(editor, 'delete');
    expect(editor.state.view.layers).toEqual([]);
    // Undo must bring back the selection too, since reading the selected layer afterwards throws
    // without one.
    run(editor, 'undo');
    return {};
  },
};

test.each([
  ...motionPresets.map(({ id }) => [id, (editor: Editor) => editor.layers.applyMotionPresetToLayer(id, {})] as const),
  ...lookRecipes.map(({ id }) => [id, (editor: Editor) => applyTransition(editor, id)] as const),
])('%s goes with its layer, whatever people do next and when, also in a saved film', (_, apply) => {
  const { editor, stop } = createTestEditor({ ...film, layers: [card] });
  editor.store.setState({ selectedLayerId: card.id });
  apply(editor);
  // Without this, a motion that changed nothing would let the checks below pass for no reason.
  expect(editor.state.project.layers).not.toEqual([card]);
  const steps = Object.entries(nextSteps);
  // The second project has been through the file format, so whatever ties a motion to its layer
  // must survive saving.
  for (const project of [editor.state.project, parseProjectFile(JSON.stringify(editor.state.project))])
    for (const time of [0.4, 1.2, 1.7, 2.6])
      for (const [name, step] of steps) {
        // A new editor for each of the 48 combinations (2 projects, 4 times, 6 steps) keeps one
        // step from affecting the next.
        const next = createTestEditor(project);
        // Snapping or a locked aspect would bend the drags away from the expected numbers.
        next.editor.store.setState({ selectedLayerId: project.layers[0].id, aspectLocked: false, snapToGuides: false });
        next.editor.playback.seekTime(time);
        const [before] = project.layers;
        const expected = step(next.editor, layerPoseAt(before, time));
        const after = selectedIn(next.editor);
        const at = `${name} at ${time} s`;
        for (const property of animatableProperties) {
          const value = expected[property];
          // Compared with undefined because 0 is a value that can be expected.
          if (value !== undefined)
            expect(propertyValueAt(after, property, time), `${at}: ${property}`).toBeCloseTo(value);
          expect(isWholeChange(before, after, property), `${at}: ${property} at other times`).toBe(true);
        }
        expect(next.editor.state.selectedKeys, at).toEqual([]);
        next.stop();
      }
  stop();
});

test.each(['slide-in-left', 'slide-out-right'])(
  'a way that somebody keys after %s leads where they meant',
  (preset) => {
    const { editor, stop } = createTestEditor({ ...film, layers: [card] });
    editor.store.setState({ selectedLayerId: card.id, snapToGuides: false });
    editor.layers.applyMotionPresetToLayer(preset, {});
    const [ready] = editor.state.view.layers;
    editor.playback.seekTime(1);
    editor.keys.toggleKeyAtPlayhead(card.id, 'x');
    editor.playback.seekTime(2);
    drag(editor, 'move', [card.x, card.y]);
    // The distance from the layer as the preset left it, which cancels out the preset's own
    // movement.
    const wayAt = (time: number) => propertyValueAt(selectedIn(editor), 'x', time) - propertyValueAt(ready, 'x', time);
    // The key at 1 second holds the old place, so the drag at 2 seconds must change nothing before
    // it.
    expect([0, 0.5, 1].map(wayAt)).toEqual([0, 0, 0]);
    expect(wayAt(1.5)).toBeGreaterThan(5);
    for (const time of [2, 2.1, 2.5, 2.9]) expect(wayAt(time)).toBeCloseTo(30);

    // Takes away the key at 2 seconds. The one at 1 second has no distance from the preset, so the
    // whole way returns to 0.
    editor.keys.toggleKeyAtPlayhead(card.id, 'x');
    for (const time of [1.5, 2, 2.5, 2.9]) expect(wayAt(time)).toBeCloseTo(0);
    run(editor, 'undo');

    // Other entrances and exits, however often they change, lead to that way and go on from it.
    const ways = [0.8, 1.5, 2.2].map(wayAt);
    for (const id of ['slide-out-left', 'slide-in-left', 'slide-in-right', 'slide-out-right'])
      editor.layers.applyMotionPresetToLayer(id, {});
    const now = selectedIn(editor);
    // These times lie between entrance and exit, where only the way made by hand shows.
    for (const [k, time] of [0.8, 1.5, 2.2].entries())
      expect(propertyValueAt(now, 'x', time)).toBeCloseTo(card.x + ways[k]);
    // The last presets applied both slide on the right, 42 pixels off: 200 + 42 at the start, and
    // 200 + 30 + 42 at the end, as the way made by hand is kept.
    expect([0, 3].map((time) => propertyValueAt(now, 'x', time))).toEqual([card.x + 42, card.x + 30 + 42]);
    stop();
  },
);

test('a layer that somebody makes larger between two ready motions does so evenly, and stays there until it leaves', () => {
  const { editor, stop } = createTestEditor({ ...film, layers: [card] });
  editor.store.setState({ selectedLayerId: card.id, aspectLocked: false, snapToGuides: false });
  for (const id of ['pop-in', 'slide-out-right']) editor.layers.applyMotionPresetToLayer(id, {});
  editor.playback.seekTime(1);
  keyTransformAtPlayhead(editor);
  editor.playback.seekTime(2);
  drag(editor, 'scale', selectionFrameOf(editor.state)?.corners[3] ?? [0, 0]);
  const grown = layerPoseAt(selectedIn(editor), 2);
  // Pulling by 30 and 20 makes 120 by 80 into 150 by 100, which is 1.25 both ways. The centre
  // moves by half the pull, as the opposite corner stays.
  expect(grown).toMatchObject({ x: card.x + 15, y: card.y + 10, scaleX: 1.25, scaleY: 1.25 });
  drag(editor, 'move', [grown.x, grown.y]);
  const moved = { ...grown, x: grown.x + 30, y: grown.y + 20 };
  for (const property of ['x', 'y', 'scaleX', 'scaleY'] as const) {
    const [half, ...later] = [1.5, 2, 2.1, 2.2].map((time) => propertyValueAt(selectedIn(editor), property, time));
    // 1.5 is midway between the keys at 1 and 2 seconds: x goes from 200 to 245, so 222.5 here.
    expect(half, property).toBeCloseTo((card[property] + moved[property]) / 2);
    for (const value of later) expect(value, property).toBeCloseTo(moved[property]);
  }
  stop();
});

test('a layer with a ready motion keeps its proportions where somebody has keyed one scale alone and pulls its corner', () => {
  const { editor, stop } = createTestEditor({ ...film, layers: [card] });
  editor.store.setState({ selectedLayerId: card.id, snapToGuides: false });
  editor.layers.applyMotionPresetToLayer('pop-in', {});
  editor.playback.seekTime(1);
  editor.keys.toggleKeyAtPlayhead(card.id, 'scaleX');
  editor.playback.seekTime(2);
  drag(editor, 'scale', selectionFrameOf(editor.state)?.corners[3] ?? [0, 0]);
  // Shows that the pull did enlarge the layer; two scales that never changed would be equal as
  // well.
  expect(propertyValueAt(selectedIn(editor), 'scaleX', 2)).toBeGreaterThan(1.1);
  for (const time of [0.5, 1, 1.5, 2, 3]) {
    const { scaleX, scaleY } = layerPoseAt(selectedIn(editor), time);
    expect(scaleY, `at ${time} s`).toBeCloseTo(scaleX);
  }
  stop();
});

// Each row has the x expected at all times afterwards. Where the larger size is kept, x rests at
// 215; where the key at 2 seconds goes, the old size and x = 200 return.
test.each<[string, number, (editor: Editor) => void]>([
  ['a ready motion changes its size', card.x + 15, ({ layers }) => layers.applyMotionPresetToLayer('pulse', {})],
  [
    'its size has no keys',
    card.x + 15,
    (editor) => forBothScales((scale) => editor.keys.toggleAnimation(card.id, scale)),
  ],
  ['its size stays', card.x, (editor) => forBothScales((scale) => editor.keys.toggleKeyAtPlayhead(card.id, scale))],
])('a layer that grew from a corner no longer moves once %s', (_, x, step) => {
  const { editor, stop } = createTestEditor({ ...film, layers: [card] });
  editor.store.setState({ selectedLayerId: card.id, aspectLocked: false, snapToGuides: false });
  forBothScales((scale) => editor.keys.toggleAnimation(card.id, scale));
  editor.playback.seekTime(2);
  drag(editor, 'scale', selectionFrameOf(editor.state)?.corners[3] ?? [0, 0]);
  // Growing from a corner also moves the centre by 15 over the 2 seconds, thus 7.5 halfway.
  expect(propertyValueAt(selectedIn(editor), 'x', 1)).toBeCloseTo(card.x + 7.5);
  step(editor);
  for (const time of [0, 1, 2, 3]) expect(propertyValueAt(selectedIn(editor), 'x', time)).toBeCloseTo(x);
  stop();
});

test.each(['slide-in-left', 'pop-in', 'slide-out-right', 'orbit'])(
  'a layer that is centred or aligned anywhere in %s rests there',
  (preset) => {
    const { editor, stop } = createTestEditor({ ...film, layers: [card] });
    editor.store.setState({ selectedLayerId: card.id });
    editor.layers.applyMotionPresetToLayer(preset, {});
    for (const time of [0, 0.3, 1.5, 2.8]) {
      editor.playback.seekTime(time);
      editor.layers.alignSelectionToComposition('x', 'min');
      // Reads the layer's own x, not the one shown at the playhead: 60 puts the left edge of the
      // 120 wide card at 0.
      expect(selectedIn(editor).x, `at ${time} s`).toBeCloseTo(card.width / 2, 1);
      editor.layers.centerSelection();
      expect(selectedIn(editor), `at ${time} s`).toMatchObject({
        x: expect.closeTo(256, 1),
        y: expect.closeTo(256, 1),
      });
    }
    stop();
  },
);

/** Whether a property is another one by as much, or by the same share, at all times. */
function isWholeChange(before: Layer, after: Layer, property: AnimatableProperty): boolean {
  const pairs = moments.map((time) => [before, after].map((layer) => propertyValueAt(layer, property, time)));
  // Compares with the first change; an empty list counts as the same.
  const isSame = (changes: number[]) => changes.every((change) => Math.abs(change - changes[0]) < 1e-6);
  return (
    isSame(pairs.map(([from, to]) => to - from)) ||
    isSame(pairs.flatMap(([from, to]) => (from || to ? [to / from] : [])))
  );
}

function forBothScales(run: (scale: 'scaleX' | 'scaleY') => void): void {
  run('scaleX');
  run('scaleY');
}

function selectedIn({ state }: Editor): Layer {
  // Reads the state at each call, so call it again after an edit instead of keeping the result.
  const layer = selectedLayerOf(state);
  if (!layer) throw new Error('No layer is selected.');
  return layer;
}

function run(editor: Editor, id: string): void {
  // An id that no command has does nothing here.
  editor.commands
    .list()
    .find((command) => command.id === id)
    ?.run();
}

/** From a place 30 pixels to the right and 20 down. */
function drag(editor: Editor, mode: 'move' | 'scale', [x, y]: Vector): void {
  const pointer = canvasPointer(editor);
  editor.canvas.beginCanvasGesture(pointer.down(x, y), mode, selectedIn(editor));
  // Positions count from the start of the drag: the end at 30 and 20 replaces this step, it does
  // not add to it.
  pointer.move(x + 10, y + 10);
  pointer.end(x + 30, y + 20);
}

function applyTransition(editor: Editor, id: string): void {
  // Of the tested times, 1.2 lies within this half second, 0.4 before it, 1.7 and 2.6 after.
  const timing = { start: 1, duration: 0.5 };
  editor.layers.applyLookRecipeToSelection((view, ids) => applyLookRecipe(view, ids, id, timing), timing.start);
}
