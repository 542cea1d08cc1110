/*
 * Draws the row above the tracks: a caption with the zoom, a strip of short and long marks, the
 * marks of other participants, and the head of the playhead. The zoom and the moved view live in
 * the timeline's store; the buttons write them there, and the component draws itself from what it
 * reads back. The axis and the zoom give the steps between marks, and the range in view limits how
 * many of them are made.
 */
import { CrosshairSimpleIcon } from '@phosphor-icons/react/dist/csr/CrosshairSimple';
import { translate } from '#platform';
import { IconButton, remembered, spokenName } from '#platform/ui';
import type { TimeAxis } from '../panel/TimeAxis';
import { useAtTime, useOwner, useTimeline } from '../panel/useTimeline';
import { Strip } from '../rows/Strip';
import { PlayheadHead } from './Playhead';
import styles from './Ruler.module.css';
import { RulerMarks } from './RulerMarks';
import { rulerTicks, tickSteps } from './rulerTicks';
import { useTimeInView } from './useTimeInView';

/** The scale above the tracks, with the zoom. */
export const Ruler = remembered(function Ruler({ axis }: { axis: TimeAxis }) {
  const { store } = useTimeline();
  const zoom = useTimeline((state) => state.zoom);
  // Null lets the view follow the current time; a number holds it at that time until the button in
  // the caption sets null again.
  const isMovedAway = useTimeline((state) => state.centerTime !== null);
  const { from, to } = useTimeInView(axis);
  const fps = useOwner(({ project }) => project.fps);
  const { duration } = axis;
  const steps = tickSteps(axis, fps, zoom);
  // Number drops a trailing zero: 2.04 reads 2×, and 2.23 reads 2.2×.
  const zoomText = `${Number(zoom.toFixed(1))}×`;
  // One decimal is enough when the step is a whole number of tenths of a second. At 60 fps a step
  // of 30 frames gives 300 % 60 = 0 and figures like 0.5; one of 15 gives 150 % 60 = 30 and needs
  // 0.25.
  const decimals = (steps.figure * 10) % Math.round(fps) ? 2 : 1;
  /** The first figure that isn't cut by the column with the labels. */
  const firstFigure = useAtTime((_, { xOf }) => {
    // The time whose figure would begin exactly at the edge of the labels. It is negative while
    // the start of the composition is clear of them.
    const start = (axis.gutter - figureOffset - xOf(0)) / axis.pixelsPerSecond;
    // Rounded up to a frame that carries a figure: 0.4 s at 60 fps is frame 24, and with a step of
    // 30 the first figure is at frame 30.
    return Math.ceil((start * fps) / steps.figure) * steps.figure;
  });
  // Counts pixels from frame 0 within the strip, while the xOf above also contains where the view
  // stands.
  const xOf = (frame: number) => (frame / fps) * axis.pixelsPerSecond;

  // The last mark has no room for it.
  const hasFigure = (frame: number) => frame % steps.figure === 0 && frame >= firstFigure && frame / fps < duration;

  // The zoom button doubles anything below 8 and otherwise returns to 1, so a pinched zoom of 3
  // goes to 6, 12 and 1.
  return (
    <div className={styles.ruler} data-ruler>
      <div className={styles.caption} data-labels>
        {axis.isOverview && (
          <span className={styles.title}>
            {translate('Слои')} / {translate('Свойства')}
          </span>
        )}
        {isMovedAway && (
          <IconButton label={translate('К указателю времени')} onClick={() => store.setState({ centerTime: null })}>
            <CrosshairSimpleIcon />
          </IconButton>
        )}
        {(axis.isOverview || !isMovedAway) && (
          <button
            type="button"
            className={styles.zoom}
            aria-label={spokenName(zoomText, translate('Масштаб таймлайна'))}
            data-tooltip={translate('Нажмите для увеличения')}
            onClick={() => store.setState((state) => ({ zoom: state.zoom < 8 ? state.zoom * 2 : 1 }))}
          >
            {zoomText}
          </button>
        )}
      </div>
      <Strip length={duration * axis.pixelsPerSecond} className={styles.axis}>
        {rulerTicks(steps.short, from, to, fps, duration).map((frame) => (
          <i key={frame} className={styles.minor} style={{ left: xOf(frame) }} />
        ))}
        {rulerTicks(steps.long, from, to, fps, duration).map((frame) => (
          <i
            key={frame}
            className={styles.tick}
            style={{ left: xOf(frame) }}
            data-time={hasFigure(frame) ? (frame / fps).toFixed(decimals) : undefined}
          />
        ))}
      </Strip>
      <RulerMarks pixelsPerSecond={axis.pixelsPerSecond} />
      <PlayheadHead />
    </div>
  );
});

/** How far the column with the labels ends before the tracks begin, and a figure begins behind its mark, in pixels. */
const figureOffset = 18;
