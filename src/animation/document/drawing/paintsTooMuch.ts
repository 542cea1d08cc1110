import type { BezierContour } from '#basics';
import { longestDrawing } from '../artwork/checkDrawingTime';
import { artworkLoad } from '../artwork/validatePreservedSvg';
import { projectLimits } from '../checks/projectLimits';
import { drawnPoints } from '../checks/validateDrawnPoints';
import { compositionAsProject } from '../compositions/compositionAsProject';
import { layerContours } from '../outline/layerOutline';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { evaluateScene, type SceneNode } from './evaluateScene';

/** Whether some frame holds more points, more pixels of pictures, more artwork, or covers the canvas more often with paint, than the pages of others should have to draw. */
export function paintsTooMuch(project: AnimationProject): boolean {
  if (drawnPoints(project) > projectLimits.drawnPoints) return true;
  const looks = Array.from({ length: evenLooks }, (_, k) => (k * project.duration) / evenLooks);
  const compositions = project.compositions?.map(({ id }) => compositionAsProject(project, id)) ?? [];
  return (
    paintsTooMuchAt(looks, project) || [project, ...compositions].some((frame) => paintsTooMuchAt(starts(frame), frame))
  );
}

const evenLooks = 24;

/** What shows for a moment alone is there when its last layer has begun. */
function starts({ layers }: AnimationProject): number[] {
  return [...new Set(layers.map(({ inPoint }) => inPoint))];
}

function paintsTooMuchAt(times: readonly number[], project: AnimationProject): boolean {
  const scene = evaluateScene(project);
  const canvas = project.width * project.height;
  return times.some((time) => {
    const load: Load = { pictures: new Map(), time: 0, paint: 0 };
    for (const node of scene.at(time)) addLoad(load, node, 1, canvas);
    const pixels = [...load.pictures.values()].reduce((sum, size) => sum + size, 0);
    return pixels > mostPicturePixels || load.time > longestDrawing || load.paint > mostCoverings * canvas;
  });
}

/** Sixteen photos of the largest size, decoded. */
const mostPicturePixels = 16 * 2048 * 2048;

/** Two hundred layers may each fill the whole canvas, or a few of them be scribbled all over. */
const mostCoverings = 300;

interface Load {
  /** Pixels by source: a picture is decoded once, however often it shows. */
  pictures: Map<string, number>;
  /** Milliseconds for all artwork and small parts together, which may take as long as a single artwork. */
  time: number;
  /** Pixels of the canvas, counted again for each paint on them. */
  paint: number;
}

function addLoad(load: Load, { original, pose, source, children }: SceneNode, around: number, canvas: number): void {
  const scale = around * Math.abs(pose.scaleX * pose.scaleY);
  // What fades in begins unseen.
  if (pose.opacity <= 0 && !original.tracks.opacity) return;
  if (pose.image) load.pictures.set(pose.image.source, pose.image.width * pose.image.height);
  if (pose.svg) {
    const { time, pictures } = artworkLoad(pose.svg);
    load.time += time;
    for (const [url, pixels] of pictures) load.pictures.set(url, pixels);
  }
  load.time += smallParts(original) * smallPartTime;
  // Each clip is drawn over all that it cuts.
  const coverings = 1 + (pose.clips?.length ?? 0);
  load.paint += Math.min(canvas, pose.width * pose.height * scale) * coverings;
  if (source && children) {
    const inside = (scale * pose.width * pose.height) / (source.width * source.height);
    for (const child of children) addLoad(load, child, inside, canvas);
  } else load.paint += strokeArea(pose) * scale;
}

/** How many elements the page gets for the layer beside its outline. */
function smallParts({ fillGradient, strokeGradient, clips = [] }: Layer): number {
  const stops = (fillGradient?.stops.length ?? 0) + (strokeGradient?.stops.length ?? 0);
  return clips.reduce((sum, { shapes }) => sum + shapes.length, stops);
}

/** Milliseconds. */
const smallPartTime = 0.1;

function strokeArea(pose: Layer): number {
  if (pose.stroke === 'none' || !(pose.strokeWidth > 0)) return 0;
  return layerContours(pose).reduce((sum, contour) => sum + lengthOf(contour), 0) * pose.strokeWidth;
}

/** At most: from vertex to vertex along the tangents, beside which no curve is longer. */
function lengthOf({ v, o, i, c: isClosed }: BezierContour): number {
  return v.reduce((sum, [x, y], k) => {
    const before = (k || v.length) - 1;
    if (!k && !isClosed) return sum;
    const [[startX, startY], [outX, outY], [inX, inY]] = [v[before], o[before], i[k]];
    const between = Math.hypot(x + inX - startX - outX, y + inY - startY - outY);
    return sum + Math.hypot(outX, outY) + between + Math.hypot(inX, inY);
  }, 0);
}
