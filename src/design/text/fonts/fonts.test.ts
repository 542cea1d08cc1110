/*
 * Tests how fonts are named, matched, loaded and reported, from the device's list through the
 * studio's own files to online services. Network and device are played by stubs on the global
 * `fetch` and `window`, and one real font file serves under many names. Most tests build their own
 * manager, catalog or resolver, so that nothing loaded in one shows in another.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { SceneGraph } from '#design/scene';
import { loadDrawingLibrary } from '#platform/drawing';
import { faceReadiness } from '../prepared/faceReadiness';
import { missingFonts } from '../prepared/missingFonts';
import { readTestFont } from '../testing';
import { fallbackSpec } from './fallbacks/fallbackSpec';
import { scriptOfCharacter } from './fallbacks/scripts';
import { namedInstanceAxes } from './files/namedInstanceAxes';
import { UnsupportedFontFormatError } from './files/UnsupportedFontFormatError';
import { fontFidelityReport } from './fontFidelityReport';
import { fontsUsedByNodes } from './fontKeys';
import { createGlyphQueries } from './glyphs/createGlyphQueries';
import { createFontManager } from './manager/createFontManager';
import { matchLocalFace } from './matchLocalFace';
import { coverageDemand, faceDemand } from './resolving/FontDemand';
import { FontResolver } from './resolving/FontResolver';
import { fontManager, fontResolver } from './sharedFonts';
import { WebFontCatalog } from './web/WebFontCatalog';
import { weightFallbackOrder } from './weightFallbackOrder';

const inter = readTestFont('inter/400Regular/Inter_400Regular.ttf');

// A stub left in place would answer the font requests of the tests after it.
afterEach(() => {
  vi.unstubAllGlobals();
});

// The weight 300 tries lighter ones before heavier ones, and 700 the other way round. 450 begins
// at 500, then goes down from 400 before it turns to 600 and above.
test.each([
  [300, [300, 200, 100, 400, 500, 600, 700, 800, 900]],
  [450, [500, 400, 300, 200, 100, 600, 700, 800, 900]],
  [700, [700, 800, 900, 600, 500, 400, 300, 200, 100]],
])('what stands in for the weight %s', (weight, order) => expect(weightFallbackOrder(weight)).toEqual(order));

// The third column is the style that is found. "SemiBold" and "Demi" are both 600, so they match
// by weight and not by spelling. "Bold" gets "Black", although "Condensed ExtraBold" is nearer in
// weight and comes first in the list. A family with nothing but "Inline" still gives that.
test.each([
  ['Inter Variable', 'SemiBold', 'Demi'],
  ['Inter', undefined, 'Regular'],
  ['Inter', 'Bold', 'Black'],
  ['Inter', 'Light Italic', 'Regular'],
  ['Headline', 'Bold', 'Inline'],
  ['Nowhere', 'Regular', undefined],
])('of the fonts of the device, %s %s is or has for the nearest %s', (family, style, found) => {
  const fonts = ['Condensed ExtraBold', 'Black', 'Demi', 'Regular'].map((each) => ({ family: 'Inter', style: each }));
  expect(matchLocalFace([...fonts, { family: 'Headline', style: 'Inline' }], family, style)?.style).toBe(found);
});

// A family may be installed under a name with "Variable" or an optical size added. Without a size
// of its own, or with one that isn't there, "Book" gets the 12pt family, although 72pt is listed
// before it. "Books" shows that a similar beginning isn't enough.
test.each([
  ['Acme', 'Acme Variable'],
  ['Book', 'Book 12pt'],
  ['Book 72pt', 'Book 72pt'],
  ['Book 96pt', 'Book 12pt'],
  ['Books', undefined],
])('%s, as a file names it, is %s on the device', (family, found) => {
  const installed = ['Acme Variable', 'Book 72pt', 'Book 12pt'].map((name) => ({ family: name, style: 'Regular' }));
  expect(matchLocalFace(installed, family)?.family).toBe(found);
});

test('a text in a weight that its installed family lacks stays in that family', async () => {
  const font = { family: 'Single', style: 'Regular', postscriptName: 'Single', blob: async () => new Blob([inter]) };
  vi.stubGlobal('window', { queryLocalFonts: async () => [font] });
  // This is the manager that the whole module shares. What it loads outlasts the test, unlike the
  // stubbed window, so the family has a name that no other test uses.
  await fontManager.requestLocalFontAccess();
  const graph = new SceneGraph();
  const text = graph.createNode('TEXT', graph.getPages()[0].id, {
    text: 'Sale',
    fontFamily: 'Single',
    fontWeight: 700,
  });
  // Must be asked before the demand below, which settles the question.
  expect(faceReadiness(text)).toBe('pending');
  await fontResolver.demand(faceDemand('Single', 'Bold'));
  // The text wants Bold and the family has just Regular. It still counts as ready with nothing
  // missing, and the file is kept under the style it really has.
  expect([faceReadiness(text), missingFonts(text)]).toEqual(['ready', []]);
  expect(fontManager.isStyleLoaded('Single', 'Regular')).toBe(true);
});

// The language decides for a character that several scripts share: 漢 is Japanese with "ja" and
// traditional Chinese without a language. 汉 is simplified whatever the "en" says. The last row
// needs no fallback at all.
test.each([
  ['漢', 'ja', 'cjk-jp'],
  ['漢', null, 'cjk-tc'],
  ['汉', 'en', 'cjk-sc'],
  ['。', 'zh_HK', 'cjk-tc'],
  ['؟', null, 'arabic'],
  ['😀', 'ja', 'emoji'],
  ['é', 'ja', null],
])('the script of %s in the language %s', (character, language, script) => {
  expect(scriptOfCharacter(character, language)).toBe(script);
  // The `'cjk'` is there for the type alone, since a script was found just above. Each script must
  // name at least one family to look for on a Mac.
  if (script)
    expect(fallbackSpec(scriptOfCharacter(character, language) ?? 'cjk', 'Mac').localFamilies).not.toEqual([]);
});

test('what texts ask of fonts', () => {
  const graph = new SceneGraph();
  const page = graph.getPages()[0].id;
  graph.createNode('TEXT', page, { text: 'aب', textCase: 'UPPER' });
  // The characters are those shown, not those typed: the upper case turns "a" into "A". That
  // letter adds no script, so Arabic is the only one.
  expect(fontsUsedByNodes(graph, [page])).toMatchObject({ characters: 'Aب', scripts: ['arabic'] });
});

test('a report tells which fonts others stand in for', () => {
  const graph = new SceneGraph();
  const page = graph.getPages()[0].id;
  // The run makes the "a" bold and leaves the "b" regular, so this one text accounts for two
  // Roboto faces.
  const styleRuns = [{ start: 0, length: 1, style: { fontWeight: 700 } }];
  graph.createNode('TEXT', page, { name: 'Title', text: 'ab', fontFamily: 'Roboto', styleRuns });
  graph.createNode('TEXT', page, { name: 'Note', text: 'c', fontFamily: 'Lato' });
  const manager = createFontManager(new WebFontCatalog());
  // A function, because the report has to be made anew after each font that is loaded.
  const facesOf = () =>
    fontFidelityReport(graph, page, manager).faces.map(({ family, style, status, substituteFamily }) =>
      [family, style, status, substituteFamily].join(' '),
    );
  // With Regular alone, Bold is replaced from within its family, while Lato has nothing to stand
  // in for it until Inter is loaded further down. A line ends in a space when there is no
  // substitute to join.
  manager.markLoaded('Roboto', 'Regular', inter);
  expect(facesOf()).toEqual([
    'Lato Regular unresolved ',
    'Roboto Bold substituted Roboto',
    'Roboto Regular available ',
  ]);
  manager.markLoaded('Inter', 'Regular', inter);
  expect(facesOf()[0]).toBe('Lato Regular substituted Inter');
});

test('letters, lines and sizes of a font; one that can’t be read is as good as none', () => {
  // Three cases: a real font, nine bytes that are no font, and no bytes at all. The last two must
  // look the same to callers, "unknown" rather than "missing".
  const glyphs = createGlyphQueries((family) =>
    family === 'Inter' ? inter : family === 'Broken' ? new Uint8Array(9) : null,
  );
  expect(['a', '中'].map((character) => glyphs.glyphCoverage('Inter', 'Regular', character))).toEqual([
    'has',
    'missing',
  ]);
  expect(['Broken', 'None'].map((family) => glyphs.glyphCoverage(family, 'Regular', 'a'))).toEqual([
    'unknown',
    'unknown',
  ]);
  // Measured downwards in units of the font size, so a positive number lies below the baseline.
  expect(glyphs.decorationMetrics('Inter', 'Regular')?.underlineTop).toBeGreaterThan(0.05);
  expect(namedInstanceAxes(inter, 'Bold')).toBeNull();
  // An accent that has no letter of its own with an x stands over the x, not behind it.
  const [x, accent] = glyphs.glyphRunOutlines('Inter', 'Regular', 'x\u0301', 20) ?? [];
  const [first] = accent.commands;
  // In a run, the accent's `x` is where the letter before it ends, which is just `x.advance` here.
  // The sum is smaller only if the outline itself begins left of its origin. Should the first
  // command not be an "M", the comparison gets `false` and the test fails.
  expect(first.type === 'M' && accent.x + first.x).toBeLessThan(x.advance);
});

test('a font whose letters are pictures has them, but no outlines', () => {
  const pictures = inter.slice();
  // The first "glyf" in the file is the tag in its table directory. Renaming it hides the outlines
  // while the character map stays intact. The Buffer begins at the same byte as `pictures`, so the
  // index fits both.
  const outlines = Buffer.from(pictures.buffer, pictures.byteOffset).indexOf('glyf');
  pictures.set(new TextEncoder().encode('CBDT'), outlines);
  const font = ['Emoji', 'Regular'] as const;
  const glyphs = createGlyphQueries(() => pictures);
  // Coverage asks the character map alone. The three queries below need a glyph from the library
  // and give null when it has none.
  expect(glyphs.glyphCoverage(...font, 'a')).toBe('has');
  expect([
    glyphs.glyphOutlineProvider(...font),
    glyphs.glyphRunOutlines(...font, 'a', 20),
    glyphs.glyphAdvanceWidth(...font, 5, 20),
  ]).toEqual([null, null, null]);
});

test('a font is looked for on the device, then in the studio; providers get it once', async () => {
  const manager = createFontManager(new WebFontCatalog());
  const drawing = await loadDrawingLibrary();
  const provider = drawing.TypefaceFontProvider.Make();
  manager.attachProvider(drawing, provider);
  manager.setBundledFontLocator((file) => `./design-assets/${file}`);
  const fetched = vi.fn(async () => new Response(inter));
  vi.stubGlobal('fetch', fetched);
  // Asked for each style before the studio's files: null means that the host has no such font, and
  // the error means that it has one in a format that can't be used.
  manager.setHostFontLoader(async (family, style) => {
    if (style === 'Bold') throw new UnsupportedFontFormatError(family, style);
    return null;
  });
  const [one, other] = await Promise.all([
    manager.loadFont('Inter', 'SemiBold'),
    manager.loadFont('Inter', 'SemiBold'),
  ]);
  // Both calls ran at the same time and must share one result and one request.
  expect([one === other, fetched.mock.calls]).toEqual([true, [['./design-assets/Inter-SemiBold.ttf']]]);
  // A font that is already there must not raise the generation.
  const generation = manager.generation();
  await manager.loadFont('Inter', 'SemiBold');
  expect([manager.generation(), manager.loadedFontSource('Inter', 'SemiBold')]).toEqual([generation, 'bundled']);
  // `fetch` would answer any address here, so the null for "Light" doesn't come from a failed
  // request. "Int" shows that the beginning of a loaded family's name isn't enough.
  expect([await manager.loadFont('Inter', 'Light'), manager.isLoaded('Int')]).toEqual([null, false]);
  await manager.loadFont('Inter', 'Bold');
  expect(manager.unavailableReason('Inter', 'Bold')).toBe('unsupported-format');
  // The manager has to let go of the provider before `delete` frees it in the drawing library's
  // memory.
  manager.detachProvider(provider);
  provider.delete();
});

test('a page that a server sends in the place of a missing font isn’t taken for one', async () => {
  const manager = createFontManager(new WebFontCatalog());
  // The status is 200, as for a real file, so success of the request alone proves nothing.
  vi.stubGlobal('fetch', async () => new Response('<html>', { headers: { 'Content-Type': 'text/html' } }));
  expect([await manager.loadFont('Inter', 'Regular'), manager.isLoaded('Inter')]).toEqual([null, false]);
});

// The second text of each row repeats the first and adds a character, so the later round asks for
// something new and still must not fetch again.
test.each([
  ['arabic', 'Noto Naskh Arabic', ['ب', 'با']],
  ['emoji', 'Noto Color Emoji', ['👋', '👋🎉']],
] as const)('the studio’s own font for %s stands in, and is read once', async (kind, family, texts) => {
  const manager = createFontManager(new WebFontCatalog());
  const fetched = vi.fn(async () => new Response(inter));
  vi.stubGlobal('fetch', fetched);
  for (const letters of texts) {
    expect((await manager.ensureFallbackPack([kind], letters)).get(kind)).toEqual([family]);
  }
  expect(fetched).toHaveBeenCalledOnce();
});

test('a font that didn’t come while the page was offline comes later', async () => {
  const manager = createFontManager(new WebFontCatalog());
  // Rejects the first request as `fetch` does without a network, and answers those after it.
  const fetched = vi.fn(async () => new Response(inter)).mockRejectedValueOnce(new TypeError('Failed to fetch'));
  vi.stubGlobal('fetch', fetched);
  const findEmoji = async () => (await manager.ensureFallbackPack(['emoji'], '👋')).get('emoji')?.length;
  // The second search starts when the first has ended. It finds a family only if the failure
  // wasn't remembered as final.
  expect([await findEmoji(), await findEmoji()]).toEqual([0, 1]);
});

test('fonts of the device arrive as soon as the user allows it', async () => {
  const manager = createFontManager(new WebFontCatalog());
  const load = vi.fn(async () => (await manager.loadLocalFont('Corporate')) !== null);
  const resolver = new FontResolver(load);
  // The resolver keeps its failures until told otherwise. This link makes it forget them when the
  // manager's list of faces changes.
  manager.onFamilyFacesReset(() => resolver.forgetFailures());
  const demand = faceDemand('Corporate', 'Regular');
  // There is no device list yet, so the demand has to fail first. The window is stubbed only after
  // that.
  expect((await resolver.demand(demand)).state).toBe('exhausted');
  const font = {
    family: 'Corporate',
    fullName: 'Corporate',
    style: 'Regular',
    postscriptName: 'C',
    blob: async () => new Blob([inter]),
  };
  vi.stubGlobal('window', { queryLocalFonts: async () => [font] });
  await manager.requestLocalFontAccess();
  // Access alone makes the demand open again; it takes another demand to load the font.
  expect(resolver.state(demand).state).toBe('idle');
  expect((await resolver.demand(demand)).state).toBe('loaded');
  // Until the faces of the family have been read, a bold one counts as offered. Once they are
  // known to be just Regular, it no longer does.
  expect(manager.offersFace('Corporate', 700, false)).toBe(true);
  await manager.familyFaces('Corporate');
  expect(manager.offersFace('Corporate', 700, false)).toBe(false);
});

test('before anybody asked for the device’s fonts, it is known whether the browser shows them', () => {
  // Taken out of the manager and called on its own, so it must work without `this`. Each call
  // looks at the window anew, as the two different answers show.
  const { localAccessState } = createFontManager(new WebFontCatalog());
  vi.stubGlobal('window', {});
  expect(localAccessState()).toBe('unsupported');
  vi.stubGlobal('window', { queryLocalFonts: async () => [] });
  expect(localAccessState()).toBe('prompt');
});

/** A file with several fonts, as devices have them for Chinese and Japanese. */
function collectionOf(...fonts: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  // The header takes 12 bytes, then 4 for the position of each font: with two fonts, the first
  // begins at byte 20.
  const head = 12 + 4 * fonts.length;
  const bytes = new Uint8Array(fonts.reduce((length, font) => length + font.length, head));
  const view = new DataView(bytes.buffer);
  bytes.set(new TextEncoder().encode('ttcf'));
  view.setUint32(8, fonts.length);
  let start = head;
  for (const [index, font] of fonts.entries()) {
    // The bytes have to be in place before the loop below, which reads and changes them through
    // `view`.
    bytes.set(font, start);
    view.setUint32(12 + 4 * index, start);
    for (let table = 0; table < view.getUint16(start + 4); table++) {
      const offset = start + 12 + 16 * table + 8;
      // Table positions count from the start of the whole file, so each grows by where its font
      // now begins. The records are 16 bytes long after a head of 12 and hold the position at byte
      // 8: for the second table that is `start + 36`.
      view.setUint32(offset, view.getUint32(offset) + start);
    }
    start += font.length;
  }
  return bytes;
}

test('the device’s fonts are taken out of their collections, and variable ones count, too', async () => {
  const arabic = readTestFont('noto-naskh-arabic/400Regular/NotoNaskhArabic_400Regular.ttf');
  const variable = inter.slice();
  // Renames a table so that the file looks like a variable font. The Buffer is a copy used for the
  // search alone.
  variable.set(new TextEncoder().encode('fvar'), Buffer.from(variable).indexOf('GDEF'));
  const collection = collectionOf(inter, arabic);
  // Two names lead to the same collection, so the PostScript name has to decide which font is
  // taken out.
  const files = { 'NotoNaskhArabic-Regular': collection, 'Inter-Regular': collection, Variable: variable };
  const fonts = Object.entries(files).map(([postscriptName, file]) => {
    return { family: postscriptName, style: 'Regular', postscriptName, blob: async () => new Blob([file]) };
  });
  vi.stubGlobal('window', { queryLocalFonts: async () => fonts });
  const manager = createFontManager(new WebFontCatalog());
  await manager.requestLocalFontAccess();
  const glyphs = createGlyphQueries((family, style) => manager.loadedData(family, style));
  const letters = async (family: string) => {
    expect(await manager.loadLocalFont(family)).not.toBeNull();
    return ['ي', 'Ж'].filter((letter) => glyphs.hasGlyph(family, 'Regular', letter));
  };
  // Tells by its letters which font came out: the Arabic one has "ي" and not "Ж", Inter the
  // reverse. A mix-up within the collection would swap the first two results.
  expect(await Promise.all(Object.keys(files).map(letters))).toEqual([['ي'], ['Ж'], ['Ж']]);
  const others = await Promise.all(
    ['Variable', 'Inter-Regular'].map((family) => manager.loadLocalFont(family, 'Bold')),
  );
  // The variable file can serve Bold as well, while the plain Regular can't.
  expect(others.map((file) => file !== null)).toEqual([true, false]);
});

test('a font is looked for once, for all who wait', async () => {
  // Fails for each source but "remote", so the resolver has to work its way there.
  const load = vi.fn(async ({ source }: { source: string }) => source === 'remote');
  const resolver = new FontResolver(load);
  const notices: string[] = [];
  resolver.subscribe((notice) => notices.push(notice));
  const callback = vi.fn();
  const demand = faceDemand(' Inter ', 'Bold');
  const [one, other] = await Promise.all(['a', 'b'].map((id) => resolver.demandForNode(demand, id, callback)));
  // The key ignores case and outer spaces, so " Inter " and "inter" are one demand.
  expect([demand.key, one === other, one.source]).toEqual(['face:inter:bold', true, 'remote']);
  expect(notices).toEqual(['started', 'progressed', 'progressed', 'progressed', 'settled']);
  // One call for both nodes, with their ids together, instead of one for each.
  expect(callback.mock.calls).toEqual([[one, ['a', 'b']]]);
  // Once exhausted, a demand isn't tried again: the counts below still are those of the first
  // round, and the callback isn't called anew.
  resolver.exhaust(demand);
  await resolver.demand(demand, callback);
  expect([resolver.state(demand).state, load.mock.calls.length, callback.mock.calls.length]).toEqual([
    'exhausted',
    4,
    1,
  ]);
  // The letters become sorted code points in hexadecimal, each once: U+0628, U+0627 and U+0628
  // give "627,628". Their order in a text thus doesn't make another demand.
  expect(coverageDemand('arabic', ['ب', 'ا', 'ب']).key).toBe('coverage:arabic:627,628');
});

test('online services are asked through the host, for the letters that are missing, and once', async () => {
  // The first rule offers two formats, of which the TrueType file is expected. The second covers
  // Greek alone and must not be fetched for "ab".
  const sheet = `@font-face { src: url(https://files/latin.woff2) format('woff2'), url(https://files/latin.ttf) format('truetype'); unicode-range: U+0000-00FF; }
    @font-face { src: url(https://files/greek.ttf); unicode-range: U+0370-03FF; }`;
  // Answers by host. The list of families has characters before its JSON that must be skipped, and
  // "700i" stands for an italic of 700.
  const answers: Record<string, string> = {
    'fonts.google.com': `)]}'{"familyMetadataList":[{"family":"Lora","fonts":{"400":{},"700i":{}}}]}`,
    'fonts.googleapis.com': sheet,
    files: 'font',
  };
  const fetched = vi.fn(
    async (address: string) =>
      new Response(answers[new URL(address).host] ?? null, { status: new URL(address).host in answers ? 200 : 404 }),
  );
  const catalog = new WebFontCatalog();
  // Without a fetch from the host, the catalog finds nothing.
  expect(await catalog.fetchFont(['Lora'], 'Regular')).toBeNull();
  catalog.setRemoteFetch(fetched);
  expect(await catalog.familyFaces('Lora')).toEqual([
    { weight: 400, italic: false },
    { weight: 700, italic: true },
  ]);
  // "ab" and "ba" are the same letters, so both share one style sheet and one file.
  const found = await Promise.all(['ab', 'ba'].map((letters) => catalog.fetchFont(['Lora'], 'Regular', letters)));
  expect(found.map((font) => [font?.provider, font?.buffers.length])).toEqual([
    ['google', 1],
    ['google', 1],
  ]);
  // The first call, left out here, was for the list of families.
  expect(fetched.mock.calls.map(([address]) => address).slice(1)).toEqual([
    expect.stringContaining('text=ab'),
    'https://files/latin.ttf',
  ]);
  // The family has 700 only as an italic, so an upright Bold isn't found. Asking again must not
  // cause another request.
  expect(await catalog.fetchFont(['Lora'], 'Bold')).toBeNull();
  const { length } = fetched.mock.calls;
  expect(await catalog.fetchFont(['Lora'], 'Bold')).toBeNull();
  expect(fetched.mock.calls.length).toBe(length);
  // With no service enabled, even the Regular that was found before is refused.
  catalog.setEnabled({});
  expect(await catalog.fetchFont(['Lora'], 'Regular')).toBeNull();
});
