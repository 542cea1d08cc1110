import { type AnimationProject, type Layer, layerBoundsAt, sharpBounds, unplaced } from '#animation/document';
import { clamp } from '#basics';
import { pathScale } from './pathScale';

/** How wide or high people see a layer at `time`, as a share of its stored size. */
export function sideScale(layer: Layer, side: 'width' | 'height', time: number, view: AnimationProject): number {
  const isPath = layer.kind === 'path' && !layer.compositionId;
  return isPath ? pathScale(layer)[side] : groupScale(layer, side, time, view);
}

/**
 * What a group shows at `time` of its own width or height, as a share: that is how wide and high people see it, whatever room it has. While there is nothing to
 * see, as before all has faded in, the middle of its time counts; an empty group is as large as its frame.
 */
export function groupScale(layer: Layer, side: 'width' | 'height', time: number, view: AnimationProject): number {
  const { compositionId, inPoint, outPoint, clipToRoundedBounds, tracks } = layer;
  const composition = compositionId && view.compositions?.find(({ id }) => id === compositionId);
  // Keys of a layer that is cut to its box move the cut, and leave what it shows as large as it is.
  if (!composition || (clipToRoundedBounds && tracks[side]?.length)) return 1;
  const { width, height } = composition;
  const frame = { ...layer, ...unplaced, width, height, visible: true, opacity: 100, tracks: {} };
  const shares = [clamp(time, inPoint, outPoint), (inPoint + outPoint) / 2].flatMap((moment) => {
    const box = layerBoundsAt(frame, moment, view, [], sharpBounds);
    return box ? { width: (box.maxX - box.minX) / width, height: (box.maxY - box.minY) / height } : [];
  });
  // What grows from nothing begins as points.
  const seen = shares.find((share) => Math.min(share.width, share.height) > leastShare) ?? shares[0];
  return seen?.[side] > leastShare ? seen[side] : 1;
}

const leastShare = 1e-4;
