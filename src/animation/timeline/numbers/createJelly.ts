import { isReducedMotion, SpringAnimator } from '#platform/ui';
import { jellyStyles, pulledPosition, thumbPosition } from './jellyShape';

export type Jelly = ReturnType<typeof createJelly>;

/** The parts of a slider that the jelly moves. */
const jellyParts = ['fill', 'thumb', 'bubble', 'text'] as const;

type JellyPart = (typeof jellyParts)[number];

/**
 * Moves a slider's drop on springs, straight on its elements: the thumb, and the bubble with the value that rises from it while the slider is in use.
 * The slider's value is only followed; it changes through the native input.
 */
export function createJelly(slider: HTMLElement, parts: Record<JellyPart, HTMLElement>) {
  let share = 0;
  let width = 0;
  /** The pointer that drags. */
  let pointerId: number | undefined;
  let isHovered = false;
  let isRaisedByKeys = false;
  let whileDragging = new AbortController();

  const springs = new SpringAnimator({ x: 12, bubbleX: 12, bubbleY: 22, bubbleScale: 0.5, size: 1 }, (values) => {
    const { x, size, bubbleY, bubbleScale } = values;
    const isStill = isReducedMotion();
    const moving = isStill ? { speed: 0, bubbleX: x } : { speed: springs.speed('x'), bubbleX: values.bubbleX };
    const styles = jellyStyles({ x, size, bubbleY, bubbleScale, ...moving }, width);
    for (const part of jellyParts) Object.assign(parts[part].style, styles[part]);
    springs.to({ bubbleX: x }, [260, 18]);
  });

  function showUse() {
    const isRaised = pointerId !== undefined || isRaisedByKeys;
    slider.toggleAttribute('data-active', isRaised);
    springs.to(isRaised ? { bubbleY: -16, bubbleScale: 1 } : { bubbleY: 22, bubbleScale: 0.5 }, [420, 22]);
    springs.to({ size: pointerId !== undefined ? 1.16 : isHovered ? 1.08 : 1 }, [520, 16]);
  }

  /** The drop falls back to the value and wobbles there. */
  function settle() {
    whileDragging.abort();
    pointerId = undefined;
    isRaisedByKeys = false;
    showUse();
    springs.to({ x: thumbPosition(share, width) }, [300, 14]);
  }

  const observer = new ResizeObserver(() => {
    width = slider.clientWidth;
    const x = thumbPosition(share, width);
    springs.jump({ x, bubbleX: x });
  });
  observer.observe(slider);
  springs.mount();

  return {
    settle,

    /** The value has come `next` of the way, from 0 to 1. */
    show(next: number) {
      share = next;
      springs.to({ x: thumbPosition(share, width) }, pointerId === undefined ? [420, 34] : [900, 50]);
    },

    press(pressedId: number) {
      pointerId = pressedId;
      whileDragging = new AbortController();
      const { signal } = whileDragging;
      addEventListener('blur', settle, { signal });
      document.addEventListener('visibilitychange', settle, { signal });
      addEventListener('keydown', ({ key }) => key === 'Escape' && settle(), { signal, capture: true });
      showUse();
    },

    follow(movedId: number, clientX: number) {
      if (movedId !== pointerId || isReducedMotion()) return;
      springs.to({ x: pulledPosition(clientX - slider.getBoundingClientRect().left, width) }, [900, 50]);
    },

    release(releasedId: number) {
      if (releasedId === pointerId) settle();
    },

    hover(isOver: boolean) {
      isHovered = isOver;
      showUse();
    },

    raise() {
      isRaisedByKeys = true;
      showUse();
    },

    disable() {
      isHovered = false;
      settle();
    },

    end() {
      whileDragging.abort();
      observer.disconnect();
      springs.unmount();
    },
  };
}
