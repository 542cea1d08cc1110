import {
  type AnimationProject,
  type Composition,
  createLayer,
  isShownBackground,
  isValidBezier,
  type Layer,
  listAllLayers,
  projectLimits,
  validateProjectGraph,
} from '#animation/document';
import { clamp } from '#basics';
import { frameCount } from '../frames/frameCount';
import type { LottieAsset, LottieDocument, PathItem } from './LottieDocument';
import type { LottieSource } from './LottieSource';
import { compositionLayers } from './layers/compositionLayers';
import { compositionAssetId } from './layers/instanceLayers';
import type { PreparedVectorPaths } from './PreparedVectorPaths';
import { roundLottieNumbers } from './roundLottieNumbers';
import { vectorExportNotes } from './vectorExportNotes';

/**
 * The project as a Lottie document with so many decimals, or an error that says what can't be written.
 * `prepared` has the outlines that `prepareVectorExportPaths` made for this very project.
 */
export function writeLottie(
  project: AnimationProject,
  precision = 5,
  prepared: PreparedVectorPaths = new Map(),
): LottieDocument {
  checkProject(project, prepared);
  const { fps, width, height, title } = project;
  const source: LottieSource = { project, prepared, countPoints: pointCounter() };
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
    assets: shownCompositions(project).map((composition) => compositionAsset(composition, source)),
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
  if (!(duration > 0 && duration <= 180 && fps >= 1 && fps <= 60 && layers.length <= projectLimits.layers))
    throw new Error('Animation exceeds safe export limits (180 seconds, 60 FPS, 200 layers).');
}

function allKeys({ tracks }: Layer) {
  return Object.values(tracks).flat();
}

const tooManyPoints = 'Animation exceeds the point and keyframe export limit.';

/** Counts the points of all keys, a small contour as eight, and stops at 200,000. */
function pointCounter() {
  let points = 0;
  return (paths: PathItem[]) => {
    for (const { ks } of paths)
      for (const { v } of ks.a === 0 ? [ks.k] : ks.k.flatMap(({ s }) => s)) points += Math.max(v.length, 8);
    if (points > 200_000) throw new Error(tooManyPoints);
  };
}

/** The compositions that visible layers show, each once, in the order in which they are met. */
function shownCompositions({ layers, compositions = [] }: AnimationProject): Composition[] {
  const shown = new Set<Composition>();
  const visit = (each: readonly Layer[]) => {
    for (const layer of each) {
      const composition = layer.visible && compositions.find(({ id }) => id === layer.compositionId);
      if (!composition || shown.has(composition)) continue;
      shown.add(composition);
      visit(composition.layers);
    }
  };
  visit(layers);
  return [...shown];
}

/** Every composition is written at the project's own frame rate. */
function compositionAsset(composition: Composition, source: LottieSource): LottieAsset {
  const { id, width: w, height: h, background } = composition;
  const frame = { ...composition, fps: source.project.fps };
  const hasGround = isShownBackground(background);
  const layers = hasGround ? [backgroundLayer(composition), ...composition.layers] : composition.layers;
  return { id: compositionAssetId(id), w, h, layers: compositionLayers({ ...frame, layers }, source) };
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
