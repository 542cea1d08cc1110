import {
  type AnimationProject,
  type CompositionFrame,
  evaluateScene,
  type Layer,
  propertyValueAt,
} from '#animation/document';
import { type DrawnShape, drawnShapes } from './drawnShapes';

/** Tells of a layer whether the end of the animation leads back to its start: it looks the same on both, or shows on neither. */
export function createLoopCheck(project: AnimationProject): (layer: Layer) => boolean {
  const { duration } = project;
  const lasting = withLastingLayers(project);
  const scene = evaluateScene(lasting);
  const [atStart, atEnd] = [0, duration].map((time) => scene.at(time));
  return (layer) => {
    const { inPoint, outPoint } = layer;
    const startsVisible = inPoint <= 0 && outPoint > 0 && propertyValueAt(layer, 'opacity', 0) > 0;
    const endsVisible = inPoint < duration && outPoint >= duration && propertyValueAt(layer, 'opacity', duration) > 0;
    if (!startsVisible || !endsVisible) return startsVisible === endsVisible;
    const same = lasting.layers[project.layers.indexOf(layer)];
    const [start, end] = [atStart, atEnd].map((nodes) =>
      drawnShapes(nodes.filter(({ original }) => original === same)),
    );
    return start.length === end.length && start.every((shape, index) => isSameShape(shape, end[index]));
  };
}

/** The project in which layers that last to the end of their composition show at that very moment too. */
function withLastingLayers(project: AnimationProject): AnimationProject {
  const lasting = <Frame extends CompositionFrame>(frame: Frame): Frame => ({
    ...frame,
    layers: frame.layers.map((layer) =>
      layer.exclusiveEnd && layer.outPoint >= frame.duration ? { ...layer, exclusiveEnd: false } : layer,
    ),
  });
  return { ...lasting(project), ...(project.compositions && { compositions: project.compositions.map(lasting) }) };
}

function isSameShape(a: DrawnShape, b: DrawnShape): boolean {
  return (
    a.layer === b.layer &&
    Math.abs(a.opacity - b.opacity) <= 0.01 &&
    Math.abs(a.strokeWidth - b.strokeWidth) <= 0.01 &&
    a.points.length === b.points.length &&
    a.points.every(([x, y], k) => Math.hypot(x - b.points[k][0], y - b.points[k][1]) <= 0.02)
  );
}
