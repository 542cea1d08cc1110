/*
 * Runs a timeline without React against an owner with a store of its own. Tests put the owner into
 * a state, drive the timeline by key drags, bar drags, modes, scrubbing or the choice of layers,
 * and read the outcome from both stores or from a mock. Key and bar drags are pressed at x = 100,
 * so a move to 150 is 50 px, which makes 0.25 s or 15 frames at 60 to a second. The film lasts 3
 * s; in layer a, x has keys on frames 30, 60 and 120, y on 30, 60 and 150.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { KeyRef } from '#animation/document';
import { createTimelineOwner, timelineProject } from '../testing/timelineOwner';
import { createTimeline, type Timeline } from './createTimeline';
import type { LayerTimePart, ShownInTimeline } from './TimelineOwner';

let owner: ReturnType<typeof createTimelineOwner>;
let timeline: Timeline;
/**
 * Shared by all tests, so it is cleared before each; otherwise calls of an earlier drag would
 * count in the next one.
 */
const onDragLayerTime = vi.fn();

/**
 * Changes the owner from outside, as another part of the program would; the timeline has to react
 * by itself.
 */
const show = (changes: Partial<ShownInTimeline>) => owner.store.setState(changes);

beforeEach(() => {
  owner = createTimelineOwner();
  onDragLayerTime.mockClear();
  timeline = createTimeline({ ...owner.owner, onDragLayerTime });
  // The panel does this in a layout effect; nothing is mounted here, so it is called by hand.
  timeline.start();
  // 600 px of tracks: 200 px to a second, 10 px to 3 frames.
  timeline.store.setState({ width: 960 });
});

/**
 * The first letter of the id is taken as the property, so "y1" is a key of y. This works only for
 * properties named by one letter.
 */
const key = (id: string, layerId = 'a') => ({ layerId, property: id[0], id }) as KeyRef;

/**
 * Looks the key up in the owner's present project, so a mistyped id fails at once. The result is
 * false where the key may not be dragged.
 */
function press(ref: KeyRef, modifiers: { altKey?: boolean; shiftKey?: boolean } = {}) {
  const layer = owner.store.getState().project.layers.find(({ id }) => id === ref.layerId);
  const pressed = layer?.tracks[ref.property]?.find(({ id }) => id === ref.id);
  if (!pressed) throw new Error('There is no such key.');
  const keys = { altKey: false, shiftKey: false, hasCommand: false, ...modifiers };
  return timeline.keyDrag.press({ ref, key: pressed, x: 100, focus() {}, ...keys });
}

// The key starts on frame 60. At 107 it has gone 7 px, or 2.1 frames, and lands on 62. At 0 it
// would land on 30, where y0 stands, so it stays on 60. At 295 it comes to 118.5 and snaps to x2
// on 120.
test.each<[string, number, boolean, number]>([
  ['by 3 px, which is no drag', 103, false, 60],
  ['by 7 px', 107, false, 62],
  ['far beyond the start', -900, false, 0],
  ['to a frame that is taken', 0, false, 60],
  ['with Shift to just beside a key of another property', 295, true, 120],
  ['with Shift to a place with nothing near', 200, true, 90],
])('a key dragged %s', (_, x, isSnapping, frame) => {
  press(key('y1'));
  timeline.keyDrag.move(x, isSnapping);
  // The guide is in seconds: frame 120 gives 2. Without a snap there is none, even with Shift
  // held.
  expect(timeline.store.getState().snapGuide).toBe(isSnapping && frame === 120 ? 2 : null);
  timeline.keyDrag.release();
  // Keys are listed by time, so y1 comes first once it is on frame 0, ahead of y0 on 30.
  expect(owner.framesOf('a', 'y')[frame ? 1 : 0]).toBe(frame);
  expect(owner.store.getState().time * 60).toBeCloseTo(frame);
  expect(timeline.store.getState()).toMatchObject({ holdTime: null, snapGuide: null });
});

// The playhead starts on frame 90. A move to 113 is 3.9 frames and gives 64, not 63, where the
// move before had left the key. A move to 196 gives 88.8, near enough to 90 to snap, although the
// press has already taken the playhead away from there.
test('with Shift a key snaps to where the playhead stood, and not to its own last place', () => {
  for (const [x, frame] of [
    [113, 64],
    [196, 90],
  ]) {
    owner.store.setState({ project: timelineProject(), selectedKeys: [], time: 1.5 });
    press(key('x1'));
    timeline.keyDrag.move(110, true);
    timeline.keyDrag.move(x, true);
    timeline.keyDrag.release();
    expect(owner.framesOf('a', 'x')).toEqual([30, frame, 120]);
  }
});

// Which of the two it is shows only on release: 3 px is still a click and leaves x1 alone, 50 px
// is a drag and keeps both.
test('a press on one of several selected keys drags them all, or selects it alone', () => {
  const selected = [key('x1'), key('y2')];
  for (const [x, after] of [
    [103, [key('x1')]],
    [150, selected],
  ] as const) {
    owner.store.setState({ selectedKeys: selected });
    press(key('x1'));
    timeline.keyDrag.move(x, false);
    timeline.keyDrag.release();
    expect(owner.store.getState().selectedKeys).toEqual(after);
  }
});

// The group moves by one common distance, limited by the key that meets an edge first. To the left
// x0 can go only 30 frames, so x1 stops on 30; to the right y2 goes from 150 to 180, so x1 stops
// on 90.
test.each([
  ['start', -900, 30],
  ['end', 900, 90],
])('the playhead stays on a key whose companion has met the %s of the film', (_, x, frame) => {
  owner.store.setState({ selectedKeys: [key('x0'), key('x1'), key('y2')] });
  press(key('x1'));
  timeline.keyDrag.move(x, false);
  expect(owner.store.getState().time * 60).toBeCloseTo(frame);
  timeline.keyDrag.release();
  expect(owner.framesOf('a', 'x')).toContain(frame);
  expect(owner.store.getState().time * 60).toBeCloseTo(frame);
});

// The release must look at the project as it is now, not as it was when the key was pressed.
test('a key that somebody else deletes while it is pressed is not selected again', () => {
  press(key('x1'));
  const { project } = owner.store.getState();
  show({ project: { ...project, layers: [] }, selected: null, selectedKeys: [] });
  timeline.keyDrag.release();
  expect(owner.store.getState()).toMatchObject({ selected: null, selectedKeys: [] });
});

test('Delete is for the selected keys, and for the one that has the focus only where there are none', () => {
  const onDeleteKeys = vi.fn();
  // Only the key drag is replaced, by one whose owner has onDeleteKeys; it reads the same owner
  // store as before.
  ({ keyDrag: timeline.keyDrag } = createTimeline({ ...owner.owner, onDeleteKeys }));
  owner.store.setState({ selectedKeys: [key('x2')] });
  timeline.keyDrag.remove(key('x1'));
  owner.store.setState({ selectedKeys: [] });
  timeline.keyDrag.remove(key('x1'));
  expect(onDeleteKeys.mock.calls).toEqual([[[key('x2')]], [[key('x1')]]]);
});

// x1 and y1 share frame 60. The move of 15 frames takes y1 along to 75 in the mode "alight" only;
// in "ae" it stays on 60.
test('where X and Y are keyed together, their keys on one frame move together', () => {
  for (const [keyframeMode, frames] of [
    ['ae', [30, 60, 150]],
    ['alight', [30, 75, 150]],
  ] as const) {
    owner.store.setState({ project: timelineProject(), selectedKeys: [], keyframeMode });
    press(key('x1'));
    timeline.keyDrag.move(150, false);
    timeline.keyDrag.release();
    expect([owner.framesOf('a', 'x'), owner.framesOf('a', 'y')]).toEqual([[30, 75, 120], frames]);
  }
});

// The playhead is at 1.5 s and the layer ends at 3. Dragging the end by -295 px gives 1.525 s,
// which snaps to the playhead, a change of -1.5. By -95 px it gives 2.525 s, which snaps to the
// key y2 at 2.5.
test.each<[string, LayerTimePart, number, boolean, number | null]>([
  ['a layer that is dragged by 3 px', 'whole', 103, false, null],
  ['a layer', 'whole', 150, false, 0.25],
  ['its end, with Shift to near the playhead', 'out', -195, true, -1.5],
  ['its end, with Shift to near a key', 'out', 5, true, -0.5],
])('%s moves by frames', (_, part, x, isSnapping, delta) => {
  const { project } = owner.store.getState();
  owner.store.setState({ time: 1.5 });
  timeline.barDrag.press(project.layers[0], part, 100);
  timeline.barDrag.move(x, isSnapping);
  // The result tells whether there was a drag. The owner hears of one twice, with the same delta:
  // on the move as preliminary and on release as final.
  expect(timeline.barDrag.release()).toBe(delta !== null);
  expect(onDragLayerTime.mock.calls).toEqual(
    delta === null ? [] : [false, true].map((isFinal) => ['a', part, delta, isFinal]),
  );
});

// The dragged scene runs from 0.5 to 1.2. Moved by 0.52 its start is at 1.02 and snaps to 1; moved
// by 0.78 its end is at 1.98 and snaps to 2. The scenes have no keys, so only their edges attract.
test.each([
  ['its start meets the end of the scene before', 0.52, 0.5],
  ['its end meets the start of the scene after', 0.78, 0.8],
])('with Shift %s', (_, moved, delta) => {
  const project = timelineProject();
  const [first] = project.layers;
  const scene = (id: string, inPoint: number, outPoint: number) => ({ ...first, id, inPoint, outPoint, tracks: {} });
  const layers = [scene('before', 0, 1), scene('dragged', 0.5, 1.2), scene('after', 2, 3)];
  owner.store.setState({ project: { ...project, layers }, time: 0 });
  timeline.barDrag.press(layers[1], 'whole', 100);
  timeline.barDrag.move(100 + 200 * moved, true);
  timeline.barDrag.release();
  expect(onDragLayerTime.mock.lastCall?.[2]).toBeCloseTo(delta);
});

// Zoomed in, the view follows the playhead, and the press takes that from 1.5 s to the key at 1 s.
// Were the view to follow, the key would slide away under the pointer; it catches up only after
// the release.
test('the view stands still while a key is dragged, also when its press has moved the playhead', () => {
  timeline.store.setState({ zoom: 8 });
  owner.store.setState({ time: 1.5 });
  const before = timeline.core.xOf(1);
  press(key('x1'));
  expect(timeline.core.xOf(1)).toBe(before);
  timeline.keyDrag.move(140, false);
  expect(timeline.core.xOf(1)).toBe(before);
  timeline.keyDrag.release();
  expect(timeline.core.xOf(1)).not.toBe(before);
});

// A refused press still selects the locked key, so it can be looked at.
test('a locked key and a key that is only looked at are selected, but not dragged', () => {
  expect(press(key('x1', 'locked'))).toBe(false);
  expect(owner.store.getState()).toMatchObject({ selectedKeys: [key('x1', 'locked')], time: 1 });
  show({ selectedKeys: [], readOnly: true });
  expect(press(key('x1'))).toBe(false);
});

// No release comes here: turning read-only in the middle of the drag is enough to undo it, for the
// companion y2 as well as for the pressed key and the playhead.
test('a drag that is interrupted puts keys and playhead back', () => {
  owner.store.setState({ selectedKeys: [key('x1'), key('y2')] });
  press(key('x1'));
  timeline.keyDrag.move(150, false);
  expect(owner.framesOf('a', 'y')).toEqual([30, 60, 165]);
  show({ readOnly: true });
  expect([owner.framesOf('a', 'x'), owner.framesOf('a', 'y')]).toEqual([
    [30, 60, 120],
    [30, 60, 150],
  ]);
  expect(owner.store.getState().time).toBe(1);
});

test('a property of another layer opens with its graph, any other new selection shows the layer', () => {
  // Here the selection of b comes from openProperty itself, which sets the mode after selecting. A
  // selection made by the owner leads to the mode "layer" instead and closes the graph.
  timeline.modes.openProperty('b', 'rotation', true);
  expect(owner.store.getState().selected).toBe('b');
  expect(timeline.store.getState()).toMatchObject({ mode: 'property', isCurveOpen: true });
  expect(timeline.store.getState().activeProperties.b).toBe('rotation');
  owner.store.setState({ selected: 'a' });
  expect(timeline.store.getState()).toMatchObject({ mode: 'layer', isCurveOpen: false });
  owner.store.setState({ selected: null });
  expect(timeline.store.getState().mode).toBe('layers');
  owner.store.setState({ selected: 'b' });
  expect(timeline.store.getState()).toMatchObject({ mode: 'layer', isCurveOpen: false });
});

// The steps build on each other: the key arrives while the effects are open, which is no overview,
// so it opens the editor of y rather than a line.
test('choosing several layers closes what was open, and a key that gets selected opens its property', () => {
  timeline.modes.openProperty('a', 'rotation', true);
  show({ layerSelection: ['a'] });
  expect(timeline.store.getState()).toMatchObject({ mode: 'layers', isCurveOpen: false });
  show({ layerSelection: null, revealLayer: { id: 'a', effectId: 'blur' } });
  expect(timeline.store.getState().mode).toBe('effects');
  show({ selectedKeys: [key('y1')] });
  expect(timeline.store.getState()).toMatchObject({ mode: 'property', activeProperties: { a: 'y' } });
});

// In an overview the mode stays as it is; the folded layer opens so that the key's line can be
// seen.
test('a key that gets selected unfolds its layer', () => {
  timeline.store.setState({ folded: 'a' });
  show({ selectedKeys: [key('y1')] });
  expect(timeline.store.getState()).toMatchObject({ folded: null, mode: 'layer', activeProperties: { a: 'y' } });
});

// Adding turns "animated" into a fixed list: the properties with keys at that moment, x and y,
// followed by rotation. Without adding, the list is replaced.
test('what is asked for shows, and with Shift is added to what showed', () => {
  const filter = () => timeline.store.getState().filters.a;
  timeline.modes.reveal({ animatedOnly: true, additive: false });
  expect(filter()).toBe('animated');
  timeline.modes.reveal({ properties: ['rotation'], animatedOnly: false, additive: true });
  expect(filter()).toEqual(['x', 'y', 'rotation']);
  timeline.modes.reveal({ properties: ['opacity'], animatedOnly: false, additive: false });
  expect(filter()).toEqual(['opacity']);
});

/**
 * Not cleared between tests, so only its last call is compared.
 */
const onViewChange = vi.fn();
const others = {
  compositionId: null,
  participants: [],
  comments: [],
  followView: null,
  onJump() {},
  onComment() {},
  onViewChange,
};

// The active property is kept by layer: a has none stored and reports x, while b reports the
// rotation that was set before it was selected.
test('the others learn what shows as soon as there are any, and when another layer is selected', () => {
  timeline.modes.activate('b', 'rotation');
  show({ collaboration: others });
  expect(onViewChange.mock.lastCall).toMatchObject([{ mode: 'layer', property: 'x' }]);
  show({ selected: 'b' });
  expect(onViewChange.mock.lastCall).toMatchObject([{ mode: 'layer', property: 'rotation' }]);
});

// Zoom stops at 32 and the centre at the film's end, 3 s. Without a selected layer there is no
// property to edit, so the mode becomes "layers"; a view that lacks a centre makes this one follow
// the playhead.
test("somebody else's view is taken over as far as it makes sense here", () => {
  const view = { zoom: 50, centerTime: 9, scrollTop: 0, mode: 'property', property: 'y', curveOpen: true } as const;
  show({ collaboration: { ...others, followView: view } });
  expect(timeline.store.getState()).toMatchObject({ zoom: 32, centerTime: 3, mode: 'property', isCurveOpen: true });
  show({ selected: null, collaboration: { ...others, followView: { ...view, centerTime: undefined } as never } });
  expect(timeline.store.getState()).toMatchObject({ centerTime: null, mode: 'layers', isCurveOpen: false });
});

// The tracks begin at x = 360. A tap at 460 is therefore 100 px in, or 0.5 s, and the mouse on the
// ruler ends at 490, or 0.65 s. Away from the ruler, 30 px to the right take 0.15 s off the time.
test.each([
  ['a drag along the tracks moves the time against it', false, 30, 4, 0.85],
  ['a drag across them belongs to the rows', false, 4, 30, 1],
  ['a tap on the ruler goes there', true, 0, 0, 0.5],
  ['the mouse takes the playhead along the ruler, however it trembles', true, 30, 40, 0.65],
])('%s', (_, isOnRuler, dx, dy, time) => {
  owner.store.setState({ time: 1 });
  const { scrubbing } = timeline;
  scrubbing.press({ id: 1, x: 460, y: 10 }, false, isOnRuler);
  scrubbing.move({ id: 1, x: 460 + dx, y: 10 + dy });
  scrubbing.lift(1);
  expect(owner.store.getState().time).toBeCloseTo(time);
  // After any movement, even one left to the rows, the click that follows is swallowed; only a tap
  // lets it through.
  expect(scrubbing.takesClick()).toBe(dx + dy > 0);
});

// At 1 s the head is at x = 560, so 570 takes hold of it and 460 does not. In the mode "property"
// 30 px count for 0.1 s, a scale of 300 px to a second.
test.each([
  ['takes the playhead along by its head', 570, 'layer', 1.15],
  ['drags the tracks beside it', 460, 'layer', 0.85],
  ['drags the tracks where the playhead always stands in the middle', 480, 'property', 0.9],
] as const)('on the ruler a finger %s', (_, x, mode, time) => {
  owner.store.setState({ time: 1 });
  timeline.store.setState({ mode });
  const { scrubbing } = timeline;
  scrubbing.press({ id: 1, x, y: 10 }, true, true);
  scrubbing.move({ id: 1, x: x + 30, y: 10 });
  scrubbing.lift(1);
  expect(owner.store.getState().time).toBeCloseTo(time);
  expect(timeline.store.getState().centerTime).toBeNull();
});

// Moving 4 px calls off the first press, so even 400 ms begin nothing. The second stays still and
// chooses b; its own click must not remove b again. Later clicks add or remove layers and do not
// open them.
test('a long press begins to choose layers, and its click adds nothing', () => {
  vi.useFakeTimers();
  const pointer = { pointerId: 1, pointerType: 'mouse' };
  const hand = { ...pointer, shiftKey: false, ctrlKey: false, metaKey: false, isPrimary: true, button: 0 };
  const open = vi.fn();
  timeline.choice.press('b', { ...hand, clientX: 0, clientY: 0 }, () => {});
  timeline.choice.move({ ...pointer, clientX: 4, clientY: 0 });
  vi.advanceTimersByTime(400);
  expect(owner.store.getState().layerSelection).toBeNull();
  timeline.choice.press('b', { ...hand, clientX: 0, clientY: 0 }, () => {});
  vi.advanceTimersByTime(320);
  timeline.choice.click('b', hand, open);
  expect(owner.store.getState().layerSelection).toEqual(['b']);
  timeline.choice.click('a', hand, open);
  timeline.choice.click('b', hand, open);
  expect(owner.store.getState().layerSelection).toEqual(['a']);
  expect(open).not.toHaveBeenCalled();
  vi.useRealTimers();
});

test.each<[string, () => void, string[]]>([
  ['its layer is folded', () => timeline.store.setState({ folded: 'a' }), []],
  ['its group is closed', () => timeline.store.setState({ collapsed: new Set(['a:transform']) }), []],
  [
    'other properties are shown',
    () => timeline.modes.reveal({ properties: ['y'], animatedOnly: false, additive: false }),
    ['y1'],
  ],
  ['another layer opens', () => timeline.modes.expand(['b']), ['x1', 'y1']],
])('a selected key is let go when %s', (_, hide, left) => {
  show({ selectedKeys: [key('x1'), key('y1')] });
  hide();
  expect(owner.store.getState().selectedKeys.map(({ id }) => id)).toEqual(left);
  // One that is selected from elsewhere shows again.
  show({ selectedKeys: [key('x2')] });
  // An unrelated change of the timeline must not drop the key, whose line has been opened again.
  timeline.store.setState({ zoom: 2 });
  expect(owner.store.getState().selectedKeys).toEqual([key('x2')]);
  // Emptying the expanded layers would not hide the key, as the selected layer shows its
  // properties anyway; folding it does.
  timeline.store.setState({ expanded: new Set(), folded: 'a' });
  expect(owner.store.getState().selectedKeys).toEqual([]);
});
