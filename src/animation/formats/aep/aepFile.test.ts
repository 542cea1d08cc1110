/*
 * Builds After Effects files in memory and checks what the reader and the converter make of them.
 * The first half follows good files: a full scene in both byte orders, folders and layer settings,
 * keys, and names and numbers. Other tests pin the issue codes for content that can't come over,
 * and the last ones the errors that refuse a broken file. Most cases go through parseAep alone;
 * convertAepComposition joins where the finished project or its issues matter. The node builders
 * write the bytes, so a case states just the fields it is about.
 */
import { expect, test } from 'vitest';
import { convertAepComposition, parseAep } from '..';
import { type AepNode, list, record, text } from './testing/AepNode';
import { writeAepContainer, writeAepFile } from './testing/writeAepFile';
import { writeAepComposition, writeAepFolder, writeAepFootage, writeAepSolid } from './testing/writeAepItems';
import type { KeyPlan } from './testing/writeAepKeys';
import { writeAepLayer } from './testing/writeAepLayer';
import {
  writeAepDefinition,
  writeAepEffect,
  writeAepGroup,
  writeAepPath,
  writeAepValue,
} from './testing/writeAepProperty';
import { writeAepTable } from './testing/writeAepTable';

/**
 * Layers refer to this solid by id 10. Its size turns the box's anchor share of 0.5 into the
 * centre, which the project calls anchor 0.
 */
const solid = writeAepSolid({ id: 10, name: 'Красный', width: 200, height: 100, color: [1, 0, 0] });
/**
 * With speed 0 and influence 1/3 on both sides, the opacity curve becomes the bezier (1/3, 0, 2/3,
 * 1).
 */
const eased = { speed: 0, influence: 1 / 3 };

/** A red box that grows and fades in, in the middle of the composition; solids keep their anchor as a share of their size. */
const box = writeAepLayer({
  id: 2,
  sourceId: 10,
  outPoint: 1.5,
  properties: [
    writeAepGroup('ADBE Transform Group', [
      writeAepValue('ADBE Anchor Point', { value: [0.5, 0.5, 0], isSpatial: true }),
      writeAepValue('ADBE Position', { value: [256, 200, 0], isSpatial: true }),
      writeAepValue('ADBE Scale', {
        keys: [
          { time: 0, value: [50, 50, 100] },
          { time: 1, value: [100, 100, 100] },
        ],
      }),
      writeAepValue('ADBE Opacity', {
        keys: [
          { time: 0, value: [0], out: eased },
          { time: 0.5, value: [100], in: eased },
        ],
      }),
    ]),
    writeAepGroup('ADBE Effect Parade', [
      writeAepEffect(
        'ADBE Gaussian Blur',
        [writeAepValue('ADBE Gaussian Blur-0001', { value: [10] })],
        [
          writeAepDefinition('ADBE Gaussian Blur-0000', 1, []),
          writeAepDefinition('ADBE Gaussian Blur-0001', 10, [[120, 'f32', 7]]),
          writeAepDefinition('ADBE Gaussian Blur-0002', 7, [[62, 'u16', 2]]),
        ],
      ),
    ]),
  ],
});

/** A blue drop with a white edge, drawn as a path. */
const drop = writeAepLayer({
  id: 1,
  name: 'Капля',
  kind: 'shape',
  properties: [
    writeAepGroup('ADBE Root Vectors Group', [
      writeAepGroup('ADBE Vector Group', [
        writeAepGroup('ADBE Vectors Group', [
          writeAepGroup('ADBE Vector Shape - Group', [
            writeAepPath('ADBE Vector Shape', [
              { at: [0, -40] },
              { at: [30, 20], in: [0, -20], out: [0, 20] },
              { at: [-30, 20], in: [0, 20], out: [0, -20] },
            ]),
          ]),
          writeAepGroup('ADBE Vector Graphic - Stroke', [
            writeAepValue('ADBE Vector Stroke Color', { value: [1, 1, 1, 1], isColor: true }),
            writeAepValue('ADBE Vector Stroke Width', { value: [4] }),
          ]),
          writeAepGroup('ADBE Vector Graphic - Fill', [
            writeAepValue('ADBE Vector Fill Color', { value: [0, 0.2, 1, 1], isColor: true }),
            writeAepValue('ADBE Vector Fill Opacity', { value: [100] }),
          ]),
        ]),
        writeAepGroup('ADBE Vector Transform Group', [writeAepValue('ADBE Vector Scale', { value: [200, 200] })]),
      ]),
    ]),
    writeAepGroup('ADBE Transform Group', [
      writeAepValue('ADBE Position', { value: [100, 100, 0], isSpatial: true }),
      writeAepValue('ADBE Rotate Z', { value: [45] }),
    ]),
  ],
});

// The group's scale of 200 percent is worked into the drop itself: the point at -40 lands at -80,
// the stroke of 4 becomes 8. The blur takes the layer's own 10 over the defined 7, and its second
// parameter, which the layer doesn't set, from the definition.
test.each([
  ['big-endian', false],
  ['little-endian', true],
])('a %s project comes over with its layers, keys, shapes and effects', (_, littleEndian) => {
  // The file lists the drop first, the project lists the box first: the order of layers is turned
  // round on the way.
  const scene = writeAepComposition({ id: 1, name: 'Сцена', width: 640, height: 360, fps: 25, layers: [drop, box] });
  const { project, issues } = convertAepComposition(parseAep(writeAepFile([solid, scene], littleEndian)), 1);
  // Compared as a list, so that a failure shows the errors themselves. Issues of lesser severity
  // may remain.
  expect(issues.filter(({ severity }) => severity === 'error')).toEqual([]);
  expect(project).toMatchObject({ title: 'Сцена', width: 640, height: 360, fps: 25, duration: 2 });
  expect(project?.layers).toMatchObject([
    {
      name: 'Красный',
      kind: 'rectangle',
      fill: '#ff0000',
      width: 200,
      height: 100,
      outPoint: 1.5,
      x: 256,
      y: 200,
      anchorX: 0,
      anchorY: 0,
      tracks: {
        scaleX: [
          { time: 0, value: 0.5, easing: 'linear' },
          { time: 1, value: 1 },
        ],
        opacity: [
          { time: 0, value: 0, bezier: [expect.closeTo(1 / 3), 0, expect.closeTo(2 / 3), 1] },
          { time: 0.5, value: 100 },
        ],
      },
      effects: [{ type: 'directional-blur', enabled: true, params: { horizontal: 3, vertical: 0 } }],
    },
    {
      name: 'Капля',
      kind: 'path',
      fill: '#0033ff',
      stroke: '#ffffff',
      strokeWidth: 8,
      closed: true,
      x: 100,
      y: 100,
      rotation: 45,
      points: [
        { x: 0, y: -80, inX: 0, inY: 0, outX: 0, outY: 0 },
        {
          x: expect.closeTo(60, 4),
          y: expect.closeTo(40, 4),
          inY: expect.closeTo(-40, 4),
          outY: expect.closeTo(40, 4),
        },
        {
          x: expect.closeTo(-60, 4),
          y: expect.closeTo(40, 4),
          inY: expect.closeTo(40, 4),
          outY: expect.closeTo(-40, 4),
        },
      ],
    },
  ]);
});

// The light starts at 1 with stretch 0.5, so its in point of 0.5 is read as 1 + 0.5 × 0.5 = 1.25.
// Neither of the last two layers names a matte layer: the one with a descriptor length of 136
// keeps matte type 1, the other comes back with 0. Missing names fall back to the source's name or
// to a number, as in "Layer 4".
test('folders, files and what layers are set to are read', () => {
  const layers = [
    writeAepLayer({
      id: 1,
      shortName: 'Свет',
      kind: 'light',
      switches: ['threeD', 'locked'],
      stretch: 0.5,
      startTime: 1,
      inPoint: 0.5,
    }),
    writeAepLayer({ id: 2, sourceId: 11, parentId: 1, matteType: 1, matteLayerId: 1, blendMode: 5 }),
    writeAepLayer({ id: 3, sourceId: 11, matteType: 1, descriptorLength: 136 }),
    writeAepLayer({
      id: 4,
      matteType: 1,
      switches: ['null', 'guide', 'adjustment', 'motionBlur', 'collapseTransform'],
    }),
  ];
  // Both items stand inside a folder, so finding them proves that folders are searched.
  const folder = writeAepFolder(5, 'Папка', [
    writeAepFootage(11, 'C:\\видео\\кадр.mov', 1920, 1080),
    writeAepComposition({ id: 6, background: [255, 0, 16], fps: 29.5, layers }),
  ]);
  const { compositions, footage } = parseAep(writeAepFile([folder]));
  // The footage's name is the last part of its Windows path.
  expect(footage).toMatchObject([{ id: 11, name: 'кадр.mov', type: 'file', width: 1920, height: 1080 }]);
  expect(compositions).toMatchObject([{ id: 6, name: 'Composition 6', background: '#ff0010', fps: 29.5, duration: 2 }]);
  expect(compositions[0].layers).toMatchObject([
    {
      name: 'Свет',
      type: 'light',
      threeD: true,
      locked: true,
      enabled: false,
      stretch: 0.5,
      startTime: 1,
      inPoint: 1.25,
    },
    { name: 'кадр.mov', type: 'footage', parentId: 1, matteType: 1, matteLayerId: 1, blendMode: 5, enabled: true },
    { id: 3, matteType: 1, matteLayerId: 0, blendMode: 'normal' },
    {
      name: 'Layer 4',
      type: 'null',
      matteType: 0,
      guide: true,
      adjustment: true,
      motionBlur: true,
      collapseTransform: true,
    },
  ]);
});

/**
 * The two sides differ in speed and influence, so a mix-up of incoming and outgoing ease can't go
 * unseen.
 */
const before = { speed: 3, influence: 0.25 };
const after = { speed: 5, influence: 0.5 };
/**
 * Position keys carry tangents besides the ease; the numbers differ in sign to tell the sides
 * apart.
 */
const path = { in: { ...before, tangent: [-1, -2] }, out: { ...after, tangent: [1, 2] } };

// Scale has one ease for each dimension, whereas a position on a path and a colour have a single
// one for the whole key. A negative stretch swaps the sides: with -2, a key at -0.5 lands at 1 +
// (-0.5 × -2) = 2, and what was set as outgoing ease is read as incoming.
test.each<[string, Parameters<typeof writeAepValue>, stretch: number, expected: object]>([
  [
    'of one number',
    ['ADBE Rotate Z', { keys: [{ time: 0.5, value: [90], in: before, out: 'hold' }] }],
    1,
    { time: 1.5, value: [90], inInterpolation: 'bezier', outInterpolation: 'hold', inEase: [before] },
  ],
  [
    'in percent',
    ['ADBE Scale', { keys: [{ time: 0, value: [50, 25], in: before, out: after }] }],
    1,
    { value: [50, 25], inEase: [before, before], outEase: [after, after] },
  ],
  [
    'on a path',
    ['ADBE Position', { isSpatial: true, keys: [{ time: 0, value: [8, 9], ...path, isRoving: true }] }],
    1,
    { value: [8, 9], inEase: [before], outEase: [after], spatialIn: [-1, -2], spatialOut: [1, 2], roving: true },
  ],
  [
    'of a colour',
    ['ADBE Fill-0002', { isColor: true, keys: [{ time: 0, value: [1, 0, 0.2, 1], out: after }] }],
    1,
    { value: [1, 0, expect.closeTo(0.2), 1], outEase: [after] },
  ],
  [
    'that run backwards',
    ['ADBE Rotate Z', { keys: [{ time: -0.5, value: [90], in: before, out: after }] }],
    -2,
    { time: 2, inEase: [after], outEase: [before] },
  ],
  [
    'in the composition’s units',
    ['ADBE Rotate Z', { keyTimebase: 0, keys: [{ time: 0.25, value: [90] }] }],
    1,
    { time: 1.25 },
  ],
])('keys %s', (_, property, stretch, expected) => {
  // Starting at 1 shows that key times are moved to composition time: 0.5 is expected as 1.5.
  const layer = writeAepLayer({ id: 1, startTime: 1, stretch, properties: [writeAepValue(...property)] });
  const { compositions } = parseAep(writeAepFile([writeAepComposition({ id: 1, layers: [layer] })]));
  // The list must hold exactly one key, but fields that the case doesn't name are not compared.
  expect(compositions[0].layers[0].properties[0].keys).toMatchObject([expected]);
});

/**
 * A written value is a name node followed by its stream; this takes the stream alone, to be put
 * under another parent.
 */
const streamOf = (matchName: string) => writeAepValue(matchName, {})[1];
/**
 * The cases below reuse just its first node, the name, and supply a path body of their own.
 */
const shape = writeAepPath('ADBE Mask Shape', [{ at: [0, 0] }, { at: [1, 1] }]);
/**
 * One key in a table whose record size is chosen freely: 88 is accepted for this stream, 104 is
 * told as unsupported.
 */
const keyTable = (size: number) =>
  list('tdbs', record('tdb4', 124, [[2, 'u16', 2]]), writeAepTable(1, size, [[4, 'u16', 0x0101]]));

// An empty list of codes matters as much as a full one: an expression that is switched off must
// not be told.
test.each<[string, AepNode[], string[]]>([
  ['an expression', writeAepValue('ADBE Opacity', { value: [100], expression: 'time * 10' }), ['expression']],
  ['an expression that is off', writeAepValue('ADBE Opacity', { expression: 'time', isExpressionOff: true }), []],
  ['a gradient', [text('tdmn', 'Colors'), list('GCst', streamOf('Colors'))], ['gradient-encoding']],
  ['a text', [text('tdmn', 'Text'), list('btds', streamOf('Text'))], ['text-document']],
  [
    'a path with two shapes',
    [shape[0], list('om-s', streamOf(''), list('omks', list('shap'), list('shap')))],
    ['animated-path'],
  ],
  [
    'a path in unknown units',
    [shape[0], list('om-s', list('omks', list('shap', record('shph', 24, []))))],
    ['path-normalization'],
  ],
  ['keys of the right size', [text('tdmn', 'Size'), keyTable(88)], []],
  ['keys of another size', [text('tdmn', 'Size'), keyTable(104)], ['unsupported-keyframe-record']],
])('%s is told when it can’t come over', (_, property, codes) => {
  // The whole list of codes is compared, so an extra or repeated issue fails too.
  expect(parseAep(withProperty(...property)).issues.map(({ code }) => code)).toEqual(codes);
});

// The path has keys at 0 and 1. Reading and converting both run here, and the exact list at the
// end would show a second telling of the same path.
test('a keyed path in a shape is told once', () => {
  const path = writeAepPath('ADBE Vector Shape', [{ at: [0, 0] }, { at: [9, 9] }], [0, 1]);
  const shapes = [writeAepGroup('ADBE Vector Shape - Group', [path]), writeAepGroup('ADBE Vector Graphic - Fill', [])];
  const layer = writeAepLayer({ id: 1, properties: [writeAepGroup('ADBE Root Vectors Group', shapes)] });
  const { issues } = convertAepComposition(
    parseAep(writeAepFile([writeAepComposition({ id: 1, layers: [layer] })])),
    1,
  );
  expect(issues.map(({ code }) => code)).toEqual(['composition-background', 'animated-path']);
});

test('a project’s colours are told as they were set', () => {
  // The profile name expected in the message is taken from the JSON text among these records.
  const settings = [
    record('nnhd', 40, [[24, 'u8', 1]]),
    record('PwCs', 4, []),
    text('Utf8', JSON.stringify({ baseColorProfile: { colorProfileName: 'Display P3' } })),
    record('lnrp', 4, []),
  ];
  const { issues } = parseAep(writeAepFile([writeAepComposition({ id: 1 })], false, settings));
  // The array must match in length, so these two issues are all that may be told.
  expect(issues).toMatchObject([
    { code: 'project-color-depth' },
    { message: expect.stringContaining('After Effects color management (Display P3) and linear blending is not') },
  ]);
});

// Run in both byte orders, since a swapped order would change each number.
test.each([false, true])('names and whole numbers are read (little-endian: %s)', (littleEndian) => {
  // A single number in a field of four bytes is read as a signed integer, so -3 also checks the
  // sign.
  const whole = list('tdbs', record('tdb4', 124, [[2, 'u16', 1]]), record('cdat', 4, [[0, 'i32', -3]]));
  // The second property has no display name and is expected to go by its match name.
  const properties = [writeAepValue('Named', { value: [1.5], displayName: 'Угол' }), [text('tdmn', 'Whole'), whole]];
  const layer = writeAepLayer({ id: 1, properties });
  const { compositions } = parseAep(writeAepFile([writeAepComposition({ id: 1, layers: [layer] })], littleEndian));
  expect(compositions[0].layers[0].properties).toMatchObject([
    { matchName: 'Named', name: 'Угол', value: [1.5] },
    { name: 'Whole', value: [-3] },
  ]);
});

// The layer sets parameter 3 to 70, which must survive the defined 40. Parameter 1 is missing and
// is added after it from the definition: bytes 255, 51, 102, 0 become 0.2, 0.4, 0, 1, with the
// first byte moved to the end and each divided by 255.
test('an effect takes what its layer doesn’t set from the definitions that stand elsewhere', () => {
  const name = 'ADBE Tint';
  const definitions = [
    writeAepDefinition(
      `${name}-0001`,
      5,
      [60, 61, 62, 63].map((place, part) => [place, 'u8', [255, 51, 102, 0][part]]),
    ),
    writeAepDefinition(`${name}-0003`, 2, [[140, 'i32', 65536 * 40]]),
  ];
  const layer = writeAepLayer({
    id: 1,
    properties: [
      writeAepGroup('ADBE Effect Parade', [writeAepEffect(name, [writeAepValue(`${name}-0003`, { value: [70] })])]),
    ],
  });
  // The definitions stand in a list at project level, outside the layer; the layer's own effect is
  // written without any.
  const shared = list('EfdG', ...writeAepEffect(name, [], definitions));
  const bytes = writeAepFile([writeAepComposition({ id: 1, layers: [layer] })], false, [shared]);
  // The effect is the first child of the layer's first property group.
  const [effect] = parseAep(bytes).compositions[0].layers[0].properties[0].children;
  expect(effect.children).toMatchObject([
    { matchName: `${name}-0003`, value: [70] },
    { matchName: `${name}-0001`, value: [0.2, 0.4, 0, 1] },
  ]);
});

/**
 * Wraps an empty record in as many lists as asked; 66 is deep enough to pass the nesting limit.
 */
function nested(depth: number): AepNode {
  return depth ? list('Fold', nested(depth - 1)) : record('none', 0, []);
}

/**
 * Takes the nodes of one property, name first, and puts them into the smallest file that parseAep
 * reads through to a layer.
 */
const withProperty = (...nodes: AepNode[]) =>
  writeAepFile([writeAepComposition({ id: 1, layers: [writeAepLayer({ id: 1, properties: [nodes] })] })]);
const keyed = (...keys: KeyPlan[]) => withProperty(...writeAepValue('ADBE Rotate Z', { keys }));

// Files are given as functions, so each is built inside its own test. In the chunk case, byte 19
// is the low byte of the big-endian length behind a 12-byte header and a 4-byte tag; raising it
// from 8 to 9 makes the chunk one byte longer than its list. The WAVE case has a valid RIFF start,
// so the form that follows must be checked as well.
test.each<[string, () => Uint8Array, string]>([
  ['another file', () => new TextEncoder().encode('RIFF....WAVEfmt '), 'Invalid AEP RIFX/RIFF Egg! signature.'],
  ['a length beyond the file', () => writeAepFile([solid]).slice(0, -1), 'Truncated AEP container.'],
  [
    'a chunk longer than its list',
    () => writeAepContainer([record('none', 8, [])]).with(19, 9),
    'Chunk none exceeds its container.',
  ],
  ['endless nesting', () => writeAepContainer([nested(66)]), 'Chunk nesting limit exceeded.'],
  ['too many chunks', () => writeAepFile(Array(100_000).fill(record('none', 0, []))), 'Chunk count limit exceeded.'],
  ['no folder', () => writeAepContainer([solid]), 'Project has no root folder.'],
  ['no composition', () => writeAepFile([solid]), 'Project contains no readable compositions.'],
  ['a short item', () => writeAepFile([list('Item', record('idta', 18, []))]), 'Invalid project item descriptor.'],
  ['an item twice', () => writeAepFile([solid, solid]), 'Duplicate project item identifiers.'],
  [
    'a layer twice',
    () => writeAepFile([writeAepComposition({ id: 1, layers: [drop, drop] })]),
    'Duplicate layer identifiers.',
  ],
  [
    'no size',
    () => writeAepFile([writeAepComposition({ id: 1, width: 0 })]),
    'Invalid composition dimensions or timebase.',
  ],
  ['no frame rate', () => writeAepFile([writeAepComposition({ id: 1, fps: 0 })]), 'Invalid composition timing.'],
  [
    'a frozen layer',
    () => writeAepFile([writeAepComposition({ id: 1, layers: [writeAepLayer({ id: 1, stretch: 0 })] })]),
    'Invalid layer stretch.',
  ],
  ['two keys at one time', () => keyed({ time: 0, value: [1] }, { time: 0, value: [2] }), 'Duplicate keyframe times.'],
  ['a number that is none', () => keyed({ time: 0, value: [Number.NaN] }), 'Invalid numeric value.'],
  [
    'a short effect definition',
    () => {
      // Kind 2 has its start value at byte 140 in the tint test above, beyond the end of this
      // record of 64 bytes.
      const definition = [text('tdmn', 'ADBE Tint-0003'), record('pard', 64, [[15, 'u8', 2]])];
      return withProperty(...writeAepEffect('ADBE Tint', [], [definition]));
    },
    'Truncated effect descriptor.',
  ],
])('a file with %s is refused with its reason', (_, write, reason) => {
  // The call is wrapped so that expect can catch the error. The text is matched as a part of the
  // message, with the prefix that failAep adds.
  expect(() => parseAep(write())).toThrow(`After Effects: ${reason}`);
});

// Damage may go unnoticed or end in an error from failAep; what must not happen is a failure of
// the language itself, such as a RangeError from a DataView.
test('a file with any wrong byte is read, or refused by the reader itself', () => {
  const bytes = writeAepFile([solid, writeAepComposition({ id: 1, layers: [drop, box] })]);
  const reasons = new Set<string>();
  // A step of 5 keeps the run short yet still meets each position within four-byte fields: 0, 5,
  // 10 and 15 leave the remainders 0, 1, 2 and 3.
  for (let place = 0; place < bytes.length; place += 5)
    try {
      // The with method returns a copy, so damage from one round doesn't carry over to the next.
      // Converting too covers wrong values that pass the reader.
      convertAepComposition(parseAep(bytes.with(place, 255)), 1);
    } catch (failure) {
      // Turned into text, an error begins with its class name, which tells a plain Error from a
      // TypeError or RangeError. The set keeps repeated reasons once.
      reasons.add(String(failure));
    }
  // Compared as a list, so a failing run prints the foreign errors.
  expect([...reasons].filter((reason) => !reason.startsWith('Error: After Effects: '))).toEqual([]);
});
