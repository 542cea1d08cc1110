import type { CanvasKit } from 'canvaskit-wasm';

/** The library that cuts and outlines paths, loaded once. `signal` ends the waiting, not the loading. */
export function loadDrawingLibrary(signal?: AbortSignal): Promise<CanvasKit> {
  signal?.throwIfAborted();
  library ??= startLibrary().catch((error) => {
    library = undefined;
    throw error;
  });
  if (!signal) return library;
  const loaded = library;
  return new Promise((resolve, reject) => {
    const stop = () => reject(signal.reason);
    signal.addEventListener('abort', stop, { once: true });
    loaded.then(resolve, reject).finally(() => signal.removeEventListener('abort', stop));
  });
}

let library: Promise<CanvasKit> | undefined;

async function startLibrary(): Promise<CanvasKit> {
  const { default: start } = await import('canvaskit-wasm');
  // In Node the library finds its other file by itself.
  if (import.meta.env.SSR) return start();
  const { default: wasmUrl } = await import('canvaskit-wasm/bin/canvaskit.wasm?url');
  return start({ locateFile: () => wasmUrl });
}
