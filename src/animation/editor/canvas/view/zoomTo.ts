import { clamp, type Vector } from '#basics';
import { type CanvasView, greatestZoom, leastZoom } from './CanvasView';

/** The view at another zoom, with what lies at `offset` from the middle of the canvas area staying there. */
export function zoomTo({ zoom, pan }: CanvasView, wanted: number, [x, y]: Vector = [0, 0]): CanvasView {
  const next = clamp(wanted, leastZoom, greatestZoom);
  const growth = next / zoom;
  return { zoom: next, pan: [x - (x - pan[0]) * growth, y - (y - pan[1]) * growth] };
}

/** One step of the zoom keys. */
export function stepViewZoom(view: CanvasView, step: 'in' | 'out' | 'reset'): CanvasView {
  return zoomTo(view, { in: view.zoom * 1.25, out: view.zoom * 0.8, reset: 1 }[step]);
}
