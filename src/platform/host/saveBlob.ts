import { bytesToBase64 } from '#basics';
import { callNativeBridge } from './callNativeBridge';
import { bridgeNotReady } from './configureBridgeBackend';
import { hostBridge, isNativeShell } from './HostShell';
import { isWithinOtherApp } from './isWithinOtherApp';

/**
 * Saves a file through the host shell, or as a download of the browser, which doesn't tell how that ends. Fails where it most likely saves nothing.
 * `signal` ends the wait for the shell.
 */
export async function saveBlob(blob: Blob, fileName: string, signal?: AbortSignal): Promise<'saved' | 'download'> {
  if (hostBridge()) {
    const base64 = bytesToBase64(new Uint8Array(await blob.arrayBuffer()));
    const type = blob.type || 'application/octet-stream';
    const options = { timeoutMs: 600_000, ...(signal && { signal }) };
    await callNativeBridge('saveFile', () => hostBridge()?.saveFile?.(fileName, type, base64), options);
    return 'saved';
  }
  if (isNativeShell()) throw bridgeNotReady();
  await untilNextDownload();
  download(blob, fileName);
  if (isWithinOtherApp()) throw new Error(unlikelySaved);
  return 'download';
}

const unlikelySaved =
  'Студия открыта внутри другого приложения, и файл мог не сохраниться. Откройте её в обычном браузере. С аккаунтом ваши работы будут и там.';

/** Chromium takes ten files a second from a page, and drops all others without a word. */
const downloadPauseMs = 150;

let nextDownload = 0;

async function untilNextDownload(): Promise<void> {
  const now = performance.now();
  const waitMs = nextDownload - now;
  nextDownload = Math.max(nextDownload, now) + downloadPauseMs;
  if (waitMs > 0) await new Promise((resolve) => setTimeout(resolve, waitMs));
}

function download(blob: Blob, fileName: string): void {
  const address = URL.createObjectURL(blob);
  const link = document.createElement('a');
  link.href = address;
  link.download = fileName;
  link.click();
  // The browser reads the file after the click, at its own pace.
  setTimeout(() => URL.revokeObjectURL(address), 30_000);
}
