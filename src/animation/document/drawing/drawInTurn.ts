/**
 * Draws at once, or in one of the next frames when other pictures have taken much of this one: a page full of heavy works
 * would otherwise stand still until the last of them shows. A project that was drawn quickly before never waits, so that those who come back
 * to a page find it whole. Returns what gives up a drawing that still waits.
 */
export function drawInTurn(project: object, draw: () => void): () => void {
  const drawing = { project, draw };
  if (spent < frameShare || quick.has(project)) drawMeasured(drawing);
  else waiting.add(drawing);
  return () => waiting.delete(drawing);
}

interface Drawing {
  project: object;
  draw(): void;
}

const quick = new WeakSet<object>();

/** Milliseconds that drawing may take in a frame before the next picture waits. Showing it takes the page some ten times as long. */
const frameShare = 8;

let spent = 0;

const waiting = new Set<Drawing>();

function drawMeasured({ project, draw }: Drawing): void {
  const start = performance.now();
  draw();
  if (!spent) requestAnimationFrame(beginFrame);
  const taken = performance.now() - start;
  if (taken < frameShare / 2) quick.add(project);
  spent += taken;
}

function beginFrame(): void {
  spent = 0;
  for (const drawing of waiting) {
    if (spent >= frameShare) return;
    waiting.delete(drawing);
    drawMeasured(drawing);
  }
}
