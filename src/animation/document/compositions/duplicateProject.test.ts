/*
 * Checks that a duplicated project gets new identifiers throughout while its instances still point
 * at its own composition, and that its title fits. The helpers below compare projects as JSON
 * text, which reaches ids nested at any depth.
 */
import { expect, test } from 'vitest';
import { createEffect } from '../effects/createEffect';
import { setKeyframe } from '../keyframes/setKeyframe';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { createCompositionInstanceLayer } from './compositionInstance';
import { createComposition } from './createComposition';
import { duplicateProject } from './duplicateProject';

test('a copy shares no identifier with its project and is the same otherwise', () => {
  const empty = createProject('Звезда');
  // The key's id is a fixed 'k' inside an effect's track, so a copy that renews only layer ids
  // fails.
  const glow = {
    ...createEffect('glow'),
    tracks: { radius: [{ id: 'k', time: 0, value: 1, easing: 'hold' as const }] },
  };
  const star: Layer = setKeyframe(createLayer('star', empty, { effects: [glow] }), 'x', 1, 10);
  const scene = { ...createComposition(empty, 'Сцена'), layers: [star] };
  // Two instances of one scene: both must map to the same new composition id, not to one each.
  const instance = () => createCompositionInstanceLayer(empty, scene);
  const project: AnimationProject = { ...empty, compositions: [scene], layers: [instance(), instance()] };

  const copy = duplicateProject(project);
  const ids = new Set(identifiersIn(project));
  expect(identifiersIn(copy).filter((id) => ids.has(id))).toEqual([]);
  expect(copy.layers.map((layer) => layer.compositionId)).toEqual([1, 2].map(() => copy.compositions?.[0].id));
  expect(copy.title).toBe('Звезда · копия');
  expect(withoutIdentity(copy)).toEqual(withoutIdentity(project));
});

test('the title of a copy stays within 140 characters and ends in its mark', () => {
  // The mark takes 7 of 139, which leaves 132 units: 131 letters and half of the two-unit emoji.
  // The emoji has to go whole.
  const title = `${'a'.repeat(131)}😀 · копия`;
  expect(duplicateProject(createProject(title)).title).toBe(`${'a'.repeat(131)} · копия`);
  expect(duplicateProject(createProject(title), title).title).toBe(title);
});

function identifiersIn(project: AnimationProject): string[] {
  return [...JSON.stringify(project).matchAll(/"(?:id|compositionId)":"([^"]+)"/g)].map(([, id]) => id);
}

function withoutIdentity(project: AnimationProject): unknown {
  // A reviver that returns undefined removes the property.
  return JSON.parse(JSON.stringify(project), (key, value) =>
    ['id', 'compositionId', 'title', 'createdAt', 'updatedAt'].includes(key) ? undefined : value,
  );
}
