import type { AnimationProject } from '#animation/document';
import { callNativeBridgeWithId, finishNativeVideo, hostBridge } from '#platform';
import { unlessCancelled } from '../exportCancelledError';
import { createFramePainter, type FramePainter } from '../frames/createFramePainter';
import { frameTimes } from '../frames/frameCount';

/** Whether the host shell encodes MP4 by itself, which it does in any size. */
export function hasNativeMp4(): boolean {
  return Boolean(hostBridge()?.startVideo);
}

/** Has the host shell encode and save the project. Once the signal fires, the shell drops what it has. */
export async function exportNativeMp4(
  project: AnimationProject,
  fileName: string,
  onProgress: (share: number) => void,
  signal: AbortSignal,
): Promise<void> {
  const bridge = hostBridge();
  if (!bridge?.startVideo || !bridge.addVideoFrame || !bridge.finishVideo)
    throw new Error('Кодирование MP4 недоступно на этом устройстве.');
  const { width, height, fps } = project;
  const id = crypto.randomUUID();
  const step = (operation: string, start: () => unknown) =>
    unlessCancelled(signal, callNativeBridgeWithId(id, operation, start));
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  try {
    await step('startVideo', () => bridge.startVideo?.(id, width, height, fps));
    const times = frameTimes(project);
    const paint = createFramePainter(project, times);
    for (const frame of times.keys()) {
      const png = await unlessCancelled(signal, framePng(canvas, paint, frame));
      await step('addVideoFrame', () => bridge.addVideoFrame?.(id, frame, png));
      onProgress(((frame + 1) / times.length) * 0.95);
    }
    await unlessCancelled(signal, finishNativeVideo(id, fileName));
    onProgress(1);
  } catch (failure) {
    bridge.cancelVideo?.(id);
    throw failure;
  } finally {
    canvas.width = canvas.height = 0;
  }
}

/** A frame as the Base64 text of a PNG. */
async function framePng(canvas: HTMLCanvasElement, paint: FramePainter, frame: number): Promise<string> {
  const context = canvas.getContext('2d', { alpha: false });
  if (context) await paint(context, frame);
  return canvas.toDataURL('image/png').split(',')[1];
}
