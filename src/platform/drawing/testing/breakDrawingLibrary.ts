import type { CanvasKit } from 'canvaskit-wasm';
import { releasing } from '../releasing';

/** Has the library read where it has no memory, which ends the call in the middle. */
export function breakDrawingLibrary(library: CanvasKit): void {
  const nowhere = Object.assign(new Float32Array(4), { _ck: true });
  Object.defineProperty(nowhere, 'byteOffset', { value: 0xfffffff0 });
  try {
    releasing((own) => own(new library.PathBuilder()).addRect(nowhere));
  } catch (failure) {
    if (failure instanceof WebAssembly.RuntimeError) return;
    throw failure;
  }
  throw new Error('The drawing library is still whole');
}
