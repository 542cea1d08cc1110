import type { Layer } from '#animation/document';
import { resizeBySideHandle } from '../transform/resizeBySideHandle';
import type { Placement } from '../transform/scaleAbout';
import { scaleLayerByCorner } from '../transform/scaleLayerByCorner';
import { scaleSelectionByCorner } from '../transform/scaleSelectionByCorner';
import type { DragLayers, LayerDrag } from './LayerDrag';

/** By a corner, of one layer or of the box around several. */
export const scaleLayers: DragLayers = (drag) => {
  const { pose, handleBox, target, index, movingLayers } = drag;
  if (!handleBox) return [];
  if (movingLayers.length > 1)
    return withPlacements(drag, scaleSelectionByCorner(movingLayers.map(drag.poseOf), handleBox, target, index));
  return withPlacements(drag, [scaleLayerByCorner(pose, handleBox, target, index, drag.keepsAspect)]);
};

/** By a side, along one axis. */
export const stretchLayer: DragLayers = (drag) =>
  drag.handleBox ? withPlacements(drag, [resizeBySideHandle(drag.pose, drag.handleBox, drag.target, drag.index)]) : [];

function withPlacements({ movingLayers, poseOf, write }: LayerDrag, placements: Placement[]): Layer[] {
  const isMoved = movingLayers.some((layer, k) => differs(poseOf(layer), placements[k]));
  return isMoved ? movingLayers.map((layer, k) => write(layer, changesOf(poseOf(layer), placements[k]))) : [];
}

function differs(pose: Layer, placement: Placement): boolean {
  return Object.keys(changesOf(pose, placement)).length > 0;
}

/** What stays the same gets no key. */
function changesOf(pose: Layer, placement: Placement): Partial<Placement> {
  const properties = ['scaleX', 'scaleY', 'x', 'y'] as const;
  const changed = properties.filter((property) => Math.abs(placement[property] - pose[property]) > 1e-8);
  return Object.fromEntries(changed.map((property) => [property, placement[property]]));
}
