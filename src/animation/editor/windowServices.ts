/*
 * Provides the editor's clock, events, visibility check, fault reports and file choice by means of
 * the browser's window.
 */
import { pageClock } from '#platform';
import type { EditorServices } from './EditorServices';
import { chooseFiles } from './imports/chooseFiles';

/** The window's part of the services. */
export const windowServices: Pick<
  EditorServices,
  'clock' | 'events' | 'isVisible' | 'endsHiddenPages' | 'tellFault' | 'chooseFiles'
> = {
  clock: {
    ...pageClock,
    nextFrame(step) {
      const frame = requestAnimationFrame(step);
      return () => cancelAnimationFrame(frame);
    },
  },
  // A getter, so `window` is first touched when somebody asks for the events, not when this object
  // is created.
  get events() {
    return window;
  },
  isVisible: () => document.visibilityState === 'visible',
  endsHiddenPages: () => matchMedia('(pointer: coarse)').matches,
  tellFault: (fault) => reportError(fault),
  chooseFiles,
};
