import { drawnShape, type FigFieldRows } from './FigFieldRow';

const outline = { part: 'geometry', changed: null, variable: null } as const;
const number = { part: 'shape', stale: drawnShape, changed: null, variable: null } as const;

export const shapes = {
  vectorNetwork: { ...outline, from: ['vectorData'], stale: ['vectorData', 'fillGeometry', 'strokeGeometry'] },
  fillGeometry: { ...outline, from: ['fillGeometry', 'vectorData'], stale: ['fillGeometry', 'vectorData'] },
  strokeGeometry: { ...outline, from: ['strokeGeometry'], stale: ['strokeGeometry', 'vectorData'] },
  arcData: { ...outline, from: ['arcData'], stale: drawnShape },
  handleMirroring: { ...outline, from: ['handleMirroring'], stale: ['handleMirroring'] },
  pointCount: { ...number, from: ['count'] },
  starInnerRadius: { ...number, from: ['starInnerScale'] },
  booleanOperation: { ...number, from: ['type', 'booleanOperation'] },
} satisfies Partial<FigFieldRows>;
