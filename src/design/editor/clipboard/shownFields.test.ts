import { expect, test } from 'vitest';
import { nodesToJSXCode, renderNodesToSVG } from '#design/formats';
import { svgOutlines } from '#design/render';
import { type DesignNode, type NodeChanges, type NodeField, SceneGraph } from '#design/scene';
import { solid, stroke, triangle } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { createTestRenderer } from '../testing/createTestRenderer';

/** Where one sees that a layer has another value in a field. */
interface ShownField<Value = unknown> {
  readonly value: Value;
  /** In an SVG, from which animations of the design are made, too. */
  readonly isDrawn: boolean;
  readonly isInCode: boolean;
  /** What the layer has besides. */
  readonly layer: Partial<DesignNode>;
  readonly parent: Partial<DesignNode>;
}

/** For what neither shows, with the reason. */
interface HiddenField {
  readonly isHiddenBecause: string;
}

type ShownFields = { readonly [Field in NodeField]-?: ShownField<DesignNode[Field]> | HiddenField };

const shows =
  (isDrawn: boolean, isInCode: boolean) =>
  <const Value>(value: Value, layer: Partial<DesignNode> = {}, parent: Partial<DesignNode> = {}) => ({
    value,
    isDrawn,
    isInCode,
    layer,
    parent,
  });
const everywhere = shows(true, true);
const drawn = shows(true, false);
const inCode = shows(false, true);
const hidden = (isHiddenBecause: string): HiddenField => ({ isHiddenBecause });

const laidOut = hidden('It shows in the places and sizes that auto layout gives.');
const ofFile = hidden('Only design files know it.');
const ofComponent = hidden('An instance shows what it makes of its layers.');
const ofTree = hidden('It shows where the layer stands.');
const ofStyle = hidden('The fields that follow the style have its values.');

const text = { type: 'TEXT', text: 'Ag cp\nef', width: 60, textAutoResize: 'NONE' } as const;
const underlined = { ...text, textDecoration: 'UNDERLINE' } as const;
const item = { listType: 'UNORDERED', indentation: 1 } as const;
const listed = { ...text, textParagraphs: [item, item] } as const;
const row = { layoutMode: 'HORIZONTAL' } as const;
const grid = { layoutMode: 'GRID' } as const;
const lined = { strokes: [stroke(2)] };
const vector = { type: 'VECTOR', vectorNetwork: triangle, ...lined } as const;
const bordered = { ...lined, independentStrokeWeights: true };
const uneven = { independentCorners: true };
const tracks = [{ sizing: 'FIXED', value: 10 }] as const;

const shownFields = {
  id: ofTree,
  type: everywhere('ELLIPSE'),
  name: inCode('Other'),
  parentId: ofTree,
  childIds: ofTree,
  locked: inCode(true),
  expanded: hidden('It is the business of whoever looks at the list of layers.'),
  autoRename: ofFile,
  internalOnly: ofFile,
  source: ofFile,
  exportSettings: hidden('They say how the layer becomes a file.'),
  pluginData: hidden('What the studio keeps there shows in its own way.'),
  pluginRelaunchData: ofFile,

  x: everywhere(7),
  y: everywhere(7),
  width: everywhere(70),
  height: everywhere(70),
  rotation: everywhere(30),
  flipX: drawn(true),
  flipY: drawn(true),
  horizontalConstraint: inCode('MAX'),
  verticalConstraint: inCode('MAX'),
  layoutPositioning: inCode('ABSOLUTE', {}, row),
  layoutGrow: inCode(1, {}, row),
  layoutAlignSelf: inCode('STRETCH', {}, row),
  gridPosition: inCode({ column: 1, row: 1, columnSpan: 2, rowSpan: 1 }, {}, grid),
  minWidth: inCode(5),
  maxWidth: inCode(500),
  minHeight: inCode(5),
  maxHeight: inCode(500),
  targetAspectRatio: hidden('It decides what dragging a side does.'),
  derivedLayout: ofFile,

  fills: everywhere([solid(1, 0, 0)]),
  effects: everywhere([
    {
      type: 'LAYER_BLUR',
      color: { r: 0, g: 0, b: 0, a: 1 },
      offset: { x: 0, y: 0 },
      radius: 3,
      spread: 0,
      visible: true,
    },
  ]),
  layoutGrids: hidden('They help those who draw.'),
  guides: hidden('They help those who draw.'),
  fillStyleId: ofStyle,
  strokeStyleId: ofStyle,
  textStyleId: ofStyle,
  effectStyleId: ofStyle,
  gridStyleId: ofStyle,
  sharedStyleType: ofFile,
  opacity: everywhere(0.5),
  blendMode: everywhere('MULTIPLY'),
  visible: everywhere(false),
  clipsContent: everywhere(true, { type: 'FRAME' }),
  isMask: everywhere(true),
  maskType: everywhere('LUMINANCE', { isMask: true }),
  maskIsOutline: ofFile,

  cornerRadius: everywhere(9),
  topLeftRadius: everywhere(9, uneven),
  topRightRadius: everywhere(9, uneven),
  bottomRightRadius: everywhere(9, uneven),
  bottomLeftRadius: everywhere(9, uneven),
  independentCorners: everywhere(true, { cornerRadius: 9 }),
  /** The corners of SVG's boxes are parts of circles. */
  cornerSmoothing: everywhere(0.6, { cornerRadius: 9 }),

  strokes: everywhere([stroke(5)]),
  strokeWeight: hidden('Each stroke has its own.'),
  strokeAlign: hidden('Each stroke has its own.'),
  strokeCap: everywhere('ROUND', vector),
  strokeJoin: everywhere('ROUND', lined),
  strokeMiterLimit: drawn(9, lined),
  dashPattern: inCode([4, 2], lined),
  independentStrokeWeights: everywhere(true, { ...lined, borderTopWeight: 9 }),
  borderTopWeight: everywhere(9, bordered),
  borderRightWeight: everywhere(9, bordered),
  borderBottomWeight: everywhere(9, bordered),
  borderLeftWeight: everywhere(9, bordered),

  vectorNetwork: drawn(
    { ...triangle, vertices: triangle.vertices.map((each) => ({ ...each, x: 2 * each.x })) },
    vector,
  ),
  fillGeometry: hidden('It follows from the network.'),
  strokeGeometry: hidden('It follows from the network.'),
  handleMirroring: hidden('It decides how handles move.'),
  arcData: drawn({ startingAngle: 0, endingAngle: 2, innerRadius: 0.5 }, { type: 'ELLIPSE' }),
  pointCount: everywhere(7, { type: 'STAR' }),
  starInnerRadius: everywhere(0.7, { type: 'STAR' }),
  booleanOperation: hidden('It shows in the outline of the combined shapes.'),

  text: everywhere('Other', text),
  styleRuns: everywhere([{ start: 0, length: 2, style: { fontSize: 30 } }], text),
  textParagraphs: everywhere(listed.textParagraphs, text),
  fontSize: everywhere(30, text),
  fontFamily: everywhere('Lato', text),
  fontWeight: everywhere(700, text),
  italic: everywhere(true, text),
  textAlignHorizontal: everywhere('RIGHT', text),
  textAlignVertical: everywhere('BOTTOM', text),
  textDirection: everywhere('RTL', text),
  textLanguage: hidden('It shows only in letters that languages write in different ways.'),
  leadingTrim: drawn('CAP_HEIGHT', { ...text, lineHeight: 50 }),
  lineHeight: everywhere(50, text),
  letterSpacing: everywhere(5, text),
  textAutoResize: inCode('HEIGHT', text),
  textTruncation: everywhere('ENDING', { ...text, height: 20 }),
  maxLines: everywhere(1, { ...text, textTruncation: 'ENDING' }),
  textCase: everywhere('UPPER', text),
  textDecoration: everywhere('UNDERLINE', text),
  textDecorationStyle: everywhere('DOTTED', underlined),
  textDecorationThickness: everywhere(5, underlined),
  textDecorationFills: everywhere([solid(1, 0, 0)], underlined),
  textDecorationSkipInk: everywhere(false, underlined),
  textUnderlineOffset: everywhere(5, underlined),
  listSpacing: everywhere(9, listed),
  paragraphSpacing: everywhere(9, text),
  paragraphIndent: everywhere(9, text),
  hangingList: everywhere(true, listed),
  fontVariations: hidden('It shows only in fonts that have an axis.'),
  fontFeatures: drawn([{ tag: 'TNUM', enabled: true }], { ...text, text: '111' }),
  textPicture: hidden('It is drawn from the text.'),
  derivedTextGlyphs: ofFile,
  textPathData: hidden('Its letters are outlines.'),
  textPathBox: hidden('Its letters are outlines.'),

  layoutMode: inCode('VERTICAL', { type: 'FRAME' }),
  layoutDirection: inCode('RTL', row),
  layoutWrap: inCode('WRAP', row),
  primaryAxisAlign: inCode('MAX', row),
  counterAxisAlign: inCode('MAX', row),
  counterAxisAlignContent: laidOut,
  primaryAxisSizing: inCode('HUG', row),
  counterAxisSizing: inCode('HUG', row),
  itemSpacing: inCode(9, row),
  counterAxisSpacing: inCode(9, { ...row, layoutWrap: 'WRAP' }),
  paddingTop: inCode(9, row),
  paddingRight: inCode(9, row),
  paddingBottom: inCode(9, row),
  paddingLeft: inCode(9, row),
  gridTemplateColumns: inCode(tracks, grid),
  gridTemplateRows: inCode(tracks, grid),
  gridColumnGap: inCode(9, grid),
  gridRowGap: inCode(9, grid),
  strokesIncludedInLayout: laidOut,
  itemReverseZIndex: laidOut,

  componentId: ofComponent,
  instanceOverrides: ofComponent,
  componentScale: ofComponent,
  componentPropertyDefinitions: ofComponent,
  componentPropertyReferences: ofComponent,
  componentPropertyAssignments: ofComponent,
  componentPropertyValues: ofComponent,
  variantPropSpecs: ofComponent,
  isExposedInstance: ofComponent,
  symbolDescription: ofFile,
  symbolLinks: ofFile,
  componentKey: ofFile,
  sourceLibraryKey: ofFile,
  publishId: ofFile,
  overrideKey: ofFile,
  sharedSymbolVersion: ofFile,
  publishedVersion: ofFile,
  librarySource: ofFile,
  isPublishable: ofFile,
  isSymbolPublishable: ofFile,

  boundVariables: inCode({ opacity: 'none' }),
  variableBindingScales: ofComponent,
  variableAssignmentScales: ofComponent,
  variableModes: hidden('The fields that follow variables have the values of the mode.'),
} satisfies ShownFields;

const fields = Object.entries<ShownField | HiddenField>(shownFields).flatMap(([field, row]) =>
  'value' in row ? [{ field, ...row }] : [],
);

test('drawings and code show each field of a layer that they can show', async () => {
  const renderer = await createTestRenderer();
  loadTestFonts(renderer.drawing);
  const shown = fields.map(({ field, value, layer, parent }) => {
    const graph = new SceneGraph();
    const frame = graph.createNode('FRAME', graph.getPages()[0].id, { fills: [solid(1, 1, 1)], width: 300, ...parent });
    graph.createNode('RECTANGLE', frame.id);
    const { id } = graph.createNode(layer.type ?? 'RECTANGLE', frame.id, { fills: [solid(0, 0, 1)], ...layer });
    if (layer.type === 'FRAME') graph.createNode('RECTANGLE', id, { width: 200, fills: [solid(1, 0, 1)] });
    graph.createNode('RECTANGLE', frame.id, { x: 150, fills: [solid(0, 1, 0)] });
    const texts = () => [
      renderNodesToSVG(graph, [frame.id], { outlines: svgOutlines(renderer, graph) }),
      nodesToJSXCode([frame.id], graph),
    ];
    const before = texts();
    graph.updateNode(id, { [field]: value } as NodeChanges); // as its row says
    const [isDrawn, isInCode] = texts().map((now, k) => now !== before[k]);
    return { field, isDrawn, isInCode };
  });
  expect(shown).toEqual(fields.map(({ field, isDrawn, isInCode }) => ({ field, isDrawn, isInCode })));
});
