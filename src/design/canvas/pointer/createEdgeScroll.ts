import { clamp } from '#basics';
import type { Editor } from '#design/editor';
import type { Point } from '#design/scene';

/** Moves the view on while something is held at the edge of the canvas, the faster the further out. */
export function createEdgeScroll(canvas: HTMLElement, editor: Editor) {
  /** Pixels in a second. */
  let speed: Point = { x: 0, y: 0 };
  let frame = 0;
  let last = 0;

  function scroll(now: number): void {
    const seconds = Math.min(now - last, longestFrame) / 1000;
    last = now;
    frame = requestAnimationFrame(scroll);
    editor.pan(speed.x * seconds, speed.y * seconds);
  }

  function end(): void {
    cancelAnimationFrame(frame);
    frame = 0;
  }

  return {
    /** Whatever was taken up near an edge has to come nearer to it first. */
    follow(pointer: Point, start: Point): void {
      const { clientWidth, clientHeight } = canvas;
      speed = {
        x: speedAt(pointer.x, start.x, clientWidth),
        y: speedAt(pointer.y, start.y, clientHeight),
      };
      if (!speed.x && !speed.y) end();
      else if (!frame) {
        last = performance.now();
        frame = requestAnimationFrame(scroll);
      }
    },
    end,
  };
}

/** Along one axis of the canvas. At its end the view moves back, so that more comes in from there. */
function speedAt(place: number, start: number, length: number): number {
  const beyond = (distance: number) => clamp(edge - distance, 0, 2 * edge);
  const before = beyond(place) - beyond(start);
  const after = beyond(length - place) - beyond(length - start);
  return (Math.max(0, before) - Math.max(0, after)) * 20;
}

/** Pixels. */
const edge = 32;
/** Milliseconds: after a pause the view doesn't leap. */
const longestFrame = 50;
