import { type KeyboardEvent, type MouseEvent, type PointerEvent, useLayoutEffect, useRef } from 'react';
import { isTextEntryTarget, translate } from '#platform';
import { classNames, giveFocus } from '#platform/ui';
import { useTimeAxis } from '../panel/useTimeAxis';
import { useOwner, useTimeline } from '../panel/useTimeline';
import { ParticipantLines } from '../ruler/ParticipantLines';
import { Playhead, SnapGuide } from '../ruler/Playhead';
import { Ruler } from '../ruler/Ruler';
import { Overview } from './Overview';
import { SingleRow } from './SingleRow';
import styles from './TrackArea.module.css';
import { useAreaSize } from './useAreaSize';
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
  const layerId = useOwner((_, { layer }) => layer()?.id);
  // The next arrow is for a layer that was pasted or chosen by a key since, and no longer for the time.
  useLayoutEffect(() => {
    if (layerId && document.activeElement === area.current) area.current?.blur();
  }, [layerId]);

  function pointerOf({ pointerId, clientX, clientY, currentTarget }: PointerEvent<HTMLElement>) {
    const { left, top } = currentTarget.getBoundingClientRect();
    return { id: pointerId, x: clientX - left, y: clientY - top };
  }

  const times = (
    <>
      <ParticipantLines />
      <Playhead />
      <SnapGuide />
    </>
  );

  return (
    <section
      ref={area}
      aria-label={translate('Прокрутка временной шкалы')}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys move through time here
      tabIndex={0}
      data-own-keys="alone"
      data-single={!axis.isOverview || undefined}
      className={classNames(styles.area, !axis.isOverview && styles.single)}
      style={{ ['--gutter' as string]: `${axis.gutter}px` }}
      onPointerDown={(event) => {
        if (event.button !== 0) return;
        // No click has followed the last press of a finger, and this one counts.
        choice.takesClick();
        if (isControl(event.target as Element)) {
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
      // A drag through time by a finger, or from a layer's bar, gives no focus by itself.
      onGotPointerCapture={({ target, currentTarget }) => {
        if (target === currentTarget && !isTextEntryTarget(document.activeElement)) giveFocus(currentTarget);
      }}
      onLostPointerCapture={({ pointerId, target, currentTarget }) =>
        target === currentTarget && scrubbing.lose(pointerId)
      }
      onClickCapture={(event: MouseEvent) => {
        if (event.detail && (choice.takesClick() || scrubbing.takesClick())) event.stopPropagation();
      }}
      onKeyDown={(event: KeyboardEvent) => {
        // With Alt they lead from key to key.
        if (event.target !== event.currentTarget || event.altKey) return;
        if (!scrubbing.pressKey(event.key, event.shiftKey)) return;
        event.preventDefault();
        event.stopPropagation();
      }}
    >
      <Ruler axis={axis} />
      {axis.isOverview || !layerId ? (
        <Overview area={area} axis={axis}>
          {times}
        </Overview>
      ) : (
        <div data-lines className={styles.lines}>
          <SingleRow key={layerId} axis={axis} />
          {times}
        </div>
      )}
    </section>
  );
}

/** Whether a press there belongs to something else than the tracks. */
function isControl(target: Element): boolean {
  return !!target.closest('button:not([data-track]), input, select, textarea, [data-labels]');
}
