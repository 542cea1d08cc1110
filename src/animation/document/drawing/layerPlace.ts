import { placingProperties } from '../outline/layerMatrix';
import { layerTransformAttribute } from '../outline/layerTransform';
import type { Layer } from '../project/AnimationProject';
import { opacityText } from './layerToSvg';

/** Puts a layer's group where its markup has it. */
export function placeLayer(group: SVGGElement, pose: Layer): void {
  group.removeAttribute('style');
  group.setAttribute('transform', layerTransformAttribute(pose));
  group.setAttribute('opacity', opacityText(pose));
}

/** Moves a layer's group on, from one pose to the next. A style takes over from the attributes, since the page takes it in a third less time. */
export function moveLayer(group: SVGGElement, from: Layer, to: Layer): void {
  if (!isSamePlace(from, to)) {
    group.removeAttribute('transform');
    group.style.transform = transformStyle(to);
  }
  if (from.opacity !== to.opacity) {
    group.removeAttribute('opacity');
    group.style.opacity = opacityText(to);
  }
}

function isSamePlace(a: Layer, b: Layer): boolean {
  return placingProperties.every((property) => a[property] === b[property]);
}

/** The same as `layerTransformAttribute`, without what changes nothing. */
function transformStyle({ x, y, rotation, scaleX, scaleY, anchorX, anchorY }: Layer): string {
  const scale = scaleX === 1 && scaleY === 1 ? '' : ` scale(${scaleX},${scaleY})`;
  const anchor = anchorX || anchorY ? ` translate(${-anchorX}px,${-anchorY}px)` : '';
  return `translate(${x}px,${y}px) rotate(${rotation}deg)${scale}${anchor}`;
}
