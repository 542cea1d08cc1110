/*
 * Checks a project in two stages and reports failures of either as a Zod error. The schema settles
 * the shape first; then come rules that span several fields, such as times within the duration and
 * identifiers that don't repeat. Each level returns issues with places relative to itself, and its
 * caller puts its own steps in front. Shared validators that throw are turned into issues on the
 * way, so one failure doesn't stop the remaining checks.
 */
import { z } from 'zod';
import { isTooComplex } from '../checks/isTooComplex';
import { validateProjectGraph } from '../checks/validateProjectGraph';
import { validateProjectImages } from '../checks/validateProjectImages';
import { validateStrokeStyle } from '../checks/validateStrokeStyle';
import type { Track } from '../keyframes/Keyframe';
import { trackEntries } from '../keyframes/trackEntries';
import type { AnimationProject, CompositionFrame, Layer } from '../project/AnimationProject';
import { listCompositionFrames } from '../project/projectLayers';
import { projectSchema } from './projectSchema';

/**
 * Checks a project that is handed over as a value, and returns that very value. It changes nothing and forgives nothing:
 * the error lists all that is wrong, each with its place.
 */
export function parseProjectSchema(value: unknown): AnimationProject {
  // Throws before the later checks, which read layers, tracks and effects without testing their
  // shape. Their issues are therefore listed only for a value that the schema accepts.
  projectSchema.parse(value);
  const project = value as AnimationProject; // the schema's own result is a copy
  const issues = projectIssues(project);
  if (issues.length) throw new z.ZodRealError(issues.map((issue) => ({ code: 'custom', ...issue })));
  return project;
}

interface Issue {
  path: (string | number)[];
  message: string;
}

function projectIssues(project: AnimationProject): Issue[] {
  const issues = listCompositionFrames(project).flatMap(compositionIssues);
  // Both run as one check: if the graph fails, the images aren't looked at, and a single issue
  // results.
  const checkProject = () => {
    validateProjectGraph(project);
    validateProjectImages(project);
  };
  issues.push(...failureOf(checkProject, 'Invalid composition graph'));
  if (isTooComplex(project)) issues.push({ path: [], message: 'Composition complexity exceeds limit' });
  return issues;
}

/** Places are named within the composition, for a nested one too. */
function compositionIssues({ layers, duration }: CompositionFrame): Issue[] {
  // Starts anew for each composition, so only layers side by side are compared. The first of
  // several equal ones passes, and each later one is reported.
  const ids = new Set<string>();
  return layers.flatMap((layer, index) => {
    const issues = layerIssues(layer, duration);
    if (ids.has(layer.id)) issues.push({ path: ['id'], message: 'Layer IDs must be unique' });
    ids.add(layer.id);
    return issues.map(({ path, message }) => ({ path: ['layers', index, ...path], message }));
  });
}

function layerIssues(layer: Layer, duration: number): Issue[] {
  const issues = failureOf(() => validateStrokeStyle(layer), 'Invalid SVG artwork');
  for (const [index, effect] of (layer.effects ?? []).entries())
    for (const [parameter, track] of Object.entries(effect.tracks))
      if (track.some((key) => key.time > duration))
        issues.push({
          path: ['effects', index, 'tracks', parameter],
          message: 'Effect keyframes exceed composition duration',
        });
  // Equality is fine: a layer may end exactly with the composition.
  if (layer.inPoint > layer.outPoint || layer.outPoint > duration)
    issues.push({ path: [], message: 'Layer timing exceeds composition' });
  for (const [property, track] of trackEntries(layer)) {
    const issue = { path: ['tracks', property], message: 'Keyframes require unique IDs/times within duration' };
    // One issue for each misplaced key, all alike, whereas an effect's track above gives one
    // however many keys are late.
    issues.push(...misplacedKeys(track, duration).map(() => issue));
  }
  return issues;
}

function misplacedKeys(track: Track, duration: number): Track {
  const times = new Set<number>();
  const ids = new Set<string>();
  // Relies on running in order: a key is compared with those before it, then remembered. With
  // times 1, 1 and 4 in 3 seconds, the second and third are returned.
  return track.filter(({ time, id }) => {
    const isMisplaced = time > duration || times.has(time) || ids.has(id);
    times.add(time);
    ids.add(id);
    return isMisplaced;
  });
}

function failureOf(check: () => void, unknownFailure: string): Issue[] {
  try {
    check();
    return [];
  } catch (error) {
    // The validator doesn't say where it failed, so the path stays empty and stands for whatever
    // the caller was checking. The fallback serves for an empty message or a thrown value that is
    // no Error.
    return [{ path: [], message: (error instanceof Error && error.message) || unknownFailure }];
  }
}
