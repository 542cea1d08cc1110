/*
 * Checks which values parseProjectSchema accepts, and where and with what message it reports the
 * others. Accepted projects must come back as the same object, so those tests compare by identity.
 * Refusals are read through a helper that turns the thrown Zod error into its list of issues. One
 * test joins the whole path of a foreign file: parseProjectFile keeps what it doesn't know,
 * inStrictForm leaves it out, and only then does the schema agree.
 */
import { expect, test } from 'vitest';
import { z } from 'zod';
import { compositionAsProject } from '../compositions/compositionAsProject';
import { createComposition } from '../compositions/createComposition';
import type { Track } from '../keyframes/Keyframe';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { projectWithEverything } from '../testing/projectWithEverything';
import { inStrictForm } from './inStrictForm';
import { parseProjectFile } from './parseProjectFile';
import { parseProjectSchema } from './parseProjectSchema';

const plain = createProject();
const star = createLayer('star', plain, { id: 'star' });
/**
 * Identifiers count up by position, so keys at equal times still differ in them and the time alone
 * is at fault.
 */
const keys = (...times: number[]): Track =>
  times.map((time, index) => ({ id: `k${index}`, time, value: 1, easing: 'linear' }));
const withLayer = (fields: Record<string, unknown>) => ({ ...plain, layers: [{ ...star, ...fields }] });

test('a project with everything in it comes back itself, not as a copy', () => {
  const project = projectWithEverything();
  expect(parseProjectSchema(project)).toBe(project);
  expect(parseProjectSchema(compositionAsProject(project, project.compositions?.[0].id ?? ''))).toBeTruthy();
});

// These bounds are wider than those for files: parseProjectFile refuses a width under 16, more
// than a minute and 65 sides.
test.each<[string, unknown]>([
  ['a pixel for three minutes', { ...plain, width: 1, height: 1, duration: 180 }],
  ['100 sides', withLayer({ sides: 100 })],
  ['a corner radius of 20,000', withLayer({ cornerRadius: 20_000 })],
])('%s is allowed', (_, project) => expect(parseProjectSchema(project)).toBe(project));

/**
 * The fields go to the nested composition, not to the project around it.
 */
const library = (fields: object): AnimationProject => ({
  ...plain,
  compositions: [{ ...createComposition(plain, 'a'), ...fields }],
});
const timing = 'Keyframes require unique IDs/times within duration';

// Rows without a message check the place alone. The "__proto__" row needs JSON.parse, which makes
// a real field of that name, where an object literal would set the prototype. A radius of 20,000
// is refused in a key though the layer itself may have it.
test.each<[string, unknown, string, string?]>([
  ['no project', null, ''],
  ['an unknown field', withLayer({ note: 1 }), 'layers.0'],
  ['a prototype of its own', JSON.parse(`{"__proto__":{},${JSON.stringify(plain).slice(1)}`), ''],
  ['a composition of 15 pixels', library({ width: 15 }), 'compositions.0.width'],
  ['a layer without a name', withLayer({ name: '' }), 'layers.0.name'],
  ['101 sides', withLayer({ sides: 101 }), 'layers.0.sides'],
  ['an identifier with a space', withLayer({ id: 'a b' }), 'layers.0.id'],
  [
    'a key with a huge radius',
    withLayer({ tracks: { cornerRadius: [{ ...keys(0)[0], value: 20_000 }] } }),
    'layers.0.tracks.cornerRadius.0.value',
  ],
  ['5,001 keys on a track', withLayer({ tracks: { x: keys(...Array(5001).keys()) } }), 'layers.0.tracks.x'],
  [
    'a broken effect',
    withLayer({ effects: [{}] }),
    'layers.0.effects',
    'Invalid layer effects, parameters or keyframes',
  ],
  ['scripted artwork', withLayer({ svg: { root: { tag: 'script' } } }), 'layers.0.svg', 'Invalid preserved SVG'],
  ['two layers of one id', { ...plain, layers: [star, star] }, 'layers.1.id', 'Layer IDs must be unique'],
  ['a layer that outlasts it', withLayer({ outPoint: 4 }), 'layers.0', 'Layer timing exceeds composition'],
  ['a key after its end', withLayer({ tracks: { x: keys(1, 4) } }), 'layers.0.tracks.x', timing],
  ['two keys at one time', withLayer({ tracks: { x: keys(1, 1) } }), 'layers.0.tracks.x', timing],
  [
    'a source time without a source',
    withLayer({ sourceTime: { offset: 0, rate: 1, repeat: 'once' } }),
    '',
    'Некорректное время источника.',
  ],
])('a project with %s is refused', (_, project, path, message) => {
  // Only the first issue counts. If the project passes, there is none, and reading its path fails
  // the test.
  const [issue] = issuesOf(project);
  expect(issue.path.join('.')).toBe(path);
  if (message) expect(issue.message).toBe(message);
});

test('whatever a file brings along passes once it is in the strict form, and the project keeps it', () => {
  const foreign = { note: { a: 1 } };
  const tracks = { x: keys(0, 1).map((key) => ({ ...key, ...foreign })) };
  // The unknown field sits in the project, its layers, points and keys, so that leaving it out is
  // tested at every one of these depths.
  const layer = { ...star, ...foreign, kind: 'path', points: [{ x: 1, y: 2, ...foreign }], tracks, name: '' };
  // `layers` comes last because the library brings the empty list of the plain project with it.
  const project = {
    ...plain,
    ...foreign,
    ...library({ layers: [{ ...layer, name: 'a'.repeat(150) }] }),
    layers: [layer],
  };
  const opened = parseProjectFile(JSON.stringify(project));
  const strict = parseProjectSchema(inStrictForm(opened));
  expect(JSON.stringify(strict)).not.toContain('note');
  expect(strict.layers[0]).toMatchObject({ points: [{ x: 1, y: 2 }], tracks: { x: [{ time: 0 }, { time: 1 }] } });
  expect(opened.layers[0]).toMatchObject({ ...foreign, name: '' });
  // With nothing left to leave out, a second pass gives back the same object.
  expect(inStrictForm(strict)).toBe(strict);
});

test('everything that is wrong is listed, each in its place', () => {
  // The project ends before second 4, so the layer and its x key are both late. Of the two y keys
  // at second 1 only the later one is reported. The repeated star is in the nested composition,
  // yet its place reads "layers.1.id", without the composition.
  const late: Partial<Layer> = { outPoint: 4, tracks: { x: keys(4), y: keys(1, 1) } };
  const issues = issuesOf({ ...library({ layers: [star, star] }), layers: [{ ...star, ...late }] });
  expect(issues.map(({ path }) => path.join('.'))).toEqual([
    'layers.0',
    'layers.0.tracks.x',
    'layers.0.tracks.y',
    'layers.1.id',
  ]);
});

function issuesOf(project: unknown): z.core.$ZodIssue[] {
  try {
    parseProjectSchema(project);
  } catch (error) {
    if (error instanceof z.ZodError) return error.issues;
    // Anything but a Zod error is a failure of the check itself and must not pass for a refusal.
    throw error;
  }
  return [];
}
