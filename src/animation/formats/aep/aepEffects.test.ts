/*
 * Checks how effect parameters come over when the file states them in its definitions, in stored
 * values, or in both. The helpers at the top describe definitions briefly, define numbers them for
 * one effect, and convert builds a whole file around that effect, reads it and converts it. The
 * tests then compare either the resulting effects or the first error.
 */
import { expect, test } from 'vitest';
import { convertAepComposition, parseAep } from '..';
import { type AepNode, type AepRecord, list, record } from './testing/AepNode';
import { writeAepFile } from './testing/writeAepFile';
import { writeAepComposition, writeAepSolid } from './testing/writeAepItems';
import { writeAepLayer } from './testing/writeAepLayer';
import { writeAepDefinition, writeAepEffect, writeAepGroup, writeAepValue } from './testing/writeAepProperty';

const solid = writeAepSolid({ id: 10, width: 200, height: 100, color: [1, 0, 0] });

/** A kind of parameter by After Effects' number, and where its value at the start stands. */
type Definition = [kind: number, fields: Parameters<typeof writeAepDefinition>[2]];

/**
 * These three kinds carry no start value, so they get no fields; they still take up a number in
 * the parameter list.
 */
const [group, groupEnd, curve]: Definition[] = [13, 14, 11].map((kind) => [kind, []]);
const number = (value: number): Definition => [10, [[120, 'f32', value]]];
const choice = (value: number): Definition => [7, [[62, 'u16', value]]];
/**
 * The parts fill bytes 61 to 63 in order; byte 60 is left unset.
 */
const color = (...parts: number[]): Definition => [5, parts.map((part, k) => [61 + k, 'u8', part])];
/**
 * A share of the layer's size is written as a percentage in 16.16 fixed point: 0.5 becomes 50 ×
 * 65,536 = 3,276,800, with x at byte 68 and y at byte 72.
 */
const point = (x: number, y: number): Definition => [
  6,
  [x, y].map((share, k) => [68 + 4 * k, 'i32', share * 6_553_600]),
];

/**
 * Position decides the number, counting from 1, so a group or curve can't be left out of the list
 * without shifting those after it.
 */
function define(effect: string, ...parameters: Definition[]): AepNode[][] {
  return parameters.map(([kind, fields], k) => writeAepDefinition(numbered(effect, k + 1), kind, fields));
}

const numbered = (effect: string, number: number) => `${effect}-${String(number).padStart(4, '0')}`;

/** What becomes of an effect on a solid of 200 × 100 pixels. */
function convert(effect: string, parameters: AepNode[][], definitions: AepNode[][]) {
  // The layer points to the solid by its id, 10, so both must be in the file.
  const parade = writeAepGroup('ADBE Effect Parade', [writeAepEffect(effect, parameters, definitions)]);
  const layer = writeAepLayer({ id: 1, sourceId: 10, properties: [parade] });
  const source = parseAep(writeAepFile([solid, writeAepComposition({ id: 1, layers: [layer] })]));
  const { project, issues } = convertAepComposition(source, 1);
  return { effects: project?.layers[0].effects, error: issues.find(({ severity }) => severity === 'error') };
}

const [red, green] = [color(255, 0, 0), color(0, 255, 0)];
/**
 * After the leading group the first point is parameter 2 and the last colour parameter 9. Points
 * come out as percentages: (1, 1) gives x4 and y4 of 100.
 */
const corners = [point(0, 0), red, point(1, 0), red, point(0, 1), red, point(1, 1), green];

test.each<[string, AepNode[][], params: object]>([
  [
    'ADBE Fill',
    define('ADBE Fill', group, red, number(0), number(0), number(1), choice(0), choice(0)),
    { color: '#ff0000' },
  ],
  [
    'ADBE Radial Wipe',
    define('ADBE Radial Wipe', number(0), number(0), point(0.5, 0.5), choice(1), number(0)),
    { progress: 0 },
  ],
  ['ADBE Offset', define('ADBE Offset', point(0.5, 0.5), number(0)), { x: 0, y: 0 }],
  [
    'ADBE 4ColorGradient',
    define('ADBE 4ColorGradient', group, ...corners, groupEnd, number(100), number(0), number(80), choice(1)),
    { x2: 100, y2: 0, x4: 100, y4: 100, c1: '#ff0000', c4: '#00ff00', amount: 80 },
  ],
  ['ADBE Sharpen', define('ADBE Sharpen', number(5), choice(3)), { amount: 5 }],
])('%s comes over as the file defines it where nobody has changed it', (effect, definitions, params) => {
  // No values are stored, so the expected parameters can come from nowhere but the definitions.
  const { effects, error } = convert(effect, [], definitions);
  expect(error).toBeUndefined();
  expect(effects).toMatchObject([{ params }]);
});

// In the first case parameter 1 is a choice where a number is expected. In the second the file
// sets parameter 2 to 4, while the same definitions with 3 left alone pass in the test above.
test.each<[string, AepNode[][], AepNode[][], property: string]>([
  ['ADBE Sharpen', [], define('ADBE Sharpen', choice(5)), 'ADBE Sharpen · Параметр'],
  [
    'ADBE Sharpen',
    [writeAepValue('ADBE Sharpen-0002', { value: [4] })],
    define('ADBE Sharpen', number(5), choice(3)),
    'ADBE Sharpen · Параметр',
  ],
])(
  '%s is refused by the parameter that the file defines otherwise, or that the studio lacks',
  (effect, values, definitions, property) => {
    expect(convert(effect, values, definitions).error).toMatchObject({ code: 'effect-parameter', property });
  },
);

const levels = 'ADBE Easy Levels2';
/**
 * Input black, input white and gamma come first: 0.2 and 0.8 turn into 51 and 204 of 255, gamma
 * stays as it is.
 */
const untouched = [0, 1, 1, 0, 1];

function histogram(...channels: number[][]): AepRecord {
  // Five channels of five floats fill bytes 8 to 107 of the 108; channels not given are untouched.
  const values = [0, 1, 2, 3, 4].flatMap((channel) => channels[channel] ?? untouched);
  return record(
    'aRbp',
    108,
    values.map((value, k) => [8 + 4 * k, 'f32', value] as const),
  );
}

test.each<[string, AepRecord, expected: object]>([
  ['nothing', histogram(), { effects: [{ params: { inputBlack: 0, inputWhite: 255, gamma: 1 } }] }],
  [
    'all colours',
    histogram([0.2, 0.8, 0.5, 0, 1]),
    { effects: [{ params: { inputBlack: 51, inputWhite: 204, gamma: 0.5 } }] },
  ],
  ['one colour', histogram(untouched, [0.2, 1, 1, 0, 1]), { error: { property: `${levels} · Параметр` } }],
])('levels that change %s are read from their histogram', (_, changed, expected) => {
  // The plain number parameters keep their untouched values in all cases, so a changed result must
  // come from the histogram.
  const [channel, shown, ...others] = define(
    levels,
    choice(1),
    curve,
    ...untouched.map((value) => number(value)),
    choice(3),
    choice(3),
  );
  const stored = [...writeAepValue(numbered(levels, 2), { value: [0] }), list('aRbs', changed)];
  // The definition holds an untouched histogram and the stored value the changed one, which has to
  // win.
  expect(convert(levels, [stored], [channel, [...shown, histogram()], ...others])).toMatchObject(expected);
});
