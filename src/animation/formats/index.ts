/*
 * `src/animation/formats/` has a folder for each kind of file, and its folders import each other one way only; colours are read and written by
 * `colors/` of the document. A file goes out from `exports/`, where one row says all about its kind, from the icon to how it is checked and made.
 * GIF, video and PNG get their pictures from `frames/`. `lottie/` writes Lottie documents, `stickers/` packs them as Telegram takes them, and what
 * Lottie can't paint, such as clips, `paths/` turns into outlines beforehand.
 *
 * Nothing of a foreign file reaches the document unread. `recognizeFile` (`src/platform/files/`) says what it holds, by its first bytes and not by
 * its name.
 *
 * `importSvg` first copies an SVG without all that runs or loads something, and that copy is what every later step sees: as editable layers where
 * they show the very same picture, otherwise whole, as one layer.
 *
 * `importLottie` keeps the file's keys and joins transforms only in ways that change nothing; what is at rest and fits no layer goes into the
 * points of its path. What can't be shown exactly is refused with its reason. After a change, `npm run corpus` with a folder of real files shows
 * what it did to them.
 *
 * `aep/` reads After Effects projects in four steps: `container/` the bytes, `project/` what After Effects meant, `conversion/` what the studio
 * makes of it, `sheet/` what people see.
 *
 * Long work runs beside the page, in a folder `worker/` with its messages, the worker and the page's way to ask it. What a worker loads may not
 * import `#platform`, which would bring all texts along. An export that is given up ends with `exportCancelledError`, wherever it was.
 *
 * Exported files are tested in players that others wrote: Lottie in `lottie-web` and in the drawing library’s player, stickers in the C++ player
 * of Telegram's apps, GIF and video in `ffmpeg`. `testing/` opens them and has scenes with all that players read in different ways. Where a
 * program is missing, its tests are skipped.
 */

import './texts';

export { readSvgDocument, writeSvgDocument } from '#svg';
export { importVideo } from './clips/importVideo';
export { openPicture, openVideo } from './clips/openMedia';
export { importLottie } from './lottieImport/importLottie';
export type { LottieImportResult } from './lottieImport/LottieImportResult';
export { refusedFileText } from './lottieImport/refusedFileText';
export { importImageLayer } from './pictures/importImageLayer';
export { optimizeExternalTgs } from './stickers/external/optimizeExternalTgs';
export { importSvg } from './svg/importSvg';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { applyOpacityToColor, applyOpacityToColor as colorWithOpacity, crc32 } from '#basics';
export { readSvgStyleDeclarations, readSvgStyleDeclarations as parseSvgStyleAttribute } from '#svg';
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
