import { type AnimationProject, type CompositionFrame, evaluateScene, type Layer } from '#animation/document';
import { isDeepEqual } from '#basics';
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
  return (layer) => {
    const same = lasting.layers[project.layers.indexOf(layer)];
    const returns = (drawn: typeof start, others: DrawnShape[]) =>
      drawn
        .filter((each) => each.layer === same)
        .every(({ shapes }) => shapes.every((shape) => others.some((other) => isSameShape(shape, other))));
    return returns(start, atEnd) && returns(end, atStart);
  };
}

/** The project in which layers that last to the end of their composition, or to that of the project in a longer one, show at that very moment too. */
function withLastingLayers(project: AnimationProject): AnimationProject {
  const lasting = <Frame extends CompositionFrame>(frame: Frame): Frame => ({
    ...frame,
    layers: frame.layers.map((layer) =>
      layer.exclusiveEnd && layer.outPoint >= Math.min(frame.duration, project.duration)
        ? { ...layer, exclusiveEnd: false }
        : layer,
    ),
  });
  return { ...lasting(project), ...(project.compositions && { compositions: project.compositions.map(lasting) }) };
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
