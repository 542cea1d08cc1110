/*
 * Lists an effect's keyframes from all its parameters in one row order, by time, and lets the user
 * step between them, jump to one or delete one. Moving in time goes through the owner's onTime,
 * while a deletion builds a changed effect with removeEffectKeyframe and hands it to the panel
 * model. The keys come from the effect passed in, so the list holds no state of its own.
 */
import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import {
  frameIndexAt,
  getEffectDefinition,
  keyEasingClass,
  type LayerEffect,
  removeEffectKeyframe,
} from '#animation/document';
import { translate } from '#platform';
import { IconButton, passFocusOn } from '#platform/ui';
import { EasingGlyph } from '../keys/EasingGlyph';
import { useTimeSource } from '../panel/useTimeSource';
import type { EffectsPanelModel } from './createEffectsPanel';
import styles from './EffectSettings.module.css';
import { useEditedEffects } from './useEffectsPanel';

/** All keys of an effect by time. */
export function EffectKeyList({ panel, effect }: { panel: EffectsPanelModel; effect: LayerEffect }) {
  // A locked layer disables deletion here, but going to a key still works, since that changes the
  // time and not the effect.
  const { time, fps, isLocked } = useEditedEffects(panel);
  const { onTime } = panel.input();
  // A parameter without a track adds no rows. flatMap makes a new array, so sorting in place
  // leaves the effect's tracks alone. Keys of two parameters at the same time keep the order of
  // the parameters, because the sort is stable.
  const keys = getEffectDefinition(effect.type)
    .parameters.flatMap((parameter) => (effect.tracks[parameter.key] ?? []).map((key) => ({ parameter, key })))
    .sort((a, b) => a.key.time - b.key.time);
  const times = keys.map(({ key }) => key.time);
  const frameOf = (seconds: number) => frameIndexAt(seconds, fps);
  // Frames are compared and not seconds, so a key within the current frame isn't its own
  // neighbour. findLast needs the ascending order from above: with keys at 0, 1 and 2 seconds and
  // the time at 1, this gives 0 and the next one gives 2.
  const previous = useTimeSource(time, (now) => times.findLast((each) => frameOf(each) < frameOf(now)));
  const next = useTimeSource(time, (now) => times.find((each) => frameOf(each) > frameOf(now)));
  // This has to stay below the hooks, which React needs to run in the same order whether there are
  // keys or not.
  if (!keys.length) return null;
  return (
    <div>
      <header className={styles.header}>
        <h3>{translate('Ключи эффекта')}</h3>
        <IconButton
          label={translate('Предыдущий ключ эффекта')}
          disabled={previous === undefined}
          onClick={() => previous !== undefined && onTime(previous)}
        >
          <CaretLeftIcon />
        </IconButton>
        <IconButton
          label={translate('Следующий ключ эффекта')}
          disabled={next === undefined}
          onClick={() => next !== undefined && onTime(next)}
        >
          <CaretRightIcon />
        </IconButton>
      </header>
      <ul
        className={styles.keys}
        // A value that was typed elsewhere gets its key by the press, which moves the rows. What was pressed hears of the release all the same.
        onPointerDown={({ target, pointerId }) => (target as Element).closest('button')?.setPointerCapture(pointerId)}
      >
        {keys.map(({ parameter, key }) => (
          <li key={key.id} ref={passFocusOn}>
            <button type="button" onClick={() => onTime(key.time)}>
              <EasingGlyph easing={keyEasingClass(key)} size={10} />
              {translate(parameter.label)} · {key.time.toFixed(2)} {translate('с')}
            </button>
            <IconButton
              label={translate('Удалить ключ {v0} {v1}', { v0: translate(parameter.label), v1: key.time.toFixed(2) })}
              disabled={isLocked}
              onClick={() => panel.changeEffect(removeEffectKeyframe(effect, parameter.key, key.id, time.now()))}
            >
              <TrashIcon />
            </IconButton>
          </li>
        ))}
      </ul>
    </div>
  );
}
