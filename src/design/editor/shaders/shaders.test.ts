import { expect, test, vi } from 'vitest';
import { getShaderEntries } from '#design/scene';
import { createEditor } from '../core/createEditor';
import { openRichEditor, testCommands } from '../testing/testCommands';

testCommands({
  'a shader in the place of a colour': ({ editor, ids }) =>
    editor.setShaderPaint([ids.list, ids.row], 'fills', 0, { components: [{ type: 'Swirl' }] }),
});

test('a shader keeps the image, the opacity and the line of the stroke that shows it', () => {
  const { editor, graph, ids } = openRichEditor();
  const show = (type: string) => editor.setShaderPaint([ids.line], 'strokes', 0, { components: [{ type }] });
  show('Swirl');
  const [stroke] = graph.getNode(ids.line)?.strokes ?? [];
  expect(stroke).toMatchObject({ type: 'IMAGE', weight: 1, dashPattern: [4, 2], opacity: 1 });
  // The second shader takes the branch for a paint that shows one already, so the image hash must
  // stay.
  show('Waves');
  expect(graph.getNode(ids.line)?.strokes[0].imageHash).toBe(stroke.imageHash);
});

test('a shader is drawn anew for another look or size, and only then', async () => {
  const { editor, graph, ids } = openRichEditor();
  const render = vi.fn(async () => new Uint8Array([1]));
  editor.setShaderRasterizer({ render, destroy: () => {} });
  editor.setShaderPaint([ids.row], 'fills', 0, { components: [{ type: 'Swirl' }] });
  await editor.settleShaderFrames();
  const { width, height } = graph.getNode(ids.row) ?? {};
  // The picture is asked for at twice the layer's width and height.
  expect(render.mock.calls).toEqual([
    [{ components: [{ type: 'Swirl' }] }, { width: 2 * (width ?? 0), height: 2 * (height ?? 0) }],
  ]);
  const row = graph.getNode(ids.row);
  expect(row && getShaderEntries(row)).toMatchObject([{ frame: { width, height } }]);
  expect(editor.getImage(row?.fills[0].imageHash ?? '')).toHaveLength(1);

  // The added 0.2 is lost in rounding, so the key stays the same and no second drawing follows.
  graph.updateNode(ids.row, { height: (height ?? 0) + 0.2 });
  await editor.settleShaderFrames();
  expect(render).toHaveBeenCalledTimes(1);
  graph.updateNode(ids.row, { height: 90 });
  const onProgress = vi.fn();
  await editor.drawPageShaderFrames(ids.pageId, { onProgress });
  // Two drawings since the start, and two reports for the one stale entry: 0 completed, then 1.
  expect([render.mock.calls.length, onProgress.mock.calls.length]).toEqual([2, 2]);
});

test('a copy of a layer has a picture of its own for its shader', async () => {
  const { editor, graph, ids } = openRichEditor();
  // The byte is the width that was asked for, which tells whose picture it is.
  editor.setShaderRasterizer({ render: async (_, { width }) => new Uint8Array([width]), destroy: () => {} });
  editor.setShaderPaint([ids.row], 'fills', 0, { components: [{ type: 'Swirl' }] });
  await editor.settleShaderFrames();
  editor.select([ids.row]);
  editor.duplicateSelected();
  const [copyId] = editor.state.selectedIds;
  const pictureOf = (id: string) => editor.getImage(graph.getNode(id)?.fills[0].imageHash ?? '')?.[0];
  const before = pictureOf(ids.row);
  // Until it is changed, the copy shows the same picture as its source.
  expect(pictureOf(copyId)).toBe(before);
  graph.updateNode(copyId, { width: 10 });
  await editor.settleShaderFrames();
  // A width of 10 is drawn at 20. The source keeps its byte, which it would lose if both layers
  // shared one image.
  expect([pictureOf(ids.row), pictureOf(copyId)]).toEqual([before, 20]);
});

test('shaders without a picture on the page that opens first get one', async () => {
  const { editor, graph, ids } = openRichEditor();
  // No rasterizer has been set here, so the shader is in the graph without a picture.
  editor.setShaderPaint([ids.row], 'fills', 0, { components: [{ type: 'Swirl' }] });
  const shaderRasterizer = { render: async () => new Uint8Array([1]), destroy: vi.fn() };
  const opened = createEditor({ graph, shaderRasterizer });
  // Settling waits in the same queue behind the drawing of the page, so the picture is there
  // afterwards.
  await opened.settleShaderFrames();
  expect(opened.getImage(graph.getNode(ids.row)?.fills[0].imageHash ?? '')).toHaveLength(1);
  opened.dispose();
  // Disposing of the editor also ends the rasterizer it was given.
  expect(shaderRasterizer.destroy).toHaveBeenCalledOnce();
});
