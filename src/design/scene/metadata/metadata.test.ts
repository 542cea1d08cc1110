/*
 * Checks the entries that the studio keeps in a node's plugin data, from single values up to whole
 * documents. The first tests decode, encode, replace and remove entries without a graph. The later
 * ones build a rich document, change it through the graph and read behaviours and shaders back
 * from its nodes. Several delete a component and look at the one that `restoreLostComponents`
 * brings back for its instances, always in the graph that this returns.
 */
import { expect, test } from 'vitest';
import { z } from 'zod';
import { setInstancePropertyValue } from '../components/componentProperties';
import { markInstanceOverrides } from '../components/markInstanceOverrides';
import { restoreLostComponents } from '../components/restoreLostComponents';
import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import type { Paint } from '../paints/Paint';
import { createRichDocument, solid } from '../testing/createRichDocument';
import { layerNamed } from '../testing/layerNamed';
import {
  componentHasBehaviour,
  getBehaviourOwner,
  getComponentBehaviour,
  getTextPropertyId,
  getVariantProperties,
  remapBehaviourIds,
  setComponentBehaviour,
} from './behaviours';
import {
  ENGINE_PLUGIN_ID,
  hasEngineMetadata,
  readEngineMetadata,
  readEngineMetadataEntries,
  removeEngineMetadata,
  writeEngineMetadata,
} from './engineMetadata';
import type { NodeMetadataKey } from './NodeMetadataKey';
import { isModeAttributeName, NodeMetadataKeys } from './nodeMetadataKeys';
import type { ShaderEntry } from './ShaderEntry';
import { formatSchemaIssues, safeParseSchema } from './schemas';
import {
  createShaderImage,
  findShaderForPaint,
  isShaderFrameCurrent,
  setShaderEntries,
  shaderFrameSize,
  shaderImageType,
  shaderPresetDigest,
} from './shaders';

// Each row below gives what its key takes.
const keys = NodeMetadataKeys as unknown as Record<string, NodeMetadataKey<unknown>>;

/**
 * Without `texts`, which the rows expect to read as an empty record.
 */
const button = { kind: 'button', booleans: {}, numbers: {}, parts: {} };
/**
 * The default lies beyond `max` and is taken all the same; a step of 0 is what makes a range
 * invalid.
 */
const range = { min: 0, max: 10, step: 1, default: 99 };
const reply = { id: 'r', author: 'Ann', text: 'Yes', createdAt: '2' };
/**
 * The rows expect `updatedAt` to read as "1", the time of `createdAt`.
 */
const thread = {
  id: 't',
  pageId: 'p',
  x: 1,
  y: 2,
  author: 'Ann',
  text: 'Hm',
  createdAt: '1',
  updatedAt: '',
  resolved: false,
};
const identity = { libraryId: 'l', assetKey: 'a', revisionId: '1' };

// A null means that the whole entry is refused, as for export settings with one unknown format.
// Lists of libraries and of comments lose just the items that can't be read. Within a comment, a
// wrong `x` becomes 0 and a wrong colour goes, but one bad reply empties all its replies. A scale
// of 5000 is brought down to 1024.
test.each<[string, unknown, unknown]>([
  ['textDirection', 'RTL', 'RTL'],
  ['textDirection', 'rtl', null],
  ['boundVariables', { width: 'v', height: 3 }, { width: 'v' }],
  ['boundVariables', ['v'], null],
  ['exportSettings', [{ scale: 5000, format: 'png' }], [{ scale: 1024, format: 'png' }]],
  [
    'exportSettings',
    [
      { scale: 1, format: 'png' },
      { scale: 1, format: 'gif' },
    ],
    null,
  ],
  ['textPathBox', { x: 0, y: 0, width: 0, height: 1 }, null],
  [
    'librarySource',
    { identity, sourceNodeId: 5, readOnly: 'yes', more: 1 },
    { identity, sourceNodeId: null, readOnly: false },
  ],
  [
    'enabledLibraries',
    [{ libraryId: 'l', revisionId: '1', enabled: true }, { libraryId: 'l' }, { libraryId: 'm', revisionId: '1' }],
    [
      { libraryId: 'l', revisionId: '1', enabled: true },
      { libraryId: 'm', revisionId: '1', enabled: false },
    ],
  ],
  ['comments', [{ ...thread, replies: [reply] }, { id: 't' }], [{ ...thread, updatedAt: '1', replies: [reply] }]],
  [
    'comments',
    [{ ...thread, x: 'a', authorColor: 'red', replies: [reply, {}] }],
    [{ ...thread, updatedAt: '1', x: 0, replies: [] }],
  ],
  [
    'token',
    { unit: 'px', expressions: { a: { css: ' 1px ', resolved: 1 } } },
    { unit: 'px', expressions: { a: { css: '1px', resolved: 1 } } },
  ],
  [
    'okhcl',
    { version: 1, kind: 'fill', index: 0, color: { h: 1, c: 0, l: 1, a: 'x' } },
    { version: 1, kind: 'fill', index: 0, color: { h: 1, c: 0, l: 1 } },
  ],
  ['behaviour', button, { ...button, texts: {} }],
  ['behaviour', { ...button, numbers: { value: range } }, { ...button, texts: {}, numbers: { value: range } }],
  ['behaviour', { ...button, numbers: { value: { ...range, step: 0 } } }, null],
  ['icon', { name: 'ph:arrow-left_2' }, { name: 'ph:arrow-left_2' }],
  ['icon', { name: 'ph:Arrow' }, null],
  ['iconTint', [], null],
  ['shader', { image: 'i', preset: { components: [{ type: 'a', children: [{ type: '' }] }] } }, null],
])('an entry %s of %j reads as %j', (key, stored, value) => {
  // Text entries hold their bare text and others hold JSON, so a row with a string gives the
  // stored text itself.
  const text = typeof stored === 'string' ? stored : JSON.stringify(stored);
  expect(keys[key].decode(text)).toEqual(value);
  // What was read has to survive another round. For a refused entry, the text that is encoded in
  // its place has to be refused too.
  expect(keys[key].decode(keys[key].encode(value ?? ''))).toEqual(value);
});

test('an entry nested without end reads as absent', () => {
  // Each level is valid by itself, so the depth alone makes this fail. Running out of stack has to
  // end in null, not in an exception that would keep a document from opening.
  const components = `${'[{"type":"a","children":'.repeat(50_000)}[]${'}]'.repeat(50_000)}`;
  expect(keys.shader.decode(`{"image":"i","preset":{"components":${components}}}`)).toBeNull();
  expect([keys.shader.decode('{'), keys.shader.decode(undefined)]).toEqual([null, null]);
});

test('entries of others stay as they are and where they are', () => {
  // The same key under another plugin's id, which must not be taken for the studio's own.
  const other = { pluginId: 'other', key: 'textDirection', value: 'LTR' };
  // The studio's id with a key that isn't among the known ones; writing other kinds must not lose
  // it.
  const unknown = { pluginId: ENGINE_PLUGIN_ID, key: 'future', value: '{}' };
  const wrong = { pluginId: ENGINE_PLUGIN_ID, key: 'textDirection', value: 'x' };
  const { textDirection } = NodeMetadataKeys;
  const entries = [wrong, other, unknown];
  // The entry is there but can't be read, so the two answers differ.
  expect([hasEngineMetadata(entries, textDirection), readEngineMetadata(entries, textDirection)]).toEqual([true, null]);
  const written = writeEngineMetadata(entries, textDirection, 'RTL');
  // The unreadable entry is replaced, not kept beside the new one, and the new one moves from the
  // first place to the last.
  expect(written).toEqual([other, unknown, { ...wrong, value: 'RTL' }]);
  expect(readEngineMetadata(written, textDirection)).toBe('RTL');
  expect(readEngineMetadataEntries([wrong, ...written], textDirection)).toEqual(['RTL']);
  expect(writeEngineMetadata(written, textDirection, null)).toEqual([other, unknown]);
  // Removing needs no more than a key's name, so unknown kinds can go as well.
  expect(removeEngineMetadata(written, [textDirection, { key: 'future' }])).toEqual([other]);
});

test('what is wrong with a value is told line by line', () => {
  const parsed = safeParseSchema(z.object({ list: z.array(z.string('No text')) }), { list: ['a', 1] });
  // Places in a list count from 0, so the second item is `list.1`.
  expect([parsed.success, formatSchemaIssues(parsed.issues)]).toEqual([false, '× No text\n  → at list.1']);
  // The schema alone would accept " a", since it trims. The name is refused because the trimmed
  // text differs from it. The long one is a character above the limit of 100.
  expect([' a', 'a b', '1a', '', 'a'.repeat(101), '_a-1'].map(isModeAttributeName)).toEqual([
    false,
    false,
    false,
    false,
    false,
    true,
  ]);
});

test('the variants of a set behave alike, and so do their instances', () => {
  const { graph, ids } = createRichDocument();
  const behaviour = {
    kind: 'switch' as const,
    booleans: { checked: { propertyId: 'a', on: 'On' } },
    texts: { label: { propertyId: 'b' } },
    numbers: {},
    parts: { thumb: 'c' },
    states: { propertyId: 'd', hover: 'Hover' },
  };
  // A set, one of its variants and an instance of that variant.
  const [set, plain, button] = [ids.variants, ids.plain, ids.button].map((id) => nodeOf(graph, id));
  // An instance has no owner of its own; its component has to be found first.
  expect([getBehaviourOwner(graph, plain), getBehaviourOwner(graph, button)]).toEqual([set, null]);
  expect(componentHasBehaviour(graph, button)).toBe(false);
  // Only the set gets the entry, so the instance can learn of it only by way of its variant.
  graph.updateNode(set.id, { pluginData: setComponentBehaviour(set, behaviour) });
  // The variant gives false although its set has a behaviour, since only instances act as
  // controls.
  expect([componentHasBehaviour(graph, button), componentHasBehaviour(graph, plain)]).toEqual([true, false]);
  // `set` was fetched before the update and still shows it, because a node's record stays the same
  // while its fields change.
  expect(getComponentBehaviour(set)).toEqual(behaviour);
  expect(remapBehaviourIds(behaviour, (id) => `${id}2`)).toEqual({
    ...behaviour,
    booleans: { checked: { propertyId: 'a2', on: 'On' } },
    texts: { label: { propertyId: 'b2' } },
    parts: { thumb: 'c2' },
    states: { propertyId: 'd2', hover: 'Hover' },
  });
  expect([getTextPropertyId(behaviour, 'label'), getTextPropertyId(behaviour, 'toString')]).toEqual(['b', undefined]);
  // Each id comes once, where it is first met: the set's own, then those of its variants in their
  // order.
  expect(getVariantProperties(graph, set).map(({ id }) => id)).toEqual([
    'slot Plain',
    'label',
    'has icon',
    'icon',
    'slot Bold',
  ]);
});

test('a shader lasts as long as a paint shows its image', () => {
  const { graph, ids } = createRichDocument();
  const row = nodeOf(graph, ids.row);
  const [waves, noise] = ['waves', 'noise'].map((type) => createShaderImage({ components: [{ type }] }));
  // The row's fills stay as they are: which entries last depends on the paints given here.
  const show = (paints: Paint[], ...entries: ShaderEntry[]) =>
    graph.updateNode(row.id, { pluginData: setShaderEntries(row, paints, entries) });
  show([waves.paint, noise.paint], waves.shader, noise.shader);
  const frame = { width: 100, height: 50, preset: shaderPresetDigest(waves.shader.preset) };
  // The entry has the same image as the one already kept, so it takes its place. The other stays
  // because its paint is still among those given.
  show([waves.paint, noise.paint], { ...waves.shader, frame });
  const drawn = findShaderForPaint(row, waves.paint);
  expect(drawn).toEqual({ ...waves.shader, frame });
  // Sizes are compared in whole pixels: 100.4 rounds to 100 and still fits, 101 doesn't.
  expect(
    [
      { width: 100.4, height: 50 },
      { width: 101, height: 50 },
    ].map((size) => isShaderFrameCurrent({ ...waves.shader, frame }, size)),
  ).toEqual([true, false]);
  // No new entries, and the paint of the waves is gone, so their entry goes with it.
  show([noise.paint, solid(1, 0, 0)]);
  expect([waves, noise].map(({ paint }) => findShaderForPaint(row, paint))).toEqual([null, noise.shader]);
});

test('a component that comes back for several instances looks like the one that changed nothing', () => {
  const { graph, ids } = createRichDocument();
  const changed = layerNamed(graph, ids.button, 'Label');
  graph.updateNode(changed.id, { fills: [solid(1, 0, 0)] });
  // Marks the colour as the instance's own, which tells this instance from the one that changed
  // nothing.
  markInstanceOverrides(graph, changed.id, ['fills']);
  graph.deleteNode(ids.plain);
  const whole = restoreLostComponents(graph);
  const shown = layerNamed(whole, ids.other, 'Label');
  // A layer in an instance points to the layer that it follows, which must have the unchanged fill
  // and not the red one.
  expect(nodeOf(whole, shown.componentId ?? '').fills).toEqual(shown.fills);
});

test('instances of a deleted component share the one that comes back when they differ in their texts alone', () => {
  const { graph, ids } = createRichDocument();
  const label = layerNamed(graph, ids.plain, 'Label');
  // With this the label's width follows from its text, so a different width is no change of its
  // own.
  graph.updateNode(label.id, { textAutoResize: 'WIDTH_AND_HEIGHT' });
  graph.syncInstances(ids.plain);
  const instances = [ids.button, ids.other].map((id) => nodeOf(graph, id));
  for (const [k, { id }] of instances.entries()) {
    const property = { id: 'label', name: 'Label', type: 'TEXT', defaultValue: 'OK' } as const;
    // The texts are "Buy " and "Buy Buy ", and the widths set below are 30 and 60.
    setInstancePropertyValue(graph, id, property, 'Buy '.repeat(k + 1));
    // As wide as its letters.
    graph.updateNode(layerNamed(graph, id, 'Label').id, { width: 30 * (k + 1) });
  }
  graph.deleteNode(ids.plain);
  const whole = restoreLostComponents(graph);
  const [first, second] = instances.map(({ id }) => nodeOf(whole, id).componentId);
  // If the widths counted as differences, each instance would get a component of its own.
  expect(first).toBe(second);
});

test('a component that comes back for its instance shows the same image of a shader', () => {
  const { graph, ids } = createRichDocument();
  const { paint, shader } = createShaderImage({ components: [{ type: 'waves' }] });
  const label = layerNamed(graph, ids.plain, 'Label');
  // The fill and the entry belong together: the shader is found by the image that both name.
  graph.updateNode(label.id, { fills: [paint], pluginData: setShaderEntries(label, [paint], [shader]) });
  graph.syncInstances(ids.plain);
  graph.deleteNode(ids.plain);
  const whole = restoreLostComponents(graph);
  const shown = layerNamed(whole, ids.other, 'Label');
  const followed = nodeOf(whole, shown.componentId ?? '');
  // The layer that came back needs the entry as well as the fill, or its image would no longer
  // lead to a shader.
  expect([shown, followed].map((node) => findShaderForPaint(node, paint))).toEqual([shader, shader]);
  expect(followed.fills).toEqual([paint]);
});

test('a component that comes back for its instance follows the same variables, also where the instance has its own value', () => {
  const { graph, ids, variables } = createRichDocument();
  // Leaves one instance, so that the component can only be rebuilt from the one with its own
  // width.
  graph.deleteNode(ids.other);
  const label = layerNamed(graph, ids.button, 'Label');
  markInstanceOverrides(graph, label.id, ['width']);
  graph.bindVariable(layerNamed(graph, ids.plain, 'Label').id, 'width', variables.gap);
  graph.syncInstances(ids.plain);
  graph.deleteNode(ids.plain);
  const whole = restoreLostComponents(graph);
  const followed = nodeOf(whole, nodeOf(whole, label.id).componentId ?? '');
  // The label keeps the binding beside its own width, and the layer that came back has to get it
  // from there.
  expect([label, followed]).toMatchObject(Array(2).fill({ boundVariables: { width: variables.gap } }));
});

// 100 × 50 is doubled. 4096 × 1024 gets the factor 2048 / 4096 = 0.5. An empty size still gives
// one pixel each way.
test.each([
  [100, 50, 200, 100],
  [4096, 1024, 2048, 512],
  [0, 0, 1, 1],
])('a shader of %d × %d is drawn with %d × %d pixels', (width, height, across, down) => {
  expect(shaderFrameSize({ width, height })).toEqual({ width: across, height: down });
  // One pixel with an alpha of 254 is enough to need PNG, as JPEG has no transparency.
  expect([shaderImageType([0, 0, 0, 255]).type, shaderImageType([0, 0, 0, 255, 0, 0, 0, 254]).type]).toEqual([
    'image/jpeg',
    'image/png',
  ]);
});

/**
 * Throws with the id, so that a missing node isn't mistaken for a wrong value later in a test.
 */
function nodeOf(graph: SceneGraph, id: string): DesignNode {
  const node = graph.getNode(id);
  if (!node) throw new Error(`${id} is missing`);
  return node;
}
