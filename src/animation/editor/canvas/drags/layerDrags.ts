import type { CanvasMode } from '../CanvasGesture';
import { dragInTangent, dragOutTangent, dragVertex } from './dragPoint';
import type { DragLayers } from './LayerDrag';
import { moveLayers } from './moveLayers';
import { rotateLayer } from './rotateLayer';
import { scaleLayers, stretchLayer } from './scaleLayers';

/** What each drag of layers does to them. */
export const layerDrags: Record<Exclude<CanvasMode, 'draw'>, DragLayers> = {
  move: moveLayers,
  scale: scaleLayers,
  side: stretchLayer,
  rotate: rotateLayer,
  node: dragVertex,
  in: dragInTangent,
  out: dragOutTangent,
};
