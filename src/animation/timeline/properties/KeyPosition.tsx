/*
 * Shows a key's time in seconds, to be typed, with its frame number and two buttons that shift it
 * by one frame. Both ways end in `onMove` with a time in seconds, and nothing is stored here, so
 * the new place appears once the caller passes another `time`. Without a key a hint replaces the
 * field, and the buttons stay in place, disabled.
 */
import { frameIndexAt } from '#animation/document';
import { translate } from '#platform';
import { Button, NumberField, spokenName } from '#platform/ui';
import { useOwner } from '../panel/useTimeline';
import styles from './KeyEditor.module.css';

interface KeyPositionProps {
  /** Where the key is, if there is one. */
  time: number | undefined;
  /** Whether the track has any. */
  hasKeys: boolean;
  /**
   * Turns off the field and both buttons; the time and the frame can still be read.
   */
  isLocked: boolean;
  /** Whether the key belongs to an effect's parameter instead of the layer itself. */
  isOfEffect?: boolean;
  /**
   * Takes the new time in seconds, not a frame or a distance. It is called only while there is a
   * key.
   */
  onMove(time: number): void;
}

/** When a key comes, to be typed or moved by single frames. */
export function KeyPosition({ time, hasKeys, isLocked, isOfEffect = false, onMove }: KeyPositionProps) {
  // The duration is the field's upper limit and the point from which the forward button is off.
  // The rate sets the field's step: 0.04 s at 25 frames a second.
  const { fps, duration } = useOwner(({ project: { fps, duration } }) => ({ fps, duration }));
  // The 0 is never shown as a frame, since the text with it is drawn only for a key.
  const frame = time === undefined ? 0 : frameIndexAt(time, fps);
  const names = isOfEffect ? effectKeyNames : layerKeyNames;
  // Makes a click handler that adds to the exact time, not to the frame's start, so a key between
  // two frames keeps its offset. At 25 fps, one at 0.51 s goes to 0.55 s.
  const moveBy = (frames: number) => () => time !== undefined && onMove(time + frames / fps);
  return (
    <fieldset className={styles.row} aria-label={translate(names.position)}>
      {time !== undefined ? (
        <>
          <NumberField
            label={translate(names.time)}
            caption={translate('Время')}
            unit={translate('с')}
            value={Number(time.toFixed(3))}
            min={0}
            max={duration}
            step={1 / fps}
            disabled={isLocked}
            className={styles.wide}
            onCommit={onMove}
          />
          <span className={styles.hint}>
            {translate('кадр')} {frame}
          </span>
        </>
      ) : (
        <span className={styles.hint}>{translate(hasKeys ? 'Ключи включены' : 'Первый ключ → ◇')}</span>
      )}
      <fieldset className={styles.group} aria-label={translate(names.frames)}>
        <Button
          kind="quiet"
          aria-label={spokenName('−1f', translate(names.back))}
          data-tooltip={translate('На один кадр назад')}
          disabled={time === undefined || isLocked || frame <= 0}
          onClick={moveBy(-1)}
        >
          −1f
        </Button>
        <Button
          kind="quiet"
          aria-label={spokenName('+1f', translate(names.forward))}
          data-tooltip={translate('На один кадр вперёд')}
          disabled={time === undefined || isLocked || time >= duration}
          onClick={moveBy(1)}
        >
          +1f
        </Button>
      </fieldset>
    </fieldset>
  );
}

const layerKeyNames = {
  position: 'Положение ключа',
  time: 'Время выбранного ключа',
  frames: 'Переместить ключ по кадрам',
  back: 'Ключ на кадр назад',
  forward: 'Ключ на кадр вперёд',
};

/**
 * Typed by the names for layers, so a name that is added there has to be added here as well.
 */
const effectKeyNames: typeof layerKeyNames = {
  position: 'Положение ключа эффекта',
  time: 'Время ключа эффекта',
  frames: 'Переместить ключ эффекта по кадрам',
  back: 'Ключ эффекта на кадр назад',
  forward: 'Ключ эффекта на кадр вперёд',
};
