import { expect, test } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { createTestEditor } from '../testing/createTestEditor';

async function picture(width: number, height: number): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')?.fillRect(0, 0, width, height);
  return new File([await canvas.convertToBlob()], 'picture.png', { type: 'image/png' });
}

test('another picture is as wide as the one before, keeps its own proportions, and leads back to them', async () => {
  const empty = createProject();
  const image = { source: document.createElement('canvas').toDataURL(), width: 300, height: 150 };
  const layer = createLayer('rectangle', empty, { id: 'photo', image, width: 200, height: 100 });
  const { editor, stop } = createTestEditor({ ...empty, layers: [layer] });
  const replace = async (width: number, height: number) => {
    await editor.imports.replaceLayerImage('photo', await picture(width, height));
    return editor.state.view.layers[0];
  };
  expect(await replace(40, 80)).toMatchObject({ width: 200, height: 400, image: { width: 40, height: 80 } });
  expect(await replace(60, 30)).toMatchObject({ width: 200, height: 100 });
  stop();
});
