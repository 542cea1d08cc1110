/*
 * Refuses a project beyond the local limits before it reports 0, then hands a GIF to one encoder
 * and the other formats to another, which is loaded on demand.
 */
import type { AnimationProject } from '#animation/document';
import { throwIfExportAborted } from '../exportCancelledError';
import { exportGif } from '../gif/exportGif';
import { checkLocalVideoLimits } from '../video/videoLimits';
import type { ExportJob } from './ExportJob';

/** Makes a GIF or a video on this device. `onProgress` gets the share that is done. */
export async function exportVideo(
  project: AnimationProject,
  format: 'gif' | 'mp4' | 'webm',
  onProgress: ExportJob['onProgress'],
  signal: AbortSignal,
): Promise<Blob> {
  throwIfExportAborted(signal);
  const refusal = checkLocalVideoLimits(project);
  if (refusal) throw new Error(refusal);
  onProgress(0);
  if (format === 'gif') return exportGif(project, onProgress, signal);
  const { exportEncodedVideo } = await import('../video/exportEncodedVideo');
  // The import may have taken a while, during which the export can have been cancelled.
  throwIfExportAborted(signal);
  return exportEncodedVideo(project, format, onProgress, signal);
}
