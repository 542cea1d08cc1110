import type { BezierContour } from '#basics';
import { layerContours } from '../outline/layerOutline';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { evaluateScene, type SceneNode } from './evaluateScene';

/** Whether some frame holds more pixels of pictures, or covers the canvas more often with paint, than the pages of others should have to draw. */
export function paintsTooMuch(project: AnimationProject): boolean {
  const scene = evaluateScene(project);
  const canvas = project.width * project.height;
  return Array.from({ length: looks }, (_, k) => scene.at((k * project.duration) / looks)).some((nodes) => {
    const load = { pictures: new Map<string, number>(), paint: 0 };
    for (const node of nodes) addLoad(load, node, 1, canvas);
    const pixels = [...load.pictures.values()].reduce((sum, size) => sum + size, 0);
    return pixels > mostPicturePixels || load.paint > mostCoverings * canvas;
  });
}

const looks = 24;

/** Sixteen photos of the largest size, decoded. */
const mostPicturePixels = 16 * 2048 * 2048;

/** Two hundred layers may each fill the whole canvas, or a few of them be scribbled all over. */
const mostCoverings = 300;

interface Load {
  /** Pixels by source: a picture is decoded once, however often it shows. */
  pictures: Map<string, number>;
  /** Pixels of the canvas, counted again for each paint on them. */
  paint: number;
}

function addLoad(load: Load, { pose, source, children }: SceneNode, around: number, canvas: number): void {
  const scale = around * Math.abs(pose.scaleX * pose.scaleY);
  if (pose.opacity <= 0) return;
  if (pose.image) load.pictures.set(pose.image.source, pose.image.width * pose.image.height);
  if (source && children) {
    const inside = (scale * pose.width * pose.height) / (source.width * source.height);
    for (const child of children) addLoad(load, child, inside, canvas);
    return;
  }
  load.paint += Math.min(canvas, pose.width * pose.height * scale) + strokeArea(pose) * scale;
}

function strokeArea(pose: Layer): number {
  if (pose.stroke === 'none' || !(pose.strokeWidth > 0)) return 0;
  return layerContours(pose).reduce((sum, contour) => sum + lengthOf(contour), 0) * pose.strokeWidth;
}

/** Nearly: straight from vertex to vertex. */
function lengthOf({ v }: BezierContour): number {
  return v.reduce((sum, [x, y], k) => (k ? sum + Math.hypot(x - v[k - 1][0], y - v[k - 1][1]) : 0), 0);
}
