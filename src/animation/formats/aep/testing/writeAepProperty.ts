import { type AepList, type AepNode, list, record, text, textFields } from './AepNode';
import { timebase } from './writeAepItems';
import { type KeyPlan, type KeySide, writeAepKeys } from './writeAepKeys';
import { writeAepTable } from './writeAepTable';

interface ValuePlan {
  value?: readonly number[];
  keys?: readonly KeyPlan[];
  /** A point that moves along a path. */
  isSpatial?: boolean;
  /** A colour is red, green, blue and alpha from 0 to 1. */
  isColor?: boolean;
  expression?: string;
  isExpressionOff?: boolean;
  isEnabled?: boolean;
  /** What After Effects shows in place of the match name. */
  displayName?: string;
  /** Units of the keys' times in a second; 0 leaves them to the composition. */
  keyTimebase?: number;
}

/** A value that can be animated, in the units that After Effects shows: percent, and colours as their parts. */
export function writeAepValue(matchName: string, plan: ValuePlan): AepNode[] {
  return [writeName(matchName), writeStream(matchName, plan)];
}

export function writeAepGroup(matchName: string, properties: readonly AepNode[][], isEnabled = true): AepNode[] {
  return [writeName(matchName), writeGroup(properties, isEnabled)];
}

/** An effect with the parameters that its layer sets; the definitions tell the others. */
export function writeAepEffect(
  matchName: string,
  parameters: readonly AepNode[][],
  definitions: readonly AepNode[][] = [],
  isEnabled = true,
): AepNode[] {
  const parts = list('parT', ...definitions.flat());
  return [writeName(matchName), list('sspc', parts, writeGroup(parameters, isEnabled))];
}

/** What a parameter is when no layer sets it: its kind, and the field that holds its default. */
export function writeAepDefinition(matchName: string, kind: number, fields: Parameters<typeof record>[2]): AepNode[] {
  return [writeName(matchName), record('pard', 148, [[15, 'u8', kind], ...textFields(16, 'Параметр'), ...fields])];
}

export interface VertexPlan {
  at: readonly [x: number, y: number];
  /** Relative to the vertex. */
  in?: readonly [x: number, y: number];
  out?: readonly [x: number, y: number];
}

/** A path. With `times` it has a key at each of them. */
export function writeAepPath(
  matchName: string,
  vertices: readonly VertexPlan[],
  times: readonly number[] = [],
): AepNode[] {
  const points = vertices.flatMap(({ at: [x, y], out = [0, 0] }, place) => {
    const next = vertices[(place + 1) % vertices.length];
    const [inX, inY] = next.in ?? [0, 0];
    return [
      [x, y],
      [x + out[0], y + out[1]],
      [next.at[0] + inX, next.at[1] + inY],
    ];
  });
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  const [left, top, right, bottom] = [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)];
  const header = record('shph', 24, [
    [3, 'u8', 1],
    ...[left, top, right, bottom].map((side, place) => [4 + 4 * place, 'f32', side] as const),
  ]);
  const fractions = points.flatMap(([x, y]) => [(x - left) / (right - left), (y - top) / (bottom - top)]);
  const table = writeAepTable(
    points.length,
    8,
    fractions.map((value, place) => [4 * place, 'f32', value] as const),
  );
  const stream = writeStream(matchName, { keys: times.map((time) => ({ time, value: [0] })) });
  const outlines = Array.from({ length: times.length || 1 }, () => list('shap', header, table));
  return [writeName(matchName), list('om-s', stream, list('omks', ...outlines))];
}

function writeName(matchName: string): AepNode {
  return text('tdmn', matchName, 40);
}

function writeGroup(properties: readonly AepNode[][], isEnabled: boolean): AepNode {
  return list('tdgp', writeSwitch(isEnabled), ...properties.flat(), writeName('ADBE Group End'));
}

function writeSwitch(isEnabled: boolean): AepNode {
  return record('tdsb', 4, [[3, 'u8', isEnabled ? 1 : 0]]);
}

function writeStream(matchName: string, plan: ValuePlan): AepList {
  const { value = [], keys = [], isSpatial = false, isColor = false, isEnabled = true } = plan;
  const stored = (shown: readonly number[]) => storedValue(matchName, shown, isColor);
  const storedSide = (side: KeySide = 'linear') =>
    typeof side === 'string' ? side : { ...side, speed: stored([side.speed])[0] };
  const dimensions = (keys[0]?.value ?? value).length;
  const description = record('tdb4', 124, [
    [2, 'u16', dimensions],
    [5, 'u8', isSpatial ? 8 : 0],
    [12, 'u32', plan.keyTimebase ?? timebase],
    [59, 'u8', isColor ? 1 : 0],
    [119, 'u8', plan.isExpressionOff ? 1 : 0],
  ]);
  const parts: AepNode[] = [writeSwitch(isEnabled), description];
  if (plan.displayName) parts.push(writeDisplayName(plan.displayName));
  if (value.length)
    parts.push(
      record(
        'cdat',
        8 * dimensions,
        stored(value).map((part, place) => [8 * place, 'f64', part] as const),
      ),
    );
  if (plan.expression) parts.push(text('Utf8', plan.expression));
  if (keys.length)
    parts.push(
      writeAepKeys(
        keys.map((key) => ({
          ...key,
          value: stored(key.value),
          in: storedSide(key.in),
          out: storedSide(key.out),
        })),
        isSpatial,
        plan.keyTimebase || timebase,
      ),
    );
  return list('tdbs', ...parts);
}

/** The text's length is big-endian in every file. */
function writeDisplayName(name: string): AepNode {
  const content = textFields(8, name);
  return record('tdsn', 8 + content.length, [...textFields(0, 'Utf8'), [7, 'u8', content.length], ...content]);
}

/** Files hold percentages as fractions, and colours as alpha, red, green and blue from 0 to 255. */
function storedValue(matchName: string, value: readonly number[], isColor: boolean): number[] {
  if (isColor && value.length === 4) return [value[3], value[0], value[1], value[2]].map((part) => part * 255);
  return value.map((part) => (percentages.has(matchName) ? part / 100 : part));
}

const percentages = new Set([
  'ADBE Scale',
  'ADBE Opacity',
  'ADBE Vector Scale',
  'ADBE Vector Group Opacity',
  'ADBE Vector Fill Opacity',
  'ADBE Vector Stroke Opacity',
]);
