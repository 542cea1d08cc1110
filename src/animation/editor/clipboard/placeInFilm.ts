import {
  type AnimationProject,
  compositionAsProject,
  compositionMatrix,
  type Layer,
  layerPoseAt,
  mapTracks,
  plainSourceTime,
} from '#animation/document';
import { type Affine, identity, joinAffines } from '#basics';
import type { AnimationEditorState } from '../AnimationEditorState';

/** How a composition lies in the film that shows it. */
export interface FilmPlace extends Pick<AnimationProject, 'id' | 'width' | 'height'> {
  /** From its coordinates into those of the film. */
  matrix: Affine;
  /** The second of the film with which it begins; 0 when absent. */
  start?: number;
}

/** Where the edited composition lies; nothing when the film doesn't show it. */
export function placeInFilm({
  project,
  compositionId,
  compositionPath,
}: Pick<AnimationEditorState, 'project' | 'compositionId' | 'compositionPath'>): FilmPlace | undefined {
  const { id, width, height } = project;
  const found = findInFilm(project, compositionId, compositionPath);
  return found && { id, width, height, ...found };
}

/** Of several layers that show the composition, the upper one counts that lies on the way to it, by `path`. */
function findInFilm(
  project: AnimationProject,
  id: string | null,
  path: readonly (string | null)[],
): Required<Pick<FilmPlace, 'matrix' | 'start'>> | undefined {
  if (id === null) return { matrix: identity, start: 0 };
  const composition = compositionAsProject(project, id);
  const homes = [...path.toReversed(), null, ...(project.compositions ?? []).map((other) => other.id)];
  for (const home of new Set(homes)) {
    const instance = compositionAsProject(project, home).layers.findLast(({ compositionId }) => compositionId === id);
    const outer = instance && findInFilm(project, home, path);
    if (!outer) continue;
    const matrix = joinAffines(outer.matrix, compositionMatrix(restingPose(instance), composition));
    const [a, b, c, d] = matrix;
    // From a group without any width there is no way back.
    return Math.abs(a * d - b * c) > 1e-9 ? { matrix, start: outer.start + startOf(instance) } : undefined;
  }
  return undefined;
}

/** When the layer shows the first moment of its composition, or would do so. */
function startOf({ inPoint, sourceTime: { offset, rate } = plainSourceTime }: Layer): number {
  return rate > 0 ? inPoint - offset / rate : inPoint;
}

/** The layer with the values that each property has for the longest time: most groups that move only come or go. */
function restingPose(layer: Layer): Layer {
  const { inPoint, outPoint } = layer;
  const tracks = mapTracks(layer.tracks, (track) => {
    const lengths = track.map(({ time, value, easing }, k) => {
      const next = track[k + 1] ?? { time: outPoint, value };
      const end = next.value === value || easing === 'hold' ? next.time : time;
      return end - (k ? time : inPoint);
    });
    return track.slice(lengths.indexOf(Math.max(...lengths))).slice(0, 1);
  });
  return layerPoseAt({ ...layer, tracks }, 0);
}
