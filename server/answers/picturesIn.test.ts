/*
 * Checks that `changeAroundPictures` hands over a text with short names for the pictures and puts
 * them back unchanged.
 */
import { expect, test } from 'vitest';
import { changeAroundPictures } from './picturesIn';

test('a text is changed as if its pictures were short, and they stay as they are', () => {
  const photo = `data:image/jpeg;base64,${'Qk0+'.repeat(1000)}`;
  // JSON escapes its quotation marks, so what `picturesIn` finds here ends with a backslash and
  // stays in the text.
  const drawing = 'data:image/svg+xml,<svg width="9" title="Привет"/>';
  const project = { title: 'Фото', layers: [photo, drawing, 'data:image/', photo, `see "${photo}"`] };
  let length = 0;
  const changed = changeAroundPictures(Buffer.from(JSON.stringify(project)), (text) => {
    length = text.length;
    return JSON.stringify({ ...JSON.parse(text), id: 'copy' });
  });
  expect(JSON.parse(changed.toString())).toEqual({ ...project, id: 'copy' });
  // The photo within quotation marks stays in the text, too: its 4,023 letters and a few short
  // names are less than 8,046.
  expect(length).toBeLessThan(2 * photo.length);
});
