import './texts';

export { convertAepComposition } from './aep/conversion/convertAepComposition';
export { parseAep } from './aep/model/parseAep';
export { inspectAep } from './aep/report/inspectAep';
export { exportCancelledError, throwIfExportAborted } from './exports/exportCancelledError';
export { type ExportFormat, exportFormats } from './exports/exportFormats';
export { checkLocalVideoLimits, maxExportBytes } from './exports/exportLimits';
export { exportPng } from './exports/exportPng';
export { exportVideo } from './exports/exportVideo';
export { type ExportSupport, probeExportSupport } from './exports/probeExportSupport';
export { renderFrameToCanvas } from './exports/renderFrameToCanvas';
export { withOpaqueBackground } from './exports/withOpaqueBackground';
export { frameCount } from './frameCount';
export { exportGif } from './gif/exportGif';
export { requestGifWorker } from './gif/requestGifWorker';
export { startGifWorker } from './gif/startGifWorker';
export type { LottieDocument } from './lottie/LottieDocument';
export { roundLottieNumbers } from './lottie/roundLottieNumbers';
export { writeLottie } from './lottie/writeLottie';
export { type PreparedVectorPaths, preparedPathAt } from './paths/PreparedVectorPaths';
export { type PreparationProgress, prepareVectorExportPaths } from './paths/prepareVectorExportPaths';
export { requireHexColor } from './paths/requireHexColor';
export { VectorExportPreparationError } from './paths/VectorExportPreparationError';
export { vectorExportNotes } from './paths/vectorExportNotes';
export { needsVectorExportPaths } from './paths/vectorExportTargets';
export { importImageLayer } from './pictures/importImageLayer';
export { checkTelegramSticker } from './stickers/checkTelegramSticker';
export { compactLottie } from './stickers/compactLottie';
export { crc32 } from './stickers/crc32';
export { estimateStickerInBackground } from './stickers/estimateStickerInBackground';
export { estimateStickerSize } from './stickers/estimateStickerSize';
export { exportTgs } from './stickers/exportTgs';
export { gzipLottie } from './stickers/gzipLottie';
export { optimizeExternalTgs } from './stickers/optimizeExternalTgs';
export type { TgsReport } from './stickers/TgsReport';
export { importSvg } from './svg/importSvg';
export type { SvgImportResult } from './svg/SvgImportResult';
export { applyOpacityToColor, applyOpacityToColor as colorWithOpacity } from './svg/style/applyOpacityToColor';
export {
  readSvgStyleDeclarations,
  readSvgStyleDeclarations as parseSvgStyleAttribute,
} from './svg/style/readSvgStyleDeclarations';
