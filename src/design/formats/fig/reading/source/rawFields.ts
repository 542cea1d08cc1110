// biome-ignore-all format: one name to a line would make this six times as long

import type { NodeChange } from '../../schema/FigRecords';

type Name = keyof NodeChange;

/** What a layer keeps of its record as it was, so that all that nobody edits goes back to the file unchanged. */
export const RAW_NODE_FIELD_NAMES = [
  'styleIdForFill', 'styleIdForStrokeFill', 'styleIdForText', 'styleIdForEffect', 'styleIdForGrid', 'styleType',
  'componentPropAssignments', 'backgroundPaints', 'layoutGrids', 'exportSettings', 'componentPropDefs',
  'componentPropRefs', 'variantPropSpecs', 'stateGroupPropertyValueOrders', 'isStateGroup', 'version',
  'sourceLibraryKey', 'userFacingVersion', 'description', 'key', 'sortPosition', 'detachedSymbolId',
  'documentColorProfile', 'variableConsumptionMap', 'variableModeBySetMap', 'parameterConsumptionMap', 'editInfo',
  'backgroundColor', 'blendMode', 'pageType', 'isPageDivider', 'guides', 'handoffStatusMap', 'annotationCategories',
  'miterLimit', 'mask', 'maskType', 'maskIsOutline', 'strokeWeight', 'strokeJoin', 'borderStrokeWeightsIndependent',
  'borderTopWeight', 'borderRightWeight', 'borderBottomWeight', 'borderLeftWeight', 'minSize', 'maxSize', 'gridRows',
  'gridColumns', 'gridRowAnchor', 'gridColumnAnchor', 'gridColumnsSizing', 'gridRowsSizing', 'gridChildVerticalAlign',
  'gridChildHorizontalAlign', 'gridRowGap', 'gridColumnGap', 'textAutoResize', 'textAlignHorizontal', 'textAlignVertical', 'textData', 'lineHeight',
  'fontName', 'fontSize', 'letterSpacing', 'textTracking', 'fontVersion', 'textUserLayoutVersion',
  'textExplicitLayoutVersion', 'fontVariations', 'fontVariantCommonLigatures', 'fontVariantContextualLigatures',
  'toggledOnOTFeatures', 'toggledOffOTFeatures', 'leadingTrim', 'textDecorationFillPaints', 'textUnderlineOffset',
  'textDecorationThickness', 'textDecorationStyle', 'semanticWeight', 'semanticItalic', 'maxLines', 'textPathStart',
  'derivedTextData', 'hyperlink', 'fillPaints', 'strokePaints', 'effects', 'sectionStatusInfo', 'prototypeStartNodeID',
  'prototypeInteractions', 'transitionInfo', 'codeSyntax', 'lockMode', 'slideThemeMap', 'isSoftDeleted', 'brushType',
  'scatterStrokeSettings', 'vectorOperationVersion', 'vectorData', 'fillGeometry', 'strokeGeometry',
] as const satisfies readonly Name[];

/** The same for its auto layout. */
export const STACK_FIELD_NAMES = [
  'stackMode', 'stackSpacing', 'stackPadding', 'stackPaddingRight', 'stackPaddingBottom', 'stackCounterAlign',
  'stackJustify', 'stackCounterAlignItems', 'stackPrimaryAlignItems', 'stackPrimarySizing', 'stackCounterSizing',
  'stackVerticalPadding', 'stackHorizontalPadding', 'stackWrap', 'stackPositioning', 'stackChildPrimaryGrow',
  'stackChildAlignSelf', 'stackCounterSpacing', 'bordersTakeSpace', 'stackReverseZIndex',
] as const satisfies readonly Name[];

/** The same, for less important reasons: mostly what the studio doesn't have. */
const KEPT_BESIDES = [
  'backgroundEnabled', 'backgroundOpacity', 'handleMirroring', 'emojiImageSet', 'textBidiVersion', 'strokeAlign',
  'cornerSmoothing', 'horizontalConstraint', 'verticalConstraint', 'rectangleCornerRadiiIndependent', 'stackCounterAlignContent', 'frameMaskDisabled',
] as const satisfies readonly Name[];

/** What a layer says itself, whatever its record said. All else is kept, with all that newer files have and the studio never heard of. */
const SAID_ANEW: Record<
  Exclude<Name, (typeof RAW_NODE_FIELD_NAMES | typeof KEPT_BESIDES | typeof STACK_FIELD_NAMES)[number]>,
  true
> = {
  guid: true, phase: true, parentIndex: true, type: true, name: true, isPublishable: true, styleID: true,
  isSymbolPublishable: true, sharedSymbolVersion: true, symbolDescription: true, publishID: true, componentKey: true,
  publishedVersion: true, symbolData: true, derivedSymbolData: true, overriddenSymbolID: true, propsAreBubbled: true,
  guidPath: true, isSlotContent: true, paragraphIndent: true, paragraphSpacing: true, textCase: true, textDecoration:
  true, fontVariantDiscretionaryLigatures: true, fontVariantHistoricalLigatures: true, fontVariantOrdinal: true,
  fontVariantSlashedZero: true, fontVariantNumericFigure: true, fontVariantNumericSpacing: true,
  fontVariantNumericFraction: true, fontVariantCaps: true, hangingList: true, textTruncation: true, visible: true,
  locked: true, opacity: true, size: true, transform: true, dashPattern: true, cornerRadius: true, strokeCap: true,
  textDecorationSkipInk: true, rectangleTopLeftCornerRadius: true, rectangleTopRightCornerRadius: true,
  rectangleBottomLeftCornerRadius: true, rectangleBottomRightCornerRadius: true, targetAspectRatio: true,
  pluginData: true, pluginRelaunchData: true, autoRename: true, 
  resizeToFit: true, booleanOperation: true, count: true, starInnerScale: true, arcData:
  true, internalOnly: true, derivedSymbolDataLayoutVersion: true, overrideKey: true, symbolLinks: true, listSpacing:
  true, variableData: true, variableSetModes: true, variableSetID: true, variableResolvedType: true,
  variableDataValues: true, variableScopes: true, inheritFillStyleID: true, inheritFillStyleIDForStroke: true,
  inheritTextStyleID: true, inheritEffectStyleID: true, inheritGridStyleID: true,
};

export const FIELDS_SAID_ANEW: ReadonlySet<string> = new Set([...Object.keys(SAID_ANEW), ...STACK_FIELD_NAMES]);
