/*
 * Judges a project in stages and gathers the findings in a report. A project that fails its own
 * validation ends the check at once, and errors of the sticker as a whole, such as its size, rate
 * or length, end it before single layers are looked at. After that, each visible layer is checked
 * for its values, for staying on the canvas and for looping. Warnings stop nothing. The report
 * stays not valid even without errors, because the file's size is unknown here.
 */
import {
  type AnimationProject,
  animatableProperties,
  countLayerPoints,
  isShownBackground,
  type Layer,
  layerBounds,
  layerKinds,
  projectLimits,
  restValue,
  validateProjectGraph,
} from '#animation/document';
import { cutName } from '#basics';
import { frameCount } from '../../frames/frameCount';
import type { PreparedVectorPaths } from '../../lottie/PreparedVectorPaths';
import { isFilled } from '../../lottie/shapes/layerPaints';
import { vectorExportNotes } from '../../lottie/vectorExportNotes';
import { reasonOf } from '../../reasonOf';
import { stickerLimits } from '../stickerLimits';
import type { TgsReport } from '../TgsReport';
import { createBoundsCheck } from './createBoundsCheck';
import { createLoopCheck } from './createLoopCheck';
import { cutShapes } from './cutShapes';

/** What Telegram would refuse in the project, or show otherwise than the studio; the file's size is not looked at yet. */
export function checkTelegramSticker(project: AnimationProject, prepared: PreparedVectorPaths = new Map()): TgsReport {
  const { width, height, fps, duration } = project;
  const report = {
    valid: false,
    errors: [],
    warnings: [],
    byteSize: 0,
    width,
    height,
    fps,
    duration,
    checkedFrames: 0,
  };
  try {
    validateProjectGraph(project);
  } catch (error) {
    return { ...report, errors: [reasonOf(error)] };
  }
  const warnings = projectWarnings(project);
  const errors = projectErrors(project, prepared);
  // Leaves checkedFrames at 0, since the costlier checks of each layer have not run.
  if (errors.length) return { ...report, errors, warnings };
  const errorsOfLayer = createLayerCheck(project, prepared);
  // The frame beyond the count stands for the end of the animation, which the bounds check adds to
  // the frame times.
  return {
    ...report,
    errors: project.layers.filter(({ visible }) => visible).flatMap(errorsOfLayer),
    warnings: [...warnings, ...cutWarnings(project)],
    checkedFrames: frameCount(project) + 1,
  };
}

/**
 * Gathers everything that applies to the whole sticker instead of stopping at the first error, so
 * that one report names it all.
 */
function projectErrors(project: AnimationProject, prepared: PreparedVectorPaths): string[] {
  const { width, height, fps, duration, layers } = project;
  const { side } = stickerLimits;
  const errors = vectorExportNotes(project, { prepared, target: 'tgs' });
  if (width !== side || height !== side) errors.push('Telegram stickers require a 512 × 512 canvas.');
  if (fps !== stickerLimits.fps) errors.push('Telegram animated stickers require 60 FPS.');
  // Written as a negation so that NaN is refused too, for which both comparisons are false. A
  // duration of exactly the limit passes.
  if (!(duration > 0 && duration <= stickerLimits.duration))
    errors.push('Telegram stickers must be no longer than 3 seconds.');
  if (!hasVisibleContent(project, layers)) errors.push('Add at least one visible vector layer.');
  // Hidden layers count here as well, unlike in the checks of single layers.
  const points = layers.reduce((count, layer) => count + countLayerPoints(layer), 0);
  if (layers.length > projectLimits.layers || points > projectLimits.points)
    errors.push('Project is too complex for safe TGS validation (200 layers / 20,000 points maximum).');
  return errors;
}

function projectWarnings(project: AnimationProject): string[] {
  const { background, layers } = project;
  const warnings: string[] = [];
  if (isShownBackground(background))
    warnings.push(
      'The editor canvas background is omitted. Add a rectangle layer if you want a solid sticker background.',
    );
  if (layers.some(({ tracks }) => tracks.width?.length || tracks.height?.length))
    warnings.push('Animated dimensions are converted to vector shape keys at each output frame.');
  // Looks at the first visible layer in the list alone; a box of the same size further on gives no
  // warning.
  const ground = layers.find(({ visible }) => visible);
  if (ground && isGround(ground, project)) warnings.push(`“${ground.name}” fills the whole sticker.`);
  return warnings;
}

/** Frames of designs bring theirs along, and nobody sees on a white page that the sticker has a white card. */
function isGround(layer: Layer, { width, height }: AnimationProject): boolean {
  // The edges themselves count: a box from 0 to 512 on both axes fills a 512 × 512 sticker, while
  // one that starts at 1 does not.
  const { minX, minY, maxX, maxY } = layerBounds(layer);
  const isBox = layer.kind === 'rectangle' && layer.compositionId === undefined && layer.rotation === 0;
  return isBox && isFilled(layer) && minX <= 0 && minY <= 0 && maxX >= width && maxY >= height;
}

/** Groups may cut on purpose, so this stands in nobody's way. */
function cutWarnings(project: AnimationProject): string[] {
  // Layers that share a name are listed once, and the joined list is shortened as a whole.
  const names = new Set(cutShapes(project).map(({ name }) => name));
  if (!names.size) return [];
  return [
    `“${cutName([...names].join(', '), 100)}” is cut off at the edge of the sticker. Make it smaller or move it inside.`,
  ];
}

/** Whether anything may be drawn. The project was checked, so compositions don't contain themselves. */
function hasVisibleContent(project: AnimationProject, layers: readonly Layer[]): boolean {
  // A group counts by its background or by what is visible in it at any depth, so an empty group,
  // or one whose composition is not found, is no content.
  return layers.some(({ visible, compositionId }) => {
    if (!visible || compositionId === undefined) return visible;
    const composition = project.compositions?.find(({ id }) => id === compositionId);
    return composition && (isShownBackground(composition.background) || hasVisibleContent(project, composition.layers));
  });
}

/**
 * The outlines and the scene are prepared once here and serve all layers that the returned
 * function is asked about. An unsupported kind or a value that is not finite ends a layer's check
 * early, because positions worked out from it would mean nothing. The other two errors can both be
 * reported for one layer.
 */
function createLayerCheck(project: AnimationProject, prepared: PreparedVectorPaths): (layer: Layer) => string[] {
  const staysOnCanvas = createBoundsCheck(project, prepared);
  const loops = createLoopCheck(project);
  return (layer) => {
    const { name } = layer;
    if (!layerKinds.includes(layer.kind)) return [`“${name}” is not a supported vector shape.`];
    if (!hasFiniteValues(layer)) return [`“${name}” contains invalid numeric values.`];
    const errors: string[] = [];
    if (!staysOnCanvas(layer))
      errors.push(`“${name}” leaves the canvas during the animation. Keep every frame inside 512 × 512.`);
    if (!loops(layer))
      errors.push(`“${name}” does not loop seamlessly. Match the first and ending pose or fade both to zero.`);
    return errors;
  };
}

/**
 * Covers the values at rest and both the time and the value of each key, in all tracks.
 * Number.isFinite converts nothing, so a missing value or a text fails like NaN and Infinity.
 */
function hasFiniteValues(layer: Layer): boolean {
  const keys = Object.values(layer.tracks).flat();
  const values = [
    ...animatableProperties.map((property) => restValue(layer, property)),
    ...keys.flatMap(({ time, value }) => [time, value]),
  ];
  return values.every(Number.isFinite);
}
