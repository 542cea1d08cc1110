/*
 * Checks which notes stand in the way of a vector export, and how often each is given. The
 * projects are built in place, with pictures, a clip of frames and preserved SVG, and the notes
 * are compared by the layer they name or the advice they hold.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { buildFrameSequenceComposition } from '../clips/buildFrameSequenceComposition';
import { vectorExportNotes } from './vectorExportNotes';

test('a clip is refused once, not for each of its frames; single pictures are named', () => {
  const image = { source: '', width: 32, height: 32 };
  const project = createProject();
  const layers = ['Фото', 'Логотип'].map((name) => createLayer('rectangle', project, { name, image }));
  const view = buildFrameSequenceComposition({ ...project, layers }, 'Клип', Array(48).fill(image), 24, 0);
  // Keeps only the path between the quotation marks of each note.
  const named = vectorExportNotes(view).map((note) => /«(.*)»/.exec(note)?.[1]);
  // All 48 frames yield the same text under the name of the clip, so one note is left of them.
  expect(named).toEqual(['Фото', 'Логотип', 'Клип']);
});

test('a picture that is cut to a shape is to be replaced, and nothing else', () => {
  const project = createProject();
  // The clip and the stroke gradient would each give notes on a layer without a picture. Here the
  // list must hold exactly one note, about the image.
  const picture = createLayer('rectangle', project, {
    image: { source: '', width: 32, height: 32 },
    clips: [{ width: 32, height: 32, shapes: [] }],
    strokeGradient: {
      type: 'linear',
      coordinates: [0, 0, 1, 0],
      matrix: [1, 0, 0, 1, 0, 0],
      width: 32,
      height: 32,
      spread: 'pad',
      stops: [{ offset: 0, color: '#ff0000', opacity: 1 }],
    },
  });
  const notes = vectorExportNotes({ ...project, layers: [picture] }, { target: 'tgs' });
  expect(notes).toEqual([expect.stringContaining('замените изображение векторными элементами')]);
});

test.each([
  ['paths', 'path', 'separate compatible vector paths'],
  ['an emoji, which is a picture', 'image', 'не показывают эмодзи'],
])('an SVG of %s says what can be done about it', (_, tag, advice) => {
  const project = createProject();
  // The element lies two levels below the root, so a search through the root's own children alone
  // would miss the picture.
  const inner = { tag: 'g', attrs: {}, children: [{ tag, attrs: {}, children: [] }] };
  const svg = { root: { tag: 'svg', attrs: {}, children: [inner] }, width: 32, height: 32 };
  const notes = vectorExportNotes({ ...project, layers: [createLayer('rectangle', project, { svg })] });
  expect(notes).toEqual([expect.stringContaining(advice)]);
});
