import { expect, test } from 'vitest';
import { type AnimationProject, createLayer, type Layer } from '#animation/document';
import { key, sharedStar, withLayer } from '../testing/sharedStar';
import { editsOnTop } from './editsOnTop';

const project = sharedStar();
const [star, box, instance] = project.layers;
const [first, second] = star.tracks.x ?? [];
const added = (id: string) => createLayer('ellipse', project, { id });
const withLayers = (...layers: Layer[]): AnimationProject => ({ ...project, layers });
const keyed = (...keys: ReturnType<typeof key>[]) => withLayer(project, 'star', { tracks: { x: keys } });

test.each<[string, AnimationProject, AnimationProject, object]>([
  [
    'another field of the same layer',
    withLayer(project, 'star', { x: 9, name: 'Комета' }),
    withLayer(project, 'star', { x: 5, y: 5 }),
    { layers: [{ x: 9, y: 5, name: 'Комета' }, box, instance] },
  ],
  [
    'another key of the same track',
    keyed(first, second, key('own', 0.75)),
    keyed(first, key('other', 0.25), { ...second, value: 7 }),
    {
      layers: [
        { tracks: { x: [first, key('other', 0.25), { ...second, value: 7 }, key('own', 0.75)] } },
        box,
        instance,
      ],
    },
  ],
  [
    'new layers above the same one',
    withLayers(star, added('own'), box, instance),
    withLayers(star, added('other'), box, instance, added('top')),
    { layers: ['star', 'other', 'own', 'box', 'instance', 'top'].map((id) => ({ id })) },
  ],
  [
    'another order of layers',
    withLayers(box, star, instance),
    withLayers(instance, star, added('other'), box),
    { layers: ['box', 'star', 'other', 'instance'].map((id) => ({ id })) },
  ],
  [
    'the deletion of a layer that is changed',
    withLayer(project, 'box', { x: 9 }),
    withLayers(star, instance),
    { layers: [star, { ...box, x: 9 }, instance] },
  ],
])('an edit that began before %s had come stands on top of that', (_, edited, newer, expected) => {
  const merged = editsOnTop(project, edited, newer);
  expect(merged).toMatchObject(expected);
  expect([merged.updatedAt > edited.updatedAt, merged.updatedAt > newer.updatedAt]).toEqual([true, true]);
});
