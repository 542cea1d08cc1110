/*
 * Picks the one message that matters most for a parameter: first what keeps a change from being
 * seen or made, then how its keys behave.
 */
import { isReadyMade, type Keyframe } from '#animation/document';
import type { PickedParameter } from './createEffectKeys';

/** What somebody should know who edits this parameter now, as a source text. */
export function effectKeyStatus(
  { layer, effect, parameter, track, keyId }: PickedParameter,
  key: Keyframe | undefined,
  isVisibleNow: boolean,
): string {
  // The first match wins, so the order is the priority: a disabled effect on a locked layer is
  // reported as disabled.
  if (!effect.enabled) return 'Эффект выключен';
  if (!layer.visible) return 'Слой скрыт';
  if (!isVisibleNow) return 'Слой не виден в этом кадре';
  if (layer.locked) return 'Слой заблокирован';
  if (parameter.kind === 'color') return 'Цвет применяется без ключей';
  // A selected id alone isn't enough: the caller must also have the key itself.
  if (keyId && key) return 'Перенос: удерживайте выбранный ромб повторно';
  if (!track.length) return 'Статичное значение · ◇ включает ключи';
  return isReadyMade(track)
    ? 'Новое значение меняет всё движение. Чтобы изменить один ключ, выберите его ромб.'
    : 'Изменение значения создаёт ключ в текущем кадре';
}
