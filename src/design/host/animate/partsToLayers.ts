import {
  type AnimationProject,
  type Composition,
  createCompositionInstanceLayer,
  groupId,
  type Layer,
  type LayerClip,
  layerBoundsAt,
  layerContourList,
} from '#animation/document';
import { type Box, boxAround, commonBox, cutName, isDeepEqual, isLargerThan, moveContour } from '#basics';
import { growBounds, roundTo } from '#design/scene';
import { mostSvgBytes } from '#svg';
import { type GroupChoice, isCutShape } from './chooseGroups';
import type { DrawingReader } from './createDrawingReader';
import type { DrawnPart } from './DrawnPart';
import { placeLayer } from './placeLayer';
import { type PlainClip, plainClip } from './plainClip';
import { plainShape } from './plainShape';
import { wholeSide } from './wholeSide';

/** The layers of an animation that show the parts of a design, and the compositions of those that are groups. */
export function partsToLayers(
  parts: readonly DrawnPart[],
  { groups, pictures }: GroupChoice,
  project: AnimationProject,
  { read }: DrawingReader,
): { layers: Layer[]; compositions: Composition[] } {
  const compositions: Composition[] = [];
  const layersOf = (part: DrawnPart): Layer[] =>
    ownLayers(part).map((layer) => placeLayer(withLook(layer, part), part.place));
  const ownLayers = (part: DrawnPart): Layer[] => {
    if (pictures.has(part)) return drawnLayers(part);
    const { clip, parts = [] } = part;
    const layers = parts.length ? parts.flatMap(layersOf) : drawnLayers(part);
    const [only, ...others] = layers;
    // A cut takes the layer's effects with it, so those of a group lie around it.
    const isGroup = others.length > 0 || (only && (clip || (part.effects.length > 0 && only.clips)));
    const isWhole = only && clip && isCutShape(part) && isWithin(only, clip);
    if (isGroup && !isWhole && groups.has(part)) return [grouped(part, layers)];
    return clip ? layers.map((layer) => ({ ...layer, clips: [clipOf(layer, clip)] })) : layers;
  };
  const drawnLayers = (part: DrawnPart): Layer[] => {
    const name = cutName(part.name, 100);
    if (isLargerThan(part.element.outerHTML, mostSvgBytes))
      throw new Error(
        part.isText
          ? `Текст «${cutName(name, 40)}» слишком длинный для анимации. Разделите его на несколько.`
          : `Слой «${cutName(name, 40)}» слишком подробный для анимации. Упростите его.`,
      );
    return read(part.element, pictures.has(part)).map((layer) => ({
      ...plainShape(part.element, layer),
      name,
      // So that the first width that somebody gives it shows.
      ...(layer.stroke === 'none' && !layer.strokeGradient && { strokeWidth: 0 }),
    }));
  };
  const grouped = (part: DrawnPart, layers: readonly Layer[]): Layer => {
    const { clip } = part;
    const cut = clip && plainClip(clip);
    const { minX, minY, maxX, maxY } = cut ?? shownFrame(part, layers);
    const name = cutName(part.name, 100);
    const composition: Composition = {
      id: groupId(name),
      name,
      // Whatever lies too far from the middle for this is on no canvas.
      width: wholeSide(maxX - minX),
      height: wholeSide(maxY - minY),
      fps: project.fps,
      duration: project.duration,
      background: 'transparent',
      layers: [],
    };
    const left = cut ? minX : (minX + maxX - composition.width) / 2;
    const top = cut ? minY : (minY + maxY - composition.height) / 2;
    compositions.push({
      ...composition,
      layers: layers.map((layer) => ({ ...layer, x: layer.x - left, y: layer.y - top })),
    });
    const instance = {
      ...createCompositionInstanceLayer(project, composition),
      x: left + composition.width / 2,
      y: top + composition.height / 2,
    };
    return clip ? cutLayer(instance, clip, cut) : instance;
  };
  /** Without what a cut takes away: the group turns and grows about the middle of what one sees. */
  const shownFrame = (part: DrawnPart, layers: readonly Layer[]): Box => {
    const frame = frameAround(part, layers, { ...project, compositions });
    return (part.clip && commonBox(frame, boxOfCut(part.clip))) || frame;
  };
  const boxOfCut = (clip: Element): Box =>
    plainClip(clip) ?? boxAround(read(clip, false).flatMap((shape) => layerBoundsAt(shape, 0, project) ?? []));
  /** Whether a cut takes no more than a corner away, so that the layer has the middle of what one sees. */
  const isWithin = (layer: Layer, clip: Element): boolean => {
    const box = layerBoundsAt(layer, 0, project);
    return box !== null && isDeepEqual(commonBox(box, boxOfCut(clip)), box);
  };
  const cutLayer = (layer: Layer, clip: Element, cut: PlainClip | undefined): Layer => {
    if (cut?.radius) return { ...layer, clipToRoundedBounds: true, cornerRadius: cut.radius };
    return cut ? layer : { ...layer, clips: [clipOf(layer, clip)] };
  };
  const clipOf = ({ x, y, width, height }: Layer, clip: Element): LayerClip => ({
    width,
    height,
    shapes: read(clip, false).map((shape) => ({
      contours: layerContourList(shape).map((contour) => moveContour(contour, shape.x - x, shape.y - y)),
      fillRule: shape.fillRule ?? 'nonzero',
    })),
  });
  return { layers: parts.flatMap(layersOf), compositions };
}

function withLook(layer: Layer, { opacity, effects }: DrawnPart): Layer {
  const all = [...(layer.effects ?? []), ...effects];
  return { ...layer, opacity: roundTo(layer.opacity * opacity, 2), ...(all.length && { effects: all }) };
}

/** Room for all that a group shows, around the middle of its box, so that it turns and grows about that. */
function frameAround({ size }: DrawnPart, layers: readonly Layer[], project: AnimationProject): Box {
  const boxes = layers.flatMap((layer) => shownBox(layer, project) ?? []);
  const box = boxAround(boxes);
  if (!size) return box;
  const [x, y] = [size.width / 2, size.height / 2];
  const besideX = Math.max(x - box.minX, box.maxX - x);
  const besideY = Math.max(y - box.minY, box.maxY - y);
  return { minX: x - besideX, minY: y - besideY, maxX: x + besideX, maxY: y + besideY };
}

/** With the room of its shadows, blurs and pointed corners. An instance counts as a whole: what it shows may have some, too. */
function shownBox(layer: Layer, project: AnimationProject): Box | null {
  const { compositionId, ...own } = { ...layer, opacity: 100 };
  const box = layerBoundsAt(compositionId ? { ...own, stroke: 'none' } : own, 0, project);
  const isPointed = layer.kind === 'path' && layer.stroke !== 'none' && layer.strokeLinejoin === 'miter';
  const reach = (layer.effects ?? []).reduce(
    (sum, { params: { radius = 0, x = 0, y = 0 } }) =>
      sum + 3 * Number(radius) + Math.max(Math.abs(Number(x)), Math.abs(Number(y))),
    isPointed ? 1.5 * layer.strokeWidth : 0,
  );
  return box && growBounds(box, reach);
}
