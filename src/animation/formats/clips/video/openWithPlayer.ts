import type { OpenVideo } from './OpenVideo';
import { waitForVideoEvent } from './waitForVideoEvent';

/** Opens a video with the browser's player, which looks for every frame anew. */
export async function openWithPlayer(file: File, signal: AbortSignal): Promise<OpenVideo> {
  const video = document.createElement('video');
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto' });
  const url = URL.createObjectURL(file);
  /** Lets go of the decoder too. */
  function close(): void {
    video.removeAttribute('src');
    video.load();
    URL.revokeObjectURL(url);
  }
  try {
    await waitForVideoEvent(video, 'loadeddata', signal, () => {
      video.src = url;
    });
  } catch (failure) {
    close();
    throw failure;
  }
  return {
    width: video.videoWidth,
    height: video.videoHeight,
    duration: video.duration,
    async *framesAt(times) {
      for (const time of times) {
        const shown = frameShown(video);
        await waitForVideoEvent(video, 'seeked', signal, () => {
          video.currentTime = time;
        });
        await shown;
        yield (context, width, height) => context.drawImage(video, 0, 0, width, height);
      }
    },
    close,
  };
}

/** A player may say that it has found a frame while it still shows the one before. */
function frameShown(video: HTMLVideoElement): Promise<unknown> {
  return new Promise((resolve) => {
    video.requestVideoFrameCallback(resolve);
    setTimeout(resolve, 1000);
  });
}
