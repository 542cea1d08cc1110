/*
 * Runs whole transfers through figmaTransferToProject and checks the resulting project, its
 * warnings or the reason for a refusal. Small helpers build the SVG and the JSON around it, so
 * that each case states only what differs from a valid transfer. The last test covers the way by
 * link, where the same JSON travels in the address.
 */
import { expect, test } from 'vitest';
import { layerBoundsAt } from '#animation/document';
import { readFigmaTransferLink } from './FigmaTransfer';
import { figmaTransferToProject } from './figmaTransferToProject';

/**
 * Passing attributes replaces all three defaults, so a case can also leave the width, height or
 * viewBox out.
 */
const frame = (content: string, attributes = 'width="320" height="640" viewBox="0 0 320 640"') =>
  `<svg ${attributes} fill="none" xmlns="http://www.w3.org/2000/svg">${content}</svg>`;
/**
 * `change` is spread last: it replaces a field, or adds one that the format doesn't know.
 */
const transfer = (svg: string, change: object = {}) =>
  JSON.stringify({
    format: 'frestovane-figma',
    schemaVersion: 1,
    name: 'Карточка',
    width: 320,
    height: 640,
    svg,
    warnings: ['Тень пропущена'],
    ...change,
  });
/**
 * The id has to match the url(#cut) in the cases that use it.
 */
const clip = (rect: string) => `<defs><clipPath id="cut"><rect ${rect}/></clipPath></defs>`;
const ground = '<rect width="320" height="640" fill="#fff"/>';

test('a frame from Figma keeps its size, its places and its names, also those that repeat themselves', async () => {
  const { project, warnings } = await figmaTransferToProject(
    transfer(
      frame(
        `<g clip-path="url(#cut)"><rect width="320" height="640" fill="#f00"/><g id="Лицо">
         <path id="Глаз" d="M10 10h20v20h-20z" fill="#000"/><path id="Глаз" d="M50 10h20v20h-20z" fill="#000"/>
         <path d="M10 50h60v10h-60z" fill="#000"/></g></g>${clip('width="320" height="640" fill="white"')}`,
        'width="320px" viewBox="0, 0, 320, 640"',
      ),
    ),
  );
  expect(project).toMatchObject({ title: 'Карточка', width: 320, height: 640, background: 'transparent' });
  // The rect has no id and no named group, so it is numbered. The third path has no id either and
  // takes the name of its group. Both eyes keep their name although ids should be unique.
  expect(project.layers.map((layer) => [layer.name, layerBoundsAt(layer, 0, project)])).toEqual([
    ['Figma 1', { minX: 0, minY: 0, maxX: 320, maxY: 640 }],
    ['Глаз', { minX: 10, minY: 10, maxX: 30, maxY: 30 }],
    ['Глаз', { minX: 50, minY: 10, maxX: 70, maxY: 30 }],
    ['Лицо', { minX: 10, minY: 50, maxX: 70, maxY: 60 }],
  ]);
  // The order counts: first what the transfer brought along, then the notes added on import.
  expect(warnings).toEqual([
    'Тень пропущена',
    'Группы Figma развёрнуты в отдельные редактируемые контуры. Порядок отрисовки сохранён.',
    'Удалена только прямоугольная обрезка фрейма, которая не скрывала ни одну фигуру.',
  ]);
});

test('a group that fades as a whole comes along as a composition', async () => {
  const { project } = await figmaTransferToProject(
    transfer(frame(`<g id="Тень" opacity="0.5">${ground}${ground}</g>`)),
  );
  expect(project.layers).toMatchObject([{ name: 'Тень', opacity: 50 }]);
  // Neither rect has an id, so both are called like the group around them.
  expect(project.compositions).toMatchObject([{ name: 'Тень', layers: [{ name: 'Тень' }, { name: 'Тень' }] }]);
});

// Each row gives a title, the SVG, the changed fields and the start of the message; toThrow
// accepts a part of it.
test.each<[string, string, object, string]>([
  ['a field too many', frame(ground), { page: 1 }, 'Нужен файл Figma → Vux версии 1 (.vuxfigma.json).'],
  ['half a pixel', frame(ground), { width: 100.5 }, 'Холст Figma должен иметь целые размеры от 16 до 4096 пикселей.'],
  ['an entity', `<!DOCTYPE svg>${frame(ground)}`, {}, 'Объявления XML и внешние сущности запрещены.'],
  ['no drawing', 'Карточка', {}, 'В файле Figma нет корректного SVG.'],
  ['another view box', frame(ground, 'viewBox="0 0 320 641"'), {}, 'Размер viewBox SVG не совпадает с холстом Figma.'],
  ['points as unit', frame(ground, 'width="320pt"'), {}, 'Размер SVG не совпадает с описанием Figma.'],
  ['a gradient', frame('<defs><linearGradient/></defs>'), {}, 'Градиенты пока не поддерживаются в Figma → Vux.'],
  [
    'a clip with round corners',
    frame(`<g clip-path="url(#cut)">${ground}</g>${clip('width="320" height="640" rx="4"')}`),
    {},
    'Обрезка фрейма меняет изображение или имеет сложную форму.',
  ],
  [
    'a shape that its frame cuts off',
    frame(`<g clip-path="url(#cut)"><path d="M-9 0h20v20z" fill="red"/></g>${clip('width="320" height="640"')}`),
    {},
    'Фрейм Figma обрезает часть фигуры.',
  ],
  [
    'deep groups',
    frame('<g>'.repeat(101) + ground + '</g>'.repeat(101)),
    {},
    'SVG содержит слишком глубокую вложенность.',
  ],
])('a transfer with %s is refused', async (_, svg, change, reason) => {
  // The function is async, so even what it throws before its first await arrives as a rejection.
  await expect(figmaTransferToProject(transfer(svg, change))).rejects.toThrow(reason);
});

test('a link carries a transfer, as far as links can be long', () => {
  const linkOf = (warning: string) =>
    `#vux-figma=${encodeURIComponent(transfer(frame(ground), { warnings: [warning] }))}`;
  // A link for something else is no error, just no transfer.
  expect(readFigmaTransferLink('#vux-plugin=1')).toBeUndefined();
  expect(readFigmaTransferLink(linkOf('a'))).toBe(transfer(frame(ground), { warnings: ['a'] }));
  // A lone % is no valid percent-encoding, so decoding fails.
  expect(() => readFigmaTransferLink('#vux-figma=%')).toThrow('Ссылка Figma → Vux повреждена.');
  // Padding changes nothing but the length, so the size alone is the reason here.
  expect(() => readFigmaTransferLink(linkOf('a').padEnd(32_768, ' '))).toThrow('Передача по ссылке слишком большая.');
});
