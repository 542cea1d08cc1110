export { isAllowedSvgAttribute } from './artwork/isAllowedSvgAttribute';
export { isNestedDeeply } from './artwork/isNestedDeeply';
export { isSafeCssFilter } from './artwork/isSafeCssFilter';
export { isSafeCssValue } from './artwork/isSafeCssValue';
export { referencesInCss, renameReferences, withoutReferences } from './artwork/localReferences';
export type { PreservedSvgElement } from './artwork/PreservedSvgElement';
export * from './artwork/preservedSvgNames';
export { sanitizeCssDeclarations, sanitizeSvgCss } from './artwork/sanitizeSvgCss';
export { validatePreservedSvg } from './artwork/validatePreservedSvg';
export { clamp } from './checks/clamp';
export { projectLimits } from './checks/projectLimits';
export { validateLayerGradient } from './checks/validateLayerGradient';
export { validateLayerMedia } from './checks/validateLayerMedia';
export { validateProjectGraph } from './checks/validateProjectGraph';
export { validateProjectImages } from './checks/validateProjectImages';
export { validateProjectMedia } from './checks/validateProjectMedia';
export { validateSourceTime } from './checks/validateSourceTime';
export { validateStrokeStyle } from './checks/validateStrokeStyle';
export { validateVectorGeometry } from './checks/validateVectorGeometry';
export { isIdentifier, isIntegerWithin, isNumberWithin, isRecord } from './checks/valueChecks';
export { applyOpacityToColor } from './colors/applyOpacityToColor';
export { colorToHex, hexByte } from './colors/colorToHex';
export { isShownBackground } from './colors/isShownBackground';
export { type Rgba, readColor } from './colors/readColor';
export { compositionAsProject, storeCompositionView } from './compositions/compositionAsProject';
export { createCompositionInstanceLayer, insertCompositionInstance } from './compositions/compositionInstance';
export { isLayerActiveAt, lastFrameTime, mapCompositionTime, plainSourceTime } from './compositions/compositionTime';
export { createComposition } from './compositions/createComposition';
export { copyTitle, duplicateProject } from './compositions/duplicateProject';
export { groupLayersIntoComposition, type LayerGroup } from './compositions/groupLayersIntoComposition';
export { mergeClipboardProject } from './compositions/mergeClipboardProject';
export { splitLayerAtTime, splitTimeInLayer } from './compositions/splitLayerAtTime';
export { trimLayerStartAt } from './compositions/trimLayerStartAt';
export { isClip, withoutLeftClips, withoutUnusedClips } from './compositions/withoutUnusedClips';
export { evaluateScene, prepareLayerTracks, type Scene, type SceneNode } from './drawing/evaluateScene';
export { gradientToSvg } from './drawing/gradientToSvg';
export { layerToSvg } from './drawing/layerToSvg';
export { escapeMarkup, safePaintColor } from './drawing/markup';
export { preservedSvgDataUrl } from './drawing/preservedSvgDataUrl';
export { renderLayerAtTime } from './drawing/renderLayerAtTime';
export { projectToSvg, sceneToSvgDocument } from './drawing/sceneToSvgDocument';
export { createSceneView } from './drawing/sceneView';
export { hasSlowEffects } from './drawing/slowEffects';
export { stretchFactor } from './drawing/stretchFactor';
export { afterEffectsEffectName } from './effects/afterEffectsEffectName';
export { colorCorrectionEffects } from './effects/catalog/colorCorrectionEffects';
export { createEffect } from './effects/createEffect';
export { EffectCatalog } from './effects/EffectCatalog';
export type { EffectDefinition, EffectParameterDefinition } from './effects/EffectDefinition';
export { effectExportSupportNote } from './effects/effectExportSupportNote';
export { effectParamsAt } from './effects/effectParamsAt';
export { getEffectDefinition } from './effects/getEffectDefinition';
export { extendedEffectTypes, isExtendedEffectType } from './effects/isExtendedEffectType';
export { keyableEffectParameter } from './effects/keyableEffectParameter';
export { moveEffectKeyframe } from './effects/moveEffectKeyframe';
export { removeEffectKeyframe } from './effects/removeEffectKeyframe';
export { setEffectKeyframe } from './effects/setEffectKeyframe';
export { setEffectParameter } from './effects/setEffectParameter';
export { snapEffectTime } from './effects/snapEffectTime';
export { toggleEffectKeyframe } from './effects/toggleEffectKeyframe';
export { maxEffectKeysPerTrack, maxEffectsPerLayer, validateLayerEffects } from './effects/validateLayerEffects';
export { fileLayerRanges } from './file/fileLayerRanges';
export { inStrictForm } from './file/inStrictForm';
export { isLargerThan } from './file/isLargerThan';
export { normalizeProjectColor } from './file/normalizeProjectColor';
export { parseProjectFile } from './file/parseProjectFile';
export { parseProjectSchema } from './file/parseProjectSchema';
export { readBack } from './file/readBack';
export { schemaFault } from './file/schemaFault';
export { schemaPropertyRanges } from './file/schemaPropertyRanges';
export { utf8Length } from './file/utf8Length';
export { type EffectFilterMarkup, layerEffectsToSvgFilter } from './filters/layerEffectsToSvgFilter';
export { addKeyOnCurve, withPartedCurve } from './keyframes/addKeyOnCurve';
export { adjacentKeyframe } from './keyframes/adjacentKeyframe';
export { cubicBezierAt, easingCurves, easingProgress, isValidBezier, solveBezierX } from './keyframes/easing';
export { type EasingPreset, easingPresets, keyEasingClass } from './keyframes/easingPresets';
export { frameIndexAt, isKeyOnFrame, snapToFrame } from './keyframes/frameGrid';
export {
  type EasingName,
  easingNames,
  type KeyBezier,
  type Keyframe,
  sameKeyTime,
  type Track,
} from './keyframes/Keyframe';
export { keyframeValueAt, sortedByTime, sortTrackForEvaluation } from './keyframes/keyframeValueAt';
export { layerKeys } from './keyframes/layerKeys';
export { layerPoseAt, propertyValueAt } from './keyframes/layerPoseAt';
export { mapLayerTracks } from './keyframes/mapLayerTracks';
export { mapTracks } from './keyframes/mapTracks';
export { deleteSelectedKeyframes } from './keyframes/selection/deleteSelectedKeyframes';
export { type KeyRef, keyRefString, sameKeyRef, uniqueKeyRefs } from './keyframes/selection/KeyRef';
export { resolveKeyRefs } from './keyframes/selection/resolveKeyRefs';
export { setSelectedEasing, toggleHoldEasing, toggleKeyEasing } from './keyframes/selection/selectedEasing';
export {
  duplicateSelectedKeyframes,
  moveSelectedKeyframes,
  shiftSelectedKeyframes,
} from './keyframes/selection/shiftSelectedKeyframes';
export { snapKeyframeTime } from './keyframes/selection/snapKeyframeTime';
export { removeKeyframe, setKeyframe, setPropertyValue } from './keyframes/setKeyframe';
export { splitEasingCurve } from './keyframes/splitEasingCurve';
export { type KeyframeGroup, keyframeGroupProperties, toggleKeyframesAt } from './keyframes/toggleKeyframesAt';
export { withTrack } from './keyframes/withTrack';
export { applyMotionPreset, type MotionOptions } from './motion/applyMotionPreset';
export { findMotionPreset, type MotionPreset, motionPresets } from './motion/motionPresets';
export type { BezierContour, Vector } from './outline/BezierContour';
export { type Box, boxAround } from './outline/Box';
export { type Cubic, contourOfCubics } from './outline/Cubic';
export { contourFields } from './outline/contourFields';
export { filletCurve } from './outline/corners/filletCurve';
export { type MeasuredSegment, measureSegment } from './outline/corners/measureSegment';
export { buildSegmentTree, type SegmentTree } from './outline/corners/segmentTree';
export { segmentTreeHits } from './outline/corners/segmentTreeHits';
export { trimSegment } from './outline/corners/trimSegment';
export { cubicExtremes } from './outline/cubicExtremes';
export { hasTangledCorners } from './outline/hasTangledCorners';
export { contourBounds, type KnownBounds, layerBounds, layerBoundsAt } from './outline/layerBounds';
export { cornerRadiusLimit, layerContours, layerOutline, pointSpan, scaledContour } from './outline/layerOutline';
export { contourToPathData, layerPathData } from './outline/layerPathData';
export { layerPointToParent } from './outline/layerPointToParent';
export { layerTransformAttribute } from './outline/layerTransform';
export { moveContour } from './outline/moveContour';
export type { PathPoint, Subpath } from './outline/PathPoint';
export { pathLayerFromContours } from './outline/pathLayerFromContours';
export { boxContour } from './outline/plainContours';
export {
  cornerRoundingForced,
  isCornerRoundable,
  roundedLayerContours,
  roundedLayerOutline,
} from './outline/roundedLayerContours';
export { roundPathCorners } from './outline/roundPathCorners';
export { type ImageHeader, readImageHeader } from './pictures/readImageHeader';
export { validateEmbeddedImage } from './pictures/validateEmbeddedImage';
export type { EffectLook } from './presets/EffectLook';
export { keyframeBudget } from './presets/keyframeBudget';
export { placeEffectPreset } from './presets/placeEffectPreset';
export { presetFitsBudget } from './presets/presetFitsBudget';
export { presetFrameRange } from './presets/presetFrameRange';
export { scaleEffectPresetParams } from './presets/scaleEffectPresetParams';
export * from './project/AnimationProject';
export { createLayer } from './project/createLayer';
export { createProject } from './project/createProject';
export { cutName } from './project/cutName';
export type { Draft } from './project/Draft';
export { forEachProperty } from './project/forEachProperty';
export { generateId } from './project/generateId';
export { layerWithNewIds } from './project/layerWithNewIds';
export { placedLayerCopy } from './project/placedLayerCopy';
export { type ProjectFormat, projectFormats } from './project/projectFormats';
export { countLayerPoints, layerContourList, listAllLayers } from './project/projectLayers';
export { timeOfEdit } from './project/timeOfEdit';
export { insertLibraryShape } from './shapes/insertLibraryShape';
export * from './shapes/outlinePoints';
export { type LibraryShape, shapeCategories, shapeGenerators } from './shapes/shapeLibrary';
