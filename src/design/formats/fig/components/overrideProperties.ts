import type { DesignNode, NodeField } from '#design/scene';
import { NULL_FIG_GUID } from '../identifiers/figGuid';
import type { NodeChange } from '../schema/FigRecords';

/** How a changed field goes over between a file's instance and the design's. */
export type OverrideKind =
  | 'scalar'
  | 'visible'
  | 'text'
  | 'text-style'
  | 'paint'
  | 'size'
  /** Pixels that grow with the instance. */
  | 'layout-distance'
  | 'layout-mode'
  /** Whether a row, a column or a grid; the studio keeps grids in plugin data. */
  | 'arrangement'
  /** What the studio keeps in plugin data, which names the fields that are changed. */
  | 'metadata'
  | 'node';

export interface OverrideProperty {
  /** What the file's field stands for on a node. */
  readonly scene: readonly NodeField[];
  readonly kind: OverrideKind;
  /** What a file says for "none". */
  readonly absent?: unknown;
}

/** What files call the id of no style. */
const NULL_STYLE_ID = { guid: NULL_FIG_GUID };
const AUTOMATIC_LENGTH = { value: 100, units: 'PERCENT' };

const plain = (kind: OverrideKind, ...scene: readonly NodeField[]): OverrideProperty => ({ scene, kind });
const node = (field: NodeField, absent?: unknown): OverrideProperty =>
  absent === undefined ? plain('node', field) : { scene: [field], kind: 'node', absent };

/** All that an instance can change about the layers inside it, by the file's name for it. */
export const FIG_OVERRIDE_PROPERTIES = {
  name: plain('scalar', 'name'),
  opacity: plain('scalar', 'opacity'),
  fontSize: node('fontSize'),
  visible: plain('visible', 'visible'),
  textData: plain('text', 'text', 'styleRuns', 'textParagraphs'),
  styleIdForText: plain('text-style', 'textStyleId'),
  fillPaints: plain('paint', 'fills'),
  strokePaints: plain('paint', 'strokes'),
  size: plain('size', 'width', 'height'),
  stackMode: plain(
    'arrangement',
    ...(['layoutMode', 'gridTemplateColumns', 'gridTemplateRows', 'gridColumnGap', 'gridRowGap'] as const),
  ),
  pluginData: plain('metadata', 'textDirection', 'layoutDirection', 'gridPosition'),
  stackSpacing: plain('layout-distance', 'itemSpacing'),
  stackCounterSpacing: plain('layout-distance', 'counterAxisSpacing'),
  stackHorizontalPadding: plain('layout-distance', 'paddingLeft'),
  stackVerticalPadding: plain('layout-distance', 'paddingTop'),
  stackPaddingRight: plain('layout-distance', 'paddingRight'),
  stackPaddingBottom: plain('layout-distance', 'paddingBottom'),
  textAutoResize: plain('layout-mode', 'textAutoResize'),
  stackChildPrimaryGrow: plain('layout-mode', 'layoutGrow'),
  stackPrimarySizing: plain('layout-mode', 'primaryAxisSizing'),
  stackCounterSizing: plain('layout-mode', 'counterAxisSizing'),
  stackChildAlignSelf: plain('layout-mode', 'layoutAlignSelf'),
  cornerRadius: node('cornerRadius', 0),
  rectangleTopLeftCornerRadius: node('topLeftRadius', 0),
  rectangleTopRightCornerRadius: node('topRightRadius', 0),
  rectangleBottomRightCornerRadius: node('bottomRightRadius', 0),
  rectangleBottomLeftCornerRadius: node('bottomLeftRadius', 0),
  rectangleCornerRadiiIndependent: node('independentCorners', false),
  cornerSmoothing: node('cornerSmoothing', 0),
  strokeWeight: node('strokeWeight', 1),
  strokeAlign: node('strokeAlign', 'CENTER'),
  borderTopWeight: node('borderTopWeight', 0),
  borderRightWeight: node('borderRightWeight', 0),
  borderBottomWeight: node('borderBottomWeight', 0),
  borderLeftWeight: node('borderLeftWeight', 0),
  borderStrokeWeightsIndependent: node('independentStrokeWeights', false),
  strokeCap: node('strokeCap', 'NONE'),
  strokeJoin: node('strokeJoin', 'MITER'),
  miterLimit: node('strokeMiterLimit', 4),
  dashPattern: node('dashPattern', []),
  blendMode: node('blendMode', 'PASS_THROUGH'),
  effects: node('effects', []),
  locked: node('locked', false),
  layoutGrids: node('layoutGrids', []),
  guides: node('guides', []),
  styleIdForFill: node('fillStyleId', NULL_STYLE_ID),
  styleIdForStrokeFill: node('strokeStyleId', NULL_STYLE_ID),
  styleIdForEffect: node('effectStyleId', NULL_STYLE_ID),
  styleIdForGrid: node('gridStyleId', NULL_STYLE_ID),
  stackPrimaryAlignItems: node('primaryAxisAlign', 'MIN'),
  stackCounterAlignItems: node('counterAxisAlign', 'MIN'),
  stackPositioning: node('layoutPositioning'),
  fontName: plain('node', 'fontFamily', 'fontWeight', 'italic'),
  fontVariations: node('fontVariations', []),
  fontVariantCommonLigatures: node('fontFeatures'),
  fontVariantContextualLigatures: node('fontFeatures'),
  fontVariantDiscretionaryLigatures: node('fontFeatures', false),
  fontVariantHistoricalLigatures: node('fontFeatures', false),
  fontVariantOrdinal: node('fontFeatures', false),
  fontVariantSlashedZero: node('fontFeatures', false),
  fontVariantNumericFigure: node('fontFeatures', 'NORMAL'),
  fontVariantNumericSpacing: node('fontFeatures', 'NORMAL'),
  fontVariantNumericFraction: node('fontFeatures', 'NORMAL'),
  fontVariantCaps: node('fontFeatures', 'NORMAL'),
  toggledOnOTFeatures: node('fontFeatures', []),
  toggledOffOTFeatures: node('fontFeatures', []),
  lineHeight: node('lineHeight', AUTOMATIC_LENGTH),
  letterSpacing: node('letterSpacing'),
  paragraphSpacing: node('paragraphSpacing', 0),
  textCase: node('textCase', 'ORIGINAL'),
  textDecoration: node('textDecoration', 'NONE'),
  textAlignHorizontal: node('textAlignHorizontal'),
  textAlignVertical: node('textAlignVertical'),
  textTruncation: node('textTruncation', 'DISABLED'),
  maxLines: node('maxLines', 0),
  frameMaskDisabled: node('clipsContent'),
  stackWrap: node('layoutWrap', 'NO_WRAP'),
  stackReverseZIndex: node('itemReverseZIndex', false),
  bordersTakeSpace: node('strokesIncludedInLayout', false),
  minSize: { scene: ['minWidth', 'minHeight'], kind: 'node', absent: { value: { x: 0, y: 0 } } },
  maxSize: { scene: ['maxWidth', 'maxHeight'], kind: 'node', absent: { value: { x: Infinity, y: Infinity } } },
  targetAspectRatio: node('targetAspectRatio', { value: { x: 0, y: 0 } }),
  paragraphIndent: node('paragraphIndent', 0),
  listSpacing: node('listSpacing', 0),
  hangingList: node('hangingList', false),
  leadingTrim: node('leadingTrim', 'NONE'),
  textDecorationStyle: node('textDecorationStyle', 'SOLID'),
  textDecorationFillPaints: node('textDecorationFills', []),
  textDecorationSkipInk: node('textDecorationSkipInk'),
  textDecorationThickness: node('textDecorationThickness', AUTOMATIC_LENGTH),
  textUnderlineOffset: node('textUnderlineOffset', AUTOMATIC_LENGTH),
  variableModeBySetMap: node('variableModes', { entries: [] }),
} as const satisfies Partial<Record<keyof NodeChange, OverrideProperty>>;

export type OverrideField = keyof typeof FIG_OVERRIDE_PROPERTIES;

const entries = Object.entries(FIG_OVERRIDE_PROPERTIES) as [OverrideField, OverrideProperty][];

export function figFieldsOfKind(kind: OverrideKind): readonly OverrideField[] {
  return entries.filter(([, property]) => property.kind === kind).map(([field]) => field);
}

/** The file's fields that say something about a node's field. */
export function overrideFieldsFor(sceneField: string): readonly OverrideField[] {
  return fieldsBySceneField.get(sceneField) ?? [];
}

const fieldsBySceneField = new Map<string, readonly OverrideField[]>();
for (const [field, { scene }] of entries)
  for (const each of scene) fieldsBySceneField.set(each, [...(fieldsBySceneField.get(each) ?? []), field]);

/** The file's names for the spacings that grow with an instance, by the design's. */
export const LAYOUT_DISTANCE_FIELDS: ReadonlyMap<string, OverrideField> = new Map(
  figFieldsOfKind('layout-distance').map((field) => [FIG_OVERRIDE_PROPERTIES[field].scene[0], field]),
);

/** Whether what the file says about a node inside an instance changes that node. `model`: the one that it follows. */
export function overrideClaimCounts(
  { kind }: OverrideProperty,
  claimed: unknown,
  { textStyleId }: Pick<DesignNode, 'textStyleId'>,
  model?: Pick<DesignNode, 'textStyleId'>,
): boolean {
  if (kind === 'text') return typeof claimed === 'object' && claimed !== null && 'characters' in claimed;
  return kind !== 'text-style' || Boolean(textStyleId ?? model?.textStyleId);
}
