import { checkTime } from '#basics';
import { validateLayerMedia } from '../checks/validateLayerMedia';
import { validateStrokeStyle } from '../checks/validateStrokeStyle';
import { layerEffectsToSvgFilter } from '../filters/layerEffectsToSvgFilter';
import { layerBounds } from '../outline/layerBounds';
import { unplaced } from '../outline/layerMatrix';
import type { Layer } from '../project/AnimationProject';
import { clipToSvg } from './clipToSvg';
import type { SceneNode } from './evaluateScene';
import { layerContent } from './layerContent';
import { nestMarkup, type Wrapping } from './nestMarkup';

/**
 * What a layer draws in its own coordinates, without the layers of the composition that it shows: these go between `before` and `after`.
 * Effects lie around the content and clips around the effects.
 */
export function layerDrawing(node: SceneNode, prefix: string): Required<Wrapping> {
  const { pose } = node;
  checkTime();
  validateLayerMedia(pose);
  validateStrokeStyle(pose);
  const id = prefix.replace(/[^\w-]/g, '_');
  const clips = (pose.clips ?? []).map((clip, k) => clipToSvg(clip, `${id}-clip-${k}`, pose));
  return nestMarkup([...layerContent(node, id), effectsToSvg(node, prefix), ...clips]);
}

/** The filters of a posed layer, and the groups that apply them. */
export function effectsToSvg({ pose, time, pixel }: SceneNode, prefix: string): Wrapping {
  if (!pose.effects?.some((effect) => effect.enabled)) return {};
  return layerEffectsToSvgFilter(pose.effects, time, prefix, layerBounds({ ...pose, ...unplaced }), {
    margin: strokeOverhang(pose),
    ...(pixel && { pixel }),
  });
}

/** How far, in pixels, the corners and ends of a stroke may reach beyond the layer's bounds, which count half its width all around. */
function strokeOverhang(pose: Layer): number {
  const isOutlined = !pose.compositionId && !pose.svg && !pose.image && (pose.stroke !== 'none' || pose.strokeGradient);
  if (!isOutlined || !(pose.strokeWidth > 0)) return 0;
  const corner = pose.strokeLinejoin === 'miter' ? (pose.strokeMiterlimit ?? 4) : 1;
  const end = pose.strokeLinecap === 'square' ? Math.SQRT2 : 1;
  const counted = pose.stroke === 'none' ? 0 : 1;
  return (pose.strokeWidth / 2) * (Math.max(corner, end) - counted);
}
