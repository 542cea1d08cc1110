import type { CanvasKit } from 'canvaskit-wasm';
import { createStore } from 'zustand/vanilla';
import { endOnTrap } from './endOnTrap';

/**
 * The library that draws designs, shapes their text, and cuts and outlines paths, loaded once for the whole page, and once more after it broke.
 */
export function loadDrawingLibrary(): Promise<CanvasKit> {
  if (library) return library;
  const loading = startLibrary().then(
    (loaded) => {
      endOnTrap(loaded, () => {
        if (library !== loading) return;
        library = undefined;
        for (const listener of [...listeners]) listener(loaded);
      });
      return loaded;
    },
    (error) => {
      library = undefined;
      throw error;
    },
  );
  library = loading;
  return loading;
}

let library: Promise<CanvasKit> | undefined;

/** Tells of a library that broke; whoever holds something of it needs a new one. Answers with how to stop listening. */
export function onDrawingLibraryBroken(listener: (broken: CanvasKit) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

const listeners = new Set<(broken: CanvasKit) => void>();

async function startLibrary(): Promise<CanvasKit> {
  // Its smaller build writes neither JPEG nor WEBP.
  const { default: start } = await import('canvaskit-wasm/full');
  // In Node the library finds its other file by itself.
  if (import.meta.env.SSR) return start();
  const { default: wasmUrl } = await import('canvaskit-wasm/bin/full/canvaskit.wasm?url');
  // What the library can't load it only tells those who build it, and throws it into the page as well. Now it finds the file in the browser's cache.
  const answer = await fetch(wasmUrl);
  if (!answer.ok || !answer.body) throw new TypeError('Failed to fetch');
  await readToEnd(answer.body);
  return start({ locateFile: () => wasmUrl });
}

/** How much of the library has come over a slow line, 0 to 1; 0 as well while nothing is on its way, or comes at once. */
export const drawingLibraryShare = createStore(() => 0);

/** In bytes, unpacked, since an answer only tells how long it is when packed. */
export const drawingLibrarySize = 8_242_911;

async function readToEnd(body: ReadableStream<Uint8Array>): Promise<void> {
  const start = performance.now();
  const reader = body.getReader();
  try {
    for (let size = 0; ; ) {
      const { done, value } = await reader.read();
      if (done) return;
      size += value.length;
      if (performance.now() - start > 500) drawingLibraryShare.setState(size / drawingLibrarySize, true);
    }
  } finally {
    drawingLibraryShare.setState(0, true);
  }
}
