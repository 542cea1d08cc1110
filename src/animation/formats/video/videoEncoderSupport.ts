import type { AnimationProject } from '#animation/document';
import { findCanvasRefusal } from '#basics';
import { pickVideoCodec, type VideoFormat } from './pickVideoCodec';

/** Whether this device can make a file, and what to say about it. */
export interface ExportSupport {
  supported: boolean;
  message: string;
}

/** Whether this device can encode a video of the project's size and frame rate. */
export async function videoEncoderSupport(project: AnimationProject, format: VideoFormat): Promise<ExportSupport> {
  const codec = await pickVideoCodec(project, format);
  if (!codec) {
    const hasOther = await pickVideoCodec(project, format === 'mp4' ? 'webm' : 'mp4');
    // Browsers that hide what a canvas holds may hide their encoders, too, and make no GIF either.
    return { supported: false, message: hasOther ? missing[format] : (findCanvasRefusal('element') ?? missingBoth) };
  }
  const label = format === 'mp4' ? 'MP4 H.264' : `WebM ${codec.toUpperCase()}`;
  return { supported: true, message: `${label} создаётся на устройстве с ${project.fps} FPS и непрозрачным фоном.` };
}

/** What to tell people when an encoder is missing. It names only formats that this device can make. */
const missing: Record<VideoFormat, string> = {
  mp4: 'На этом устройстве нет кодировщика MP4 H.264 для выбранного размера и FPS. Выберите WebM или GIF.',
  webm: 'На этом устройстве нет кодировщика WebM. Выберите GIF или MP4.',
};

const missingBoth = 'На этом устройстве нет кодировщиков видео. Выберите GIF.';
