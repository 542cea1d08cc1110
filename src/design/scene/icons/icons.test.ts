/*
 * Checks which changes alter an icon's fingerprint and which leave it alone, and how a layer's
 * name is compared with its icon's. The icon's record keeps the fingerprint taken at the start,
 * and later ones are held against it.
 */
import { expect, test } from 'vitest';
import { Matrix2D } from '#basics';
import { transformVectorNetwork } from '../geometry/vectorNetworks';
import { createRichDocument, solid, stroke, triangle } from '../testing/createRichDocument';
import { layerNamed } from '../testing/layerNamed';
import { iconFingerprint, isIconGlyphEdited } from './iconFingerprint';
import { getIconTint, matchesIconName, setIconRecord, setIconTint } from './iconMetadata';

test('an icon counts as edited when its picture changes, not when its colour or size does', () => {
  const { graph, ids } = createRichDocument();
  const part = layerNamed(graph, ids.icon, 'Shape');
  const icon = graph.getNode(ids.icon) ?? part;
  // Only the fill takes the icon's colour, so a new fill colour is no edit while a new stroke
  // colour is one.
  graph.updateNode(part.id, { fills: [solid(0, 0, 0)], strokes: [stroke(1)], pluginData: setIconTint(part, ['fill']) });
  // Comes after the part is finished, since the fingerprint covers its paints and shape.
  graph.updateNode(icon.id, {
    pluginData: setIconRecord(icon, { name: 'ph:star', glyph: iconFingerprint(graph, icon) }),
  });

  // Stretched unevenly, yet the same once each side is scaled to 1.
  const larger = transformVectorNetwork(Matrix2D.scaled(3, 2), triangle);
  graph.updateNode(part.id, {
    fills: [solid(1, 0, 0)],
    strokes: [{ ...stroke(2), blendMode: 'NORMAL' }],
    vectorNetwork: larger,
  });
  expect(isIconGlyphEdited(graph, icon)).toBe(false);
  const [first, ...rest] = larger.vertices;
  for (const change of [
    { vectorNetwork: { ...larger, vertices: [{ ...first, y: 5 }, ...rest] } },
    { strokes: [{ ...stroke(2), ...solid(1, 0, 0) }] },
    { opacity: 0.5 },
  ]) {
    // Taken anew and put back in each round, so that every change is judged alone.
    const before = { vectorNetwork: part.vectorNetwork, strokes: part.strokes, opacity: part.opacity };
    graph.updateNode(part.id, change);
    expect(isIconGlyphEdited(graph, icon)).toBe(true);
    graph.updateNode(part.id, before);
    expect(isIconGlyphEdited(graph, icon)).toBe(false);
  }
  expect([getIconTint(part), setIconTint(part, [])]).toEqual([['fill'], []]);
});

test('an icon that a file gave back is the same picture', () => {
  const { graph, ids } = createRichDocument();
  const part = layerNamed(graph, ids.icon, 'Shape');
  const icon = graph.getNode(ids.icon) ?? part;
  const corners = [0, 24].map((side) => ({ x: side, y: side }));
  // The first y is -23.94, and -23.94 / 24 is -0.9975, halfway between two thousandths. There the
  // small error of a 32-bit number can tip the rounding, unless both outlines are brought to 32
  // bits first.
  const tangents = Array.from({ length: 100 }, (_, k) => ({ x: -k / 100, y: (k - 2394) / 100 }));
  const write = (round: (value: number) => number) => {
    const segments = tangents.map(({ x, y }) => {
      const tangent = { x: round(x), y: round(y) };
      return { start: 0, end: 1, tangentStart: tangent, tangentEnd: tangent };
    });
    graph.updateNode(part.id, { vectorNetwork: { vertices: corners, segments, regions: [] } });
    return iconFingerprint(graph, icon);
  };
  expect(write(Math.fround)).toBe(write((value) => value));
});

test.each([
  ['star', true],
  ['Icon / ph:star', true],
  ['ph:star', false],
])('a layer named %s has the name of its icon: %s', (name, matches) =>
  expect(matchesIconName(name, 'ph:star')).toBe(matches),
);
