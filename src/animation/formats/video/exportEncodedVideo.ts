import { BufferTarget, CanvasSource, Mp4OutputFormat, Output, Quality, WebMOutputFormat } from 'mediabunny';
import type { AnimationProject } from '#animation/document';
import { createPauses } from '#basics';
import { throwIfExportAborted } from '../exportCancelledError';
import { createFramePainter } from '../frames/createFramePainter';
import { frameTimes } from '../frames/frameCount';
import { mixesUpColors } from './mixesUpColors';
import { nameOldColors } from './nameOldColors';
import { pickVideoCodec, type VideoFormat, videoBitrate, videoSize } from './pickVideoCodec';
import { maxExportBytes } from './videoLimits';

/** Has the browser encode the project frame by frame. */
export async function exportEncodedVideo(
  project: AnimationProject,
  format: VideoFormat,
  onProgress: (share: number) => void,
  signal: AbortSignal,
): Promise<Blob> {
  const codec = await pickVideoCodec(project, format);
  throwIfExportAborted(signal);
  if (!codec)
    throw new Error(
      `Кодирование ${format === 'mp4' ? 'MP4 H.264' : 'WebM'} недоступно на этом устройстве. Выберите другой формат.`,
    );
  const areOldColors = await mixesUpColors(codec);
  throwIfExportAborted(signal);
  const canvas = Object.assign(document.createElement('canvas'), videoSize(project, codec));
  const context = canvas.getContext('2d', { alpha: false });
  const target = new BufferTarget();
  const output = new Output({
    format: format === 'mp4' ? new Mp4OutputFormat({ fastStart: false }) : new WebMOutputFormat(),
    target,
  });
  const source = new CanvasSource(canvas, {
    codec,
    quality: new Quality({ bitrate: videoBitrate(project) }),
    latencyMode: 'quality',
    // Encoders otherwise expect a camera, and take what a moving layer uncovers for noise: it leaves patches of its colour behind.
    contentHint: 'detail',
    alpha: 'discard',
    onEncodedPacket: (packet, meta) => {
      if (areOldColors) nameOldColors(codec, packet, meta?.decoderConfig);
    },
  });
  output.addVideoTrack(source, { frameRate: project.fps });

  let isTooLarge = false;
  const stop = () => {
    // Whatever the cancelled output says, the export ends with the reason for which it was stopped.
    if (output.state !== 'canceled' && output.state !== 'finalized') output.cancel().catch(() => {});
  };
  target.on('write', ({ end }) => {
    if (end <= maxExportBytes || isTooLarge) return;
    isTooLarge = true;
    stop();
  });
  signal.addEventListener('abort', stop, { once: true });

  function check(): void {
    throwIfExportAborted(signal);
    if (isTooLarge) throw new Error('Видео превышает 64 МБ. Уменьшите размер или длительность проекта.');
  }

  try {
    if (!context) throw new Error('Видеокодировщик не вернул файл.');
    await output.start();
    const { duration, fps } = project;
    const times = frameTimes(project);
    const paint = createFramePainter(project, times);
    const pause = createPauses();
    for (const [frame, time] of times.entries()) {
      await paint(context, frame);
      check();
      await source.add(time, Math.min(1 / fps, duration - time));
      check();
      onProgress(((frame + 1) / times.length) * 0.95);
      await pause();
    }
    source.close();
    await output.finalize();
    check();
    if (!target.buffer) throw new Error('Видеокодировщик не вернул файл.');
    onProgress(1);
    return new Blob([target.buffer], { type: `video/${format}` });
  } catch (failure) {
    stop();
    check();
    throw failure;
  } finally {
    signal.removeEventListener('abort', stop);
    canvas.width = canvas.height = 0;
  }
}
