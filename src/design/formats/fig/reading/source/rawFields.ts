// biome-ignore-all format: one name to a line would make this six times as long

import type { NodeChange } from '../../schema/FigRecords';

type Names = readonly (keyof NodeChange)[];

/** What a layer keeps of its record as it was, so that all that nobody edits goes back to the file unchanged. */
export const RAW_NODE_FIELD_NAMES: Names = [
  'styleIdForFill', 'styleIdForStrokeFill', 'styleIdForText', 'styleIdForEffect', 'styleIdForGrid', 'styleType',
  'componentPropAssignments', 'backgroundPaints', 'layoutGrids', 'exportSettings', 'componentPropDefs',
  'componentPropRefs', 'variantPropSpecs', 'stateGroupPropertyValueOrders', 'isStateGroup', 'version',
  'sourceLibraryKey', 'userFacingVersion', 'description', 'key', 'sortPosition', 'detachedSymbolId',
  'documentColorProfile', 'variableConsumptionMap', 'variableModeBySetMap', 'parameterConsumptionMap', 'editInfo',
  'backgroundColor', 'blendMode', 'pageType', 'isPageDivider', 'guides', 'handoffStatusMap', 'annotationCategories',
  'miterLimit', 'mask', 'maskType', 'maskIsOutline', 'strokeWeight', 'strokeJoin', 'borderStrokeWeightsIndependent',
  'borderTopWeight', 'borderRightWeight', 'borderBottomWeight', 'borderLeftWeight', 'minSize', 'maxSize', 'gridRows',
  'gridColumns', 'gridRowAnchor', 'gridColumnAnchor', 'gridColumnsSizing', 'gridRowsSizing', 'gridChildVerticalAlign',
  'gridChildHorizontalAlign', 'textAutoResize', 'textAlignHorizontal', 'textAlignVertical', 'textData', 'lineHeight',
  'fontName', 'fontSize', 'letterSpacing', 'textTracking', 'fontVersion', 'textUserLayoutVersion',
  'textExplicitLayoutVersion', 'fontVariations', 'fontVariantCommonLigatures', 'fontVariantContextualLigatures',
  'toggledOnOTFeatures', 'toggledOffOTFeatures', 'leadingTrim', 'textDecorationFillPaints', 'textUnderlineOffset',
  'textDecorationThickness', 'textDecorationStyle', 'semanticWeight', 'semanticItalic', 'maxLines', 'textPathStart',
  'derivedTextData', 'hyperlink', 'fillPaints', 'strokePaints', 'effects', 'sectionStatusInfo', 'prototypeStartNodeID',
  'prototypeInteractions', 'transitionInfo', 'codeSyntax', 'lockMode', 'slideThemeMap', 'isSoftDeleted', 'brushType',
  'scatterStrokeSettings', 'vectorOperationVersion', 'vectorData', 'fillGeometry', 'strokeGeometry',
];

/** The same for what the studio never looks at. */
export const UNREAD_FIELD_NAMES: readonly string[] = [
  'proportionsConstrained', 'containerSupportsFillStrokeAndCorners', 'exportBackgroundDisabled', 'prototypeStartingPoint',
  'ancestorPathBeforeDeletion', 'styleDescription', 'sharedStyleMasterData', 'sharedStyleReference', 'publishFile',
  'isNonUpdateable', 'transitionType',
];

/** The same for its auto layout. */
export const STACK_FIELD_NAMES: Names = [
  'stackMode', 'stackSpacing', 'stackPadding', 'stackPaddingRight', 'stackPaddingBottom', 'stackCounterAlign',
  'stackJustify', 'stackCounterAlignItems', 'stackPrimaryAlignItems', 'stackPrimarySizing', 'stackCounterSizing',
  'stackVerticalPadding', 'stackHorizontalPadding', 'stackWrap', 'stackPositioning', 'stackChildPrimaryGrow',
  'stackChildAlignSelf', 'stackCounterSpacing', 'bordersTakeSpace', 'stackReverseZIndex',
];
