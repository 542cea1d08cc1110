/*
 * Replaces pictures in layers and checks the outcome in two ways: by the sizes the layer has
 * afterwards, and by counting painted pixels of the rendered project. For the second way the old
 * photo is black and the new one red, so the count of all pixels shows whether the covered area
 * stayed the same and the count of red ones whether the new picture fills it. Photos are tried on
 * their own and within groups, where the layer to replace is the one that shows the group.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  createLayer,
  createProject,
  groupId,
  type Layer,
  projectToSvg,
} from '#animation/document';
import { importSvg } from '#animation/formats';
import { bytesToBase64 } from '#basics';
import { createTestEditor } from '../testing/createTestEditor';

async function picture(width: number, height: number, color = 'black'): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d');
  if (context) context.fillStyle = color;
  context?.fillRect(0, 0, width, height);
  return new File([await canvas.convertToBlob()], 'picture.png', { type: 'image/png' });
}

test('another picture is as wide as the one before, keeps its own proportions, and leads back to them', async () => {
  const empty = createProject();
  // A canvas that was given no size is 300 by 150, which is why the image states these numbers.
  const image = { source: document.createElement('canvas').toDataURL(), width: 300, height: 150 };
  const layer = createLayer('rectangle', empty, { id: 'photo', image, width: 200, height: 100 });
  const { editor, stop } = createTestEditor({ ...empty, layers: [layer] });
  const replace = async (width: number, height: number) => {
    await editor.imports.replaceLayerImage('photo', await picture(width, height));
    return editor.state.view.layers[0];
  };
  // The width of 200 stays and the height follows the picture: 200 * 80 / 40 = 400. The next one,
  // 60 by 30, starts from that tall layer and gives 200 * 30 / 60 = 100 again.
  expect(await replace(40, 80)).toMatchObject({ width: 200, height: 400, image: { width: 40, height: 80 } });
  expect(await replace(60, 30)).toMatchObject({ width: 200, height: 100 });
  // With this flag the frame of the layer counts more than the proportions of the picture: the
  // tall picture below leaves it at 200 by 100, where it made the layer 400 high before.
  editor.document.edit({
    label: 'Изменение слоя',
    change: (view) => ({ ...view, layers: view.layers.map((each) => ({ ...each, clipToRoundedBounds: true })) }),
  });
  // A round portrait stays round.
  expect(await replace(40, 80)).toMatchObject({ width: 200, height: 100, image: { width: 40, height: 80 } });
  stop();
});

/**
 * The background is transparent so that `paintedPixels` counts only what layers paint. The size is
 * that of the canvas it draws on.
 */
const empty = { ...createProject(), width: 200, height: 100, background: 'transparent' };

/** A photo of which a shape shows a part, as designs bring it. */
async function photoWithin(shape: string): Promise<Layer> {
  const canvas = new OffscreenCanvas(60, 40);
  canvas.getContext('2d')?.fillRect(0, 0, 60, 40);
  const file = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
  // The tile is 120 by 60, while the photo of 60 by 40 is doubled to 120 by 80 and moved up by 10.
  // So 10 units are cut off at the top and 10 at the bottom, and the shape shows the part between.
  const tile = 'patternUnits="userSpaceOnUse" width="120" height="60"';
  const text = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 60" width="120" height="60"><defs>
    <pattern id="part" ${tile}><use href="#photo" transform="matrix(2 0 0 2 0 -10)"/></pattern>
    <image id="photo" width="60" height="40" href="data:image/png;base64,${bytesToBase64(file)}" preserveAspectRatio="none"/>
  </defs>${shape}</svg>`;
  const [layer] = importSvg(text, empty, { keepWhole: true, preserveViewport: true }).layers;
  return { ...layer, id: 'photo', x: 30, y: 20 };
}

/** How many pixels a project paints, and how many of them in plain red. */
async function paintedPixels(project: AnimationProject): Promise<{ all: number; red: number }> {
  const image = new Image();
  image.src = URL.createObjectURL(new Blob([projectToSvg(project, 0)], { type: 'image/svg+xml' }));
  await image.decode();
  const context = new OffscreenCanvas(200, 100).getContext('2d');
  context?.drawImage(image, 0, 0);
  // Four bytes of a pixel are read as one number. On a little-endian machine opaque red, the bytes
  // ff 00 00 ff, becomes 0xff0000ff, and a fully transparent pixel is 0, which `filter(Boolean)`
  // leaves out.
  const pixels = new Uint32Array(context?.getImageData(0, 0, 200, 100).data.buffer ?? []);
  return { all: pixels.filter(Boolean).length, red: pixels.filter((pixel) => pixel === 0xff0000ff).length };
}

test.each([
  ['a round photo', '<ellipse cx="60" cy="30" rx="60" ry="30" fill="url(#part)"/>', false],
  ['the photo in a group that crops it', '<rect width="120" height="60" fill="url(#part)"/>', true],
  ['a round photo in a group that crops it', '<rect width="120" height="60" rx="30" fill="url(#part)"/>', true],
])('another picture covers what %s did, of any proportions', async (_, shape, isInGroup) => {
  const photo = await photoWithin(shape);
  const group = { ...empty, id: groupId('Аватар'), name: 'Аватар', width: 50, height: 50, layers: [photo] };
  // This layer has no fill and shows the group through `compositionId`. In the cases with a group
  // its id is the one passed on, so the photo has to be found inside.
  const instance = createLayer('rectangle', empty, { width: 50, height: 50, fill: 'none', compositionId: group.id });
  const layers = isInGroup ? [instance] : [photo];
  const { editor, stop } = createTestEditor({ ...empty, layers, ...(isInGroup && { compositions: [group] }) });
  const { all } = await paintedPixels(editor.state.project);
  // One tall and one wide picture, the second put in place of the first, so the crop has to
  // survive a replacement as well.
  for (const [width, height] of [
    [30, 90],
    [90, 30],
  ]) {
    await editor.imports.replaceLayerImage(layers[0].id, await picture(width, height, 'red'));
    const painted = await paintedPixels(editor.state.project);
    expect(painted.all).toBe(all);
    // Pixels at a soft edge are painted but not in plain red, so a tenth may differ, while the
    // area as a whole must be exactly the same.
    expect(painted.red).toBeGreaterThan(0.9 * all);
  }
  stop();
});

test('of two copies of a cropped photo only the chosen one shows the new picture', async () => {
  const photo = await photoWithin('<rect width="120" height="60" fill="url(#part)"/>');
  const group = { ...empty, id: groupId('Аватар'), name: 'Аватар', width: 50, height: 50, layers: [photo] };
  // Both copies show the same composition, so a change made to it in place would turn both of them
  // red.
  const layers = [50, 150].map((x) =>
    createLayer('rectangle', empty, { x, width: 50, height: 50, fill: 'none', compositionId: group.id }),
  );
  const { editor, stop } = createTestEditor({ ...empty, layers, compositions: [group] });
  await editor.imports.replaceLayerImage(layers[0].id, await picture(50, 50, 'red'));
  // Each copy covers 50 * 50 = 2500 pixels: 5000 are painted in all, and only the 2500 of the
  // chosen copy are red.
  expect(await paintedPixels(editor.state.project)).toEqual({ all: 5000, red: 2500 });
  stop();
});

test('where a group shows a photo twice, as over a blurred one, both are replaced', async () => {
  const photo = await photoWithin('<rect width="120" height="60" fill="url(#part)"/>');
  // Both layers hold the same photo within one group, and a single call for the instance has to
  // reach the two of them.
  const twice = [20, 80].map((x) => ({ ...photo, id: `${x}`, x, width: 40, height: 50 }));
  const group = { ...empty, id: groupId('Снимок'), name: 'Снимок', width: 100, height: 50, layers: twice };
  const instance = createLayer('rectangle', empty, { width: 100, height: 50, fill: 'none', compositionId: group.id });
  const { editor, stop } = createTestEditor({ ...empty, layers: [instance], compositions: [group] });
  const { all } = await paintedPixels(editor.state.project);
  await editor.imports.replaceLayerImage(instance.id, await picture(120, 60, 'red'));
  expect((await paintedPixels(editor.state.project)).red).toBeGreaterThan(0.9 * all);
  stop();
});
