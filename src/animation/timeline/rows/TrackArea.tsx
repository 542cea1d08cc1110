import {
  type KeyboardEvent,
  type MouseEvent,
  type PointerEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { translate } from '#platform';
import { Button, classNames } from '#platform/ui';
import { useTimeAxis } from '../panel/useTimeAxis';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { Playhead, SnapGuide } from '../ruler/Playhead';
import { Ruler } from '../ruler/Ruler';
import { lineHeightsFor } from './lineHeights';
import { Overview } from './Overview';
import { SingleRow } from './SingleRow';
import styles from './TrackArea.module.css';
import { linesBetween, timelineLines } from './timelineLines';
import { useAreaSize } from './useAreaSize';
import { useLinesInView } from './useLinesInView';
import { useRowStops } from './useRowStops';
import { useTimeWheel } from './useTimeWheel';

/** The tracks below their ruler. They scroll up and down, and slide sideways under the playhead. */
export function TrackArea() {
  const { core, scrubbing, choice } = useTimeline();
  const area = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    core.area = area.current;
  }, [core]);
  useAreaSize(area);
  useTimeWheel(area);
  useRowStops(area);
  const axis = useTimeAxis();
  const isNarrow = axis.width < 700;
  const isTouch = isNarrow || matchMedia('(pointer: coarse)').matches;
  const { project, selected, onAdd, readOnly } = useOwner();
  const opened = useTimeline((state) => state.expanded);
  const folded = useTimeline((state) => state.folded);
  const collapsed = useTimeline((state) => state.collapsed);
  const filters = useTimeline((state) => state.filters);
  const expanded = useMemo(
    () => (selected === null || selected === folded ? opened : new Set([...opened, selected])),
    [opened, selected, folded],
  );
  const lines = useMemo(
    () => timelineLines(project.layers, { expanded, collapsed, filters }, lineHeightsFor(isTouch, isNarrow)),
    [project.layers, expanded, collapsed, filters, isTouch, isNarrow],
  );
  const { top, bottom } = useLinesInView(area, lines, axis.isOverview);
  /** The line with the focus stays in the page, or what is typed there would be lost. */
  const [heldLine, setHeldLine] = useState<string>();
  const layer = core.layer();
  const end = lines.at(-1);

  function pointerOf({ pointerId, clientX, clientY, currentTarget }: PointerEvent<HTMLElement>) {
    const { left, top } = currentTarget.getBoundingClientRect();
    return { id: pointerId, x: clientX - left, y: clientY - top };
  }

  return (
    <section
      ref={area}
      aria-label={translate('Прокрутка временной шкалы')}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys move through time here
      tabIndex={0}
      className={classNames(styles.area, !axis.isOverview && styles.single)}
      style={{ ['--gutter' as string]: `${axis.gutter}px` }}
      onFocus={({ target }) => setHeldLine(target.closest<HTMLElement>('[data-property-line]')?.dataset.propertyLine)}
      onBlur={() => setHeldLine(undefined)}
      onPointerDown={(event) => {
        if (event.button !== 0) return;
        if (isControl(event.target as Element)) {
          // No click has followed the last drag of a finger, and this one counts.
          scrubbing.takesClick();
          return;
        }
        const isOnRuler = !!(event.target as Element).closest('[data-ruler]');
        scrubbing.press(pointerOf(event), event.pointerType === 'touch', isOnRuler);
      }}
      onPointerMove={(event) => {
        choice.move(event);
        scrubbing.move(pointerOf(event));
      }}
      onPointerUp={({ pointerId }) => scrubbing.lift(pointerId)}
      onPointerCancel={({ pointerId }) => scrubbing.lose(pointerId)}
      onLostPointerCapture={({ pointerId, target, currentTarget }) =>
        target === currentTarget && scrubbing.lose(pointerId)
      }
      onClickCapture={(event: MouseEvent) => {
        if (event.detail && scrubbing.takesClick()) event.stopPropagation();
      }}
      onKeyDown={(event: KeyboardEvent) => {
        if (event.target !== event.currentTarget || !scrubbing.pressKey(event.key, event.shiftKey)) return;
        event.preventDefault();
        event.stopPropagation();
      }}
    >
      <Ruler axis={axis} />
      {axis.isOverview || !layer ? (
        <div data-lines className={styles.lines} style={{ height: end && end.top + end.height }}>
          <Overview
            axis={axis}
            lines={linesBetween(lines, top, bottom, heldLine)}
            isNarrow={isNarrow}
            isTouch={isTouch}
          />
          {!project.layers.length && (
            <Button className={styles.add} disabled={readOnly} onClick={onAdd}>
              {translate('Добавьте первый слой')}
            </Button>
          )}
          <Playhead />
          <SnapGuide />
        </div>
      ) : (
        <div data-lines className={styles.lines}>
          <SingleRow key={selected} layer={layer} axis={axis} />
          <Playhead />
          <SnapGuide />
        </div>
      )}
    </section>
  );
}

/** Whether a press there belongs to something else than the tracks. */
function isControl(target: Element): boolean {
  return !!target.closest('button:not([data-track]), input, select, textarea, [data-labels]');
}
