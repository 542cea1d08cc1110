import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { listCompositionFrames } from '../project/projectLayers';

/** The project without clips that no layer shows: nobody could delete their frames, which would go on taking up room. */
export function withoutUnusedClips(
  project: AnimationProject,
  isKept: (composition: Composition) => boolean,
): AnimationProject {
  const { compositions = [] } = project;
  if (!compositions.some(isClip)) return project;
  const shown = shownCompositions(project);
  const used = compositions.filter((each) => shown.has(each.id) || !isClip(each) || isKept(each));
  return used.length === compositions.length ? project : { ...project, compositions: used };
}

/** The project after an edit, without the clips of which that took the last instance. */
export function withoutLeftClips(project: AnimationProject, before: AnimationProject): AnimationProject {
  return withoutUnusedClips(project, ({ id }) => !shownCompositions(before).has(id));
}

function shownCompositions(project: AnimationProject): Set<string | undefined> {
  return new Set(listCompositionFrames(project).flatMap(({ layers }) => layers.map((layer) => layer.compositionId)));
}

/** Whether an import of a clip made it and nobody has changed it since: whole pictures, numbered and one after another, and nothing else. */
export function isClip({ layers, width, height }: Composition): boolean {
  return (
    layers.length > 1 &&
    layers.every(
      (layer, k) =>
        layer.image &&
        layer.name === String(k + 1) &&
        layer.width === width &&
        layer.height === height &&
        !layer.effects?.length &&
        !Object.keys(layer.tracks).length &&
        (k === 0 || endsAt(layers[k - 1], layer.inPoint)),
    )
  );
}

function endsAt({ outPoint, exclusiveEnd }: Layer, time: number): boolean {
  return exclusiveEnd === true && outPoint === time;
}
