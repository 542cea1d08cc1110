/*
 * Runs the bridge against a made-up Figma and follows what it answers into the studio's own
 * readers. The first tests speak to `onmessage` directly and read the last posted message; the
 * files they get go through `figmaTransferToProject` and `parseUiKit`, so that both ends of each
 * format are held together. The last test loads the real plugin page in an iframe and passes
 * messages both ways between it and the bridge.
 */
import { expect, test, vi } from 'vitest';
import { layerBoundsAt } from '#animation/document';
import { parseUiKit } from '../../kits/parseUiKit';
import { figmaTransferToProject } from '../figmaTransferToProject';
import { startBridge } from './bridge';
import type { FigmaApi, FigmaNode } from './FigmaApi';
import pluginPage from './ui.html?raw';

const mixed = Symbol('mixed');
/**
 * Only red varies, because `svgOf` writes no other part: `solid(1)` is rgb(255 0 0) in the SVG and
 * #ff0000 in a kit.
 */
const solid = (r: number) => ({ type: 'SOLID', color: { r, g: 0, b: 0 } });
const rectangle = (width: number, height: number) => [
  { windingRule: 'NONZERO' as const, data: `M 0 0 L ${width} 0 L ${width} ${height} L 0 ${height} L 0 0 Z` },
];

/** A node as Figma has it; what is exported of it is drawn from its own values. */
function node(name: string, width: number, height: number, changes: Partial<FigmaNode> = {}): FigmaNode {
  // The methods read `made` or `this` when they are called, so `changes` count although they are
  // spread in last.
  const made: FigmaNode = {
    id: name,
    type: 'RECTANGLE',
    name,
    visible: true,
    width,
    height,
    fills: [solid(1)],
    strokes: [],
    relativeTransform: [
      [1, 0, 0],
      [0, 1, 0],
    ],
    fillGeometry: rectangle(width, height),
    // Children are cloned too. With shared children, simplifying the copy would change the frame
    // that the test still holds.
    clone: () => ({ ...made, ...(made.children && { children: made.children.map((child) => child.clone()) }) }),
    remove: vi.fn(),
    // Uses `this`, not `made`: the bridge exports a clone that it has simplified and resized, and
    // the SVG has to show the clone's values.
    async exportAsync() {
      return `<svg width="${this.width}" height="${this.height}" viewBox="0 0 ${this.width} ${this.height}" fill="none" xmlns="http://www.w3.org/2000/svg">${svgOf(this)}</svg>`;
    },
    ...changes,
  };
  return made;
}

function svgOf({ name, fills, effects, children = [], fillGeometry = [], relativeTransform }: FigmaNode): string {
  // Figma gives the matrix in rows, SVG wants it in columns: [[a, c, e], [b, d, f]] becomes
  // matrix(a b c d e f).
  const [[a, c, e], [b, d, f]] = relativeTransform;
  // Fills that are `mixed` draw nothing, and a paint without a colour, such as a gradient, becomes
  // a reference instead of an rgb value.
  const paints = (Array.isArray(fills) ? fills : []).map(({ color }) =>
    color ? `rgb(${color.r * 255} 0 0)` : 'url(#a)',
  );
  const paths = paints.map((paint) => `<path id="${name}" d="${fillGeometry[0]?.data}" fill="${paint}"/>`);
  const shadow = effects?.length ? '<filter/>' : '';
  return `<g transform="matrix(${[a, b, c, d, e, f]})">${shadow}${paths.join('')}${children.map(svgOf).join('')}</g>`;
}

/** The bridge in a design where `selection` is selected. */
function start(selection: FigmaNode[], postMessage: FigmaApi['ui']['postMessage']): FigmaApi['ui'] {
  const ui: FigmaApi['ui'] = { onmessage: undefined, postMessage };
  const currentPage = { selection, findAllWithCriteria: () => [] };
  // Flattening gives back the first node unchanged; showing the page and listening for a new
  // selection do nothing here.
  startBridge({ mixed, ui, currentPage, showUI() {}, on() {}, flatten: ([text]) => text }, '');
  return ui;
}

/** Asks the bridge as its page does. */
function open(...selection: FigmaNode[]) {
  const postMessage = vi.fn();
  const ui = start(selection, postMessage);
  return async (request: object) => {
    // The handler's promise settles after it has posted, so the last call is the answer to this
    // request.
    await ui.onmessage?.(request);
    return postMessage.mock.lastCall?.[0];
  };
}

/**
 * A quarter turn that takes (px, py) to (x − py, y + px). The button of 20 × 10 at (60, 5)
 * therefore covers 50 to 60 across and 5 to 25 down, the bounds that both tests expect.
 */
const moved = (x: number, y: number): Pick<FigmaNode, 'relativeTransform'> => ({
  relativeTransform: [
    [0, -1, x],
    [1, 0, y],
  ],
});
const gradient = { type: 'GRADIENT_LINEAR', gradientStops: [{ color: { r: 0, g: 0, b: 0, a: 1 } }] };
const card = () =>
  node('Карточка', 100.4, 50, {
    clipsContent: true,
    // Changes `this`, the clone. The width of 100.4 arrives here as 101, since `wholeSide` rounds
    // up.
    resizeWithoutConstraints(width, height) {
      Object.assign(this, { width, height });
    },
    children: [
      node('Кнопка', 20, 10, { ...moved(60, 5), fills: [gradient] }),
      node('Тень', 10, 10, { effects: [{ visible: true }] }),
    ],
  });

test('a frame becomes a file that the studio opens, and says what was left behind', async () => {
  const frame = card();
  const { content } = await open(frame)({ type: 'frame' });
  const { project, warnings } = await figmaTransferToProject(JSON.stringify(content));
  expect(project).toMatchObject({ title: 'Карточка', width: 101, height: 50 });
  expect(project.layers.map(({ name }) => name)).toEqual(['Карточка', 'Кнопка', 'Тень']);
  expect(layerBoundsAt(project.layers[1], 0, project)).toMatchObject({ minX: 50, minY: 5, maxX: 60, maxY: 25 });
  expect(warnings).toEqual(
    expect.arrayContaining(['Градиент слоя «Кнопка» стал одним цветом.', 'Эффекты слоя «Тень» не переносятся.']),
  );
  // Its copy got a solid colour in place of the gradient; the frame itself still has the gradient.
  expect(frame.children?.[0].fills).toEqual([gradient]);
});

test('chosen elements become a UI kit, each shape where it was', async () => {
  const ask = open(card(), node('Точка', 8, 8), node('Лишнее', 8, 8));
  expect(await ask({ type: 'parts' })).toMatchObject({ parts: [{ name: 'Карточка' }, { name: 'Точка' }, {}] });
  // The ids are the names, because `node` uses one value for both. The third element is offered
  // but not chosen, so it must not come into the kit.
  const { content } = await ask({ type: 'kit', ids: ['Карточка', 'Точка'] });
  const [{ project }, dot] = parseUiKit(JSON.stringify(content)).components;
  expect(project).toMatchObject({ width: 101, height: 50, background: 'transparent' });
  // The same bounds as in the transfer, though a kit takes them from `fillGeometry` and never
  // exports an SVG.
  expect(layerBoundsAt(project.layers[1], 0, project)).toMatchObject({ minX: 50, minY: 5, maxX: 60, maxY: 25 });
  // The dot is 8 wide, but 16 is the smallest side of a canvas.
  expect(dot).toMatchObject({ name: 'Точка', project: { width: 16, layers: [{ fill: '#ff0000' }] } });
});

// The bridge catches its own error and posts it, so the request resolves with a failure instead of
// rejecting.
test('without one selected frame the plugin says what it needs', async () => {
  expect(await open()({ type: 'frame' })).toEqual({
    type: 'failure',
    reason: 'Выделите один фрейм, группу или векторную фигуру.',
  });
});

// The cases cover a locale with a region, a bare language and one that falls back to English. The
// layer's name has guillemets of its own, which must come through the translated warning whole.
test.each([
  ['ru-RU', 'ru', 'Подготовить выделение', 'Градиент слоя «Icon «new»» стал одним цветом.'],
  ['uk', 'uk', 'Підготувати виділене', 'Градієнт шару «Icon «new»» став одним кольором.'],
  ['de-DE', 'en', 'Prepare selection', 'The gradient of “Icon «new»” became one color.'],
])('who reads %s is spoken to in %s', async (locale, language, prepare, warning) => {
  const frame = document.createElement('iframe');
  // The script stands before the page, so that the page already finds the replaced language when
  // its own scripts run.
  frame.srcdoc = `<script>Object.defineProperty(navigator, 'language', { value: '${locale}' })</script>${pluginPage}`;
  const ui = start([node('Icon «new»', 8, 8, { fills: [gradient] })], (pluginMessage) =>
    frame.contentWindow?.postMessage({ pluginMessage }, '*'),
  );
  // The window may get messages from elsewhere too; only those of this iframe go to the bridge.
  // They come wrapped in `pluginMessage`, as the answers do.
  const pass = ({ data, source }: MessageEvent) =>
    source === frame.contentWindow && void ui.onmessage?.(data.pluginMessage);
  // Listens before the iframe is added, so that the page's first request isn't missed.
  window.addEventListener('message', pass);
  document.body.append(frame);
  const shown = () =>
    Array.from(frame.contentDocument?.querySelectorAll('button, p, li') ?? [], (part) => part.textContent).join('\n');
  const press = (id: string) => frame.contentDocument?.getElementById(id)?.click();

  await vi.waitFor(() => expect(shown()).toContain(prepare));
  press('prepare');
  await vi.waitFor(() => expect(shown()).toContain(warning));
  const seen = [shown()];
  press('kit-tab');
  // The size shows that the list of parts has arrived; only then is the button pressed again.
  await vi.waitFor(() => expect(shown()).toContain('8 × 8'));
  press('prepare');
  // The bridge's refusal of an empty or too large choice names this limit.
  await vi.waitFor(() => expect(shown()).toContain('64'));
  seen.push(shown());
  expect(frame.contentDocument?.documentElement.lang).toBe(language);
  // Russian and Ukrainian are both written in Cyrillic, so only the English page can show a
  // forgotten translation this way. Both tabs are searched.
  if (language === 'en') expect(seen.join()).not.toMatch(/\p{Script=Cyrillic}/u);
  window.removeEventListener('message', pass);
  frame.remove();
});
