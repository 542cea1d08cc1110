import startEngine from 'taffy-layout/wasm';

/** The engine that works out flex and grid layouts, loaded once for the whole page. Auto layout runs only after it. */
export function loadLayoutEngine(): Promise<void> {
  engine ??= start().catch((error) => {
    engine = undefined;
    throw error;
  });
  return engine;
}

let engine: Promise<void> | undefined;

async function start(): Promise<void> {
  if (import.meta.env.SSR) {
    // Only this way in reads the engine's other file from the disk.
    const { loadTaffy } = await import('taffy-layout');
    await loadTaffy();
  } else await startEngine();
}
