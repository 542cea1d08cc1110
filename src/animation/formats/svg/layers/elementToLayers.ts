/*
 * Walks the element tree and turns each visible shape into a path layer, passing transform and
 * style down from parent to child. A group normally dissolves into the layers of its children; one
 * that fades or is really cut is kept as a composition with a single layer that shows it. Children
 * are read before their group is decided on, so inner compositions are already in the shared
 * `reading` when an outer clip is measured. Anything that can't be shown as layers throws and ends
 * the import.
 */
import { type Composition, createLayer, type Layer, pathLayerFromContours, projectLimits } from '#animation/document';
import { type Affine, applyOpacityToColor, cutName, generateId, joinAffines, turnAffine } from '#basics';
import { isSvgShape, ownTransform, type PreservedSvgElement, plainId } from '#svg';
import { parseSvgStyle } from '../style/parseSvgStyle';
import type { SvgStyle } from '../style/SvgStyle';
import { clipOfElement } from './clipOfElement';
import { drawsNothing } from './drawsNothing';
import { gradientOfPaint } from './gradientOfPaint';
import type { SvgReading } from './SvgReading';
import { shownBy } from './shownBy';

/** The layers that show the element and all within it. `outside` is the transform that it stands in, `open` has the elements around it. */
export function elementToLayers(
  reading: SvgReading,
  element: PreservedSvgElement,
  outside: Affine,
  inherited: SvgStyle,
  open: readonly PreservedSvgElement[] = [],
): Layer[] {
  reading.visit(element, open);
  if (drawsNothing.has(element.tag)) return [];
  const style = parseSvgStyle(element, inherited);
  if (style.hidden) return [];
  const transform = joinAffines(outside, ownTransform(element));
  if (isSvgShape(element)) return shapeLayers(reading, element, transform, style, nameOfGroup(open));
  if (!groups.has(element.tag)) throw new Error(`Unsupported SVG element <${element.tag}>.`);
  const shown = shownBy(reading, element, transform);
  // Each child joins its own transform when it is read, so it gets the group's transform as it is;
  // joining here as well would apply it twice.
  const layers = shown.elements.flatMap((child) =>
    elementToLayers(reading, child, shown.transform, style, [...open, element]),
  );
  // An empty group ends here, before it could use up a composition or have its clip read.
  if (!layers.length) return layers;
  const { width, height } = reading.project;
  // The instance covers the whole canvas around its middle, so layers inside the composition keep
  // the coordinates they were read with.
  const canvas = { x: width / 2, y: height / 2, width, height };
  const clip = style.clip && clipOfElement(reading, style.clip, element, transform, canvas, layers);
  // A clip that cuts nothing comes back as undefined, so a frame around the whole drawing doesn't
  // force a composition. Opacity has to stay with the group: faded one by one, overlapping
  // children would show through each other.
  if (style.opacity === 1 && !clip) return layers;
  return [
    keptGroup(reading, element, { ...canvas, opacity: style.opacity * 100, ...(clip && { clips: [clip] }) }, layers),
  ];
}

const groups = new Set(['svg', 'g', 'use']);

/** The innermost group's own name. That of the whole drawing says nothing of its parts. */
function nameOfGroup(open: readonly PreservedSvgElement[]): string | undefined {
  const id = open.findLast(({ tag, attrs }) => tag !== 'svg' && attrs.id)?.attrs.id;
  return id && plainId(id);
}

function shapeLayers(
  reading: SvgReading,
  element: PreservedSvgElement,
  transform: Affine,
  style: SvgStyle,
  groupName = `SVG shape ${reading.countLayers() + 1}`,
): Layer[] {
  const contours = reading.contoursOf(element, transform);
  if (!contours.length) return [];
  const { fill, stroke, fillOpacity, strokeOpacity } = style;
  // A skewed transform is refused only if a stroke is painted. Otherwise the width takes the plain
  // length of the transformed x axis, which can't throw, so a filled shape may be skewed freely.
  const isStroked = stroke !== 'none' && style.strokeWidth !== 0;
  const plain = pathLayerFromContours(contours, reading.project, {
    name: nameOf(element, groupName),
    fill: plainPaint(fill, fillOpacity),
    stroke: plainPaint(stroke, strokeOpacity),
    strokeWidth:
      style.strokeWidth * (isStroked ? uniformScale(transform) : Math.hypot(...turnAffine(transform, [1, 0]))),
    strokeLinecap: style.linecap,
    strokeLinejoin: style.linejoin,
    strokeMiterlimit: style.miterlimit,
    opacity: style.opacity * 100,
    ...(style.fillRule === 'evenodd' && { fillRule: 'evenodd' }),
  });
  // The gradients and the clip are fitted to the position and size of `plain`, so the path layer
  // has to exist before them.
  const fillGradient = gradientOfPaint(reading, { paint: fill, opacity: fillOpacity }, element, transform, plain);
  const strokeGradient = gradientOfPaint(reading, { paint: stroke, opacity: strokeOpacity }, element, transform, plain);
  const clip = style.clip && clipOfElement(reading, style.clip, element, transform, plain, [plain]);
  const layer = {
    ...plain,
    ...(fillGradient && { fillGradient }),
    ...(strokeGradient && { strokeGradient }),
    ...(clip && { clips: [clip] }),
  };
  // Admission comes last, and once per layer, because it raises the layer and point counts as well
  // as checking them.
  return [reading.admit(layer)];
}

function nameOf({ attrs }: PreservedSvgElement, fallback: string): string {
  return cutName(plainId(attrs.id ?? '') || fallback, 100);
}

/** Beside a gradient the colour shows nothing. */
function plainPaint(paint: string, opacity: number): string {
  // The paint's opacity isn't lost with a gradient: `gradientOfPaint` multiplies it into the
  // stops.
  return paint.startsWith('url(') ? '#000000' : applyOpacityToColor(paint, opacity);
}

/** How much a transform widens a stroke, which has to stay as wide in every direction. */
function uniformScale(transform: Affine): number {
  const [right, down] = [turnAffine(transform, [1, 0]), turnAffine(transform, [0, 1])];
  const scale = Math.hypot(...right);
  const slant = right[0] * down[0] + right[1] * down[1];
  // Both axes must keep the same length and a right angle. A uniform scale of 2 gives lengths 2
  // and 2 with slant 0, so a stroke of 3 becomes 6; scaling by 2 and 3 differs by 1 and throws.
  if (Math.abs(scale - Math.hypot(...down)) > 1e-5 || Math.abs(slant) > 1e-5)
    throw new Error('Nonuniformly transformed or skewed strokes need conversion to outlines before import.');
  return scale;
}

/** A group that fades or is cut as a whole becomes a composition and one layer that shows it. */
function keptGroup(
  reading: SvgReading,
  element: PreservedSvgElement,
  shown: Partial<Layer>,
  layers: readonly Layer[],
): Layer {
  const { project, compositions } = reading;
  if ((project.compositions?.length ?? 0) + compositions.length >= projectLimits.compositions)
    throw new Error('SVG groups exceed the composition limit. Simplify nested opacity or clip groups.');
  const { width, height, fps, duration } = project;
  const name = nameOf(element, `SVG group ${compositions.length + 1}`);
  const composition: Composition = {
    id: generateId(),
    name,
    width,
    height,
    fps,
    duration,
    background: 'transparent',
    layers,
  };
  // The composition must be in the shared list before an outer group is clipped, since
  // `cutsNothing` measures nested instances with that list.
  compositions.push(composition);
  const instance = createLayer('rectangle', project, {
    name,
    compositionId: composition.id,
    cornerRadius: 0,
    fill: 'none',
    stroke: 'none',
    strokeWidth: 0,
    ...shown,
  });
  // The instance counts as a layer too, in addition to the layers inside its composition.
  return reading.admit(instance);
}
