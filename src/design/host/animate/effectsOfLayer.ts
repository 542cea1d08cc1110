import { createEffect, getEffectDefinition, type LayerEffect, maxEffectsPerLayer } from '#animation/document';
import { isNumberWithin } from '#basics';
import { hasShadowsOfFills, isUnevenlyFaint, shadowGrowth, shapeStrength } from '#design/formats';
import { blurSigma } from '#design/render';
import { castsWhatItHolds, colorToHex, type DesignNode, type Effect } from '#design/scene';

/** The shadows and blurs of a design's layer as effects that can be keyed; nothing where one would look different, or where they are too many. */
export function effectsOfLayer(layer: DesignNode): readonly LayerEffect[] | undefined {
  const all = layer.effects.filter(({ visible, type }) => visible && type in effectTypes);
  const blur = all.find(({ type }) => effectTypes[type] === 'blur');
  // The canvas blurs a layer once. Whatever has an effect is less sharp, also where that does nothing.
  const shown = all.filter((effect) => effectTypes[effect.type] !== 'blur' || (effect === blur && effect.radius > 0));
  if (!isShapeShadow(layer, shown)) return undefined;
  const strength = shadowStrength(layer);
  const made: LayerEffect[] = [];
  for (const type of effectOrder) {
    for (const effect of shown) {
      if (effectTypes[effect.type] !== type) continue;
      const animated = animatedEffect(type, effect, strength);
      if (!animated) return undefined;
      made.push(animated);
    }
  }
  return made.length > maxEffectsPerLayer ? undefined : made;
}

const effectTypes: Readonly<Partial<Record<Effect['type'], string>>> = {
  DROP_SHADOW: 'shadow',
  INNER_SHADOW: 'inner-shadow',
  LAYER_BLUR: 'blur',
  FOREGROUND_BLUR: 'blur',
};

/** Each effect sees what those before it have drawn, and a shadow around the layer would have one within. */
const effectOrder = ['inner-shadow', 'shadow', 'blur'];

/** Whether all shadows can be those of what the layer shows, as they are in an animation. */
function isShapeShadow(layer: DesignNode, shown: readonly Effect[]): boolean {
  const shadows = shown.filter(({ type }) => effectTypes[type] !== 'blur');
  // On the canvas those within are as strong where something shines through, as at the edges of letters.
  const isSolid = layer.type !== 'TEXT' && !castsWhatItHolds(layer);
  if (!isSolid && shadows.some(({ type }) => type === 'INNER_SHADOW')) return false;
  if (shadows.some((shadow) => Math.abs(shadowGrowth(layer, shadow)) > shadow.radius / 4)) return false;
  const fills = layer.fills.filter(({ visible }) => visible);
  const isUneven = fills.length > 0 && fills.every(isUnevenlyFaint);
  if (shadows.length && (isUneven || hasShadowsOfFills(layer))) return false;
  const drops = shadows.filter(({ type }) => type === 'DROP_SHADOW');
  // A second one also falls from the first, which nobody sees of faint ones.
  const [first = 0, second = 0] = drops.map(({ color }) => color.a).sort((one, other) => other - one);
  if (first * second > unseen) return false;
  const isFaint = shadowStrength(layer) > 1;
  const isOther = (shadow: Effect) => shadow.type === 'INNER_SHADOW' || shadow.showShadowBehindNode === false;
  return !isFaint || !(shadows.some(isOther) || layer.strokes.some(({ visible }) => visible));
}

const unseen = 0.05;

/** By how much the shadow of a layer is stronger than one of what shines through it: on the canvas its whole shape has one. */
function shadowStrength(layer: DesignNode): number {
  // Glass is a picture of what lies behind it, through which nothing shines.
  const isGlass = layer.effects.some(({ visible, type }) => visible && type === 'BACKGROUND_BLUR');
  return (!isGlass && shapeStrength(layer)) || 1;
}

function animatedEffect(type: string, { color, offset, radius }: Effect, strength: number): LayerEffect | undefined {
  const isShadow = type !== 'blur';
  const params: Record<string, number | string> = {
    radius: blurSigma(radius),
    ...(isShadow && {
      x: offset.x,
      y: offset.y,
      color: colorToHex(color).toLowerCase(),
      opacity: 100 * color.a * strength,
    }),
  };
  const fits = getEffectDefinition(type).parameters.every(
    (each) => each.kind === 'color' || isNumberWithin(params[each.key], each.min, each.max),
  );
  return fits ? { ...createEffect(type), params } : undefined;
}
