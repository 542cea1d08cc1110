import { type Keyframe, type Layer, layerKeys, motionKind } from '#animation/document';
import { translate } from '#platform';

/**
 * What people should know of keys that the layers had and for which there was no room. Ready motions have lost nothing before the start of the composition, or
 * where they only rest.
 */
export function cutKeysNotice(before: readonly Layer[], after: readonly Layer[]): string {
  const left = new Set(after.flatMap(layerKeys).map(({ id }) => id));
  const isLost = (key: Keyframe, former?: Keyframe) =>
    !left.has(key.id) && (!motionKind(key) || (key.time > 0 && key.value !== former?.value));
  const lost = before
    .flatMap((layer) => [layer, ...(layer.effects ?? [])].flatMap((owner) => Object.values(owner.tracks)))
    .flatMap((track) => track.filter((key, k) => isLost(key, track[k - 1])));
  const early = lost.filter(({ time }) => time < 0).length;
  const late = lost.length - early;
  const losses = [
    early && translate('Обрезаны ключи до начала композиции: {v0}', { v0: early }),
    late && translate('Обрезаны ключи за концом композиции: {v0}', { v0: late }),
  ];
  return losses.filter(Boolean).join('. ');
}
