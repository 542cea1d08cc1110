import { createLayer, type LayerKind, layerPathData } from '#animation/document';
import { remembered } from '#platform/ui';

/** A plain shape as an icon, with as many corners as the layer's own. */
export const ShapeMark = remembered(function ShapeMark({ kind, sides }: { kind: LayerKind; sides: number }) {
  const shape = createLayer(kind, frame, { width: 16, height: 16, cornerRadius: 2, sides });
  return (
    <svg viewBox="-8 -8 16 16" fill="currentColor" aria-hidden="true">
      <path d={layerPathData(shape)} />
    </svg>
  );
});

const frame = { width: 16, height: 16, duration: 1, layers: [] };
