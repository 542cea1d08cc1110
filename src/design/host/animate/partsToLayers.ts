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
import { type Box, boxAround, commonBox, cutName, isDeepEqual, isLargerThan, Matrix2D, moveContour } from '#basics';
import { growBounds, type Point, roundTo, type Size } from '#design/scene';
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
  /** What each group shows now, without the room around that. */
  const shownSizes = new Map<string, Size>();
  /** `room` has the corners of what can be seen of the group or canvas that holds the part. */
  const layersOf = (part: DrawnPart, room: readonly Point[]): Layer[] =>
    ownLayers(part, movedRoom(room, part)).map((layer) => ({
      ...placeLayer(withLook(layer, part), part.place),
      locked: part.isGround === true,
    }));
  const ownLayers = (part: DrawnPart, room: readonly Point[]): Layer[] => {
    if (pictures.has(part)) return drawnLayers(part);
    const { clip, parts = [], cutsContent, size } = part;
    const edge = parts.length && (clip ? boxOfCut(clip) : cutsContent && size && groups.has(part) && boxOfSize(size));
    const inner = parts.map((each) => layersOf(each, edge ? cornersOf(edge) : room));
    const layers = parts.length ? inner.flat() : drawnLayers(part);
    const [only, ...others] = layers;
    // A cut takes the layer's effects with it, so those of a group lie around it.
    const isGroup = others.length > 0 || (only && (clip || (part.effects.length > 0 && only.clips)));
    const isWhole = only && clip && isCutShape(part) && isWithin(only, clip);
    // Of what a frame that cuts shows, only its own border and shadow reach beyond its edge.
    const reaching = cutsContent && !clip ? inner.filter((_, k) => parts[k].isBox).flat() : layers;
    if (isGroup && !isWhole && groups.has(part)) return [grouped(part, layers, reaching, room)];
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
  /** As large as `reaching`, and where nothing cuts it, as the `room` around it. */
  const grouped = (
    part: DrawnPart,
    layers: readonly Layer[],
    reaching: readonly Layer[],
    room: readonly Point[],
  ): Layer => {
    const { clip, cutsContent } = part;
    const cut = clip && plainClip(clip);
    const shown = cut ?? shownFrame(part, reaching);
    const { minX, minY, maxX, maxY } =
      clip || cutsContent
        ? shown
        : aroundMiddle(shown, boxAround([shown, ...room.map(({ x, y }) => ({ minX: x, minY: y, maxX: x, maxY: y }))]));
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
    shownSizes.set(composition.id, { width: shown.maxX - shown.minX, height: shown.maxY - shown.minY });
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
    const frame = frameAround(part, layers, project, shownSizes);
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
  const canvas = cornersOf({ minX: 0, minY: 0, maxX: project.width, maxY: project.height });
  return { layers: parts.flatMap((part) => layersOf(part, canvas)), compositions };
}

function withLook(layer: Layer, { opacity, effects }: DrawnPart): Layer {
  const all = [...(layer.effects ?? []), ...effects];
  return { ...layer, opacity: roundTo(layer.opacity * opacity, 2), ...(all.length && { effects: all }) };
}

function cornersOf({ minX, minY, maxX, maxY }: Box): readonly Point[] {
  return [minX, maxX].flatMap((x) => [minY, maxY].map((y) => ({ x, y })));
}

/** The room around a part in its own coordinates. */
function movedRoom(room: readonly Point[], { place }: DrawnPart): readonly Point[] {
  const toPart = Matrix2D.invert(place);
  return toPart ? room.map((corner) => Matrix2D.mapPoint(toPart, corner)) : [];
}

/** Room for all that a group shows, around the middle of its box, so that it turns and grows about that. */
function frameAround(
  { size, cutsContent }: DrawnPart,
  layers: readonly Layer[],
  project: AnimationProject,
  shownSizes: ReadonlyMap<string, Size>,
): Box {
  const boxes = layers.flatMap((layer) => shownBox(layer, project, shownSizes) ?? []);
  if (!size) return boxAround(boxes);
  const own = boxOfSize(size);
  return aroundMiddle(own, boxAround(cutsContent ? [own, ...boxes] : boxes));
}

const boxOfSize = ({ width, height }: Size): Box => ({ minX: 0, minY: 0, maxX: width, maxY: height });

/** The least box with the middle of `inner` that holds `outer`. */
function aroundMiddle(inner: Box, outer: Box): Box {
  const [x, y] = [(inner.minX + inner.maxX) / 2, (inner.minY + inner.maxY) / 2];
  const besideX = Math.max(x - outer.minX, outer.maxX - x);
  const besideY = Math.max(y - outer.minY, outer.maxY - y);
  return { minX: x - besideX, minY: y - besideY, maxX: x + besideX, maxY: y + besideY };
}

/** With the room of its shadows, blurs and pointed corners. An instance counts as a whole: what it shows may have some, too. */
function shownBox(layer: Layer, project: AnimationProject, shownSizes: ReadonlyMap<string, Size>): Box | null {
  const { compositionId, ...own } = { ...layer, opacity: 100 };
  const whole = compositionId && { ...own, ...shownSizes.get(compositionId), stroke: 'none' };
  const box = layerBoundsAt(whole || own, 0, project);
  const isPointed = layer.kind === 'path' && layer.stroke !== 'none' && layer.strokeLinejoin === 'miter';
  const reach = (layer.effects ?? []).reduce(
    (sum, { params: { radius = 0, x = 0, y = 0 } }) =>
      sum + 3 * Number(radius) + Math.max(Math.abs(Number(x)), Math.abs(Number(y))),
    isPointed ? 1.5 * layer.strokeWidth : 0,
  );
  return box && growBounds(box, reach);
}
