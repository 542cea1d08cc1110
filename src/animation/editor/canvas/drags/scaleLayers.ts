/*
 * Resizes layers by the handles of the box around them. Both drags work out a placement for each
 * moving layer from its pose at the drag's time, choosing between growing the frame and scaling
 * the layer, and leave it to withPlacements to write only the values that differ. Without a handle
 * box there is nothing to measure against, and nothing changes.
 */
import type { Layer } from '#animation/document';
import { growByCorner, growBySideHandle } from '../transform/growByHandle';
import { resizeBySideHandle } from '../transform/resizeBySideHandle';
import type { Placement } from '../transform/scaleAbout';
import { scaleLayerByCorner } from '../transform/scaleLayerByCorner';
import { scaleSelectionByCorner } from '../transform/scaleSelectionByCorner';
import { shortestSide } from '../transform/spreadCorners';
import type { DragLayers, LayerDrag } from './LayerDrag';

/** By a corner, of one layer or of the box around several. */
export const scaleLayers: DragLayers = (drag) => {
  const { pose, handleBox, target, index, movingLayers, scale } = drag;
  if (!handleBox) return [];
  // From screen pixels to composition units: at a scale of 2 the room is half as many units as
  // pixels.
  const room = shortestSide / scale;
  if (movingLayers.length > 1)
    return withPlacements(drag, scaleSelectionByCorner(movingLayers.map(drag.poseOf), handleBox, target, index, room));
  // A cropped frame can grow freely, showing more or less of its picture; once the aspect is kept,
  // it is scaled like other layers.
  if (isCropped(pose) && !drag.keepsAspect) return withPlacements(drag, [growByCorner(pose, handleBox, target, index)]);
  return withPlacements(drag, [scaleLayerByCorner(pose, handleBox, target, index, drag.keepsAspect, room)]);
};

/** By a side, along one axis. */
export const stretchLayer: DragLayers = (drag) => {
  const { pose, handleBox, target, index } = drag;
  if (!handleBox) return [];
  const resize = isCropped(pose) ? growBySideHandle : resizeBySideHandle;
  return withPlacements(drag, [resize(pose, handleBox, target, index)]);
};

/** Pictures and artwork whose frame shows a part of them in its own proportions. */
function isCropped({ clipToRoundedBounds, image, svg }: Layer): boolean {
  return clipToRoundedBounds === true && (image ?? svg) !== undefined;
}

/**
 * Placements belong to layers by index, so they must come in the order of movingLayers. One
 * changed layer is enough for all of them to be written, some perhaps with no values.
 */
function withPlacements({ movingLayers, poseOf, write }: LayerDrag, placements: Placed[]): Layer[] {
  const isMoved = movingLayers.some((layer, k) => differs(poseOf(layer), placements[k]));
  return isMoved ? movingLayers.map((layer, k) => write(layer, changesOf(poseOf(layer), placements[k]))) : [];
}

type Placed = Partial<Placement & Pick<Layer, 'width' | 'height'>>;

function differs(pose: Layer, placement: Placed): boolean {
  return Object.keys(changesOf(pose, placement)).length > 0;
}

/** What stays the same gets no key. */
function changesOf(pose: Layer, placement: Placed): Placed {
  // A property that the placement leaves out counts as unchanged, and so do differences up to
  // 1e-8, which rounding can bring about.
  const properties = ['scaleX', 'scaleY', 'x', 'y', 'width', 'height'] as const;
  const changed = properties.filter(
    (property) => Math.abs((placement[property] ?? pose[property]) - pose[property]) > 1e-8,
  );
  return Object.fromEntries(changed.map((property) => [property, placement[property]]));
}
