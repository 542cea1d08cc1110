import type { AnimationProject } from '#animation/document';
import type { PreparedVectorPaths } from '../paths/PreparedVectorPaths';
import type { TgsReport } from './TgsReport';

/** The report of `estimateStickerSize`, worked out beside the page, which stays fluid meanwhile. `signal` ends the work. */
export function estimateStickerInBackground(
  project: AnimationProject,
  prepared?: PreparedVectorPaths,
  signal?: AbortSignal,
): Promise<TgsReport> {
  signal?.throwIfAborted();
  const worker = new Worker(new URL('./estimateWorker.ts', import.meta.url), { type: 'module' });
  return new Promise<TgsReport>((resolve, reject) => {
    worker.onmessage = ({ data }) => resolve(data);
    worker.onerror = (event) => reject(new Error(event.message));
    signal?.addEventListener('abort', () => reject(signal.reason), { once: true });
    // One message, so that the prepared paths still lead to the very layers of the project.
    worker.postMessage({ project, prepared });
  }).finally(() => worker.terminate());
}
