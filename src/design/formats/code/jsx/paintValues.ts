/*
 * Turns paints and effects into property values, in a short form where that loses nothing and as a
 * list of calls such as `solid(...)` otherwise. `isPlainColor` and `isPlainShadow` decide whether
 * the short form is enough. Details with their usual value become undefined, so that they don't
 * show up in the calls.
 */
import {
  type BlendMode,
  colorToHexAlpha,
  type DesignNode,
  type Effect,
  findShaderForPaint,
  isGradientPaintType,
  isIdentityAffine,
  type Paint,
  roundTo,
} from '#design/scene';
import { JsxCall, type JsxProperties, recordOf, when } from './JsxProperties';

/** One plain colour as a property of its own, anything else as a list. */
export function fillProperties(node: DesignNode, fills: readonly Paint[], colorName: 'bg' | 'color'): JsxProperties {
  // A node without fills gets an empty list and not silence, so `fills={[]}` stays distinct from a
  // default colour.
  const [fill] = fills;
  if (fills.length === 1 && isPlainColor(fill)) return { [colorName]: colorToHexAlpha(fill.color) };
  return { fills: fills.map((paint) => paintValue(node, paint)) };
}

/**
 * The hex text carries the colour's alpha, so the opacity must equal it. Black with alpha 1 and
 * opacity 0.5 isn't plain and becomes `solid("#000000", { opacity: 0.5 })`.
 */
export function isPlainColor({ type, visible, blendMode, opacity, color }: Paint): boolean {
  return type === 'SOLID' && visible && !blendValue(blendMode) && opacity === color.a;
}

export function paintValue(node: DesignNode, paint: Paint): unknown {
  const { type, color, opacity, visible, blendMode, gradientStops, gradientTransform } = paint;
  // For a solid the hex already tells the alpha, so opacity is written only where it differs from
  // that; for other paints it is measured against 1.
  const shared = {
    opacity: when(opacity !== (type === 'SOLID' ? color.a : 1), roundTo(opacity, 2)),
    visible: when(!visible, false),
    blendMode: blendValue(blendMode),
  };
  if (type === 'SOLID') return new JsxCall('solid', colorToHexAlpha(color), recordOf(shared));
  // Asked before the gradient check, so a paint that belongs to a shader is written as that shader
  // whatever its type. The components alone are enough when the preset says nothing else.
  const shader = findShaderForPaint(node, paint);
  if (shader) {
    const { components, ...others } = shader.preset;
    return new JsxCall('shader', recordOf(others) ? shader.preset : components, recordOf(shared));
  }
  // Other types, and gradients without stops, go on as the bare paint record.
  if (!isGradientPaintType(type) || !gradientStops?.length) return paint;
  const stops = gradientStops.map((stop) => [colorToHexAlpha(stop.color), stop.position]);
  const transform = gradientTransform && !isIdentityAffine(gradientTransform) ? gradientTransform : undefined;
  return new JsxCall(gradientFunctions[type], stops, recordOf({ ...shared, transform }));
}

const gradientFunctions = {
  GRADIENT_LINEAR: 'linearGradient',
  GRADIENT_RADIAL: 'radialGradient',
  GRADIENT_ANGULAR: 'angularGradient',
  GRADIENT_DIAMOND: 'diamondGradient',
} as const;

/** Nothing for what is blended as usual. */
export function blendValue(mode: BlendMode = 'NORMAL'): string | undefined {
  return when(mode !== 'NORMAL' && mode !== 'PASS_THROUGH', mode.toLowerCase());
}

/** A plain shadow and a blur as properties of their own, anything else as a list. */
export function effectProperties({ effects }: DesignNode): JsxProperties {
  const shadow = effects.find(isPlainShadow);
  const blur = effects.find(({ type }) => type === 'LAYER_BLUR');
  // The short form has one shadow followed by one blur, so the effects must match that sequence
  // exactly. The filter closes the gap when there is no shadow, which lets a lone blur pass at
  // index 0. A blur before the shadow, a second shadow or a hidden effect leads to the list.
  const isPlain = effects.every((effect, k) => effect.visible && effect === [shadow, blur].filter(Boolean)[k]);
  if (!isPlain) return { effects: effects.map(effectValue) };
  return {
    shadow: shadow && `${shadow.offset.x} ${shadow.offset.y} ${shadow.radius} ${colorToHexAlpha(shadow.color)}`,
    blur: blur?.radius,
  };
}

/**
 * The short string has no room for spread, blending or `showShadowBehindNode`, so even an explicit
 * false there rules it out.
 */
function isPlainShadow({ type, spread, blendMode, showShadowBehindNode }: Effect): boolean {
  return type === 'DROP_SHADOW' && !spread && !blendValue(blendMode) && showShadowBehindNode === undefined;
}

function effectValue(effect: Effect): unknown {
  const { type, offset, radius, spread, color, blendMode, showShadowBehindNode } = effect;
  const visible = when(!effect.visible, false);
  // The call is named after the type in camel case: `INNER_SHADOW` becomes `innerShadow`.
  const name = type.toLowerCase().replace(/_(.)/g, (_, letter: string) => letter.toUpperCase());
  if (type !== 'DROP_SHADOW' && type !== 'INNER_SHADOW')
    return new JsxCall(name, effect.visible ? radius : { radius, visible });
  const look = { color: colorToHexAlpha(color), visible, blendMode: blendValue(blendMode), showShadowBehindNode };
  return new JsxCall(name, { x: offset.x, y: offset.y, radius, spread: when(spread !== 0, spread), ...look });
}
