import { commonBox, readColor, sameJson, TimeIsUp, withinTime } from '#basics';
import { isLayerActiveAt } from '../compositions/compositionTime';
import { effectParamsAt } from '../effects/effectParamsAt';
import { getEffectDefinition } from '../effects/getEffectDefinition';
import { frameIndexAt } from '../keyframes/frameGrid';
import { layerPoseAt, propertyValueAt } from '../keyframes/layerPoseAt';
import { layerBoundsAt, sharpBounds } from '../outline/layerBounds';
import type { AnimationProject, CompositionFrame, Layer } from '../project/AnimationProject';

/**
 * The time whose frame stands for the whole project: the first, or the middle one when next to nothing shows yet in the first. So it is, too,
 * when it takes long to find out: nobody waits for that.
 */
export function restingTime(project: AnimationProject): number {
  const time = known.get(project) ?? soonFoundTime(project);
  known.set(project, time);
  return time;
}

const known = new WeakMap<AnimationProject, number>();

function soonFoundTime(project: AnimationProject): number {
  try {
    return withinTime(longestSearch, () => findRestingTime(project));
  } catch (failure) {
    if (failure instanceof TimeIsUp) return 0;
    throw failure;
  }
}

/** Milliseconds. The largest projects of which we know need a tenth of it. */
const longestSearch = 300;

function findRestingTime(project: AnimationProject): number {
  if (!project.layers.length) return 0;
  const middle = frameIndexAt(project.duration / 2, project.fps) / project.fps;
  const compositions = project.compositions?.map((composition) => ({ ...composition, background: 'transparent' }));
  const grounds = new Set([project, ...(compositions ?? [])].flatMap(groundsOf));
  const scenes = { ...project, ...(compositions && { compositions }) };
  const begun = shownArea(scenes, 0, grounds);
  const isBegun = begun > 0 || grounds.size > 0;
  return isBegun && begun >= shownArea(scenes, middle, grounds) / 10 ? 0 : middle;
}

/** The layers that fill their composition from its start. Whatever comes in over them is what the work is about. */
function groundsOf({ width, height, layers }: CompositionFrame): readonly Layer[] {
  return layers.filter((layer) => {
    const isThere = layer.visible && isLayerActiveAt(layer, 0) && propertyValueAt(layer, 'opacity', 0) > 0;
    if (layer.compositionId || !isThere || isWipedAway(layer, 0)) return false;
    const { minX, minY, maxX, maxY } = sharpBounds(layer, 0);
    return minX <= 0 && minY <= 0 && maxX >= width && maxY >= height;
  });
}

/** How much of the frame the boxes of all layers but these grounds take up together; faint ones count for less. */
function shownArea(project: AnimationProject, at: number, grounds: ReadonlySet<Layer>): number {
  const frame = { minX: 0, minY: 0, maxX: project.width, maxY: project.height };
  const shownBounds = (layer: Layer, time: number) =>
    grounds.has(layer) || isWipedAway(layer, time) || isLikeGround(layer, project.background)
      ? null
      : sharpBounds(layer, time);
  const areas = project.layers.map((layer) => {
    const box = isWipedAway(layer, at) ? null : layerBoundsAt(layer, at, project, [], shownBounds);
    const shown = box && commonBox(box, frame);
    if (!shown) return 0;
    return ((shown.maxX - shown.minX) * (shown.maxY - shown.minY) * layerPoseAt(layer, at).opacity) / 100;
  });
  return areas.reduce((sum, area) => sum + area, 0);
}

/** A white star on white shows nothing. */
function isLikeGround(layer: Layer, background: string): boolean {
  const { fill, stroke, strokeWidth, fillGradient, strokeGradient, image, svg } = layer;
  if (fillGradient || strokeGradient || image || svg) return false;
  const isGround = (color: string) => color === 'none' || sameJson(readColor(color), readColor(background));
  return isGround(fill) && (!strokeWidth || isGround(stroke));
}

/** Every transition hides the whole layer at its end. */
function isWipedAway({ effects = [] }: Layer, time: number): boolean {
  return effects.some(
    (effect) =>
      effect.enabled &&
      getEffectDefinition(effect.type).category === 'Переходы' &&
      Number(effectParamsAt(effect, time).params.progress) >= 100,
  );
}
