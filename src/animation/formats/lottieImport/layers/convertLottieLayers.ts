/*
 * Converts a list of Lottie layers into studio layers, lowest first, and gathers the reasons of
 * all layers that fail before refusing. A first pass checks the records and indexes them by `ind`,
 * because a layer may name a parent that stands anywhere in the list. Each layer then passes the
 * checks for unsupported features, gets its time span, opacity and steps, and goes to
 * `convertLayerContent`. What comes back is faded, named, given effects and cut to its span. Null
 * layers yield nothing themselves, but still move their children through `parentSteps`.
 */
import { type Layer, projectLimits, withLayerEnd } from '#animation/document';
import { isRecord } from '#basics';
import { failureMessage, translate } from '#platform';
import { type LottieRecord, lottieArray, lottieName, lottieNumber } from '../file/lottieValues';
import { fadeLayer } from '../keys/fadeLayer';
import type { LottieScope } from '../LottieReading';
import { LottieRefusal } from '../LottieRefusal';
import { readLottieOpacity, readLottieTransform } from '../transforms/readLottieTransform';
import type { TransformStep } from '../transforms/TransformStep';
import { convertLayerContent, type LayerTimes } from './convertLayerContent';
import { convertLottieEffects } from './convertLottieEffects';
import { endOfSource } from './sourceFrames';

/** The studio's layers for a list of Lottie layers, of which the first lies on top. */
export function convertLottieLayers(scope: LottieScope, value: unknown): Layer[] {
  const layers = lottieArray(value, 'слои');
  if (layers.length > projectLimits.layers) throw new Error('В композиции больше 200 слоёв.');
  const byIndex = new Map<unknown, LottieRecord>();
  for (const layer of layers) {
    if (!isRecord(layer)) throw new Error('Некорректный слой Lottie.');
    // A layer without an index is converted like the others, but no layer can have it as parent.
    if (layer.ind === undefined) continue;
    if (byIndex.has(layer.ind)) throw new Error('Повторяющийся индекс слоя Lottie.');
    byIndex.set(layer.ind, layer);
  }
  const reasons: string[] = [];
  // `filter` has made a new array, so `reverse` leaves the file's own list in its order.
  const converted = layers
    .filter(isRecord)
    .reverse()
    .flatMap((layer) => {
      const name = lottieName(layer.nm, 'Lottie');
      try {
        return convertLayer(scope, layer, name, byIndex);
      } catch (failure) {
        // A LottieRefusal brings several reasons and each is kept, with this layer's name put
        // before it; any other failure counts as one.
        const own = failure instanceof LottieRefusal ? failure.reasons : [translate(failureMessage(failure))];
        reasons.push(...own.map((reason) => `«${name}»: ${reason}`));
        return [];
      }
    });
  if (reasons.length) throw new LottieRefusal(reasons);
  return converted;
}

function convertLayer(
  scope: LottieScope,
  layer: LottieRecord,
  name: string,
  byIndex: ReadonlyMap<unknown, LottieRecord>,
): Layer[] {
  const { ddd, ao, bm, tt, td, tm, hasMask, masksProperties } = layer;
  if (ddd || ao || bm || tt || td || tm || hasMask || (Array.isArray(masksProperties) && masksProperties.length))
    throw new Error('3D, auto-orient, blend, matte, time remap и маски пока не импортируются.');
  if (lottieNumber(layer.sr, 1) !== 1) throw new Error('Растяжение времени Lottie пока не поддерживается.');
  const effects = layer.ef === undefined ? [] : lottieArray(layer.ef, 'эффекты');
  // Comes after the checks above, so a null layer with a mask or time stretch is refused as well.
  if (layer.ty === nullLayer) {
    if (effects.length) throw new Error('Эффекты null-слоя пока не импортируются.');
    return [];
  }
  const times = readTimes(scope, layer);
  // A layer that never shows ends here, before its transform and content are read, so trouble in
  // those can't refuse the file.
  if (!times) return [];
  const opacity = readLottieOpacity(scope, layer.ks);
  const steps = [...parentSteps(scope, layer, byIndex), ...readLottieTransform(scope, layer.ks)];
  const own = { ...scope, hasPlayedTangents: layer.completed === true };
  const converted = convertLayerContent(own, layer, { name, steps, opacity, times });
  // With several layers each would get the effect by itself, which differs from one effect on
  // their sum.
  if (effects.length && converted.length !== 1) throw new Error('Общий эффект нескольких групп требует композиции.');
  scope.reading.count('layers', converted.length);
  return converted.map((each) => {
    // Order matters: the spreads come after the faded layer, so a lone layer takes the Lottie
    // layer's name in place of its shape's, while several keep their own.
    const shown = {
      ...fadeLayer(each, opacity),
      inPoint: times.inPoint,
      ...(converted.length === 1 && { name }),
      visible: layer.hd !== true,
      ...(effects.length && { effects: convertLottieEffects(scope, effects) }),
    };
    return withLayerEnd(shown, times.outPoint, scope.target);
  });
}

const nullLayer = 3;

/** When the layer shows something, in seconds of its composition; nothing for one that never does. */
function readTimes(scope: LottieScope, layer: LottieRecord): LayerTimes | undefined {
  const { reading, target, offset } = scope;
  const { fps } = reading;
  const { duration } = target;
  // Frames count from `offset`: at 30 fps with offset 10, `ip` 40 gives 1 second. A layer that
  // starts earlier than the composition begins at 0.
  const inPoint = Math.max(0, (lottieNumber(layer.ip, offset) - offset) / fps);
  // Whichever comes first ends the layer: its own `op`, by default the composition's end, or the
  // end of the source it shows.
  const end = Math.min(lottieNumber(layer.op, offset + duration * fps), endOfSource(scope, layer));
  const outPoint = (end - offset) / fps;
  // Compared before `outPoint` is cut to the duration, so a span that is empty, lies wholly before
  // 0 or starts at the very end is dropped.
  if (outPoint <= inPoint || inPoint >= duration) return undefined;
  return { inPoint, outPoint: Math.min(outPoint, duration) };
}

/** What the layer's ancestors do to it, the outermost first. Their opacity isn't handed down. */
function parentSteps(
  scope: LottieScope,
  layer: LottieRecord,
  byIndex: ReadonlyMap<unknown, LottieRecord>,
): TransformStep[] {
  // The layers already visited, starting with the layer itself, so a parent that leads back to any
  // of them is recognised as a cycle.
  const chain = [layer];
  let steps: TransformStep[] = [];
  for (let { parent: index } = layer; index !== undefined; index = chain[chain.length - 1].parent) {
    const parent = byIndex.get(index);
    // With the layer itself in the chain, up to eight ancestors pass and a ninth is refused.
    if (!parent || chain.includes(parent) || chain.length > 8)
      throw new Error('Отсутствующий родитель, цикл или слишком глубокая иерархия Lottie.');
    if (parent.ddd || parent.ao) throw new Error('3D или auto-orient родителя пока не поддерживается.');
    // The walk goes from the child outwards, so each further parent is put in front.
    steps = [...readLottieTransform(scope, parent.ks), ...steps];
    chain.push(parent);
  }
  return steps;
}
