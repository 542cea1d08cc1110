/*
 * Follows projects on their way to a finished sticker, from the checks of canvas, loop and layer
 * order to the packed bytes. Most cases put a few layers into the shared three-second `sticker`
 * and compare the messages of `checkTelegramSticker` word for word. The later ones pack for real
 * through `exportTgs` or `estimateStickerSize`, since decimals, point limits and file size show
 * only there. Drawings are computed from fixed formulas, so every run gets the same input.
 */
import { gunzipSync, strFromU8 } from 'fflate';
import { describe, expect, test } from 'vitest';
import {
  type AnimationProject,
  type Composition,
  type Layer,
  motionPresets,
  setInMotion,
  splitLayerAtTime,
} from '#animation/document';
import { ball, emptyScene, keys, shape } from '../testing/vectorScenes';
import { checkTelegramSticker } from './check/checkTelegramSticker';
import { estimateStickerSize } from './estimateStickerSize';
import { exportTgs } from './exportTgs';

const sticker: AnimationProject = { ...emptyScene, duration: 3, compositions: [ball] };
const withLayers = (...layers: readonly Layer[]): AnimationProject => ({ ...sticker, layers });
/**
 * `fields` come last, so a case can override any default. The `outPoint` of 3 keeps the layer
 * visible for the whole sticker; a layer that ends earlier is reported as not looping, unless
 * nothing of it shows at either end.
 */
const square = (fields: Partial<Layer>) => shape('rectangle', 256, 256, { name: 'Лист', outPoint: 3, ...fields });

test('a sticker begins with the mark by which Telegram knows it, and holds the animation without its names', () => {
  // A turn from 0 to 360 degrees ends in the pose it began with, so the layer moves and still
  // loops.
  const { bytes, report } = exportTgs(withLayers(square({ tracks: { rotation: keys([0, 0], [3, 360]) } })));
  const text = strFromU8(gunzipSync(bytes));
  expect(text).toMatch(/^\{"tgs":1,/);
  expect(text).not.toContain('Лист');
  expect(JSON.parse(text)).toMatchObject({ w: 512, h: 512, fr: 60, ip: 0, op: 180 });
  // Three seconds at 60 fps are 180 frames, and the check also looks at the ending pose at second
  // 3, which makes 181.
  expect(report).toMatchObject({ valid: true, errors: [], byteSize: bytes.length, checkedFrames: 181 });
  expect(report.originalBytes).toBeGreaterThan(bytes.length);
});

const leaves = '“Лист” leaves the canvas during the animation. Keep every frame inside 512 × 512.';
const breaks = '“Лист” does not loop seamlessly. Match the first and ending pose or fade both to zero.';

describe('the report names the layer', () => {
  // A layer at 59.97 reaches 0.03 px beyond the left edge, so the square is 120 px wide, and the
  // tolerance lies between 0.01 and 0.03 px. The curve case has both x keys inside the canvas and
  // leaves it only through its easing, so checking keys alone would miss it. It also ends 0.01 px
  // from its start, which does not count as a broken loop.
  test.each<[string, Partial<Layer>, string[]]>([
    ['that reaches 0.03 px beyond the canvas', { x: 59.97 }, [leaves]],
    ['but not one that reaches 0.01 px beyond it', { x: 59.99 }, []],
    [
      'whose curve leaves the canvas between two keys within it',
      {
        tracks: {
          x: keys([0, 256, [0.3, -2, 0.7, 3]], [3, 256.01]),
          y: keys([0, 100, [0.3, -2, 0.7, 1]], [1, 400], [3, 100]),
        },
      },
      [leaves],
    ],
    [
      'but not one that flies in from beyond it while it is no larger than a point',
      { tracks: { x: keys([0, -100], [0.5, 256]), scaleX: keys([0, 0], [0.5, 0], [1, 1], [3, 0]) } },
      [],
    ],
    ['that shows at the start alone', { outPoint: 2 }, [breaks]],
    ['that has moved at the end', { tracks: { x: keys([0, 200], [3, 201]) } }, [breaks]],
    ['but not one that has turned once', { tracks: { rotation: keys([0, 0], [3, 360]) } }, []],
    [
      'nor one that fades in and out',
      { tracks: { opacity: keys([0, 0], [1, 100], [3, 0]), x: keys([0, 200], [3, 300]) } },
      [],
    ],
    [
      'whose composition has moved on',
      { compositionId: 'ball', sourceTime: { offset: -2.5, rate: 1, repeat: 'once' } },
      [breaks],
    ],
    [
      'but not a composition that has turned once',
      {
        compositionId: 'ball',
        outPoint: 3,
        inPoint: 0,
        sourceTime: { offset: 5, rate: 1, repeat: 'once' },
        tracks: { rotation: keys([0, 0], [3, 360]) },
      },
      [],
    ],
  ])('%s', (_, fields, errors) => {
    expect(checkTelegramSticker(withLayers(square(fields))).errors).toEqual(errors);
  });
});

test('whatever comes in and goes out by ready motions, in either order, makes a sticker', () => {
  const of = (category: string) => motionPresets.filter((preset) => preset.category === category);
  const pairs = of('entrance').flatMap((entrance) => of('exit').map((exit) => [entrance.id, exit.id]));
  // Collecting the refused pairs, instead of asserting on each, makes a failure list the ids of
  // every combination that went wrong.
  const refused = [...pairs, ...pairs.map((pair) => pair.toReversed())].filter((ids) => {
    const word = square({ width: 160, height: 40 });
    // Each motion is set on the result of the one before, so the reversed pairs show whether an
    // exit set first survives an entrance set after it.
    const moving = ids.reduce((layer, id) => setInMotion(layer, id, sticker.duration, 0), word);
    return checkTelegramSticker(withLayers(moving)).errors.length;
  });
  expect(refused).toEqual([]);
});

test.each<[string, Partial<Layer>, string[]]>([
  ['a layer as large as the sticker', {}, ['“Лист” fills the whole sticker.']],
  ['one that leaves an edge free', { width: 500 }, []],
  ['one without a fill', { fill: 'none', stroke: '#123456', strokeWidth: 0 }, []],
  ['a group, which may show nothing there', { compositionId: 'ball' }, []],
])('whoever may not expect a ground is told of %s', (_, fields, warnings) => {
  // The size stands before `fields`, so that a case can shrink it: a width of 500 around the
  // centre at 256 leaves 6 px free on the left and on the right.
  const ground = square({ width: 512, height: 512, ...fields });
  expect(checkTelegramSticker(withLayers(ground, square({ name: 'Другой' }))).warnings).toEqual(warnings);
});

test.each([
  ['may show its other part at the end', {}, 0],
  ['may show it to the very end of the sticker', { exclusiveEnd: true }, 0],
  ['may not come back in another colour', { fill: '#123456' }, 2],
  ['may not come back elsewhere', { x: 250 }, 2],
])('a layer that was cut in two %s', (_, later, faults) => {
  // The cut at second 1 leaves one part that shows only at the start and one that shows only at
  // the end. They loop only if the later part ends in the pose and paint with which the earlier
  // one begins.
  const whole = square({});
  const { project, right } = splitLayerAtTime(withLayers(whole), whole.id, 1);
  // `right` is compared by identity, so the changes reach the later part alone and the two parts
  // no longer match.
  const layers = project.layers.map((layer) => (layer === right ? { ...layer, ...later } : layer));
  // 181 frames instead of 180, so that the ending pose at second 3, frame 180, still lies within
  // the composition.
  const within = { ...ball, id: 'cut', width: 512, height: 512, fps: 60, duration: 181 / 60, layers };
  const group = square({ name: 'Группа', width: 512, height: 512, compositionId: 'cut' });
  expect(checkTelegramSticker(withLayers(...layers)).errors).toHaveLength(faults);
  // Inside a group the two errors of the parts become a single one, while `faults && 1` leaves 0
  // as it is.
  expect(checkTelegramSticker({ ...withLayers(group), compositions: [within] }).errors).toHaveLength(faults && 1);
});

test.each([
  ['may not come back above a layer that it lay below', 60, 3],
  ['may come back above a layer beside it', 200, 0],
])('a layer that was cut in two %s', (_, distance, faults) => {
  // The squares are 120 px wide, so this one covers 90 to 210. At a distance of 60 the other
  // covers 150 to 270 and overlaps it; at 200 it covers 290 to 410 and does not, so the order of
  // the two cannot be seen.
  const whole = square({ x: 150 });
  const { project } = splitLayerAtTime(withLayers(whole), whole.id, 1);
  const [first, second] = project.layers;
  const other = square({ name: 'Другой', fill: '#123456', x: 150 + distance });
  // With both parts next to each other in the list, the other layer keeps its place in the stack
  // through the cut, so even the overlapping case passes. Only the order below, with the other
  // layer between the parts, swaps what lies on top.
  expect(checkTelegramSticker(withLayers(first, second, other)).errors).toEqual([]);
  expect(checkTelegramSticker(withLayers(first, other, second)).errors).toHaveLength(faults);
});

test.each([
  ['a large circle may swing with its group', 448, []],
  ['one that touches the edge may not leave it', 520, [expect.stringContaining('“Лицо” leaves the canvas')]],
])('%s', (_, size, errors) => {
  // The circle of 448 has a radius of 224 and stays inside at any angle, but the square around it
  // would reach 224 × (cos 20° + sin 20°) ≈ 287 px from the centre, beyond the 256 available. So
  // the check has to follow the outline and not its box. The circle of 520 has a radius of 260,
  // which is too much already.
  const face = shape('ellipse', 256, 256, { width: size, height: size, outPoint: 3 });
  const group = { ...ball, id: 'group', width: 512, height: 512, fps: 60, duration: 3, layers: [face] };
  // The swing returns to 0 at second 3, so the loop is intact and only the canvas edge is at
  // stake.
  const swing = keys([0, 0], [1, 20], [2, -20], [3, 0]);
  const swinging = square({
    name: 'Лицо',
    width: 512,
    height: 512,
    compositionId: 'group',
    tracks: { rotation: swing },
  });
  const project = { ...withLayers(swinging), compositions: [group] };
  expect(checkTelegramSticker(project).errors).toEqual(errors);
});

test.each<[string, Partial<AnimationProject>, string[]]>([
  ['too slow', { fps: 30 }, ['Telegram animated stickers require 60 FPS.']],
  ['too long', { duration: 3.1 }, ['Telegram stickers must be no longer than 3 seconds.']],
  ['too wide', { width: 600 }, ['Telegram stickers require a 512 × 512 canvas.']],
  [
    'empty',
    { layers: [square({ visible: false }), square({ compositionId: 'empty' })] },
    ['Add at least one visible vector layer.'],
  ],
])('a project that is %s gets no check of its layers', (_, fields, errors) => {
  // A layer can be visible and still show nothing: the composition `empty` has no layers, so a
  // layer that refers to it does not count as one.
  const compositions = [ball, { ...ball, id: 'empty', layers: [] }];
  // The square at x 0 lies half outside the canvas. Its error must not appear beside that of the
  // project, which proves that the layers were not looked at.
  const project = { ...withLayers(square({ x: 0 })), compositions, ...fields };
  expect(checkTelegramSticker(project)).toMatchObject({ valid: false, errors, checkedFrames: 0 });
  expect(() => exportTgs(project)).toThrow(errors[0]);
});

/**
 * Invisible at both ends of its second. A case that passes its own `tracks` replaces the opacity
 * track altogether.
 */
const sparks = (fields: Partial<Layer> = {}) =>
  shape('ellipse', 100, 100, { tracks: { opacity: keys([0, 0], [0.5, 100], [1, 0]) }, ...fields });

// The group lasts one second of three, which is allowed only if nothing of it shows at its start
// or its end. In the last case the flight from −600 is over after 0.01 s, before the second frame
// at 1/60 s ≈ 0.017 s, and on the first frame the sparks are still transparent.
test.each<[string, Layer[], Partial<Composition>, Partial<Layer>, string[]]>([
  ['of sparks that fade in and out may end before the sticker', [sparks()], {}, {}, []],
  [
    'of sparks that grow from nothing and shrink may do so, too',
    [sparks({ tracks: { scaleX: keys([0, 0], [0.5, 1], [1, 0]) } })],
    {},
    {},
    [],
  ],
  ['with a background may not', [sparks()], { background: '#123456' }, {}, [breaks]],
  ['of sparks that still show may not', [sparks(), shape('ellipse', 200, 100, {})], {}, {}, [breaks]],
  ['may fly in from afar before its sparks show', [sparks()], {}, { tracks: { x: keys([0, -600], [0.01, 256]) } }, []],
])('a group %s', (_, layers, frame, fields, errors) => {
  const group = { ...ball, id: 'sparks', width: 512, height: 512, fps: 60, duration: 1, layers, ...frame };
  const shown = square({ width: 512, height: 512, compositionId: 'sparks', outPoint: 1, ...fields });
  expect(checkTelegramSticker({ ...withLayers(shown), compositions: [group] }).errors).toEqual(errors);
});

/** A ring with so many teeth, none like another. */
function jagged(count: number): Layer {
  // Sines of squares and cubes jump about without a pattern, so gzip finds little to shorten and
  // the file grows with the number of points. The radius stays between 80 and 120, well inside the
  // canvas.
  const points = Array.from({ length: count }, (_, k) => {
    const [radius, angle] = [100 + 20 * Math.sin(k * k), (2 * Math.PI * k) / count];
    return { x: radius * Math.cos(angle), y: radius * Math.sin(angle), inX: Math.sin(k ** 3), inY: Math.cos(k ** 3) };
  });
  return square({ kind: 'path', cornerRadius: 0, points });
}

test.each([true, false])(
  'a drawing of many points gets as many decimals as fit into a sticker; optimised: %s',
  (optimize) => {
    const decimals = (count: number) => {
      const { bytes } = exportTgs(withLayers(jagged(count)), { optimize });
      expect(bytes.length).toBeLessThanOrEqual(65_536);
      const [vertices] = /"v":\[\[.*?\]\]/.exec(strFromU8(gunzipSync(bytes))) ?? [''];
      // The longest fraction counts, because JSON drops trailing zeros and a single number may
      // look less precise than the rest.
      return Math.max(...[...vertices.matchAll(/\.(\d+)/g)].map(([, digits]) => digits.length));
    };
    // Up to some size the optimised form is content with 3 decimals where the other keeps 5. From
    // 8000 points on, the size limit decides, and both end up with the same number.
    expect([2000, 8000, 10_500].map(decimals)).toEqual([optimize ? 3 : 5, 2, 1]);
  },
);

test('a stroke has room for half as many points as a fill', () => {
  // Without a fill, only the stroke is left to count. Elsewhere in these tests a fill passes with
  // 10,500 points and is refused with 18,000.
  const line = { ...jagged(6000), fill: 'none', stroke: '#123456', strokeWidth: 2 };
  expect(estimateStickerSize(withLayers(jagged(6000))).errors).toEqual([]);
  expect(estimateStickerSize(withLayers(line)).errors).toEqual([expect.stringContaining('more points than Telegram')]);
});

test.each<[string, number, Partial<Layer>, unknown[]]>([
  ['1000 drops', 1000, { fill: '#123456' }, []],
  ['200 rings', 200, { fill: 'none', stroke: '#123456', strokeWidth: 1 }, []],
  [
    '400 rings',
    400,
    { fill: 'none', stroke: '#123456', strokeWidth: 1 },
    [expect.stringContaining('more points than')],
  ],
])('%s in one shape are refused where Telegram’s player couldn’t draw their curves', (_, count, paints, errors) => {
  // Close to 0.5523 × 3 ≈ 1.66, the handle length at which four cubic curves come near a circle of
  // radius 3.
  const handle = 1.6;
  const ring = (x: number, y: number) => [
    { x, y: y - 3, inX: -handle, inY: 0, outX: handle, outY: 0 },
    { x: x + 3, y, inX: 0, inY: -handle, outX: 0, outY: handle },
    { x, y: y + 3, inX: handle, inY: 0, outX: -handle, outY: 0 },
    { x: x - 3, y, inX: 0, inY: handle, outX: 0, outY: -handle },
  ];
  // Up to 32 rings a row, 8 px apart, from −124 to 124. Each is 6 px wide, so none touches its
  // neighbour. The first ring becomes the layer's own points and the others its subpaths, which
  // keeps all of them in one shape.
  const [points, ...others] = Array.from({ length: count }, (_, k) =>
    ring((k % 32) * 8 - 124, Math.floor(k / 32) * 8 - 124),
  );
  const subpaths = others.map((each) => ({ closed: true, points: each }));
  const layer = square({ kind: 'path', cornerRadius: 0, points, subpaths, ...paints });
  // Counting the 4 points of each ring, 4000 pass as a fill, while 1600 are refused as a stroke
  // and 800 are not.
  expect(estimateStickerSize(withLayers(layer)).errors).toEqual(errors);
});

test('a sticker that is too large says where most of it lies', () => {
  // The plain square is there to be left out: the warning has to pick the drawing, which holds
  // nearly all the bytes.
  const report = estimateStickerSize(withLayers(square({ name: 'Круг' }), jagged(18_000)));
  expect(report.valid).toBe(false);
  expect(report.errors).toEqual([
    expect.stringMatching(/^Compressed sticker is \d+\.\d KB; Telegram allows up to 64 KB\./),
    expect.stringMatching(/^“Лист” has more points than Telegram draws in one shape/),
  ]);
  expect(report.warnings).toEqual([expect.stringMatching(/^“Лист” takes up (99|100)% of the sticker\./)]);
});

test.each([
  [65, [], [/^Unpacked, the sticker takes 1\.\d MB, and older Telegram apps show nothing above 1 MB\./]],
  [110, [/^Unpacked, the sticker takes \d\.\d MB, and Telegram shows nothing above 2 MB\./], []],
])('a small file of %d layers alike is too much for Telegram once it is unpacked', (count, errors, warnings) => {
  const tracks = {
    width: keys([0, 50, 'ease-in-out'], [1, 99], [3, 50]),
    height: keys([0, 50, 'ease-in'], [2, 99], [3, 50]),
  };
  // Identical layers repeat the same text, which gzip stores at little cost. That keeps the file
  // under 64 KB while its unpacked size grows with each layer.
  const report = estimateStickerSize(
    withLayers(...Array.from({ length: count }, () => square({ kind: 'star', tracks }))),
  );
  expect(report.byteSize).toBeLessThan(65_536);
  expect(report.errors).toEqual(errors.map((text) => expect.stringMatching(text)));
  // Other warnings may stand beside the expected one, whereas the errors above must match exactly.
  for (const text of warnings) expect(report.warnings).toContainEqual(expect.stringMatching(text));
});
