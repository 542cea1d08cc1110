/*
 * Turns the text of a kit's file into a `UiKit` or throws. The checks go from cheap to costly:
 * size, JSON, the kit's outline, the number of components, their outlines, repeated identifiers,
 * totals of layers and points, and last `readBack` for each project. The strict schemas refuse
 * unlisted fields but let many values through as unknown, so a project's contents can't be relied
 * on as typed until `readBack` has returned them.
 */
import { z } from 'zod';
import {
  type AnimationProject,
  countLayerPoints,
  effectFields,
  type FieldSet,
  keyframeFields,
  layerFieldsFor,
  projectFields,
  readBack,
} from '#animation/document';
import { isLargerThan, readAt } from '#basics';
import { isBoundedText, plainText } from '../isBoundedText';
import type { UiKit } from './UiKit';
import { uiKitLimits } from './uiKitLimits';

export const kitTooLarge = () => new Error('UI Kit превышает 4 МБ. Разделите его на несколько наборов.');

/** Reads a kit's file, or says why it can't be one. Its components get new identifiers, as every file's projects do. */
export function parseUiKit(text: string): UiKit {
  // Comes first, so that an oversized text never reaches `JSON.parse`.
  if (isLargerThan(text, uiKitLimits.bytes)) throw kitTooLarge();
  // `kitSchema` proves only that `components` is an array; its items are still unknown here.
  const { components, ...kit } = checked(kitSchema, readJson(text));
  if (!components.length || components.length > uiKitLimits.components)
    throw new Error('В UI Kit должно быть от 1 до 64 компонентов.');
  // The index goes into the place, so a bad name in the second component is reported as
  // `components.1.name`.
  const read = components.map((component, k) => checked(componentSchema, component, ['components', k]));
  // The inner search finds the first holder of an identifier, so a later holder gets an index
  // other than its own: with a, b, a the third finds 0 instead of 2, and `repeated` is 2. It is -1
  // when all differ.
  const repeated = read.findIndex(({ id }, k) => read.findIndex((other) => other.id === id) !== k);
  if (repeated >= 0) throw notAKit('components', repeated, 'id');
  // What is too much is refused before the costly checks of each project.
  const layers = read.flatMap(({ project }) => project.layers);
  if (layers.length > uiKitLimits.layers) throw new Error('В UI Kit может быть не более 500 слоёв суммарно.');
  // Counts just the `points` arrays, which the schema has checked. `countLayerPoints` has to wait
  // for projects that `readBack` has read, hence the second check below.
  checkPoints(layers.reduce((sum, { points }) => sum + points.length, 0));
  const parsed = read.map((component, k) => ({
    ...component,
    // Reads all that the schema left for later.
    project: readAt(`components.${k}.project`, () => readBack(component.project as unknown as AnimationProject)),
  }));
  checkPoints(parsed.flatMap(({ project }) => project.layers).reduce((sum, layer) => sum + countLayerPoints(layer), 0));
  return { ...kit, components: parsed };
}

/**
 * A count equal to the limit still passes.
 */
function checkPoints(count: number): void {
  if (count > uiKitLimits.points) throw new Error('В UI Kit может быть не более 50 000 узлов суммарно.');
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new Error('Не удалось прочитать JSON UI Kit.');
  }
}

/**
 * Returns zod's output and not `value`, because the output holds the trimmed texts. Of several
 * faults only the first is reported.
 */
function checked<Value>(schema: z.ZodType<Value>, value: unknown, place: readonly PropertyKey[] = []): Value {
  const read = schema.safeParse(value);
  if (!read.success) throw notAKit(...place, ...read.error.issues[0].path);
  return read.data;
}

/** Names the place in the kit, since some people write kits by hand. */
function notAKit(...place: readonly PropertyKey[]): Error {
  // The message is the same for each fault. The place goes into `cause` and is empty when the
  // value as a whole is wrong, as with a file that holds just `[]`.
  return new Error('Некорректный UI Kit (.vuxkit.json). Нужны только векторные проекты Frestovane.', {
    cause: place.join('.'),
  });
}

const text = (most: number) => z.string().max(most).regex(plainText);
const filled = (most: number) => z.string().refine((value) => isBoundedText(value, most));
/**
 * A letter or digit, then up to 79 letters, digits, `_`, `.` or `-`: 80 characters at most.
 */
const id = z.string().regex(/^[A-Za-z\d][\w.-]{0,79}$/);

/**
 * Lengths are checked before `trim`, so spaces at the ends count towards them.
 */
const kitSchema = z.strictObject({
  format: z.literal('frestovane-kit'),
  schemaVersion: z.literal(1),
  metadata: z.strictObject({
    id,
    name: filled(80).trim(),
    description: text(600).trim(),
    author: filled(80).trim(),
    version: z.string().regex(/^\d{1,3}\.\d{1,3}\.\d{1,3}(?:-[A-Za-z\d.-]{1,30})?$/),
  }),
  components: z.array(z.unknown()),
});

/** What `readBack` looks at more closely. */
const later = z.unknown();

/**
 * Lists the known names without judging their values: a strict object built from this refuses
 * other names and leaves the values to `readBack`.
 */
function readLater({ required, optional }: FieldSet): Record<string, z.ZodType> {
  const fields = [...required.map((field) => [field, later]), ...optional.map((field) => [field, later.optional()])];
  return Object.fromEntries(fields);
}

const tracks = z.record(z.string(), z.array(z.strictObject(readLater(keyframeFields))));

/**
 * The fields written out here follow the spread and so replace its lenient schemas. The counts in
 * `parseUiKit` need `points` to be an array.
 */
const layer = z.strictObject({
  ...Object.fromEntries(layerFieldsFor('kit').map((field) => [field, later.optional()])),
  id: filled(100),
  visible: z.boolean(),
  locked: z.boolean(),
  closed: z.boolean(),
  points: z.array(
    z.strictObject({
      x: later,
      y: later,
      inX: later.optional(),
      inY: later.optional(),
      outX: later.optional(),
      outY: later.optional(),
    }),
  ),
  tracks,
  effects: z.array(z.strictObject({ ...readLater(effectFields), tracks: tracks.optional() })).optional(),
});

/**
 * Left out of the shape, so the strict project schema refuses a project that has `compositions`.
 */
const { compositions: _, ...projectShape } = readLater(projectFields);

const componentSchema = z.strictObject({
  id,
  name: filled(100).trim(),
  project: z.strictObject({
    ...projectShape,
    id: filled(100),
    title: filled(100),
    layers: z.array(layer).min(1),
    createdAt: filled(50),
    updatedAt: filled(50),
  }),
});
