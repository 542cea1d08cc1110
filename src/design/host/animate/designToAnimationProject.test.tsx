/*
 * Builds small designs from nested tuples, turns them into animation projects and checks the layer
 * tree, the warnings or errors, and how closely the result looks like the canvas. The tuples
 * become a scene graph in createDesign; animateBesideCanvas then draws one frame twice, as PNG by
 * the renderer and as SVG from the project, and gives the share of differing pixels. treeOf writes
 * a project as indented text for comparing structure. The design constants at the top are shared
 * by many cases, so a change to a colour or size there can shift expected trees, sizes and pixel
 * shares further down.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { type AnimationProject, isGroup, type Layer, listAllLayers, projectToSvg } from '#animation/document';
import { readImageHeader } from '#basics';
import { createEditor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { renderNodesToImage } from '#design/render';
import {
  type DesignNode,
  type DesignNodeType,
  type Effect,
  type Paint,
  SceneGraph,
  type Stroke,
  type StrokeCap,
  smoothPencilStroke,
} from '#design/scene';
import { solid } from '#design/scene/testing';
import { fontManager } from '#design/text';
import { createChance } from '#platform/testing';
import { prepareTexts } from '../shell/prepareTexts';
import { designToAnimationProject } from './designToAnimationProject';
import { shrinkPictures } from './shrinkPictures';
import { shareOfOtherPixels } from './testing/pictures';

/**
 * The tuple refers to itself in its rest element, so children simply follow the fields, bottom one
 * first. Nested literals often carry "as const", which keeps them tuples where they would
 * otherwise widen to arrays.
 */
type TestLayer = readonly [type: DesignNodeType, name: string, fields: Partial<DesignNode>, ...children: TestLayer[]];

const white = [solid(1, 1, 1)];
const red = [solid(1, 0, 0)];
const blue = [solid(0, 0, 1)];
/**
 * The hash is a key into graph.images. createDesign puts a two-pixel picture there for each new
 * graph, and tests that need another picture overwrite the same key before they convert.
 */
const photo: Paint = { ...solid(0, 0, 0), type: 'IMAGE', imageHash: 'photo', imageScaleMode: 'FILL' };
/**
 * Read as rows, the matrix takes (x, y) to (y, 1 − x), a quarter turn instead of the plain
 * left-to-right run. An exchanged axis or a lost transform would therefore show in the pixels.
 */
const gradient: Paint = {
  ...solid(0, 0, 0),
  type: 'GRADIENT_LINEAR',
  gradientStops: [
    { color: { r: 1, g: 0.5, b: 0, a: 1 }, position: 0 },
    { color: { r: 0, g: 0.5, b: 1, a: 1 }, position: 1 },
  ],
  gradientTransform: { m00: 0, m01: 1, m02: 0, m10: -1, m11: 0, m12: 1 },
};
const shadow: Effect = {
  type: 'DROP_SHADOW',
  color: { r: 0, g: 0, b: 0, a: 0.5 },
  offset: { x: 0, y: 4 },
  radius: 8,
  spread: 0,
  visible: true,
};
/**
 * INSIDE keeps the border within the box, so a layer with it is as large as its width and height
 * say. The case that needs a border beyond the box takes this stroke and replaces align.
 */
const border = (weight: number): Stroke[] => [{ ...solid(0, 0, 0), weight, align: 'INSIDE' }];

/**
 * The first child has to stay the card, because the first test takes it out by position and puts a
 * changed one in its place. The order also fixes the indices that this test uses for
 * project.layers. The test of a page that is too large uses the same screen.
 */
const screen: TestLayer = [
  'FRAME',
  'Экран',
  { width: 200, height: 300, fills: white, clipsContent: true },
  [
    'FRAME',
    'Карточка',
    { x: 20, y: 20, width: 120, height: 80, fills: red, cornerRadius: 20 },
    ['RECTANGLE', 'Фото', { x: -10, y: -10, width: 140, height: 50, fills: [photo] }],
    ['ELLIPSE', 'Точка', { x: 50, y: 50, width: 20, height: 20, fills: blue }],
  ] as const,
  [
    'FRAME',
    'Кнопка',
    { x: 20, y: 120, width: 100, height: 40, fills: blue, strokes: border(6) },
    ['ELLIPSE', 'Значок', { x: 10, y: 10, width: 20, height: 20, fills: white }],
  ] as const,
  [
    'GROUP',
    'Пара',
    { x: 140, y: 110, width: 50, height: 50, opacity: 0.5 },
    ['RECTANGLE', 'Слева', { width: 30, height: 50, fills: red }],
    ['RECTANGLE', 'Справа', { x: 20, width: 30, height: 50, fills: blue }],
  ] as const,
  [
    'FRAME',
    'Косой',
    { x: 20, y: 180, width: 80, height: 40, rotation: 20, fills: [gradient] },
    ['RECTANGLE', 'Уголок', { width: 20, height: 20, fills: white }],
  ] as const,
  [
    'GROUP',
    'Портрет',
    { x: 130, y: 180, width: 50, height: 50 },
    ['ELLIPSE', 'Маска', { width: 50, height: 50, fills: red, isMask: true }],
    ['RECTANGLE', 'Небо', { width: 50, height: 25, fills: blue }],
    ['RECTANGLE', 'Земля', { y: 25, width: 50, height: 25, fills: red }],
  ] as const,
  [
    'RECTANGLE',
    'Туман',
    { x: 20, y: 250, width: 60, height: 30, fills: red, effects: [{ ...shadow, type: 'LAYER_BLUR' }] },
  ],
  [
    'FRAME',
    'Обёртка',
    { x: 100, y: 250 },
    ['RECTANGLE', 'Лист', { width: 40, height: 30, fills: red, effects: [shadow] }],
  ],
] as const;

test('a screen is animated as it lies in the design, with its groups, and looks the same', async () => {
  // The card is rebuilt with clipping and a shadow and not changed in place, since the constant is
  // shared. Clipping and a shadow together are the hard case: the content has to be cut at the
  // round corners while the shadow lies outside them.
  const [type, name, fields, card, ...others] = screen;
  const [cardType, cardName, cardFields, ...inCard] = card;
  const clippedCard: TestLayer = [
    cardType,
    cardName,
    { ...cardFields, clipsContent: true, effects: [shadow] },
    ...inCard,
  ];
  const { project, share } = await animateBesideCanvas([type, name, fields, clippedCard, ...others]);
  // A group that cuts keeps its own size, as the card does with 120 × 80. One that doesn't cut
  // reaches the farther edge of the screen on both sides of its middle: the button's middle is
  // (70, 140) on 200 × 300, so it gets 2 × 130 by 2 × 160, that is 260 × 320. The wrapper without
  // paint around a single layer gives one layer that bears the wrapper's name.
  expect(treeOf(project)).toBe(`
Экран: rectangle
Карточка: group 120 × 80
  Карточка: rectangle
  Фото: picture
  Точка: ellipse
Кнопка: group 260 × 320
  Кнопка: rectangle
  Значок: ellipse
Пара: group 330 × 330
  Слева: rectangle
  Справа: rectangle
Косой: group 332 × 472
  Косой: rectangle
  Уголок: rectangle
Портрет: group 50 × 50, cut
  Небо: rectangle
  Земля: rectangle
Туман: rectangle
Обёртка: rectangle`);
  // The first width that somebody gives a stroke shows, also one pixel.
  expect(project.layers[0]).toMatchObject({ stroke: 'none', strokeWidth: 0 });
  // Nobody takes hold of the ground in place of what lies on it.
  expect(project.layers.map(({ locked }) => locked).indexOf(false)).toBe(1);
  // Layers of an animation are placed by their middle, those of the design by their corner: 20 +
  // 120 / 2 = 80 and 20 + 80 / 2 = 60.
  expect(project.layers[1]).toMatchObject({ x: 80, y: 60, cornerRadius: 20, effects: [{ type: 'shadow' }] });
  // Opacity goes from a fraction to percent, 0.5 to 50. It belongs to the group as a whole,
  // because the two rectangles in it overlap and would shine through each other if each had its
  // own.
  expect(project.layers[3]).toMatchObject({ opacity: 50 });
  expect(project.layers[4]).toMatchObject({ rotation: 20 });
  // Edges are smoothed differently by canvas and browser, so the pictures can't be asked to be
  // equal. On 200 × 300 pixels this limit lets fewer than 300 of 60,000 differ.
  expect(share).toBeLessThan(0.005);
});

const box = { x: 30, y: 30, width: 120, height: 80 };
const faint = [{ ...solid(1, 0, 0), opacity: 0.5 }];
/**
 * The strip covers y from 60 to 90 and thus runs behind the box, which covers 30 to 110. Without
 * something uneven below, a wrong blend or a shadow that shines through could look right on plain
 * white.
 */
const ground: TestLayer = ['RECTANGLE', 'Полоса', { y: 60, width: 200, height: 30, fills: [gradient] }];
/**
 * Within a group placed at the box, the circle covers x from 50 to 130, while the red rectangle
 * beside it ends at 90. So it mixes with its neighbour on one part and with the strip and the
 * frame on the other.
 */
const multiplied: TestLayer = ['ELLIPSE', 'Круг', { x: 20, width: 80, height: 80, fills: blue, blendMode: 'MULTIPLY' }];
const strong: Effect = { ...shadow, color: { r: 0, g: 0, b: 0, a: 0.9 }, offset: { x: 12, y: 12 } };
/**
 * So faint that thirteen of them still add up to a visible shade and not to black: 1 − 0.95¹³ is
 * about 0.49. If some were dropped, the sum would be lighter.
 */
const pale = { r: 0, g: 0, b: 0, a: 0.05 };
/**
 * No blur and no offset, only spread: a hard edge 8 px around the box, from 22 to 158 across and
 * from 22 to 118 down. A blurred substitute would miss it.
 */
const ring: Effect = { ...strong, offset: { x: 0, y: 0 }, radius: 0, spread: 8 };

// Each case is one layer that an animation can't take over one to one. Only the pixels are
// compared, not the tree, so the conversion is free to choose layers or a picture as long as it
// looks the same.
test.each<[string, TestLayer]>([
  ['the shadow of what shines through', ['RECTANGLE', '', { ...box, fills: faint, effects: [shadow] }]],
  ['a shadow stronger than any effect', ['RECTANGLE', '', { ...box, fills: faint, effects: [strong] }]],
  [
    'a shadow only beside the layer',
    ['RECTANGLE', '', { ...box, fills: faint, effects: [{ ...shadow, showShadowBehindNode: false }] }],
  ],
  [
    'two strong shadows',
    ['RECTANGLE', '', { ...box, fills: red, effects: [strong, { ...strong, offset: { x: -12, y: 12 } }] }],
  ],
  [
    'more shadows than a layer of an animation can have',
    ['RECTANGLE', '', { ...box, fills: red, effects: Array.from({ length: 13 }, () => ({ ...shadow, color: pale })) }],
  ],
  ['a ring around a box', ['RECTANGLE', '', { ...box, fills: red, effects: [ring] }]],
  [
    'a shadow within a frame, below its layers',
    [
      'FRAME',
      '',
      { ...box, fills: red, effects: [{ ...strong, type: 'INNER_SHADOW' }] },
      ['RECTANGLE', '', { width: 60, height: 60, fills: white }],
    ],
  ],
  [
    'a paint that mixes with those below it',
    ['RECTANGLE', '', { ...box, fills: [photo, { ...solid(0, 1, 1), blendMode: 'MULTIPLY' }] }],
  ],
  [
    'a paint that mixes with what lies below its layer and the shadow of that',
    ['RECTANGLE', '', { ...box, fills: [{ ...solid(0, 1, 1), blendMode: 'MULTIPLY' }], effects: [shadow] }],
  ],
  [
    'a layer that is cut and mixes with its frame',
    [
      'FRAME',
      '',
      { ...box, fills: [gradient], clipsContent: true },
      ['RECTANGLE', '', { width: 50, height: 20, fills: red }],
      ['ELLIPSE', '', { x: 70, width: 80, height: 80, fills: blue, blendMode: 'MULTIPLY' }],
    ],
  ],
  [
    'a shadow without that of the border around the box',
    ['RECTANGLE', '', { ...box, fills: red, strokes: [{ ...border(10)[0], align: 'OUTSIDE' }], effects: [strong] }],
  ],
  [
    'a layer that mixes with what lies below its group',
    ['GROUP', '', box, ['RECTANGLE', '', { width: 60, height: 80, fills: red }], multiplied],
  ],
  [
    'the shadow of a photo that its file has left out',
    ['RECTANGLE', '', { ...box, fills: [{ ...photo, imageHash: 'lost' }], effects: [shadow] }],
  ],
  [
    'letters above the frame that holds them',
    ['TEXT', '', { width: 190, height: 20, text: 'ЙЙЙЙ', fontSize: 60, lineHeight: 20, fills: red }],
  ],
])('the animation of a design looks as the canvas draws it: %s', async (_, layer) => {
  const { share } = await animateBesideCanvas([
    'FRAME',
    'Экран',
    { width: 200, height: 300, fills: white },
    ground,
    layer,
  ]);
  expect(share).toBeLessThan(0.005);
});

test('dashed lines come as shapes, as vector files need them', async () => {
  // Round caps add half the weight to both ends of a dash, so of each gap of 8 only 8 − 2 × 3 = 2
  // px stay open. Wrong caps or a shifted pattern close or widen these gaps visibly.
  const dashed: Stroke[] = [{ ...solid(0, 0, 0), weight: 6, align: 'CENTER', dashPattern: [14, 8], cap: 'ROUND' }];
  const { project, share } = await animateBesideCanvas([
    'FRAME',
    'Экран',
    { width: 200, height: 300, fills: white },
    ['LINE', 'Путь', { x: 20, y: 30, width: 150, height: 0, strokes: dashed }],
    ['ELLIPSE', 'Круг', { x: 50, y: 80, width: 90, height: 90, fills: red, strokes: dashed }],
    ['STAR', 'Звезда', { x: 50, y: 190, width: 90, height: 90, strokes: dashed }],
  ]);
  expect(share).toBeLessThan(0.005);
  // The pixels alone would also match if the lines had become embedded pictures. This makes sure
  // that they came as layers that can be edited, also those within groups.
  expect(listAllLayers(project).filter(({ svg }) => svg)).toEqual([]);
});

test('arrows are one shape each, however many groups there are', async () => {
  const arrow = (cap: StrokeCap): Stroke[] => [{ ...solid(0, 0, 0), weight: 6, align: 'CENTER', cap }];
  const { project, share } = await animateBesideCanvas([
    'FRAME',
    'Экран',
    { width: 200, height: 300, fills: white },
    ['LINE', 'Ровная', { x: 30, y: 30, width: 140, height: 0, strokes: arrow('ARROW_LINES') }],
    ['LINE', 'Косая', { x: 30, y: 80, width: 140, height: 0, rotation: 30, strokes: arrow('ARROW_EQUILATERAL') }],
  ]);
  // Stricter than the limit elsewhere, as arrowheads cover few pixels: a missing one could stay
  // below half a percent.
  expect(share).toBeLessThan(0.002);
  expect(project.compositions ?? []).toEqual([]);
  expect(project.layers.map(({ name, svg }) => [name, svg])).toEqual([
    ['Экран', undefined],
    ['Ровная', undefined],
    ['Косая', undefined],
  ]);
});

test('of several screens each is as large as in the design, and cuts what moves past its edge', async () => {
  // The four screens differ only in what decides about the edge: plain, with round corners, with a
  // border outside, and without clipping. The default fields come before the spread, so that the
  // last one can switch clipping off.
  const phone = (x: number, fields: Partial<DesignNode> = {}): TestLayer => [
    'FRAME',
    'Экран',
    { x, width: 100, height: 200, fills: white, clipsContent: true, ...fields },
    ['RECTANGLE', 'Строка', { x: 10, y: 10, width: 80, height: 20, fills: red }],
    ['RECTANGLE', 'Кнопка', { x: 10, y: 150, width: 80, height: 20, fills: blue }],
  ];
  const outside: Stroke[] = [{ ...solid(0, 0, 0), weight: 5, align: 'OUTSIDE' }];
  const { project, share } = await animateBesideCanvas([
    'GROUP',
    'Все',
    { width: 400, height: 200 },
    phone(0),
    phone(110, { cornerRadius: 20 }),
    phone(230, { strokes: outside }),
    phone(350, { clipsContent: false }),
  ]);
  expect(share).toBeLessThan(0.005);
  // The border lies outside, so the third screen needs 5 px more on each side: 100 + 2 × 5 by 200
  // + 2 × 5. Without that room its own viewport would cut the border away.
  expect(project.compositions?.map(({ width, height }) => [width, height]).slice(0, 3)).toEqual([
    [100, 200],
    [100, 200],
    [110, 210],
  ]);
  // The screen that doesn't cut must not be given its own 100 px as an edge, or layers that move
  // out of it would vanish there. Its composition has room beyond the whole group instead.
  expect(project.compositions?.[3].width).toBeGreaterThan(400);
  // Round viewports would keep the animation out of vector files.
  expect(project.layers.some(({ clipToRoundedBounds }) => clipToRoundedBounds)).toBe(false);
});

test('the letters of a logo have room to bounce: its frame has no edge that anybody sees', async () => {
  const letter = (x: number): TestLayer => ['RECTANGLE', 'Буква', { x, width: 20, height: 20, fills: red }];
  // Both frames clip, but only the button has a fill that shows its edge, so only it keeps 60 ×
  // 20. The logo's middle is (100, 150), the middle of the screen, and its composition gets 2 ×
  // 100 by 2 × 150.
  const { project } = await animateBesideCanvas([
    'FRAME',
    'Экран',
    { width: 200, height: 300, fills: white, clipsContent: true },
    ['FRAME', 'Логотип', { x: 70, y: 140, width: 60, height: 20, clipsContent: true }, letter(0), letter(40)],
    ['FRAME', 'Кнопка', { x: 70, y: 200, width: 60, height: 20, clipsContent: true, fills: blue }, letter(0)],
  ]);
  expect(project.compositions?.map(({ name, width, height }) => [name, width, height])).toEqual([
    ['Логотип', 200, 300],
    ['Кнопка', 60, 20],
  ]);
});

/** One frame as an animation, and how many pixels of that aren't as the canvas draws them. */
async function animateBesideCanvas(frame: TestLayer): Promise<{ project: AnimationProject; share: number }> {
  // The order matters: texts are prepared and the fonts of all nodes loaded before anything is
  // drawn, so that both pictures use the same letters. The renderer serves the PNG and then the
  // conversion, and may be destroyed only after both.
  await prepareTexts();
  const { graph, id, pageId } = createDesign(frame);
  const renderer = await createTestRenderer();
  const editor = createEditor({ graph });
  editor.select([id]);
  const { state, loadFontsForNodes } = editor;
  await loadFontsForNodes([...graph.nodes.keys()]);
  const png = renderNodesToImage(renderer, graph, pageId, [id], { format: 'PNG', scale: 1 });
  const { project } = await designToAnimationProject({ graph, state, loadFontsForNodes, renderer }, 'Лавка');
  renderer.destroy();
  // The SVG is taken at 0, where nothing has moved yet, so it can be held against the still
  // design. If the renderer gives no picture, an empty blob takes its place, which is no readable
  // image.
  const shown = [new Blob([png?.slice() ?? '']), new Blob([projectToSvg(project, 0)], { type: 'image/svg+xml' })];
  return { project, share: await shareOfOtherPixels(shown.map((blob) => URL.createObjectURL(blob))) };
}

test('only a part of a frame is said to be one, and not a frame in a section', async () => {
  const sheet: TestLayer = [
    'FRAME',
    'Лист',
    { width: 50, height: 50, fills: white },
    ['RECTANGLE', 'Знак', { fills: red }],
  ];
  const { graph } = createDesign(['SECTION', 'Раздел', { width: 100, height: 100 }, sheet]);
  const { state, loadFontsForNodes } = createEditor({ graph });
  // Selects by name on a copy of the state, so the editor itself keeps its selection and one
  // design serves both questions. A frame directly in a section counts as whole; the rectangle
  // within that frame is a part and brings the warning.
  const warningsFor = async (name: string) => {
    const ids = [...graph.getAllNodes()].filter((node) => node.name === name).map(({ id }) => id);
    const chosen = { ...state, selectedIds: new Set(ids) };
    return (await designToAnimationProject({ graph, state: chosen, loadFontsForNodes, renderer: undefined }, ''))
      .warnings;
  };
  expect(await warningsFor('Лист')).toEqual([]);
  expect(await warningsFor('Знак')).toEqual([expect.stringContaining('только выделенное')]);
});

// Trees are compared as text, so names, nesting, order and sizes are all checked at once. Sizes
// follow from what can be seen: on the page, a mask from 0 to 40 leaves 30 px of a rectangle from
// 10 to 50. Of two frames that reach from 0 to 110 together, the first has its middle at 25 and
// gets 2 × 85 = 170.
test.each<[string, TestLayer[], string]>([
  [
    'what is blended becomes one picture with all below it',
    [
      [
        'FRAME',
        'Экран',
        { width: 100, height: 100, fills: white },
        ['RECTANGLE', 'Лист', { width: 40, height: 40, fills: red }],
        ['RECTANGLE', 'Тень', { width: 40, height: 40, fills: blue, blendMode: 'MULTIPLY' }],
        ['RECTANGLE', 'Знак', { width: 20, height: 20, fills: blue }],
      ] as const,
    ],
    `
Экран: picture
Знак: rectangle`,
  ],
  [
    'a group that is not to be seen yet stays one, and one that is larger than any composition opens',
    [
      [
        'FRAME',
        'Экран',
        { width: 100, height: 100, fills: white, clipsContent: true },
        [
          'GROUP',
          'Потом',
          { width: 40, height: 40, opacity: 0 },
          ['ELLIPSE', 'Один', { width: 20, height: 20, fills: red }],
          ['ELLIPSE', 'Два', { x: 20, width: 20, height: 20, fills: red }],
        ] as const,
        [
          'GROUP',
          'Лента',
          { width: 9000, height: 40 },
          ['RECTANGLE', 'Первый', { width: 90, height: 40, fills: red }],
          ['RECTANGLE', 'Последний', { x: 8910, width: 90, height: 40, fills: red }],
        ] as const,
      ] as const,
    ],
    `
Экран: rectangle
Потом: group 160 × 160
  Один: ellipse
  Два: ellipse
Первый: rectangle
Последний: rectangle`,
  ],
  [
    'a frame with a shadow opens, too, and cuts only what sticks out of it',
    [
      [
        'FRAME',
        'Экран',
        { width: 100, height: 100, fills: white, clipsContent: true, effects: [shadow] },
        ['ELLIPSE', 'Внутри', { width: 20, height: 20, fills: red }],
        ['ELLIPSE', 'Торчит', { x: 90, width: 20, height: 20, fills: red }],
      ] as const,
    ],
    `
Экран: rectangle
Внутри: ellipse
Торчит: ellipse, cut`,
  ],
  [
    'the shadow around a mask lies around a group',
    [
      [
        'FRAME',
        'Экран',
        { width: 100, height: 100, fills: white },
        [
          'GROUP',
          'Портрет',
          { x: 9, width: 40, height: 40, effects: [shadow] },
          ['RECTANGLE', 'Маска', { width: 20, height: 20, fills: red, isMask: true }],
          ['RECTANGLE', 'Небо', { width: 40, height: 40, fills: blue }],
        ] as const,
      ] as const,
    ],
    `
Экран: rectangle
Портрет: group 20 × 20
  Небо: rectangle`,
  ],
  [
    'a mask that lies on the page cuts what lies above it there',
    [
      ['ELLIPSE', 'Под ней', { width: 40, height: 40, fills: red }],
      ['ELLIPSE', 'Маска', { width: 40, height: 40, fills: red, isMask: true }],
      ['RECTANGLE', 'Небо', { x: 10, width: 40, height: 40, fills: blue }],
    ],
    `
Под ней: ellipse
Небо: group 30 × 40, cut
  Небо: rectangle`,
  ],
  [
    'a mask of several shapes, as drawings bring it, leaves what it cuts apart',
    [
      [
        'GROUP',
        'Лого',
        { width: 40, height: 40 },
        [
          'GROUP',
          'Маска',
          { width: 40, height: 40, isMask: true, maskType: 'VECTOR' },
          ['ELLIPSE', 'Слева', { width: 20, height: 40, fills: red }],
          [
            'GROUP',
            'Справа',
            { x: 20, width: 20, height: 40 },
            ['RECTANGLE', 'Край', { y: 20, width: 20, height: 20, fills: red }],
          ],
        ] as const,
        ['RECTANGLE', 'Небо', { width: 40, height: 20, fills: blue }],
        ['RECTANGLE', 'Земля', { y: 20, width: 40, height: 20, fills: red }],
      ] as const,
    ],
    `
Лого: group 40 × 40, cut
  Небо: rectangle
  Земля: rectangle`,
  ],
  [
    'several frames stay groups',
    [
      [
        'FRAME',
        'Один',
        { width: 50, height: 50, fills: white },
        ['ELLIPSE', 'Круг', { width: 9, height: 9, fills: red }],
      ],
      ['FRAME', 'Два', { x: 60, width: 50, height: 50, fills: white }],
    ],
    `
Один: group 170 × 50
  Один: rectangle
  Круг: ellipse
Два: rectangle`,
  ],
])('%s', async (_, layers, tree) => {
  const { graph } = createDesign(...layers);
  // Nothing is selected here, so the whole page is converted. That is what lets a case put several
  // layers side by side on it.
  const { project } = await designToAnimationProject(createEditor({ graph }), 'Лого');
  expect(treeOf(project)).toBe(tree);
});

/**
 * The photo reaches from −60 to 60 across, so its own middle lies at 0, while that of the 40 px
 * window lies at 20. Placing the layer by the whole photo would give x = 20 in place of the
 * expected 40.
 */
const wide = { x: -60, y: -10, width: 120, height: 60, fills: [photo] };
/**
 * A corner radius of 20 on a side of 40 makes a circle, the same outline as the ellipse used as a
 * mask below. Both ways to crop must therefore give the same layer.
 */
const avatar: TestLayer = [
  'FRAME',
  'Аватар',
  { x: 20, y: 30, width: 40, height: 40, cornerRadius: 20, clipsContent: true },
  ['RECTANGLE', 'Снимок', wide],
];
const masked: TestLayer = [
  'GROUP',
  'Аватар',
  { x: 20, y: 30, width: 40, height: 40 },
  ['ELLIPSE', 'Маска', { width: 40, height: 40, fills: red, isMask: true }],
  ['RECTANGLE', 'Снимок', wide],
];

test.each([
  ['a frame', avatar],
  ['a mask', masked],
])('a photo cropped by %s turns and grows about the middle of what one sees of it', async (_, layer) => {
  const { project, share } = await animateBesideCanvas([
    'FRAME',
    'Экран',
    { width: 200, height: 300, fills: white },
    layer,
  ]);
  expect(project.layers[1]).toMatchObject({ name: 'Аватар', x: 40, y: 50, width: 40, height: 40 });
  expect(share).toBeLessThan(0.005);
});

test('where groups are short, cropped photos have the last ones, and the rest are cut themselves', async () => {
  const pair: TestLayer = [
    'FRAME',
    'Пара',
    { width: 20, height: 20, fills: red },
    ['ELLIPSE', '', { width: 9, height: 9, fills: blue }],
  ];
  // Twenty cropped photos and twenty pairs ask for forty groups, more than are given out. The
  // pairs need theirs to hold two layers together and get all twenty; one photo still finds room,
  // and the other nineteen carry the cut on the layer itself.
  const { graph } = createDesign(...Array.from({ length: 20 }, () => [avatar, pair]).flat());
  const { project } = await designToAnimationProject(createEditor({ graph }), '');
  const named = (name: string) => project.layers.filter((layer) => layer.name === name);
  expect(named('Пара').every(({ compositionId }) => compositionId)).toBe(true);
  expect(named('Аватар')).toHaveLength(1);
  expect(named('Снимок')).toHaveLength(19);
  expect(named('Снимок').every(({ clips }) => clips)).toBe(true);
});

test.each<[string, TestLayer]>([
  ['on the canvas', ['FRAME', 'Улица', { width: 400, height: 400, fills: white }]],
  [
    'in a frame with round corners',
    ['FRAME', 'Улица', { width: 400, height: 400, fills: white, cornerRadius: 40, clipsContent: true }],
  ],
])(
  'where groups are short, those that lie in no other %s stay, however small, and all with a shadow',
  async (_, street) => {
    const pair = (name: string, side: number, fields: Partial<DesignNode> = {}): TestLayer => [
      'GROUP',
      name,
      { width: side, height: side, ...fields },
      ['RECTANGLE', '', { width: side, height: side, fills: red }],
      ['ELLIPSE', '', { width: side / 2, height: side / 2, fills: blue }],
    ];
    const windows = Array.from({ length: 6 }, () => pair('Окно', 40));
    const sign = pair('Вывеска', 9, { effects: [shadow] });
    const house: TestLayer = ['GROUP', 'Дом', { width: 99, height: 99 }, ...windows, sign];
    const goods = Array.from({ length: 20 }, () => pair('Товар', 30));
    const stall: TestLayer = ['GROUP', 'Ларёк', { width: 60, height: 60, effects: [shadow] }, ...goods];
    const parked = [pair('Машина', 20), pair('Метка', 10)];
    // The page asks for 55 groups: 4 houses with 6 windows and a sign each, a stall with 20 goods,
    // and 2 parked ones. Size alone can't decide: a sign of 9 px has a shadow and stays, and so
    // does a mark of 10 px that lies in no other group. Nothing is asserted about windows and
    // goods, which may be taken apart.
    const { graph } = createDesign([...street, house, house, house, house, stall, ...parked]);
    const { project } = await designToAnimationProject(createEditor({ graph }), '');
    const groups = listAllLayers(project).filter(({ compositionId }) => compositionId);
    const countOf = (name: string) => groups.filter((group) => group.name === name).length;
    expect(['Дом', 'Вывеска', 'Ларёк', 'Машина', 'Метка'].map(countOf)).toEqual([4, 4, 1, 1, 1]);
  },
);

test('of a page with more than an animation can hold, small things become pictures', async () => {
  const dots = Array.from(
    { length: 9 },
    (_, k): TestLayer => ['ELLIPSE', 'Точка', { x: 5 * k, width: 4, height: 4, fills: blue }],
  );
  // Forty cards of ten layers each make 400. Heights run from 10 to 49, which gives a clear order
  // of size: the first card must end as a picture, the last as a group. The row is 39 × 60 + 50 =
  // 2390 px wide, so the page isn't refused for its size.
  const cards = Array.from(
    { length: 40 },
    (_, k): TestLayer => ['FRAME', `Карточка ${k}`, { x: 60 * k, width: 50, height: k + 10, fills: red }, ...dots],
  );
  const { graph } = createDesign(...cards);
  const { project, warnings } = await designToAnimationProject(createEditor({ graph }), '');
  expect(listAllLayers(project).length).toBeGreaterThan(150);
  const named = (name: string) => project.layers.find((layer) => layer.name === name);
  expect(named('Карточка 0')?.svg).toBeDefined();
  expect(named('Карточка 39')?.compositionId).toBeDefined();
  expect(warnings).toHaveLength(1);
  // There is room for what somebody does next.
  expect(listAllLayers(project).length).toBeLessThan(180);
  expect(project.compositions?.length).toBeLessThan(25);
  expect(project.compositions?.every(isGroup)).toBe(true);
});

test('of a frame with hundreds of layers some neighbours become one picture', async () => {
  // Sixty in a row give nine rows, which end at 359 across and 53 down, within the frame. The dots
  // don't overlap, and more than a hundred layers must be left: joining neighbours is fine, one
  // picture of everything is not.
  const dots = Array.from(
    { length: 500 },
    (_, k): TestLayer => [
      'ELLIPSE',
      'Точка',
      { x: 6 * (k % 60), y: 6 * Math.floor(k / 60), width: 5, height: 5, fills: blue },
    ],
  );
  const { graph } = createDesign(['FRAME', 'Небо', { width: 400, height: 100, fills: white }, ...dots]);
  const { project } = await designToAnimationProject(createEditor({ graph }), '');
  expect(project.layers.length).toBeGreaterThan(100);
});

test('hundreds of pencil strokes stay lines, which look the same', async () => {
  const chance = createChance(3);
  const strokes = Array.from({ length: 200 }, (_, k): TestLayer => {
    const points = Array.from({ length: 5 }, () => ({ x: chance.whole(0, 40), y: chance.whole(0, 40) }));
    const place = { x: chance.whole(5, 150), y: chance.whole(5, 250), width: 40, height: 40 };
    // The first 120 strokes are red and the other 80 blue, so long runs of neighbours look alike.
    // Such strokes can share a layer without a visible change, which is why fewer than 200 layers
    // may come out, though none as a picture.
    const color = k < 120 ? solid(1, 0, 0) : solid(0, 0, 1);
    const strokeLook = { strokes: [{ ...color, weight: 3, align: 'CENTER' as const }], strokeCap: 'ROUND' as const };
    return ['VECTOR', 'Штрих', { ...place, ...strokeLook, fills: [], vectorNetwork: smoothPencilStroke(points) }];
  });
  const { project, share } = await animateBesideCanvas([
    'FRAME',
    'Лист',
    { width: 200, height: 300, fills: white },
    ...strokes,
  ]);
  expect(project.layers.filter(({ svg }) => svg)).toEqual([]);
  expect(project.layers.length).toBeGreaterThan(90);
  // Browsers draw small strokes less exactly than the canvas.
  expect(share).toBeLessThan(0.01);
});

test('more letters than an animation can hold are refused once a part of them is drawn', async () => {
  // The font manager is shared by all tests, so the locator is taken back even if this one fails.
  onTestFinished(() => fontManager.setBundledFontLocator(null));
  fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
  // Fifteen characters fifty times are 750 in a cell, and ninety cells make 67,500.
  const text = 'Строка таблицы '.repeat(50);
  const cells = Array.from(
    { length: 90 },
    (_, k): TestLayer => ['TEXT', '', { y: 30 * k, width: 900, height: 30, fontFamily: 'Inter', fills: blue, text }],
  );
  const { graph } = createDesign(['FRAME', 'Таблица', { width: 900, height: 2700, fills: white }, ...cells]);
  const { state, loadFontsForNodes } = createEditor({ graph });
  const renderer = await createTestRenderer();
  const drawText = vi.spyOn(renderer.texts, 'isNodeFontLoaded');
  const animation = designToAnimationProject({ graph, state, loadFontsForNodes, renderer }, '');
  await expect(animation).rejects.toMatchObject({
    message: expect.stringContaining('слишком много деталей'),
    cause: expect.stringMatching(/^лишнее: \d\d+ %$/),
  });
  // The font check on the renderer's texts serves as a counter. Fewer calls than there are cells
  // shows that the conversion gave up early and didn't draw the whole table first.
  expect(drawText.mock.calls.length).toBeLessThan(90);
  renderer.destroy();
});

test('a text of 2,000 letters can be animated, and one that is too long is named', async () => {
  onTestFinished(() => fontManager.setBundledFontLocator(null));
  fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
  const renderer = await createTestRenderer();
  const animate = (letters: number) => {
    // The sentence has 44 characters with its last space, so a hundred of them are exactly the
    // 4,400 that the longer case asks for. A larger number would get no more text than that.
    const text = 'Съешь же ещё этих мягких французских булок. '.repeat(100).slice(0, letters);
    const fields = { width: 800, height: 2000, fontFamily: 'Inter', fills: blue, text };
    const { graph } = createDesign(['TEXT', 'Договор', fields]);
    const { state, loadFontsForNodes } = createEditor({ graph });
    return designToAnimationProject({ graph, state, loadFontsForNodes, renderer }, '');
  };
  await expect(animate(2000)).resolves.toMatchObject({ project: { layers: [{ name: 'Договор' }] } });
  await expect(animate(4400)).rejects.toThrow('Текст «Договор» слишком длинный для анимации');
  renderer.destroy();
});

test('a frame with a photo larger than any animation comes over with a smaller one', async () => {
  const canvas = new OffscreenCanvas(1200, 1200);
  const noise = new ImageData(1200, 1200);
  const chance = createChance(1);
  // Random colours hardly compress, so the file stays large, unlike one with a plain area. Each
  // fourth byte is alpha and is kept at 255, which makes the photo opaque.
  for (let k = 0; k < noise.data.length; k++) noise.data[k] = k % 4 === 3 ? 255 : chance.whole(0, 255);
  canvas.getContext('2d')?.putImageData(noise, 0, 0);
  const box = { width: 200, height: 100 };
  const { graph } = createDesign([
    'FRAME',
    'Экран',
    { ...box, fills: white },
    ['RECTANGLE', 'Фото', { ...box, fills: [photo] }],
  ]);
  graph.images.set('photo', new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer()));
  const { project } = await designToAnimationProject(createEditor({ graph }), 'Лого');
  expect(treeOf(project)).toBe('\nЭкран: rectangle\nФото: picture');
});

test.each([
  ['higher than those of animations', () => drawn(100, 3000)],
  ['a GIF', async () => bytesOf(gif)],
])('a picture that is %s comes over', async (_, makePicture) => {
  // The picture is the paint of the border, not of the fill, so this also covers pictures that are
  // used by strokes alone.
  const { graph } = createDesign([
    'RECTANGLE',
    'Рамка',
    { width: 200, height: 100, fills: white, strokes: [{ ...photo, weight: 9, align: 'INSIDE' }] },
  ]);
  graph.images.set('photo', await makePicture());
  const { project } = await designToAnimationProject(createEditor({ graph }), 'Лого');
  expect(JSON.stringify(project)).toContain('data:image/webp');
});

test('where the browser writes no WebP, photos come over as JPEG, which is as small, and only what is transparent as PNG', async () => {
  const write = OffscreenCanvas.prototype.convertToBlob;
  // Empty options make the browser write PNG, which is also what it falls back to for a type that
  // it can't write. The real method was kept before the spy replaced it, or the call would go
  // round in circles.
  vi.spyOn(OffscreenCanvas.prototype, 'convertToBlob').mockImplementation(function (this: OffscreenCanvas, options) {
    return write.call(this, options?.type === 'image/webp' ? {} : options);
  });
  const canvas = new OffscreenCanvas(3000, 10);
  const context = canvas.getContext('2d');
  const shrunkType = async () => {
    const { graph } = createDesign(['RECTANGLE', 'Фото', { width: 200, height: 100, fills: [photo] }]);
    graph.images.set('photo', new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer()));
    const [bytes] = (await shrinkPictures(graph, graph.getPages()[0].childIds)).values();
    return readImageHeader(bytes).mime;
  };
  context?.fillRect(0, 0, 3000, 10);
  expect(await shrunkType()).toBe('image/jpeg');
  // Clearing a third of the same canvas makes it partly transparent. JPEG has no alpha and would
  // lose that, so PNG is the answer here, whereas the fully painted canvas could go as JPEG.
  context?.clearRect(0, 0, 1000, 10);
  expect(await shrunkType()).toBe('image/png');
});

async function drawn(width: number, height: number): Promise<Uint8Array> {
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext('2d')?.fillRect(0, 0, 9, 9);
  return new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
}

test('a page larger than any animation asks for a frame', async () => {
  // The right edge lies at 5010, past the 4096 px that the message names. Every layer is small, so
  // it is the extent of the page that is refused.
  const far: TestLayer = ['RECTANGLE', 'Далеко', { x: 5000, width: 10, height: 10, fills: red }];
  const { graph } = createDesign(screen, far);
  await expect(designToAnimationProject(createEditor({ graph }), '')).rejects.toThrow('до 4096 × 4096 px');
});

test('a frame whose layers reach too far says so, and a layer with a blend mode is named', async () => {
  const frame = (x: number): TestLayer => [
    'FRAME',
    'Экран',
    { width: 100, height: 100, fills: white },
    ['RECTANGLE', 'Лист', { x, width: 40, height: 40, fills: red }],
    ['RECTANGLE', 'Тень', { width: 40, height: 40, fills: blue, blendMode: 'MULTIPLY' }],
  ];
  // The same frame serves both outcomes: at 5000 the sheet lies far outside its 100 px, and the
  // call fails; at 0 only the blend mode is left to report. That warning is read at index 1, so
  // another one has to come before it.
  const animate = (layer: TestLayer) =>
    designToAnimationProject(createEditor({ graph: createDesign(layer).graph }), '');
  await expect(animate(frame(5000))).rejects.toThrow('Слои выходят далеко за края «Экран»');
  expect((await animate(frame(0))).warnings[1]).toContain('У слоя «Тень» режим наложения');
});

/** Two pixels beside each other: red and blue. */
const flag = 'iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAADUlEQVR4nGP4zwAE/wEHAAH/4iOeWQAAAABJRU5ErkJggg==';

/** One black pixel. */
const gif = 'R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';

/**
 * atob gives a string with one character for each byte, with codes from 0 to 255, so the codes can
 * be taken over as they are.
 */
function bytesOf(base64: string): Uint8Array {
  return Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
}

function createDesign(...layers: readonly TestLayer[]): { graph: SceneGraph; pageId: string; id: string } {
  const graph = new SceneGraph();
  graph.images.set('photo', bytesOf(flag));
  // A parent is created before its children, as they need its id, and children are added in the
  // order of the tuple, which makes the first the lowest. The fields come after the name and could
  // override it.
  const add = (parentId: string, [type, name, fields, ...children]: TestLayer): string => {
    const { id } = graph.createNode(type, parentId, { name, ...fields });
    for (const child of children) add(id, child);
    return id;
  };
  const pageId = graph.getPages()[0].id;
  const [id] = layers.map((layer) => add(pageId, layer));
  return { graph, pageId, id };
}

/** The layers as they lie in each other, the first at the bottom. */
function treeOf({ layers, compositions = [] }: AnimationProject): string {
  // Goes into a composition wherever a layer refers to one, with two more spaces for each level. A
  // layer without a compositionId finds no group and ends the descent. Each line starts with a
  // line break, which is why the expected texts begin with one and have none at the end.
  const lines = (inner: readonly Layer[], indentation: string): string[] =>
    inner.flatMap(({ name, kind, svg, clips, compositionId }) => {
      const group = compositions.find(({ id }) => id === compositionId);
      const what = group ? `group ${group.width} × ${group.height}` : svg ? 'picture' : kind;
      return [
        `\n${indentation}${name}: ${what}${clips ? ', cut' : ''}`,
        ...lines(group?.layers ?? [], `${indentation}  `),
      ];
    });
  return lines(layers, '').join('');
}
