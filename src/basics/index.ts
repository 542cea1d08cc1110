export { base64ToBytes } from './bytes/base64ToBytes';
export { bytesToBase64 } from './bytes/bytesToBase64';
export { crc32 } from './bytes/crc32';
export { decodeBase64 } from './bytes/decodeBase64';
export { joinBytes } from './bytes/joinBytes';
export { applyOpacityToColor } from './colors/applyOpacityToColor';
export { colorToHex, hexByte } from './colors/colorToHex';
export { type Rgba, readColor } from './colors/readColor';
export { hidesKeyups } from './keys/hidesKeyups';
export { isApplePlatform } from './keys/isApplePlatform';
export { isForInputMethod } from './keys/isForInputMethod';
export { keyName } from './keys/keyName';
export {
  type Affine,
  applyAffine,
  identity,
  invertAffine,
  isSimilarityMatrix,
  joinAffines,
  radians,
  rotation,
  scaling,
  skewing,
  tolerance,
  translation,
  turnAffine,
} from './matrices/affine';
export { type Matrix, Matrix2D } from './matrices/Matrix2D';
export type { BezierContour, Vector } from './outlines/BezierContour';
export { type Box, boxAround, commonBox } from './outlines/Box';
export { type Cubic, contourCubics, contourOfCubics, splitCubic } from './outlines/Cubic';
export { filletCurve } from './outlines/corners/filletCurve';
export { type MeasuredSegment, measureSegment } from './outlines/corners/measureSegment';
export { buildSegmentTree, type SegmentTree } from './outlines/corners/segmentTree';
export { type SearchEffort, segmentTreeHits } from './outlines/corners/segmentTreeHits';
export { trimSegment } from './outlines/corners/trimSegment';
export { cubicExtremes } from './outlines/cubicExtremes';
export { curveAlong, trembling } from './outlines/drawn/curveAlong';
export { inEighths } from './outlines/inEighths';
export { moveContour } from './outlines/moveContour';
export { edgesOf, type OutlineEdges } from './outlines/outlineEdges';
export type { PathPoint, Subpath } from './outlines/PathPoint';
export { boxContour, ellipseContour, kappa, polygonContour, roundedBoxContour } from './outlines/plainContours';
export { resizeKeepingAspect } from './outlines/resizeKeepingAspect';
export { roundingSteps, roundPathCorners } from './outlines/roundPathCorners';
export { checkCanvasReading, findCanvasRefusal } from './pictures/checkCanvasReading';
export { decodePicture, type IncomingPicture, readIncomingPicture } from './pictures/incomingPicture';
export { findPngNotes, withPngNotes } from './pictures/pngNotes';
export { findImageHeader, type ImageHeader, invalidPicture, readImageHeader } from './pictures/readImageHeader';
export { findPictureTurn, withoutPictureNotes } from './pictures/withoutPictureNotes';
export { writeCanvas } from './pictures/writeCanvas';
export { copyText, noteCopy } from './text/copyText';
export { cutName } from './text/cutName';
export { hashText } from './text/hashText';
export { isLargerThan } from './text/isLargerThan';
export { searchForm, textMatches } from './text/textMatches';
export { utf8Length } from './text/utf8Length';
export { clamp } from './values/clamp';
export type { Draft } from './values/Draft';
export { forEachTogether } from './values/forEachTogether';
export { generateId } from './values/generateId';
export { isDeepEqual } from './values/isDeepEqual';
export { isSameNumber } from './values/isSameNumber';
export { joinOrders, orderOfAll } from './values/joinOrders';
export { lostInJoin, type Statements } from './values/lostInJoin';
export { plainSigns } from './values/plainSigns';
export { readAt } from './values/readAt';
export { sameJson } from './values/sameJson';
export { typedNumber } from './values/typedNumber';
export { hasOnlyFields, isIdentifier, isIntegerWithin, isNumberWithin, isRecord } from './values/valueChecks';
export { fieldOf, type RecordShape, withEdits } from './values/withEdits';
export { afterAwakeTime } from './workers/afterAwakeTime';
export { askWorker, WorkerFailure } from './workers/askWorker';
export { createPauses } from './workers/createPauses';
export { checkTime, TimeIsUp, withinTime } from './workers/withinTime';
