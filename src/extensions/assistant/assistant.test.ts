/*
 * Checks the assistant from request to accepted edit, without a panel or a server. Most tests
 * describe a small scene with `buildAiContext`, wrap raw operations into a plan that answers this
 * request, and let `applyAiPlan` work on it. Others call the parser, the context builder, the
 * fingerprint or the descriptions directly. The scene is shared by the whole file, so tests that
 * need another one spread it into a new object.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  createComposition,
  createLayer,
  createProject,
  groupLayersIntoComposition,
  type Keyframe,
  type Layer,
  type LayerGradient,
} from '#animation/document';
import { applyAiPlan, takeAppliedAiProject } from './application/applyAiPlan';
import { describeAiOperations } from './application/describeAiOperations';
import { parseAiPlan } from './plan/parseAiPlan';
import { type AiRequestSnapshot, buildAiContext } from './request/buildAiContext';
import { textFingerprint } from './request/projectFingerprint';

/**
 * Linear easing makes values between two keys easy to work out by hand.
 */
const key = (id: string, time: number, value = 0): Keyframe => ({ id, time, value, easing: 'linear' });

const empty = createProject('Сцена');
/**
 * Its keys, value 0 at 0 s and 9 at 2 s, are what the tests about merging, shortening and
 * lengthening count on.
 */
const star = createLayer('star', empty, { id: 'star', name: 'Звезда', tracks: { x: [key('a', 0), key('b', 2, 9)] } });
/**
 * Starts at 2 s, so a composition of 1 s would leave nothing of it without a correction.
 */
const box = createLayer('rectangle', empty, { id: 'box', name: 'Рамка', inPoint: 2, locked: false });
/**
 * Ends at 1 s and is locked: a duration of 1 still fits it, 0.5 doesn't.
 */
const locked = createLayer('ellipse', empty, { id: 'locked', name: 'Фон', locked: true, outPoint: 1 });
const project: AnimationProject = { ...empty, layers: [star, box, locked] };
const attachment = { id: 'clip', label: 'Клип', project: { ...empty, duration: 5, layers: [star] } };

const ask = (scene = project) =>
  buildAiContext(scene, { compositionId: null, selectedLayerIds: ['star'], attachments: [attachment] });

/**
 * The ids and the fingerprint are copied from the snapshot, since a plan is accepted only as the
 * answer to its own request. Operations are loose objects on purpose, so that tests can also pass
 * broken ones.
 */
const planOf = ({ context }: AiRequestSnapshot, ...operations: object[]) => {
  const { requestId, projectId, compositionId, projectFingerprint } = context;
  return { requestId, projectId, compositionId, projectFingerprint, version: 1, summary: 'Готово', operations };
};

const run = (...operations: object[]) => runOn(project, ...operations);

/**
 * The same snapshot serves the plan and its application; asking twice would make a plan for
 * another request.
 */
function runOn(scene: AnimationProject, ...operations: object[]) {
  const snapshot = ask(scene);
  return applyAiPlan(scene, snapshot, planOf(snapshot, ...operations), null);
}

/**
 * Leaves out easing, so that only identity, time and value are compared. A layer without the track
 * gives `undefined`, not an empty list.
 */
const tracksOf = (layer: Layer | undefined) => layer?.tracks.x?.map(({ id, time, value }) => [id, time, value]);

test('a plan makes a layer, names it, and goes on with it', () => {
  const {
    project: after,
    warnings,
    operationCount,
  } = run(
    { op: 'addLayer', ref: 'sun', kind: 'ellipse', properties: { name: 'Солнце', x: 9 } },
    {
      op: 'setKeyframes',
      layerId: 'sun',
      property: 'y',
      keys: [
        { time: 0, value: 1 },
        { time: 3.00005, value: 2 },
      ],
    },
    { op: 'addEffect', layerId: 'sun', ref: 'shine', type: 'glow' },
    { op: 'updateEffect', layerId: 'sun', effectId: 'shine', params: { radius: 20 } },
    { op: 'duplicateLayer', layerId: 'sun', ref: 'moon' },
    { op: 'reorderLayer', layerId: 'moon', toIndex: 0 },
  );
  // The copy is made right after its source at the end, then moved to the front. It keeps the name
  // of the source, as no other was given.
  expect(after.layers.map(({ name }) => name)).toEqual(['Солнце', 'Звезда', 'Рамка', locked.name, 'Солнце']);
  const sun = after.layers.at(-1);
  // The key at 3.00005 lies within the tolerance of 0.0001 past the end and lands on 3. The easing
  // is filled in, as the plan gave none.
  expect(sun).toMatchObject({ x: 9, tracks: { y: [{ time: 0, easing: 'ease-in-out' }, { time: 3 }] } });
  expect(sun?.effects).toMatchObject([{ type: 'glow', params: { radius: 20 } }]);
  // The copied effect needs an id of its own, or a change to one could reach the other.
  expect(after.layers[0].effects?.[0].id).not.toBe(sun?.effects?.[0].id);
  expect(warnings).toHaveLength(1);
  expect(operationCount).toBe(6);
});

// The last column counts the old keys that are lost or overwritten. Merging at 2 s touches only b;
// replacing also drops a, which makes two.
test.each<[string, object, unknown, number]>([
  [
    'a key at the time of another takes its place',
    { mode: 'merge', keys: [{ time: 2, value: 5 }] },
    [
      ['a', 0, 0],
      ['b', 2, 5],
    ],
    1,
  ],
  ['replacing drops all others', { mode: 'replace', keys: [{ time: 2, value: 5 }] }, [['b', 2, 5]], 2],
  ['no keys end the animation', { keys: [] }, undefined, 2],
])('%s', (_, change, keys, replaced) => {
  const applied = run({ op: 'setKeyframes', layerId: 'star', property: 'x', ...change });
  // The key at 2 s has the new value 5 but still the id b, as an existing key at the same time
  // hands on its id.
  expect(tracksOf(applied.project.layers[0])).toEqual(keys);
  expect(applied.replacedKeyCount).toBe(replaced);
});

test('a colour shows also where a gradient was, and a path is as large as its points lie apart', () => {
  const blue: LayerGradient = {
    type: 'linear',
    coordinates: [0, 0, 1, 1],
    matrix: [1, 0, 0, 1, 0, 0],
    spread: 'pad',
    stops: [0, 1].map((offset) => ({ offset, color: '#0000ff', opacity: 1 })),
    width: 144,
    height: 144,
  };
  const both = { fillGradient: blue, strokeGradient: blue };
  // Gives (-200, -50), (0, 50) and (200, -50): a path 400 wide and 100 high.
  const points = [-200, 0, 200].map((x, k) => ({ x, y: k % 2 ? 50 : -50 }));
  const { project: after } = runOn(
    { ...project, layers: [{ ...star, ...both }] },
    { op: 'updateLayer', layerId: 'star', changes: { fill: '#ff0000' } },
    { op: 'addLayer', ref: 'wave', kind: 'path', properties: { points, closed: false } },
    { op: 'duplicateLayer', layerId: 'wave', ref: 'high', changes: { points, height: 300 } },
  );
  // Only the gradient of the changed colour goes. Left in place, it would hide the new fill; the
  // stroke wasn't touched and keeps its own.
  expect(after.layers[0]).toMatchObject({ fill: '#ff0000', strokeGradient: both.strokeGradient });
  expect(after.layers[0]).not.toHaveProperty('fillGradient');
  // The first size comes from the points alone. In the copy the plan also names a height, and that
  // 300 wins over the 100 of the points.
  expect(after.layers.slice(1)).toMatchObject([
    { width: 400, height: 100 },
    { width: 400, height: 300 },
  ]);
});

test('in a longer composition all that lasted to the end still does, also in groups; keys stay at their times', () => {
  const group = groupLayersIntoComposition(project, ['star']);
  const { project: after } = runOn(
    { ...group.project, layers: [...group.project.layers, { ...star, id: 'fixed', locked: true }] },
    { op: 'setDocument', changes: { duration: 6 } },
  );
  // Only the locked layer that ended at 1 s stays there, since it never reached the old end. The
  // other locked one did, and is lengthened like the rest.
  expect(after.layers.map(({ outPoint }) => outPoint)).toEqual([6, 6, 1, 6]);
  // The inside of the group must grow too, or its content would end before the group does.
  expect(after.compositions).toMatchObject([{ duration: 6, layers: [{ outPoint: 6 }] }]);
  expect(tracksOf(after.layers.at(-1))).toEqual(tracksOf(star));
});

test('the copy of a group has an inside of its own, as that of a user has', () => {
  const { project: grouped } = groupLayersIntoComposition(project, ['star']);
  const { project: after } = runOn(grouped, { op: 'duplicateLayer', layerId: grouped.layers[0].id, ref: 'second' });
  const [group, copy] = after.layers;
  // With a shared composition, an edit inside one group would show in the other as well.
  expect(copy.compositionId).not.toBe(group.compositionId);
  expect(after.compositions).toMatchObject([{ layers: [{ name: 'Звезда' }] }, { layers: [{ name: 'Звезда' }] }]);
});

test('a scene ends where the next one begins, also in a composition that becomes longer then', () => {
  const { project: after } = run(
    { op: 'addLayer', ref: 'scene', kind: 'star', properties: { outPoint: 4 } },
    { op: 'setDocument', changes: { duration: 6 } },
  );
  // At the time of `addLayer` the composition still lasts 3 s. The end at 4 survives because the
  // plan's final duration of 6 is what counts.
  expect(after.layers.at(-1)).toMatchObject({ outPoint: 4, exclusiveEnd: true });
});

test('a shorter composition keeps a frame of every layer, and the motion up to its end', () => {
  const { project: after } = run({ op: 'setDocument', changes: { duration: 1 } });
  // Nobody wants it in the last picture.
  expect(after.layers[1]).toMatchObject({ inPoint: 1 - 1 / 60, outPoint: 1, visible: false });
  // The key at 2 s falls outside. In its place comes a new one at the end, with the value the
  // motion has there: halfway from 0 to 9 is 4.5. Its id is generated, so only its type is
  // checked.
  expect(tracksOf(after.layers[0])).toEqual([
    ['a', 0, 0],
    [expect.any(String), 1, 4.5],
  ]);
});

/**
 * Shared by several cases below; it is valid by itself, so what fails is what a case adds to it.
 */
const removal = { op: 'removeLayer', layerId: 'star' };

// The messages name the layer where its name is known, even after its removal, and fall back to
// the id where it isn't there yet. In the last case -0.00005 is rounded to 0 and so meets the key
// at 0.
test.each<[string, object[], string]>([
  ['a locked layer', [{ op: 'removeLayer', layerId: 'locked' }], 'Слой отсутствует или заблокирован: «Фон».'],
  ['a layer that it has removed', [removal, removal], 'Слой отсутствует или заблокирован: «Звезда».'],
  [
    'a layer before it is there',
    [
      { op: 'updateLayer', layerId: 'new', changes: {} },
      { op: 'addLayer', ref: 'new', kind: 'star' },
    ],
    'Слой отсутствует или заблокирован: «new».',
  ],
  ['a name that a layer has', [{ op: 'addLayer', ref: 'star', kind: 'star' }], 'Повторяющаяся ссылка нового слоя.'],
  [
    'a composition shorter than what is locked',
    [{ op: 'setDocument', changes: { duration: 0.5 } }],
    'Нельзя сократить длительность: заблокированный слой выходит за новую границу.',
  ],
  [
    'an attachment twice',
    [
      { op: 'importAnimation', attachmentId: 'clip' },
      { op: 'importAnimation', attachmentId: 'clip' },
    ],
    'Вложение отсутствует или уже добавлено.',
  ],
  [
    'keys that meet',
    [
      {
        op: 'setKeyframes',
        layerId: 'star',
        property: 'x',
        keys: [
          { time: 0, value: 1 },
          { time: -0.00005, value: 2 },
        ],
      },
    ],
    'Ключи ИИ повторяются в одном моменте времени.',
  ],
])('a plan that needs %s changes nothing', (_, operations, message) => {
  expect(() => run(...operations)).toThrow(message);
});

/**
 * The times are 0.01 s apart, so no two keys coincide and only their number can matter.
 */
const keys = (count: number) => Array.from({ length: count }, (_, k) => ({ time: k / 100, value: 0 }));
const setKeys = (count: number) => ({ op: 'setKeyframes', layerId: 'star', property: 'x', keys: keys(count) });
// Each change is laid over a plan that is otherwise valid, so there is one thing to refuse. The
// expected text holds the path of the faulty field, where there is one, which shows that the right
// check has spoken.
test.each<[string, object, string]>([
  ['an operation that doesn’t exist', { operations: [{ op: 'deleteAccount' }] }, '(operations.0.op)'],
  ['a field too many', { operations: [{ ...removal, path: '/' }] }, '(operations.0)'],
  ['a colour by name', { operations: [{ op: 'updateLayer', layerId: 'a', changes: { fill: 'red' } }] }, 'changes.fill'],
  ['NONE for none', { operations: [{ op: 'updateLayer', layerId: 'a', changes: { fill: 'NONE' } }] }, 'changes.fill'],
  ['81 operations', { operations: Array(81).fill(removal) }, '(operations)'],
  ['1,200 keys in two operations', { operations: [setKeys(600), setKeys(600)] }, 'слишком много ключевых кадров'],
  ['no summary', { summary: ' ' }, '(summary)'],
])('%s is refused', (_, change, message) => {
  expect(() => parseAiPlan({ ...planOf(ask()), ...change })).toThrow(message);
});

test('text that is no JSON, or too much of it, is refused', () => {
  expect(() => parseAiPlan('Конечно! Вот план:')).toThrow('ИИ вернул некорректный JSON.');
  // Blanks alone are no JSON either, so this message shows that the length is checked before the
  // text is parsed.
  expect(() => parseAiPlan(' '.repeat(320_001))).toThrow('Ответ ИИ слишком большой.');
});

test('a proposal is taken once, and only into the project that it was made for', () => {
  const applied = run({ op: 'removeLayer', layerId: 'box' });
  const edited = { ...project, title: 'Другая' };
  // The refused attempt comes first on purpose: it must not use up the proposal, which the next
  // call still takes.
  expect(() => takeAppliedAiProject(edited, applied, null)).toThrow('Проект изменился после запроса ИИ.');
  // Shared projects come as new records.
  expect(takeAppliedAiProject(structuredClone(project), applied, null).layers).toHaveLength(2);
  // The project is the right one here, so what fails is the second taking.
  expect(() => takeAppliedAiProject(project, applied, null)).toThrow('Проект изменился после запроса ИИ.');
  // Both requests describe the same project, which leaves the request itself as the difference. An
  // answer to an earlier question is therefore refused.
  const other = planOf(ask());
  expect(() => applyAiPlan(project, ask(), other, null)).toThrow('Ответ ИИ относится к другому проекту или запросу.');
});

test('what a file has brought into the project doesn’t keep the assistant out, isn’t told, and stays', () => {
  const note = { note: 'of a later version' };
  const opened = { ...project, ...note, layers: [{ ...star, ...note, name: '' }, box] };
  const snapshot = buildAiContext(opened, { compositionId: null, selectedLayerIds: [], attachments: [] });
  expect(JSON.stringify(snapshot.context)).not.toContain('note');
  const plan = planOf(snapshot, { op: 'updateLayer', layerId: 'star', changes: { x: 7 } });
  // Exact equality, so unknown fields and the empty name must come through unchanged, with x as
  // the only difference.
  expect(applyAiPlan(opened, snapshot, plan, null).project).toEqual({
    ...opened,
    layers: [{ ...opened.layers[0], x: 7 }, box],
  });
});

test('a project that the strict check refuses is refused with a sentence', () => {
  // All 5001 times differ and end at 2.5 s, so the number of keys is what is tested.
  const full = { ...star, tracks: { x: Array.from({ length: 5001 }, (_, k) => key(`k${k}`, k / 2000)) } };
  const opened = { ...project, compositions: [{ ...createComposition(empty, 'Внутри'), layers: [full] }] };
  // The path leads into a nested composition, so the check isn't limited to the top layers. No
  // braces may follow, which rules out raw JSON in the message.
  expect(() => buildAiContext(opened, { compositionId: null, selectedLayerIds: [], attachments: [] })).toThrow(
    /^ИИ не может работать с этим проектом \(compositions\.0\.layers\.0\.tracks\.x: [^{}]*\)/,
  );
});

test('the request tells of the composition, and of nothing that is drawn in it', () => {
  const image = {
    source:
      'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    width: 1,
    height: 1,
  };
  const photo = { ...box, image };
  const { context } = buildAiContext(
    { ...project, layers: [star, photo] },
    { compositionId: null, selectedLayerIds: ['star', 'star', 'gone'], time: 99, attachments: [] },
  );
  // Repeated and unknown ids are dropped from the selection, and a time past the end is brought
  // back to it, from 99 to 3.
  expect(context).toMatchObject({ selectedLayerIds: ['star'], time: 3 });
  expect(context.document.layers.map(({ artwork }) => artwork)).toEqual(['vector', 'image']);
  expect(JSON.stringify(context)).not.toContain('base64');

  // The points all coincide, so it is their number that makes the composition too complex, not its
  // look.
  const points = Array.from({ length: 2001 }, () => ({ x: 0, y: 0 }));
  const dense = { ...project, layers: [{ ...star, kind: 'path' as const, points }] };
  expect(() => buildAiContext(dense, { compositionId: null, selectedLayerIds: [], attachments: [] })).toThrow(
    'Активная композиция слишком сложна для запроса ИИ.',
  );
});

// Exact values, because a changed algorithm would still agree with itself and pass any test that
// only compares two fingerprints.
test.each([
  ['abc', '1a47e90b0b873285'],
  ['', '811c9dc500001505'],
])('the fingerprint of "%s"', (text, fingerprint) => {
  expect(textFingerprint(text)).toBe(fingerprint);
});

test('groups that nothing shows any more leave room for what a plan adds', () => {
  // With the three layers of the scene these make 200, the most that a project may have. One more
  // fits only because no layer refers to this group, so it is dropped first.
  const layers = Array.from({ length: 197 }, () => createLayer('star', empty));
  const compositions = [{ ...createComposition(project, 'Группа 1'), layers }];
  const { project: after } = runOn({ ...project, compositions }, { op: 'addLayer', ref: 'sun', kind: 'ellipse' });
  expect(after).toMatchObject({ layers: [{}, {}, {}, { kind: 'ellipse' }], compositions: [] });
});

test('each operation is told in a line that a person understands', () => {
  const { operations } = parseAiPlan(
    planOf(
      ask(),
      { op: 'duplicateLayer', layerId: 'star', ref: 'second' },
      { ...setKeys(2), layerId: 'second' },
      { op: 'setDocument', changes: { width: 300, fps: 30 } },
      { op: 'importAnimation', attachmentId: 'clip' },
    ),
  );
  // The whole plan is passed each time: the second line can name the layer "second" only from the
  // operation before it.
  const lines = operations.map((each) => describeAiOperations(each, project.layers, operations, [attachment]));
  expect(lines).toEqual([
    'duplicateLayer · Звезда',
    'setKeyframes · Звезда (копия) · Позиция X (2)',
    'setDocument · 300×?, 30 fps',
    'importAnimation · Клип',
  ]);
});
