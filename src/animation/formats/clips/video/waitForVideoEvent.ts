import { unreadableVideo } from './OpenVideo';

/** Runs `start` and waits until the video answers with the event; a video that doesn't answer in time can't be read. */
export async function waitForVideoEvent(
  video: HTMLVideoElement,
  name: 'loadeddata' | 'seeked',
  signal: AbortSignal,
  start: () => void,
): Promise<void> {
  signal.throwIfAborted();
  const ended = new AbortController();
  const once = { signal: ended.signal };
  try {
    await new Promise((resolve, reject) => {
      const fail = () => reject(new Error(unreadableVideo));
      video.addEventListener(name, resolve, once);
      video.addEventListener('error', fail, once);
      signal.addEventListener('abort', () => reject(signal.reason), once);
      AbortSignal.timeout(patienceMs).addEventListener('abort', fail, once);
      start();
    });
  } finally {
    ended.abort();
  }
}

const patienceMs = 12_000;
