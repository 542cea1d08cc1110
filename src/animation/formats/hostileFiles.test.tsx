/*
 * Feeds small files that unfold into enormous work to the SVG and Lottie importers, and saved
 * projects of the same kind to the preview. The importers must refuse them or keep them as a plain
 * picture, and the preview must show an icon, each within a time limit. Most inputs are built by
 * repeating a short piece or by nesting compositions.
 */
import { gzipSync, strToU8 } from 'fflate';
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { type AnimationProject, createLayer, createProject } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import type { PreservedSvgElement } from '#svg';
import { importLottie } from './lottieImport/importLottie';
import { importSvg } from './svg/importSvg';

const project = createProject();
const svg = (content: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9">${content}</svg>`;
/**
 * Thirty openings without an end; the style sheet below closes them itself.
 */
const mixed = 'color-mix(in srgb,'.repeat(30);
const tooDeep = 'SVG styles are nested too deeply.';

/** Files of a few kilobytes that a browser would never finish or that would crash it. */
test.each([
  ['a colour mixed thirty times over', svg(`<rect width="9" height="9" fill="${mixed}"/>`), tooDeep],
  ['the same in a style', svg(`<rect width="9" height="9" style="fill:${mixed}"/>`), tooDeep],
  ['the same in a style sheet', svg(`<style>rect{fill:${mixed}red${')'.repeat(30)}}</style>`), tooDeep],
  ['a chain of fallbacks', svg(`<rect fill="${'var(--a,'.repeat(60_000)}"/>`), tooDeep],
  ['rules in each other', svg(`<style>${'.a{'.repeat(10_000)}</style>`), tooDeep],
  ['rules that seem to end', svg(`<style>${'.a{/*}*/b:"}";c:\\}'.repeat(10_000)}</style>`), tooDeep],
  ['rules written with references', svg(`<style>${'.a&#123;'.repeat(10_000)}</style>`), tooDeep],
  ['selectors in each other', svg(`<style>${':not('.repeat(60_000)}</style>`), tooDeep],
  [
    'a disguised namespace',
    `<svg xmlns="http://www.w3.org/2000&#47;svg"><style>${'.a{'.repeat(10_000)}</style></svg>`,
    'Choose a valid SVG file.',
  ],
])('an SVG with %s is refused at once', (_, text, reason) => {
  // `quickly` lets the importer's error through, so one line checks both the reason and the time.
  expect(() => quickly(() => importSvg(text, project))).toThrow(reason);
});

test.each([
  ['a path', `<path d="M${'1 1 '.repeat(400_000)}"/>`],
  ['a polygon', `<polygon points="${'1 1 '.repeat(400_000)}"/>`],
])('%s of 400,000 points stays a picture, which takes no time', (_, content) => {
  // Each '1 1 ' is one point. The result is a single layer that keeps the SVG instead of becoming
  // an editable path.
  const { layers } = quickly(() => importSvg(svg(content), project));
  expect(layers).toMatchObject([{ svg: {} }]);
});

/**
 * With 19,000 points the contour stays below the limit of 20,000 for a single one, so only its
 * copies can make the file too large.
 */
const contour = { i: [], o: [], v: Array.from({ length: 19_000 }, (_, k) => [k % 99, k % 98]), c: true };
/**
 * `fill` is declared below but read only when this is called, which first happens in `copies`.
 */
const shapes = (...shape: object[]) => ({ ty: 4, ip: 0, op: 60, shapes: [{ ty: 'gr', it: [...shape, fill] }] });
const fill = { ty: 'fl', c: { k: [1, 0, 0] }, o: { k: 100 } };
const instances = (refId: string) =>
  Array.from({ length: 7 }, () => ({ ty: 0, refId, w: 99, h: 99, ip: 0, op: 60, ks: {} }));
const lottie = (layers: object[], assets: object[] = []) =>
  JSON.stringify({ v: '5', w: 99, h: 99, fr: 30, ip: 0, op: 60, layers, assets });
/**
 * Seven instances of a, each with seven of b, each with seven of c, make 7 × 7 × 7 = 343. Times
 * 19,000 points that is over 6.5 million, against a limit of 400,000.
 */
const copies = lottie(instances('a'), [
  { id: 'a', layers: instances('b') },
  { id: 'b', layers: instances('c') },
  { id: 'c', layers: [shapes({ ty: 'sh', ks: { k: { ...contour, i: contour.v, o: contour.v } } })] },
]);
/**
 * A few bytes ask for ten million points, so the number has to be refused before the points are
 * made.
 */
const star = { ty: 'sr', sy: 1, pt: { k: 10_000_000 }, or: { k: 9 }, ir: { k: 5 }, p: { k: [0, 0] } };

test.each([
  ['a long path in 343 instances', copies, 'Экземпляры композиций рисуют слишком много точек (лимит 400 000)'],
  [
    'the same as a sticker',
    gzipSync(strToU8(copies)),
    'Экземпляры композиций рисуют слишком много точек (лимит 400 000)',
  ],
  [
    'stars of ten million points',
    lottie(Array.from({ length: 190 }, () => shapes(star))),
    'Некорректный контур или превышен лимит 20 000 точек.',
  ],
])('a Lottie file with %s is refused at once', (_, file, reason) => {
  // Unlike the SVG importer, this one doesn't throw: it returns no project and a list of errors.
  const { project: imported, errors } = quickly(() => importLottie(file));
  expect(imported).toBeNull();
  expect(errors[0]).toContain(reason);
});

/**
 * Built directly as a layer's content, so it reaches the preview without passing the SVG importer,
 * as a saved project would.
 */
const rect: PreservedSvgElement = { tag: 'rect', attrs: { width: '9', height: '9', fill: mixed }, children: [] };
const artwork = { width: 9, height: 9, root: { tag: 'svg', attrs: { color: 'currentColor' }, children: [rect] } };
const points = Array.from({ length: 19_000 }, (_, x) => ({ x: x % 99, y: x % 98 }));
const composition = (id: string, layers: AnimationProject['layers']) => ({ ...project, id, name: id, layers });
/**
 * Used on two levels above a composition with the path, and once more for the project itself, this
 * gives 343 copies again.
 */
const sevenOf = (compositionId: string) =>
  Array.from({ length: 7 }, () => createLayer('rectangle', project, { compositionId }));

test.each<[string, Partial<AnimationProject>]>([
  ['a colour mixed thirty times over', { layers: [createLayer('rectangle', project, { svg: artwork })] }],
  [
    'a long path in 343 instances',
    {
      layers: sevenOf('a'),
      compositions: [
        composition('a', sevenOf('b')),
        composition('b', sevenOf('c')),
        composition('c', [createLayer('path', project, { points })]),
      ],
    },
  ],
])('a project that was saved with %s has an icon in the place of its picture', async (_, content) => {
  // Keeps the expected warning out of the test's output and lets it be checked below.
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Measured by hand, because `quickly` would stop its clock at the first await.
  const start = performance.now();
  const { container } = await render(<ProjectPreview project={{ ...project, ...content }} animate />);
  // Waits for a frame of the browser, so that work put off until then counts too.
  await new Promise(requestAnimationFrame);
  expect(performance.now() - start).toBeLessThan(mostMilliseconds);
  // The only SVG left is the icon inside a span; the picture itself isn't there.
  expect(container.querySelectorAll('svg')).toHaveLength(1);
  expect(container.querySelector('span > svg')).not.toBeNull();
  expect(warn).toHaveBeenCalled();
  warn.mockRestore();
});

/** On a machine that has much else to do. */
const mostMilliseconds = 15_000;

/**
 * For synchronous work only: a promise would be returned, and timed, before it is settled.
 */
function quickly<Result>(work: () => Result): Result {
  const start = performance.now();
  try {
    return work();
  } finally {
    // In `finally`, so that work that throws is timed too. If it took too long, this failure
    // replaces the one thrown, and a test that expects a certain reason fails as well.
    expect(performance.now() - start).toBeLessThan(mostMilliseconds);
  }
}
