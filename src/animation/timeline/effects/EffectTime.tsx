/*
 * Offers play or pause, a slider over the whole duration and the time in seconds. The time comes
 * from its own source, apart from what the panel shows, and changes go back to the owner through
 * onTime. One slider step is one frame, for example 0.04 seconds at 25 fps.
 */
import { PauseIcon } from '@phosphor-icons/react/dist/csr/Pause';
import { PlayIcon } from '@phosphor-icons/react/dist/csr/Play';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { JellySlider } from '../numbers/JellySlider';
import { useTimeSource } from '../panel/useTimeSource';
import type { EffectsPanelModel } from './createEffectsPanel';
import styles from './EffectSettings.module.css';
import { useEffectsPanel } from './useEffectsPanel';

/** Goes through time where the panel has taken the timeline's place. */
export function EffectTime({ panel }: { panel: EffectsPanelModel }) {
  const { time, onPlay, onTime } = panel.input();
  const { playing, fps, duration } = useEffectsPanel(panel, ({ playing, view }) => ({
    playing,
    fps: view.fps,
    duration: view.duration,
  }));
  // The selector passes on the time itself, so this part follows every change of it. Keeping that
  // in this small component spares the settings around it.
  const now = useTimeSource(time, (current) => current);
  return (
    <div className={styles.time}>
      <IconButton label={translate(playing ? 'Пауза эффектов' : 'Воспроизвести эффекты')} onClick={onPlay}>
        {playing ? <PauseIcon weight="fill" /> : <PlayIcon weight="fill" />}
      </IconButton>
      <JellySlider
        aria-label={translate('Время эффектов')}
        min={0}
        max={duration}
        step={1 / fps}
        value={now}
        formatValue={(value) => value.toFixed(2)}
        onChange={({ target }) => onTime(Number(target.value))}
      />
      <output>
        {now.toFixed(2)} {translate('с')}
      </output>
    </div>
  );
}
