import {
  type AnimationProject,
  type ClipShape,
  type CompositionFrame,
  isShownBackground,
  type Layer,
  type LayerClip,
  layerMatrixBack,
  placingProperties,
  stretchFactor,
} from '#animation/document';
import { type Affine, isDeepEqual, joinAffines, scaling, translation } from '#basics';
import { placePoint } from '#svg';

/** The shapes of one clip. */
export type Cut = readonly ClipShape[];

/**
 * The clips of the groups around each visible layer, in the coordinates of the composition that holds it. A group's clip stays where
 * it is while layers move within. Nothing at all where it can't be cut out of the layers: when it also cuts a background, when a
 * group in the group moves, or when the same composition is shown with other clips.
 */
export function clipsOfGroups(project: AnimationProject): ReadonlyMap<Layer, readonly Cut[]> {
  const cuts = new Map<Layer, readonly Cut[]>();
  const visited = new Map<string, readonly Cut[]>();
  const visit = (frame: CompositionFrame, around: readonly Cut[]): boolean =>
    frame.layers.every((layer) => {
      if (!layer.visible) return true;
      cuts.set(layer, around);
      const source = project.compositions?.find(({ id }) => id === layer.compositionId);
      if (!source) return true;
      const { width, height } = source;
      const stretch = scaling(stretchFactor(width, layer.width), stretchFactor(height, layer.height));
      const toSource = [translation(width / 2, height / 2), stretch, layerMatrixBack(layer)].reduce(joinAffines);
      const within = [
        ...around.map((cut) => placeCut(cut, toSource)),
        ...(layer.clips ?? []).map((clip) => placeCut(clip.shapes, boxToFrame(clip, source))),
      ];
      if (around.length && groupProperties.some((property) => layer.tracks[property]?.length)) return false;
      const known = visited.get(source.id);
      if (known) return isDeepEqual(known, within);
      visited.set(source.id, within);
      return !(within.length && isShownBackground(source.background)) && visit(source, within);
    });
  return visit(project, []) ? cuts : new Map();
}

/** The pose with these clips among its own. */
export function withClipsAround(pose: Layer, cuts: readonly Cut[]): Layer {
  if (!cuts.length) return pose;
  const { width, height, clips = [] } = pose;
  const toLayer = layerMatrixBack(pose);
  return { ...pose, clips: [...clips, ...cuts.map((cut) => ({ width, height, shapes: placeCut(cut, toLayer) }))] };
}

/** What says where a group lies in its composition, and how large what is in it is there. */
export const groupProperties = [...placingProperties, 'width', 'height'] as const;

function boxToFrame(clip: LayerClip, { width, height }: CompositionFrame): Affine {
  const stretch = scaling(stretchFactor(width, clip.width), stretchFactor(height, clip.height));
  return joinAffines(translation(width / 2, height / 2), stretch);
}

function placeCut(cut: Cut, transform: Affine): Cut {
  return cut.map(({ contours, fillRule }) => ({
    contours: contours.map(({ points, closed }) => ({
      points: points.map((point) => placePoint(point, transform)),
      closed,
    })),
    fillRule,
  }));
}
