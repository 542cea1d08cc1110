/*
 * Checks the way of a change from the difference of two projects to its application, its label and
 * its inversion. The tests share one project with a star, a box and an instance, and derive edited
 * copies from it without touching it. The later ones apply changes to a project that has moved on
 * since they were made, and feed malformed changes and operations to the validators.
 */
import { expect, test } from 'vitest';
import { type AnimationProject, createLayer } from '#animation/document';
import { createChance } from '#platform/testing';
import { CollaborationConflict } from '../checks/refusals';
import { key, sharedStar, withLayer } from '../testing/sharedStar';
import { applyChanges, invertChanges } from './applyChanges';
import { validateChanges, validateOperation } from './CollaborationChange';
import { describeChanges } from './describeChanges';
import { diffProjects } from './diffProjects';

const project = sharedStar();
const [star, box, instance] = project.layers;
/**
 * `toString` is also a name that plain objects inherit. A lookup that took inherited names for
 * fields would find a layer there before it is added, and the change would end in a conflict.
 */
const newLayer = createLayer('ellipse', project, { id: 'toString' });

// Each row has the edit, the label and the exact paths in the order in which the comparison finds
// them. A layer that comes or goes needs two changes, one for the order and one for itself.
test.each<[string, Partial<AnimationProject>, string, string[]]>([
  ['its title', { title: 'Комета' }, 'Название проекта', ['project/title']],
  [
    'the order of layers',
    { layers: [box, star, instance] },
    'Изменение порядка слоёв',
    ['compositions/$root/layerOrder'],
  ],
  [
    'a new layer',
    { layers: [...project.layers, newLayer] },
    'Добавление слоя',
    ['compositions/$root/layerOrder', 'compositions/$root/layers/toString'],
  ],
  [
    'a layer less',
    { layers: [star, instance] },
    'Удаление слоя',
    ['compositions/$root/layerOrder', 'compositions/$root/layers/box'],
  ],
  ['a field of a layer', withLayer(project, 'box', { x: 9 }), 'Позиция X', ['compositions/$root/layers/box/x']],
  [
    'a new key',
    withLayer(project, 'box', { tracks: { y: [key('new', 1)] } }),
    'Изменение ключевых кадров',
    ['compositions/$root/layers/box/tracks/y/new'],
  ],
  [
    'an effect switched off',
    withLayer(project, 'star', { effects: star.effects?.map((effect) => ({ ...effect, enabled: false })) ?? [] }),
    'Изменение эффектов',
    ['compositions/$root/layers/star/effects/glow/enabled'],
  ],
  [
    'another frame rate, which moves every key',
    { fps: 30 },
    'Изменение ключевых кадров',
    [
      'compositions/$root/fps',
      'compositions/$root/layers/star/tracks/x/first',
      'compositions/$root/layers/star/tracks/x/second',
      'compositions/$root/layers/star/effects/glow/tracks/radius/soft',
    ],
  ],
  [
    'another size',
    { width: 256, height: 256 },
    'Изменение композиции',
    ['compositions/$root/width', 'compositions/$root/height'],
  ],
])('a project changes by %s, and back', (_, change, label, paths) => {
  const changed = { ...project, ...change };
  const changes = diffProjects(project, changed);
  expect(changes.map(({ path }) => path.join('/'))).toEqual(paths);
  expect(describeChanges(changes)).toBe(label);
  expect(applyChanges(project, changes)).toEqual(changed);
  // The inverted changes expect the new values as their `before`, so they fit the changed project
  // and not the former one.
  expect(applyChanges(changed, invertChanges(changes))).toEqual(project);
});

test('what two people did at the same time stands in any order, as long as it is not the same thing', () => {
  const moved = diffProjects(project, withLayer(project, 'star', { x: 10 }));
  const keyed = diffProjects(
    project,
    withLayer(project, 'star', { tracks: { x: [key('first', 0), key('second', 1, 40)] } }),
  );
  // Both edits are about the star, but one writes `x` and the other `tracks/x/second`. Neither
  // finds its former value altered by the other, so both orders pass and give the same result.
  const both = applyChanges(applyChanges(project, moved), keyed);
  expect(both).toEqual(applyChanges(applyChanges(project, keyed), moved));
  expect(both.layers[0]).toMatchObject({ x: 10, tracks: { x: [{ time: 0 }, { time: 1 }] } });
  // The very same object, not an equal one: no change led through the box.
  expect(both.layers[1]).toBe(box);

  // The change was made when the star stood elsewhere. It finds 20 instead of that value and is
  // refused; without the check it simply writes its 10.
  const movedElsewhere = withLayer(project, 'star', { x: 20 });
  expect(() => applyChanges(movedElsewhere, moved)).toThrow(new CollaborationConflict(moved[0].path));
  expect(applyChanges(movedElsewhere, moved, false).layers[0].x).toBe(10);
  const withoutStar = { ...project, layers: [box, instance] };
  expect(() => applyChanges(withoutStar, moved)).toThrow('Элемент изменён другим участником.');
  // Even without the check a change needs its parent. With the check the missing field is noticed
  // first, hence the other message above.
  expect(() => applyChanges(withoutStar, moved, false)).toThrow('Родительский элемент удалён или изменён.');
});

test('a change of one field leaves the keys and effects of its layer the very objects that were checked and measured before', () => {
  const [star] = project.layers;
  const [renamed] = applyChanges(project, diffProjects(project, withLayer(project, 'star', { name: 'Луна' }))).layers;
  expect(renamed.name).toBe('Луна');
  // `toBe` asks for identity: the way into the keyed document and back must hand over the old
  // tracks and effects, not rebuild them.
  expect(renamed.tracks.x).toBe(star.tracks.x);
  expect(renamed.effects).toBe(star.effects);
});

const orderOf = ({ layers }: AnimationProject) => layers.map(({ id }) => id);
/**
 * Puts one new star at the given index; 3 is the end of the list.
 */
const withNew = (id: string, place: number) => ({
  ...project,
  layers: project.layers.toSpliced(place, 0, createLayer('star', project, { id })),
});

// The changes come from the second project but are applied to the first, so `layerOrder` no longer
// has the value they expect and has to be merged. `null` stands for two moves that contradict each
// other, which is a conflict.
test.each<[string, AnimationProject, AnimationProject, string[] | null]>([
  ['both add a layer', withNew('a', 3), withNew('b', 3), ['star', 'box', 'instance', 'a', 'b']],
  ['one adds and one removes', withNew('a', 2), { ...project, layers: [star, instance] }, ['star', 'a', 'instance']],
  [
    'one moves and one adds',
    { ...project, layers: [box, star, instance] },
    withNew('b', 1),
    ['box', 'star', 'b', 'instance'],
  ],
  [
    'each moves another way',
    { ...project, layers: [box, star, instance] },
    { ...project, layers: [star, instance, box] },
    null,
  ],
])('when %s at the same moment, nothing is lost', (_, first, second, order) => {
  const changes = diffProjects(project, second);
  if (!order) {
    expect(() => applyChanges(first, changes)).toThrow('Элемент изменён другим участником.');
    return;
  }
  const both = applyChanges(first, changes);
  expect(orderOf(both)).toEqual(order);
  // Taking back the second edit must leave the layers of the first. Both lists are sorted because
  // only the set of layers is compared here, not their places.
  expect(orderOf(applyChanges(both, invertChanges(changes))).sort()).toEqual(orderOf(first).sort());
});

test('any project becomes any other, and itself again', () => {
  const chance = createChance(7);
  // Layers are dropped and reversed at random, so a state may lack the star or differ from the
  // next one in nearly everything at once.
  const states = Array.from({ length: 30 }, () => {
    const layers = project.layers.filter(() => chance.is(0.7));
    if (chance.is(0.5)) layers.reverse();
    const frame = { ...project, fps: chance.is(0.5) ? 60 : 24, layers };
    const moved = withLayer(frame, 'star', { x: chance.whole(0, 9), effects: [] });
    return chance.is(0.5) ? moved : frame;
  });
  for (const [k, state] of states.entries()) {
    // As 7 and 30 have no common divisor, each state is the goal of exactly one other: 0 goes to
    // 3, 1 to 10, 2 to 17. None is paired with itself.
    const other = states[(k * 7 + 3) % states.length];
    const changes = diffProjects(state, other);
    const reached = applyChanges(state, changes);
    // An empty difference means that both are equal as shared documents, which is the equality
    // that changes can bring about.
    expect(diffProjects(reached, other)).toEqual([]);
    expect(diffProjects(applyChanges(reached, invertChanges(changes)), state)).toEqual([]);
  }
});

/**
 * A change that is well formed unless its path or `rest` spoils it: from 1 to 2, with both values
 * present.
 */
const change = (path: string[], rest = {}) => ({
  path,
  beforeExists: true,
  before: 1,
  afterExists: true,
  after: 2,
  ...rest,
});
const layerPath = ['compositions', '$root', 'layers', 'star'];

// The first four rows have paths that fit no allowed shape. The others have good paths, but change
// nothing, name one path twice, or change a layer together with something inside it, where the
// result would hang on the order.
test.each([
  ['the whole main composition', [change(['compositions', '$root'])], 'изменение'],
  ['the name of the main composition', [change(['compositions', '$root', 'name'])], 'изменение'],
  ['a field that layers don’t have', [change([...layerPath, 'owner'])], 'изменение'],
  ['a way to the prototype', [change([...layerPath, 'effects', '__proto__'])], 'изменение'],
  ['nothing', [change([...layerPath, 'x'], { after: 1 })], 'изменение'],
  ['the same value twice', [change([...layerPath, 'x']), change([...layerPath, 'x'])], 'повторяющийся путь'],
  ['a layer and its field', [change(layerPath), change([...layerPath, 'x'])], 'пересекающиеся пути одной транзакции'],
])('changes about %s are refused', (_, changes, detail) => {
  expect(() => validateChanges(changes)).toThrow(`Некорректная операция совместного проекта: ${detail}`);
});

test.each([
  ['a label that is too long', { label: 'a'.repeat(161) }, 'метаданные'],
  ['a blank label', { label: '  ' }, 'метаданные'],
  ['no changes', { changes: [] }, 'пустая операция'],
])('an operation with %s is refused', (_, part, detail) => {
  const operation = { id: 'a', baseRevision: 0, label: 'Позиция X', changes: [change([...layerPath, 'x'])] };
  // The unspoilt operation passes and is returned as it is, so the refusal below can only come
  // from the replaced part.
  expect(validateOperation(operation)).toBe(operation);
  expect(() => validateOperation({ ...operation, ...part })).toThrow(detail);
});
