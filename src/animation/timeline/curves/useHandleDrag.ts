import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { sameJson } from '#basics';
import { followPointer } from '../followPointer';
import { curveControlPoints, type EasingCurve } from './EasingCurve';
import { type CurveHandle, curveValueRange, moveHandle } from './moveHandle';

interface HandleDragRules {
  curve: EasingCurve;
  isDisabled: boolean;
  mayOvershoot: boolean;
  /** The plot between both keys, in pixels. */
  width: number;
  height: number;
  onChange(curve: EasingCurve, isFinal: boolean): void;
}

/**
 * Lets people drag the handles of a curve. `dragged` is the curve in their hand, as long as a drag runs.
 * A drag that changed nothing reports nothing; one that is cancelled reports the curve as it was.
 */
export function useHandleDrag({ curve, isDisabled, mayOvershoot, width, height, onChange }: HandleDragRules) {
  const [dragged, setDragged] = useState<EasingCurve>();
  const endDrag = useRef<((keepsCurve: boolean) => void) | null>(null);

  function start(event: PointerEvent<HTMLElement>, handle: CurveHandle) {
    if (isDisabled || event.button !== 0 || endDrag.current) return;
    const { currentTarget, clientX, clientY } = event;
    const points = curveControlPoints(curve);
    const [lowest, highest] = curveValueRange(mayOvershoot);
    let latest = curve;
    currentTarget.focus({ preventScroll: true });

    const letGo = followPointer(currentTarget, event, {
      onMove(moved) {
        const dx = (moved.clientX - clientX) / width;
        const dy = ((clientY - moved.clientY) / height) * (highest - lowest);
        const bezier = moveHandle(points, handle, dx, dy, mayOvershoot);
        if (latest === curve && sameJson(bezier, points)) return;
        latest = { easing: 'linear', bezier };
        setDragged(latest);
        onChange(latest, false);
      },
      onEnd: end,
    });

    function end(keepsCurve: boolean) {
      letGo();
      endDrag.current = null;
      setDragged(undefined);
      if (latest !== curve) onChange(keepsCurve ? latest : curve, true);
    }
    endDrag.current = end;
    setDragged(curve);
  }

  /** Tells whether there was a drag to cancel. */
  function cancel(): boolean {
    const isDragging = endDrag.current !== null;
    endDrag.current?.(false);
    return isDragging;
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: a drag ends with the component and when that is disabled
  useEffect(() => {
    // Captured: the owner cancels its edit on the same event, and must have got the old curve by then.
    addEventListener('brindlarc-graph-cancel', cancel, { capture: true });
    return () => {
      removeEventListener('brindlarc-graph-cancel', cancel, { capture: true });
      cancel();
    };
  }, [isDisabled]);

  return { dragged, start, cancel };
}
