/**
 * Draws at once, or in one of the next frames when other pictures have taken much of this one: a page full of heavy works
 * would otherwise stand still until the last of them shows. Those who come back to a page find it whole: what was drawn quickly before never
 * waits, and what wasn't may hold the first frame for a moment. Returns what gives up a drawing that still waits.
 */
export function drawInTurn(project: object, draw: () => void): () => void {
  const drawing = { project, draw };
  const known = leastTaken.get(project) ?? Number.POSITIVE_INFINITY;
  if (spent < frameShare || known < frameShare / 2 || spent + known < returnShare) drawMeasured(drawing);
  else waiting.add(drawing);
  return () => waiting.delete(drawing);
}

interface Drawing {
  project: object;
  draw(): void;
}

/** Milliseconds that each project took at best, like the next two. */
const leastTaken = new WeakMap<object, number>();

/** What drawing may take in a frame before the next picture waits. Showing it takes the page some ten times as long. */
const frameShare = 8;

/** The same for pictures that were there before. On a slow phone each of a page's fifteen takes longer than it should. */
const returnShare = 100;

let spent = 0;

/** What all pictures have taken of this frame so far, the editor's canvas included. */
export const spentOnFrame = () => spent;

/** Counts a drawing, also one that nobody put in turn. `paintingMs` is what the browser then may need to show it; mostly it needs far less. */
export function countDrawing(scriptMs: number, paintingMs: number): void {
  // Only once the page has shown this frame does the next one begin: a picture drawn just before would be painted together with this.
  if (!spent) requestAnimationFrame(() => setTimeout(drawWaiting));
  spent += scriptMs + paintingMs / 20;
}

const waiting = new Set<Drawing>();

function drawMeasured({ project, draw }: Drawing): void {
  const [start, before] = [performance.now(), spent];
  draw();
  const counted = spent - before;
  const taken = Math.max(counted, performance.now() - start);
  countDrawing(taken - counted, 0);
  leastTaken.set(project, Math.min(taken, leastTaken.get(project) ?? taken));
}

function drawWaiting(): void {
  spent = 0;
  for (const drawing of waiting) {
    if (spent >= frameShare) return;
    waiting.delete(drawing);
    drawMeasured(drawing);
  }
}
