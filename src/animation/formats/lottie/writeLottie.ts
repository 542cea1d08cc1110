import {
  type AnimationProject,
  type Composition,
  createLayer,
  isShownBackground,
  isValidBezier,
  type Layer,
  listAllLayers,
  longestDuration,
  projectLimits,
  validateProjectGraph,
} from '#animation/document';
import { clamp } from '#basics';
import { frameCount } from '../frames/frameCount';
import type { LottieAsset, LottieDocument, PathItem } from './LottieDocument';
import type { LottieSource, WrittenFrame } from './LottieSource';
import { compositionLayers } from './layers/compositionLayers';
import { compositionAssetId } from './layers/instanceLayers';
import { instanceStart } from './layers/instanceStart';
import type { PreparedVectorPaths } from './PreparedVectorPaths';
import { roundLottieNumbers } from './roundLottieNumbers';
import { vectorExportNotes } from './vectorExportNotes';

/**
 * The project as a Lottie document with so many decimals, or an error that says what can't be written.
 * `prepared` has the outlines that `prepareVectorExportPaths` made for this very project.
 * With `startsPerFrame` players begin with compositions on whole frames, and a composition stands once for each part of a frame by which it comes later.
 */
export function writeLottie(
  project: AnimationProject,
  precision = 5,
  prepared: PreparedVectorPaths = new Map(),
  startsPerFrame?: number,
): LottieDocument {
  checkProject(project, prepared);
  const { fps, width, height, title } = project;
  const source: LottieSource = {
    project,
    prepared,
    countPoints: pointCounter(),
    ...(startsPerFrame && { startsPerFrame }),
  };
  const op = frameCount(project);
  const document: LottieDocument = {
    v: '5.12.2',
    fr: fps,
    ip: 0,
    op,
    w: width,
    h: height,
    nm: title,
    ddd: 0,
    assets: shownCompositions(source).map((shown) => compositionAsset(shown, source)),
    layers: compositionLayers(project, source).map((layer) => ({ ...layer, op: Math.min(layer.op, op) })),
  };
  return roundLottieNumbers(document, clamp(precision, 1, 8));
}

function checkProject(project: AnimationProject, prepared: PreparedVectorPaths): void {
  validateProjectGraph(project);
  const curves = listAllLayers(project)
    .flatMap(allKeys)
    .flatMap(({ bezier }) => (bezier ? [bezier] : []));
  if (!curves.every(isValidBezier)) throw new Error('Некорректная кривая Безье.');
  const notes = vectorExportNotes(project, { prepared });
  if (notes.length) throw new Error(notes.join('\n'));
  const { duration, fps, layers } = project;
  if (!(duration > 0 && duration <= longestDuration && fps >= 1 && fps <= 60 && layers.length <= projectLimits.layers))
    throw new Error('Animation exceeds safe export limits (180 seconds, 60 FPS, 200 layers).');
}

function allKeys({ tracks }: Layer) {
  return Object.values(tracks).flat();
}

const tooManyPoints = 'Animation exceeds the point and keyframe export limit.';

/** Counts the points of all keys, a small contour as eight, and stops at 200,000. Paths that stand in several places count once. */
function pointCounter() {
  let points = 0;
  const counted = new Set<PathItem[]>();
  return (paths: PathItem[]) => {
    if (counted.has(paths)) return;
    counted.add(paths);
    for (const { ks } of paths)
      for (const { v } of ks.a === 0 ? [ks.k] : ks.k.flatMap(({ s }) => s)) points += Math.max(v.length, 8);
    if (points > 200_000) throw new Error(tooManyPoints);
  };
}

type ShownComposition = Composition & WrittenFrame;

/** The compositions that visible layers show, each once at each lateness, in the order in which they are met. All are written at the project's own frame rate. */
function shownCompositions(source: LottieSource): ShownComposition[] {
  const { project } = source;
  const shown = new Map<string, ShownComposition>();
  const visit = (frame: WrittenFrame) => {
    for (const layer of frame.layers) {
      const composition = layer.visible && project.compositions?.find(({ id }) => id === layer.compositionId);
      if (!composition) continue;
      const { lateness } = instanceStart(layer, composition, frame, source);
      const id = compositionAssetId(composition, lateness);
      if (shown.has(id)) continue;
      const written = { ...composition, fps: project.fps, lateness };
      shown.set(id, written);
      visit(written);
    }
  };
  visit(project);
  return [...shown.values()];
}

function compositionAsset(composition: ShownComposition, source: LottieSource): LottieAsset {
  const { width: w, height: h, background, lateness = 0 } = composition;
  const hasGround = isShownBackground(background);
  const layers = hasGround ? [backgroundLayer(composition), ...composition.layers] : composition.layers;
  return {
    id: compositionAssetId(composition, lateness),
    w,
    h,
    op: frameCount(composition) + lateness,
    layers: compositionLayers({ ...composition, layers }, source),
  };
}

function backgroundLayer(composition: Composition): Layer {
  const { width, height, background } = composition;
  return createLayer('rectangle', composition, {
    name: 'Composition background',
    width,
    height,
    fill: background,
    stroke: 'none',
    cornerRadius: 0,
  });
}
