/*
 * Follows icons from the service's answer to nodes in a design. The first tests put `IconCache`
 * and `IconifyClient` in front of a made-up service and check both what comes back and which
 * addresses were asked, since batching, sharing and repeating show only there. The last one takes
 * a single frame through recolouring, resizing, replacing and editing; its steps build on each
 * other, so their order matters.
 */
import { expect, test } from 'vitest';
import { isIconGlyphEdited, SceneGraph } from '#design/scene';
import { nodesToJSXCode } from '../code/jsx/nodesToJSX';
import { IconCache } from './IconCache';
import { IconifyClient } from './IconifyClient';
import {
  clearIconIdentity,
  createIconFrame,
  fitIconChildren,
  getIconColor,
  recolorIcon,
  replaceIconGlyph,
} from './iconFrames';

/**
 * One path takes the icon's colour and the other has its own red, so a test can tell which of them
 * a recolouring reaches.
 */
const heart =
  '<path fill="currentColor" d="M4 4h16v16z"/><path fill="none" stroke="#f00" stroke-width="2" d="M1 1h9"/>';
/**
 * `wide` gives a width but no height, and its path names no fill; `love` has only a parent, from
 * which its picture must come.
 */
const collection = {
  icons: { heart: { body: heart }, wide: { body: '<path d="M0 0h48v24z"/>', width: 48 } },
  aliases: { love: { parent: 'heart' } },
};

/** A cache in front of a service that knows these answers by path, and the addresses that it asked. */
function createService(answers: Record<string, unknown>) {
  // The list is handed out itself, so a test sees requests that are made after this function has
  // returned.
  const asked: string[] = [];
  const request = async (address: string | URL | Request) => {
    const { pathname, search } = new URL(`${address}`);
    // Addresses are noted decoded, with commas between the names, while answers are looked up by
    // the path as it was encoded.
    asked.push(decodeURIComponent(pathname + search));
    // Looked up at the time of the request, so a test can change an answer between two calls.
    const answer = answers[pathname];
    return typeof answer === 'number' ? new Response('', { status: answer }) : Response.json(answer);
  };
  return { asked, cache: new IconCache(new IconifyClient(request, 'https://icons.test')) };
}

const black = { r: 0, g: 0, b: 0, a: 1 };
const blue = { r: 0, g: 0, b: 1, a: 1 };

test('icons are asked for once, 100 at a time, by all who want them at the moment', async () => {
  const { asked, cache } = createService({ '/mdi.json': collection });
  const many = Array.from({ length: 249 }, (_, k) => `mdi:icon-${k}`);
  const [icons, previews] = await Promise.all([
    cache.icons(['mdi:love', ...many], 48),
    cache.previews(['mdi:love', 'mdi:wide']),
  ]);
  // `mdi:love` and the 249 others make 250 names, asked for as 100, 100 and 50. The previews share
  // the pending `mdi:love`, which leaves `mdi:wide` alone in the fourth request.
  expect(asked.map((address) => address.split(',').length)).toEqual([100, 100, 50, 1]);
  // Names that the answer lacks are left out of the map and don't make the call fail.
  expect([...icons.keys()]).toEqual(['mdi:love']);
  // An alias keeps its own name. At size 48 the heart's stroke width of 2 becomes 4.
  expect(icons.get('mdi:love')).toMatchObject({
    prefix: 'mdi',
    name: 'love',
    width: 48,
    paths: [{ fill: 'currentColor' }, { strokeWidth: 4 }],
  });
  expect(previews.get('mdi:wide')).toContain('viewBox="0 0 48 24"><path');
  // Every plain object inherits a `constructor`, so a lookup that doesn't ask for own keys would
  // take it for an icon.
  await cache.icons(['mdi:constructor'], 24);
  expect(await cache.icons(['mdi:constructor', 'mdi:icon-1'], 24)).toEqual(new Map());
  // The fifth request was for `mdi:constructor`; asking again for names known to be missing adds
  // none.
  expect(asked).toHaveLength(5);
});

test.each(['heart', ':heart', 'mdi:'])('%s is no icon, and nobody is asked', async (name) => {
  const { asked, cache } = createService({});
  // `mdi:a` is a proper name, but one bad name beside it refuses the whole call before a request
  // goes out.
  await expect(cache.icons(['mdi:a', name], 24)).rejects.toThrow(
    `Invalid icon name "${name}". Use prefix:name format (e.g. lucide:heart, mdi:home)`,
  );
  expect(asked).toEqual([]);
});

test('a prefix stays within its part of the address, and a failed request is made again', async () => {
  // Without the encoded slashes, `..` would be resolved as a step up in the address.
  const answers: Record<string, unknown> = { '/a%2F..%2Fb.json': 503, '/collections': 500 };
  const { asked, cache } = createService(answers);
  for (const _ of [1, 2])
    await expect(cache.icons(['a/../b:c'], 24)).rejects.toThrow('Iconify API error: 503 for prefix "a/../b"');
  // Two calls make two requests, so the failure wasn't kept as an answer.
  expect(asked).toHaveLength(2);
  await expect(cache.collections()).rejects.toThrow('Iconify API error: 500 for /collections');
  answers['/collections'] = {
    mdi: { name: 'Material', total: 2, license: { title: 'MIT' } },
    old: { name: 'Old', total: 1, hidden: true },
  };
  // The hidden set is left out, and fields that the answer lacks become null or false.
  expect(await cache.collections()).toEqual([
    { prefix: 'mdi', name: 'Material', total: 2, category: null, license: 'MIT', multicolor: false },
  ]);
});

test('lists and searches of strange answers say what is wrong', async () => {
  const icons = ['a:1', 'a:2', 'a:3', 'a:4', 'a:5', 'a:6'];
  const lists = { uncategorized: ['x', 'y'], categories: { Shapes: ['y', 'z'] }, hidden: ['h'] };
  const { cache } = createService({ '/collection': lists, '/collections': [1], '/search': { icons, total: 6 } });
  // `y` stands in two lists and comes once; the hidden `h` doesn't come.
  expect(await cache.browse('mdi')).toEqual(['mdi:x', 'mdi:y', 'mdi:z']);
  await expect(cache.collections()).rejects.toThrow('Iconify API returned an unexpected set list');
  // Without a limit five icons come back, while the total still says 6.
  expect(await cache.search('a')).toEqual({ icons: icons.slice(0, 5), total: 6, collections: {} });
  expect((await cache.search('a', { limit: 6 })).icons).toHaveLength(6);
});

test('an icon stays one while it is coloured and resized, until somebody changes its picture', async () => {
  const { cache } = createService({ '/mdi.json': collection });
  const icons = await cache.icons(['mdi:heart', 'mdi:wide'], 24);
  const [first, second] = ['mdi:heart', 'mdi:wide'].map((name) => icons.get(name));
  if (!first || !second) throw new Error('An icon is missing');
  const graph = new SceneGraph();
  const { id } = createIconFrame(graph, graph.getPages()[0].id, first, { size: 24, color: black });
  // Fetches the node anew at each call, so later checks see the updates; the page stands in only
  // to satisfy the type.
  const frame = () => graph.getNode(id) ?? graph.getPages()[0];
  const edited = () => isIconGlyphEdited(graph, frame());
  expect(nodesToJSXCode([id], graph)).toBe('<Icon name="mdi:heart" size={24} />');

  recolorIcon(graph, id, blue);
  // Only the part with a tint turns blue; the second keeps its red stroke, and the picture doesn't
  // count as edited.
  expect([getIconColor(graph, frame()), graph.getChildren(id)[1].strokes[0].color, edited()]).toEqual([
    blue,
    { ...black, r: 1 },
    false,
  ]);
  graph.updateNode(id, { width: 96, height: 48 });
  // The parts were drawn for 24, so that is the size from which they are stretched to 96 by 48.
  fitIconChildren(graph, id, 24);
  expect([graph.getChildren(id)[0], edited()]).toMatchObject([{ width: 96, height: 48 }, false]);

  replaceIconGlyph(graph, id, second, black);
  // The frame still had the old icon's name, so it takes the new one. Blue is read from the old
  // parts before they go, and the black default isn't needed.
  expect([frame(), graph.getChildren(id)[0], edited()]).toMatchObject([
    { name: 'wide', width: 96 },
    { width: 96, fills: [{ color: blue }] },
    false,
  ]);
  const [part] = graph.getChildren(id);
  const network = part.vectorNetwork ?? { vertices: [], segments: [], regions: [] };
  // Moving the first vertex alone is enough to make it a changed picture, which is then written as
  // a frame with a vector.
  graph.updateNode(part.id, {
    vectorNetwork: { ...network, vertices: network.vertices.map((vertex, k) => (k ? vertex : { ...vertex, y: 9 })) },
  });
  expect([edited(), nodesToJSXCode([id], graph)]).toEqual([true, expect.stringMatching(/^<Frame .*\n {2}<Vector /)]);
  clearIconIdentity(graph, id);
  // Both the frame's record and the part's tint are gone.
  expect([frame().pluginData, graph.getChildren(id)[0].pluginData]).toEqual([[], []]);
});
