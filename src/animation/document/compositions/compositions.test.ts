import { expect, test } from 'vitest';
import { createEffect } from '../effects/createEffect';
import type { Track } from '../keyframes/Keyframe';
import { layerBoundsAt } from '../outline/layerBounds';
import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { compositionAsProject, storeCompositionView } from './compositionAsProject';
import { createCompositionInstanceLayer, insertCompositionInstance } from './compositionInstance';
import { namedCompositions } from './compositionName';
import { createComposition } from './createComposition';
import { groupLayersIntoComposition } from './groupLayersIntoComposition';

const scene = createComposition({ ...createProject(), width: 300, duration: 2 }, ' Сцена ');
const project: AnimationProject = { ...createProject('Фильм'), compositions: [scene] };

test('an edited view changes its composition, keeps what the library gained, and leaves the root alone', () => {
  const view = compositionAsProject(project, scene.id);
  expect(view).toMatchObject({ id: project.id, title: 'Сцена', width: 300, duration: 2, compositions: [scene] });
  expect(view.layers).toBe(scene.layers);

  const other = createComposition(view, 'Другая');
  const layers = [createLayer('star', view)];
  const edited = { ...view, title: 'Новое имя', layers, compositions: [scene, other], updatedAt: 'later' };
  expect(storeCompositionView(project, edited, scene.id)).toEqual({
    ...project,
    updatedAt: 'later',
    compositions: [{ ...scene, name: 'Новое имя', layers }, other],
  });
});

test('the root is its own view, and a composition that is gone takes its edit along', () => {
  expect(compositionAsProject(project, null)).toBe(project);
  expect(compositionAsProject(project, 'gone')).toBe(project);
  expect(storeCompositionView(project, { ...project, title: 'Другой' }, null).title).toBe('Другой');
  expect(storeCompositionView(project, { ...project, title: 'Другой' }, 'gone')).toBe(project);
});

test.each([
  ['   ', 'Новая композиция'],
  ['а'.repeat(150), 'а'.repeat(100)],
  [`${'a'.repeat(99)}😀`, 'a'.repeat(99)],
  [`${'a'.repeat(95)}👩‍🚀!`, `${'a'.repeat(95)}👩‍🚀`],
])('a new composition named "%s"', (name, stored) => {
  expect(createComposition(project, name)).toMatchObject({ name: stored, background: 'transparent', layers: [] });
});

test('the library holds 32 compositions', () => {
  const compositions = Array.from({ length: 32 }, (): Composition => scene);
  expect(() => createComposition({ ...project, compositions }, 'a')).toThrow('В проекте может быть до 32 композиций.');
});

test.each([
  ['from the nearest frame on, for its own duration', 0.504, 0.5, 2.5],
  ['no longer than its host', 2, 2, 3],
  ['at least in the last frame', 10, 3 - 1 / 60, 3],
  ['not before the start', -1, 0, 2],
])('an instance shows %s', (_, time, inPoint, outPoint) => {
  expect(createCompositionInstanceLayer(project, scene, time)).toMatchObject({
    name: 'Сцена',
    kind: 'rectangle',
    compositionId: scene.id,
    x: 256,
    y: 256,
    width: 300,
    height: 512,
    inPoint,
    outPoint,
  });
});

test('an instance is put on top of its host, but never into what it shows itself', () => {
  const withStar = { ...project, layers: [createLayer('star', project)] };
  const shown = insertCompositionInstance(withStar, scene.id, null, 1);
  expect(shown.layers.map((layer) => [layer.kind, layer.inPoint])).toEqual([
    ['star', 0],
    ['rectangle', 1],
  ]);
  const cycle = 'Композиция не может содержать себя: обнаружен цикл.';
  expect(() => insertCompositionInstance(project, scene.id, scene.id)).toThrow(cycle);
  expect(() => insertCompositionInstance(project, 'gone', null)).toThrow('Композиция не найдена.');
});

test.each<[string[], string[], boolean]>([
  [['c', 'a'], ['b', 'group', 'd'], true],
  [['a', 'b'], ['group', 'c', 'd'], false],
  [['d'], ['a', 'b', 'c', 'group'], false],
])('grouping %s leaves %s', (chosen, left, interleaved) => {
  const layers = ['a', 'b', 'c', 'd'].map((id) => createLayer('star', scene, { id }));
  const before = { ...project, compositions: [{ ...scene, layers }] };
  const group = groupLayersIntoComposition(before, chosen, scene.id, 'Группа 1');
  const [host, made] = group.project.compositions ?? [];
  expect(host.layers.map(({ id }) => (id === group.layerId ? 'group' : id))).toEqual(left);
  expect(made).toMatchObject({ id: group.compositionId, name: 'Группа 1', width: 300, duration: 2 });
  expect(made.layers).toEqual(layers.filter(({ id }) => chosen.includes(id)));
  expect(group.interleaved).toBe(interleaved);
});

const way = (...values: number[]): Track =>
  values.map((value, time) => ({ id: `${time}`, time, value, easing: 'linear' }));

test.each<[string, Partial<Layer>, number, number]>([
  ['within the frame', { x: 100 }, 0, 300],
  ['beside it', { x: -60 }, 80, 380],
  ['that comes in from the right', { tracks: { x: way(400, 100) } }, 0, 420],
  ['that is away while it doesn’t show', { inPoint: 1, outPoint: 2, tracks: { x: way(-300, 100) } }, 0, 300],
  ['that turns out of the frame between its keys', { x: 25, height: 100, tracks: { rotation: way(0, 180) } }, 25, 325],
  ['that glows beyond it', { x: 40, effects: [createEffect('glow')] }, 36, 336],
  ['far out on both sides', { tracks: { x: way(-90_000, 90_000) } }, 1898, 4096],
])('a group has room for a layer %s', (_, changes, left, width) => {
  const layer = createLayer('ellipse', scene, { width: 40, height: 40, strokeWidth: 0, ...changes });
  const host = { ...project, compositions: [{ ...scene, layers: [layer] }] };
  const { project: grouped } = groupLayersIntoComposition(host, [layer.id], scene.id);
  const [{ layers }, made] = grouped.compositions ?? [];
  expect([made.layers[0].x - layer.x, made.width]).toEqual([left, width]);
  expect(layers[0].x - layers[0].width / 2 + left).toBe(0);
});

test('a composition of another size shows its drawing as before, wherever it is used', () => {
  const star = createLayer('star', scene, { x: 80, y: 90 });
  const library = [{ ...scene, layers: [star] }];
  const turned = { rotation: 30, scaleX: -2, anchorX: 15, tracks: { rotation: way(0, 90) } };
  const shown = { ...createCompositionInstanceLayer(project, scene), ...turned };
  const before = { ...project, layers: [shown], compositions: library };
  const resize = (from: AnimationProject, width: number, height: number) =>
    storeCompositionView(from, { ...compositionAsProject(from, scene.id), width, height }, scene.id);
  const larger = resize(before, 600, 700);
  const boxIn = (where: AnimationProject) => Object.values(layerBoundsAt(where.layers[0], 0.5, where) ?? {});
  for (const [k, side] of boxIn(larger).entries()) expect(side).toBeCloseTo(boxIn(before)[k]);
  expect(resize(larger, scene.width, scene.height).layers).toEqual(before.layers);
});

test.each([
  ['nothing', []],
  ['a layer twice', ['a', 'a']],
  ['a layer of another composition', ['a', 'b']],
])('grouping %s is refused', (_, layerIds) => {
  const layers = [createLayer('star', project, { id: 'a' })];
  const compositions = [{ ...scene, layers: [createLayer('star', project, { id: 'b' })] }];
  const grouping = () => groupLayersIntoComposition({ ...project, layers, compositions }, layerIds);
  expect(grouping).toThrow('Выберите существующие слои для группировки.');
});

test.each([
  ['one layer', ['Герой'], 'Герой'],
  ['copies', ['Герой copy', 'Герой'], 'Герой'],
  ['layers with names of their own', ['Герой', 'Злодей'], 'Группа 1'],
  ['no layer', [], 'Группа 1'],
])('a group that %s shows', (_, names, shown) => {
  const star = { ...project, layers: [createLayer('star', project, { id: 'a' })] };
  const { project: grouped, compositionId } = groupLayersIntoComposition(star, ['a'], null, 'Группа 1');
  const renamed = { ...grouped, layers: names.map((name) => ({ ...grouped.layers[0], name })) };
  const nameOf = (where: AnimationProject) => namedCompositions(where).at(-1)?.name;
  expect(nameOf(renamed)).toBe(shown);
  // Whoever works in it, and whoever names it.
  const view = compositionAsProject(renamed, compositionId);
  expect(view.title).toBe(shown);
  const edited = storeCompositionView(renamed, { ...view, duration: 1 }, compositionId);
  expect(edited.compositions?.at(-1)).toMatchObject({ name: 'Группа 1', duration: 1 });
  expect(nameOf(storeCompositionView(renamed, { ...view, title: 'Логотип' }, compositionId))).toBe('Логотип');
});
