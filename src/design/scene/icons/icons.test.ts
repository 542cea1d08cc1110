import { expect, test } from 'vitest';
import { Matrix2D } from '../geometry/Matrix2D';
import { transformVectorNetwork } from '../geometry/vectorNetworks';
import { createRichDocument, solid, stroke, triangle } from '../testing/createRichDocument';
import { layerNamed } from '../testing/layerNamed';
import { iconFingerprint, isIconGlyphEdited } from './iconFingerprint';
import { getIconTint, matchesIconName, setIconRecord, setIconTint } from './iconMetadata';

test('an icon counts as edited when its picture changes, not when its colour or size does', () => {
  const { graph, ids } = createRichDocument();
  const part = layerNamed(graph, ids.icon, 'Shape');
  const icon = graph.getNode(ids.icon) ?? part;
  graph.updateNode(part.id, { fills: [solid(0, 0, 0)], strokes: [stroke(1)], pluginData: setIconTint(part, ['fill']) });
  graph.updateNode(icon.id, {
    pluginData: setIconRecord(icon, { name: 'ph:star', glyph: iconFingerprint(graph, icon) }),
  });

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
    const before = { vectorNetwork: part.vectorNetwork, strokes: part.strokes, opacity: part.opacity };
    graph.updateNode(part.id, change);
    expect(isIconGlyphEdited(graph, icon)).toBe(true);
    graph.updateNode(part.id, before);
    expect(isIconGlyphEdited(graph, icon)).toBe(false);
  }
  expect([getIconTint(part), setIconTint(part, [])]).toEqual([['fill'], []]);
});

test.each([
  ['star', true],
  ['Icon / ph:star', true],
  ['ph:star', false],
])('a layer named %s has the name of its icon: %s', (name, matches) =>
  expect(matchesIconName(name, 'ph:star')).toBe(matches),
);
