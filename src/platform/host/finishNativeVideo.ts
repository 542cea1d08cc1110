import { callNativeBridgeWithId } from './callNativeBridge';
import { hostBridge } from './HostShell';

/** Ends the encoding of a video on the device and waits until the host shell has saved the file. */
export async function finishNativeVideo(videoId: string, fileName: string): Promise<void> {
  const bridge = hostBridge();
  if (!bridge?.finishVideo) throw new Error('Кодирование MP4 недоступно на этом устройстве.');
  await callNativeBridgeWithId(videoId, 'saveFile', () => bridge.finishVideo?.(videoId, fileName), {
    timeoutMs: 600_000,
    failureOperations: ['finishVideo'],
  });
}
