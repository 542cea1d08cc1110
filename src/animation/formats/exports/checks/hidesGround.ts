/*
 * Answers true when, at each frame time, a single layer hides the whole frame by itself.
 * hidesGround walks the times, isCovered looks for one such layer, and covers judges it. For a
 * layer that shows a scene, covers calls isCovered again with the scene's own frame and time.
 * Doubtful cases count as not covering, so false doesn't prove that the ground shows.
 */
import {
  type AnimationProject,
  type CompositionFrame,
  isLayerActiveAt,
  isShownBackground,
  type Layer,
  layerBounds,
  layerPoseAt,
  mapCompositionTime,
} from '#animation/document';
import { readColor } from '#basics';
import { frameTimes } from '../../frames/frameCount';

/** Whether nobody sees what lies below the layers, since on every frame an opaque rectangle, a photo or a scene covers all of it. */
export function hidesGround(project: AnimationProject): boolean {
  return frameTimes(project).every((time) => isCovered(project, time, project));
}

function isCovered(frame: CompositionFrame, time: number, project: AnimationProject): boolean {
  return frame.layers.some((layer) => covers(layer, time, frame, project));
}

function covers(layer: Layer, time: number, { width, height }: CompositionFrame, project: AnimationProject): boolean {
  const { visible, kind, svg, clips, effects, compositionId } = layer;
  if (!visible || svg || clips?.length || effects?.some(({ enabled }) => enabled) || !isLayerActiveAt(layer, time))
    return false;
  if (!compositionId && !(kind === 'rectangle' && isOpaque(layer))) return false;
  const pose = layerPoseAt(layer, time);
  const { minX, minY, maxX, maxY } = layerBounds(pose);
  const isOverAll = minX <= 0 && minY <= 0 && maxX >= width && maxY >= height;
  // At other angles the bounds reach further than the turned shape itself, so they would prove
  // nothing.
  if (!isOverAll || pose.opacity < 100 || pose.rotation % 90) return false;
  // Round corners leave nothing bare as long as they lie beside the frame.
  const corner = pose.cornerRadius * Math.max(Math.abs(pose.scaleX), Math.abs(pose.scaleY));
  // With a frame 512 wide, a layer from -20 to 532 and a corner of 20 passes: its straight part
  // runs from 0 to 512. One axis is enough.
  const areCornersBeside =
    (minX + corner <= 0 && maxX - corner >= width) || (minY + corner <= 0 && maxY - corner >= height);
  if (!areCornersBeside) return false;
  if (!compositionId) return true;
  const scene = project.compositions?.find(({ id }) => id === compositionId);
  if (!scene) return false;
  const innerTime = mapCompositionTime(layer, scene, time);
  const isPlaying = innerTime >= 0 && innerTime <= scene.duration;
  return isPlaying && (isOpaqueColor(scene.background) || isCovered(scene, innerTime, project));
}

function isOpaque({ image, fill, fillGradient }: Layer): boolean {
  // A JPEG has no alpha channel; an image of another type counts as see-through even if its pixels
  // are opaque.
  if (image) return image.source.startsWith('data:image/jpeg');
  if (fillGradient) return fillGradient.stops.every(({ color, opacity }) => opacity >= 1 && isOpaqueColor(color));
  return isOpaqueColor(fill);
}

function isOpaqueColor(color: string): boolean {
  return isShownBackground(color) && readColor(color)?.[3] === 1;
}
