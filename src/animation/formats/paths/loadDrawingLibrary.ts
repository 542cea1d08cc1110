import type { CanvasKit } from 'canvaskit-wasm';
import { unlessCancelled } from '../exportCancelledError';

/** The library that cuts and outlines paths, loaded once. `signal` ends the waiting, not the loading. */
export function loadDrawingLibrary(signal?: AbortSignal): Promise<CanvasKit> {
  library ??= startLibrary().catch((error) => {
    library = undefined;
    throw error;
  });
  return signal ? unlessCancelled(signal, library) : library;
}

let library: Promise<CanvasKit> | undefined;

async function startLibrary(): Promise<CanvasKit> {
  const { default: start } = await import('canvaskit-wasm');
  // In Node the library finds its other file by itself.
  if (import.meta.env.SSR) return start();
  const { default: wasmUrl } = await import('canvaskit-wasm/bin/canvaskit.wasm?url');
  return start({ locateFile: () => wasmUrl });
}
