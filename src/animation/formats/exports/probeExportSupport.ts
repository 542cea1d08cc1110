/*
 * Answers before an export starts whether it could succeed. The project's limits come first and
 * refuse any format; then a GIF is tried out with a real worker, while video is left to an encoder
 * check whose code is loaded only when it is reached.
 */
import type { AnimationProject } from '#animation/document';
import { requestGifWorker } from '../gif/worker/requestGifWorker';
import { startGifWorker } from '../gif/worker/startGifWorker';
import type { ExportSupport } from '../video/videoEncoderSupport';
import { checkLocalVideoLimits } from '../video/videoLimits';

/** Whether this device can make a GIF or a video of the project. */
export async function probeExportSupport(
  project: AnimationProject,
  format: 'gif' | 'mp4' | 'webm',
): Promise<ExportSupport> {
  const refusal = checkLocalVideoLimits(project);
  if (refusal) return { supported: false, message: refusal };
  if (format === 'gif') return probeGifWorker();
  const { videoEncoderSupport } = await import('../video/videoEncoderSupport');
  return videoEncoderSupport(project, format);
}

async function probeGifWorker(): Promise<ExportSupport> {
  let worker: Worker | undefined;
  try {
    // The size is tried out there.
    new OffscreenCanvas(1, 1);
    worker = startGifWorker();
    // Nobody keeps this controller, so the signal never aborts. A rejection ends in the catch
    // below and becomes an answer, not an error.
    await requestGifWorker(worker, { type: 'ping' }, new AbortController().signal, [], 5000);
    return { supported: true, message: 'GIF создаётся на устройстве: до 50 FPS, 256 цветов и непрозрачный фон.' };
  } catch {
    return {
      supported: false,
      message:
        'Локальный GIF недоступен в этом браузере. Выберите MP4 в приложении или откройте проект в современном браузере.',
    };
  } finally {
    // Runs after either answer; there is no worker yet if the canvas above threw.
    worker?.terminate();
  }
}
