/*
 * Judges a foreign Lottie document in two steps: its head for size, speed and length, then every
 * nested object for features that are refused. Faults are returned together, so that a user sees
 * all of them at once; only excessive nesting throws.
 */
import { isRecord } from '#basics';
import { stickerLimits } from '../stickerLimits';
import { isLottieGradient } from './isLottieGradient';

const deepestNesting = 80;

/** The measures of a sticker that another program wrote, with everything in it that Telegram refuses. */
export function externalStickerFaults(document: Record<string, unknown>) {
  const { w, h, fr, ip = 0, op, layers, assets } = document;
  // Anything but a number becomes NaN, which no comparison below accepts, so a missing or misspelt
  // measure is refused like a wrong one. Only a missing `ip` counts as 0.
  const [width, height, fps, start, end] = [w, h, fr, ip, op].map((value) => (typeof value === 'number' ? value : NaN));
  const duration = (end - start) / fps;
  const { side, fps: neededFps, duration: longest } = stickerLimits;
  const errors: string[] = [];
  // The duration test is negated as a whole because NaN would slip through `duration <= 0 ||
  // duration > longest`. At 60 fps an `op` of 181 gives 3.017 seconds.
  if (width !== side || height !== side || fps !== neededFps || !(duration > 0 && duration <= longest))
    errors.push(
      'Стикер Telegram — это 512 × 512, 60 fps и до 3 секунд. Добавьте этот файл в новую анимацию и экспортируйте её как стикер.',
    );
  if (!Array.isArray(layers) || !layers.length) errors.push('No animation layers found.');

  const compositions = new Set(
    (Array.isArray(assets) ? assets : [])
      .filter((asset) => isRecord(asset) && Array.isArray(asset.layers))
      .map(({ id }) => id),
  );
  // A set, so that a fault shared by many layers is reported once.
  const features = new Set<string>();
  const visit = (value: unknown, depth: number) => {
    if (typeof value !== 'object' || value === null) return;
    // Bounds the recursion. Lists count as levels, too: a shape in `layers[0].shapes[0]` is at
    // depth 4.
    if (depth > deepestNesting) throw new Error('Animation nesting exceeds safe limits.');
    if (isRecord(value)) for (const fault of faultsOf(value, compositions)) features.add(fault);
    for (const inner of Object.values(value)) visit(inner, depth + 1);
  };
  visit(document, 0);
  return { errors: [...errors, ...features], width, height, fps, duration };
}

function faultsOf(value: Record<string, unknown>, compositions: ReadonlySet<unknown>): string[] {
  const { ty, x, p, refId } = value;
  const faults: string[] = [];
  if (refusedLists.some((name) => isFilledList(value[name])) || refusedSwitches.some((name) => value[name]))
    faults.push('Unsupported effects, masks, mattes, 3D or blend modes found.');
  // Layers carry a number as `ty` and shapes a string, so the type of the value decides which list
  // applies.
  if (typeof ty === 'number' && !layerTypes.has(ty))
    faults.push('Unsupported image, text, solid or other non-vector layers found.');
  if (typeof ty === 'string' && refusedShapes.has(ty)) faults.push(`Unsupported Telegram shape feature: ${ty}.`);
  if (ty === 'gf' && !isLottieGradient(value)) faults.push('Invalid Lottie gradient colors or opacity stops.');
  // Easing handles also have an `x`, but as a number or list; an expression is a string.
  if (typeof x === 'string' || (refId !== undefined && !compositions.has(refId)))
    faults.push('Expressions or image assets are unsupported.');
  if (typeof p === 'string') faults.push('Embedded or linked images are unsupported.');
  return faults;
}

const refusedLists = ['ef', 'masksProperties'];
const refusedSwitches = ['tt', 'td', 'hasMask', 'ddd', 'bm'];

/** Compositions, nulls and shapes. */
const layerTypes = new Set([0, 3, 4]);

/** Repeaters, merged and trimmed paths, gradient strokes, puckers, rounded corners, twists and zigzags. */
const refusedShapes = new Set(['rp', 'mm', 'tm', 'gs', 'pb', 'rd', 'tw', 'zz']);

function isFilledList(value: unknown): boolean {
  return Array.isArray(value) && value.length > 0;
}
