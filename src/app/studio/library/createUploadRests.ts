import { listen } from '#platform';
import type { StudioServices } from '../StudioServices';

/** Bytes that works may send in a millisecond while somebody goes on with them: 30 KB in a second. */
const pace = 30;

/** Bytes of an upload that needs no rest. */
const smallUpload = 64 * 1024;

/** Milliseconds after a save by hand in which nothing rests. */
const hurryMs = 5000;

/**
 * A work of which each upload is large rests after them, so that hours of work take no more than a film does. It rests once, however many saves
 * wait, and not at all when somebody saves by hand or leaves, since the device may not come back.
 */
export function createUploadRests({ clock, surroundings }: Pick<StudioServices, 'clock' | 'surroundings'>) {
  const works = new Map<string, { bytes: number; rest?: Rest }>();
  /** Uploads that wait for the end of a rest, by their works. */
  const waiting = new Map<string, Promise<void>>();
  let hurriesUntil = 0;
  const hurries = () => clock.now() < hurriesUntil;

  function hurry(ms: number): void {
    hurriesUntil = clock.now() + ms;
    for (const { rest } of works.values()) rest?.end();
  }

  const leave = () => hurry(Number.POSITIVE_INFINITY);
  const comeBack = () => {
    hurriesUntil = Math.min(hurriesUntil, clock.now() + hurryMs);
  };

  return {
    /** Hears how much an upload took, at its end. A single large one has brought new pictures, and the next may be small. */
    note(key: string, bytes: number): void {
      const least = Math.min(works.get(key)?.bytes ?? 0, bytes);
      works.set(key, { bytes, ...(least > smallUpload && !hurries() && { rest: startRest(clock, least / pace) }) });
    },
    /** Uploads a work when it may go up again, for all who ask until then. `untilSent` waits for what is on its way, after which it may rest. */
    upload(key: string, untilSent: () => Promise<void>, upload: () => Promise<void>): Promise<void> {
      if (hurries() || !((works.get(key)?.bytes ?? 0) > smallUpload)) return upload();
      const afterRest = async () => {
        await untilSent();
        await works.get(key)?.rest?.over;
        waiting.delete(key);
        await upload();
      };
      const coming = waiting.get(key) ?? afterRest();
      waiting.set(key, coming);
      return coming;
    },
    /** Whether the work goes up by itself as soon as it has rested. */
    isWaiting: (key: string) => waiting.has(key),
    /** Follows what the user does. The result ends that. */
    followUser: (): (() => void) =>
      listen(surroundings.events, {
        'frestovane-save-by-hand': () => hurry(hurryMs),
        // On the way to the buttons that close the window.
        mouseout: ({ relatedTarget }) => relatedTarget ?? hurry(hurryMs),
        blur: leave,
        beforeunload: leave,
        visibilitychange: () => (surroundings.isVisible() ? comeBack() : leave()),
        focus: comeBack,
        pointerdown: comeBack,
      }),
  };
}

interface Rest {
  over: Promise<void>;
  end(): void;
}

function startRest(clock: StudioServices['clock'], ms: number): Rest {
  let end = () => {};
  const over = new Promise<void>((resolve) => {
    const cancel = clock.after(ms, resolve);
    end = () => {
      cancel();
      resolve();
    };
  });
  return { over, end: () => end() };
}
