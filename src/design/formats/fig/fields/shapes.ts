/*
 * Says where the outlines of shapes and the numbers that define stars, polygons and boolean groups
 * stand in a record. Geometry rows have no `changed` unless they add one, as `arcData` does.
 */
import { drawnParts, type FigFieldRows, node } from './FigFieldRow';

/**
 * A row that can change must write `changed` after this spread, or the null wins.
 */
const outline = { part: 'geometry', changed: null, variable: null } as const;
const number = { part: 'shape', variable: null } as const;
/**
 * One full turn in radians, from 0 to about 6.283, with no hole in the middle.
 */
const wholeEllipse = { startingAngle: 0, endingAngle: 2 * Math.PI, innerRadius: 0 };

export const shapes = {
  vectorNetwork: { ...outline, from: ['vectorData'] },
  fillGeometry: {
    ...outline,
    from: ['fillGeometry', 'vectorData', ...drawnParts],
  },
  strokeGeometry: { ...outline, from: ['strokeGeometry'] },
  arcData: { ...outline, from: ['arcData'], changed: { arcData: node(wholeEllipse) } },
  handleMirroring: { ...outline, from: ['handleMirroring'] },
  pointCount: { ...number, from: ['count'], changed: { count: node() } },
  starInnerRadius: { ...number, from: ['starInnerScale'], changed: { starInnerScale: node() } },
  booleanOperation: {
    ...number,
    from: ['type', 'booleanOperation'],
    changed: { booleanOperation: node() },
  },
} satisfies Partial<FigFieldRows>;
