/*
 * Checks the search in the shape library and in the project's media. The language is a preference
 * shared by all tests here, so their order matters: the first leaves it at English and the last
 * sets Russian again for its expected text. The media tests build small projects in memory and
 * compare the names that come out.
 */
import { afterAll, expect, test } from 'vitest';
import {
  createComposition,
  createCompositionInstanceLayer,
  createLayer,
  createProject,
  shapeGenerators,
} from '#animation/document';
import { updatePreferences } from '#platform';
import '../texts';
import { findShapes } from '../shapes/findShapes';
import { mediaMatches, mediaNote, projectMedia } from './project/projectMedia';

afterAll(() => updatePreferences({ language: 'ru' }));

test('shapes are found by name, keywords and id, in the current language', () => {
  const found = (query: string) => findShapes('all', query).map(({ id }) => id);
  expect(found('')).toHaveLength(shapeGenerators.length);
  expect(found('')[0]).toBe('ellipse');
  // Spaces around the query and capitals don't matter.
  expect(found(' КРУГ ')).toContain('ellipse');
  expect(found('arrow')).toContain('arrow-right');
  expect(found('trapezium')).toEqual([]);
  // The category narrows the search: an ellipse isn't among the arrows.
  expect(findShapes('arrows', 'эллипс')).toEqual([]);
  updatePreferences({ language: 'en' });
  expect(found('speech')).toContain('speech-bubble');
});

test('media are found by their format and by the composition that holds them', () => {
  const project = createProject();
  const image = { source: 'data:image/png;base64,AAAA', width: 1, height: 1 };
  const eye = createLayer('rectangle', project, { name: 'Глаз', image });
  const face = { ...createComposition(project, 'Лицо'), layers: [eye] };
  // The star has no image and lies outside the composition, so none of the queries below may
  // return it.
  const media = projectMedia({ ...project, layers: [createLayer('star', project)], compositions: [face] });
  const found = (query: string) => media.filter((item) => mediaMatches(item, query)).map(({ layer }) => layer.name);
  // In turn: the format, the composition's name, the layer's own name with other capitals and a
  // space, and a format that isn't there.
  expect(['png', 'лицо', 'ГЛАЗ ', 'jpeg'].map(found)).toEqual([['Глаз'], ['Глаз'], ['Глаз'], []]);
});

test('a clip is one of the media, not each of its frames', () => {
  const project = createProject();
  const image = { source: 'data:image/jpeg;base64,AAAA', width: 64, height: 36 };
  // Three frames of one second each, from 0 to 1, 1 to 2 and 2 to 3, all with the same picture.
  const frames = [0, 1, 2].map((inPoint) =>
    createLayer('rectangle', project, {
      name: String(inPoint + 1),
      width: 64,
      height: 36,
      image,
      inPoint,
      outPoint: inPoint + 1,
      exclusiveEnd: true,
    }),
  );
  const clip = { ...createComposition(project, 'Кот'), width: 64, height: 36, layers: frames };
  const instance = createCompositionInstanceLayer(project, clip, 0);
  updatePreferences({ language: 'ru' });
  const media = projectMedia({ ...project, layers: [instance], compositions: [clip] });
  // One entry stands for all three frames, under the clip's name and with their number in its
  // note.
  expect(media.map((item) => [item.layer.name, mediaNote(item)])).toEqual([['Кот', 'JPEG · 64 × 36 · 3 кадра']]);
});
