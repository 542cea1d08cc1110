/*
 * Turns a kit of five buttons, all made from the sample project, into a design and reads the
 * result back. The other cases cover choices that are refused and a conversion that is cancelled
 * halfway.
 */
import { expect, test } from 'vitest';
import { parseDesignBytes } from '#design/formats';
import { sampleKit } from '../../testing/sampleKit';
import { parseUiKit } from '../parseUiKit';
import { vectorKitToDesign } from './vectorKitToDesign';

const { components, ...kit } = sampleKit();
const [{ project }] = components;
/**
 * Only the first button is transparent, so frame 0 must have no fills and the others a white one.
 */
const fiveButtons = parseUiKit(
  JSON.stringify({
    ...kit,
    components: Array.from({ length: 5 }, (_, k) => ({
      id: `button-${k}`,
      name: `Кнопка ${k}`,
      project: { ...project, background: k ? '#ffffff' : 'transparent' },
    })),
  }),
);
const all = fiveButtons.components.map(({ id }) => id);

test('the chosen components lie in a grid, each a frame in its own background', async () => {
  const { document, warnings } = await vectorKitToDesign(fiveButtons, all);
  expect(document.title).toBe('Кнопки');
  expect(warnings).toEqual([
    'В дизайн перенесён начальный кадр компонентов. Ключи анимации остаются в исходном наборе.',
  ]);
  const graph = await parseDesignBytes(document.bytes);
  const [page] = graph.getPages();
  const frames = graph.getChildren(page.id);
  expect(page.name).toBe('Кнопки');
  // Five components give three columns. Each is 100 by 50, and a gap of 64 makes cells of 164 by
  // 114.
  expect(frames.map(({ x, y }) => [x, y])).toEqual([
    [0, 0],
    [164, 0],
    [328, 0],
    [0, 114],
    [164, 114],
  ]);
  expect(frames[0]).toMatchObject({ type: 'FRAME', name: 'Кнопка 0', width: 100, height: 50, fills: [] });
  expect(frames[1].fills).toMatchObject([{ type: 'SOLID', color: { r: 1, g: 1, b: 1, a: 1 } }]);
  expect(frames.map(({ id }) => graph.getChildren(id).map(({ name }) => name))).toEqual(
    Array(5).fill([project.layers[0].name]),
  );
});

// The repeated id finds one component for two ids, and that difference in count is what refuses
// it.
test.each([[[]], [['button-1', 'button-1']], [['missing']]])('components %j can’t be chosen', async (ids) => {
  await expect(vectorKitToDesign(fiveButtons, ids)).rejects.toThrow(
    'Выберите существующие компоненты UI Kit без повторов.',
  );
});

test('nothing comes of a kit that the user has turned away from', async () => {
  // Three checks pass: one at the start and one for each of the first two components. The fourth,
  // before the third component, fails.
  let checks = 0;
  await expect(vectorKitToDesign(fiveButtons, all, () => ++checks < 4)).rejects.toThrow('Открытие набора отменено.');
});
