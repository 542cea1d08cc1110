import { generateId } from '#basics';
import type { CompositionFrame, Layer, LayerKind } from './AnimationProject';

/** A new layer in the middle of the composition that will hold it, shown for its whole duration. It is not added to the composition. */
export function createLayer(
  kind: LayerKind,
  target: Pick<CompositionFrame, 'width' | 'height' | 'duration' | 'layers'>,
  overrides: Partial<Layer> = {},
): Layer {
  return {
    id: generateId(),
    name: `${kindLabels[kind]} ${target.layers.length + 1}`,
    kind,
    visible: true,
    locked: false,
    x: target.width / 2,
    y: target.height / 2,
    width: 144,
    height: 144,
    rotation: 0,
    scaleX: 1,
    scaleY: 1,
    anchorX: 0,
    anchorY: 0,
    opacity: 100,
    fill: '#5568ff',
    stroke: '#20264b',
    strokeWidth: 0,
    cornerRadius: kind === 'rectangle' ? 24 : 0,
    points: [],
    closed: true,
    sides: 6,
    inPoint: 0,
    outPoint: target.duration,
    tracks: {},
    ...overrides,
  };
}

const kindLabels: Record<LayerKind, string> = {
  rectangle: 'Rectangle',
  ellipse: 'Ellipse',
  triangle: 'Triangle',
  star: 'Star',
  polygon: 'Polygon',
  path: 'Pen path',
};
