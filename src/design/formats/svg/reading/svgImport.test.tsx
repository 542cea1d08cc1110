/*
 * Sends SVG text through the import and looks at the result from several sides: the prepared data,
 * the layers in a scene graph, and the pixels of those layers written as SVG again. Most cases go
 * through `importSvg`, which gives each its own graph, so none depends on what another left
 * behind. Round trips begin with a graph instead, write it and read it back. Further cases hold
 * the limits: markup that would grow without bounds must give null, and extreme numbers must not
 * reach the design.
 */
import { expect, test, vi } from 'vitest';
import { type DesignNode, getSnapshotChildren, resizeChildrenByConstraints, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { withOwnIds } from '#svg';
import { checkDesignLimits } from '../../fig/import/checkDesignLimits';
import { createSVGNodes } from '../creating/createSVGNodes';
import { svgPixels } from '../testing/svgPixels';
import { renderNodesToSVG } from '../writing/renderNodesToSVG';
import { isSVGMarkup } from './parseSvgMarkup';
import { prepareSVGImport, svgImportFonts } from './prepareSVGImport';

/**
 * Without other attributes the drawing is 100 by 100, so coordinates in the markup are also the
 * points at which pixels are looked up.
 */
const svg = (content: string, attributes = 'viewBox="0 0 100 100"') =>
  `<svg xmlns="http://www.w3.org/2000/svg" ${attributes}>${content}</svg>`;

/**
 * `node` is null when the drawing shows nothing, and `text` is then null too. Otherwise `text` is
 * the imported layer written out again, so what is compared by pixels has passed through both the
 * reader and the writer.
 */
function importSvg(text: string) {
  const graph = new SceneGraph();
  const node = createSVGNodes(graph, graph.getPages()[0].id, text);
  return { graph, node, text: node && renderNodesToSVG(graph, [node.id]) };
}

/** The layers as one line: "Frame(Vector Group(Vector))". */
function outline(graph: SceneGraph, node: DesignNode): string {
  // Children come in the order of the graph, so an expected line fixes the order of layers as well
  // as their nesting. A layer without children has no brackets.
  const children = graph.getChildren(node.id).map((child) => outline(graph, child));
  return node.name + (children.length ? `(${children.join(' ')})` : '');
}

/** Two pixels beside each other: red and blue. */
const flag = 'iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAADUlEQVR4nGP4zwAE/wEHAAH/4iOeWQAAAABJRU5ErkJggg==';
/**
 * The picture is 2 by 1. Cases that keep its proportions therefore expect bands above and below it
 * in a square box.
 */
const flagAddress = `data:image/png;base64,${flag}`;

/**
 * Colours are written as `svgPixels` gives them: '500' is red, '005' blue, '055' cyan, and 'none'
 * a point where nothing is drawn.
 */
type Points = [x: number, y: number, color: string][];

// Points are chosen on either side of an edge that a wrong reading would move. In "classes and
// styles" the square begins at 20 and its stroke is 20 wide, so the stroke covers 10 to 30, and x
// = 20 is blue while the middle is red. With dashes, the scale of 10 makes each dash and gap 20
// long and the offset 30: the line begins in a gap, has a dash from 10 to 30, a gap to 50 and a
// dash to 70, hence nothing at 5 and 40 but red at 20 and 60.
test.each<[string, string, Points]>([
  [
    'classes and styles',
    '<style>.a{fill:red} rect.a{stroke:#00f}</style><rect class="a" x="20" y="20" width="60" height="60" style="stroke-width:20"/>',
    [
      [50, 50, '500'],
      [20, 50, '005'],
    ],
  ],
  [
    'what is cut and mixes with all that lies below it',
    `<clipPath id="a"><path d="M0 0h50v100h-50z"/></clipPath><path fill="#0ff" d="M0 0h100v100h-100z"/>
    <g clip-path="url(#a)" style="mix-blend-mode:multiply"><path fill="#f0f" d="M0 0h100v100h-100z"/></g>`,
    [
      [20, 50, '005'],
      [80, 50, '055'],
    ],
  ],
  [
    'a style sheet of which only a part can be told from the elements',
    '<style>:root{--a:1px}a:hover{fill:lime}.b:not(.c),[x="60"]{fill:red}</style><rect class="b" width="40" height="40"/><rect x="60" width="40" height="40"/>',
    [
      [20, 20, '500'],
      [80, 20, '500'],
    ],
  ],
  [
    'colours that are named by variables, and mixed of others',
    `<g style="--a:var(--b,#00f);--c:color-mix(in srgb,var(--a) 100%,red)"><rect width="40" height="40" fill="var(--a)"/>
    <rect x="60" width="40" height="40" fill="var(--none,var(--c))"/></g>`,
    [
      [20, 20, '005'],
      [80, 20, '005'],
    ],
  ],
  [
    'colours for light and dark screens, and what stands in place of one that nobody knows',
    `<rect width="40" height="40" fill="#fff" style="fill: light-dark(rgb(255, 0, 0), var(--dark, #fff))"/>
    <rect x="60" width="40" height="40" fill="blue" style="fill: glowing(lime)"/>
    <rect y="60" width="40" height="40" fill="lime" style="fill: blue !important"/>`,
    [
      [20, 20, '500'],
      [80, 20, '005'],
      [20, 80, '005'],
    ],
  ],
  [
    'pictures that are as large as each reference to them says',
    `<symbol id="s"><image width="100%" height="100%" preserveAspectRatio="none" href="${flagAddress}"/></symbol>
    <use href="#s" width="40" height="20"/><use href="#s" y="50" width="100%" height="50%"/>`,
    [
      [10, 10, '500'],
      [30, 10, '005'],
      [50, 10, 'none'],
      [10, 30, 'none'],
      [20, 75, '500'],
      [90, 75, '005'],
    ],
  ],
  [
    'references that say only one side, or none',
    `<symbol id="s" viewBox="0 0 10 10"><path fill="red" d="M0 0h10v10H0z"/></symbol><use href="#s" width="20"/>
    <svg x="50" width="40" height="40"><use href="#s"/></svg>`,
    [
      [10, 50, '500'],
      [10, 30, 'none'],
      [30, 50, 'none'],
      [85, 35, '500'],
      [85, 45, 'none'],
    ],
  ],
  [
    'references, each with the colour around it',
    `<defs><symbol id="s"><path d="M0 0h20v20h-20z"/></symbol></defs>
    <use xmlns:x="http://www.w3.org/1999/xlink" x:href="#s" fill="red"/><use href="#s" x="40" y="40" fill="blue" transform="scale(1.5)"/>`,
    [
      [10, 10, '500'],
      [75, 75, '005'],
      [45, 45, 'none'],
    ],
  ],
  [
    'a gradient that takes its stops from another and turns with its shape',
    `<linearGradient id="b"><stop offset=".5" style="stop-color:red"/><stop offset=".5" stop-color="blue"/></linearGradient>
    <linearGradient id="a" href="#b"/><rect width="100" height="100" fill="url('#a')" transform="rotate(90 50 50)"/>`,
    [
      [20, 20, '500'],
      [80, 20, '500'],
      [50, 80, '005'],
    ],
  ],
  [
    'dots, which are the round ends of lines without a length',
    '<path d="M30 30h0m0 20v30" fill="none" stroke="red" stroke-width="20" stroke-linecap="round"/>',
    [
      [36, 30, '500'],
      [30, 80, '500'],
      [45, 30, 'none'],
    ],
  ],
  [
    'a clip that is measured by the box of a whole group',
    `<clipPath id="c" clipPathUnits="objectBoundingBox"><circle cx=".5" cy=".5" r=".5"/></clipPath>
    <g clip-path="url(#c)"><path d="M0 0h50v100h-50z" fill="red"/><path d="M50 0h50v100h-50z" fill="blue"/></g>`,
    [
      [30, 50, '500'],
      [70, 50, '005'],
      [5, 5, 'none'],
    ],
  ],
  [
    'a mask that leaves out a part of what it shows, within a clip',
    `<g fill="#fff"><mask id="m"><path d="M0 0h100v100h-100z"/><g transform="translate(20 0)"><path fill="#000" d="M0 20h20v60h-20z"/></g></mask></g>
    <clipPath id="c"><path d="M0 0h50v100h-50z"/></clipPath>
    <path mask="url(#m)" clip-path="url(#c)" fill="red" d="M0 0h100v100h-100z"/>`,
    [
      [10, 50, '500'],
      [30, 50, 'none'],
      [30, 10, '500'],
      [70, 50, 'none'],
    ],
  ],
  [
    'masks that fade: by how bright their colours are, or only by how opaque',
    `<linearGradient id="g"><stop stop-color="#fff"/><stop offset=".5"/></linearGradient>
    <mask id="m"><path fill="url(#g)" d="M0 0h100v50h-100z"/></mask>
    <mask id="n" style="mask-type:alpha"><path d="M0 50h50v50h-50z"/><path stroke="#000" stroke-width="20" d="M50 90h50"/></mask>
    <g fill="blue"><path mask="url(#m)" d="M0 0h100v50h-100z"/><path mask="url(#n)" d="M0 50h100v50h-100z"/></g>`,
    [
      [20, 25, '005?'],
      [70, 25, 'none'],
      [25, 75, '005'],
      [75, 90, '005'],
      [75, 60, 'none'],
    ],
  ],
  [
    'a mask that only cuts, and a shape with a hole',
    `<mask id="m" fill="#fff"><use href="#a"/></mask><defs><path id="a" d="M0 0h50v100h-50z"/></defs>
    <g mask="url(#m)"><path fill-rule="evenodd" fill="red" d="M0 0h100v100h-100zM20 20h20v20h-20z"/></g>`,
    [
      [10, 10, '500'],
      [30, 30, 'none'],
      [70, 70, 'none'],
    ],
  ],
  [
    'an open line with a fill, whose last side has no stroke',
    '<path d="M10 10H90V90" fill="red" stroke="blue" stroke-width="10"/>',
    [
      [70, 30, '500'],
      [50, 10, '005'],
      [50, 49, '500'],
    ],
  ],
  [
    'strokes that grow with their transform, and dashes from where they begin',
    '<g transform="scale(10)"><path d="M0 5h10" stroke="red" stroke-width="4" stroke-dasharray="2" stroke-dashoffset="3"/></g>',
    [
      [5, 35, 'none'],
      [20, 35, '500'],
      [40, 65, 'none'],
      [60, 65, '500'],
    ],
  ],
  [
    'drawings in the drawing, each as large as it is shown',
    `<symbol id="s" viewBox="10 0 10 10"><path d="M10 0h10v5h-10z"/></symbol><use href="#s" width="40" height="40" fill="red"/>
    <svg x="50" y="50" width="40" height="40" viewBox="0 0 10 10"><path d="M0 0h10v5h-10z" fill="blue"/></svg>`,
    [
      [35, 15, '500'],
      [35, 25, 'none'],
      [85, 65, '005'],
      [85, 75, 'none'],
    ],
  ],
  [
    'a ground as large as the drawing, and shares of a drawing within it',
    `<rect width="100%" height="100%" fill="red"/>
    <svg x="50" y="50" width="40" height="40" viewBox="0 0 10 10"><rect width="50%" height="100%" fill="blue"/></svg>`,
    [
      [98, 98, '500'],
      [65, 85, '005'],
      [75, 85, '500'],
    ],
  ],
  [
    'pictures, whole in their boxes and turned with them',
    `<image width="40" height="40" href="${flagAddress}"/>
    <image x="50" y="50" width="40" height="40" preserveAspectRatio="none" transform="rotate(90 70 70)" xlink:href="${flagAddress}"/>`,
    [
      [5, 5, 'none'],
      [5, 20, '500'],
      [35, 20, '005'],
      [70, 55, '500'],
      [70, 85, '005'],
    ],
  ],
  [
    'pictures that fill shapes, as other programs write them',
    `<pattern id="p" width="1" height="1" patternContentUnits="objectBoundingBox"><use href="#f" transform="scale(.5 1)"/></pattern>
    <image id="f" width="2" height="1" href="${flagAddress}" display="none"/><circle cx="50" cy="50" r="40" fill="url(#p)"/>`,
    [
      [20, 50, '500'],
      [80, 50, '005'],
      [12, 12, 'none'],
    ],
  ],
  [
    'what is meant for browsers, of several choices',
    `<switch><path d="M0 0h100v100H0z" fill="red" requiredExtensions="http://example.com/draw"/>
    <path d="M0 0h50v100H0z" fill="blue"/><path d="M50 0h50v100H50z" fill="red"/></switch>`,
    [
      [20, 50, '005'],
      [80, 50, 'none'],
    ],
  ],
  [
    'nothing of what is hidden or has no paint',
    `<path d="M0 0h100v100H0z" fill="none"/><g display="none"><path d="M0 0h100v100H0z"/></g>
    <path d="M0 0h100v100H0z" visibility="hidden"/><path d="M0 0h9v9z" fill="red"/>`,
    [[50, 50, 'none']],
  ],
])('comes in as it looks: %s', async (_, content, expected) => {
  // Where one side of a reference is left out, it is the whole of the drawing around it. A `use`
  // with a width of 20 is thus 20 by 100; its symbol of 10 by 10 grows twofold and is centred, so
  // it covers y from 40 to 60. That is why (10, 50) is red and (10, 30) is empty.
  const { text } = importSvg(svg(content));
  // Points count from the top left corner of the frame. For the picture that is whole in its box,
  // 2 by 1 becomes 40 by 20 in a square of 40, from y = 10 to 30: (5, 5) is empty and (5, 20) is
  // red.
  const colors = await svgPixels(text ?? '', ...expected.map(([x, y]): [number, number] => [x, y]));
  // The colours come back in the order of the points, so a failure shows by its index which point
  // is wrong.
  expect(colors).toEqual(expected.map(([, , color]) => color));
});

// The square in the drawing is 10 wide, and `contentBounds` says where it lands. A view of 200 by
// 200 in 100 by 50 is scaled by the smaller ratio, 0.25, to 50 by 50 and centred, so the square is
// at x = 25 and 2.5 wide. With "slice" the larger ratio, 0.5, counts: the view is 100 high and
// begins at y = -25. With "none" the sides scale by 10 and 5, and a view that begins at 10 puts
// the square at -100 and -50.
test.each<[string, object]>([
  ['viewBox="0 0 48 24"', { width: 48, height: 24, sized: true, contentBounds: { x: 0, y: 0, width: 10, height: 10 } }],
  ['', { width: 24, height: 24, sized: false }],
  ['width="1em" height="100%" viewBox="0 0 48 24"', { width: 48, height: 24 }],
  ['width="100" height="50" viewBox="0 0 200 200"', { contentBounds: { x: 25, y: 0, width: 2.5, height: 2.5 } }],
  [
    'width="100" height="50" viewBox="0 0 200 200" preserveAspectRatio="xMidYMid slice"',
    { contentBounds: { x: 0, y: -25, width: 5, height: 5 } },
  ],
  [
    'width="100" height="50" viewBox="10 10 10 10" preserveAspectRatio="none"',
    { contentBounds: { x: -100, y: -50, width: 100, height: 50 } },
  ],
])('the size of <svg %s>', (attributes, expected) => {
  // Each row names just the fields that matter to it, and `toMatchObject` leaves the others open.
  // Sizes in "em" or percent say nothing on their own here, so the `viewBox` gives 48 by 24; with
  // neither, the size is 24 by 24 and `sized` is false.
  expect(prepareSVGImport(svg('<rect width="10" height="10"/>', attributes))).toMatchObject(expected);
});

// An `id` becomes the name of a layer, elements without one are named by their kind, and the empty
// `g` at the end must not become a layer.
test('groups, clips and names of the SVG are those of the design', () => {
  const { graph, node } = importSvg(
    svg(
      `<clipPath id="round"><circle r="9"/></clipPath><g id="icon"><path id="a" d="M10 10h5v5z"/><path d="M20 20h5v5z"/></g>
      <g clip-path="url(#round)"><path d="M0 0h5v5z" opacity=".5"/></g><g/>`,
      'id="logo" width="40" height="40"',
    ),
  );
  if (!node) throw new Error('Nothing came in');
  // The clipped `g` becomes a group that holds the clip first and then what it cuts. The opacity
  // of the path within stays on a layer of its own, which is the inner "Group".
  expect(outline(graph, node)).toBe('logo(icon(a Vector) Clip path group(round(Vector) Group(Vector)))');
  // What shines through the drawing still does.
  expect(node).toMatchObject({ type: 'FRAME', clipsContent: true, width: 40, fills: [] });
  // Children are taken by position, which the outline above has just settled.
  const [icon, clipped] = graph.getChildren(node.id);
  // The paths reach from 10 to 15 and from 20 to 25 on both axes, so the box around them begins at
  // 10 and is 15 wide.
  expect(icon).toMatchObject({ x: 10, y: 10, width: 15, height: 15 });
  // Positions of children count from their group: the second path is at 20 in the drawing and at
  // 20 - 10 = 10 within the icon.
  expect(graph.getChildren(icon.id)[1]).toMatchObject({ x: 10, y: 10, width: 5, height: 5 });
  expect(graph.getChildren(clipped.id)[0]).toMatchObject({ isMask: true, maskType: 'VECTOR' });
});

// The later `background-color` wins over `background`, and `light-dark` gives its first colour,
// red. The rule for `rect` must not reach the ground, though a ground may well be a rectangle:
// lime or a blue edge would show at the outer points.
test('a ground that the drawing has as the style of a page lies below all else', async () => {
  const style = 'style="background: #fff; background-color: light-dark(#f00, #121212); color-scheme: light dark;"';
  const shapes = '<style>rect { fill: lime; stroke: blue }</style><path d="M0 0h50v50H0z" fill="blue"/>';
  const { text } = importSvg(svg(shapes, `viewBox="-50 -50 100 100" ${style}`));
  // The view begins at -50, so a path from 0 to 50 covers 50 to 100 of the frame. (75, 75) is on
  // it, and the other points show the ground.
  expect(await svgPixels(text ?? '', [75, 75], [10, 10], [10, 90])).toEqual(['005', '500', '500']);
  // A transparent background makes no layer, so the path is the single child.
  const clear = importSvg(svg('<path d="M0 0h50v50H0z"/>', 'viewBox="0 0 99 99" style="background: transparent"'));
  expect(clear.node?.childIds).toHaveLength(1);
});

// Both transparencies multiply, 0.5 × 0.5 = 0.25, and the product is kept as the opacity of the
// paint. The alpha of the colour must stay 1, or it would count twice.
test('colours that shine through are as transparent as paints say it, and strokes without a width are none', () => {
  const colors = '<path d="M0 0h5v5z" fill="rgba(255,0,0,.5)" fill-opacity=".5" stroke="red" stroke-width="0"/>';
  const [path] = prepareSVGImport(svg(colors))?.paths ?? [];
  expect(path).toMatchObject({ fills: [{ color: { r: 1, a: 1 }, opacity: 0.25 }], strokes: [] });
});

// Covers how spaces are joined across a `tspan`, how a scale goes into the font size, and how a
// text with several starting points is split.
test('texts keep their places, styles and fonts', () => {
  const text = svg(`<g transform="scale(2)"><text x="10" y="20" font-size="16" font-family="'Some Font', serif">  Hello
    <tspan font-weight="bold">world</tspan>  </text></g><text><tspan x="5" y="9">a</tspan><tspan x="5" dy="9">b</tspan></text>`);
  const { graph, node } = importSvg(text);
  // These are the layers one level down: the text in the scaled `g`, then the first piece of the
  // other text, whose pieces share a group.
  const [scaled, pieces] = graph.getChildren(node?.id ?? '').flatMap(({ id }) => graph.getChildren(id).concat());
  // The scale of 2 is worked into the font size, 16 × 2 = 32, and isn't left as a transform.
  expect(scaled).toMatchObject({ text: 'Hello world', fontFamily: 'Some Font', fontSize: 32, rotation: 0 });
  // "Hello " has six characters with the space that is kept, so the bold word begins at 6.
  expect(scaled.styleRuns).toEqual([{ start: 6, length: 5, style: { fontWeight: 700 } }]);
  // The point in the markup is on the baseline, the position of a layer is its top. The baseline
  // is at 20 × 2 = 40, and the top lies one font size above it: 40 - 32 = 8.
  expect(graph.getAbsolutePosition(scaled.id)).toEqual({ x: 20, y: 8 });
  expect(pieces).toMatchObject({ type: 'TEXT', text: 'a' });
  // Characters are gathered by family and style, so "a" and "b" share an entry though they are
  // separate pieces. "serif" names no font and is passed over; a text without a family gets Inter.
  expect(svgImportFonts(prepareSVGImport(text) ?? { texts: [] })).toEqual([
    { family: 'Some Font', style: 'Regular', characters: 'Hello ' },
    { family: 'Some Font', style: 'Bold', characters: 'world' },
    { family: 'Inter', style: 'Regular', characters: 'ab' },
  ]);
});

// The first stop is green but wholly transparent, so the colour must come from the second. Both
// units are tried, since a text gets one plain colour whichever way its gradient is measured.
test('letters in a gradient have its first colour that shows', () => {
  const stops =
    '<stop stop-color="#0f0" stop-opacity="0"/><stop stop-color="#f00"/><stop offset="1" stop-color="#00f"/>';
  for (const units of ['userSpaceOnUse', 'objectBoundingBox']) {
    const gradient = `<linearGradient id="g" gradientUnits="${units}">${stops}</linearGradient>`;
    const { graph, node } = importSvg(svg(`${gradient}<text y="20" fill="url(#g)">a</text>`));
    const [text] = graph.getChildren(node?.id ?? '');
    expect(text.fills).toEqual([solid(1, 0, 0)]);
  }
});

// A stroke painted before the fill has its inner half covered by the letters. Of a width of 4 just
// the outer 2 can be seen, which is the same as an outside stroke with a weight of 2.
test.each([
  [
    'along the letters',
    'fill="none" stroke="red" stroke-width="4"',
    { fills: [], strokes: [{ weight: 4, align: 'CENTER' }] },
  ],
  [
    'behind the letters',
    'fill="#00f" stroke="red" stroke-width="4" paint-order="stroke"',
    { fills: [{ color: { b: 1 } }], strokes: [{ weight: 2, align: 'OUTSIDE' }] },
  ],
])('a text has its stroke %s', (_, look, layer) => {
  const { graph, node } = importSvg(svg(`<text y="20" ${look}>a</text>`));
  expect(graph.getChildren(node?.id ?? '')).toMatchObject([layer]);
});

// SVG strokes lie along the middle of an outline, so inside and outside strokes have to be written
// in some other way and recognised on the way back. Weight and alignment must both return as they
// were, not merely look alike.
test.each<[string, 'INSIDE' | 'CENTER' | 'OUTSIDE']>([
  ['within the letters', 'INSIDE'],
  ['along the letters', 'CENTER'],
  ['around the letters', 'OUTSIDE'],
])('a text that comes back from an exported SVG has its stroke %s', (_, align) => {
  const source = new SceneGraph();
  const [page] = source.getPages();
  const look = { fills: [solid(1, 0, 0)], strokes: [{ ...solid(0, 0, 1), weight: 3, align }] };
  const text = { text: 'Hi', width: 40, height: 20, fontFamily: 'Inter', fontSize: 16, ...look };
  const { id } = source.createNode('TEXT', page.id, text);
  const { graph, node } = importSvg(renderNodesToSVG(source, [id]) ?? '');
  // The text may lie deeper than the frame's own children, so the whole tree is searched. The
  // match on a list of one also fails if the stroke comes back as a second text.
  const texts = graph.flattenTree(node?.id ?? '').filter((each) => each.node.type === 'TEXT');
  expect(texts.map((each) => each.node)).toMatchObject([{ text: 'Hi', ...look }]);
});

// An "em" counts the font size of the element that has it, not that of its parent. The base has
// its baseline at 20 + 0.5 × 20 = 30, and the raised "2" is moved by -0.5 × 10, to 25.
test('texts that are moved by shares of their size stand where a browser has them', () => {
  const { graph, node } = importSvg(
    svg(`<text x="10" y="20" dy="0.5em" font-size="20" letter-spacing="0.1em">m<tspan dy="-.5em" font-size="10">2</tspan></text>
    <text><tspan x="10" dy="1em" font-size="10">a</tspan><tspan x="10" dy="1.5em" font-size="10">b</tspan></text>`),
  );
  const texts = graph.flattenTree(node?.id ?? '').filter((each) => each.node.type === 'TEXT');
  const [base, exponent, ...lines] = texts.map((each) => ({
    ...each.node,
    ...graph.getAbsolutePosition(each.node.id),
  }));
  // The top is 30 - 20 = 10, and the letter spacing is 0.1 × 20 = 2.
  expect(base).toMatchObject({ x: 10, y: 10, letterSpacing: 2 });
  // Without an `x` the exponent follows the base, so its place depends on the measured width and
  // is compared with that, not with a fixed number. Its top is 25 - 10 = 15.
  expect([exponent.x, exponent.y]).toEqual([10 + base.width, 15]);
  // The second line counts its `dy` from the first: baselines are at 10 and 10 + 15 = 25, so the
  // tops are at 0 and 15.
  expect(lines.map(({ x, y }) => [x, y])).toEqual([
    [10, 0],
    [10, 15],
  ]);
});

// The largest letters in a piece decide its top: a baseline of 100 and a size of 40 give 60,
// wherever the large word stands. A `dy` begins a piece with a height of its own. The lower line
// has its baseline at 150 and its top at 110, while "only" stays at 100 - 10 = 90. Raised by 10,
// the large word is at 90 - 40 = 50.
test.each([
  ['a larger word', 'only <tspan font-size="40">49</tspan>', [60]],
  ['a larger word first', '<tspan font-size="40">49</tspan> only', [60]],
  [
    'a larger word deep in another style',
    'only <tspan fill="red">now <tspan style="font-size: 40px">49</tspan></tspan>',
    [60],
  ],
  [
    'a larger word in the lower line',
    'only<tspan x="5" dy="50">now <tspan font-size="40">49</tspan></tspan>',
    [90, 110],
  ],
  ['a larger word that is raised', 'only <tspan dy="-10" font-size="40">49</tspan>', [90, 50]],
])('a line with %s stands as high as in a browser', (_, content, tops) => {
  // The number of tops matters too: one entry means that the words stayed together in a single
  // layer.
  const { graph, node } = importSvg(svg(`<text x="5" y="100" font-size="10">${content}</text>`));
  const texts = graph.flattenTree(node?.id ?? '').filter((each) => each.node.type === 'TEXT');
  expect(texts.map((each) => graph.getAbsolutePosition(each.node.id).y)).toEqual(tops);
});

// "start" is the side where reading begins, so from right to left it is the right edge, and the
// whole width lies left of the anchor. The share is 0 if the box begins at the anchor and 1 if it
// ends there.
test.each([
  ['ltr', 'start', 0],
  ['ltr', 'end', 1],
  ['rtl', 'start', 1],
  ['rtl', 'middle', 0.5],
  ['rtl', 'end', 0],
])('a text that runs %s from its anchor "%s" has %d of its width left of that', (direction, anchor, share) => {
  const { graph, node } = importSvg(
    svg(`<g direction="${direction}"><text x="50" y="50" text-anchor="${anchor}">abc</text></g>`),
  );
  const text = graph.flattenTree(node?.id ?? '').find((each) => each.node.type === 'TEXT')?.node;
  // The width is whatever the letters measure, so the expected place is worked out from it: an
  // anchor at 50 and a share of 0.5 put the left edge half a width before 50.
  expect(graph.getAbsolutePosition(text?.id ?? '').x).toBeCloseTo(50 - (text?.width ?? 0) * share);
});

// An entity may stand for plain text, such as the namespace, but one built of other entities or
// kept elsewhere is refused. The last row has 30,000 comments before an unfinished tag, so a
// search that goes back over them again and again would not end in time. The title shows the first
// 60 characters of each text.
test.each([
  ['<?xml version="1.0"?><!-- a --><!DOCTYPE svg PUBLIC "a" "b">\n<svg width="1" xlink:href="#a"><g/></svg>', true],
  ['<!DOCTYPE svg [ <!ENTITY ns "http://www.w3.org/2000/svg"> ]><svg xmlns="&ns;"></svg>', true],
  ['<!DOCTYPE svg [ <!ENTITY a "b"><!ENTITY c "&a;&a;"> ]><svg>&c;</svg>', false],
  ['<!DOCTYPE svg [ <!ENTITY a SYSTEM "b"> ]><svg>&a;</svg>', false],
  [
    `<!DOCTYPE svg [ <!-- a --><!ENTITY ns 'http://www.w3.org/2000/svg'><!ATTLIST svg xmlns:a CDATA #IMPLIED> ]><svg xmlns="&ns;"></svg>`,
    true,
  ],
  ['<svg xmlns:a="http://example.com/?b&amp;c"></svg>', true],
  ['<svg><g xmlns="http://www.w3.org/2000/sv&#103;"/></svg>', false],
  ['<svg/>', false],
  ['<svg><g></svg>', false],
  ['see <svg ></svg>', false],
  [`${'<!---->'.repeat(30_000)}<sv`, false],
])('tells SVG from other text: %.60s', (text, expected) => expect(isSVGMarkup(text)).toBe(expected));

// Definitions that nothing refers to, an unreadable path and a text of spaces each show nothing. A
// frame or group made before that is known would raise the count of nodes.
test('what shows nothing leaves nothing behind', () => {
  const { graph, node } = importSvg(svg('<defs><path d="M0 0h5v5z"/></defs><path d="no path"/><text> </text>'));
  expect([node, graph.nodes.size]).toEqual([null, 2]);
});

/**
 * Each of the 30 elements refers to the next twice, so following them all from the first would
 * make 2 to the power of 30, over a billion, at the far end. The markup itself grows only in line
 * with the number of elements.
 */
const twice = (tag: string, id: string, link: (next: string) => string) =>
  Array.from({ length: 30 }, (_, k) => `<${tag} id="${id}${k}">${link(`#${id}${k + 1}`).repeat(2)}</${tag}>`).join('');

// Each text is short beside the work it asks for. The clips around clips ask for the box of 50,000
// shapes at 90 levels, 4.5 million visits, and the long path has 50,000 steps shown 9,000 times,
// 450 million. A limit on the length of the text alone would not catch them.
test.each([
  ['references that double 30 times', svg(twice('g', 'g', (next) => `<use href="${next}"/>`))],
  [
    'clips that do',
    svg(
      `${twice('clipPath', 'c', (next) => `<path d="M0 0h1v1z" clip-path="url(${next})"/>`)}<path clip-path="url(#c0)"/>`,
    ),
  ],
  [
    'clips around clips that are measured by thousands of shapes',
    svg(
      `<clipPath id="c" clipPathUnits="objectBoundingBox"><path d="M0 0h1v1z"/></clipPath>
      ${'<g clip-path="url(#c)">'.repeat(90)}${'<path d="M0 0h1v1z"/>'.repeat(50_000)}${'</g>'.repeat(90)}`,
    ),
  ],
  ['document types without an end', '<!DOCTYPE['.repeat(200_000)],
  ['groups in one another', svg('<g>'.repeat(3000) + '</g>'.repeat(3000))],
  [
    'a long path, shown again and again',
    svg(`<path id="p" d="M0 0${'h1'.repeat(50_000)}"/>${'<use href="#p"/>'.repeat(9000)}`),
  ],
  [
    'a broken picture, shown again and again',
    svg(`<image id="p" href="data:image/png;base64,${'abcd'.repeat(100_000)}"/>${'<use href="#p"/>'.repeat(60_000)}`),
  ],
])('refuses before the test ends: %s', (_, text) => {
  // Null is the answer to a drawing that is too much, not an exception. There is no clock here: a
  // reader that does all the work runs into the time limit of the test runner.
  expect(prepareSVGImport(text)).toBeNull();
});

// Some values overflow at once, as 1e400 does when it is parsed. Others do so later: a view of
// 1e-320 shown 9 wide would need a scale beyond the largest number.
test.each([
  ['a path out of reach', svg('<path d="M0 0L1e308 1e308L-1e308 5z"/><path d="M0 0L1e400 5z"/>')],
  ['sizes beyond all numbers', svg('<rect x="1e39" width="1e39" height="1e39"/>', 'width="1e300" height="1e300"')],
  ['a view of nothing', svg('<path d="M0 0h5v5z"/><text>a</text>', 'width="9" height="9" viewBox="0 0 1e-320 1e-320"')],
  [
    'strokes, dashes and letters',
    svg(
      '<g stroke-width="1e300" stroke-dasharray="1e308"><path d="M0 0h5" stroke="red"/><text font-size="1e300">a</text></g>',
    ),
  ],
])('numbers that no file could hold stay out of the design: %s', (_, text) => {
  const { graph } = importSvg(text);
  const numbers = JSON.stringify([...graph.nodes.values()]).match(/-?\d[\d.]*(?:e[+-]?\d+)?/g) ?? [];
  // `Math.fround` rounds to 32 bits, where the largest number is about 3.4e38. 1e39 is an ordinary
  // number in the program but becomes infinite here, so it counts as too large.
  expect(numbers.filter((number) => !Number.isFinite(Math.fround(Number(number))))).toEqual([]);
  expect(() => checkDesignLimits(graph)).not.toThrow();
});

test('a design that goes out as SVG comes back with its photos', async () => {
  // `atob` gives one character for each byte, so the character codes are the bytes of the file.
  const bytes = Uint8Array.from(atob(flag), (letter) => letter.charCodeAt(0));
  const graph = new SceneGraph();
  graph.images.set('flag', bytes);
  // The fill finds its bytes by the key under which the graph has them; the two must agree, or
  // there is no photo to write.
  const photo = { ...solid(0, 0, 0), type: 'IMAGE', imageHash: 'flag' } as const;
  const fills = [{ ...photo, imageScaleMode: 'FILL' } as const];
  const { id } = graph.createNode('RECTANGLE', graph.getPages()[0].id, { width: 40, height: 40, fills });
  const written = renderNodesToSVG(graph, [id]) ?? '';
  const back = importSvg(written);
  // Just the bytes are compared, not the key: the reader names pictures by a hash of their
  // content, so 'flag' doesn't come back. The list of one also shows that the photo is stored
  // once.
  expect([...back.graph.images.values()]).toEqual([bytes]);
  // Points near opposite corners lie in different halves of the picture, so a photo that is
  // mirrored or placed wrongly shows up, which equal bytes alone would not tell.
  expect(await svgPixels(back.text ?? '', [5, 5], [35, 35])).toEqual(await svgPixels(written, [5, 5], [35, 35]));
});

// The ellipse is larger than its frame, which cuts it, so the written SVG needs a clip.
// `withOwnIds` goes over the ids before the import, and the layer must have the plain name
// nonetheless.
test('a clip that comes back from a file has the name that it had in the drawing', () => {
  const graph = new SceneGraph();
  const frame = graph.createNode('FRAME', graph.getPages()[0].id, { width: 40, height: 40, clipsContent: true });
  graph.createNode('ELLIPSE', frame.id, { width: 60, height: 60, fills: [solid(1, 0, 0)] });
  const back = importSvg(withOwnIds(renderNodesToSVG(graph, [frame.id]) ?? ''));
  expect(Array.from(back.graph.getAllNodes(), ({ name }) => name)).toContain('clip0');
});

// SVG has linear and radial gradients but no angular one, so this kind can't come back as it was.
// Both stops are red while the paint beneath them is black: a red result shows that the colour was
// taken from the stops.
test('a gradient that comes back from an SVG as no gradient is a colour of it', () => {
  const graph = new SceneGraph();
  const gradientStops = [0, 1].map((position) => ({ color: { r: 1, g: 0, b: 0, a: 1 }, position }));
  const gradientTransform = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };
  const turning = { ...solid(0, 0, 0), type: 'GRADIENT_ANGULAR', gradientStops, gradientTransform } as const;
  const { id } = graph.createNode('RECTANGLE', graph.getPages()[0].id, { width: 40, height: 40, fills: [turning] });
  const back = importSvg(renderNodesToSVG(graph, [id]) ?? '');
  const colors = Array.from(back.graph.getAllNodes(), ({ fills }) => fills.map(({ color }) => color));
  // The last fill of the last layer is looked at, so layers around the shape don't matter.
  expect(colors.flat().at(-1)).toMatchObject({ r: 1, g: 0, b: 0 });
});

// An unknown transform must not cost the drawing its shape: the path still comes in, and the
// warning names the text that was passed over. `console.warn` is replaced to catch that and keep
// the output quiet.
test('a transform that nobody knows is told and passed over', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { paths = [] } = prepareSVGImport(svg('<path d="M0 0h5v5z" transform="spin(3)"/>')) ?? {};
  expect([paths.length, warn.mock.calls[0]?.slice(0, 2)]).toEqual([
    1,
    ['Ignoring unsupported SVG transform:', 'spin(3)'],
  ]);
  // Gives the console its own `warn` back, so that later tests can print warnings.
  warn.mockRestore();
});

// What can't be brought in is named in `omitted`, while the rest of the drawing still comes. A
// mask of grey letters counts as left out, but the last row has a mask of a plain grey path and a
// filter of "none", and nothing may be reported for it.
test.each([
  ['filters', '<filter id="a"><feGaussianBlur/></filter><path d="M0 0h5v5z" style="filter:url(#a)"/>'],
  ['pages', '<foreignObject width="9" height="9"/><path d="M0 0h5v5z"/>'],
  ['markers', '<marker id="a"><path d="M0 0h5v5z"/></marker><path d="M0 0h5" style="marker-end:url(#a)"/>'],
  ['masks', '<mask id="a"><text fill="#888">a</text></mask><path d="M0 0h5v5z" mask="url(#a)"/>'],
  [
    'patterns',
    '<pattern id="a" width="1" height="1"><path d="M0 0h5v5z"/></pattern><path d="M0 0h5v5z" fill="url(#a)"/>',
  ],
  [
    undefined,
    '<mask id="a"><path d="M0 0h5v5z" fill="#888"/></mask><path d="M0 0h5v5z" mask="url(#a)" filter="none"/>',
  ],
])('tells that %s stay out', (omitted, content) => {
  // Without a name the expected list is empty: `[[]].flat()` gives `[]`, while a name gives a list
  // of just that. Comparing the whole list also catches a kind that is reported twice or by
  // mistake.
  expect([...(prepareSVGImport(svg(content))?.omitted ?? [])]).toEqual([omitted ?? []].flat());
});

// The frame goes from 100 by 100 to 52.5 by 200, so the factors are 0.525 and 2: x becomes 20 ×
// 0.525 = 10.5 and the width 60 × 0.525 = 31.5, while y and the height double.
test('a drawing follows the size of its frame, and isn’t cut', () => {
  const { graph, node } = importSvg(svg('<rect x="20" y="40" width="60" height="20"/>'));
  if (!node) throw new Error('Nothing was made of the drawing.');
  const snapshots = getSnapshotChildren(graph, node.id) ?? new Map();
  const [box] = resizeChildrenByConstraints(graph, node.id, node, { width: 52.5, height: 200 }, snapshots).values();
  // Its margins stay even.
  expect(box).toMatchObject({ x: 10.5, y: 80, width: 31.5, height: 40 });
});

// Letters lie either directly in the frame or in a group, and both must scale alike. In a group,
// positions count from the group, so an error at either level would pull the parts away from each
// other.
test.each([
  ['beside each other', (letters: string) => letters],
  ['in one group', (letters: string) => `<g id="Logo">${letters}</g>`],
])('a logo stays whole when it is pulled, and is as before however often: its parts %s', (_, within) => {
  // Each shape is 5 wide with a gap of 2 before the next, so small errors in scaling would soon
  // show as uneven gaps.
  const letters = [3, 10, 17, 24].map((x) => `<path d="M${x} 4h5v7h-5z"/>`).join('');
  const { graph, node } = importSvg(
    svg(within(`${letters}<text x="3" y="30" font-size="15">Tea</text>`), 'width="40" height="40"'),
  );
  if (!node) throw new Error('Nothing was made of the drawing.');
  // Snapshots and the old size are taken before the frame changes, because the children are worked
  // out from the way from old to new. Taken afterwards, they would describe the new size and the
  // parts would not follow.
  const pull = (width: number, height: number) => {
    const { width: oldWidth, height: oldHeight } = node;
    const snapshots = getSnapshotChildren(graph, node.id) ?? new Map();
    const size = { width, height };
    graph.updateNode(node.id, size);
    const old = { width: oldWidth, height: oldHeight };
    for (const [id, changes] of resizeChildrenByConstraints(graph, node.id, old, size, snapshots))
      graph.updateNode(id, changes);
  };
  // The font size is noted for texts alone, as for other layers it has no bearing on how they
  // look.
  const state = () =>
    graph.flattenTree(node.id).map(({ node: { type, x, y, width, height, fontSize } }) => ({
      x,
      y,
      width,
      height,
      ...(type === 'TEXT' && { fontSize }),
    }));
  const before = state();
  // Every field is multiplied by the same factor and compared to six decimals, which allows for
  // rounding but not for drift that adds up.
  const scaled = (factor: number) =>
    before.map((box) =>
      Object.fromEntries(Object.entries(box).map(([field, value]) => [field, expect.closeTo(value * factor, 6)])),
    );
  // From 40 to 18 on both sides is a factor of 18 / 40 = 0.45.
  pull(18, 18);
  expect(state()).toEqual(scaled(0.45));
  // Letters are never stretched, nor larger than the words have room.
  pull(18, 80);
  // Only the height has grown, so the width still sets the limit, and the font size stays at 15 ×
  // 0.45 = 6.75.
  expect(state().at(-1)).toMatchObject({ fontSize: 6.75 });
  // The frame is pulled to uneven shapes, from 23 by 71 to 32 by 44, and back to 40 by 40 each
  // time. If one pull lost a little, ten rounds would make it visible.
  for (let k = 0; k < 10; k++) {
    pull(23 + k, 71 - 3 * k);
    pull(40, 40);
  }
  // Back at 40 by 40 all boxes must equal those noted before the first pull, the uneven shapes in
  // between leaving no trace.
  expect(state()).toEqual(scaled(1));
  expect(state().at(-1)).toMatchObject({ fontSize: 15 });
});
