import type { CanvasMode } from './CanvasGesture';
import { dragInTangent, dragOutTangent, dragVertex } from './drags/dragPoint';
import type { DragLayers } from './drags/LayerDrag';
import { moveLayers } from './drags/moveLayers';
import { rotateLayer } from './drags/rotateLayer';
import { scaleLayers, stretchLayer } from './drags/scaleLayers';

/** What each drag of layers does to them. */
export const layerDrags: Record<Exclude<CanvasMode, 'pen' | 'freehand'>, DragLayers> = {
  move: moveLayers,
  scale: scaleLayers,
  side: stretchLayer,
  rotate: rotateLayer,
  node: dragVertex,
  in: dragInTangent,
  out: dragOutTangent,
};
