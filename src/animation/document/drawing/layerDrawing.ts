import { validateLayerMedia } from '../checks/validateLayerMedia';
import { validateStrokeStyle } from '../checks/validateStrokeStyle';
import { layerEffectsToSvgFilter } from '../filters/layerEffectsToSvgFilter';
import { layerBounds } from '../outline/layerBounds';
import { clipToSvg } from './clipToSvg';
import type { SceneNode } from './evaluateScene';
import { layerContent } from './layerContent';
import { nestMarkup, type Wrapping } from './nestMarkup';
import { strokeOverhang } from './strokeOverhang';

/**
 * What a layer draws in its own coordinates, without the layers of the composition that it shows: these go between `before` and `after`.
 * Effects lie around the content and clips around the effects.
 */
export function layerDrawing(node: SceneNode, prefix: string): Required<Wrapping> {
  const { pose } = node;
  validateLayerMedia(pose);
  validateStrokeStyle(pose);
  const id = prefix.replace(/[^\w-]/g, '_');
  const clips = (pose.clips ?? []).map((clip, k) => clipToSvg(clip, `${id}-clip-${k}`, pose));
  return nestMarkup([...layerContent(node, id), effectsToSvg(node, prefix), ...clips]);
}

function effectsToSvg({ pose, time }: SceneNode, prefix: string): Wrapping {
  if (!pose.effects?.some((effect) => effect.enabled)) return {};
  const unplaced = { ...pose, x: 0, y: 0, anchorX: 0, anchorY: 0, rotation: 0, scaleX: 1, scaleY: 1 };
  return layerEffectsToSvgFilter(pose.effects, time, prefix, layerBounds(unplaced), strokeOverhang(pose));
}
