import type { AnimationProject } from '#animation/document';
import { translate } from '#platform';
import { ClipTooLongError } from './ClipTooLongError';
import { type ClipPlace, importClip } from './importClip';

/**
 * The view with a video whose rate nobody chose: the usual one, or the highest at which it fits into the project.
 * `notify` hears of a lower one.
 */
export async function importVideo(
  file: File,
  place: Omit<ClipPlace, 'fps'>,
  notify: (text: string) => void,
): Promise<AnimationProject> {
  for (let fps = usualFps; ; ) {
    try {
      const view = await importClip([file], { ...place, fps });
      if (fps < usualFps)
        notify(translate('Частота видео снижена до {count} fps, чтобы оно поместилось.', { count: fps }));
      return view;
    } catch (failure) {
      if (!(failure instanceof ClipTooLongError)) throw failure;
      fps = failure.fittingFps;
      if (fps < 1) throw new Error('Видео не помещается даже с одним кадром в секунду. Обрежьте его.');
    }
  }
}

const usualFps = 24;
