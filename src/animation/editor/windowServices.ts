import type { EditorServices } from './EditorServices';

/** The window's part of the services. */
export const windowServices: Pick<EditorServices, 'clock' | 'events' | 'isVisible'> = {
  clock: {
    now: () => performance.now(),
    nextFrame(step) {
      const frame = requestAnimationFrame(step);
      return () => cancelAnimationFrame(frame);
    },
    after(ms, act) {
      const timer = setTimeout(act, ms);
      return () => clearTimeout(timer);
    },
  },
  get events() {
    return window;
  },
  isVisible: () => document.visibilityState === 'visible',
};
