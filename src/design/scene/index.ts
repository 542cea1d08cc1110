/*
 * `src/design/scene/` holds a design: `SceneGraph` with a flat record for every layer, and everything that works on it, in Node too. In
 * `document/`, `NodeTree` answers questions about the layers, `NodeGraph` changes them, and `SceneGraph` joins to both what stands in the other
 * folders. Unlike an animation project, its records change in place, which only the graph does; the types refuse it to everybody else.
 *
 * What lies in a field is replaced, never changed, so whoever keeps a value keeps it as it was (`childIds` alone must be copied). All that the
 * document does with a field follows from its row in the tables of `fields/`: how it is copied and scaled, who takes it over from a component,
 * what moves with it, which variables it can follow.
 *
 * Every change takes the one way of `document/writeNode.ts` or `moveNodes.ts`: first `observeNodeChanges` sees the record as it is, then it
 * changes and what was worked out from it is forgotten, then an event tells what was written. Inside `withBufferedEvents` events wait until all is
 * done. `recordGraphChange` watches any work, and `restoreGraphChange` takes it back and does it again, with the very same records.
 *
 * A new value in `updateNode` lets go of the shared style that gave the old one. Values that nobody chose for the layer, such as those of
 * variables, are written with `withStyleIds` and keep it.
 *
 * An instance has layers of its own, each linked by `componentId` to the one that it follows. `components/syncInstances.ts` finds these pairs
 * again however the component was rebuilt, and `syncedChanges.ts` says what a layer takes over. What `instanceOverrides` names stays.
 * `settledLayers.ts` knows which layers had nothing to take over and needn't be compared again until something about them changes.
 */

export { bytesToHex } from '@noble/hashes/utils.js';
export { ResourceCache } from './cache/ResourceCache';
export { toOklchColor } from './colors/colorSpaces';
export { colorToHex, colorToHexAlpha, parseColor, readColor } from './colors/colorTexts';
export * from './colors/contrastColor';
export {
  colorToCss,
  fillColorForNode,
  okhclToDocumentColor,
  resolveDocumentColor,
  strokeColorForNode,
} from './colors/resolveColor';
export { bindingName, boundFieldOf, namesBindings } from './components/bindingNames';
export * from './components/ComponentProperty';
export { cloneTree } from './components/cloneTree';
export {
  canInstantiateInto,
  createCycleCheck,
  findSafeInsertParent,
  wouldCreateComponentCycle,
} from './components/componentCycles';
export * from './components/componentOrder';
export {
  componentPropertyBlocker,
  findPropertyReferences,
  getComponentPropertyDefinitions,
  newPropertyId,
  removeComponentProperty,
  resolveComponent,
  sameProperty,
  setInstancePropertyValue,
} from './components/componentProperties';
export { scaledTo } from './components/copyIntoInstance';
export {
  cloneInstanceOverrides,
  createInstanceOverrides,
  type InstanceOverrides,
  type InstanceOverridesDraft,
} from './components/InstanceOverrides';
export { keepInstanceSizes } from './components/keepInstanceSizes';
export { layersBelow } from './components/layersBelow';
export { instancesAround, outermostInstance } from './components/links';
export { findInstancesBelow, findMainComponent, instanceName } from './components/mainComponent';
export { markInstanceOverrides } from './components/markInstanceOverrides';
export { forEachOverride, getOverrideValue, isOverridden, overridesOf, setOverrideFlag } from './components/overrides';
export { pairLayers } from './components/pairLayers';
export { parseInstanceOverrides } from './components/parseInstanceOverrides';
export { chosenPropertyValue, settlesProperty } from './components/propertyValues';
export { restoreLostComponents } from './components/restoreLostComponents';
export { settleBoxes } from './components/settledBoxes';
export { findSwitchableComponent, isStandIn, pastedPageName, removeUnusedComponents } from './components/standIns';
export { PLACEMENT_FIELDS } from './components/syncFields';
export * from './corners/cornerRadius';
export { analyzeCornerVertices, type CornerVertex } from './corners/cornerVertices';
export { networkWithRadii } from './corners/networkWithRadii';
export { hasVertexCornerRadius, traceRoundedLoop } from './corners/roundedLoops';
export {
  appendRoundedVectorPath,
  applyVectorCornerRounding,
  roundedVectorFillGeometry,
} from './corners/roundedVectors';
export { smoothBoxPath, usesSmoothCorners } from './corners/smoothBoxPath';
export { type PathCommand, smoothCornerPath } from './corners/smoothCornerPath';
export { IS_BROWSER } from './defaults/environment';
export {
  CJK_FALLBACK_FONTS_APPLE,
  CJK_FALLBACK_FONTS_LINUX,
  CJK_FALLBACK_FONTS_WEB,
  CJK_FALLBACK_FONTS_WINDOWS,
  DEFAULT_FONT_FAMILY,
} from './defaults/fonts';
export {
  AI_ACTIVE_COLOR,
  AI_DONE_COLOR,
  AI_PULSE_PERIOD,
  CARET_COLOR,
  COMPONENT_COLOR,
  COMPONENT_SET_BORDER_WIDTH,
  CONTAINER_HIGHLIGHT_ALPHA,
  DASHED_OUTLINE_ALPHA,
  DEFAULT_SELECTION_THEME,
  HANDLE_DOT_RADIUS,
  ISSUE_BADGE_OUTSET,
  ISSUE_ERROR_COLOR,
  ISSUE_FILL_ALPHA,
  ISSUE_OTHER_COLOR,
  ISSUE_STROKE_WIDTH,
  ISSUE_WARNING_COLOR,
  LAYOUT_OVERLAY_STROKE_WIDTH,
  MARQUEE_FILL_ALPHA,
  MEASURE_COLOR,
  OUTLINE_DASH,
  PADDING_BADGE_COLOR,
  PADDING_OVERLAY_FILL,
  PADDING_OVERLAY_STROKE,
  RULER_BACKGROUND,
  RULER_HIGHLIGHT_ALPHA,
  RULER_MAJOR_TICK,
  RULER_MINOR_TICK,
  RULER_SIZE,
  RULER_TEXT_COLOR,
  RULER_TICK_COLOR,
  SECONDARY_OUTLINE_ALPHA,
  SELECTION_COLOR,
  SLOT_COLOR,
  SLOT_FILL_ALPHA,
  SNAP_COLOR,
  SPACING_BADGE_COLOR,
  SPACING_OVERLAY_FILL,
  SPACING_OVERLAY_STROKE,
  STRONG_OUTLINE_ALPHA,
  TEXT_SELECTION_ALPHA,
  VALUE_BADGE_HEIGHT,
  VALUE_BADGE_PADDING,
  VALUE_BADGE_RADIUS,
} from './defaults/overlays';
export * from './defaults/paints';
export * from './defaults/pointer';
export * from './document/cloneSceneGraph';
export { hasOutlineOfFile } from './document/combinedOutlines';
export { designLimits } from './document/designLimits';
export {
  GLYPH_AFFECTING_KEYS,
  LAYOUT_AFFECTING_KEYS,
  TEXT_AUTOSIZE_KEYS,
  TEXT_CONTENT_KEYS,
  TEXT_STYLE_KEYS,
} from './document/fieldSets';
export { letteredText } from './document/letteredText';
export { getImpactRootIds, type MutationImpact } from './document/mutationImpact';
export type { NodeEvents } from './document/NodeEvents';
export { SceneGraph } from './document/SceneGraph';
export { createTinyEmitter, type TinyEmitter } from './document/TinyEmitter';
export { withStyleIds } from './document/writeNode';
export { type FieldWith, fieldsWith } from './fields/nodeFields';
export { fieldsOfStyle, styleFieldOf } from './fields/styleFields';
export { affineToMatrix, applyAffine, invertAffine, isIdentityAffine } from './geometry/affineTransforms';
export {
  boundsOfPoints,
  boundsToRect,
  growBounds,
  intersectBounds,
  mergeBounds,
  rectCenter,
  rectCorners,
  rectHolds,
  rectsOverlap,
  rectToBounds,
  unionBoundsPair,
} from './geometry/boxes';
export { decomposeMatrix } from './geometry/decomposeMatrix';
export { fittingView } from './geometry/fittingView';
export { GeometryBlobWriter } from './geometry/GeometryBlobWriter';
export type { GeometryBlob, GeometryPath } from './geometry/GeometryPath';
export { geometryBounds } from './geometry/geometryBounds';
export { visitGeometryCommands } from './geometry/geometryCommands';
export * from './geometry/getNodeSpace';
export {
  getLocalMatrix,
  isFlatLine,
  isTranslationOnly,
  isTurned,
  placeOfOwnBox,
  TRANSFORM_FIELDS,
  turnUpsideDown,
} from './geometry/localMatrix';
export type { Point } from './geometry/Point';
export { pathCommandsToGeometryBlob } from './geometry/pathCommandsToGeometryBlob';
export { placementOf } from './geometry/placementOf';
export type { Bounds, Rect, Size } from './geometry/Rect';
export { roundTo, roundTo3 } from './geometry/roundTo';
export { scaleGeometry, transformGeometryBlob } from './geometry/transformGeometry';
export type { VectorNetwork, VectorRegion, VectorSegment, VectorVertex, WindingRule } from './geometry/VectorNetwork';
export { transformVectorNetwork } from './geometry/vectorNetworks';
export { boundsOfSubtrees, nodeVisualBounds } from './geometry/visualBounds';
export {
  boundsInNodeSpace,
  containerWorldMatrix,
  getAxisAlignedWorldBounds,
  getWorldMatrix,
  type ResizeHandle,
  towardsContainer,
} from './geometry/worldMatrix';
export { closedStops, mixColors } from './gradients/closedStops';
export { getGradientEditTarget, gradientOverlayForEdit } from './gradients/gradientEdit';
export { dragGradientHandle, gradientPositionAt } from './gradients/gradientHandles';
export {
  GRADIENT_HANDLE_METRICS,
  type GradientOverlay,
  type GradientOverlayHit,
  hitGradientOverlay,
} from './gradients/gradientOverlay';
export { gradientSize } from './gradients/gradientSize';
export {
  getGradientParameters,
  isGradientPaintType,
  linearGradientTransform,
  radialGradientTransform,
  setGradientParameters,
} from './gradients/gradientTransforms';
export { guidesOnPage } from './guides/guidesOnPage';
export * from './icons/iconFingerprint';
export {
  getIconRecord,
  getIconTint,
  type IconTint,
  matchesIconName,
  setIconRecord,
  setIconTint,
} from './icons/iconMetadata';
export { defaultIdGenerator } from './identifiers/defaultIdGenerator';
export { hashBytes } from './identifiers/hashBytes';
export { randomBelow, randomInt32 } from './identifiers/randomValues';
export * from './identifiers/textKey';
export type { GridTrack } from './layout/GridTrack';
export type { Guide } from './layout/Guide';
export { layoutGridColumns, layoutGridLines } from './layout/gridBands';
export type { LayoutGrid } from './layout/LayoutGrid';
export { assertEditable, getEditability } from './libraries/editability';
export {
  getComponentBehaviour,
  getTextPropertyId,
  getVariantProperties,
  setComponentBehaviour,
} from './metadata/behaviours';
export type { BehaviourKind, ComponentBehaviour } from './metadata/ComponentBehaviour';
export {
  ENGINE_PLUGIN_ID,
  encodeEngineMetadata,
  readEngineMetadata,
  removeEngineMetadata,
  writeEngineMetadata,
} from './metadata/engineMetadata';
export type { NodeMetadataKey } from './metadata/NodeMetadataKey';
export * from './metadata/nodeMetadataKeys';
export type { ShaderComponentNode, ShaderEntry, ShaderPreset } from './metadata/ShaderEntry';
export { formatSchemaIssues } from './metadata/schemas';
export * from './metadata/shaders';
export { createDesignNode } from './nodes/createDesignNode';
export type { AxisSizing, Constraint, DesignNode, NodeChanges, NodeField } from './nodes/DesignNode';
export {
  CLIPPING_NODE_TYPES,
  CONTAINER_NODE_TYPES,
  canLayOut,
  type DesignNodeType,
  designNodeTypes,
  GROUP_NODE_TYPES,
} from './nodes/DesignNodeType';
export type { ExportFormat, ExportSetting } from './nodes/ExportSetting';
export { keepsOutlines } from './nodes/isDrawnByOutline';
export type { EnabledLibrary } from './nodes/LibrarySource';
export type { PluginDataEntry } from './nodes/PluginDataEntry';
export { createSourceMetadata, type FigSource, type SourceMetadata } from './nodes/SourceMetadata';
export { type BlendMode, blendModes } from './paints/BlendMode';
export type { Color, ColorSpace } from './paints/Color';
export { castsWhatItHolds, NODES_WITHOUT_SHADOWS } from './paints/castsWhatItHolds';
export type { Effect, EffectType } from './paints/Effect';
export { hasGround } from './paints/hasGround';
export { imageFillMatrix } from './paints/imageFillMatrix';
export { imagesOf } from './paints/imagesOf';
export { isOpaque } from './paints/isOpaque';
export { type MaskGroup, maskGroups } from './paints/maskGroups';
export { maskingLayer } from './paints/maskingLayer';
export type { AffineTransform, GradientStop, Paint, PaintType } from './paints/Paint';
export type { Stroke, StrokeAlign, StrokeCap, StrokeJoin } from './paints/Stroke';
export { strokeShapeFields } from './paints/strokeShapeFields';
export { getLockedAspectRatio } from './resizing/aspectRatio';
export { followParent } from './resizing/followParent';
export { type GeometrySnapshot, getSnapshotChildren, snapshotGeometry } from './resizing/geometrySnapshot';
export { type Constraints, getConstraints, sharedConstraints } from './resizing/getConstraints';
export { forgetHuggedSize, getHuggedSize, rememberHuggedSize } from './resizing/huggedSizes';
export { geometryAtSize, outlineAtSize } from './resizing/outlineAtSize';
export { isOnItsSide, placeInRoom } from './resizing/resizeAsItLies';
export { resizeChildrenByConstraints } from './resizing/resizeChildrenByConstraints';
export { resizeWithConstraintsExact, scaleChildRect } from './resizing/resizeWithConstraints';
export { LENGTH_FIELDS, scaleNodeFields } from './resizing/scaleNodeFields';
export {
  getSizingMode,
  givenSizeChange,
  isPlacedByLayout,
  isRowOrColumn,
  type LayoutAxis,
  possibleSizingModes,
  type SizingMode,
  sizingModeChange,
  sizingModeWithParent,
} from './resizing/sizingModes';
export { detachKeepingSlots } from './slots/detachKeepingSlots';
export { freeDoubledSlots } from './slots/freeDoubledSlots';
export {
  claimSlotContent,
  clearSlotContent,
  getSlotEditContext,
  isPlacedByComponent,
  resetSlotContent,
} from './slots/slotContent';
export { findSlotFrames, getSlotPropertyId, isOwnSlotContent, isSlotAssigned } from './slots/slotFrames';
export {
  createSlotProperty,
  findOwningComponent,
  isSlotCandidate,
  type SlotPropertyChanges,
  updateSlotProperty,
} from './slots/slotProperties';
export { type SnapLine, snapToObjects } from './snapping/snapToObjects';
export { arrowHeadLines, arrowHeadTriangle, cappedEnds, strokeArrows } from './strokes/arrowCaps';
export { drawnStrokes, hasInside, isBesideOutline } from './strokes/drawnStrokes';
export { endCap } from './strokes/endCap';
export { evenBorderWeight, withEvenBorder } from './strokes/evenBorder';
export { lineEnds, lineStrokeEnds } from './strokes/lineStrokes';
export { shareOutside, widthOutside } from './strokes/widthOutside';
export { changedPart } from './text/changedPart';
export { escapeRegExp } from './text/escapeRegExp';
export { lettersCarryColors } from './text/lettersCarryColors';
export * from './text/listMarkers';
export { heightShares, placeAtTextSize, textAlignmentShares } from './text/placeAtTextSize';
export { resolveTextDirection } from './text/resolveTextDirection';
export type { CharacterStyle, Hyperlink, StyleRun } from './text/StyleRun';
export * from './text/styleRuns';
export type { TextGlyph } from './text/TextGlyph';
export type { ListType, TextParagraph } from './text/TextParagraph';
export type { TextPath } from './text/TextPath';
export type { FontFeature, FontVariation, TextCase, TextDecoration } from './text/TextStyle';
export {
  getParagraph,
  hasListParagraphs,
  hasParagraphSpacing,
  MAX_LIST_INDENT,
  PARAGRAPH_SPACING_KEYS,
  paragraphIndexAt,
  paragraphValue,
  rangeParagraphs,
  replaceInParagraphs,
  setListIndent,
  setListType,
  splitLines,
  trimTrailingParagraphs,
} from './text/textParagraphs';
export { traceMark } from './tracing/traceMark';
export { applyTransfer } from './transfer/applyTransfer';
export { joinKnownResources } from './transfer/joinKnownResources';
export { planTransfer } from './transfer/planTransfer';
export { overrideReference } from './transfer/remapNodeForTransfer';
export { keyStyles } from './transfer/styleKeys';
export { propertyTypesOf } from './transfer/TransferMaps';
export { createFitCheck } from './undo/createFitCheck';
export { type EditsElsewhere, editsBetween } from './undo/EditsElsewhere';
export type { FieldState, GraphChange } from './undo/GraphChange';
export { keepWording } from './undo/keepWording';
export { recordGraphChange } from './undo/recordGraphChange';
export { restoreGraphChange } from './undo/restoreGraphChange';
export type { UndoEntry } from './undo/UndoEntry';
export { UndoManager } from './undo/UndoManager';
export { applyBoundVariables, type BindingScope, usersOfVariables } from './variables/applyBoundVariables';
export { isScaledBindingField, paintOfBinding, TEXT_STYLE_PROPERTIES } from './variables/bindingFields';
export {
  boundNumberValues,
  boundPaintColors,
  boundScalarValues,
  boundStrokeWeights,
  boundTextRunValues,
  boundTextWidth,
} from './variables/boundValues';
export { sortedModes } from './variables/collections';
export { libraryKey } from './variables/libraryKey';
export { isAlias } from './variables/resolveVariable';
export { remapTextRunReferences } from './variables/textRunReferences';
export {
  CODE_SYNTAX_PLATFORMS,
  VARIABLE_SCOPES,
  type Variable,
  type VariableExpression,
  type VariableType,
  type VariableValue,
} from './variables/Variable';
export type { VariableCollection, VariableMode } from './variables/VariableCollection';
export { defaultVariableValue } from './variables/variables';
export { appendChain } from './vectors/appendSegments';
export { geometryBlobToPath, vectorNetworkToPaths, vectorStrokeCenterPath } from './vectors/drawingPaths';
export { handleKey, type TangentField } from './vectors/handleKeys';
export { edgeSegments, looseSegments } from './vectors/looseSegments';
export { strokeLines } from './vectors/strokeLines';
export {
  pathCommandsToData,
  polygonPointsAttribute,
  strokeLinesToPathData,
  vectorNetworkToSVGPaths,
} from './vectors/svgPaths';
export { vectorNetworkBounds } from './vectors/vectorNetworkBounds';
export { vectorNetworkToGeometry } from './vectors/vectorNetworkToGeometry';
export { hasNoArea, noArea } from './vectors/withoutArea';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { type Matrix, Matrix2D } from '#basics';
export type { ResourceCacheOptions } from './cache/ResourceCache';
export { getDefaultColorSpace } from './colors/colorSpaces';
export { normalizeColor } from './colors/normalizeColor';
export { fillOkhclEntry, type ResolvedColor, strokeOkhclEntry } from './colors/resolveColor';
export { findEnclosingInstance } from './components/overrides';
export {
  INSTANCE_SYNC_FIELDS,
  OVERRIDABLE_FIELDS,
  SYNCED_CHILD_FIELDS,
  TEXT_OVERRIDE_FIELDS,
} from './components/syncFields';
export { vectorNetworkToPathData } from './corners/roundedVectors';
export { IS_DESKTOP_HOST } from './defaults/environment';
export { SECTION_TITLE_FONT_FAMILY, SECTION_TITLE_FONT_FILE } from './defaults/fonts';
export { RULER_MAJOR_EPSILON, RULER_TEXT_BASELINE } from './defaults/overlays';
export { CommittedGraphEventError } from './document/CommittedGraphEventError';
export { TEXT_LAYOUT_KEYS, TEXT_PICTURE_KEYS } from './document/fieldSets';
export { GraphEventEmitter } from './document/GraphEventEmitter';
export { captureMutationImpact, createMutationImpact, trackMutationImpact } from './document/mutationImpact';
export { detachReplacedStyles } from './document/writeNode';
export { applyInverseAffine } from './geometry/affineTransforms';
export { unionNodeRects } from './geometry/boxes';
export { geometryCommandArity } from './geometry/geometryCommands';
export { getRotationOrigin } from './geometry/localMatrix';
export { polygonPoints } from './geometry/polygonPoints';
export { cloneVectorNetwork, normalizeVectorNetwork } from './geometry/vectorNetworks';
export { subtreeVisualBounds, unionBoundsOfNodes } from './geometry/visualBounds';
export { getResizeHandles, getWorldGeometry } from './geometry/worldMatrix';
export { gradientHandlePoints, gradientStopPoint, snapToAngleStep } from './gradients/gradientHandles';
export { gradientOverlay } from './gradients/gradientOverlay';
export { linearGradientTransformForBox } from './gradients/gradientTransforms';
export { type IconRecord, iconBareName } from './icons/iconMetadata';
export { randomHex } from './identifiers/randomValues';
export { layoutGridCount } from './layout/gridBands';
export { ReadOnlyLibraryDefinitionError } from './libraries/editability';
export { componentHasBehaviour, getBehaviourOwner, remapBehaviourIds } from './metadata/behaviours';
export type { CommentReply, CommentThread } from './metadata/CommentThread';
export { BEHAVIOUR_KINDS, BEHAVIOUR_STATES } from './metadata/ComponentBehaviour';
export {
  hasEngineMetadata,
  isEngineMetadataEntry,
  readEngineMetadataEntries,
  writeEngineMetadataEntries,
} from './metadata/engineMetadata';
export { safeParseSchema } from './metadata/schemas';
export { cloneNodeFields } from './nodes/cloneNodeFields';
export {
  cloneEffects,
  cloneGeometry,
  clonePaint,
  clonePaints,
  cloneStroke,
  cloneStrokes,
  cloneStyleRuns,
  cloneTextGlyphs,
} from './nodes/cloneRecords';
export type { SymbolLink } from './nodes/DesignNode';
export { EXPORT_FORMATS } from './nodes/ExportSetting';
export { effectOutsets } from './paints/effectOutsets';
export type { ImageScaleMode } from './paints/Paint';
export { aspectRatioChange } from './resizing/aspectRatio';
export { constrainAxis, constrainAxisExact, fitAxisToSize } from './resizing/constrainAxis';
export { keepAspectRatio, resizeWithConstraints } from './resizing/resizeWithConstraints';
export { scaleBindingScales } from './resizing/scaleNodeFields';
export { resizeSizingChange, sizingModeBlocker } from './resizing/sizingModes';
export type { SlotEditContext } from './slots/slotContent';
export { getSlotPropertyName } from './slots/slotNames';
export { DEFAULT_SLOT_SETTINGS, uniquePropertyName } from './slots/slotProperties';
export {
  ARROW_HEAD_UNIT,
  type ArrowCapPlacement,
  arrowCapStrokeExtent,
  isArrowCap,
  lineArrowCaps,
  openPathEndpoints,
} from './strokes/arrowCaps';
export { miterFactor, strokeOutset } from './strokes/strokeOutset';
export type { TextDecorationStyle } from './text/TextStyle';
export { remapParagraphs, withField } from './text/textParagraphs';
export { listenToTraces, type TraceEvent } from './tracing/traceMark';
export { captureTransferState } from './transfer/captureTransferState';
export { nodeReferences } from './transfer/nodeReferences';
export { remapNodeForTransfer } from './transfer/remapNodeForTransfer';
export { remapVariableResources } from './transfer/remapVariableResources';
export { revertTransfer } from './transfer/revertTransfer';
export type { TransferPlan } from './transfer/TransferPlan';
export type { UndoBatch } from './undo/UndoEntry';
export {
  BOOLEAN_BINDING_FIELDS,
  SCALAR_BINDING_FIELDS,
  STRING_BINDING_FIELDS,
  TEXT_RUN_BINDING_FIELDS,
} from './variables/bindingFields';
export { findScaleOwner } from './variables/bindVariable';
export type { ModeChoice } from './variables/resolveVariable';
export { collectTextRunReferences } from './variables/textRunReferences';
export type { CodeSyntaxPlatform, VariableAlias, VariableScope } from './variables/Variable';
export { variableValueToText } from './variables/variableValueToText';
export { appendLoop, appendSegment, appendSegmentsToPath } from './vectors/appendSegments';
export { fitCircleToPoints } from './vectors/fitCircleToPoints';
export { parseHandleKey } from './vectors/handleKeys';
export { simplifyPencilPoints, smoothClosedPencilStroke, smoothPencilStroke } from './vectors/pencilStrokes';
export { chainSegments, walkSegmentRuns } from './vectors/segmentChains';
export { detectStrokeRibbon, recoverStrokeCenterline } from './vectors/strokeRibbon';
export { segmentsToPathData, vectorLoopToPathData } from './vectors/svgPaths';
