import type { AnimationProject } from '#animation/document';
import { throwIfExportAborted } from '../exportCancelledError';
import type { ExportJob } from '../exports/ExportJob';
import { frameCount } from '../frames/frameCount';
import { encodeFilm } from './encodeFilm';
import { pickVideoCodec, type VideoFormat, videoBitrate } from './pickVideoCodec';
import { maxExportBytes } from './videoLimits';

/**
 * Has the browser encode the project. Encoders may take more than they are given, above all where very much moves: a film that turns out larger than
 * `maxBytes` is encoded again with less, so that one of any length comes out.
 */
export async function exportEncodedVideo(
  project: AnimationProject,
  format: VideoFormat,
  onProgress: ExportJob['onProgress'],
  signal: AbortSignal,
  maxBytes = maxExportBytes,
): Promise<Blob> {
  const codec = await pickVideoCodec(project, format);
  throwIfExportAborted(signal);
  if (!codec)
    throw new Error(
      `Кодирование ${format === 'mp4' ? 'MP4 H.264' : 'WebM'} недоступно на этом устройстве. Выберите другой формат.`,
    );
  let bitrate = Math.min(videoBitrate(project), (0.92 * 8 * maxBytes) / project.duration);
  let step = 1;
  let isRough = false;
  let done = 0;
  for (let take = 1; step <= frameCount(project); take++) {
    const before = done;
    const report = (share: number) => {
      done = before + (1 - before) * share;
      onProgress(done, take === 1 ? undefined : { text: encodedAgain });
    };
    const settings = { format, codec, bitrate, step, isRough, maxBytes };
    const film = await encodeFilm(project, settings, report, signal);
    if (film instanceof Blob) return film;
    const { fittingShare } = film;
    const less = Math.max(isRough ? 0 : 0.8, fittingShare * 0.95);
    bitrate *= less;
    // An encoder that has taken a little too much takes less when it is told. One that still doesn't, or has taken far more, has to draw roughly, and after
    // that gets fewer frames.
    if (isRough) step /= less * 0.95;
    else isRough = take > 1 || fittingShare < 0.9;
  }
  throw new Error('Видео превышает 64 МБ. Уменьшите размер или длительность проекта.');
}

const encodedAgain = 'Фильм не уместился в 64 МБ и кодируется снова. Кадров в секунду может стать меньше.';
