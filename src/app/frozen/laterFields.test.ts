import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { type AnimationProject, type Layer, layerPoseAt, parseProjectFile, projectToSvg } from '#animation/document';
import {
  applyChanges,
  diffProjects,
  invertChanges,
  normaliseCollaborationProject,
  reapplyChanges,
} from '#collaboration/document';
import { stateName } from '../device/stateName';

/** The studio of some later day: layers have one property more, and a blur is `soft`. */
vi.mock('../../animation/document/project/AnimationProject', async (original) => {
  const studio = await original<typeof import('#animation/document')>();
  Object.assign(studio.laterProperties, { laterProperty: 0 });
  (studio.animatableProperties as string[]).push('laterProperty');
  return studio;
});
vi.mock('../../animation/document/file/fileLayerRanges', async (original) => {
  const studio = await original<typeof import('#animation/document')>();
  Object.assign(studio.fileLayerRanges, { laterProperty: [-80, 80] });
  return studio;
});
vi.mock('../../animation/document/effects/catalog/baseEffects', async (original) => {
  const catalog = await original<{ baseEffects: { type: string; parameters: object[] }[] }>();
  const soft = { kind: 'number', key: 'soft', label: 'Soft', defaultValue: 1, min: 0, max: 9, step: 1, unit: '' };
  catalog.baseEffects.find(({ type }) => type === 'blur')?.parameters.push(soft);
  return catalog;
});

const file = await readFile(join(import.meta.dirname, 'files', 'project.vux.json'), 'utf8');
const stored: AnimationProject = JSON.parse(file);
const blurred = stored.layers.findIndex(({ effects }) => effects?.[0]?.type === 'blur');

function withLayer(project: AnimationProject, change: (layer: Layer) => object): AnimationProject {
  return {
    ...project,
    layers: project.layers.map((layer, k) => (k === blurred ? { ...layer, ...change(layer) } : layer)),
  };
}

const laterKey = (id: string, time: number) => ({ id, time, value: 9, easing: 'linear' });
const withLaterKeys =
  (...keys: object[]) =>
  (layer: Layer) => ({ tracks: { ...layer.tracks, laterProperty: keys } });
const withSoftBlur = (layer: Layer) => ({
  effects: layer.effects?.map((effect, k) =>
    k ? effect : { ...effect, tracks: { ...effect.tracks, soft: [laterKey('soft', 1)] } },
  ),
});

test('what was stored before a field came opens, is drawn, and goes back to its file as it was', () => {
  expect(layerPoseAt(stored.layers[blurred], 1)).toMatchObject({ laterProperty: 0 });
  expect(stateName(normaliseCollaborationProject(stored))).toBe('2026-12-29T12:00:00.000Z 1rjqe226iypnu');
  const reopened = parseProjectFile(JSON.stringify(withLayer(parseProjectFile(file), () => ({ x: 5 }))));
  expect(/"(?:laterProperty|soft)"|null/.test(JSON.stringify(reopened))).toBe(false);
  expect(/NaN|undefined/.test(projectToSvg(reopened, 1))).toBe(false);
});

test.each([
  ['a value', () => ({ laterProperty: 7 })],
  ['the first keys', withLaterKeys(laterKey('a', 0), laterKey('b', 1))],
  ['the first keys of an effect’s parameter', withSoftBlur],
])('a shared project from before takes %s in the new field, and gives it back', (_, change) => {
  const edited = withLayer(stored, change);
  const changes = diffProjects(stored, edited);
  const applied = applyChanges(stored, changes);
  expect(applied).toEqual(edited);
  expect(normaliseCollaborationProject(applied)).toEqual(edited);
  expect(applyChanges(applied, invertChanges(changes))).toEqual(stored);
});

test('two people may give a layer its first keys in the new field at once, while a third one moves it', () => {
  const edits = [withLaterKeys(laterKey('a', 0)), withLaterKeys(laterKey('b', 1)), () => ({ x: 5 })];
  const both = edits.reduce(
    (project, change) => reapplyChanges(project, diffProjects(stored, withLayer(stored, change))),
    stored,
  );
  expect(both).toEqual(
    withLayer(stored, (layer) => ({ x: 5, ...withLaterKeys(laterKey('a', 0), laterKey('b', 1))(layer) })),
  );
});
