/*
 * Hands each wheel event on the area to the timeline's shared scrubbing, with the pointer's
 * distance from the area's left edge and whether it is over the ruler and comes from a mouse.
 */
import { type RefObject, useEffect } from 'react';
import { useTimeline } from '../panel/useTimeline';

/** The wheel on the tracks. React's own listener couldn't keep the page from scrolling. */
export function useTimeWheel(area: RefObject<HTMLElement | null>): void {
  const { scrubbing } = useTimeline();
  useEffect(() => {
    const element = area.current;
    function onWheel(event: WheelEvent) {
      if (!element) return;
      const isOnRuler = event.target instanceof Element && !!event.target.closest('[data-ruler]');
      const isMouse = matchMedia('(hover: hover) and (pointer: fine)').matches;
      const x = event.clientX - element.getBoundingClientRect().left;
      // False means that the rows may scroll, so the browser then keeps its own scrolling.
      if (scrubbing.wheel(event, x, isOnRuler, isMouse)) event.preventDefault();
    }
    element?.addEventListener('wheel', onWheel, { passive: false });
    return () => element?.removeEventListener('wheel', onWheel);
  }, [area, scrubbing]);
}
