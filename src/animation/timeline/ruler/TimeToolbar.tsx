/*
 * Shows the current time between buttons that step by a frame or jump to an end. The timecode in
 * the middle is also a slider over the whole composition, which can be dragged like a handle or
 * moved with the keyboard. The buttons for the ends and the slider's own changes go to the owner's
 * onTime, while frame steps and drags go through the core's seek.
 */
import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { SkipBackIcon } from '@phosphor-icons/react/dist/csr/SkipBack';
import { SkipForwardIcon } from '@phosphor-icons/react/dist/csr/SkipForward';
import { type PointerEvent, useRef } from 'react';
import { frameIndexAt } from '#animation/document';
import { translate } from '#platform';
import { giveFocus, IconButton } from '#platform/ui';
import { followPointer } from '../followPointer';
import { useAtTime, useOwner, useTimeline } from '../panel/useTimeline';
import styles from './TimeToolbar.module.css';
import { timecode } from './timecode';

/** The current time, and the way to others by single frames and to both ends. */
export function TimeToolbar() {
  const { core } = useTimeline();
  const { fps, duration } = useOwner(({ project: { fps, duration } }) => ({ fps, duration }));
  // Compared as a frame, so a time slightly after zero that still counts as frame 0 disables the
  // step back too.
  const isAtStart = useAtTime((time) => frameIndexAt(time, fps) === 0);
  const isAtEnd = useAtTime((time) => time >= duration);
  // Reads the time on the click and not while drawing, so the toolbar needn't be drawn again for
  // each frame to step from the right place.
  const step = (frames: number) => () => core.seek(core.input.time.now() + frames / fps);
  return (
    <div className={styles.bar}>
      <IconButton label={translate('В начало композиции')} onClick={() => core.input.onTime(0)}>
        <SkipBackIcon weight="fill" />
      </IconButton>
      <IconButton label={translate('Предыдущий кадр')} disabled={isAtStart} onClick={step(-1)}>
        <CaretLeftIcon />
      </IconButton>
      <Timecode />
      <IconButton label={translate('Следующий кадр')} disabled={isAtEnd} onClick={step(1)}>
        <CaretRightIcon />
      </IconButton>
      <IconButton label={translate('В конец композиции')} onClick={() => core.input.onTime(duration)}>
        <SkipForwardIcon weight="fill" />
      </IconButton>
    </div>
  );
}

/** The only part that is drawn in every frame. Dragged, it moves through the whole composition, from where it is. */
function Timecode() {
  const { core } = useTimeline();
  const slider = useRef<HTMLInputElement>(null);
  const { fps, duration } = useOwner(({ project: { fps, duration } }) => ({ fps, duration }));
  const frame = useAtTime((time) => frameIndexAt(time, fps));
  const text = timecode(frame, fps);
  // The lookahead leaves at least two characters: 00:01:12 splits into 00:0 and 1:12, and 00:00:00
  // into 00:00: and 00.
  const zeros = /^[0:]*(?=..)/.exec(text)?.[0] ?? ''; // the frame always stands out

  function drag(event: PointerEvent<HTMLElement>) {
    const { currentTarget, clientX } = event;
    // Other mouse buttons and further fingers start no drag.
    if (event.button !== 0 || !event.isPrimary) return;
    // Each move is reckoned from this time and the place of the press, so roundings on the way
    // don't add up.
    const start = core.input.time.now();
    // The width of the label stands for the whole duration: at 100 pixels and 10 s, a drag of 30
    // pixels to the right adds 3 s.
    const secondsPerPixel = duration / currentTarget.clientWidth;
    followPointer(currentTarget, event, {
      onMove(move) {
        core.dropKeys();
        core.seek(start + (move.clientX - clientX) * secondsPerPixel);
      },
      // Browsers give it to the mouse alone.
      onEnd: () => slider.current && giveFocus(slider.current),
    });
  }

  // The slider's value is a frame number, so aria-valuetext gives screen readers the timecode
  // instead.
  return (
    <label className={styles.timecode} data-tooltip={translate('Текущий кадр')} onPointerDown={drag}>
      <span>{zeros}</span>
      {text.slice(zeros.length)}
      <input
        ref={slider}
        type="range"
        aria-label={translate('Текущий кадр')}
        aria-valuetext={text}
        min={0}
        max={frameIndexAt(duration, fps)}
        value={frame}
        onChange={({ target }) => {
          // A range input moves in steps of 1 by default, here one frame, which is divided by the
          // frame rate to give seconds.
          core.dropKeys();
          core.input.onTime(Number(target.value) / fps);
        }}
      />
    </label>
  );
}
