/*
 * Checks that two copies of one group instance, handed back beside the instance itself, come to
 * share a single new composition, while the instance keeps the old one.
 */
import { expect, test } from 'vitest';
import { createComposition, createCompositionInstanceLayer, createLayer, createProject } from '#animation/document';
import { withPluginLayers } from './withPluginLayers';

test('groups that a plugin copies share an inside of their own, and lie where the plugin put them', () => {
  const empty = createProject();
  const star = createLayer('star', empty);
  const dot = createLayer('ellipse', empty);
  const group = { ...createComposition(empty, 'Группа 1'), layers: [star] };
  const instance = createCompositionInstanceLayer(empty, group);
  const view = { ...empty, layers: [instance], compositions: [group] };
  // Their ids aren't in the view, which is what marks them as copies; both still name the
  // composition of the original group.
  const copies = ['a', 'b'].map((name) => ({ ...instance, id: name, name }));
  const made = withPluginLayers(view, [...copies, dot, instance], { project: view, compositionId: null, view });
  const [own] = made.compositions?.slice(1) ?? [];
  expect(made.compositions).toEqual([group, { ...group, id: own.id, name: 'Группа 2', layers: [expect.anything()] }]);
  const { id: compositionId } = own;
  // The copies stay first, although they are added after the other layers on the way.
  expect(made.layers).toMatchObject([{ name: 'a', compositionId }, { name: 'b', compositionId }, dot, instance]);
});
