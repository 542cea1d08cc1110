import type { Layer } from '#animation/document';

/** Boxes and ellipses as what they are, so that they keep their corners when they are resized. */
export function plainShape(element: Element, layer: Layer): Layer {
  const shapes = element.querySelectorAll('rect, ellipse, path, polygon, line');
  const [shape] = shapes;
  if (shapes.length !== 1 || layer.kind !== 'path' || !(shape.tagName in kinds)) return layer;
  const kind = kinds[shape.tagName];
  const cornerRadius = kind === 'rectangle' ? Number(shape.getAttribute('rx')) : 0;
  return { ...layer, kind, cornerRadius, points: [], closed: true };
}

const kinds: Readonly<Record<string, 'rectangle' | 'ellipse'>> = { rect: 'rectangle', ellipse: 'ellipse' };
