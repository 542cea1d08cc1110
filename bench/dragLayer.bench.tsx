/*
 * Holds a layer of a full project with a synthetic pointer and measures one step of the drag up to
 * the paint. The order matters: the stage must be mounted before its canvas is measured, and
 * setPointerCapture replaced before the press. The pointer goes down once and is not released, so
 * the runs continue one drag.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { createEditor, type EditorServices } from '#animation/editor';
import { EditorProvider, Stage } from '#animation/editor/ui';
import type { Comparison } from './Comparison';
import { atFrame, displayFrame } from './displayFrame';
import { fullSizeProject } from './fullSizeProject';
import { painted } from './painted';

const project = fullSizeProject();
const services = { snapshotRef: { current: null }, events: window, notify: console.warn };
const editor = createEditor(services as unknown as EditorServices, project);

const room = document.createElement('div');
room.style.cssText = 'width: 800px; height: 600px';
document.body.prepend(room);
flushSync(() =>
  createRoot(room).render(
    <EditorProvider value={editor}>
      <Stage />
    </EditorProvider>,
  ),
);

const { left, top, width, height } = canvas().getBoundingClientRect();
/** On the uppermost layer, which begins at the left edge. */
const start = { clientX: left + width / 50, clientY: top + height / 2 };
// A pointer that no hand holds can't be captured.
Element.prototype.setPointerCapture = () => {};
send('pointerdown', 0);
if (!editor.openEdits.canvas) throw new Error('No layer lies under the pointer.');

let step = 0;
export default [
  {
    what: 'drag a layer of a full project, from the pointer to the paint',
    run() {
      // The distance goes from 2 to 100, then to 1 and on again, so each move differs from the one
      // before and none returns to the point of the press.
      step = (step + 1) % 100;
      send('pointermove', step + 1);
      return painted();
    },
    time: atFrame,
    reference: displayFrame,
    goal: 1,
  },
] satisfies Comparison[];

function canvas(): Element {
  const element = room.querySelector('[role="img"]');
  if (!element) throw new Error('The stage shows no canvas.');
  return element;
}

function send(type: string, distance: number): void {
  const place = { clientX: start.clientX + distance, clientY: start.clientY + distance };
  // React listens at the root of its tree, so an event has to bubble to reach React handlers.
  canvas().dispatchEvent(
    new PointerEvent(type, { ...place, isPrimary: true, pointerId: 1, bubbles: true, cancelable: true }),
  );
}
