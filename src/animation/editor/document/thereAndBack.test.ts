/*
 * Makes a change through the editor's own commands, handles and settings, takes it back by an
 * opposite change instead of undo, and expects the rendered film to look the same. Each row of the
 * table gives a playhead time and the steps to run in order; a step gets the editor and the pose
 * of the original layer at that time. The film is rendered to SVG before and after, and the two
 * are compared number by number.
 */
import { expect, test } from 'vitest';
import {
  type AnimatableProperty,
  type AnimationProject,
  createEffect,
  createLayer,
  createProject,
  effectParamsAt,
  type KeyBezier,
  type Keyframe,
  type Layer,
  layerPoseAt,
  projectToSvg,
  setEffectParameter,
  type Track,
} from '#animation/document';
import { commandGroups } from '../commands/commandGroups';
import { applyCompositionSettings, type CompositionSettings } from '../compositions/applyCompositionSettings';
import type { Editor } from '../Editor';
import { canvasPointer } from '../testing/canvasPointer';
import { createTestEditor } from '../testing/createTestEditor';

const empty = { ...createProject('Проба'), duration: 3, fps: 60 };
/**
 * The second and fourth numbers lie outside 0 to 1, so the value first falls below its start and
 * later passes its end before it settles.
 */
const overshoot: KeyBezier = [0.2, -0.4, 0.7, 1.5];

/** A square in all kinds of motion, which is the selected layer, between two others. */
const moving = createLayer('rectangle', empty, {
  id: 'moving',
  tracks: {
    x: track([0, 150, 'ease-in-out'], [1, 300, 'ease-in'], [2.5, 100]),
    y: track([2, 200], [121 / 60, 210], [122 / 60, 260]),
    rotation: track([0, 0, 'linear', overshoot], [1.5, 180, 'hold'], [2, 90]),
    opacity: track([0, 0, 'ease-out'], [0.5, 100], [3, 40]),
  },
  effects: [{ ...createEffect('blur'), tracks: { radius: track([0, 0, 'ease-in-out'], [2, 20]) } }],
});
/**
 * The neighbours begin or end within the film, at 1, 2 and 2.2 seconds, so changes of the film's
 * length meet layers that don't span it all.
 */
const below = createLayer('rectangle', empty, { id: 'below', inPoint: 1, outPoint: 2 });
const above = createLayer('ellipse', empty, { id: 'above', outPoint: 2.2 });
const project: AnimationProject = { ...empty, layers: [below, moving, above] };

/** One of the steps of a change and of its way back; `before` is the layer as it showed at the playhead. */
type Step = (editor: Editor, before: Layer) => void;

// At 0.75 the playhead lies between keys of x and halfway between the rotation keys at 0 and 1.5.
// At 1.75 the rotation is held at 180 until the key at 2. The cuts fall at 1.5, on a rotation key.
test.each<[string, time: number, ...steps: Step[]]>([
  ['a typed place', 0.75, ...typed('x', 17)],
  ['a typed angle on an overshooting way', 0.75, ...typed('rotation', 700)],
  ['a typed angle while another is held', 1.75, ...typed('rotation', 10)],
  ['a layer nudged aside', 0.75, press('nudge-layer', 'ArrowRight'), press('nudge-layer', 'ArrowLeft')],
  ['keys for what is there', 0.75, press('add-key')],
  ['a key on and off', 0.75, toggleKey, toggleKey],
  ['an angle, turned about and back by its handle', 0.75, turn(-400), turn(400)],
  ['the second part of a cut layer, moved to the start', 1.5, cut, drag('whole', -1.5), drag('whole', 1.5)],
  [
    'the same with keys that lie closer than its frames',
    1.5,
    cut,
    setRate(24),
    drag('whole', -1.5),
    drag('whole', 1.5),
  ],
  ['the first part of a cut layer, made as long as both were', 1.5, cut, press('delete'), drag('out', 1.5)],
  [
    'the same, made longer and cut there again',
    1.5,
    cut,
    ({ layers }) => layers.selectLayer('moving'),
    drag('out', 1.5),
    drag('out', -1.5),
  ],
  ['a film of several scenes, made twice as long', 0, ...settings({ duration: 6 })],
  ['a film of several scenes, made as short as can be', 0, ...settings({ duration: 0.1 })],
  ['layers fitted into a taller canvas', 0, ...settings({ height: 1024 })],
  ['a value of an effect', 0.75, blurred(() => 13), blurred((before) => before)],
])('%s, changed and changed back, leaves every frame as it was', (_, time, ...steps) => {
  const { editor, stop } = createTestEditor(project);
  editor.store.setState({ selectedLayerId: 'moving', selectedLayerIds: null, time });
  const before = framesOf(editor);
  // The pose comes from the untouched `moving`, not from the editor, so the step back knows the
  // original value even after the first step has changed it.
  for (const step of steps) step(editor, layerPoseAt(moving, time));
  expect(farthest(before, framesOf(editor))).toBeLessThan(0.05);
  stop();
});

/**
 * The id is made of time and value, such as "0 150", so keys within one track need to differ in at
 * least one of them.
 */
function track(...keys: [time: number, value: number, easing?: Keyframe['easing'], bezier?: KeyBezier][]): Track {
  return keys.map(([time, value, easing = 'linear', bezier]) => ({
    id: `${time} ${value}`,
    time,
    value,
    easing,
    ...(bezier && { bezier }),
  }));
}

/**
 * The first step types the new value; the second types what the layer showed at the playhead
 * before, which need not be the value of any key.
 */
function typed(property: AnimatableProperty, value: number): Step[] {
  return [
    (editor) => editor.values.setSelectedLayerValues({ [property]: value }),
    (editor, before) => editor.values.setSelectedLayerValues({ [property]: before[property] }),
  ];
}

/**
 * The command is looked up by its id once, when the table is built, and each run gets a bare key
 * press without modifiers.
 */
function press(id: string, key = ''): Step {
  const command = Object.values(commandGroups)
    .flat()
    .find((each) => each.id === id);
  return (editor) =>
    command?.run(editor, { code: key, key, shiftKey: false, altKey: false, ctrlKey: false, metaKey: false });
}

/** Turns the layer by its handle, in steps of a tenth of the way. */
function turn(degrees: number): Step {
  return (editor) => {
    const { time, view } = editor.state;
    const layer = view.layers.find(({ id }) => id === 'moving') ?? moving;
    const { x, y, rotation } = layerPoseAt(layer, time);
    // A point on a circle of 80 around the layer's place, where angle 0 lies to the right of it.
    const placeAt = (angle: number): [number, number] => [
      x + 80 * Math.cos((angle * Math.PI) / 180),
      y + 80 * Math.sin((angle * Math.PI) / 180),
    ];
    const pointer = canvasPointer(editor);
    editor.canvas.beginCanvasGesture(pointer.down(...placeAt(0)), 'rotate', layer);
    // Ten moves keep each one well below half a turn: 400 degrees go in steps of 40. In a single
    // jump, 400 would end at the same point as 40, and the full turn would be lost.
    for (let step = 1; step <= 10; step++) pointer.move(...placeAt((degrees * step) / 10));
    pointer.end(...placeAt(degrees));
    const turned = editor.state.view.layers.find(({ id }) => id === 'moving') ?? moving;
    // Compares the whole angle, so -400 must not come out as -40, although both look alike on the
    // canvas.
    expect(layerPoseAt(turned, time).rotation - rotation).toBeCloseTo(degrees, 3);
  };
}

/**
 * What is selected after the cut matters to the steps that follow, since `drag` acts on the
 * selected layer.
 */
function cut(editor: Editor): void {
  editor.layers.splitSelectedLayer();
}

/** Drags the selected layer on the timeline, in two steps. */
function drag(part: 'whole' | 'in' | 'out', seconds: number): Step {
  return ({ layers, state }) => {
    // Both calls give the distance from the start of the drag, not from the call before: -1.5 goes
    // as -0.75 and then -1.5, and just the last is marked as final.
    for (const way of [seconds / 2, seconds])
      layers.dragLayerTime(state.selectedLayerId ?? 'moving', part, way, way === seconds);
  };
}

function settings(changes: Partial<CompositionSettings>): Step[] {
  const { title, width, height, fps, background, duration } = project;
  // The empty second entry leaves the project's own settings in place, so the way back from a
  // duration of 6 is a change to 3. The last argument of applyCompositionSettings is true in both
  // directions when the height is among the changes.
  return [changes, {}].map((there): Step => {
    const next = { title, width, height, fps, background, duration, ...there };
    const change = (view: AnimationProject) => applyCompositionSettings(view, next, changes.height !== undefined);
    return ({ document }) => void document.edit({ label: 'Изменение композиции', change });
  });
}

/**
 * Changes the rate and leaves the layers alone. At 24 frames a second a frame lasts longer than
 * the 1/60 second between the y keys at 2, 121/60 and 122/60.
 */
function setRate(fps: number): Step {
  return ({ document }) => void document.edit({ label: 'Изменение композиции', change: (view) => ({ ...view, fps }) });
}

/**
 * Rotation has no key at 0.75, so the first call adds one there and the second takes it away.
 */
function toggleKey(editor: Editor): void {
  editor.keys.toggleKeyAtPlayhead('moving', 'rotation');
}

function blurred(radiusOf: (before: number) => number): Step {
  return ({ state, layers }, { effects = [] }) => {
    const { fps, duration } = state.view;
    // The effect to change comes from the editor as it is now, but the radius handed to `radiusOf`
    // comes from the original layer, so the second step can put back the value from before the
    // first.
    const [now] = state.view.layers.find(({ id }) => id === 'moving')?.effects ?? effects;
    const before = Number(effectParamsAt(effects[0], state.time).params.radius);
    layers.updateLayerEffects('moving', [
      setEffectParameter(now, 'radius', radiusOf(before), state.time, fps, duration),
    ]);
  };
}

/** What each tenth of a second shows, as numbers between equal words. */
function framesOf({ state }: Editor) {
  // From 0 to 3 seconds inclusive, which makes 31 frames for the film of 3 seconds.
  return Array.from({ length: 31 }, (_, k) => {
    const svg = projectToSvg(state.project, k / 10);
    const number = /-?\d+(\.\d+)?(e-?\d+)?/g;
    // Numbers are cut out of the text so that they can differ by a rounding error, while the
    // markup around them has to match exactly.
    return { words: svg.replace(number, '#'), numbers: (svg.match(number) ?? []).map(Number) };
  });
}

/** The largest difference between two numbers; none is small enough where anything else differs. */
function farthest(before: ReturnType<typeof framesOf>, after: ReturnType<typeof framesOf>): number {
  // Infinity for a frame whose words differ fails the test's limit of 0.05, however close its
  // numbers are.
  return Math.max(
    ...before.map(({ words, numbers }, k) =>
      words === after[k].words
        ? Math.max(...numbers.map((number, place) => Math.abs(number - after[k].numbers[place])))
        : Number.POSITIVE_INFINITY,
    ),
  );
}
