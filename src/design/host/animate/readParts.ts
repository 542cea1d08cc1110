import { type LayerEffect, projectLimits } from '#animation/document';
import { type Matrix, Matrix2D } from '#basics';
import { holdsItsContent } from '#design/formats';
import { CLIPPING_NODE_TYPES, type DesignNode, getLocalMatrix, getWorldMatrix, type SceneGraph } from '#design/scene';
import { type DrawnPart, isCutContent, joinParts, makeGroup, plainPart } from './DrawnPart';
import { effectsOfLayer } from './effectsOfLayer';
import { plainClip } from './plainClip';

interface Drawing {
  readonly graph: SceneGraph;
  /** The design's layers, by the ids of their elements. */
  readonly layers: ReadonlyMap<string, DesignNode>;
  readonly clips: ReadonlyMap<string, Element>;
  /** Whether an animation can have all their shadows and blurs as effects. */
  readonly hasEffects: boolean;
}

/** Takes the drawing of a design apart as its layers lie in each other. `toDrawing` leads there from the design's canvas. */
export function readParts(
  root: Element,
  graph: SceneGraph,
  layers: ReadonlyMap<string, DesignNode>,
  toDrawing: Matrix,
): readonly DrawnPart[] {
  const effects = Array.from(layers.values(), (node) => node.effects.length);
  const drawing = {
    graph,
    layers,
    clips: new Map(Array.from(root.querySelectorAll('clipPath'), (clip) => [`url(#${clip.id})`, clip])),
    hasEffects: effects.reduce((sum, count) => sum + count, 0) <= projectLimits.effects,
  };
  const placeOf = (node: DesignNode) => Matrix2D.multiply(toDrawing, getWorldMatrix(node, graph));
  const elements = Array.from(root.children).filter(({ tagName }) => tagName !== 'defs');
  const [first] = layers.values();
  const name = graph.parentOf(first)?.name ?? '';
  return joinBlended(elements.flatMap((element) => nestedParts(drawing, element, name, placeOf)));
}

function layerPart(drawing: Drawing, source: Element, node: DesignNode, place: Matrix): DrawnPart | undefined {
  if (!source.querySelector('rect, ellipse, path, polygon, line, text, image')) return undefined;
  const { name, width, height, opacity } = node;
  const children = [...source.children];
  const ownCount = children.findIndex(isNested);
  // Shadows within a group lie above all that it holds.
  const [shapes, nested] = ownCount < 0 ? [children, []] : [children.slice(0, ownCount), children.slice(ownCount)];
  const effects = drawing.hasEffects ? effectsOfLayer(node) : undefined;
  const element = withoutAttributes(source, ['id', 'transform', 'opacity', 'style', ...(effects ? ['filter'] : [])]);
  const lowest = shapes.find((shape) => !shape.hasAttribute('filter'));
  const whole: DrawnPart = {
    name,
    source,
    element,
    place,
    size: { width, height },
    opacity,
    effects: effects ?? [],
    // The lowest paint mixes with what lies below the layer, also through the layer's shadow.
    isBlended: [source, lowest].some((each) => each?.hasAttribute('style')),
  };
  const isFiltered = source.hasAttribute('filter');
  if (!nested.length || (isFiltered && !effects)) return { ...whole, isText: node.type === 'TEXT' };

  const inner = nested.flatMap((child) => nestedParts(drawing, child, name));
  const isFull = isFullBox(node);
  const isGround = isFull && holdsItsContent(drawing.graph, node);
  // With a full ground the shadow of all is that of the box, and lies around the group as a whole. One within the box lies below all else.
  const isShadowOfAll = isFiltered || (isGround && !whole.effects.some(isWithinBox));
  const box: DrawnPart = {
    ...plainPart(name, makeGroup(shapes)),
    element: makeGroup(effects?.length ? shapes.map((shape) => withoutAttributes(shape, ['filter'])) : shapes),
    effects: isShadowOfAll ? [] : whole.effects,
    isBox: true,
  };
  const all = shapes.length ? [box, ...inner] : inner;
  const parts = joinBlended(all);
  const isCut = node.clipsContent && CLIPPING_NODE_TYPES.has(node.type);
  const hasGround = isGround || (isFull && isCut);
  const group: DrawnPart = {
    ...whole,
    element: isShadowOfAll ? makeGroup([box.element, ...nested]) : whole.element,
    effects: isShadowOfAll ? whole.effects : [],
    parts,
    // Icons and logos have this by default, and nobody sees the edge at which their parts would be cut.
    cutsContent: isCut && shapes.length > 0,
    // What lies in a group mixes with what is below the group, too, unless that is covered or the group is a picture of its own.
    isBlended: whole.isBlended || (!isFiltered && opacity === 1 && !hasGround && all.some((part) => part.isBlended)),
  };
  return withoutEmptyGroup(joinedClip(group, node) ?? group);
}

/** Shapes of a layer's own have neither an id nor a clip. */
function isNested(element: Element): boolean {
  return ['id', 'clip-path', 'mask'].some((name) => element.hasAttribute(name));
}

function nestedParts(
  drawing: Drawing,
  element: Element,
  name: string,
  placeOf: (node: DesignNode) => Matrix = getLocalMatrix,
): readonly DrawnPart[] {
  const node = drawing.layers.get(element.id);
  if (node) {
    const part = layerPart(drawing, element, node, placeOf(node));
    return part ? [part] : [];
  }
  const clip = drawing.clips.get(element.getAttribute('clip-path') ?? '');
  if (!clip) return [plainPart(name, element)];
  const parts = joinBlended([...element.children].flatMap((child) => nestedParts(drawing, child, name, placeOf)));
  const isBlended = element.hasAttribute('style');
  const [only] = parts.length === 1 ? parts : [];
  const cut = makeGroup(Array.from(clip.children, clipShape));
  return [{ ...plainPart(only?.name ?? name, element), clip: cut, parts, isBlended }];
}

/** A shape of a clip as one that can be read alone. */
function clipShape(shape: Element): Element {
  const alone = shape.cloneNode() as Element;
  alone.setAttribute('fill-rule', shape.getAttribute('clip-rule') ?? 'nonzero');
  return alone;
}

/** Layers know no blend modes, so what is blended becomes one picture with all that lies below it in its group. */
function joinBlended(parts: readonly DrawnPart[]): readonly DrawnPart[] {
  const last = parts.findLastIndex(({ isBlended }) => isBlended);
  return last > 0 ? [joinParts(parts.slice(0, last + 1)), ...parts.slice(last + 1)] : parts;
}

/** A frame that cuts what it holds is one group with its own box, where that box shows the same within the cut. */
function joinedClip(group: DrawnPart, node: DesignNode): DrawnPart | undefined {
  const { parts = [] } = group;
  const inner = parts.at(-1);
  if (!inner?.parts || !inner.clip || !isCutContent(inner)) return undefined;
  const [own] = parts.length > 1 ? parts : [];
  const effects = [...(own?.effects ?? []), ...group.effects];
  const isWithin = node.strokes.every(({ visible, align }) => !visible || align === 'INSIDE');
  const isSame =
    !own ||
    (isWithin &&
      (isFullBox(node) ? !own.effects.some(isWithinBox) : !own.effects.length) &&
      !own.element.querySelector('[filter]'));
  if (!isSame || (effects.length && !throwsShadow(inner))) return undefined;
  const element = own ? makeGroup([own.element, inner.source]) : group.element;
  const all = own ? [{ ...own, effects: [] }, ...inner.parts] : inner.parts;
  return { ...group, clip: inner.clip, element, effects, parts: all };
}

function isWithinBox({ type }: LayerEffect): boolean {
  return type === 'inner-shadow';
}

/** Whether nothing below the layer's own box shines through it. */
function isFullBox({ fills }: DesignNode): boolean {
  return fills.some(({ visible, type, opacity, gradientStops = [] }) => {
    const isColored =
      type === 'SOLID' || (gradientStops.length > 0 && gradientStops.every(({ color }) => color.a === 1));
    return visible && opacity === 1 && isColored;
  });
}

/** A frame around a single layer is that layer. Texts keep their names, which say more than that of their frame. */
function withoutEmptyGroup(group: DrawnPart): DrawnPart | undefined {
  const { parts = [], clip, name, source, opacity, place, effects, isBlended } = group;
  const [only] = parts;
  if (parts.length !== 1 || clip || (effects.length && !throwsShadow(only))) return parts.length ? group : undefined;
  return {
    ...only,
    name: only.isText ? only.name : name,
    source,
    place: Matrix2D.multiply(place, only.place),
    opacity: opacity * only.opacity,
    effects: [...only.effects, ...effects],
    isBlended: isBlended || only.isBlended,
  };
}

/** Any clip but a box cuts off a layer's effects, too. */
function throwsShadow({ clip }: DrawnPart): boolean {
  return !clip || plainClip(clip) !== undefined;
}

function withoutAttributes(element: Element, names: readonly string[]): Element {
  const bare = element.cloneNode(true) as Element;
  for (const name of names) bare.removeAttribute(name);
  return bare;
}
