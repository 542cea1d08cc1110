/** Calls back at the next refresh of the display. */
export interface FrameScheduler {
  /** Once, however often it is asked for. */
  schedule(callback: () => void): void;
  cancel(callback: () => void): void;
}

/** The one scheduler of an editor, so that all its canvases draw in the same refresh. */
export function getFrameScheduler(editor: object): FrameScheduler {
  let scheduler = schedulers.get(editor);
  if (!scheduler) {
    scheduler = createFrameScheduler();
    schedulers.set(editor, scheduler);
  }
  return scheduler;
}

const schedulers = new WeakMap<object, FrameScheduler>();

function createFrameScheduler(): FrameScheduler {
  const callbacks = new Set<() => void>();
  let request: number | null = null;
  const run = () => {
    request = null;
    const due = [...callbacks];
    callbacks.clear();
    for (const callback of due) callback();
  };
  return {
    schedule(callback) {
      callbacks.add(callback);
      request ??= requestAnimationFrame(run);
    },
    cancel(callback) {
      callbacks.delete(callback);
      if (callbacks.size || request === null) return;
      cancelAnimationFrame(request);
      request = null;
    },
  };
}
