/*
 * Runs `applyPluginChanges` against the real project checks: which layer lists are refused and
 * with what sentence, and what accepted ones do to a layer's size, gradient and end. The fixtures
 * below are shared, so tests spread them into new projects instead of changing them. Where a
 * message is given as a plain string, it only has to occur in the error's text.
 */
import { expect, test } from 'vitest';
import { createEffect, createLayer, createProject, isLayerActiveAt, type LayerGradient } from '#animation/document';
import { applyPluginChanges } from './applyPluginChanges';

const empty = createProject('Сцена');
const star = createLayer('star', empty, { id: 'star' });
const scene = { ...empty, layers: [star] };
const inner = { ...empty, id: 'inner', name: 'Внутри', layers: [star] };
const glow = createEffect('glow');
const point = { x: 0, y: 0 };

const validPicture =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNk+A8AAQUBAScY42YAAAAASUVORK5CYII=';
const unfit = 'Плагин делает то, чего не может быть в проекте';
const noLayer = 'Некорректный новый слой.';

// Each row has the end of the test's title, the fields laid over a valid star, and the expected
// message. The prototype row needs `JSON.parse`, which makes `__proto__` an own field that the
// spread carries along; in an object literal it would set the prototype instead.
test.each<[string, object, string]>([
  ['whose effects are a number', { effects: 5 }, noLayer],
  ['with an effect that is nothing', { effects: [null] }, noLayer],
  ['whose effect has no tracks', { effects: [{ ...glow, tracks: undefined }] }, noLayer],
  ['whose track is a number', { tracks: { x: 5 } }, noLayer],
  ['that carries something else', { junk: 'a' }, `${unfit} (layers.0: Unrecognized key: "junk").`],
  ['that brings a prototype', JSON.parse('{"__proto__":{"locked":true}}'), unfit],
  [
    'with more faults than anybody reads',
    { points: Array.from({ length: 20_000 }, () => ({ ...point, junk: 1 })) },
    `${unfit} (layers.0.points.0: Unrecognized key: "junk").`,
  ],
  [
    'whose picture lies elsewhere',
    { kind: 'rectangle', image: { source: 'https://a.test/', width: 1, height: 1 } },
    'Выберите корректное изображение PNG, JPEG или WebP.',
  ],
  ['painted with an address', { fill: 'url(https://a.test/)' }, 'Некорректный цвет в проекте.'],
  ['without a width', { width: null }, 'Параметры слоя выходят за допустимые пределы.'],
  ['far away', { x: 1e300 }, 'Параметры слоя выходят за допустимые пределы.'],
])('a new layer %s is refused with a sentence', (_, change, message) => {
  const create = () => applyPluginChanges(scene, 'createLayers', [{ ...star, ...change }]);
  expect(create).toThrow(message);
  // The dot matches no line break, so the message must be one line of 10 to 250 characters. A list
  // of all 20,000 faulty points would fail here.
  expect(create).toThrow(/^.{10,250}$/);
});

test('a colour takes the gradient away, and a path gets the size of its new points, unless they are the ones it had', () => {
  const stops = [0, 1].map((offset) => ({ offset, color: '#0000ff', opacity: 1 }));
  const box = { width: 144, height: 144 };
  const fillGradient: LayerGradient = {
    type: 'linear',
    coordinates: [0, 0, 1, 1],
    matrix: [1, 0, 0, 1, 0, 0],
    spread: 'pad',
    stops,
    ...box,
  };
  const path = createLayer('path', empty, {
    id: 'path',
    fillGradient,
    points: [point, { x: 72, y: 72 }, { x: 144, y: 0 }],
  });
  const change = (changes: object) =>
    applyPluginChanges({ ...empty, layers: [path] }, 'updateLayers', [{ id: 'path', changes }]).layers[0];
  // The colour differs from the path's own, so it counts as a change and drops the gradient. The
  // new points reach 200 across and 36 down, and the size follows them.
  const changed = change({ fill: '#ff0000', points: [point, { x: 200, y: 36 }] });
  expect(changed).toMatchObject({ fill: '#ff0000', width: 200, height: 72 });
  expect(changed).not.toHaveProperty('fillGradient');
  // A width equal to the old one is no change by itself, but it was written along with new points,
  // so it wins over the measured 200.
  expect(change({ points: [point, { x: 200, y: 36 }], width: path.width })).toMatchObject({ width: path.width });
  // The clones are equal in content but are other objects, so this holds only if values are
  // compared by content. Were the unchanged `fill` taken for a new colour, the gradient would be
  // lost.
  const { fill, stroke, points, outPoint } = structuredClone(path);
  expect(change({ fill, stroke, points, outPoint })).toEqual(path);
});

test('a layer that a plugin ends earlier is gone on the frame of its end', () => {
  const changes = { outPoint: 1 };
  const [changed] = applyPluginChanges(scene, 'updateLayers', [{ id: 'star', changes }]).layers;
  const [created] = applyPluginChanges(scene, 'createLayers', [{ ...star, ...changes }]).layers;
  // The end is exclusive: with `outPoint` 1 the layer is last seen on frame 0. Updating and
  // creating set the end in different ways, so both are checked.
  expect([changed, created].map((layer) => isLayerActiveAt(layer, 1))).toEqual([false, false]);
});

test('what a photo beside the changed layer costs is its check, once', () => {
  let reads = 0;
  const photo = { source: validPicture, width: 1, height: 1 };
  const image = new Proxy(photo, {
    get(target, field, receiver) {
      // `JSON.stringify` looks up `toJSON` on each object that it writes, so this counts how often
      // the picture is serialized.
      if (field === 'toJSON') reads++;
      return Reflect.get(target, field, receiver);
    },
  });
  const frame = createLayer('rectangle', empty, { id: 'photo', points: [], image });
  let work = applyPluginChanges({ ...empty, layers: [star, frame] }, 'updateLayers', [
    { id: 'star', changes: { x: 1 } },
  ]);
  const readsBefore = reads;
  // Each run starts from the last result, in which the photo's layer is still the same object. The
  // first run may pay for its check, these three may not.
  for (let x = 2; x < 5; x++) work = applyPluginChanges(work, 'updateLayers', [{ id: 'star', changes: { x } }]);
  expect(work.layers[0].x).toBe(4);
  expect(reads).toBe(readsBefore);
});

test('one layer too many is refused as that', () => {
  // A list of 200 is itself within the limit; only with the star already there are there 201
  // layers.
  const create = () => applyPluginChanges(scene, 'createLayers', Array(200).fill(star));
  expect(create).toThrow('Во всём проекте может быть до 200 слоёв, включая композиции.');
});

test('groups that nothing shows any more leave room for new layers', () => {
  // 150 layers here, 60 new ones and the star make 211, over the limit of 200. It still fits
  // because no layer refers to this composition.
  const left = { ...inner, name: 'Группа 1', layers: Array.from({ length: 150 }, (_, k) => ({ ...star, id: `${k}` })) };
  const { layers } = applyPluginChanges({ ...scene, compositions: [left] }, 'createLayers', Array(60).fill(star));
  expect(layers).toHaveLength(61);
});

test('too many effects are said once', () => {
  const effects = Array.from({ length: 3 }, () => createEffect('glow'));
  // 67 layers with 3 effects make 201 effects, one over the limit, while the 68 layers stay within
  // theirs.
  const create = () => applyPluginChanges(scene, 'createLayers', Array(67).fill({ ...star, effects }));
  expect(create).toThrow(
    expect.objectContaining({ message: expect.stringContaining('200 эффектов'), cause: undefined }),
  );
});

test('a composition can’t be put into itself', () => {
  const project = { ...empty, compositions: [inner] };
  const layer = { ...star, kind: 'rectangle', compositionId: 'inner' };
  // The view shows the inside of `inner`, so storing it back puts a layer that refers to `inner`
  // into `inner` itself.
  const view = { ...project, layers: inner.layers };
  expect(() => applyPluginChanges(view, 'createLayers', [layer], project, 'inner')).toThrow('обнаружен цикл');
});

test('ids with markup stay out of what is drawn', () => {
  const effects = [{ ...glow, id: '"><script>' }];
  const update = () => applyPluginChanges(scene, 'updateLayers', [{ id: 'star', changes: { effects } }]);
  expect(update).toThrow('Некорректные данные эффекта.');
});
