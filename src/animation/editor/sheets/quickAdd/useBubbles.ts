/*
 * Runs the motion of the menu on one spring animator, which holds the turn of the button and the
 * place and scale of each bubble. The effect sets targets when `isOpen` changes; the callback
 * writes the current values straight into the styles, without a render. The animator is returned
 * so that a drag can steer the same springs.
 */
import { type RefObject, useEffect, useRef } from 'react';
import { clamp } from '#basics';
import { type SpringAnimator, useSpring } from '#platform/ui';
import { bubbleHomes } from './bubbleHomes';

interface MenuParts {
  /** The drops that flow, one for each action and the button's own. */
  drops: RefObject<HTMLElement | null>;
  list: RefObject<HTMLElement | null>;
  plus: RefObject<HTMLElement | null>;
}

/** Moves the bubbles out of the button, one after another, and back in reverse order. */
export function useBubbles({ drops, list, plus }: MenuParts, count: number, isOpen: boolean): SpringAnimator {
  const places = Array.from({ length: count }, (_, k) => k);
  const wasOpen = useRef(false);
  // The callback reads `animator` itself, so it can't run before `useSpring` has returned.
  const animator = useSpring(
    Object.fromEntries([
      ['turn', 0],
      ...places.flatMap((k) => [
        [`x${k}`, 0],
        [`y${k}`, 0],
        [`scale${k}`, 0.5],
      ]),
    ]),
    (values) => {
      if (!drops.current || !list.current || !plus.current) return;
      for (const k of places) {
        const [x, y, scale] = [values[`x${k}`], values[`y${k}`], values[`scale${k}`]];
        const [vx, vy] = [animator.speed(`x${k}`), animator.speed(`y${k}`)];
        // A fast drop is longer and thinner.
        const stretch = 1 + Math.min(Math.hypot(vx, vy) / 2600, 0.32);
        const drop = drops.current.children[k] as HTMLElement;
        const angle = Math.atan2(vy, vx);
        // Turned into its direction of flight, the drop grows along it and shrinks across by the
        // same factor, which keeps its area.
        drop.style.transform = `translate(${x}px, ${y}px) rotate(${angle}rad) scale(${scale * stretch}, ${scale / stretch})`;
        // The button takes no turn or stretch, so that its icon and name stay upright.
        const bubble = list.current.children[k] as HTMLElement;
        bubble.style.transform = `translate(${x}px, ${y}px) scale(${scale})`;
        // Unseen up to 18 pixels from the middle, and opaque from 58 on.
        bubble.style.opacity = String(clamp((Math.hypot(x, y) - 18) / 40, 0, 1));
      }
      plus.current.style.transform = `rotate(${values.turn}deg)`;
    },
  );

  useEffect(() => {
    // A menu that starts folded has nothing to move back.
    if (!isOpen && !wasOpen.current) return;
    wasOpen.current = isOpen;
    animator.to({ turn: isOpen ? 135 : 0 }, [320, 20]);
    const timers = bubbleHomes(count).map(([x, y], k) => {
      animator.to({ [`scale${k}`]: isOpen ? 1 : 0.5 }, isOpen ? [300, 14] : [420, 30]);
      const fly = () =>
        animator.to({ [`x${k}`]: isOpen ? x : 0, [`y${k}`]: isOpen ? y : 0 }, isOpen ? [230, 15] : [520, 34]);
      // Three bubbles leave after 0, 45 and 90 ms, and return after 60, 30 and 0.
      return setTimeout(fly, isOpen ? k * 45 : (count - 1 - k) * 30);
    });
    // Flights still waiting are dropped, or they would overwrite the targets of the next turn.
    return () => timers.forEach(clearTimeout);
  }, [animator, count, isOpen]);

  return animator;
}
