/*
 * Lets people shape the easing between two keys by presets, by dragging or nudging two handles, or
 * by pasting a curve. The curve shown is the one being dragged, or else that of the first key, and
 * the parent has to hand a reported curve back through `start` for it to stay. Presets and pasted
 * curves go through `apply`, arrow keys through `moveByKey`, and drags through `useHandleDrag`.
 * They share `mayOvershoot`, which sets the room in the plot and how far handles may go.
 */
import { type KeyboardEvent, type ReactNode, useId, useRef, useState } from 'react';
import type { Keyframe } from '#animation/document';
import { translate } from '#platform';
import { classNames } from '#platform/ui';
import { useElementSize } from '../useElementSize';
import { CurveActions } from './CurveActions';
import { CurveDrawing } from './CurveDrawing';
import { CurveGlyph } from './CurveGlyph';
import { curveEditorPresets } from './curveEditorPresets';
import { curvePlotOf } from './curvePlotOf';
import { curveControlPoints, type EasingCurve, easingCurveOf, isOvershootCurve } from './EasingCurve';
import styles from './EasingCurveEditor.module.css';
import { type CurveHandle, moveHandle } from './moveHandle';
import { PlotLayout, PlotTool, PlotTools } from './PlotLayout';
import { useHandleDrag } from './useHandleDrag';

interface EasingCurveEditorProps {
  /** The two keys between which the curve leads. It belongs to the first. */
  start: Keyframe;
  /**
   * Only its id and its time are used; the curve is drawn the same for any value.
   */
  end: Keyframe;
  disabled?: boolean;
  /** Larger handles, for an editor that has the screen to itself. */
  expanded?: boolean;
  /** A further button behind the others. */
  action?: ReactNode;
  /** Every new curve; final when the change is complete. */
  onChange(curve: EasingCurve, isFinal: boolean): void;
  /** Gives the curve to all segments of the property. */
  onApplyAll?(curve: EasingCurve): void;
}

/** Shapes the way from one key to the next: ready-made curves, two handles, and curves copied from elsewhere. */
export function EasingCurveEditor(props: EasingCurveEditorProps) {
  // Another pair of keys mounts a new editor, so that neither a drag nor the permission to
  // overshoot carries over to the next segment.
  return <SegmentCurveEditor key={`${props.start.id} ${props.end.id}`} {...props} />;
}

function SegmentCurveEditor({
  start,
  end,
  disabled: isDisabled = false,
  expanded: isExpanded = false,
  action,
  onChange,
  onApplyAll,
}: EasingCurveEditorProps) {
  const room = useRef<HTMLDivElement>(null);
  const size = useElementSize(room, leastSize);
  const [mayOvershoot, setMayOvershoot] = useState(false);
  const plot = curvePlotOf(size, isExpanded ? 26 : 22, mayOvershoot);
  // The drag gets the plot's own measures, so it has to be set up after the plot and with the same
  // `mayOvershoot`.
  const drag = useHandleDrag({ ...plot, curve: easingCurveOf(start), isDisabled, mayOvershoot, onChange });
  const curve = drag.dragged ?? easingCurveOf(start);
  // Once a curve has left the keys' values, there stays room for it.
  if (isOvershootCurve(curve) && !mayOvershoot) setMayOvershoot(true);
  const helpId = useId();
  const points = curveControlPoints(curve);
  // During a drag the buttons are locked, so that no preset or paste replaces the curve under the
  // pointer. The handles look at `isDisabled` alone, which keeps the held one enabled.
  const isLocked = isDisabled || drag.dragged !== undefined;

  function apply(next: EasingCurve) {
    // The permission follows the new curve: one with a height of 1.56 turns it on, one within 0 to
    // 1 turns it off.
    setMayOvershoot(isOvershootCurve(next));
    onChange(next, true);
  }

  function moveByKey(event: KeyboardEvent, handle: CurveHandle) {
    // Keys other than the arrows give no movement.
    const [dx, dy] = arrows[event.key] ?? [0, 0];
    // Escape counts only if there was a drag to cancel; otherwise it travels on to whoever else
    // listens, as do Tab and all keys that move nothing.
    if (event.key === 'Escape' ? !drag.cancel() : !dx && !dy) return;
    event.preventDefault();
    event.stopPropagation();
    // While locked, arrow keys change nothing, but they have been stopped above and so don't
    // scroll the page either.
    if (event.key === 'Escape' || isLocked) return;
    const step = event.shiftKey ? 0.1 : 0.01;
    // Each key press is a complete change. The movement starts from the control points shown, so a
    // preset can be nudged as well and becomes a bezier of its own. ArrowLeft takes an x of 0.2 to
    // 0.19, with Shift to 0.1.
    onChange({ easing: 'linear', bezier: moveHandle(points, handle, dx * step, dy * step, mayOvershoot) }, true);
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a field set belongs to a form
    <div
      role="group"
      aria-label={translate('Редактор кривой интерполяции')}
      aria-disabled={isDisabled}
      className={styles.editor}
    >
      <PlotLayout
        plot={room}
        before={
          <PlotTools role="group" aria-label={translate('Пресеты интерполяции')}>
            {curveEditorPresets.map(({ easing, label, name, path }) => (
              <PlotTool
                key={easing}
                label={translate(label)}
                name={translate(name)}
                icon={<CurveGlyph path={path} />}
                aria-pressed={curve.easing === easing && !curve.bezier}
                disabled={isLocked}
                onClick={() => apply({ easing })}
              />
            ))}
          </PlotTools>
        }
        after={
          <CurveActions
            curve={curve}
            mayOvershoot={mayOvershoot}
            isDisabled={isLocked}
            onOvershoot={setMayOvershoot}
            onApply={apply}
            {...(onApplyAll && { onApplyAll })}
          >
            {action}
          </CurveActions>
        }
      >
        <CurveDrawing curve={curve} plot={plot} />
        {curve.easing !== 'hold' &&
          handles.map(({ handle, name }) => {
            // Handle 0 has the points at 0 and 1, handle 1 those at 2 and 3.
            const [x, y] = [points[2 * handle], points[2 * handle + 1]];
            return (
              <button
                key={handle}
                type="button"
                role="slider"
                data-own-keys
                className={classNames(styles.handle, isExpanded && styles.large)}
                style={{ left: plot.x(x), top: plot.y(y) }}
                aria-label={translate(name)}
                aria-valuenow={Number(y.toFixed(2))}
                aria-valuetext={`X ${x.toFixed(2)}, Y ${y.toFixed(2)}`}
                aria-describedby={helpId}
                data-tooltip={`X ${x.toFixed(2)}, Y ${y.toFixed(2)}`}
                disabled={isDisabled}
                onPointerDown={(event) => drag.start(event, handle)}
                onKeyDown={(event) => moveByKey(event, handle)}
              />
            );
          })}
        <span className={styles.time}>{secondsText(start.time)}</span>
        <span className={styles.time}>{secondsText(end.time)}</span>
        <span id={helpId} hidden>
          {translate('Стрелки меняют X и Y на 0,01. С Shift — на 0,1. Escape отменяет перетаскивание.')}
        </span>
      </PlotLayout>
    </div>
  );
}

const leastSize = { width: 88, height: 112 };

/**
 * The numbers also serve as positions in the control points, so they can't be chosen freely.
 */
const handles: readonly { handle: CurveHandle; name: string }[] = [
  { handle: 0, name: 'Начальная ручка кривой' },
  { handle: 1, name: 'Конечная ручка кривой' },
];

/**
 * Up is positive, as the value grows that way, though pixels on the screen count downwards.
 */
const arrows: Record<string, [dx: number, dy: number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, 1],
  ArrowDown: [0, -1],
};

/**
 * 1.5 is shown as 1.50, followed by the translated unit.
 */
function secondsText(time: number): string {
  return `${time.toFixed(2)} ${translate('с')}`;
}
