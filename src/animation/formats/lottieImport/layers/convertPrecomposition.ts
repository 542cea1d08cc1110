/*
 * Shows a Lottie asset as a box that refers to a composition. The asset is converted at its first
 * use and kept in `reading.compositions`, so later layers share it, along with the name and
 * fallback size the first one gave it. Its layers go back through `reading.convertLayers`, which
 * may lead here again; `reading.open` holds the assets under way and so stops cycles and too deep
 * nesting.
 */
import { type Composition, compositionSeconds, type Layer, projectLimits } from '#animation/document';
import { clamp, type Draft, generateId } from '#basics';
import { isSameNumber, type LottieRecord, lottieNumber } from '../file/lottieValues';
import type { LottieScope } from '../LottieReading';
import type { LayerSetting } from './convertLayerContent';
import { plainBox } from './plainBox';
import { lastFrameOf } from './sourceFrames';

/** An instance of the composition that a layer refers to. */
export function convertPrecomposition(
  scope: LottieScope,
  layer: LottieRecord,
  { name, steps, times: { inPoint, outPoint } }: LayerSetting,
): Layer {
  const { reading, target, offset } = scope;
  // The source time at which the layer starts to show. At 30 fps with offset 0, `st` 0 and an in
  // point of 1 second give 1, so the first second is skipped; with `st` 30 it is 0.
  const start = inPoint - (lottieNumber(layer.st, 0) - offset) / reading.fps;
  // What lies behind that and never shows doesn't count.
  if (start + outPoint - inPoint > longest) throw new Error('Длительность precomp превышает 60 секунд.');
  const composition = readComposition(scope, layer, name);
  const { width, height } = composition;
  return plainBox(target, width, height, steps, {
    compositionId: composition.id,
    ...(!isSameNumber(start, 0) && { sourceTime: { offset: start, rate: 1, repeat: 'once' } }),
  });
}

const [shortest, longest] = compositionSeconds;

/** Each asset becomes one composition, however many layers show it. */
function readComposition(scope: LottieScope, layer: LottieRecord, name: string): Composition {
  const { reading, target } = scope;
  const { refId } = layer;
  if (typeof refId !== 'string') throw new Error('У precomp отсутствует refId.');
  const asset = reading.assets.get(refId);
  if (!asset || !Array.isArray(asset.layers)) throw new Error('Отсутствует исходная композиция Lottie.');
  // Only sizes given on both sides are compared; a missing one is filled in from the other further
  // down.
  if (differs(asset.w, layer.w) || differs(asset.h, layer.h))
    throw new Error('Viewport precomp отличается от размера исходной композиции; импорт без потерь пока невозможен.');
  // Must precede the lookup below: an asset still being converted is already registered, and a
  // cycle would get it back with its layers unfinished.
  if (reading.open.includes(refId) || reading.open.length >= projectLimits.nesting)
    throw new Error('Цикл или чрезмерная вложенность композиции Lottie.');
  const known = reading.compositions.get(refId);
  if (known) return known;
  if (reading.compositions.size >= projectLimits.compositions) throw new Error('В Lottie больше 32 композиций.');

  // Without an `op` of its own the asset lasts until its last layer ends; 90 frames at 30 fps make
  // 3 seconds, before clamping.
  const end = lottieNumber(asset.op, lastFrameOf(asset.layers, scope));
  const duration = clamp(end / reading.fps, shortest, longest);
  const composition: Draft<Composition> = {
    id: generateId(),
    name,
    width: lottieNumber(asset.w ?? layer.w, target.width),
    height: lottieNumber(asset.h ?? layer.h, target.height),
    fps: Math.round(reading.fps),
    duration,
    background: 'transparent',
    layers: [],
  };
  // Registered before its layers are read, so that assets nested in it count towards the limit
  // together with it.
  reading.compositions.set(refId, composition);
  reading.open.push(refId);
  try {
    // Inside the asset frames count from 0, and layers are measured against its own size and
    // duration.
    composition.layers = reading.convertLayers({ reading, target: composition, offset: 0 }, asset.layers);
  } finally {
    // Also runs when a layer fails, as the caller goes on with the other layers and `open` must
    // match the nesting again.
    reading.open.pop();
  }
  return composition;
}

function differs(size: unknown, other: unknown): boolean {
  return size !== undefined && other !== undefined && !isSameNumber(lottieNumber(size), lottieNumber(other));
}
