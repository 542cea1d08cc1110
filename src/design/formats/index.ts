export { nodesToJSXCode } from './code/jsx/nodesToJSX';
export { copyMark } from './fig/clipboard/clipboardPage';
export { decodeFigClipboard } from './fig/clipboard/decodeFigClipboard';
export { decodeLayerPayload } from './fig/clipboard/decodeLayerPayload';
export { encodeFigClipboard } from './fig/clipboard/encodeFigClipboard';
export { DamagedFragmentError, MissingComponentError } from './fig/clipboard/prepareFragmentRecords';
export { formatVariantName, parseVariantName } from './fig/components/variantNames';
export { findFigThumbnailPageId } from './fig/container/archiveExtras';
export { checkFigFile } from './fig/container/checkFigFile';
export { readFigPicture } from './fig/container/readFigPicture';
export { hashImageBytes } from './fig/images/imageBytes';
export * from './fig/images/imageLimits';
export { usedImages } from './fig/images/usedImages';
export {
  checkDesignLimits,
  checkLayerCount,
  checkLayers,
  checkPictures,
} from './fig/import/checkDesignLimits';
export {
  getDesignImportWarnings,
  parseDesignBytes,
  readDesignAhead,
  validateDesignBytes,
} from './fig/import/importDesignFile';
export { isFigPagePending, loadFigPage, releaseFigImportState } from './fig/pages/FigPages';
export { getFigPageWorker, releaseFigPageWorker } from './fig/pages/pageWorkers';
export { convertFigPaints } from './fig/reading/readPaints';
export { checkFileSize } from './fig/saving/fileSize';
export { layerWeight, sumOfWeights } from './fig/saving/layerWeight';
export { createDesignBytes, serializeDesign, serializeDesignSync } from './fig/saving/serializeDesign';
export { writtenLayers } from './fig/saving/writtenLayers';
export type * as Fig from './fig/schema/FigRecords';
export { lacksHiddenPage } from './fig/writing/document/buildCanvasEntries';
export { writeDesignFile } from './fig/writing/document/rebuildFigFile';
export { fillToKiwiPaint } from './fig/writing/look/figPaints';
export { keptRawField } from './fig/writing/source/keptRawFields';
export type { FigWriteRuntime, ShapedText } from './fig/writing/text/FigWriteRuntime';
export { hasFontsOfLetters } from './fig/writing/text/hasFontsOfLetters';
export { defaultIconProvider, type IconProvider } from './icons/IconCache';
export type { IconData } from './icons/IconData';
export { clearIconIdentity, createIconFrame, recolorIcon, replaceIconGlyph } from './icons/iconFrames';
export { createSVGNodes, createSVGNodesFromImport } from './svg/creating/createSVGNodes';
export { computeGroupFit } from './svg/groups/computeGroupFit';
export type { PreparedSvgImport } from './svg/reading/PreparedSvgImport';
export { isSVGMarkup, wrapSvgContent } from './svg/reading/parseSvgMarkup';
export { prepareSVGImport, svgImportFonts } from './svg/reading/prepareSVGImport';
export { createTracedVectors, vectorContentPlacement } from './svg/tracing/tracedVectors';
export { createVectorFromNetwork } from './svg/vectors/createVectorFromNetwork';
export { pathDataToVectorNetwork } from './svg/vectors/pathDataToVectorNetwork';
export { holdsItsContent } from './svg/writing/holdsItsContent';
export { computeContentBounds, renderNodesToSVG } from './svg/writing/renderNodesToSVG';
export type { SvgOutlines, SvgPicture, TextArea, TextLine } from './svg/writing/SvgExportContext';
export { hasShadowsOfFills, isUnevenlyFaint, shadowGrowth, shapeStrength } from './svg/writing/shadowGrowth';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { type JSXExportResult, NODE_ELEMENT_NAMES, nodesToJSX } from './code/jsx/nodesToJSX';
export { BEHAVIOUR_KIND_TAGS, buildTagPlan, type TagPlan } from './code/kit/buildTagPlan';
export { describeComponentBehaviour } from './code/kit/describeComponentBehaviour';
export { flattenFragments, type ResolvedElement, resolveJSXElementTree } from './code/kit/resolveJSXElementTree';
export { findUiKitPart, UI_KIT_PART_ROLES } from './code/kit/uiKitPartRoles';
export { codeAst } from './code/syntax/codeAst';
export { fillCodeTemplate } from './code/syntax/fillCodeTemplate';
export { jsxAst } from './code/syntax/jsxAst';
export { readFigFragment } from './fig/clipboard/readFigFragment';
export { buildFigArchiveExtras } from './fig/container/archiveExtras';
export { checkFigKiwiStream } from './fig/container/checkFigKiwiStream';
export { compressFigData } from './fig/container/compressFigData';
export { compressFigDataSync } from './fig/container/compressFigDataSync';
export { decompressFigChunk, parseFigKiwiChunks, writeFigKiwiContainer } from './fig/container/figKiwiStream';
export { type OpenedFigArchive, openFigArchive } from './fig/container/openFigArchive';
export { type FigGuid, guidToString, isNullGuid, NULL_FIG_GUID, parseGuid } from './fig/identifiers/figGuid';
export { sniffImageMime } from './fig/images/imageBytes';
export { importDesignFile } from './fig/import/importDesignFile';
export {
  bindFigPages,
  getReaderCheckpoint,
  getReaderDiagnostics,
  hasPendingFigPages,
  populateAllFigPages,
  populateFigPage,
  populateInternalFigPages,
} from './fig/pages/FigPages';
export { bindFigPageWorker, type FigPageWorker, hasFigPageWorker } from './fig/pages/pageWorkers';
export { exportFigFile } from './fig/saving/exportFigFile';
export { getFigCodec, initFigCodec } from './fig/schema/figCodec';
export { encodeBuiltinSchema, FIG_SCHEMA_TEXT } from './fig/schema/figSchema';
export { resolveWriteSchema } from './fig/schema/WriteSchema';
export { type FigReaderSession, openFigReaderSession } from './fig/session/openFigReaderSession';
export type { ReaderCheckpoint } from './fig/session/ReaderCheckpoint';
export { IconCache } from './icons/IconCache';
export { type IconVectorPath, parseIconName } from './icons/IconData';
export { IconifyClient, type IconSearchResult, type IconSetInfo } from './icons/IconifyClient';
export { createIconVector, fitIconChildren, getIconColor, setIconIdentity } from './icons/iconFrames';
export { iconToVectorPaths } from './icons/iconToVectorPaths';
export { decodeKiwiBinarySchema, encodeKiwiBinarySchema } from './kiwi/binarySchema';
export { compileKiwiSchema } from './kiwi/compileKiwiSchema';
export type { KiwiCodec, KiwiRecord } from './kiwi/KiwiCodec';
export type { KiwiSchema } from './kiwi/KiwiSchema';
export { decodeWholeRecord } from './kiwi/lazyRecords';
export { parseKiwiSchema } from './kiwi/parseKiwiSchema';
export { applyGroupFit, type GroupFitRecord, revertGroupFit } from './svg/groups/computeGroupFit';
export type {
  SvgClip,
  SvgElementRecord,
  SvgImportPath,
  SvgImportText,
  SvgTextPiece,
  SvgTextRun,
} from './svg/reading/PreparedSvgImport';
export type { TracedPlacement } from './svg/tracing/tracedVectors';
export { strokeEndsOf, svgStrokePaint, vectorPaintProperties } from './svg/vectors/svgStrokes';
export { geometryBlobToSVGPath } from './svg/writing/geometryBlobToSVGPath';
