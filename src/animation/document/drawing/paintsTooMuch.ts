import { longestDrawing } from '../artwork/checkDrawingTime';
import { artworkLoad } from '../artwork/validatePreservedSvg';
import { projectLimits } from '../checks/projectLimits';
import { drawnPoints } from '../checks/validateDrawnPoints';
import { compositionAsProject } from '../compositions/compositionAsProject';
import { layerEdges } from '../outline/layerEdges';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { evaluateScene, type SceneNode } from './evaluateScene';

/** Whether some frame holds more points, more pixels of pictures, more artwork, or covers the canvas more often with paint, than the pages of others should have to draw. */
export function paintsTooMuch(project: AnimationProject): boolean {
  if (drawnPoints(project) > projectLimits.drawnPoints) return true;
  for (const shares of frameShares(project)) if (shares.some((share) => share > 1)) return true;
  return false;
}

/** The same for projects of which any `sideBySide` may play at once: together they may take what one may alone. */
export function paintTooMuchTogether(projects: readonly AnimationProject[], sideBySide: number): boolean {
  const fullest = projects.map((project) => {
    const frames = [...frameShares(project)];
    return measures.map((k) => Math.max(...frames.map((shares) => shares[k])));
  });
  return measures.some((k) => {
    const heaviestFirst = fullest.map((shares) => shares[k]).sort((one, other) => other - one);
    return heaviestFirst.slice(0, sideBySide).reduce((sum, share) => sum + share, 0) > 1;
  });
}

const measures = [0, 1, 2] as const;

/** How much a frame takes of what it may have of pixels of pictures, of time for artwork, and of paint. */
type Shares = [pictures: number, time: number, paint: number];

/** Looks at moments all through the project, and at each at which something begins to show. */
function* frameShares(project: AnimationProject): Generator<Shares> {
  const looks = Array.from({ length: evenLooks }, (_, k) => (k * project.duration) / evenLooks);
  yield* sharesAt(looks, project);
  yield* sharesAt(starts(project), project);
  for (const { id } of project.compositions ?? []) {
    const composition = compositionAsProject(project, id);
    yield* sharesAt(starts(composition), composition);
  }
}

const evenLooks = 24;

/** What shows for a moment alone is there when its last layer has begun. */
function starts({ layers }: AnimationProject): number[] {
  return [...new Set(layers.map(({ inPoint }) => inPoint))];
}

function* sharesAt(times: readonly number[], project: AnimationProject): Generator<Shares> {
  const scene = evaluateScene(project);
  const canvas = project.width * project.height;
  for (const time of times) {
    const load: Load = { pictures: new Map(), time: 0, paint: 0 };
    for (const node of scene.at(time)) addLoad(load, node, 1, canvas);
    const pixels = [...load.pictures.values()].reduce((sum, size) => sum + size, 0);
    yield [pixels / mostPicturePixels, load.time / longestDrawing, load.paint / (mostCoverings * canvas)];
  }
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
  load.time += smallParts(original) * (isStretched(original) ? stretchedPartTime : smallPartTime);
  // Each clip is drawn over all that it cuts.
  const coverings = 1 + (pose.clips?.length ?? 0);
  load.paint += Math.min(canvas, pose.width * pose.height * scale) * coverings;
  if (source && children) {
    const inside = (scale * pose.width * pose.height) / (source.width * source.height);
    for (const child of children) addLoad(load, child, inside, canvas);
  } else load.paint += strokeArea(original, pose) * scale;
}

/** How many elements the page gets for the layer beside its outline. */
function smallParts({ fillGradient, strokeGradient, clips = [] }: Layer): number {
  const stops = (fillGradient?.stops.length ?? 0) + (strokeGradient?.stops.length ?? 0);
  return clips.reduce((sum, { shapes }) => sum + shapes.length, stops);
}

/** Whether the page makes the layer's gradients and clips anew for each frame, since they stretch with it. */
function isStretched({ tracks }: Layer): boolean {
  return Boolean(tracks.width?.length || tracks.height?.length);
}

/** Milliseconds, like the next. */
const smallPartTime = 0.1;

/** Weighs more than it takes, since it comes again and again: five thousand leave some fifteen frames a second. */
const stretchedPartTime = 0.5;

function strokeArea(original: Layer, { stroke, strokeWidth, width, height }: Layer): number {
  if (stroke === 'none' || !(strokeWidth > 0)) return 0;
  const { across, along } = layerEdges(original);
  return Math.hypot(across * width, along * height) * strokeWidth;
}
