/*
 * Saves designs and opens them again to see that the fields of layers survive the way through a
 * file. The first test takes its cases from `layers`, whose type demands an entry for each field
 * that files hold and instances can't change, so a new field of that kind doesn't compile until it
 * has a sample or a null. The other two start from records in an older form, change the design
 * that was read from them, and check that the old data doesn't bring back or lose anything on
 * saving.
 */
import { expect, test } from 'vitest';
import { type DesignNode, type FieldWith, type NodeField, SceneGraph } from '#design/scene';
import { layerNamed, triangle } from '#design/scene/testing';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, layer } from '../../testing/createFigRecords';
import { readDesign } from '../import/readDesign';
import { serializeDesign } from '../saving/serializeDesign';
import type { NotInFiles } from './FigFieldRow';
import type { figFields } from './figFields';

/** What instances can change of their layers is tried in instances. */
type Tried = Exclude<
  { [Field in NodeField]: (typeof figFields)[Field] extends NotInFiles ? never : Field }[NodeField],
  FieldWith<'instances', 'instance' | 'layers'>
>;

/** A layer that has the field otherwise than usual; null where that takes more than one layer, or follows from other fields. */
const layers: { readonly [Field in Tried]: Partial<DesignNode> | null } = {
  x: { x: 5 },
  y: { y: 5 },
  rotation: { rotation: 90 },
  flipX: { flipX: true },
  // Files say it as a turned layer that is mirrored the other way.
  flipY: null,
  horizontalConstraint: { horizontalConstraint: 'SCALE' },
  verticalConstraint: { verticalConstraint: 'STRETCH' },
  layoutPositioning: { layoutPositioning: 'ABSOLUTE' },
  counterAxisAlignContent: { counterAxisAlignContent: 'SPACE_BETWEEN' },
  isMask: { isMask: true },
  maskType: { isMask: true, maskType: 'LUMINANCE' },
  maskIsOutline: { isMask: true, maskIsOutline: true },
  vectorNetwork: {
    type: 'VECTOR',
    vectorNetwork: {
      ...triangle,
      vertices: triangle.vertices.map((vertex) => ({ ...vertex, handleMirroring: 'ANGLE' })),
    },
  },
  handleMirroring: { type: 'VECTOR', handleMirroring: 'ANGLE' },
  autoRename: { autoRename: false },
  textLanguage: { type: 'TEXT', text: 'اب', textLanguage: 'fa' },
  exportSettings: { exportSettings: [{ scale: 2, format: 'svg' }] },
  pluginData: { pluginData: [{ pluginId: 'a', key: 'b', value: 'c' }] },
  pluginRelaunchData: { pluginRelaunchData: [{ pluginId: 'a', command: 'b', message: 'c', isDeleted: true }] },
  type: { type: 'SECTION' },
  componentPropertyValues: { type: 'COMPONENT', name: 'Size=Big', componentPropertyValues: { Size: 'Big' } },
  isExposedInstance: { isExposedInstance: true },
  symbolDescription: { type: 'COMPONENT', symbolDescription: 'A button' },
  symbolLinks: { type: 'COMPONENT', symbolLinks: [{ uri: 'https://example.com' }] },
  componentKey: { type: 'COMPONENT', componentKey: 'a' },
  sourceLibraryKey: { type: 'COMPONENT', sourceLibraryKey: 'a' },
  publishId: { type: 'COMPONENT', publishId: '1:2' },
  overrideKey: { type: 'COMPONENT', overrideKey: '1:3' },
  sharedSymbolVersion: { type: 'COMPONENT', sharedSymbolVersion: 'a' },
  publishedVersion: { type: 'COMPONENT', publishedVersion: 'a' },
  librarySource: {
    type: 'COMPONENT',
    librarySource: { identity: { libraryId: 'a', assetKey: 'b', revisionId: 'c' }, sourceNodeId: null, readOnly: true },
  },
  isPublishable: { type: 'COMPONENT_SET', isPublishable: true },
  isSymbolPublishable: { type: 'COMPONENT', isSymbolPublishable: true },
  parentId: null,
  childIds: null,
  internalOnly: null,
  sharedStyleType: null,
  derivedLayout: null,
  fillGeometry: null,
  strokeGeometry: null,
  derivedTextGlyphs: null,
  textPathData: null,
  textPathBox: null,
  componentId: null,
  componentScale: null,
  instanceOverrides: null,
  componentPropertyDefinitions: null,
  componentPropertyReferences: null,
  componentPropertyAssignments: null,
  variantPropSpecs: null,
  variableBindingScales: null,
  variableAssignmentScales: null,
};

test('what a file holds of a layer comes back from it, whichever field it is', async () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  // Entries with null drop out here. The order of the rest matters, because layers are matched to
  // their fields by position later on.
  const tried = Object.entries(layers).flatMap(([field, layer]) => (layer ? [[field, layer] as const] : []));
  // Each field gets a layer of its own, so one sample can't hide the loss of another. Samples that
  // name no type become rectangles.
  for (const [, layer] of tried) graph.createNode(layer.type ?? 'RECTANGLE', page.id, layer);
  const { graph: opened } = readDesign(await serializeDesign(graph));
  // Used for both graphs, so the two lists are built alike. It relies on the page holding just the
  // tried layers, in the order in which they were created.
  const said = (from: SceneGraph) =>
    from.getChildren(from.getPages()[0].id).map((layer, k) => {
      const field = tried[k][0];
      // The name of the field goes along with the value, so a failure tells which field got lost.
      // `Reflect.get` is used as the name is a plain string here.
      return [field, Reflect.get(layer, field)];
    });
  // The measure is what the first graph holds after creating the layers, not the samples
  // themselves.
  expect(said(opened)).toEqual(said(graph));
});

test('a property that was taken from a set of an old file stays away', async () => {
  const stateGroupPropertyValueOrders = [{ property: 'Size', values: ['S', 'M'] }];
  // The record has no `componentPropDefs`, so the property can only come from the orders of the
  // state group.
  const set = layer('FRAME', 10, 1, { name: 'Set', isStateGroup: true, stateGroupPropertyValueOrders });
  const { graph } = readDesign(createFigFile(createFigRecords(set)));
  // Looks the set up by name in whichever graph it gets, since the reopened design is a graph of
  // its own.
  const definitionsOf = (from: SceneGraph) => layerNamed(from, from.rootId, 'Set').componentPropertyDefinitions;
  // Makes sure that the property was there at first; without this, the empty list at the end would
  // prove nothing.
  expect(definitionsOf(graph)).toMatchObject([{ name: 'Size' }]);
  graph.updateNode(layerNamed(graph, graph.rootId, 'Set').id, { componentPropertyDefinitions: [] });
  // The saved file must not let the reader derive `Size` from the old orders again, so an emptied
  // list has to differ from one that was never written.
  expect(definitionsOf(readDesign(await serializeDesign(graph)).graph)).toEqual([]);
});

test('a variant of an old file stands for the same once its name no longer says what', async () => {
  const stateGroupPropertyValueOrders = [{ property: 'Size', values: ['S', 'M'] }];
  const set = layer('FRAME', 10, 1, { name: 'Set', isStateGroup: true, stateGroupPropertyValueOrders });
  // The variant gives no `variantPropSpecs`, so at this point only its name says that `Size` is
  // "M".
  const { graph } = readDesign(createFigFile(createFigRecords(set, layer('SYMBOL', 11, 10, { name: 'Size=M' }))));
  // "Wide" has no property and value in it, so from here on the name can't tell what the variant
  // stands for.
  graph.updateNode(layerNamed(graph, graph.rootId, 'Size=M').id, { name: 'Wide' });
  const saved = readDesign(await serializeDesign(graph)).graph;
  // "M" can only come back if saving wrote it somewhere other than in the name.
  expect(layerNamed(saved, saved.rootId, 'Wide').componentPropertyValues).toEqual({ Size: 'M' });
});
