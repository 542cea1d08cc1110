/*
 * Turns pointer and focus events on a bubble into new targets for springs that `useBubbles` made,
 * under its keys `x`, `y` and `scale` with the index. One `drag` record serves all bubbles: a
 * press fills it, a move that is far enough makes it live, and letting go sends the bubble home.
 */
import { type FocusEvent, type MouseEvent, type PointerEvent, useRef } from 'react';
import { isDrag } from '#platform';
import type { SpringAnimator } from '#platform/ui';
import { bubbleHomes } from './bubbleHomes';

/** Lets bubbles grow towards the pointer and be pulled; they hold on to their places and spring back. Gives the handlers for each. */
export function useBubbleDrag(bubbles: SpringAnimator, count: number) {
  // A `pointerId` of -1 means that nothing is pressed. `isLive` outlasts the release until the
  // next press, because the click comes after it and has to be told from a choice.
  const drag = useRef({ pointerId: -1, x: 0, y: 0, isLive: false });

  return (index: number) => {
    const [homeX, homeY] = bubbleHomes(count)[index];
    const scaleTo = (scale: number) => bubbles.to({ [`scale${index}`]: scale }, [500, 18]);

    function grow(isNear: boolean) {
      // During a press, the scale belongs to the press and not to hover or focus.
      if (drag.current.pointerId < 0) scaleTo(isNear ? 1.14 : 1);
    }

    function letGo({ pointerId }: PointerEvent) {
      if (drag.current.pointerId !== pointerId) return;
      drag.current.pointerId = -1;
      scaleTo(1);
      if (drag.current.isLive) bubbles.to({ [`x${index}`]: homeX, [`y${index}`]: homeY }, [300, 12]);
    }

    return {
      onPointerEnter: () => grow(true),
      onPointerLeave: () => grow(false),
      onFocus: ({ currentTarget }: FocusEvent) => grow(currentTarget.matches(':focus-visible')),
      onBlur: () => grow(false),
      onPointerDown({ button, currentTarget, pointerId, clientX, clientY }: PointerEvent) {
        if (button !== 0) return;
        // Keeps the moves coming to this bubble when the pointer leaves it.
        currentTarget.setPointerCapture(pointerId);
        drag.current = { pointerId, x: clientX, y: clientY, isLive: false };
        scaleTo(0.92);
      },
      onPointerMove({ pointerId, pointerType, clientX, clientY }: PointerEvent) {
        if (drag.current.pointerId !== pointerId) return;
        const [dx, dy] = [clientX - drag.current.x, clientY - drag.current.y];
        if (!drag.current.isLive && !isDrag(dx, dy, pointerType === 'touch')) return;
        if (!drag.current.isLive) scaleTo(1.08);
        drag.current.isLive = true;
        const distance = Math.hypot(dx, dy);
        // The first test avoids 0 / 0 when the pointer is back at its start.
        const share = distance && pulledDistance(distance) / distance;
        bubbles.to({ [`x${index}`]: homeX + dx * share, [`y${index}`]: homeY + dy * share }, [900, 50]);
      },
      onPointerUp: letGo,
      onPointerCancel: letGo,
      /** The end of a drag is no choice. */
      onClickCapture(event: MouseEvent) {
        // A click from the keyboard has a `detail` of 0 and remains a choice, even after a drag.
        if (event.detail && drag.current.isLive) event.stopPropagation();
      },
    };
  };
}

/** How far a bubble follows; never more than 70 pixels. */
function pulledDistance(distance: number): number {
  // Follows small pulls at about 0.55 of their length, then ever less: 100 pixels give 70 * (1 - 1
  // / 1.786), about 31.
  return 70 * (1 - 1 / ((distance * 0.55) / 70 + 1));
}
