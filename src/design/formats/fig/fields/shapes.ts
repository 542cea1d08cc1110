import { drawnParts, drawnShape, type FigFieldRows, node } from './FigFieldRow';

const outline = { part: 'geometry', changed: null, variable: null } as const;
const number = { part: 'shape', stale: drawnShape, variable: null } as const;
const wholeEllipse = { startingAngle: 0, endingAngle: 2 * Math.PI, innerRadius: 0 };

export const shapes = {
  vectorNetwork: { ...outline, from: ['vectorData'], stale: ['vectorData', 'fillGeometry', 'strokeGeometry'] },
  fillGeometry: {
    ...outline,
    from: ['fillGeometry', 'vectorData', ...drawnParts],
    stale: ['fillGeometry', 'vectorData', ...drawnParts],
  },
  strokeGeometry: { ...outline, from: ['strokeGeometry'], stale: ['strokeGeometry', 'vectorData'] },
  arcData: { ...outline, from: ['arcData'], stale: drawnShape, changed: { arcData: node(wholeEllipse) } },
  handleMirroring: { ...outline, from: ['handleMirroring'], stale: ['handleMirroring'] },
  pointCount: { ...number, from: ['count'], changed: { count: node() } },
  starInnerRadius: { ...number, from: ['starInnerScale'], changed: { starInnerScale: node() } },
  booleanOperation: {
    ...number,
    from: ['type', 'booleanOperation'],
    changed: { booleanOperation: node() },
  },
} satisfies Partial<FigFieldRows>;
