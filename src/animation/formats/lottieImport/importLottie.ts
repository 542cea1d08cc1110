/*
 * Runs the whole import: the input is decoded, its header checked, its assets indexed by id, its
 * layers converted, and the result passed through the project's own file parser. One `reading` and
 * one set of warnings are shared by all steps. Every step refuses by throwing, and `importLottie`
 * turns that into a result with errors, so callers get no exception from a bad file.
 */
import {
  type AnimationProject,
  compositionSeconds,
  createProject,
  parseProjectFile,
  validateDrawnPoints,
} from '#animation/document';
import { isIntegerWithin, isNumberWithin, isRecord } from '#basics';
import { failureMessage } from '#platform';
import { groupReasons } from '../groupReasons';
import { decodeLottieInput } from './file/decodeLottieInput';
import { type LottieRecord, lottieArray, lottieName, lottieNumber } from './file/lottieValues';
import type { LottieImportResult } from './LottieImportResult';
import { startLottieReading } from './LottieReading';
import { LottieRefusal } from './LottieRefusal';
import { convertLottieLayers } from './layers/convertLottieLayers';

/**
 * Turns a Lottie file, or a Telegram sticker as bytes, into a project with the file's own keys, or says why it can't.
 * What the studio can't show exactly is refused, never approximated.
 */
export function importLottie(input: string | Uint8Array, { title }: { title?: string } = {}): LottieImportResult {
  const warnings = new Set<string>();
  try {
    // Going through text and the project parser holds an import to the same rules as a saved
    // project.
    const project = parseProjectFile(JSON.stringify(readProject(decodeLottieInput(input), title, warnings)));
    validateDrawnPoints(project);
    return { project, warnings: [...warnings], errors: [] };
  } catch (failure) {
    // A `LottieRefusal` carries several reasons at once; any other failure gives one.
    const reasons = failure instanceof LottieRefusal ? failure.reasons : [failureMessage(failure)];
    const errors = groupReasons(reasons).map((reason) => reason.slice(0, 2000));
    return { project: null, warnings: [...warnings], errors };
  }
}

function readProject(document: unknown, title: string | undefined, warnings: Set<string>): AnimationProject {
  if (!isRecord(document) || !Array.isArray(document.layers) || typeof document.v !== 'string')
    throw new Error('Выберите анимацию Lottie JSON или TGS.');
  const fileFps = readFrameRate(document.fr);
  const fps = Math.round(fileFps);
  const start = lottieNumber(document.ip, 0);
  // The unrounded rate keeps the seconds: 59.94 frames at 29.97 are 2 seconds, but at 30 they
  // would be 1.998.
  const duration = (lottieNumber(document.op) - start) / fileFps;
  if (!isIntegerWithin(fps, 1, 60) || !isNumberWithin(duration, ...compositionSeconds))
    throw new Error('Vux поддерживает 1–60 fps и длительность 0,1–60 секунд.');
  if (document.ddd) throw new Error('3D-анимация Lottie пока не импортируется.');
  const [width, height] = [lottieNumber(document.w), lottieNumber(document.h)];
  if (!isIntegerWithin(width, 16, 4096) || !isIntegerWithin(height, 16, 4096))
    throw new Error('Размер Lottie должен быть от 16 до 4096 px.');

  // The caller's title wins over the name in the file; a blank one counts as missing.
  const name = lottieName(title, lottieName(document.nm, 'Lottie'));
  const project = { ...createProject(name), width, height, fps, duration, background: 'transparent' };
  const reading = startLottieReading(fileFps, readAssets(document.assets), warnings, convertLottieLayers);
  if (fps !== fileFps) reading.warn('Частота кадров Lottie округлена до целой, всё остаётся на своих секундах.');
  const layers = convertLottieLayers({ reading, target: project, offset: start }, document.layers);
  if (!layers.length) throw new Error('В Lottie не найдено поддерживаемых редактируемых фигур.');
  // Compositions are taken from `reading` only now, after the layers have been converted.
  return { ...project, layers, compositions: [...reading.compositions.values()] };
}

/** After Effects writes whole rates as 30.0003 or 24.001. */
function readFrameRate(value: unknown): number {
  const rate = lottieNumber(value);
  // A rate of 29.97 is 0.03 away from 30 and so stays as it is.
  return Math.abs(rate - Math.round(rate)) < 0.002 ? Math.round(rate) : rate;
}

function readAssets(value: unknown): Map<string, LottieRecord> {
  const list = value === undefined ? [] : lottieArray(value, 'ресурсы');
  if (list.length > 64) throw new Error('В Lottie больше 64 ресурсов.');
  const assets = new Map<string, LottieRecord>();
  for (const asset of list) {
    // A repeated id would silently replace the earlier asset in the map, and layers would refer to
    // the wrong one.
    if (!isRecord(asset) || typeof asset.id !== 'string' || assets.has(asset.id))
      throw new Error('Некорректный или повторяющийся asset Lottie.');
    assets.set(asset.id, asset);
  }
  return assets;
}
