import { createEffect, getEffectDefinition, isNumberWithin, type LayerEffect } from '#animation/document';
import { colorToHex, type DesignNode, type Effect } from '#design/scene';

/** The shadows and blurs of a design's layer as effects that can be keyed; nothing where one of them would look different. */
export function effectsOfLayer({ effects }: Pick<DesignNode, 'effects'>): readonly LayerEffect[] | undefined {
  const made: LayerEffect[] = [];
  for (const effect of effects) {
    const type = effect.visible && effectTypes[effect.type];
    if (!type) continue;
    const animated = animatedEffect(type, effect);
    if (!animated) return undefined;
    made.push(animated);
  }
  return made;
}

const effectTypes: Readonly<Partial<Record<Effect['type'], string>>> = {
  DROP_SHADOW: 'shadow',
  INNER_SHADOW: 'inner-shadow',
  LAYER_BLUR: 'blur',
  FOREGROUND_BLUR: 'blur',
};

function animatedEffect(type: string, { color, offset, radius, spread }: Effect): LayerEffect | undefined {
  const isShadow = type !== 'blur';
  const params: Record<string, number | string> = {
    // Half of a design's radius is how far its blurs deviate.
    radius: radius / 2,
    ...(isShadow && { x: offset.x, y: offset.y, opacity: 100 * color.a, color: colorToHex(color).toLowerCase() }),
  };
  const fits = getEffectDefinition(type).parameters.every(
    (each) => each.kind === 'color' || isNumberWithin(params[each.key], each.min, each.max),
  );
  return fits && !(isShadow && spread) ? { ...createEffect(type), params } : undefined;
}
