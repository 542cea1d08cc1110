import { BufferTarget, CanvasSource, Mp4OutputFormat, Output, Quality, WebMOutputFormat } from 'mediabunny';
import type { AnimationProject } from '#animation/document';
import { createPauses } from '#basics';
import { throwIfExportAborted } from '../exportCancelledError';
import { createFramePainter } from '../frames/createFramePainter';
import { frameTimes } from '../frames/frameCount';
import { mixesUpColors } from './mixesUpColors';
import { nameOldColors } from './nameOldColors';
import type { VideoFormat } from './pickVideoCodec';
import { type VideoCodec, videoSize } from './videoSize';

interface FilmSettings {
  format: VideoFormat;
  codec: VideoCodec;
  /** Bits per second. */
  bitrate: number;
  /** One of so many frames is in the film, such as 1.5 for two of three. */
  step: number;
  /** Whether the film keeps to its bitrate however much moves, even if specks stay behind where a layer was. */
  isRough: boolean;
  maxBytes: number;
}

/** Encodes the project frame by frame. A film that gets larger than it may be ends there, with which part of it fits, in time. */
export async function encodeFilm(
  project: AnimationProject,
  { format, codec, bitrate, step, isRough, maxBytes }: FilmSettings,
  onProgress: (share: number) => void,
  signal: AbortSignal,
): Promise<Blob | { fittingShare: number }> {
  const areOldColors = await mixesUpColors(codec);
  throwIfExportAborted(signal);
  const { duration, fps } = project;
  const canvas = Object.assign(document.createElement('canvas'), videoSize(project, codec));
  const context = canvas.getContext('2d', { alpha: false });
  const target = new BufferTarget();
  const output = new Output({
    format: format === 'mp4' ? new Mp4OutputFormat({ fastStart: false }) : new WebMOutputFormat(),
    target,
  });
  let bytes = 0;
  let fittingShare = 1;
  const source = new CanvasSource(canvas, {
    codec,
    quality: new Quality({ bitrate: Math.ceil(bitrate) }),
    latencyMode: 'quality',
    // Encoders otherwise expect a camera, and take what a moving layer uncovers for noise: it leaves patches of its colour behind. But that of H.264 draws
    // only a camera's pictures as roughly as it is told, and takes up to four times as much for others.
    contentHint: isRough ? 'motion' : 'detail',
    alpha: 'discard',
    onEncodedPacket: (packet, meta) => {
      if (areOldColors) nameOldColors(codec, packet, meta?.decoderConfig);
      bytes += packet.data.byteLength;
      if (bytes > maxBytes) fittingShare = Math.min(fittingShare, (packet.timestamp + packet.duration) / duration);
    },
  });
  output.addVideoTrack(source, { frameRate: fps });
  const stop = () => {
    // Whatever the cancelled output says, the export ends with the reason for which it was stopped.
    if (output.state !== 'canceled' && output.state !== 'finalized') output.cancel().catch(() => {});
  };
  signal.addEventListener('abort', stop, { once: true });

  try {
    if (!context) throw new Error('Видеокодировщик не вернул файл.');
    await output.start();
    const times = frameTimes(project).filter((_, frame) => Math.floor(frame / step) !== Math.floor((frame - 1) / step));
    const paint = createFramePainter(project, times);
    const pause = createPauses();
    for (const [frame, time] of times.entries()) {
      await paint(context, frame);
      throwIfExportAborted(signal);
      await source.add(time, (times[frame + 1] ?? duration) - time);
      throwIfExportAborted(signal);
      if (bytes > maxBytes) return { fittingShare };
      onProgress(((frame + 1) / times.length) * 0.95);
      await pause();
    }
    source.close();
    await output.finalize();
    throwIfExportAborted(signal);
    if (!target.buffer) throw new Error('Видеокодировщик не вернул файл.');
    const { byteLength } = target.buffer;
    if (byteLength > maxBytes) return { fittingShare: maxBytes / byteLength };
    onProgress(1);
    return new Blob([target.buffer], { type: `video/${format}` });
  } catch (failure) {
    throwIfExportAborted(signal);
    throw failure;
  } finally {
    stop();
    signal.removeEventListener('abort', stop);
    canvas.width = canvas.height = 0;
  }
}
