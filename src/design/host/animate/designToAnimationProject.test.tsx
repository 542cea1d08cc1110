import { expect, test } from 'vitest';
import { createEditor } from '#design/editor';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { designToAnimationProject } from './designToAnimationProject';

const photo = Uint8Array.from(
  atob('iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAADUlEQVR4nGP4zwAE/wEHAAH/4iOeWQAAAABJRU5ErkJggg=='),
  (letter) => letter.charCodeAt(0),
);

test('beside a photo, a shadow and a text, all other layers stay shapes; these become pictures in their places', async () => {
  const graph = new SceneGraph();
  const [{ id }] = graph.getPages();
  const box = { width: 40, height: 20, fills: [solid(1, 0, 0)] };
  const frame = graph.createNode('FRAME', id, { name: 'Экран', width: 200, height: 100, fills: [solid(1, 1, 1)] });
  const row = graph.createNode('FRAME', frame.id, { name: 'Ряд', x: 50, width: 100, height: 100, fills: [] });
  graph.createNode('RECTANGLE', row.id, { ...box, name: 'Лист', x: 10 });
  const color = { r: 0, g: 0, b: 0, a: 0.5 };
  const shadow = { type: 'DROP_SHADOW', color, offset: { x: 0, y: 4 }, radius: 4, spread: 0, visible: true } as const;
  graph.createNode('RECTANGLE', row.id, { ...box, name: 'Кнопка', x: 10, y: 40, effects: [shadow] });
  graph.createNode('TEXT', row.id, { ...box, name: 'Подпись', text: 'Акция', x: 10, y: 70, fontSize: 16 });
  graph.images.set('photo', photo);
  const picture = { ...solid(1, 0, 0), type: 'IMAGE', imageHash: 'photo', imageScaleMode: 'FILL' } as const;
  graph.createNode('RECTANGLE', row.id, { ...box, name: 'Фото', x: 60, fills: [picture] });
  const { project } = await designToAnimationProject(createEditor({ graph }), 'Лого');
  expect(project.layers.map(({ name, svg }) => [name, svg !== undefined])).toEqual([
    ['Экран', false],
    ['Лист', false],
    ['Кнопка', true],
    ['Подпись', true],
    ['Фото', true],
  ]);
  expect(project.layers[2]).toMatchObject({ x: 80, y: 50 });
});

test('a frame with a photo larger than any animation comes over with a smaller one', async () => {
  const canvas = new OffscreenCanvas(1200, 1200);
  const noise = new ImageData(1200, 1200);
  for (let k = 0; k < noise.data.length; k++) noise.data[k] = k % 4 === 3 ? 255 : Math.random() * 255;
  canvas.getContext('2d')?.putImageData(noise, 0, 0);
  const graph = new SceneGraph();
  const [{ id }] = graph.getPages();
  graph.images.set('photo', new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer()));
  const box = { width: 200, height: 100 };
  const frame = graph.createNode('FRAME', id, { ...box, name: 'Экран', fills: [solid(1, 1, 1)] });
  const photo = { ...solid(0, 0, 0), type: 'IMAGE', imageHash: 'photo', imageScaleMode: 'FILL' } as const;
  graph.createNode('RECTANGLE', frame.id, { ...box, name: 'Фото', fills: [photo] });
  const { project } = await designToAnimationProject(createEditor({ graph }), 'Лого');
  expect(project.layers.map(({ name, svg }) => [name, svg !== undefined])).toEqual([
    ['Экран', false],
    ['Фото', true],
  ]);
});

test('a page that is too much for one animation asks for a frame', async () => {
  const graph = new SceneGraph();
  const [{ id }] = graph.getPages();
  const shadow = { type: 'DROP_SHADOW', offset: { x: 0, y: 4 }, radius: 12, spread: 0, visible: true } as const;
  const card = {
    width: 20,
    height: 20,
    fills: [solid(1, 1, 1)],
    effects: [{ ...shadow, color: solid(0, 0, 0).color }],
  };
  for (let k = 0; k < 200; k++) graph.createNode('RECTANGLE', id, { ...card, x: k * 15 });
  const editor = createEditor({ graph });
  await expect(designToAnimationProject(editor, '')).rejects.toThrow('Выделите один фрейм.');
  graph.createNode('RECTANGLE', id, { ...card, x: 5000 });
  await expect(designToAnimationProject(editor, '')).rejects.toThrow('до 4096 × 4096 px');
});
