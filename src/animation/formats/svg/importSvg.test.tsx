/*
 * Checks SVG import and export mostly by looks: the browser draws the source and the result, and
 * their pixels are compared. It needs a real browser, because `pixelsOf` decodes images and reads
 * a canvas. Artwork that goes in through `importSvg` comes back out through `projectToSvg`, and
 * `largestDifference` tells how far the two drawings are apart. Other tests look at the layers
 * themselves, at the text of exported files or at the message of a refusal.
 */
import { expect, test } from 'vitest';
import { createEffect, createLayer, createProject, projectToSvg } from '#animation/document';
import { importSvg } from './importSvg';
import { svgFileText } from './svgFileText';

/**
 * The canvas is as large as the usual view box of `artwork`, so artwork that keeps its size lands
 * on it one to one. The ground is transparent because an opaque one would be drawn in the export
 * but not in the source.
 */
const project = { ...createProject(), width: 200, height: 100, background: 'transparent' };

const artwork = (content: string, attributes = 'viewBox="0 0 200 100"') =>
  `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" ${attributes}>${content}</svg>`;

async function pixelsOf(svg: string): Promise<Uint8ClampedArray> {
  const image = new Image();
  image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
  await image.decode();
  const canvas = new OffscreenCanvas(400, 200).getContext('2d');
  if (!canvas) throw new Error('The browser gives no canvas.');
  // An opaque ground turns a wrong opacity into a wrong colour, and shows where one drawing has a
  // hole that the other has not.
  canvas.fillStyle = '#48c';
  canvas.fillRect(0, 0, 400, 200);
  canvas.drawImage(image, 0, 0, 400, 200);
  // Every pixel that is compared stands for sixteen, so that edges may be smoothed in another way.
  canvas.drawImage(canvas.canvas, 0, 0, 200, 100);
  // The drawing shrinks by half twice, from 400 × 200 to 200 × 100 and then to 100 × 50. This step
  // takes just the quarter that the step before has filled.
  canvas.drawImage(canvas.canvas, 0, 0, 200, 100, 0, 0, 100, 50);
  return canvas.getImageData(0, 0, 100, 50).data;
}

/**
 * The second gradient has no stops of its own and takes them from the first, while its shape,
 * units, transform and repetition are its own.
 */
const gradients = `<defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="red"/><stop offset="60%" stop-color="#00f" stop-opacity=".5"/></linearGradient>
  <radialGradient id="b" xlink:href="#a" gradientUnits="userSpaceOnUse" cx="30" cy="30" r="20" fx="25" gradientTransform="scale(1 .7)" spreadMethod="reflect"/></defs>`;
/**
 * The first clip joins two shapes, one of them turned, under a transform of its own. The second is
 * measured in shares of the clipped element's box, so for a group it depends on the bounds of all
 * that the group holds.
 */
const clips = `<defs><clipPath id="c" transform="translate(5 0)"><circle cx="40" cy="40" r="25"/><rect x="60" width="30" height="30" transform="rotate(20 60 0)"/></clipPath>
  <clipPath id="d" clipPathUnits="objectBoundingBox"><ellipse cx=".5" cy=".5" rx=".5" ry=".3"/></clipPath></defs>`;

// The number is how many layers shall come out at the top, which may be fewer than the shapes: a
// group that fades or is clipped as a whole counts as one. A reference to a missing element adds
// none, so the last case has five for its five rectangles.
test.each([
  [
    'basic shapes',
    5,
    '<rect x="9" y="9" width="40" height="20" rx="30" fill="orange"/><circle cx="80" cy="30" r="20"/><ellipse cx="130" cy="50" rx="20" ry="40" fill="hsl(200 80% 40%)"/><polygon points="10,50 50,60 20,90"/><line x1="60" y1="60" x2="90" y2="90" stroke="red" stroke-width="5"/>',
  ],
  [
    'every path command',
    1,
    '<path d="m40 20a30 10 30 1 1 15 10s5 10 10 5t5 5 10-5q5 5 10 0c1 2 30 4 50 9h9v30z l-20 10H60V60z" fill-rule="evenodd"/>',
  ],
  [
    'a ground and shapes with shares of the frame',
    3,
    '<rect width="100%" height="100%" fill="#fda"/><g transform="translate(0 10)"><circle cx="25%" cy="50%" r="10%"/></g><line x1="50%" y1="10%" x2="90%" y2="80%" stroke="red" stroke-width="5"/>',
  ],
  [
    'transforms within transforms',
    2,
    '<g transform="translate(80 40) rotate(30)"><rect width="30" height="20" transform="skewX(20) scale(1 1.5)"/><path d="M0 0h30" stroke="red" stroke-width="4" transform="scale(-1.5)"/></g>',
  ],
  [
    'gradients',
    3,
    `${gradients}<rect width="60" height="60" fill="url(#b)"/><rect x="80" y="20" width="60" height="30" fill="url(#a)" fill-opacity=".7"/><path d="M150 10l30 70" stroke="url(#a)" stroke-width="8"/>`,
  ],
  [
    'clips',
    2,
    `${clips}<rect width="100" height="60" clip-path="url(#c)"/><g clip-path="url(#d)"><rect x="110" y="10" width="30" height="70"/><rect x="120" y="30" width="60" height="20" fill="red"/></g>`,
  ],
  [
    'shapes that reach out of the frame, but not out of their clip,',
    2,
    '<clipPath id="e"><rect width="200" height="100"/></clipPath><g clip-path="url(#e)"><rect x="-20" y="-20" width="90" height="70" stroke="red" stroke-width="9"/><circle cx="190" cy="50" r="30"/></g><circle cx="99" cy="99" r="30" stroke="red" stroke-width="9" clip-path="url(#e)"/>',
  ],
  [
    'a group that fades as a whole',
    1,
    '<g opacity=".5"><rect width="60" height="60"/><rect x="30" y="30" width="60" height="60" fill="red"/></g>',
  ],
  [
    'references',
    2,
    '<defs><g id="s"><rect width="20" height="20"/></g></defs><use href="#s" x="10" y="10" fill="red"/><use xlink:href="#s" transform="translate(60 10) scale(2)"/>',
  ],
  [
    'classes and what a drawing program writes beside them',
    2,
    '<style>@import "//a";.a{fill:red}g .b{fill:blue}#c{fill:lime!important}</style><g><rect class="a b" width="50" height="50"/></g><rect id="c" x="60" width="50" height="50" style="fill:red;stroke-dasharray:none;font-size:12px"/>',
  ],
  [
    'shapes with references to what is missing',
    5,
    '<linearGradient id="h" xlink:href="#gone"><stop stop-color="red"/></linearGradient><rect x="5" y="5" width="30" height="30" fill="url(#gone)" stroke="red"/><rect x="40" width="30" height="30" style="fill:url(#gone) lime;stroke:none"/><rect x="80" width="30" height="30" mask="url(#gone)"/><rect x="120" width="30" height="30" filter="url(#gone)"/><rect x="160" width="30" height="30" fill="url(#h)"/><use xlink:href="#gone"/>',
  ],
])('%s become editable layers that look as in the browser', async (_, count, content) => {
  const svg = artwork(content);
  const { layers, compositions } = importSvg(svg, project, { preserveViewport: true });
  // A layer with `svg` holds artwork as one picture, so each layer has to be without it. The
  // comparison with a list of `count` entries checks the number of layers as well.
  expect(layers.map((layer) => Boolean(layer.svg))).toEqual(Array(count).fill(false));
  // Edges may be smoothed differently when the same shape is written in another way, hence the
  // tolerance of less than 20 out of 255.
  expect(await largestDifference(projectToSvg({ ...project, layers, compositions }, 0), svg)).toBeLessThan(20);
});

/** Both use the same names. */
function drawingAddress(color: string): string {
  // The two drawings differ in a single colour. If the ids or classes of one were applied to the
  // other, a circle would get the wrong gradient and the pixels would tell.
  const drawing = artwork(
    `<style>.a{fill:url(#a)}</style><linearGradient id="a"><stop stop-color="${color}"/><stop offset="1" stop-color="#fff"/></linearGradient>
    <circle class="a" cx="25" cy="20" r="10"/><rect id="b" x="30" y="25" width="9" height="9"/><use href="#b" x="-20"/>`,
    'width="60" height="30" viewBox="6 10 48 24"',
  );
  // One address is percent-encoded and the other is base64, so a test with both colours covers
  // both ways to write a picture.
  return color === 'red'
    ? `data:image/svg+xml;charset=utf-8,${encodeURIComponent(drawing)}`
    : `data:image/svg+xml;base64,${btoa(drawing)}`;
}

// Each case has something that editable layers would show differently, or not at all. The circle
// at the edge, for one, reaches to 230 on a canvas of 200, and a free layer would not be cut there
// as the frame of the source cuts it.
test.each([
  ['text', '<text x="10" y="50" font-size="30">Hi <a href="https://example.com">there</a></text>'],
  ['a font in one declaration', '<g style="font:bold 50px monospace"><text x="10" y="70">Hi</text></g>'],
  [
    'a line with arrowheads',
    '<style>.a{marker-end:url(#m)}</style><marker id="m" orient="auto" refX="2" refY="2"><path d="M0 0l4 2-4 2"/></marker><path d="M20 20h90" stroke="red" stroke-width="5" style="marker:none;stroke-linecap:round;marker-start:url(#m)"/><path class="a" d="M20 70h90" stroke="red" stroke-width="5"/>',
  ],
  ['dashes', '<path d="M10 10h90" stroke="red" stroke-width="5" stroke-dasharray="9 4"/>'],
  [
    'what shows within something hidden',
    '<g style="visibility:hidden"><rect width="50" height="50"/><rect width="20" height="20" style="visibility:visible"/></g>',
  ],
  [
    'a stroke that is thinner on one side',
    '<rect x="9" y="9" width="30" height="60" stroke="red" stroke-width="5" transform="scale(3 1)"/>',
  ],
  [
    'what is meant for browsers, of several choices,',
    '<switch><rect width="99" height="99" requiredExtensions="http://example.com/draw"/><rect width="50" height="50" fill="red"/><rect width="150" height="9"/></switch>',
  ],
  [
    'what a style sheet colours by places, beside motion',
    '<style>rect{fill:red}rect:nth-of-type(odd){fill:#fff}@keyframes a{to{opacity:0}}</style><rect width="50" height="50"/><rect x="60" width="50" height="50"/>',
  ],
  [
    'what a style sheet colours with names of its own, beside motion',
    '<style>svg{--a:red}circle{fill:var(--a)}@keyframes a{to{opacity:0}}</style><circle cx="50" cy="50" r="30"/>',
  ],
  ['a shape that the frame cuts', '<circle cx="200" cy="50" r="30"/>'],
  ['a damaged path', '<path d="M10 10h90v50 oops"/>'],
  [
    'a drawing in the drawing',
    '<svg x="50" width="80" height="60" viewBox="10 10 20 20"><rect x="5" y="15" width="15" height="5"/></svg>',
  ],
  [
    'pictures that are SVG themselves, as exported artwork is',
    `<g fill="red"><image x="10" y="10" width="90" height="40" preserveAspectRatio="none" href="${drawingAddress('red')}"/>
    <image width="60" height="60" transform="translate(120 20) rotate(20)" xlink:href="${drawingAddress('blue')}"/></g>`,
  ],
])('%s stays one picture that looks as in the browser', async (_, content) => {
  const svg = artwork(content);
  const { layers, compositions } = importSvg(svg, project, { preserveViewport: true });
  // A layer's position is its centre, so a picture that fills the canvas of 200 × 100 stands at
  // 100,50. The list has one entry, which also rules out further layers beside the picture.
  expect(layers).toMatchObject([{ kind: 'rectangle', x: 100, y: 50, width: 200, height: 100, svg: { width: 200 } }]);
  expect(await largestDifference(projectToSvg({ ...project, layers, compositions }, 0), svg)).toBeLessThan(20);
});

/** The largest difference on any pixel, from 0 to 255. */
async function largestDifference(svg: string, other: string): Promise<number> {
  const [pixels, others] = await Promise.all([svg, other].map(pixelsOf));
  // The largest difference is used rather than an average, so that a small shape in the wrong
  // colour can't vanish among thousands of equal pixels.
  return pixels.reduce((most, value, k) => Math.max(most, Math.abs(value - others[k])), 0);
}

test.each([
  'gradient-ramp',
  'four-color-gradient',
  'mosaic',
  'vignette',
  'scanlines',
  'grid',
  'checkerboard',
  'wave-warp',
  'ripple',
  'emboss',
])('an exported SVG with the effect %s comes in again and looks the same', async (type) => {
  // The layer is wider than high through its scale, so an effect that loses the scale on the way
  // out or back in would look different.
  const layer = createLayer('star', project, { width: 80, height: 80, scaleX: 1.5, effects: [createEffect(type)] });
  const svg = await svgFileText(projectToSvg({ ...project, layers: [layer] }, 0));
  const { layers, compositions } = importSvg(svg, project, { preserveViewport: true });
  // How the layers are built is left open here; what counts is that a second export looks like the
  // first.
  expect(await largestDifference(projectToSvg({ ...project, layers, compositions }, 0), svg)).toBeLessThan(20);
});

test('an exported SVG says colours and pictures as drawing programs read them, and shows what the studio does', async () => {
  // `btoa` throws on a letter beyond Latin-1 such as this one, so the text has to become bytes
  // before it is written as base64. The apostrophe checks that quoting survives as well.
  const text = { tag: 'text', attrs: { y: '20' }, children: ["Я's"] };
  const svg = {
    root: { tag: 'svg', attrs: { xmlns: 'http://www.w3.org/2000/svg' }, children: [text] },
    width: 60,
    height: 30,
  };
  // Together with the background these colours cover hex with three, four and eight digits and the
  // word `transparent`.
  const layers = [
    createLayer('star', project, { fill: '#ff000080', stroke: '#0f08', strokeWidth: 9 }),
    createLayer('ellipse', project, { fill: 'transparent', stroke: '#00f', strokeWidth: 2 }),
    createLayer('rectangle', project, { svg }),
  ];
  const document = projectToSvg({ ...project, background: '#ffff0040', layers }, 0);
  const file = await svgFileText(document);
  // Hex colours with an opacity and links without the `xlink` prefix may not be left in the file.
  // The space before `href` keeps the pattern from matching within `xlink:href`.
  expect(file).not.toMatch(/"#(?:[\da-f]{4}|[\da-f]{8})"|"transparent"| href=/i);
  expect(file).toContain(' xlink:href="data:image/svg+xml;base64,');
  // Colours and links are only written in another way, so no pixel may change at all.
  expect(await largestDifference(file, document)).toBe(0);
});

test('two exported frames of one animation have no id in common', async () => {
  // Both frames share the very same effect, so ids that were made from the effect alone would be
  // equal in both.
  const effects = [createEffect('emboss')];
  const frames = ['#f00', '#0f0'].map((fill) =>
    projectToSvg({ ...project, layers: [createLayer('star', project, { fill, effects })] }, 0),
  );
  const files = await Promise.all(frames.map(svgFileText));
  const [ids, others] = files.map((file) => Array.from(file.matchAll(/ id="([^"]+)/g), ([, id]) => id));
  // Without this check, files that have no ids at all would pass the next one.
  expect(ids).not.toEqual([]);
  expect(ids.filter((id) => others.includes(id))).toEqual([]);
});

test('drawing programs find the photos of an exported SVG in formats and under links that they know, also within artwork', async () => {
  // The first picture is opaque and the second is half transparent. JPEG has no transparency, so
  // the second has to become a PNG.
  const [photo, sticker] = ['#f80', '#f808'].map(webpOf);
  // The links cover the plain name, the prefixed one and both at once. The last case shall still
  // leave one link, as the number of types below shows.
  const links = [
    { href: photo },
    { 'xlink:href': sticker, x: '20' },
    { href: sticker, 'xlink:href': sticker, x: '40' },
  ];
  const children = links.map((link) => ({ tag: 'image', attrs: { width: '20', height: '20', ...link }, children: [] }));
  const root = { tag: 'svg', attrs: { xmlns: 'http://www.w3.org/2000/svg' }, children };
  const layers = [
    createLayer('rectangle', project, { svg: { root, width: 60, height: 20 } }),
    createLayer('rectangle', project, { x: 20, y: 20, image: { source: photo, width: 20, height: 20 } }),
  ];
  const document = projectToSvg({ ...project, layers }, 0);
  const file = await svgFileText(document);
  // Base64 hides the pictures within the artwork from a search of the file, so the drawing is
  // taken out and decoded to be searched on its own.
  const [, drawing] = /svg\+xml;base64,([^"]+)/.exec(file) ?? [];
  const typesIn = (text: string) => text.match(/(?<= xlink:href="data:image\/)\w+/g);
  expect([typesIn(file), typesIn(atob(drawing))]).toEqual([
    ['svg', 'jpeg'],
    ['jpeg', 'png', 'png'],
  ]);
  // JPEG loses a little, so a small difference is allowed here, unlike for colours alone.
  expect(await largestDifference(file, document)).toBeLessThan(8);
});

/**
 * The drawing is made at run time by the browser. The canvas starts out transparent, so a colour
 * with an opacity stays transparent in the picture.
 */
function webpOf(color: string): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 20, height: 20 });
  const context = canvas.getContext('2d');
  if (context) context.fillStyle = color;
  context?.fillRect(0, 0, 20, 20);
  return canvas.toDataURL('image/webp', 0.8);
}

test('a shape without a name takes that of its group, and a clip that is missing cuts nothing', () => {
  const { layers } = importSvg(
    artwork(
      '<g id="Wheel"><g><circle cx="50" cy="50" r="20" clip-path="url(#gone)"/></g></g><rect id="Road" width="9" height="9" style="clip-path:url(#gone)"/>',
    ),
    project,
    { preserveViewport: true },
  );
  // The circle lies two groups deep and the inner group has no id, so the name has to come from
  // further out. The rectangle keeps its own.
  expect(layers).toMatchObject([{ name: 'Wheel' }, { name: 'Road' }]);
  // The missing clip is named once by an attribute and once by a style, and neither may leave a
  // clip behind.
  expect(layers.map(({ kind, clips }) => [kind, clips])).toEqual([
    ['path', undefined],
    ['path', undefined],
  ]);
});

// The shapes together span 9 to 104 across and 9 to 74 down, exactly the first clip, so it can go
// and the group falls apart into its shapes. A stroke of the usual width 1 reaches out to 8.5,
// past the third clip. The round corners hold the shapes just barely, with the corner at 9,9 about
// 29.7 from the centre of a radius of 30, and that clip is still kept.
test.each([
  ['the frame around a drawing leaves its shapes alone', '<rect x="9" y="9" width="95" height="65"/>', '', ['a', 'b']],
  ['one that is turned cuts', '<rect width="200" height="100" transform="rotate(9)"/>', '', ['g']],
  ['one that is too small for a stroke cuts', '<rect x="9" y="9" width="95" height="80"/>', 'stroke="red"', ['g']],
  ['one with round corners cuts', '<rect width="200" height="100" rx="30"/>', '', ['g']],
])('of clips, %s', (_, clip, look, names) => {
  const { layers } = importSvg(
    artwork(
      `<clipPath id="f">${clip}</clipPath><g id="g" clip-path="url(#f)" ${look}><rect id="a" x="9" y="9" width="50" height="50"/><circle id="b" cx="80" cy="50" r="24"/></g>`,
    ),
    { ...project, width: 331, height: 177 },
  );
  // A clip that stays belongs to the one layer of the whole group, while shapes that come in
  // singly have none.
  expect(layers.map(({ name, clips }) => [name, clips?.length ?? 0])).toEqual(
    names.map((name) => [name, name === 'g' ? 1 : 0]),
  );
});

// Each drawing has to give two paths, whether from two shapes, from a shape and a reference to it,
// or from a shape and the ground. The first case uses the prefix `xlink` without declaring it,
// which an XML parser refuses when the text is handed over as it stands.
test.each([
  [
    'copied from a web page, which declares nothing',
    '<svg viewBox="0 0 9 9"><path id="a" d="M0 0h9v9z"/><use xlink:href="#a"/></svg>',
  ],
  [
    'with notes around it',
    `<?xml version="1.0"?><!-- a -->\n${artwork('<path d="M0 0h9v9z"/><path d="M0 0h9v9z"/>')}\n<!-- b -->`,
  ],
  [
    'that declares short names for its addresses',
    `<!DOCTYPE svg PUBLIC "a" "b" [ <!ENTITY ns_svg "http://www.w3.org/2000/svg">\n<!ENTITY ns_ai "http://a.b/?c"> ]>
    <svg xmlns="&ns_svg;" xmlns:i="&ns_ai;"><path d="M0 0h9v9z"/><path d="M0 0h9v9z"/></svg>`,
  ],
  [
    'whose ground is the style of a page',
    artwork('<path d="M0 0h9v9z"/>', 'width="9" height="9" style="background:#fff"'),
  ],
  [
    'with a sign in a namespace',
    artwork('<path d="M0 0h9v9z"/><path d="M0 0h9v9z"/>', 'xmlns:a="http://a.b/?c&amp;d"'),
  ],
])('a drawing %s comes in as shapes', (_, text) => {
  expect(importSvg(text, project).layers).toMatchObject([{ kind: 'path' }, { kind: 'path' }]);
});

test('an embedded picture may be written over several lines', () => {
  const canvas = document.createElement('canvas');
  // The break comes after every twenty characters behind the comma, so the type at the front of
  // the address stays whole.
  const address = canvas.toDataURL().replace(/(?<=,.*).{20}/g, '$&\n ');
  const drawing = artwork(`<image width="80" height="40" href="${address}"/>`);
  // The address has to be stored without the breaks, just as the canvas wrote it.
  expect(JSON.stringify(importSvg(drawing, project).layers)).toContain(canvas.toDataURL());
});

test('artwork is fitted into 85% of the canvas unless it shall keep its size', () => {
  const svg = artwork('<rect width="100" height="50"/>', 'width="10mm" viewBox="0 0 100 50"');
  const canvas = { ...project, width: 512, height: 512 };
  // 85% of 512 is 435.2, and the view box of 100 × 50 makes the height half of that. The rectangle
  // fills the view box, so its layer shows the size of the whole artwork, and the width of 10 mm
  // has no say.
  expect(importSvg(svg, canvas).layers[0]).toMatchObject({
    x: 256,
    y: 256,
    width: expect.closeTo(435.2),
    height: expect.closeTo(217.6),
  });
  // Text comes in as one picture. It keeps its 300 × 150 and lies in the upper left corner, so its
  // centre is at 150,75.
  const kept = importSvg(artwork('<text>a</text>', 'width="300" height="150"'), canvas, { preserveViewport: true });
  expect(kept.layers[0]).toMatchObject({ x: 150, y: 75, width: 300, height: 150 });
});

test('a full project gets one picture in place of two shapes, and then nothing more', () => {
  const full = (count: number) => ({
    ...project,
    layers: Array.from({ length: count }, () => createLayer('star', project)),
  });
  const svg = artwork('<rect width="9" height="9"/><rect width="5" height="5"/>');
  // With 199 layers there is room for one more but not for two, so the shapes come in as a single
  // picture. At 200 even that is refused.
  expect(importSvg(svg, full(199)).layers).toMatchObject([{ name: 'SVG artwork' }]);
  expect(() => importSvg(svg, full(200))).toThrow('The project already contains 200 layers.');
});

/**
 * Twelve groups refer ten times each to the next, so the first would unfold to 10 to the power of
 * 12 copies of the last. The text itself is short and passes the limits on bytes and tags, which
 * leaves the refusal to the count of references.
 */
const unfolding = Array.from(
  { length: 12 },
  (_, k) => `<g id="g${k}">${`<use href="#g${k + 1}"/>`.repeat(10)}</g>`,
).join('');

// Some sizes are chosen to pass one limit and meet the next. 90,000 open groups stay below 100,000
// tags, so the parser refuses them for their missing ends, while 400,000 empty groups fit into 2
// MB but fail the count of tags before they are parsed. The repeated document type has no closing
// bracket, so all of it is taken for the declaration and nothing is left to parse.
test.each([
  ['no SVG', '<html/>', 'Choose a valid SVG file.'],
  ['a cut end', artwork('<rect width="9"').slice(0, -9), 'Choose a valid SVG file.'],
  ['a script', artwork('<script/>'), 'SVG scripts are not allowed.'],
  ['an event', artwork('<g onclick="a"/>'), 'SVG event handlers are not allowed.'],
  ['an outside paint', artwork('<g style="fill:url(//a#b)"/>'), 'External SVG resources are blocked.'],
  [
    'a picture with a script',
    artwork(`<image href="data:image/svg+xml,${encodeURIComponent(artwork('<script/>'))}"/>`),
    'SVG scripts are not allowed.',
  ],
  ['an outside picture', artwork('<image href="https://a/b.png"/>'), 'External or invalid SVG images are blocked.'],
  [
    'a picture with artwork of its own',
    artwork(
      '<filter><feImage href=\'data:image/svg+xml,&lt;svg xmlns="http://www.w3.org/2000/svg" width="9" height="9">&lt;image/>&lt;/svg>\'/></filter>',
    ),
    'External or invalid SVG images are blocked.',
  ],
  [
    'a picture of 3000 px',
    artwork(
      `<image href="data:image/png;base64,${btoa(`\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\x0b\xb8\0\0\0\x09${'\0'.repeat(9)}`)}"/>`,
    ),
    'SVG images can have up to 2048 px a side and 2 MB.',
  ],
  [
    'an entity from elsewhere',
    `<!DOCTYPE svg [<!ENTITY a SYSTEM "b">]>${artwork('')}`,
    'SVG entities and internal document declarations are not allowed.',
  ],
  [
    'a list of attributes',
    `<!DOCTYPE svg [<!ATTLIST svg a CDATA #IMPLIED>]>${artwork('')}`,
    'SVG entities and internal document declarations are not allowed.',
  ],
  [
    'an entity that grows',
    `<!DOCTYPE svg [<!ENTITY a "b"><!ENTITY c "&a;&a;">]>${artwork('&c;')}`,
    'SVG entities and internal document declarations are not allowed.',
  ],
  [
    'a short name over and over',
    `<!DOCTYPE svg [<!ENTITY a "b">]>${artwork('&a;'.repeat(1001))}`,
    'Choose a valid SVG file.',
  ],
  ['more than 2 MB', artwork(' '.repeat(2_000_000)), 'SVG is too large (2 MB maximum).'],
  ['groups without end', artwork('<g>'.repeat(90_000)), 'Choose a valid SVG file.'],
  ['too many elements', artwork('<g/>'.repeat(400_000)), 'SVG nesting or element limit exceeded.'],
  ['references that unfold', artwork(`${unfolding}<g id="g12"/>`), 'SVG reference expansion exceeds safe limits.'],
  ['a document type over and over', '<!DOCTYPE'.repeat(200_000), 'Choose a valid SVG file.'],
])('%s is refused', (_, text, reason) => {
  // A text given to `toThrow` has to occur in the message, so a refusal for another reason fails
  // the test.
  expect(() => importSvg(text, project)).toThrow(reason);
});

// Both texts stay just below the limit of 2,000,000 bytes, so they reach the patterns that read
// transforms and colours. A pattern that tried the whole run again from each character would need
// time that grows with the square of the length.
test.each([
  ['a long name in a transform', `<g transform="${'a'.repeat(1_900_000)}"><rect width="9" height="9"/></g>`],
  ['a long number', `<rect width="9" height="9" fill="rgb(${'1'.repeat(1_900_000)}"/>`],
])('%s is read once, not again for each of its characters, which would outlast the test', (_, content) => {
  // One layer is enough, whether it is a shape or the whole picture; the time limit of the test
  // does the rest.
  expect(importSvg(artwork(content), project).layers).toHaveLength(1);
});
