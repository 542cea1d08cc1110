/*
 * A project (`project/AnimationProject.ts`) is a plain record that never changes in place: every edit is a function from the old record to a new
 * one that shares all that stayed the same. `evaluateScene` prepares a project once; `at(time)` gives the layers that show, each posed by its keys
 * (`keyframes/`) and with what it instances at that composition's own time (`compositions/`). `layerToSvg` draws a layer from its outline
 * (`outline/`), and `sceneToSvgDocument` joins them into one SVG.
 *
 * The same frame always gives the same text, as long as it is shown in its own size: in small pictures fine effects are written for theirs
 * (`drawing/effectScale.ts`). Where browsers count an effect's pixels differently, its filter has units of its own (`filters/filterUnits.ts`), which
 * follow from how large the frame shows the layer. Pages show frames through `createSceneView`, which leaves out effects that would hold the page
 * (`drawing/slowEffects.ts`), and fails where the rest would hold it, too: when `checkTime`, which is asked at each layer and each round corner, says
 * so, or when the browser would paint for too long (`drawing/paintingTime.ts`). Files are written without that limit. Previews appear one after
 * another (`drawInTurn`), and one whose frames hold the page all the same stands still until the user plays it.
 */

export { isAllowedSvgAttribute } from './artwork/isAllowedSvgAttribute';
export { sanitizeCssDeclarations, sanitizeSvgCss } from './artwork/sanitizeSvgCss';
export { validatePreservedSvg } from './artwork/validatePreservedSvg';
export { mostPointsOf } from './checks/isTooComplex';
export { compositionSeconds, layerLimits, projectLimits } from './checks/projectLimits';
export { beyondFile, projectSize } from './checks/projectSize';
export { drawnPoints, validateDrawnPoints } from './checks/validateDrawnPoints';
export { validateLayerGradient } from './checks/validateLayerGradient';
export { validateProjectGraph } from './checks/validateProjectGraph';
export { validateProjectImages, validateProjectSize } from './checks/validateProjectImages';
export { validateProjectMedia } from './checks/validateProjectMedia';
export { validateVectorGeometry } from './checks/validateVectorGeometry';
export { isShownBackground } from './colors/isShownBackground';
export { withPaint } from './colors/withPaint';
export { compositionAsProject, storeCompositionView } from './compositions/compositionAsProject';
export { createCompositionInstanceLayer, insertCompositionInstance } from './compositions/compositionInstance';
export { namedCompositions } from './compositions/compositionName';
export { isLayerActiveAt, lastFrameTime, mapCompositionTime, plainSourceTime } from './compositions/compositionTime';
export { createComposition } from './compositions/createComposition';
export { copyTitle, duplicateProject } from './compositions/duplicateProject';
export { groupId, isGroup } from './compositions/groupId';
export { groupLayersIntoComposition } from './compositions/groupLayersIntoComposition';
export { mergeClipboardProject } from './compositions/mergeClipboardProject';
export { shownTime } from './compositions/shownTime';
export { splitLayerAtTime, splitTimeInLayer } from './compositions/splitLayerAtTime';
export { stretchedFrame } from './compositions/stretchedFrame';
export { trimLayerStartAt } from './compositions/trimLayerStartAt';
export { withCopiedLayers } from './compositions/withCopiedLayers';
export { type TimesWithin, withDuration } from './compositions/withDuration';
export { withLayerEnd } from './compositions/withLayerEnd';
export { withMovedEnd } from './compositions/withMovedEnd';
export { isClip, withoutLeftClips, withoutUnusedClips } from './compositions/withoutUnusedClips';
export { withoutLeftGroups, withRoom } from './compositions/withRoom';
export { withGroupsToEnd } from './compositions/withScenesToEnd';
export { withSpeed } from './compositions/withSpeed';
export { withStillLayersLasting } from './compositions/withStillLayersLasting';
export { effectScale } from './drawing/effectScale';
export { evaluateScene, type Scene, type SceneNode } from './drawing/evaluateScene';
export { gradientToSvg } from './drawing/gradientToSvg';
export { layerToSvg } from './drawing/layerToSvg';
export { escapeMarkup } from './drawing/markup';
export { paintsTooMuch, paintTooMuchTogether } from './drawing/paintsTooMuch';
export { rememberContent } from './drawing/recentContents';
export { projectToSvg, sceneToSvgDocument } from './drawing/sceneToSvgDocument';
export { createSceneView } from './drawing/sceneView';
export { hasSlowEffects } from './drawing/slowEffects';
export { stretchFactor } from './drawing/stretchFactor';
export { afterEffectsEffectName } from './effects/afterEffectsEffectName';
export { changeOfParameter } from './effects/changeOfParameter';
export { createEffect } from './effects/createEffect';
export { EffectCatalog } from './effects/EffectCatalog';
export type { EffectDefinition, EffectParameterDefinition } from './effects/EffectDefinition';
export { effectExportSupportNote } from './effects/effectExportSupportNote';
export { effectParamsAt, restParameter } from './effects/effectParamsAt';
export { getEffectDefinition } from './effects/getEffectDefinition';
export { keyableEffectParameter } from './effects/keyableEffectParameter';
export { moveEffectKeyframe } from './effects/moveEffectKeyframe';
export { removeEffectKeyframe } from './effects/removeEffectKeyframe';
export { setEffectKeyframe } from './effects/setEffectKeyframe';
export { setEffectParameter } from './effects/setEffectParameter';
export { snapEffectTime } from './effects/snapEffectTime';
export { toggleEffectKeyframe } from './effects/toggleEffectKeyframe';
export { maxEffectKeysPerTrack, maxEffectsPerLayer, validateLayerEffects } from './effects/validateLayerEffects';
export { withEffectParameter } from './effects/withEffectParameter';
export { withEffectTrack } from './effects/withEffectTrack';
export { fileLayerRanges, storableValue } from './file/fileLayerRanges';
export { hasValidFrame } from './file/hasValidFrame';
export { heldInRanges } from './file/heldInRanges';
export { inStrictForm } from './file/inStrictForm';
export { isKnownThroughout } from './file/isKnownThroughout';
export { isProjectColor } from './file/normalizeProjectColor';
export { largestProjectFile, parseProjectFile } from './file/parseProjectFile';
export { parseProjectSchema } from './file/parseProjectSchema';
export { fieldSchemas, longestDuration } from './file/projectSchema';
export { propertyShape } from './file/propertyShape';
export { readBack } from './file/readBack';
export { schemaFault } from './file/schemaFault';
export { schemaPropertyRanges } from './file/schemaPropertyRanges';
export { withKeysInOrder } from './file/withKeysInOrder';
export { effectsReach, layerEffectsToSvgFilter } from './filters/layerEffectsToSvgFilter';
export { addKeyOnCurve } from './keyframes/addKeyOnCurve';
export { adjacentKeyframe } from './keyframes/adjacentKeyframe';
export { changeOfAll, isAmount } from './keyframes/changeOfAll';
export { cubicBezierAt, easingCurves, easingProgress, isValidBezier } from './keyframes/easing';
export { type EasingPreset, easingPresets, keyEasingClass } from './keyframes/easingPresets';
export { frameIndexAt, isKeyOnFrame, meantTime, snapToFrame, snapToNearFrame } from './keyframes/frameGrid';
export {
  type EasingName,
  easingNames,
  isKeyAt,
  type KeyBezier,
  type Keyframe,
  sameKeyTime,
  type Track,
} from './keyframes/Keyframe';
export { keyframeValueAt, sortedByTime } from './keyframes/keyframeValueAt';
export { isReadyMade, keyMaker, newKeyId, partnerKeyId, trackMaker } from './keyframes/keyMaker';
export { keysWithin } from './keyframes/keysWithin';
export { layerKeys } from './keyframes/layerKeys';
export { type LayerPose, layerPoseAt, propertyValueAt } from './keyframes/layerPoseAt';
export { mapLayerTracks } from './keyframes/mapLayerTracks';
export { mapTracks } from './keyframes/mapTracks';
export { placeBetween } from './keyframes/placeBetween';
export { restValue } from './keyframes/restValue';
export { deleteSelectedKeyframes } from './keyframes/selection/deleteSelectedKeyframes';
export {
  type AnyKeyRef,
  type EffectKeyRef,
  type KeyRef,
  keyRefString,
  sameKeyRef,
  uniqueKeyRefs,
} from './keyframes/selection/KeyRef';
export { resolveKeyRefs } from './keyframes/selection/resolveKeyRefs';
export { setSelectedEasing, toggleHoldEasing, toggleKeyEasing } from './keyframes/selection/selectedEasing';
export { duplicateSelectedKeyframes, shiftSelectedKeyframes } from './keyframes/selection/shiftSelectedKeyframes';
export { snapKeyframeTime } from './keyframes/selection/snapKeyframeTime';
export { trackOfKey, withTrackOfKey } from './keyframes/selection/trackOfKey';
export { setKeyframe, setPropertyValue } from './keyframes/setKeyframe';
export { splitEasingCurve } from './keyframes/splitEasingCurve';
export {
  type KeyframeGroup,
  keyframeGroupOf,
  keyframeGroupProperties,
  toggleKeyframesAt,
} from './keyframes/toggleKeyframesAt';
export { trackEntries } from './keyframes/trackEntries';
export { withAddition } from './keyframes/withAddition';
export { withMotionBehind } from './keyframes/withMotionBehind';
export { withoutCompanions } from './keyframes/withoutCompanions';
export { withoutKeys } from './keyframes/withoutKeys';
export { withPartedCurve } from './keyframes/withPartedCurve';
export { withProperty } from './keyframes/withProperty';
export { withTrack } from './keyframes/withTrack';
export { applyMotionPreset, type MotionOptions } from './motion/applyMotionPreset';
export { motionKind, type TransitionId, transitionKinds } from './motion/motionKind';
export { findMotionPreset, type MotionPreset, motionPresets } from './motion/motionPresets';
export { setInMotion } from './motion/setInMotion';
export { withMotionsAt } from './motion/withMotionsAt';
export { withoutRemains } from './motion/withoutRemains';
export { contourFields } from './outline/contourFields';
export { hasTangledCorners } from './outline/hasTangledCorners';
export { contourBounds, type KnownBounds, layerBounds, layerBoundsAt, sharpBounds } from './outline/layerBounds';
export { compositionMatrix, layerMatrix, layerMatrixBack, placingProperties, unplaced } from './outline/layerMatrix';
export { layerContours, layerOutline, pointSpan, scaledContour } from './outline/layerOutline';
export { contourToPathData, layerPathData } from './outline/layerPathData';
export { layerPointToParent } from './outline/layerPointToParent';
export { layerThrough } from './outline/layerThrough';
export { pathLayerFromContours } from './outline/pathLayerFromContours';
export { resizeBox } from './outline/resizeBox';
export { roundedLayerContours } from './outline/roundedLayerContours';
export { withPoints } from './outline/withPoints';
export { largestArtworkPicture } from './pictures/artworkWithPicture';
export { largestPicture, longestPictureSide } from './pictures/readPictureUrl';
export { replacePicture } from './pictures/replacePicture';
export { showsOnePicture } from './pictures/shownPictures';
export { validateEmbeddedImage } from './pictures/validateEmbeddedImage';
export { withEvenScale } from './pictures/withEvenScale';
export type { EffectLook } from './presets/EffectLook';
export { keyframeBudget } from './presets/keyframeBudget';
export { placeEffectPreset } from './presets/placeEffectPreset';
export { presetFitsBudget } from './presets/presetFitsBudget';
export { presetFrameRange } from './presets/presetFrameRange';
export { scaleEffectPresetParams } from './presets/scaleEffectPresetParams';
export * from './project/AnimationProject';
export { createLayer } from './project/createLayer';
export { createProject } from './project/createProject';
export { forEachProperty } from './project/forEachProperty';
export { firstLayerFields, layerFields, layerFieldsFor } from './project/layerFields';
export { layerWithNewIds } from './project/layerWithNewIds';
export { mapLayerValues } from './project/mapLayerValues';
export { offsetLayers } from './project/offsetLayers';
export type { ProjectSummary } from './project/ProjectSummary';
export { placedLayerCopy } from './project/placedLayerCopy';
export { type ProjectFormat, projectFormats } from './project/projectFormats';
export { countLayerPoints, layerContourList, listAllLayers, withEachLayer } from './project/projectLayers';
export {
  compositionFields,
  compositionSettings,
  effectFields,
  type FieldSet,
  frameSettings,
  inFieldOrder,
  keyframeFields,
  projectFields,
  projectSettings,
} from './project/recordFields';
export { timeOfEdit } from './project/timeOfEdit';
export { timeOfLayers } from './project/timeOfLayers';
export { withLayerFields } from './project/withLayerFields';
export { insertLibraryShape } from './shapes/insertLibraryShape';
export { type LibraryShape, shapeCategories, shapeGenerators } from './shapes/shapeLibrary';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export {
  type BezierContour,
  buildSegmentTree,
  filletCurve,
  generateId,
  type MeasuredSegment,
  measureSegment,
  type PathPoint,
  readImageHeader,
  roundPathCorners,
  type SegmentTree,
  type Subpath,
  segmentTreeHits,
  trimSegment,
} from '#basics';
export { type PreservedSvgElement, preservedCssProperties, preservedSvgAttributes, preservedSvgElements } from '#svg';
export { isSafeCssFilter } from './artwork/isSafeCssFilter';
export { isSafeCssValue } from './artwork/isSafeCssValue';
export { validateLayerMedia } from './checks/validateLayerMedia';
export { validateSourceTime } from './checks/validateSourceTime';
export { validateStrokeStyle } from './checks/validateStrokeStyle';
export type { LayerGroup } from './compositions/groupLayersIntoComposition';
export { trimLayerToDuration } from './compositions/trimLayerToDuration';
export { prepareLayerTracks } from './drawing/evaluateScene';
export { safePaintColor } from './drawing/markup';
export { preservedSvgDataUrl } from './drawing/preservedSvgDataUrl';
export { renderLayerAtTime } from './drawing/renderLayerAtTime';
export { colorCorrectionEffects } from './effects/catalog/colorCorrectionEffects';
export { extendedEffectTypes, isExtendedEffectType } from './effects/isExtendedEffectType';
export { normalizeProjectColor } from './file/normalizeProjectColor';
export type { EffectFilterMarkup } from './filters/layerEffectsToSvgFilter';
export { solveBezierX } from './keyframes/easing';
export { sortTrackForEvaluation } from './keyframes/keyframeValueAt';
export { moveSelectedKeyframes } from './keyframes/selection/shiftSelectedKeyframes';
export { removeKeyframe } from './keyframes/setKeyframe';
export { cornerRadiusLimit, cornerRoundingForced } from './outline/layerOutline';
export { layerTransformAttribute } from './outline/layerTransform';
export { isCornerRoundable, roundedLayerOutline } from './outline/roundedLayerContours';
export {
  bezierOutlinePoints,
  ellipseArcPoints,
  petalPoints,
  polarPoint,
  regularPolygonPoints,
  rotatedPoints,
  spiralPoints,
  starburstPoints,
  straightPoints,
} from './shapes/outlinePoints';
