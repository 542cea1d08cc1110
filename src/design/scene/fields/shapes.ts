/*
 * Rows for the figure of a node and the outlines that result from it. The outlines form a table of
 * their own because `noteEdit` looks fields up in it: while auto layout is applied, these are the
 * fields that still count as edited. Figures such as stars have no `scale`, for their values
 * aren't lengths, whereas outlines scale and stretch with the box.
 */
import { Matrix2D } from '#basics';
import type { GeometryPath } from '../geometry/GeometryPath';
import { stretchGeometry } from '../geometry/transformGeometry';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import { cloneVectorNetwork, transformVectorNetwork } from '../geometry/vectorNetworks';
import { cloneGeometry } from '../nodes/cloneRecords';
import type { DesignNode } from '../nodes/DesignNode';
import { type FieldRows, plain } from './FieldRow';
import { scaleParts } from './scaling';

/** Rings, stars and joined shapes can be others in an instance. */
const figure = { ...plain, instances: 'layers', layout: 'outline', outline: 'shape' } as const;
const geometry = {
  ...plain,
  copy: cloneGeometry,
  instances: 'special',
  scale: scaleGeometry,
  stretches: true,
  outline: 'shape',
} as const;

/** The outlines of what a node draws. */
export const outlines = {
  vectorNetwork: { ...geometry, copy: cloneVectorNetwork, scale: scaleNetwork, layout: 'outline' },
  fillGeometry: geometry,
  strokeGeometry: { ...geometry, outline: 'strokes' },
} satisfies Partial<FieldRows>;

export const shapes = {
  ...outlines,
  handleMirroring: { ...plain, instances: 'always' },
  arcData: { ...figure, copy: cloneArc },
  pointCount: figure,
  starInnerRadius: figure,
  booleanOperation: { ...figure, layout: null },
} satisfies Partial<FieldRows>;

function scaleNetwork(network: VectorNetwork, factor: number): VectorNetwork {
  const scaled = transformVectorNetwork(Matrix2D.scaled(factor, factor), network);
  // The transform must leave `cornerRadius` alone, or it would grow twice here. At factor 2 a
  // radius of 4 becomes 8; a vertex without one stays without.
  return { ...scaled, vertices: scaled.vertices.map((vertex) => scaleParts(vertex, factor, 'cornerRadius')) };
}

function scaleGeometry(paths: readonly GeometryPath[], factor: number): readonly GeometryPath[] {
  return stretchGeometry(paths, factor, factor);
}

type Arc = NonNullable<DesignNode['arcData']>;

function cloneArc({ startingAngle, endingAngle, innerRadius }: Arc): Arc {
  // Names each property, so a property added to the arc has to be added here too, or copies lose
  // it.
  return { startingAngle, endingAngle, innerRadius };
}
