/**
 * Draws at once, or in one of the next frames when other pictures have taken much of this one: a page full of heavy works
 * would otherwise stand still until the last of them shows. Returns what gives up a drawing that still waits.
 */
export function drawInTurn(draw: () => void): () => void {
  if (spent < frameShare) drawMeasured(draw);
  else waiting.add(draw);
  return () => waiting.delete(draw);
}

/** Milliseconds that drawing may take in a frame before the next picture waits. Showing it takes the page some ten times as long. */
const frameShare = 8;

let spent = 0;

const waiting = new Set<() => void>();

function drawMeasured(draw: () => void): void {
  const start = performance.now();
  draw();
  if (!spent) requestAnimationFrame(beginFrame);
  spent += performance.now() - start;
}

function beginFrame(): void {
  spent = 0;
  for (const draw of waiting) {
    if (spent >= frameShare) return;
    waiting.delete(draw);
    drawMeasured(draw);
  }
}
