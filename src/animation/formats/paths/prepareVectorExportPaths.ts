/*
 * Works out, for each layer that `vectorExportTargets` picks, the outlines it shows at every
 * sampled moment, and collects them as path items in a map keyed by layer. The moments are chosen
 * and counted first, so an oversized project fails before the drawing library is loaded. Each pose
 * then gets the clips of the groups around it and is cut, with pauses in which the page can react
 * and a cancel takes effect. One running count of points covers all layers, and groups whose clips
 * went into their layers are marked last.
 */
import {
  type AnimationProject,
  type Layer,
  layerPoseAt,
  longestDuration,
  validateProjectGraph,
} from '#animation/document';
import { createPauses } from '#basics';
import { loadDrawingLibrary } from '#platform/drawing';
import { unlessCancelled } from '../exportCancelledError';
import { sampleTimes } from '../lottie/keys/sampleTimes';
import type { PreparedLayerPaths, PreparedVectorPaths } from '../lottie/PreparedVectorPaths';
import { isFilled, isStroked } from '../lottie/shapes/layerPaints';
import { clipsOfGroups, groupProperties, withClipsAround } from './clipsOfGroups';
import { outlineLayerWithClips } from './outlineLayerWithClips';
import { mostVertices, type PreparedFrame, preparedShapeItems } from './preparedShapeItems';
import { VectorExportPreparationError } from './VectorExportPreparationError';
import { type VectorExportTarget, vectorExportTargets } from './vectorExportTargets';

/**
 * 180 seconds at 60 FPS are 10,800 steps, and one more moment closes the last of them.
 */
const mostTimesOfLayer = 10_801;
/**
 * Counted over all layers: three that change for the full 10,801 moments make 32,403 and pass, a
 * fourth makes 43,204 and doesn't.
 */
const mostTimes = 40_000;
const mostPoints = 200_000;

export interface PreparationProgress {
  /** Frames done, and frames in all. */
  completed: number;
  total: number;
  /** The name of the layer that is being prepared. */
  layer: string;
}

/** Cuts clips out of the layers that have them, and turns strokes that Lottie can't paint into outlines, on every frame on which they change. */
export async function prepareVectorExportPaths(
  project: AnimationProject,
  { signal, onProgress }: { signal?: AbortSignal; onProgress?(progress: PreparationProgress): void } = {},
): Promise<PreparedVectorPaths> {
  signal?.throwIfAborted();
  validateProjectGraph(project);
  const targets = vectorExportTargets(project).map((target) => ({ ...target, times: timesOf(target) }));
  const prepared = new Map<Layer, PreparedLayerPaths>();
  if (!targets.length) return prepared;
  const total = targets.reduce((count, { times }) => count + times.length, 0);
  if (total > mostTimes)
    throw new VectorExportPreparationError(
      'complexity',
      'Для подготовки проекта допустимо до 40000 векторных кадров суммарно. Сократите длительность, FPS или число анимированных контуров.',
    );

  const library = await (signal ? unlessCancelled(signal, loadDrawingLibrary()) : loadDrawingLibrary());
  const takePause = createPauses();
  // The signal is checked after the pause, because a cancel can only arrive while other tasks run.
  const pause = async () => {
    await takePause();
    signal?.throwIfAborted();
  };
  let completed = 0;
  let points = 0;
  for (const { layer, frame, cuts, times } of targets) {
    const { name } = layer;
    const clipsBaked = Boolean(layer.clips?.length || cuts.length);
    // A fill without clips needs no outline, so it is skipped here and `fill` is left out of the
    // result below. An empty `fill` says something else: the clips left nothing.
    const wanted = { fill: clipsBaked && isFilled(layer), stroke: isStroked(layer) };
    const fills: PreparedFrame[] = [];
    const strokes: PreparedFrame[] = [];
    for (const time of times) {
      await pause();
      // The cuts are given in the composition's coordinates and are brought into the layer's own
      // through its pose, so this has to be repeated for every moment.
      const pose = withClipsAround(layerPoseAt(layer, time), cuts);
      const { fill, stroke } = await outlineLayerWithClips(library, pose, wanted, pause);
      fills.push({ time, contours: fill });
      strokes.push({ time, contours: stroke });
      points += [...fill, ...stroke].reduce((count, { v }) => count + v.length, 0);
      if (points > mostPoints)
        throw new VectorExportPreparationError(
          'complexity',
          `«${name}»: подготовка превышает 200000 векторных точек во всех кадрах. Сократите длительность, FPS или сложность контуров.`,
        );
      completed++;
      onProgress?.({ completed, total, layer: name });
    }
    // Contours are later padded to equal length on all frames. These extra vertices are written
    // too, so they count towards the same limit.
    points += missingPoints(fills) + missingPoints(strokes);
    if (points > mostPoints)
      throw new VectorExportPreparationError(
        'complexity',
        `«${name}»: анимация контуров превышает 200000 векторных точек. Сократите длительность, FPS или количество контуров.`,
      );
    prepared.set(layer, {
      ...(clipsBaked && { fill: preparedShapeItems(fills, frame.fps) }),
      stroke: preparedShapeItems(strokes, frame.fps),
      clipsBaked,
      strokeOutlined: true,
    });
  }
  // If the clips of groups can't be cut in, this map is empty and no group is marked. Targets
  // never have a `compositionId`, so no outlines are overwritten here.
  for (const group of clipsOfGroups(project).keys())
    if (group.compositionId && group.clips?.length) prepared.set(group, { clipsBaked: true, strokeOutlined: false });
  // After the last frame no pause follows, so a cancel from the last progress report is caught
  // here.
  signal?.throwIfAborted();
  return prepared;
}

/** The first moment alone, unless something changes the outline itself. */
function timesOf({ layer, frame, cuts }: VectorExportTarget): number[] {
  // Put as a negated whole so that NaN, for which every comparison is false, is refused as well.
  if (!(frame.duration > 0 && frame.duration <= longestDuration && frame.fps >= 1 && frame.fps <= 60))
    throw new VectorExportPreparationError('complexity', 'Для подготовки векторов допустимо до 180 секунд и 60 FPS.');
  // A cut from a group stays in place while the layer moves beneath it, so the layer's placement
  // then changes the outline too.
  const properties = cuts.length ? [...outlineProperties, ...groupProperties] : outlineProperties;
  // Keys that all hold the first one's value change nothing, and such a track costs no extra
  // frames.
  const isVarying = properties.some((property) => {
    const track = layer.tracks[property] ?? [];
    return track.some(({ value }) => value !== track[0].value);
  });
  const times = isVarying ? sampleTimes(layer, frame, properties) : [0];
  if (times.length > mostTimesOfLayer)
    throw new VectorExportPreparationError(
      'complexity',
      `«${layer.name}»: требуется больше 10801 векторных кадров. Сократите длительность или FPS.`,
    );
  return times;
}

const outlineProperties = ['width', 'height', 'cornerRadius', 'strokeWidth'] as const;

/** How many vertices are added to contours that have fewer on some frames than on others. */
function missingPoints(frames: PreparedFrame[]): number {
  // For one contour with 4, 6 and 5 vertices on three frames this is 6 × 3 = 18, less the 15
  // present: 3 are added.
  const full = mostVertices(frames).reduce((sum, count) => sum + count, 0) * frames.length;
  return full - frames.flatMap(({ contours }) => contours).reduce((count, { v }) => count + v.length, 0);
}
