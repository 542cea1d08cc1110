/*
 * Checks how layers copied in the animation editor come into a design. Each test builds a small
 * project, wraps it in the clipboard's JSON and pastes it as plain text into a new design, so it
 * runs through the same path as a real paste. Layers have to arrive as vectors with their names,
 * and keys have to be refused.
 */
import { beforeAll, expect, test } from 'vitest';
import { createLayer, createProject, type Layer } from '#animation/document';
import { createEditor } from '#design/editor';
import { prepareTexts } from '../shell/prepareTexts';
import { pasteIntoDesign } from './designClipboard';

beforeAll(() => prepareTexts());

const project = createProject();
const layer = createLayer('ellipse', project, { name: 'Мяч', x: 90, width: 40, height: 20 });
/**
 * The width is 20 at the start and 100 - 40 = 60 at two seconds, so halfway it is 40, the width
 * the layer has by itself. That lets all cases expect the same size.
 */
const growing = [0, 2].map((time) => ({ id: `${time}`, time, value: 20 + 20 * time, easing: 'linear' as const }));

/** Pastes what the animation editor copies into an empty design. */
async function paste(copied: object) {
  // The size of the view is given because there is no canvas on a page to measure.
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const text = JSON.stringify({ format: 'frestovane-clipboard', version: 1, ...copied });
  const contents = new Map([['text/plain', new Blob([text])]]);
  await pasteIntoDesign(editor, {}, () => true, { read: async () => contents });
  return editor;
}

test.each<[string, Partial<Layer>]>([
  ['as it stands at the playhead', { tracks: { width: growing } }],
  ['that is hidden', { visible: false }],
  ['that shows at another time', { inPoint: 2 }],
])('a layer copied in an animation comes into a design as a vector, also one %s', async (_, fields) => {
  // At time 1 the layer with inPoint 2 isn't shown yet, and has to be drawn at its own start.
  const editor = await paste({ kind: 'layers', project: { ...project, layers: [{ ...layer, ...fields }] }, time: 1 });
  const [drawing, ...others] = editor.getChildren(editor.state.currentPageId);
  expect(drawing).toMatchObject({ name: 'Мяч', width: 40, height: 20 });
  const inner = editor.graph.flattenTree(drawing.id).map(({ node }) => node);
  expect(inner.map(({ type }) => type)).toContain('VECTOR');
  expect(inner[0].name).toBe('Мяч');
  expect(others).toEqual([]);
});

test('artwork of an animation comes with the names that its parts have, and no others', async () => {
  const shape = { tag: 'rect', attrs: { width: '40', height: '20' }, children: [] };
  const logo = { tag: 'g', attrs: { id: 'Logo' }, children: [shape, shape] };
  const root = { tag: 'svg', attrs: { width: '40', height: '20' }, children: [logo] };
  const artwork = createLayer('rectangle', project, { svg: { root, width: 40, height: 20 } });
  // Without a time the layers are drawn as at 0.
  const { graph, state } = await paste({ kind: 'layers', project: { ...project, layers: [artwork] } });
  const names = graph.flattenTree(state.currentPageId).map(({ node }) => node.name);
  expect(names).toContain('Logo');
  // Ids in the drawing become names of layers, so an id of the project must not get into it.
  expect(names.join()).not.toContain(project.id);
});

test('keys of an animation are refused', async () => {
  const [key] = growing;
  await expect(paste({ kind: 'key', property: 'x', key })).rejects.toThrow('Скопированы ключи анимации');
});
