/*
 * Draws PNG files on an OffscreenCanvas and sends them through both ways of importing, to check
 * the project's room for pictures, where new layers begin and which files are refused. One helper
 * makes a picture that compression can't shrink, the other one that weighs next to nothing.
 */
import { expect, test } from 'vitest';
import { insertComposition } from '../compositions/insertComposition';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';

/** A picture that can't be made smaller than its pixels. */
async function noise(): Promise<File> {
  const canvas = new OffscreenCanvas(700, 700);
  const data = new ImageData(700, 700);
  // getRandomValues takes at most 65,536 bytes a call. The picture has 700 × 700 × 4 = 1,960,000,
  // so the last of 30 pieces is shorter, and subarray cuts it at the end.
  for (let start = 0; start < data.data.length; start += 65_536)
    crypto.getRandomValues(data.data.subarray(start, start + 65_536));
  // Opaque pixels keep their random colours, while a low alpha could lose them in a canvas that
  // stores premultiplied colours.
  for (let alpha = 3; alpha < data.data.length; alpha += 4) data.data[alpha] = 255;
  canvas.getContext('2d')?.putImageData(data, 0, 0);
  return new File([await canvas.convertToBlob()], 'Шум.png');
}

function blank(): Promise<Blob> {
  const canvas = new OffscreenCanvas(20, 10);
  // Some browsers refuse a blob from a canvas that never had a context.
  canvas.getContext('2d');
  return canvas.convertToBlob();
}

test('pictures that are too much for a project say by how much all of them are', async () => {
  const { editor, notices, stop } = createTestEditor();
  await editor.imports.importImages(Array(7).fill(await noise()));
  expect(editor.state.view.layers).toEqual([]);
  // Without a percentage in the notice this is NaN, which fails the comparison too.
  expect(Number(/(\d+) %/.exec(notices.at(-1) ?? '')?.[1])).toBeGreaterThan(60);
  stop();
});

test.each([
  [3, 0],
  [2.9, 2.9],
])('what comes in with the playhead at %d of 3 s begins at %d', async (time, begin) => {
  const project = keyedProject();
  const short = (project.compositions ?? []).map((composition) => ({ ...composition, duration: 1, layers: [] }));
  const { editor, stop } = createTestEditor({ ...project, compositions: short });
  const [photo, second] = [new File([await blank()], 'a.png'), new File([await blank()], 'b.png')];
  const seek = () => editor.playback.seekTime(time);
  seek();
  await editor.imports.importImages([photo]);
  await editor.imports.importFiles([second]);
  expect(editor.state.time).toBe(time);
  // The imports left the playhead alone, but this moves it to where the new layer begins, in the
  // first row from 3 to 0.
  insertComposition(editor, 'inner');
  const added = editor.state.view.layers.slice(3);
  expect(added.map(({ inPoint }) => inPoint)).toEqual([begin, begin, begin]);
  // A shorter one would be over by then.
  expect(editor.state.time).toBe(begin);
  stop();
});

test.each(['importImages', 'importFiles'] as const)(
  '%s names a photo that can’t come in, and brings the others',
  async (way) => {
    const { editor, notices, stop } = createTestEditor();
    const photo = new File([await blank()], 'a.png', { type: 'image/png' });
    // The bytes carry the HEIC signature after four bytes for the box size, so name, type and
    // content agree.
    const live = new File(['....ftypheic'], 'live.heic', { type: 'image/heic' });
    await editor.imports[way]([photo, live, photo]);
    expect(editor.state.view.layers.map(({ name }) => name)).toEqual(['a', 'a']);
    expect(notices.at(-1)).toContain('live.heic: ');
    await editor.imports[way]([live]);
    // Alone, the refused photo is a plain failure whose message leaves out the file name, and the
    // two earlier layers stay.
    expect([editor.state.view.layers.length, notices.at(-1)]).toEqual([2, expect.not.stringContaining('live')]);
    stop();
  },
);
