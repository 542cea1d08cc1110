import './texts';

export { applyOpacityToColor, crc32 } from '#basics';
export { readSvgDocument, readSvgStyleDeclarations, writeSvgDocument } from '#svg';
export { importVideo } from './clips/importVideo';
export { openPicture, openVideo } from './clips/openMedia';
export { importLottie } from './lottieImport/importLottie';
export type { LottieImportResult } from './lottieImport/LottieImportResult';
export { refusedFileText } from './lottieImport/refusedFileText';
export { importImageLayer } from './pictures/importImageLayer';
export { optimizeExternalTgs } from './stickers/external/optimizeExternalTgs';
export { importSvg } from './svg/importSvg';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { applyOpacityToColor as colorWithOpacity } from '#basics';
export { readSvgStyleDeclarations as parseSvgStyleAttribute } from '#svg';
export { convertAepComposition } from './aep/conversion/convertAepComposition';
export { inspectAep } from './aep/conversion/inspectAep';
export { parseAep } from './aep/project/parseAep';
export { importClip } from './clips/importClip';
export { exportCancelledError, throwIfExportAborted } from './exportCancelledError';
export { exportVideo } from './exports/exportVideo';
export { probeExportSupport } from './exports/probeExportSupport';
export { exportPng } from './frames/exportPng';
export { renderFrameToCanvas } from './frames/renderFrameToCanvas';
export { withOpaqueBackground } from './frames/withOpaqueBackground';
export { exportGif } from './gif/exportGif';
export { requestGifWorker } from './gif/worker/requestGifWorker';
export { startGifWorker } from './gif/worker/startGifWorker';
export type { LottieDocument } from './lottie/LottieDocument';
export type { PreparedVectorPaths } from './lottie/PreparedVectorPaths';
export { roundLottieNumbers } from './lottie/roundLottieNumbers';
export { preparedPathAt } from './lottie/shapes/preparedPathAt';
export { requireHexColor } from './lottie/shapes/requireHexColor';
export { vectorExportNotes } from './lottie/vectorExportNotes';
export { writeLottie } from './lottie/writeLottie';
export { prepareVectorExportPaths } from './paths/prepareVectorExportPaths';
export { VectorExportPreparationError } from './paths/VectorExportPreparationError';
export { needsVectorExportPaths } from './paths/vectorExportTargets';
export { checkTelegramSticker } from './stickers/check/checkTelegramSticker';
export { compactLottie } from './stickers/compactLottie';
export { estimateStickerSize } from './stickers/estimateStickerSize';
export { exportTgs } from './stickers/exportTgs';
export { gzipLottie } from './stickers/gzipLottie';
export type { TgsReport } from './stickers/TgsReport';
export type { SvgImportResult } from './svg/SvgImportResult';
export type { ExportSupport } from './video/videoEncoderSupport';
export { checkLocalVideoLimits, maxExportBytes } from './video/videoLimits';
