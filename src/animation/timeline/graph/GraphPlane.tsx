import { type PointerEvent, type ReactNode, useEffect, useId, useMemo, useRef } from 'react';
import { translate } from '#platform';
import { PlotLayout } from '../curves/PlotLayout';
import { useElementSize } from '../useElementSize';
import type { PlotPlace } from './createPlotGestures';
import { GraphDrawing } from './GraphDrawing';
import { GraphPoints } from './GraphPoints';
import type { GraphViewProps } from './GraphValues';
import { graphPlotOf } from './graphPlotOf';

interface GraphPlaneProps extends GraphViewProps {
  className?: string;
  before: ReactNode;
  after: ReactNode;
}

/** The plane on which the keys lie. It takes every pointer and the wheel, also for the points. */
export function GraphPlane({ graph, shown, time, state, scene, unit, scale, ...layout }: GraphPlaneProps) {
  const plane = useRef<HTMLDivElement>(null);
  const size = useElementSize(plane, leastSize);
  const { window } = scene;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same numbers make the same plot
  const plot = useMemo(
    () => graphPlotOf(size, window, scale),
    [size.width, size.height, window.start, window.end, window.min, window.max, scale],
  );
  const helpId = useId();

  /** Where the plane lay when it was last pressed. To ask at every move of a drag would have the browser lay out all points at once. */
  const corner = useRef({ left: 0, top: 0 });
  function measure() {
    corner.current = plane.current?.getBoundingClientRect() ?? corner.current;
  }

  function placeOf({ clientX, clientY }: { clientX: number; clientY: number }): PlotPlace {
    const { left, top } = corner.current;
    return { x: clientX - left - plot.left, y: clientY - top - plot.top, width: plot.width, height: plot.height };
  }

  function pointerOf(event: PointerEvent) {
    return { ...placeOf(event), id: event.pointerId, isTouch: event.pointerType === 'touch' };
  }

  const turnWheel = useRef((_: WheelEvent) => {});
  turnWheel.current = (event) => {
    event.preventDefault();
    measure();
    graph.gestures.wheel(placeOf(event), event);
  };
  useEffect(() => {
    const element = plane.current;
    const turn = (event: WheelEvent) => turnWheel.current(event);
    // React's own wheel events can't keep the page from scrolling.
    element?.addEventListener('wheel', turn, { passive: false });
    return () => element?.removeEventListener('wheel', turn);
  }, []);

  return (
    <PlotLayout
      plot={plane}
      {...layout}
      onPointerDown={(event) => {
        if (event.button !== 0) return;
        measure();
        const point = pointUnder(event);
        if (point) {
          // The browser would give the focus to the plane, which gets the pointer.
          event.preventDefault();
          // Also ends the typing of a number before another key is selected.
          point.focus({ preventScroll: true });
        }
        event.currentTarget.setPointerCapture(event.pointerId);
        graph.gestures.press(pointerOf(event), point?.dataset.keyId);
      }}
      onPointerMove={(event) => graph.gestures.move(pointerOf(event))}
      onPointerUp={({ pointerId }) => graph.gestures.lift(pointerId)}
      onPointerCancel={({ pointerId }) => graph.gestures.lose(pointerId)}
      onLostPointerCapture={({ pointerId, target, currentTarget }) => {
        // A point that a finger pressed loses the finger to the plane.
        if (target === currentTarget) graph.gestures.lose(pointerId);
      }}
    >
      <GraphDrawing shown={shown} time={time} scene={scene} plot={plot} />
      <GraphPoints
        graph={graph}
        keys={scene.keys}
        plot={plot}
        selectedId={shown.selectedId}
        heldId={state.edit?.keyId}
        isDisabled={shown.disabled}
        unit={unit}
        scale={scale}
        helpId={helpId}
      />
      <span id={helpId} hidden>
        {translate('Точка: нажмите, затем тяните. Фон: двигайте график. Два пальца: масштаб.')}
      </span>
    </PlotLayout>
  );
}

/** The point whose middle is nearest, since the targets of neighbours overlap. The selected one is larger, and may be meant up to its edge. */
function pointUnder({ target, clientX, clientY }: PointerEvent): HTMLElement | null {
  const pressed = (target as Element).closest<HTMLElement>('[data-key-id]');
  const distanceTo = (point: HTMLElement) => {
    const { x, y, width, height } = point.getBoundingClientRect();
    return Math.hypot(x + width / 2 - clientX, y + height / 2 - clientY) - (point.ariaCurrent === 'true' ? 9 : 0);
  };
  return document
    .elementsFromPoint(clientX, clientY)
    .filter((element): element is HTMLElement => element instanceof HTMLElement && !!element.dataset.keyId)
    .reduce((nearest, point) => (nearest && distanceTo(nearest) <= distanceTo(point) ? nearest : point), pressed);
}

const leastSize = { width: 120, height: 140 };
