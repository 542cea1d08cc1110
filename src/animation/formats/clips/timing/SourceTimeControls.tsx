/*
 * Turns each button or field into a complete new layer for `onChange` and keeps no state of its
 * own. Speeds are worked out from `unsped` rather than from the current layer, because a slowed
 * clip may have lost its end. Other changes start from the current layer, which then becomes the
 * new `unsped`.
 */
import { ArrowUUpLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowUUpLeft';
import { SnowflakeIcon } from '@phosphor-icons/react/dist/csr/Snowflake';
import {
  type AnimationProject,
  type Composition,
  type Layer,
  mapCompositionTime,
  meantTime,
  plainSourceTime,
  type SourceTime,
  withMovedEnd,
} from '#animation/document';
import { clamp } from '#basics';
import { numberText, translate } from '#platform';
import { Button, NumberField } from '#platform/ui';
import styles from './ClipControls.module.css';
import { reverseClip } from './reverseClip';
import { setClipSpeed } from './setClipSpeed';
import { toggleFreeze } from './toggleFreeze';

interface SourceTimeControlsProps {
  /** An instance of `source`. */
  layer: Layer;
  /** The layer before its speed was changed, however often: a slower clip may have been cut off by the end of the composition. */
  unsped: Layer;
  /** The rate at which it plays, or did before it was frozen. */
  playedRate: number;
  source: Composition;
  project: AnimationProject;
  /**
   * Seconds of the project, not of the source; it may lie outside the layer.
   */
  time: number;
  /**
   * Leaving out `unsped` makes the new layer the one that later speeds start from.
   */
  onChange(layer: Layer, unsped?: Layer): void;
}

/** How the composition that a layer shows is played: speed, direction, repetition and where it begins. */
export function SourceTimeControls({
  layer,
  unsped,
  playedRate,
  source,
  project,
  time,
  onChange,
}: SourceTimeControlsProps) {
  const { inPoint, outPoint, sourceTime = plainSourceTime } = layer;
  const { rate, offset, repeat } = sourceTime;
  // With the playhead outside the layer, its nearer end counts: for a layer from 1 to 3 s, time 0
  // gives 1. Freezing and the frame readout share this, so the frame held is the one announced.
  const shownAt = clamp(time, inPoint, outPoint);
  // Merged into the full source time, so a layer that had none gets the plain values for the rest.
  const changeSource = (changes: Partial<SourceTime>) =>
    onChange({ ...layer, sourceTime: { ...sourceTime, ...changes } });

  function resetSpeed(): void {
    // Frozen, it has forgotten where it began.
    if (!rate) {
      // Without a source time the layer plays by the plain one. Its in and out points stay.
      const { sourceTime: _, ...plain } = layer;
      onChange(plain);
      return;
    }
    // Starts from `unsped` so that an end cut off by slowing comes back. The direction is turned
    // first, because setClipSpeed keeps the sign of the rate.
    const forward = rate < 0 ? reverseClip(unsped, source, project.fps) : unsped;
    const played = setClipSpeed(forward, 1, project, source);
    // `forward` is passed on, so the next speed still starts from the uncut layer. A repeated clip
    // keeps its length at any speed, so here only its source time changes, and the result is the
    // new starting point.
    if (repeat === 'once') onChange(played, forward);
    else onChange({ ...played, sourceTime: { ...sourceTime, ...played.sourceTime, repeat: 'once' } });
  }

  // A rate of -2 presses both 2× and the reverse button. The offset moves by one source frame a
  // step, and a typed one goes through meantTime: 0.033333 at 30 fps becomes exactly 1 / 30.
  return (
    <>
      <section className={styles.section}>
        <h3 className={styles.heading}>
          {translate('Скорость источника')} <output>{numberText(rate)}×</output>
        </h3>
        <fieldset className={styles.choices} aria-label={translate('Скорость источника')}>
          {speeds.map((speed) => (
            <Button
              key={speed}
              kind="quiet"
              aria-pressed={Math.abs(rate) === speed}
              onClick={() => onChange(setClipSpeed(unsped, speed, project, source), unsped)}
            >
              {speed}×
            </Button>
          ))}
        </fieldset>
        <fieldset className={styles.choices} disabled={!rate} aria-label={translate('Повторение')}>
          {repeats.map(({ id, name }) => (
            <Button key={id} kind="quiet" aria-pressed={id === repeat} onClick={() => changeSource({ repeat: id })}>
              {translate(name)}
            </Button>
          ))}
        </fieldset>
        <div className={styles.pair}>
          <Button
            icon={<ArrowUUpLeftIcon />}
            aria-pressed={rate < 0}
            onClick={() => onChange(reverseClip(layer, source, project.fps))}
          >
            {translate('Реверс')}
          </Button>
          <Button
            icon={<SnowflakeIcon />}
            aria-pressed={!rate}
            onClick={() => onChange(toggleFreeze(layer, source, shownAt, playedRate))}
          >
            {translate('Стоп-кадр')}
          </Button>
        </div>
      </section>
      <section className={styles.section}>
        <NumberField
          caption={translate('Смещение, с')}
          min={-3600}
          max={3600}
          step={1 / source.fps}
          decimals={6}
          value={offset}
          onCommit={(typed) => changeSource({ offset: meantTime(typed, source.fps) })}
        />
        <p className={styles.frame}>
          {translate('Кадр источника')}
          <span className={styles.time}>
            {mapCompositionTime(layer, source, shownAt).toFixed(3)} {translate('с')} / {numberText(source.duration)}{' '}
            {translate('с')}
          </span>
        </p>
        <div className={styles.pair}>
          <Button kind="quiet" onClick={() => onChange(withMovedEnd(layer, project.duration, project))}>
            {translate('До конца проекта')}
          </Button>
          <Button kind="quiet" disabled={rate === 1 && repeat === 'once'} onClick={resetSpeed}>
            {translate('Сбросить скорость')}
          </Button>
        </div>
      </section>
    </>
  );
}

/**
 * Without a sign: setClipSpeed adds the direction. For a frozen layer a speed sets only the rate,
 * so it plays from the held frame.
 */
const speeds = [0.25, 0.5, 1, 2, 4];

/**
 * The ids are the values stored in `repeat`; `as const` keeps them narrow enough for changeSource.
 * Names are translated when drawn.
 */
const repeats = [
  { id: 'once', name: 'Один раз' },
  { id: 'loop', name: 'По кругу' },
  { id: 'ping-pong', name: 'Туда-обратно' },
] as const;
