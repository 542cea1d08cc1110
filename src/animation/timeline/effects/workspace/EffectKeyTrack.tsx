/*
 * Draws the picked parameter's keys that lie in the visible span, as marks and as diamonds to
 * drag, choose, nudge and remove. Without a picked parameter it draws nothing. Each diamond gets
 * its place in pixels and its reach towards its neighbours, and its gestures are bound to its own
 * key and passed to `effectKeys`.
 */
import { translate } from '#platform';
import { KeyDiamond, type KeyDiamondProps } from '../../keys/KeyDiamond';
import { KeyMarks } from '../../keys/KeyMarks';
import { keyReach } from '../../keys/keyReach';
import { useTimeline } from '../../panel/useTimeline';
import { effectLabel } from '../catalogue/findInCatalogue';
import type { PickedParameter } from './createEffectKeys';
import { usePickedParameter } from './usePickedParameter';

/**
 * Both ends belong to the span: with `from` 1 and `to` 3, keys at exactly 1 s and 3 s are drawn.
 */
interface EffectKeyTrackProps {
  pixelsPerSecond: number;
  /** Seconds; keys outside stay out of the page. */
  from: number;
  to: number;
}

/** The keys of the picked parameter that are in view. */
export function EffectKeyTrack({ pixelsPerSecond, from, to }: EffectKeyTrackProps) {
  const picked = usePickedParameter();
  if (!picked) return null;
  const { track } = picked;
  // Filtering keeps the same key objects, so `track.indexOf(key)` below still finds them. The
  // reach is worked out from the whole track, so a neighbour just out of view still counts. At 100
  // pixels per second a key at 2 s has its `x` at 200.
  const keys = track.filter(({ time }) => time >= from && time <= to);
  return (
    <>
      <KeyMarks keys={keys} pixelsPerSecond={pixelsPerSecond} isActive />
      {keys.map((key) => (
        <EffectKey
          key={key.id}
          picked={picked}
          shown={key}
          x={key.time * pixelsPerSecond}
          {...keyReach(track, track.indexOf(key), pixelsPerSecond, 16)}
        />
      ))}
    </>
  );
}

interface EffectKeyProps extends Pick<KeyDiamondProps, 'shown' | 'x' | 'before' | 'after'> {
  picked: PickedParameter;
}

function EffectKey({ picked, ...diamond }: EffectKeyProps) {
  const { shown } = diamond;
  const { effectKeys } = useTimeline();
  const { layer, effect, parameter, keyId } = picked;
  // Depends on the explicit selection alone; a key that is merely under the playhead is not
  // marked.
  const isSelected = keyId === shown.id;
  const names = { v0: layer.name, v1: translate(effectLabel(effect.type)), v2: translate(parameter.label) };
  return (
    <KeyDiamond
      {...diamond}
      selection={isSelected ? 'one' : 'none'}
      label={translate('{v0}, {v1}, {v2}, ключ {v3} с', { ...names, v3: shown.time.toFixed(2) })}
      description={translate(
        layer.locked
          ? 'Слой заблокирован'
          : isSelected
            ? 'Удерживайте и перетаскивайте. Стрелки — один кадр, Shift — десять.'
            : 'Нажмите, чтобы выбрать. Повторное нажатие с удержанием перемещает ключ.',
      )}
      hands={{
        ...effectKeys,
        // These handlers follow the spread of `effectKeys` so that they replace members of the
        // same name, which need to be told the key. Focus is taken before the press is passed on,
        // and the result of `effectKeys.press` is handed back to the diamond.
        press(press) {
          press.focus();
          return effectKeys.press(shown, press.x);
        },
        choose: () => effectKeys.pickKey(shown),
        // Clears the selection with null, which lets the editor fall back to the key at the
        // playhead.
        deselect: () => effectKeys.selectKey(null),
        nudge: (frames) => effectKeys.nudge(shown, frames),
        remove: () => effectKeys.remove(shown),
      }}
    />
  );
}
