import { type AnimationProject, evaluateScene, type Layer, withEachLayer } from '#animation/document';
import { type Box, boxAround, commonBox, isDeepEqual } from '#basics';
import { type DrawnShape, drawnShapes } from './drawnShapes';

/**
 * Tells of a layer whether the end of the animation leads back to its start: it looks the same on both, or shows on neither.
 * A layer that was cut in two shows its first part at the start and its second one at the end.
 */
export function createLoopCheck(project: AnimationProject): (layer: Layer) => boolean {
  const lasting = withLastingLayers(project);
  const scene = evaluateScene(lasting);
  const [start, end] = [0, project.duration].map((time) =>
    scene.at(time).map((node) => ({ layer: node.original, shapes: drawnShapes([node]) })),
  );
  const [atStart, atEnd] = [start, end].map((drawn) => drawn.flatMap(({ shapes }) => shapes));
  const restacked = restackedShapes(atStart, atEnd);
  return (layer) => {
    const same = lasting.layers[project.layers.indexOf(layer)];
    const returns = (drawn: typeof start, others: DrawnShape[]) =>
      drawn
        .filter((each) => each.layer === same)
        .every(({ shapes }) =>
          shapes.every((shape) => !restacked.has(shape) && others.some((other) => isSameShape(shape, other))),
        );
    return returns(start, atEnd) && returns(end, atStart);
  };
}

/** What lies above a shape at the start and below it at the end, as a part of a cut layer may that was moved in the list; and that shape. */
function restackedShapes(atStart: readonly DrawnShape[], atEnd: readonly DrawnShape[]): ReadonlySet<DrawnShape> {
  const found = new Set<DrawnShape>();
  const lasting = atStart.flatMap((shape) => {
    const isDrawn = shape.layer.compositionId === undefined;
    const place = isDrawn ? atEnd.findIndex((other) => !found.has(other) && isSameShape(shape, other)) : -1;
    if (place < 0) return [];
    found.add(atEnd[place]);
    return { shape, place, box: boxOf(shape) };
  });
  const pairs = lasting.flatMap((above, k) =>
    lasting
      .slice(0, k)
      .flatMap((below) => (below.place > above.place && commonBox(below.box, above.box) ? [below, above] : [])),
  );
  return new Set(pairs.flatMap(({ shape, place }) => [shape, atEnd[place]]));
}

function boxOf({ points, strokeWidth }: DrawnShape): Box {
  const around = strokeWidth / 2;
  return boxAround(
    points.map(([x, y]) => ({ minX: x - around, minY: y - around, maxX: x + around, maxY: y + around })),
  );
}

/** The project in which layers that last to the end of their composition, or to that of the project in a longer one, show at that very moment too. */
function withLastingLayers(project: AnimationProject): AnimationProject {
  return withEachLayer(project, (layer, { duration }) =>
    layer.exclusiveEnd && layer.outPoint >= Math.min(duration, project.duration)
      ? { ...layer, exclusiveEnd: false }
      : layer,
  );
}

function isSameShape(a: DrawnShape, b: DrawnShape): boolean {
  return (
    Math.abs(a.opacity - b.opacity) <= 0.01 &&
    Math.abs(a.strokeWidth - b.strokeWidth) <= 0.01 &&
    a.points.length === b.points.length &&
    a.points.every(([x, y], k) => Math.hypot(x - b.points[k][0], y - b.points[k][1]) <= 0.02) &&
    (a.layer === b.layer || looks.every((name) => isDeepEqual(a.layer[name], b.layer[name])))
  );
}

/** What shows of a layer in a sticker beside its outline. */
const looks = [
  'fill',
  'stroke',
  'fillRule',
  'fillGradient',
  'strokeGradient',
  'strokeLinecap',
  'strokeLinejoin',
  'strokeMiterlimit',
  'clips',
] as const satisfies (keyof Layer)[];
