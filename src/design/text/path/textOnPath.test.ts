/*
 * Checks how texts are set along a path: where they start, in which order their letters stand, and
 * what becomes of them when the path is pulled. Most tests go through createText, which lays a
 * short text on a path in a 400 by 400 box and stores the glyphs that relayoutTextOnPath returns.
 * Later calls take their anchor from those stored glyphs, so a test that changes a text has to
 * write each result back to the node before the next change.
 */
import { expect, test } from 'vitest';
import { isDeepEqual } from '#basics';
import { type DesignNode, pathCommandsToGeometryBlob, SceneGraph, type TextPath } from '#design/scene';
import { loadDrawingLibrary } from '#platform/drawing';
import { fontManager } from '../fonts/sharedFonts';
import { loadTestFonts } from '../testing';
import { fitTextPathBox } from './fitTextPathBox';
import { measureGlyphAnchors, placeGlyphsOnPath } from './glyphsOnPath';
import { hasBoxesOnPath } from './lettersInLine';
import { pulledGeometry } from './pulledGeometry';
import { relayoutTextOnPath } from './relayoutTextOnPath';
import { textPathBand } from './textPathBand';

// Fonts have to be there before the first test, because lettersInLine returns null while
// fontManager has no text context.
loadTestFonts(await loadDrawingLibrary());

const noTangent = { x: 0, y: 0 };
/** From left to right, and back to the start where it is closed. */
function path(...points: [number, number][]): TextPath {
  // Each segment joins a point to the one after it, so n points give n - 1 segments. A closed path
  // repeats its first point at the end as a vertex of its own: a square has five vertices and four
  // segments.
  const segments = points
    .slice(1)
    .map((_, k) => ({ start: k, end: k + 1, tangentStart: noTangent, tangentEnd: noTangent }));
  return {
    network: { vertices: points.map(([x, y]) => ({ x, y })), segments, regions: [] },
    normalizedSize: { x: 1, y: 1 },
    tValue: 0.25,
  };
}
const box = { x: 0, y: 0, width: 400, height: 400 };
const line = path([0, 0], [1, 0]);

function createText(textPathData: TextPath): DesignNode {
  const graph = new SceneGraph();
  const text = graph.createNode('TEXT', graph.getPages()[0].id, {
    text: 'abc',
    fontSize: 20,
    textPathData,
    textPathBox: box,
  });
  // The size is the same as before, but naming the field is enough to count as a touch, and so the
  // first glyphs are made.
  graph.updateNode(text.id, relayoutTextOnPath(text, { fontSize: 20 }));
  return text;
}

function setOnLine(text: string) {
  // The node gets the text too, though its glyphs are still those of "abc"; these give the anchor
  // for the new letters.
  return relayoutTextOnPath(Object.assign(createText(line), { text }), { text }).derivedTextGlyphs ?? [];
}

test('a new text starts where its path says, and stays there whatever becomes of it', () => {
  const text = createText(line);
  const graph = new SceneGraph();
  graph.registerNode(text, null);
  const change = (changes: Partial<DesignNode>) => {
    // The relayout is worked out before updateNode runs, so it sees the old node and the changes
    // side by side.
    graph.updateNode(text.id, { ...changes, ...relayoutTextOnPath(text, changes) });
    return text.derivedTextGlyphs?.map(({ x, y }) => [Math.round(x), Math.round(y)]);
  };
  // The line is 400 wide and tValue is 0.25, so the first letter stands at x = 100.
  expect(change({ text: 'abcd' })?.[0]).toEqual([100, 0]);
  expect(change({ fontSize: 40 })?.length).toBe(4);
  // Without the font no new glyphs can be made, and the four old ones are handed back.
  expect(change({ fontFamily: 'Unknown' })?.length).toBe(4);
  // A blank text gets null for its glyphs, which the optional chaining in change turns into
  // undefined.
  expect(change({ fontFamily: 'Inter', text: ' ' })).toBeUndefined();
  // No glyphs are left to take an anchor from, so the text starts at its tValue again.
  expect(change({ text: 'x' })).toEqual([[100, 0]]);
  expect(text.textPathData).toEqual(line);
});

test.each([
  ['شاي', 'ياش'],
  ['Чай شاي 12', 'Чай 12 ياش'],
  ['شاي 12 Чай', 'Чай 12 ياش'],
  ['شاي 12 شاي', 'ياش 12 ياش'],
])('the letters of %s stand as in a straight line, those that their font lacks in another one', (text, shown) => {
  fontManager.setArabicFallbackFamily('Noto Naskh Arabic');
  const glyphs = setOnLine(text);
  // Glyphs come from left to right, so Arabic words read backwards here. A glyph without
  // firstCharacter would add nothing to the string and so fail the comparison.
  expect(glyphs.map(({ firstCharacter = -1 }) => text[firstCharacter]).join('')).toBe(shown);
  expect(glyphs.map(({ x }) => x)).toEqual(glyphs.map(({ x }) => x).toSorted((a, b) => a - b));
  expect(glyphs.filter(({ rotation }) => rotation)).toEqual([]);
  // No font has this code point, so its outline is the box that the font shows for letters it
  // lacks.
  const [box] = setOnLine('\u{10FFFF}');
  expect(glyphs.filter(({ commandsBlob }) => isDeepEqual(commandsBlob, box.commandsBlob))).toEqual([]);
});

test('an emoji leaves its place on the path free, where it is drawn, and an accent stands on its letter', () => {
  // Indexes count UTF-16 units: the first emoji takes 1 and 2, the accent at 4 joins the "e" at 3,
  // and the joined emoji runs from 5 to 9, which leaves 10 for "b".
  expect(setOnLine('a😀e\u0301👩‍🚀b').map(({ firstCharacter }) => firstCharacter)).toEqual([0, 1, 3, 5, 10]);
  const [letter, emoji, next] = setOnLine('a😀b');
  // A lone close command keeps the outline from being empty, yet draws nothing.
  expect(emoji.commandsBlob).toEqual(pathCommandsToGeometryBlob([{ type: 'Z' }]));
  expect(next.x - emoji.x).toBeGreaterThan(next.x - letter.x - 15);
  // As texts were saved before.
  const [{ commandsBlob }] = setOnLine('\u{10FFFF}');
  const saved = Object.assign(createText(line), { text: 'a😀b', derivedTextGlyphs: [letter, emoji, next] });
  expect(hasBoxesOnPath(saved)).toBe(false);
  expect(hasBoxesOnPath({ ...saved, derivedTextGlyphs: [letter, { ...emoji, commandsBlob }, next] })).toBe(true);
});

test('letters keep their distances when the path is stretched', () => {
  const { derivedTextGlyphs } = createText(path([0, 0], [1, 0], [1, 1]));
  // Lifts the letters 5 off the path, to see whether that distance survives the stretching.
  const glyphs = (derivedTextGlyphs ?? []).map((glyph) => ({ ...glyph, y: glyph.y - 5 }));
  const textPath = path([0, 0], [1, 0], [1, 1]);
  const anchors = measureGlyphAnchors(glyphs, textPath, box);
  const placed = anchors && placeGlyphsOnPath(glyphs, textPath, anchors, { ...box, width: 800, height: 800 });
  // The first letter keeps its share of the path, so its x doubles with the box. The offset of -5
  // and the distance to the third letter are not scaled.
  expect(placed?.[0].x).toBeCloseTo(2 * glyphs[0].x);
  expect(placed?.map(({ y }) => y)).toEqual(glyphs.map(() => -5));
  expect((placed?.[2].x ?? 0) - (placed?.[0].x ?? 0)).toBeCloseTo(glyphs[2].x - glyphs[0].x);
});

test('a text that goes nearly all the way round stays in one piece when it is pulled', () => {
  const square = path([0, 0], [1, 0], [1, 1], [0, 1], [0, 0]);
  // These 120 letters go round a square with a perimeter of 1600. Pulling it to 800 doubles the
  // path but not the text.
  const text = Object.assign(createText(square), { text: 'abcd'.repeat(30), width: 400, height: 400 });
  Object.assign(text, relayoutTextOnPath(text, { text: text.text }));
  const widestGap = (glyphs: DesignNode['derivedTextGlyphs'] = []) =>
    Math.max(
      ...(glyphs ?? []).slice(1).map(({ x, y }, k) => Math.hypot(x - (glyphs?.[k].x ?? 0), y - (glyphs?.[k].y ?? 0))),
    );
  const pulled = pulledGeometry(text, text, { width: 800, height: 800 });
  expect(pulled.textPathBox).toEqual({ ...box, width: 800, height: 800 });
  expect(widestGap(pulled.derivedTextGlyphs)).toBeCloseTo(widestGap(text.derivedTextGlyphs));
});

test('the path is found under the letters, and the ribbon around them', () => {
  const square = path([0, 0], [1, 0], [1, 1], [0, 1], [0, 0]);
  const corners = [-40, 440].flatMap((x) => [-40, 440].map((y) => ({ x, y })));
  const glyphs = corners.map((corner) => ({ ...corner, fontSize: 20, commandsBlob: new Uint8Array() }));
  const fit = fitTextPathBox(square, box, glyphs);
  // The letters stand 40 outside the box on both sides, so the fitted one runs from -40 to 440,
  // which is 480 wide.
  expect([fit?.x, fit?.width].map((length) => Math.round(length ?? 0))).toEqual([-40, 480]);
  expect(fitTextPathBox(square, box, [])).toEqual(box);
  const band = textPathBand(line, box, createText(line).derivedTextGlyphs ?? []);
  // 49 samples, each with an outer and an inner point of two numbers, make 196.
  expect(band?.length).toBe(196);
  // Odd places hold y. The upper edge lies 0.72 of the font size of 20 above the line, at -14.4.
  expect(Math.min(...(band ?? []).filter((_, k) => k % 2))).toBeCloseTo(-14.4);
});
