import type { AnimationProject } from '#animation/document';
import { clamp } from '#basics';
import { translate } from '#platform';
import { ClipTooLongError } from './ClipTooLongError';
import { type ClipPlace, importClip } from './importClip';

/**
 * The view with a video whose rate nobody chose: its own within the usual ones, or the highest at which it fits into the project.
 * `notify` hears of a lower one, and of what else the video lost.
 */
export async function importVideo(
  file: File,
  place: Omit<ClipPlace, 'fps'>,
  notify: (text: string) => void,
): Promise<AnimationProject> {
  const { describeVideo } = await import('./video/describeVideo');
  const video = await describeVideo(file);
  const ownFps = clamp(Math.round(video?.fps || leastFps), leastFps, mostFps);
  for (let fps = ownFps; ; ) {
    try {
      const view = await importClip([file], { ...place, fps });
      if (fps < ownFps)
        notify(translate('Частота видео снижена до {count} fps, чтобы оно поместилось.', { count: fps }));
      if (video?.isTransparent) notify(translate('Прозрачность видео не переносится: её заменяет чёрный цвет.'));
      return view;
    } catch (failure) {
      if (!(failure instanceof ClipTooLongError)) throw failure;
      fps = failure.fittingFps;
      if (fps < 1) throw new Error('Видео не помещается даже с одним кадром в секунду. Обрежьте его.');
    }
  }
}

/** Frames a second from which on a motion is smooth. */
export const leastFps = 24;
const mostFps = 60;
