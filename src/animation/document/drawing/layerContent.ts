/*
 * Turns an evaluated scene node into a list of wrappings, innermost first, which `layerDrawing`
 * nests together with effects and clips. A composition goes before artwork, artwork before a
 * picture, and the outline is what remains. Boxes are centred on the layer's origin, so that the
 * group's transform alone places them. `id` must already be fit for an attribute and unique in the
 * document, because the definitions made here derive their ids from it.
 */
import { isShownBackground } from '../colors/isShownBackground';
import { cornerRadiusLimit } from '../outline/layerOutline';
import { layerPathData } from '../outline/layerPathData';
import type { Composition, Layer } from '../project/AnimationProject';
import { contentBox, type SceneNode } from './evaluateScene';
import { gradientToSvg } from './gradientToSvg';
import { escapeMarkup, markupNumber, safePaintColor } from './markup';
import { clippedBy, type Wrapping } from './nestMarkup';
import { preservedSvgDataUrl } from './preservedSvgDataUrl';

/** What the layer shows, from the inside out: a composition, artwork, a picture or its own outline. Ids begin with `id`. */
export function layerContent(node: SceneNode, id: string): Wrapping[] {
  const { pose, source, children } = node;
  const box = boxAttributes(contentBox(node));
  if (source) {
    const frame = compositionFrame(source, box, children !== undefined);
    // The cut follows the posed size and the frame follows `contentBox`, so the two can differ: a
    // frame 200 wide stays whole behind a cut 60 wide.
    return pose.clipToRoundedBounds ? [frame, roundedViewport(pose, id)] : [frame];
  }
  if (pose.svg) return [picture(escapeMarkup(preservedSvgDataUrl(pose.svg)), box), roundedViewport(pose, id)];
  // The checks let nothing but Base64 into a picture's source.
  if (pose.image) return [picture(pose.image.source, box), roundedViewport(pose, id), pictureBorder(pose)];
  return [outline(pose, id)];
}

/** A rectangle in the composition's background, or nothing when it has none. */
export function backgroundToSvg(background: string, width: string, height: string): string {
  if (!isShownBackground(background)) return '';
  return `<rect width="${width}" height="${height}" fill="${paintText(background)}"></rect>`;
}

/**
 * Without children the composition isn't shown, and even its background stays out; an empty list
 * of children still gets the background. Child layers go between `before` and `after`, in the
 * coordinates of the `viewBox`.
 */
function compositionFrame(source: Composition, box: string, isShown: boolean): Wrapping {
  const [width, height] = [markupNumber(source.width), markupNumber(source.height)];
  const frame = `<svg ${box} viewBox="0 0 ${width} ${height}" preserveAspectRatio="none" overflow="hidden">`;
  return { before: frame + (isShown ? backgroundToSvg(source.background, width, height) : ''), after: '</svg>' };
}

function picture(url: string, box: string): Wrapping {
  return { before: `<image ${box} href="${url}" preserveAspectRatio="none"></image>` };
}

function roundedViewport(pose: Layer, id: string): Wrapping {
  const radius = markupNumber(cornerRadiusLimit(pose));
  return clippedBy(`${id}-rounded-viewport`, `<rect ${boxAttributes(pose)} rx="${radius}" ry="${radius}"></rect>`);
}

/**
 * Has only an `after` and comes last in the list, so it lies outside the group of the rounded cut,
 * which would otherwise take away the outer half of the stroke. The negated comparison turns away
 * NaN as well as 0.
 */
function pictureBorder(pose: Layer): Wrapping {
  if (pose.stroke === 'none' || !(pose.strokeWidth > 0)) return {};
  const stroke = `stroke="${paintText(pose.stroke)}" stroke-width="${markupNumber(pose.strokeWidth)}"`;
  return { after: `<path d="${layerPathData(pose)}" fill="none" ${stroke} stroke-linejoin="round"></path>` };
}

/**
 * A stroke width below 0 becomes 0. The default miter limit of 4 must agree with the one in
 * `strokeOverhang`, which reckons the room for effects from it.
 */
function outline(pose: Layer, id: string): Wrapping {
  const fill = paint(pose, 'fill', id);
  const stroke = paint(pose, 'stroke', id);
  const attributes = [
    `d="${layerPathData(pose)}"`,
    `fill="${fill.text}"`,
    `fill-rule="${pose.fillRule === 'evenodd' ? 'evenodd' : 'nonzero'}"`,
    `stroke="${stroke.text}"`,
    `stroke-width="${markupNumber(Math.max(0, pose.strokeWidth))}"`,
    `stroke-linecap="${pose.strokeLinecap ?? 'round'}"`,
    `stroke-linejoin="${pose.strokeLinejoin ?? 'round'}"`,
    `stroke-miterlimit="${markupNumber(pose.strokeMiterlimit ?? 4)}"`,
  ];
  return { defs: fill.defs + stroke.defs, before: `<path ${attributes.join(' ')}></path>` };
}

/**
 * A gradient wins over the plain colour. The slot is part of the id, so that a layer's fill and
 * stroke gradients stay apart.
 */
function paint(pose: Layer, slot: 'fill' | 'stroke', id: string): { defs: string; text: string } {
  const gradient = slot === 'fill' ? pose.fillGradient : pose.strokeGradient;
  if (!gradient) return { defs: '', text: paintText(pose[slot]) };
  const gradientId = `${id}-${slot}-gradient`;
  return { defs: gradientToSvg(gradient, gradientId, pose), text: `url(#${gradientId})` };
}

function paintText(color: string): string {
  return escapeMarkup(safePaintColor(color));
}

/** A box around the layer's centre. */
function boxAttributes(layer: Pick<Layer, 'width' | 'height'>): string {
  // Negative sizes become 0, and NaN ends as "0" in `markupNumber`. A width of 200 gives x = -100.
  const [width, height] = [Math.max(0, layer.width), Math.max(0, layer.height)];
  const corner = `x="${markupNumber(-width / 2)}" y="${markupNumber(-height / 2)}"`;
  return `${corner} width="${markupNumber(width)}" height="${markupNumber(height)}"`;
}
