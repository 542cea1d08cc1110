import type { Vector } from '#animation/document';
import type { Editor } from '../../Editor';
import { appendLayer } from '../appendLayer';
import { strokeToPathLayer } from './strokeToPathLayer';

/** Takes a further point into the stroke that is being drawn, when it lies far enough from the last one. */
export function extendStroke({ state: { penPoints }, store }: Editor, [x, y]: Vector): void {
  const last = penPoints.at(-1);
  const isNear = last && Math.hypot(x - last.x, y - last.y) < leastStep;
  if (!isNear && penPoints.length < mostSamples) store.setState({ penPoints: [...penPoints, { x, y }] });
}

/** Makes the stroke a layer of its own. The tool stays, for the next stroke. */
export function finishStroke(editor: Editor, [x, y]: Vector): void {
  const { view, penPoints } = editor.state;
  const layer = strokeToPathLayer([...penPoints, { x, y }], view);
  editor.store.setState({ penPoints: [] });
  if (!layer) return;
  if (view.layers.length >= mostLayers) editor.screen.notify('В проекте может быть до 200 слоёв');
  else appendLayer(editor, layer);
}

/** Composition units. */
const leastStep = 0.8;
const mostSamples = 6000;
const mostLayers = 200;
