/*
 * Builds a scene document in memory for tests: nested layers, a component set with two variants,
 * instances of one of them, and variables bound to layers. Layers are made parents first, because
 * each call takes an id that an earlier call returned. The icon therefore precedes the variants
 * that refer to it, and variables are bound once their layers exist. The caller gets the graph
 * together with the ids, and can build matching paints and strokes with the exported helpers.
 */
import type { ComponentPropertyReference } from '../components/ComponentProperty';
import { SceneGraph } from '../document/SceneGraph';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import type { Paint } from '../paints/Paint';
import type { Stroke } from '../paints/Stroke';
import { packPath } from './packedPaths';

/** A little document with layers of every kind, and the ids of those that tests name. */
export function createRichDocument() {
  // The counter belongs to one call, so each document numbers its ids from 1:1 again and tests
  // don't depend on what ran before.
  let count = 0;
  const graph = new SceneGraph(() => `1:${++count}`);
  const pageId = graph.getPages()[0].id;
  const add = (...args: Parameters<SceneGraph['createNode']>) => graph.createNode(...args).id;

  const list = add('FRAME', pageId, {
    name: 'List',
    x: 100,
    y: 50,
    width: 200,
    height: 300,
    fills: [solid(1, 1, 1), solid(0.5, 0, 0)],
    fillStyleId: 'style',
    layoutMode: 'VERTICAL',
    itemSpacing: 8,
    clipsContent: true,
    layoutGrids: [{ pattern: 'GRID', sectionSize: 10, color: { r: 1, g: 0, b: 0, a: 0.1 } }],
  });
  // The style run covers "Hello" (0 to 5); the break and "world" follow the node. Only the first
  // of the two lines has a paragraph entry.
  const title = add('TEXT', list, {
    name: 'Title',
    text: 'Hello\nworld',
    width: 120,
    height: 40,
    textStyleId: 'text style',
    textPicture: new Uint8Array([1, 2]),
    derivedLayout: { width: 120, height: 40 },
    styleRuns: [{ start: 0, length: 5, style: { fontWeight: 700, fills: [solid(0, 0, 1)] } }],
    textParagraphs: [{ listType: 'ORDERED', indentation: 1 }],
  });
  const row = add('RECTANGLE', list, { name: 'Row', y: 48, width: 200, height: 30, fills: [solid(0, 1, 0)] });

  const group = add('GROUP', pageId, { name: 'Group', x: 400, y: 100, width: 100, height: 100, rotation: 30 });
  const star = add('STAR', group, { name: 'Star', width: 60, height: 60, fills: [solid(1, 1, 0)], flipX: true });
  // The packed path takes 28 bytes: three commands of 1 + 2 × 4 bytes and a last one without
  // coordinates.
  const vector = add('VECTOR', group, {
    name: 'Vector',
    x: 20,
    y: 20,
    width: 40,
    height: 40,
    vectorNetwork: triangle,
    fillGeometry: [{ windingRule: 'NONZERO', commandsBlob: packPath([1, 0, 0], [2, 40, 0], [2, 0, 40], [0]) }],
    strokes: [stroke(2)],
  });
  const line = add('LINE', pageId, {
    name: 'Line',
    x: 10,
    y: 500,
    width: 100,
    height: 0,
    strokes: [stroke(1)],
    rotation: 45,
  });
  const section = add('SECTION', pageId, { name: 'Section', x: 600, width: 400, height: 400, fills: [solid(1, 1, 1)] });
  // The two shapes overlap between 20 and 30 on both axes, and together they fill the box of 50 by
  // 50.
  const union = add('BOOLEAN_OPERATION', section, { name: 'Union', width: 50, height: 50, booleanOperation: 'UNION' });
  add('ELLIPSE', union, { width: 30, height: 30, arcData: { startingAngle: 0, endingAngle: 3, innerRadius: 0.5 } });
  add('POLYGON', union, { x: 20, y: 20, width: 30, height: 30, effects: [shadow] });

  const icon = add('COMPONENT', section, { name: 'Icon', y: 300, width: 20, height: 20 });
  const shape = add('VECTOR', icon, { name: 'Shape', width: 20, height: 20, vectorNetwork: triangle });
  const variants = add('COMPONENT_SET', section, { name: 'Button', y: 100, width: 300, height: 100 });
  // `k` sets the variants apart: Plain has x 0 and weight 400, Bold x 150 and weight 700. The ids
  // for label, icon and its visibility are the same in both, but each variant has a slot id of its
  // own.
  const [plain, bold] = ['Plain', 'Bold'].map((name, k) => {
    const variant = add('COMPONENT', variants, {
      name: `Style=${name}`,
      x: 150 * k,
      fills: [solid(k, k, 1)],
      componentPropertyValues: { Style: name },
      componentPropertyDefinitions: [
        { id: `slot ${name}`, name: 'Content', type: 'SLOT', defaultValue: '' },
        { id: 'label', name: 'Label', type: 'TEXT', defaultValue: 'OK' },
        { id: 'has icon', name: 'Has icon', type: 'BOOLEAN', defaultValue: 'true' },
        { id: 'icon', name: 'Icon', type: 'INSTANCE_SWAP', defaultValue: icon },
      ],
    });
    // The id must be that of a definition above, or the layer refers to a property that its
    // variant doesn't have.
    const reference = (propertyId: string, field: ComponentPropertyReference['field']) => ({ propertyId, field });
    add('TEXT', variant, {
      name: 'Label',
      text: 'OK',
      fontWeight: 400 + 300 * k,
      componentPropertyReferences: [reference('label', 'TEXT')],
    });
    graph.createInstance(icon, variant, {
      x: 70,
      y: 10,
      componentPropertyReferences: [reference('has icon', 'VISIBLE'), reference('icon', 'INSTANCE_SWAP')],
    });
    const slot = add('FRAME', variant, {
      name: 'Slot',
      y: 50,
      componentPropertyReferences: [reference(`slot ${name}`, 'SLOT_CONTENT')],
    });
    add('RECTANGLE', slot, { name: 'Filler' });
    return variant;
  });
  // Both instances follow Plain, one in a vertical layout and one in a rotated group. The fallback
  // keeps the id a string where no instance is made.
  const button = graph.createInstance(plain, list, { x: 5 })?.id ?? '';
  const other = graph.createInstance(plain, group)?.id ?? '';

  const theme = graph.createCollection('Theme').id;
  const dark = graph.createMode(theme, 'Dark') ?? '';
  const variable = (...args: Parameters<SceneGraph['createVariable']>) => graph.createVariable(...args).id;
  const ink = variable('Ink', 'COLOR', theme, { r: 0, g: 0, b: 1, a: 0.5 });
  const gap = variable('Gap', 'FLOAT', theme, 12);
  // Holds no number itself: it leads to `gap`, which must exist first, and so to 12.
  const wideGap = variable('Wide gap', 'FLOAT', theme, { aliasId: gap });
  const label = variable('Label', 'STRING', theme, 'Hi');
  graph.bindVariable(list, 'itemSpacing', wideGap);
  // The index counts from 0, so this binds the second fill, the dark red one.
  graph.bindVariable(list, 'fills/1/color', ink);
  graph.bindVariable(title, 'text', label);
  // List and Title lie outside this section, so the mode is set on none of the layers around them.
  graph.updateNode(section, { variableModes: { [theme]: dark } });

  const variables = { theme, dark, ink, gap, wideGap, label };
  return {
    graph,
    variables,
    ids: {
      pageId,
      icon,
      shape,
      variants,
      plain,
      bold,
      button,
      other,
      list,
      title,
      row,
      group,
      star,
      vector,
      line,
      section,
      union,
    },
  };
}

export function solid(r: number, g: number, b: number): Paint {
  return { type: 'SOLID', color: { r, g, b, a: 1 }, opacity: 1, visible: true };
}

export function stroke(weight: number, align: Stroke['align'] = 'CENTER'): Stroke {
  return { ...solid(0, 0, 0), weight, align, dashPattern: [4, 2] };
}

/**
 * Read only when a document is built, by which time the module has run to its end. `as const`
 * keeps the type a literal instead of a plain string.
 */
const shadow = {
  type: 'DROP_SHADOW',
  color: { r: 0, g: 0, b: 0, a: 0.5 },
  offset: { x: 10, y: -3 },
  radius: 4,
  spread: 2,
  visible: true,
} as const;

const origin = { x: 0, y: 0 };

/**
 * Segments name vertices by index and the loop names segments, closing 0 → 1 → 2 → 0. Only the
 * middle segment has tangents other than zero. The points span 40 by 40, the size of Vector but
 * twice that of Shape. Both layers are given this same object, so don't change it in place.
 */
export const triangle: VectorNetwork = {
  vertices: [
    { x: 0, y: 0 },
    { x: 40, y: 0, cornerRadius: 5 },
    { x: 0, y: 40 },
  ],
  segments: [
    { start: 0, end: 1, tangentStart: origin, tangentEnd: origin },
    { start: 1, end: 2, tangentStart: { x: 0, y: 10 }, tangentEnd: { x: 10, y: 0 } },
    { start: 2, end: 0, tangentStart: origin, tangentEnd: origin },
  ],
  regions: [{ windingRule: 'NONZERO', loops: [[0, 1, 2]] }],
};
