/*
 * Drags one key of a large graph and measures each step up to the paint. The timeline is shown
 * first, two controls are clicked to open the graph, and then the key's point is found and its
 * place measured. The second press is not released, so the runs are parts of one drag.
 */
import { createLayer, createProject } from '#animation/document';
import type { Comparison } from './Comparison';
import { atFrame, displayFrame } from './displayFrame';
import { painted } from './painted';
import { showTimeline } from './showTimeline';

const project = { ...createProject(), duration: 50, fps: 60 };
/**
 * At 60 keys a second the last one lies at 2999 / 60, about 49.98 s, just inside the duration of
 * 50.
 */
const keys = Array.from({ length: 3000 }, (_, k) => ({
  id: `${k}`,
  time: k / 60,
  value: 100 * Math.sin(k / 20),
  easing: 'linear' as const,
}));
const star = createLayer('star', project, { name: 'star', tracks: { x: keys } });
const { room } = await showTimeline({ ...project, layers: [star] }, star.id);
for (const control of [`[data-opens-graph="${star.id} x"]`, '[aria-label$="Значения ключей"]']) {
  find(control).click();
  await painted();
}
const point = find('[role="slider"][data-key-id="1500"]');
const { x, y, width } = point.getBoundingClientRect();
// A pointer that no hand holds can't be captured.
Element.prototype.setPointerCapture = () => {};
// The first press selects the point, the second takes it.
for (const type of ['pointerdown', 'pointerup', 'pointerdown']) send(type, 0);

let step = 0;
export default [
  {
    what: 'drag a key in a graph of 3,000, until it is painted',
    run() {
      step = (step + 1) % 100;
      // Goes from 7 to 105 pixels up, then to 6, so consecutive moves differ and stay away from
      // the point of the press.
      send('pointermove', step + 6);
      return painted();
    },
    time: atFrame,
    reference: displayFrame,
    goal: 1,
    reason: 'the curve is written anew, and the browser looks through all points to lay out the one that moves',
  },
] satisfies Comparison[];

function find(selector: string): HTMLElement {
  const element = room.querySelector<HTMLElement>(selector);
  if (!element) throw new Error(`The timeline has no ${selector}.`);
  return element;
}

function send(type: string, up: number): void {
  // Half the width serves for both axes. Screen y grows downwards, so the way up is subtracted.
  const place = { clientX: x + width / 2, clientY: y + width / 2 - up };
  point.dispatchEvent(new PointerEvent(type, { pointerId: 1, bubbles: true, cancelable: true, ...place }));
}
